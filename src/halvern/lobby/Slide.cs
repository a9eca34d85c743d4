using System.Collections;
using System.Numerics;

namespace Halvern.LobbyNew;

using Engine;
using Tarn;

/// <summary>The way of a widget to its place. Make it once, while the widget stands there.</summary>
internal readonly record struct Slide(Rectangle Widget, Vector2 Start, Vector2 End)
{
    /// <summary>From a little beside its place.</summary>
    public static Slide From(Graphic graphic, Vector2 offset)
    {
        var widget = graphic.SceneObject.Rectangle;
        return new(widget, widget.AnchoredPosition + offset, widget.AnchoredPosition);
    }

    /// <summary>From beyond the screen, for a widget that keeps to the lower edge.</summary>
    public static Slide FromBelow(Rectangle widget) => new(widget, new(widget.X, -(widget.Height + widget.Y)), widget.AnchoredPosition);

    /// <summary>From beyond the screen, for a widget that keeps to the upper edge.</summary>
    public static Slide FromAbove(Rectangle widget) => new(widget, new(widget.X, widget.Height - widget.Y), widget.AnchoredPosition);

    /// <summary>From beyond the screen, for a widget that keeps to the left edge.</summary>
    public static Slide FromLeft(Rectangle widget) => new(widget, new(-(widget.Width + widget.X), widget.Y), widget.AnchoredPosition);

    /// <param name="share">0 is its start, 1 its place.</param>
    public void MoveTo(float share) => Widget.AnchoredPosition = Vector2.Lerp(Start, End, share);

    /// <summary>A frame task that switches the widget on at its start, and a moment later brings it in within a second.</summary>
    public IEnumerator Play()
    {
        Widget.SceneObject.Active = true;
        MoveTo(0);
        yield return Reveal.Interval;
        yield return FrameTasks.To(MoveTo, 1, EasingFunctionType.ExpoInOut);
    }
}
