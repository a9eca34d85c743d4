/*
 * Runs two endless frame tasks, started whenever the component is enabled: one steps through the
 * letters, the other moves the glow. They share no state, and both count unscaled time, so slowing
 * the game's clock doesn't slow them.
 */
using System.Collections;

namespace Halvern;

using Engine;
using Tarn;

/// <summary>Writes its caption letter by letter while a glow swells and fades, as long as it is shown.</summary>
public sealed class LoadingScreen : Component
{
    internal Image[] _text = [];
    internal float _waitDuration;
    internal float _charInterval;
    internal Image _glow = null!;

    /// <summary>Seconds in which the glow swells and fades once.</summary>
    internal float _glowDuration;

    protected override void OnEnabled()
    {
        this.StartTask(Write());
        this.StartTask(Glow());
    }

    private IEnumerator Write()
    {
        while (true)
        {
            foreach (var letter in _text)
            {
                letter.Alpha = 1;
                yield return new WaitForUnscaledSeconds(_charInterval);
            }
            foreach (var letter in _text)
                letter.Alpha = 0;
            // Holds the caption blank before the next round; with no letters this is the loop's
            // only yield.
            yield return new WaitForUnscaledSeconds(_waitDuration);
        }
    }

    private IEnumerator Glow()
    {
        var ease = EasingFunctionType.QuadInOut.GetFunction();
        var half = _glowDuration / 2;
        var (place, sign) = (0f, 1);
        while (true)
        {
            _glow.Alpha = ease(place, 0, 1, half);
            yield return null;

            place += sign * Clock.RealFrameSeconds;
            // Folds the overshoot back so that no time is lost at the turn: with a duration of 2,
            // 1.05 becomes 0.95, now falling.
            if (place > half)
                (place, sign) = (_glowDuration - place, -1);
            if (place < 0)
                (place, sign) = (-place, 1);
        }
    }
}
