/*
 * Shows how much of a limit is left, as measured by a game timer. Show stores the limit and the
 * timer's handle and starts Open; from then on OnFrame refreshes the clock. Nothing is counted
 * here, as SetTime asks TimerManager for the elapsed time. ReStart returns it to Inactive, which a
 * further Show needs.
 */
using System;
using System.Collections;
using System.Numerics;

namespace Halvern.Battle.UI;

using Engine;
using Tarn;

/// <summary>Shows what is left of a boss's time limit. Whoever wants it gone switches its object off.</summary>
public sealed class CountdownTimer : Component
{
    private const float TitleDelay = 0.2f;
    private const float TitleTick = 0.04f;
    private const float PulseSeconds = 0.3f;

    private static readonly Vector2 StreakStart = new(7, 23);
    private static readonly Vector2 StreakEnd = new(187, 23);

    internal Text _time = null!;
    internal Image _titleBackground = null!;
    internal Image _title = null!;

    private ShowState _state;
    private float _duration;
    private TimerHandle _durationHandle;

    private static Reveal Steps => Reveal.OnGameTime;

    /// <param name="duration">The limit in seconds.</param>
    /// <param name="handle">The game timer that ends it.</param>
    public void Show(float duration, TimerHandle handle)
    {
        _state.RequireStarted();
        // The arguments are checked before TryActivate, so a bad call throws without changing the
        // state.
        Argument.NotNegative(duration);
        if (!handle.IsValid)
            throw new ArgumentException("유효한 핸들이어야 합니다.", nameof(handle));
        if (!_state.TryActivate())
            return;

        (_duration, _durationHandle) = (duration, handle);
        // Written before the text blinks on, so that no earlier time shows.
        SetTime();
        this.StartTask(Open());
    }

    /// <summary>Hides its parts, so that it can be shown for another limit.</summary>
    public void ReStart()
    {
        _time.SceneObject.Active = _titleBackground.SceneObject.Active = _title.SceneObject.Active = false;
        _state = ShowState.Inactive;
    }

    public void SetTime()
    {
        var elapsed = TimerManager.Instance.GetElapsedTime(_durationHandle);
        // A negative elapsed time shows as zero. With a limit of 90 and 30 elapsed it shows 60.
        _time.ShowClock(elapsed < 0 ? 0 : _duration - elapsed);
    }

    protected override void OnCreated() => ReStart();

    protected override void OnFrame(float seconds)
    {
        if (_state is ShowState.Activating or ShowState.Active)
            SetTime();
    }

    private IEnumerator Open()
    {
        yield return Steps.Blink(_time.SceneObject);

        _titleBackground.SceneObject.Active = true;
        // Runs beside this task: the title starts to blink 0.2 seconds in, without waiting for the
        // streak.
        this.StartTask(Steps.To(Widen, easing: EasingFunctionType.ExpoInOut));
        yield return Steps.Wait(TitleDelay);
        yield return Steps.Blink(_title.SceneObject, TitleTick);

        _state = ShowState.Active;
        for (var age = 0f; ; age += Clock.FrameSeconds)
        {
            // A triangle wave: 1 at age 0, 0 at 0.3 seconds and 1 again at 0.6. Starting at 1, it
            // follows on from the blink without a jump.
            _title.Alpha = MathF.Abs(age / PulseSeconds % 2 - 1);
            yield return null;
        }
    }

    private void Widen(float share)
    {
        _titleBackground.Alpha = share;
        _titleBackground.SceneObject.Rectangle.Size = Vector2.Lerp(StreakStart, StreakEnd, share);
    }
}
