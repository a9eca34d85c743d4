using System.Collections;
using System.Numerics;

namespace Halvern.LobbyNew;

using Engine;
using Tarn;

/// <summary>The way of a widget from beyond the screen's edge to its place. Make it once, while the widget stands there.</summary>
internal readonly record struct Slide(Rectangle Widget, Vector2 Start, Vector2 End)
{
    /// <summary>For a widget that keeps to the lower edge.</summary>
    public static Slide FromBelow(Rectangle widget) => new(widget, new(widget.X, -(widget.Height + widget.Y)), widget.AnchoredPosition);

    /// <summary>For a widget that keeps to the left edge.</summary>
    public static Slide FromLeft(Rectangle widget) => new(widget, new(-(widget.Width + widget.X), widget.Y), widget.AnchoredPosition);

    /// <summary>A frame task that switches the widget on at its start, and a moment later brings it in within a second.</summary>
    public IEnumerator Play()
    {
        var widget = Widget;
        widget.SceneObject.Active = true;
        widget.AnchoredPosition = Start;
        yield return Reveal.Interval;
        yield return FrameTasks.To(place => widget.AnchoredPosition = place, 1, Start, End, EasingFunctionType.ExpoInOut);
    }
}
