using System;
using System.Collections;
using System.Numerics;

namespace Halvern;

using Engine;
using Tarn;

/// <summary>The steps by which the parts of windows and menus appear, each a frame task.</summary>
/// <param name="IgnoreTimeScale">Whether they go on during a pause.</param>
public readonly record struct Reveal(bool IgnoreTimeScale)
{
    /// <summary>Seconds of a fade or a growth.</summary>
    public const float Duration = 0.3f;

    /// <summary>Seconds between two parts of a window.</summary>
    public const float Interval = 0.12f;

    /// <summary>Seconds between two switches of a blink, and between two rows of a list.</summary>
    public const float Tick = 0.03f;

    private static readonly Vector2 GuideStart = new(6);
    private static readonly Vector2 OutlineStart = new(14);

    public static Reveal OnGameTime => new(IgnoreTimeScale: false);

    public static Reveal OnRealTime => new(IgnoreTimeScale: true);

    public float FrameSeconds => IgnoreTimeScale ? Clock.RealFrameSeconds : Clock.FrameSeconds;

    public IEnumerator Wait(float seconds = Interval) => FrameTasks.Wait(seconds, IgnoreTimeScale);

    public IEnumerator After(float seconds, IEnumerator step)
    {
        yield return Wait(seconds);
        yield return step;
    }

    /// <summary>Drives a setter from 0 to 1.</summary>
    public IEnumerator To(Action<float> setter, float seconds = Duration, EasingFunctionType easing = EasingFunctionType.QuadOut) =>
        FrameTasks.To(setter, seconds, easing, IgnoreTimeScale);

    public IEnumerator FadeIn(Graphic graphic, float seconds = Duration) => To(alpha => graphic.Alpha = alpha, seconds);

    public IEnumerator FadeIn(Group group, float seconds = Duration) => To(alpha => group.Alpha = alpha, seconds);

    /// <summary>Drives a setter along a curve, over and over.</summary>
    public IEnumerator Repeat(Action<float> setter, Curve curve)
    {
        for (var elapsed = 0f; ; elapsed += FrameSeconds)
        {
            if (elapsed > curve.Duration)
                elapsed -= curve.Duration;
            setter(curve.Evaluate(elapsed));
            yield return null;
        }
    }

    /// <summary>Fades a ring in, and swings it on by a quarter turn each second for ever. It must look the same after two of them.</summary>
    public IEnumerator TurnInQuarters(Graphic ring)
    {
        ring.Alpha = 0;
        for (var from = 0f; ; from = 90 - from)
        {
            yield return To(
                share =>
                {
                    ring.Alpha = Math.Clamp(share, ring.Alpha, 1);
                    ring.Transform.LocalAngles = new(0, 0, from + 90 * share);
                },
                easing: EasingFunctionType.BackOut);
            yield return Wait(1 - Duration);
        }
    }

    /// <summary>Shown at once; an even count of switches ends shown.</summary>
    public IEnumerator Blink(Action<bool> show, int count = 4, float tick = Tick) => FrameTasks.Blink(show, tick, count, IgnoreTimeScale);

    /// <summary>Blinks by being switched on and off, and ends on.</summary>
    public IEnumerator Blink(SceneObject part, float tick = Tick) => Blink(isShown => part.Active = isShown, tick: tick);

    /// <inheritdoc cref="Blink(SceneObject, float)"/>
    public IEnumerator Blink(Renderer renderer) => Blink(isShown => renderer.Enabled = isShown);

    /// <summary>Blinks by its alpha, which ends at 1.</summary>
    public IEnumerator Blink(Graphic graphic) => Blink(isShown => graphic.Alpha = isShown ? 1 : 0);

    public IEnumerator Grow(Graphic frame, Vector2 start, Vector2 end, float seconds = Duration) =>
        To(share => frame.SceneObject.Rectangle.Size = Vector2.Lerp(start, end, share), seconds, EasingFunctionType.ExpoInOut);

    /// <summary>A frame blinks as small as its corners let it be, then grows to its size.</summary>
    public IEnumerator Open(Image frame, Vector2 size) => Open(frame, frame.Sprite!.GetBorderSize(), size);

    /// <summary>A frame blinks at one size, then grows to another.</summary>
    public IEnumerator Open(Image frame, Vector2 start, Vector2 end)
    {
        frame.SceneObject.Rectangle.Size = start;
        yield return Blink(frame);
        yield return Grow(frame, start, end);
    }

    /// <summary>A frame blinks as small as its corners let it be, then grows wide, then tall.</summary>
    public IEnumerator Unfold(Image frame, Vector2 size)
    {
        var start = frame.Sprite!.GetBorderSize();
        var wide = start with { X = size.X };
        yield return Open(frame, start, wide);
        yield return Grow(frame, wide, size);
    }

    /// <summary>What comes before a button: a dot blinks in an outline, which grows to its size; both blink again and are gone.</summary>
    public IEnumerator Announce(Image guide, Image outline) => Announce(guide, outline, OutlineStart);

    /// <inheritdoc cref="Announce(Image, Image)"/>
    public IEnumerator Announce(Image guide, Image outline, Vector2 outlineStart)
    {
        var (dot, frame) = (guide.SceneObject.Rectangle, outline.SceneObject.Rectangle);
        var (guideSize, outlineSize) = (dot.Size, frame.Size);
        (dot.Size, frame.Size) = (GuideStart, outlineStart);
        yield return Blink(ShowBoth);

        guide.Enabled = false;
        yield return Grow(outline, outlineStart, outlineSize);

        dot.Size = guideSize;
        yield return Blink(ShowBoth, count: 5);

        void ShowBoth(bool areShown) => guide.Enabled = outline.Enabled = areShown;
    }
}
