using System;
using Engine;

namespace Halvern;

/// <summary>Sets the text beside it in the first style in which no word breaks and all lines have room.</summary>
/// <param name="styles">From the largest down.</param>
internal sealed class FittingText(params TextStyle[] styles) : Component
{
    private string? _fitted;

    protected override void OnLateFrame(float seconds)
    {
        var text = Require<Text>();
        if (text.Value != _fitted)
            Fit(text);
    }

    // Apart from the frame, in which the search would make garbage even when it isn't reached.
    private void Fit(Text text)
    {
        _fitted = text.Value;
        text.Style = StyleFor(text);
    }

    private TextStyle StyleFor(Text text) => Array.Find(styles, style => Fits(text, style)) ?? styles[^1];

    private static bool Fits(Text text, TextStyle style)
    {
        text.Style = style;
        return text.PreferredHeight <= text.SceneObject.Rectangle.Height
            && (text.Wraps || text.PreferredWidth <= text.SceneObject.Rectangle.Width)
            && Array.TrueForAll(text.Value.Split(' ', '\n'), word => text.LinesOf(word).Count <= 1);
    }
}
