/*
 * Checks that the debug options read their values from the settings, write changes back and tell
 * listeners, and that the speed toggle reaches the game clock.
 */
using System.Collections.Generic;
using Engine;
using Halvern;
using Tarn.Logging;
using Xunit;

namespace Tests;

public sealed class DebugOptionsTests : EngineTest
{
    private static DebugOptions Debug => DebugOptions.Current;

    [Fact]
    public void Only_exact_values_switch_something_on()
    {
        Assert.False(Debug.SkipIntro);
        // Only 1 means on; 2 counts as off, like a missing value.
        Settings.Set("DebugOptions.SkipIntro", 2);
        Assert.False(Debug.SkipIntro);
        // The stored key has a small l in SkiplevelUpPopUp, unlike the property. Changing it would
        // lose the stored choice.
        Settings.Set("DebugOptions.SkiplevelUpPopUp", 1);
        Assert.True(Debug.SkipLevelUpPopUp);

        Assert.Equal(Application.IsDebugBuild ? LogLevel.Info : LogLevel.Warn, Debug.LogLevel);
        // Names are matched by case: the lower-case word isn't a level, so the result is Warn, in
        // a debug build too.
        Settings.Set("DebugOptions.LogLevel", "error");
        Assert.Equal(LogLevel.Warn, Debug.LogLevel);
    }

    [Fact]
    public void Changes_are_stored_and_told()
    {
        var changed = new List<string>();
        DebugOptionsPropertyChanged listener = (_, name) => changed.Add(name);
        Debug.PropertyChanged += listener;
        Debug.SkipIntro = true;
        Debug.LogLevel = LogLevel.Error;
        // Taken off again because the listener hangs on the shared options.
        Debug.PropertyChanged -= listener;

        Assert.Equal(["SkipIntro", "LogLevel"], changed);
        Assert.True(Debug.SkipIntro);
        Assert.Equal("Error", Settings.Get("DebugOptions.LogLevel", ""));
    }

    [Theory]
    [InlineData(1, 2)]
    [InlineData(1.5, 1)]
    public void The_game_speed_goes_to_and_fro(float speed, float expected)
    {
        TimeHelper.Instance.TimeScale = speed;
        Debug.ToggleGameSpeed();
        Assert.Equal(expected, Clock.Scale);
    }
}
