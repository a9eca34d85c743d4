using System;

namespace Halvern;

/// <summary>How times are written for players.</summary>
public static class TimeTexts
{
    /// <summary>Hours, minutes and seconds of a survival.</summary>
    public static string OfSurvival(float seconds)
    {
        var time = TimeSpan.FromMilliseconds(Math.Round(seconds * 1000.0));
        return $"{(int)time.TotalHours:00}:{time.Minutes:00}:{time.Seconds:00}";
    }
}
