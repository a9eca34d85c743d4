using System;
using System.Globalization;

namespace Halvern;

/// <summary>How times are written for players. A time of 0 or less, or an endless one, is none and is written as dashes.</summary>
public static class TimeTexts
{
    /// <summary>Letters that hold any time.</summary>
    public const int MaxLength = 32;

    /// <summary>Minutes, seconds and hundredths of a mission.</summary>
    public static string OfMission(float seconds) => new(OfMission(seconds, stackalloc char[MaxLength]));

    /// <summary>Hours, minutes and seconds of a survival.</summary>
    public static string OfSurvival(float seconds) => new(OfSurvival(seconds, stackalloc char[MaxLength]));

    /// <summary>The same without garbage, for clocks that run.</summary>
    /// <returns>The part of the buffer that was written.</returns>
    public static ReadOnlySpan<char> OfMission(float seconds, Span<char> buffer) => ToTime(seconds) is { } time
        ? Write(buffer, (int)time.TotalMinutes, time.Seconds, '.', time.Milliseconds / 10)
        : "--:--.--";

    /// <inheritdoc cref="OfMission(float, Span{char})"/>
    public static ReadOnlySpan<char> OfSurvival(float seconds, Span<char> buffer) => ToTime(seconds) is { } time
        ? Write(buffer, (int)time.TotalHours, time.Minutes, ':', time.Seconds)
        : "--:--:--";

    /// <summary>The clock of a survival that runs: it has hundredths too, and begins with zeros.</summary>
    /// <returns>The part of the buffer that was written.</returns>
    public static ReadOnlySpan<char> OfSurvivalClock(float seconds, Span<char> buffer)
    {
        var time = ToTime(seconds) ?? TimeSpan.Zero;
        var length = Write(buffer, (int)time.TotalHours);
        buffer[length++] = ':';
        return buffer[..(length + Write(buffer[length..], time.Minutes, time.Seconds, '.', time.Milliseconds / 10).Length)];
    }

    private static TimeSpan? ToTime(float seconds) =>
        seconds > 0 && float.IsFinite(seconds) ? TimeSpan.FromMilliseconds(Math.Round(seconds * 1000.0)) : null;

    private static ReadOnlySpan<char> Write(Span<char> buffer, int first, int second, char separator, int third)
    {
        var length = Write(buffer, first);
        buffer[length++] = ':';
        length += Write(buffer[length..], second);
        buffer[length++] = separator;
        length += Write(buffer[length..], third);
        return buffer[..length];
    }

    private static int Write(Span<char> buffer, int number)
    {
        number.TryFormat(buffer, out var length, "D2", CultureInfo.InvariantCulture);
        return length;
    }
}
