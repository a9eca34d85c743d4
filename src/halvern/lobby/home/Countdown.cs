using System;
using System.Globalization;

namespace Halvern.LobbyNew;

using Engine;

/// <summary>Writes the minutes and seconds left into a text, once a second.</summary>
/// <param name="text">Where they are shown.</param>
/// <param name="format">What is said around them, with {0} in their place.</param>
internal sealed class Countdown(Text text, string format = "{0}")
{
    private int _shown = -1;

    public void Show(float seconds)
    {
        var whole = (int)MathF.Round(seconds, MidpointRounding.AwayFromZero);
        if (whole == _shown)
            return;
        _shown = whole;
        text.Value = string.Format(CultureInfo.InvariantCulture, format, $"{whole / 60:00}:{whole % 60:00}");
    }
}
