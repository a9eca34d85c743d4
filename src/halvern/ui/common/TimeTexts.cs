using System;
using System.Globalization;

namespace Halvern;

using Engine;

/// <summary>How times are written for players. A time of 0 or less, or an endless one, is none and is written as dashes.</summary>
public static class TimeTexts
{
    private const int MaxLength = 32;

    /// <summary>Minutes, seconds and hundredths of a mission.</summary>
    public static string OfMission(float seconds) =>
        ToTime(seconds) is { } time ? $"{(int)time.TotalMinutes:00}:{time.Seconds:00}.{time.Milliseconds / 10:00}" : "--:--.--";

    /// <summary>Hours, minutes and seconds of a survival.</summary>
    public static string OfSurvival(float seconds) =>
        ToTime(seconds) is { } time ? $"{(int)time.TotalHours:00}:{time.Minutes:00}:{time.Seconds:00}" : "--:--:--";

    /// <summary>Sets a clock that runs, without garbage. It has zeros in place of dashes, and starts over after an hour.</summary>
    public static void ShowClock(this Text clock, float seconds) => clock.Show(WriteClock(ToTime(seconds) ?? TimeSpan.Zero, stackalloc char[MaxLength]));

    /// <summary>The same with hours in front.</summary>
    public static void ShowLongClock(this Text clock, float seconds)
    {
        var time = ToTime(seconds) ?? TimeSpan.Zero;
        Span<char> buffer = stackalloc char[MaxLength];
        ((int)time.TotalHours).TryFormat(buffer, out var length, "00':'", CultureInfo.InvariantCulture);
        clock.Show(buffer[..(length + WriteClock(time, buffer[length..]).Length)]);
    }

    private static TimeSpan? ToTime(float seconds) =>
        seconds > 0 && float.IsFinite(seconds) ? TimeSpan.FromMilliseconds(Math.Round(seconds * 1000.0)) : null;

    private static ReadOnlySpan<char> WriteClock(TimeSpan time, Span<char> buffer)
    {
        time.TryFormat(buffer, out var length, @"mm\:ss\.ff", CultureInfo.InvariantCulture);
        return buffer[..length];
    }
}
