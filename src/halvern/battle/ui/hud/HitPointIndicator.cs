/*
 * Draws the hull and shield arcs and animates them in and out. Show runs the Open task for the
 * outline and the hull; the shield is moved from OnLateFrame, where _shieldGaugeState picks
 * OpenShield or CloseShield and _shieldSeconds tells how far along it is. ShowShieldGauge has no
 * effect until Show was called. HideImmediate ends it all at once and leaves both states Inactive.
 * HitPointValue and ShieldValue can be set at any time and are kept while hidden.
 */
using System.Collections;

namespace Halvern.Battle.UI;

using Engine;
using Tarn;

/// <summary>The arcs around the battleship: its hull on the left, its shield on the right. Its units are reference pixels.</summary>
[FrameOrder(CameraRig.Order + 1)]
public sealed class HitPointIndicator : Component
{
    private const float OpeningRadius = 75;
    private const float HitPointAngle = 225;
    private const float ShieldAngle = -45;
    private const float CloseInSeconds = 0.5f;
    private const float UnfoldSeconds = 0.3f;
    private const float FillSeconds = 0.5f;

    internal bool _ignoreTimeScale;
    internal RadarOutline _outline = null!;
    internal float _radius;
    internal ArcGauge _hitPointGaugeBackground = null!;
    internal ArcGauge _hitPointGauge = null!;
    internal ArcGauge _shieldGaugeBackground = null!;
    internal ArcGauge _shieldGauge = null!;

    private Camera _camera = null!;
    private ShowState _state;
    private ShowState _shieldGaugeState;
    /// <summary>
    /// The headings of the folded tracks, from which Unfold turns them.
    /// </summary>
    private float _hitPointGaugeRotation;
    private float _shieldGaugeRotation;

    // The shield comes and goes in the middle of a fight, so it moves by this clock and not by tweens made each time.
    private float _shieldSeconds;
    /// <summary>
    /// What the shield looked like when HideShieldGauge was called; CloseShield folds from there,
    /// even out of a half-finished opening.
    /// </summary>
    private (float Gauge, float Track, float Angle) _shieldAtHide;

    /// <summary>The share of the hull that is left.</summary>
    public float HitPointValue
    {
        get;
        set
        {
            // Stored in any state, but written to the gauge only when Active, so as not to disturb
            // the opening; Open picks the value up at its end.
            field = Maths.Clamp01(value);
            if (_state == ShowState.Active)
                _hitPointGauge.Length = field;
        }
    } = 1;

    /// <summary>The share of the shield that is left.</summary>
    public float ShieldValue
    {
        get;
        set
        {
            field = Maths.Clamp01(value);
            if (_shieldGaugeState == ShowState.Active)
                _shieldGauge.Length = field;
        }
    } = 1;

    private Reveal Steps => new(_ignoreTimeScale);

    private bool IsShown => _state is ShowState.Activating or ShowState.Active;

    private bool IsShieldShown => _shieldGaugeState is ShowState.Activating or ShowState.Active;

    public void Show()
    {
        if (!_state.TryActivate())
            return;
        SetScale();
        this.StartTask(Open());
    }

    public void HideImmediate()
    {
        if (!IsShown)
            return;
        // Stopped before hiding, or a running Open would switch the parts back on.
        this.StopTasks();
        Hide();
    }

    public void ShowShieldGauge()
    {
        // A shield that is just closing counts as not shown, so its opening starts over from zero.
        if (IsShown && !IsShieldShown)
            (_shieldGaugeState, _shieldSeconds) = (ShowState.Activating, 0);
    }

    public void HideShieldGauge()
    {
        if (!IsShieldShown)
            return;
        // Taken before the state changes, because CloseShield overwrites all three from the next
        // late frame on.
        _shieldAtHide = (_shieldGauge.Length, _shieldGaugeBackground.Length, _shieldGaugeBackground.Transform.Heading);
        (_shieldGaugeState, _shieldSeconds) = (ShowState.Inactivating, 0);
    }

    protected override void OnFirstFrame()
    {
        _camera = Camera.Main!;
        // Read before anything unfolds, while the tracks still have the headings they were set up
        // with.
        _hitPointGaugeRotation = _hitPointGaugeBackground.Transform.Heading;
        _shieldGaugeRotation = _shieldGaugeBackground.Transform.Heading;
        Hide();
    }

