using Engine;
using Halvern;
using Xunit;

namespace Tests;

public sealed class OptionsTests : EngineTest
{
    [Fact]
    public void Switches_work_at_once_and_after_a_restart()
    {
        Tick();
        Options.Instance.MusicEnabled = false;
        Assert.Equal((-80, 0), (AudioMixer.Main["MusicVolume"], AudioMixer.Main["SfxVolume"]));
        Assert.Equal(0, Settings.Get("Options.MusicEnabled", 1));

        Options.Instance.SceneObject.Destroy();
        (AudioMixer.Main["MusicVolume"], AudioMixer.Main["SfxVolume"]) = (0, -80);
        Assert.True(Options.Instance.SfxEnabled);
        Tick();
        Assert.Equal((-80, 0), (AudioMixer.Main["MusicVolume"], AudioMixer.Main["SfxVolume"]));
    }

    [Theory]
    [InlineData(null, Language.English)]
    [InlineData("Korean", Language.Korean)]
    [InlineData("korean", Language.English)]
    [InlineData("French", Language.English)]
    public void A_language_that_the_game_lacks_is_english(string? stored, Language expected)
    {
        if (stored is not null)
            Settings.Set("Options.Language", stored);
        Assert.Equal(expected, Options.Instance.Language);
        Options.Instance.Language = Language.Spanish;
        Assert.Equal("Spanish", Settings.Get("Options.Language", ""));
    }
}
