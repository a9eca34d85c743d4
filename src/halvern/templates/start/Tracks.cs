using System;
using System.Numerics;
using Engine;

namespace Halvern.Templates;

/// <summary>Tracks for animators: each leads one thing from a time on, for some seconds.</summary>
internal static class Tracks
{
    public static Action<float> Fade(SceneObject widget, float start, float seconds, float from = 0, float to = 1) =>
        Fade(widget.Require<Graphic>(), start, seconds, from, to);

    public static Action<float> Fade(IColored thing, float start, float seconds, float from = 0, float to = 1) =>
        time => thing.Color = thing.Color.WithAlpha(Maths.LerpUnclamped(from, to, Share(time, start, seconds)));

    public static Action<float> Slide(SceneObject widget, Vector2 from, float start, float seconds)
    {
        var place = widget.Rectangle;
        var rest = place.AnchoredPosition;
        return time => place.AnchoredPosition = rest + from * (1 - Share(time, start, seconds));
    }

    public static Action<float> Stretch(SceneObject widget, Vector2 from, float start, float seconds) =>
        time => widget.Transform.LocalScale = new(Vector2.Lerp(from, Vector2.One, Share(time, start, seconds)), 1);

    /// <summary>Grows a little all the while, as if the camera came closer.</summary>
    public static Action<float> PushIn(SceneObject picture, float start, float seconds) =>
        time => picture.Transform.LocalScale = new(1 + 0.04f * Maths.Clamp01((time - start) / seconds));

    /// <summary>Turns one colour into another and leaves the alpha to others.</summary>
    public static Action<float> Tint(SceneObject widget, Color to, float start, float seconds)
    {
        var graphic = widget.Require<Graphic>();
        return time => graphic.Color = Color.Lerp(Color.White, to, Share(time, start, seconds)).WithAlpha(graphic.Alpha);
    }

    /// <summary>Comes from afar and slows down until it almost stands.</summary>
    public static Action<float> Arrive(SceneObject thing, Vector3 from, float start, float seconds)
    {
        var rest = thing.Transform.LocalPosition;
        return time => thing.Transform.LocalPosition = rest + from * MathF.Pow(1 - Maths.Clamp01((time - start) / seconds), 4);
    }

    /// <summary>How far something has come that eases out, from 0 to 1.</summary>
    public static float Share(float time, float start, float seconds) => Ease.QuadOut(Maths.Clamp01((time - start) / seconds));
}
