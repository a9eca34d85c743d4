using System;
using System.Collections;
using System.Numerics;

namespace Halvern;

using Engine;
using Tarn;

/// <summary>
/// Frame tasks that move, blink and wait. They do nothing until they are started on a component or awaited by
/// another frame task. Those that ignore the time scale go on during a pause.
/// </summary>
public static class FrameTasks
{
    private static readonly Func<float, float> Fraction = static fraction => fraction;

    /// <summary>Starts a task on a component; it ends when the component's object is switched off.</summary>
    public static FrameTask Start(IEnumerator task, Component owner) =>
        owner.Exists() ? owner.StartTask(task) : throw new ArgumentNullException(nameof(owner));

    public static IEnumerator Wait(float duration, bool ignoreTimeScale = false)
    {
        yield return ignoreTimeScale ? new WaitForUnscaledSeconds(duration) : duration;
    }

    public static IEnumerator Delay(Action action, float delay, bool ignoreTimeScale = false)
    {
        ArgumentNullException.ThrowIfNull(action);
        yield return Wait(delay, ignoreTimeScale);
        action();
    }

    /// <summary>Drives a setter from 0 to 1.</summary>
    /// <param name="setter">Gets a value each frame, the first one at once.</param>
    /// <param name="duration">Seconds until the last value.</param>
    /// <param name="easingType">The curve on the way.</param>
    /// <param name="ignoreTimeScale">Whether it follows the player's clock.</param>
    /// <param name="inverse">Plays the same curve back, from the end to the beginning.</param>
    public static IEnumerator To(
        Action<float> setter, float duration, EasingFunctionType easingType = EasingFunctionType.QuadOut,
        bool ignoreTimeScale = false, bool inverse = false) =>
        To(Fraction, setter, duration, easingType, ignoreTimeScale, inverse);

    /// <inheritdoc cref="To(Action{float}, float, EasingFunctionType, bool, bool)"/>
    public static IEnumerator To(
        Action<float> setter, float duration, float begin, float end, EasingFunctionType easingType = EasingFunctionType.QuadOut,
        bool ignoreTimeScale = false, bool inverse = false) =>
        To(t => float.Lerp(begin, end, t), setter, duration, easingType, ignoreTimeScale, inverse);

    /// <inheritdoc cref="To(Action{float}, float, EasingFunctionType, bool, bool)"/>
    public static IEnumerator To(
        Action<Vector2> setter, float duration, Vector2 begin, Vector2 end, EasingFunctionType easingType = EasingFunctionType.QuadOut,
        bool ignoreTimeScale = false, bool inverse = false) =>
        To(t => Vector2.Lerp(begin, end, t), setter, duration, easingType, ignoreTimeScale, inverse);

    /// <inheritdoc cref="To(Action{float}, float, EasingFunctionType, bool, bool)"/>
    public static IEnumerator To(
        Action<Vector3> setter, float duration, Vector3 begin, Vector3 end, EasingFunctionType easingType = EasingFunctionType.QuadOut,
        bool ignoreTimeScale = false, bool inverse = false) =>
        To(t => Vector3.Lerp(begin, end, t), setter, duration, easingType, ignoreTimeScale, inverse);

    /// <inheritdoc cref="To(Action{float}, float, EasingFunctionType, bool, bool)"/>
    public static IEnumerator To(
        Action<Color> setter, float duration, Color begin, Color end, EasingFunctionType easingType = EasingFunctionType.QuadOut,
        bool ignoreTimeScale = false, bool inverse = false) =>
        To(t => Color.FromVector(Vector4.Lerp(begin.ToVector(), end.ToVector(), t)), setter, duration, easingType, ignoreTimeScale, inverse);

    /// <summary>Switches something at even intervals.</summary>
    /// <param name="setter">Gets the start state at once, then each new one.</param>
    /// <param name="duration">Seconds between two switches.</param>
    /// <param name="count">How many switches; below 0 it goes on until it is stopped.</param>
    /// <param name="ignoreTimeScale">Whether it follows the player's clock.</param>
    /// <param name="startState">The state before the first switch.</param>
    public static IEnumerator Blink(
        Action<bool> setter, float duration, int count, bool ignoreTimeScale = false, bool startState = true)
    {
        ArgumentNullException.ThrowIfNull(setter);
        if (count < 0)
            Argument.Positive(duration);

        var state = startState;
        setter(state);
        for (var elapsed = 0f; count != 0; elapsed += FrameSeconds(ignoreTimeScale))
        {
            for (; elapsed >= duration; elapsed -= duration)
            {
                setter(state = !state);
                if (--count == 0)
                    yield break;
            }
            yield return null;
        }
    }

    /// <inheritdoc cref="Blink(Action{bool}, float, int, bool, bool)"/>
    public static IEnumerator Blink(Graphic graphic, float duration, int count, bool ignoreTimeScale = false, bool startState = true) =>
        Blink(SwitchOf(graphic, nameof(graphic)), duration, count, ignoreTimeScale, startState);

    /// <inheritdoc cref="Blink(Action{bool}, float, int, bool, bool)"/>
    public static IEnumerator Blink(Renderer renderer, float duration, int count, bool ignoreTimeScale = false, bool startState = true) =>
        Blink(SwitchOf(renderer, nameof(renderer)), duration, count, ignoreTimeScale, startState);

    /// <summary>Turns something about its own z axis until it is stopped.</summary>
    /// <param name="transform">What turns.</param>
    /// <param name="speed">Degrees per second of game time.</param>
    public static IEnumerator Rotate(Transform transform, float speed)
    {
        while (true)
        {
            yield return null;
            transform.Turn(new(0, 0, speed * Clock.FrameSeconds));
        }
    }

    private static IEnumerator To<T>(
        Func<float, T> getter, Action<T> setter, float duration, EasingFunctionType easingType, bool ignoreTimeScale, bool inverse)
    {
        ArgumentNullException.ThrowIfNull(setter);
        var ease = easingType.GetFunction();
        for (var elapsed = 0f; elapsed <= duration; elapsed += FrameSeconds(ignoreTimeScale))
        {
            setter(getter(ease(inverse ? duration - elapsed : elapsed, 0, 1, duration)));
            yield return null;
        }
        setter(getter(inverse ? 0 : 1));
    }

    private static float FrameSeconds(bool ignoreTimeScale) => ignoreTimeScale ? Clock.RealFrameSeconds : Clock.FrameSeconds;

    private static Action<bool> SwitchOf(Component component, string name) =>
        component.Exists() ? on => component.Enabled = on : throw new ArgumentNullException(name);
}