    protected override void OnLateFrame(float seconds)
    {
        // Repeated each late frame because the camera's zoom can change.
        SetScale();
        // Also runs while the shield rests; its value matters only during opening and closing,
        // which both start it at zero.
        _shieldSeconds += Steps.FrameSeconds;
        if (_shieldGaugeState == ShowState.Activating)
            OpenShield();
        else if (_shieldGaugeState == ShowState.Inactivating)
            CloseShield();
    }

    private void SetScale() => Transform.ScaleToView(_camera);

    private void Hide()
    {
        SetTracksSeen(false);
        _hitPointGauge.Renderer.Enabled = _shieldGauge.Renderer.Enabled = false;
        _state = _shieldGaugeState = ShowState.Inactive;
    }

    private void SetTracksSeen(bool isSeen) =>
        _outline.Renderer.Enabled = _hitPointGaugeBackground.Renderer.Enabled = _shieldGaugeBackground.Renderer.Enabled = isSeen;

    private IEnumerator Open()
    {
        var (hull, shield) = (_hitPointGaugeBackground, _shieldGaugeBackground);
        // Empty tracks, so the blink shows the outline without arcs.
        hull.Length = shield.Length = 0;
        _outline.Radius = OpeningRadius;
        yield return Steps.Blink(SetTracksSeen);

        var (hullX, shieldX) = (hull.Transform.LocalPosition.X, shield.Transform.LocalPosition.X);
        yield return Steps.To(t =>
        {
            _outline.Radius = float.Lerp(OpeningRadius, _radius, t);
            hull.Transform.SetLocalPositionX(hullX * (1 - t));
            shield.Transform.SetLocalPositionX(shieldX * (1 - t));
        }, CloseInSeconds, EasingFunctionType.ExpoInOut);
        // Unfolds the hull alone; the shield's track stays empty until ShowShieldGauge.
        yield return Steps.To(t => Unfold(hull, _hitPointGaugeRotation, HitPointAngle, t), UnfoldSeconds, EasingFunctionType.ExpoInOut);

        _hitPointGauge.Renderer.Enabled = true;
        yield return Steps.To(t => _hitPointGauge.Length = t, FillSeconds, EasingFunctionType.QuartOut);
        // Takes up a value set during the opening, just before Active lets the setter write to the
        // gauge itself.
        _hitPointGauge.Length = HitPointValue;
        _state = ShowState.Active;
    }

    private void OpenShield()
    {
        // The fill waits for the track: it is 0 up to 0.3 seconds, 0.5 at 0.55 and 1 from 0.8 on.
        // The clamp makes the comparison with 1 below exact.
        var filled = Maths.Clamp01((_shieldSeconds - UnfoldSeconds) / FillSeconds);
        Unfold(_shieldGaugeBackground, _shieldGaugeRotation, ShieldAngle, Ease.ExpoInOut(_shieldSeconds / UnfoldSeconds));
        _shieldGauge.Renderer.Enabled = filled > 0;
        // Multiplied anew each frame, so a hit during the opening shows at once.
        _shieldGauge.Length = Ease.QuartOut(filled) * ShieldValue;
        if (filled == 1)
            _shieldGaugeState = ShowState.Active;
    }

    /// <summary>Folds it from wherever it stood, the sooner the less of it was open.</summary>
    private void CloseShield()
    {
        var (gauge, track, angle) = _shieldAtHide;
        // The time shrinks with the track: one that was half open folds in 0.15 seconds. A track
        // of length 0 is done at once, which also avoids dividing by zero.
        var left = track > 0 ? 1 - Ease.ExpoInOut(_shieldSeconds / (UnfoldSeconds * track)) : 0;
        Unfold(_shieldGaugeBackground, _shieldGaugeRotation, angle, left, track);
        _shieldGauge.Length = gauge * left;
        if (left > 0)
            return;
        _shieldGauge.Renderer.Enabled = false;
        _shieldGaugeState = ShowState.Inactive;
    }

    /// <summary>
    /// Turns and lengthens the track together. Share 0 is folded at fromAngle; share 1 stands at
    /// toAngle with fullLength. Share 0.5 of a fullLength of 0.6 gives a length of 0.3.
    /// </summary>
    private static void Unfold(ArcGauge track, float fromAngle, float toAngle, float share, float fullLength = 1)
    {
        track.Transform.Heading = Maths.LerpAngle(fromAngle, toAngle, share);
        track.Length = fullLength * share;
    }
}
