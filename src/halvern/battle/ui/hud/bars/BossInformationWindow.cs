/*
 * Follows one boss at a time: Show hooks the listeners to it, folds the panel into its starting
 * pose and starts the Open task, which unfolds the frame and brings in the rows. Hit point and
 * shield events then set the gauge widths directly, while cast events only change _cast, which
 * OnLateFrame turns into a width. Show works once for each enabling of the object, since only
 * OnEnabled returns _state to Inactive.
 */
using System;
using System.Collections;
using System.Numerics;

namespace Halvern.Battle.UI;

using Engine;
using static HitPointBarManager;

/// <summary>The panel that names the boss and shows its shield, its hull and its cast. A gauge's value is its width.</summary>
public sealed class BossInformationWindow : Component
{
    internal const float Width = 451;
    internal const float GaugeWidth = 407;
    internal const int ShieldSegments = 10;
    internal const float SegmentGap = 3;
    internal const float ShieldWidth = ShieldSegments * SegmentWidth + SegmentGap;

    private const float SegmentWidth = 41;

    private static readonly Vector2 Seed = new(14);
    /// <summary>
    /// Without the shield row the frame loses 8 in height, its Y moves by half of that, and both
    /// lower rows rise by 8, which keeps them 18 apart.
    /// </summary>
    private static readonly Layout WithShield = new(Height: 118, FrameY: 0, HitPointY: -76, CastingY: -94);
    private static readonly Layout WithoutShield = new(Height: 110, FrameY: 4, HitPointY: -68, CastingY: -86);

    internal Image _background = null!;
    internal SceneObject _titleGroup = null!;
    internal Text _name = null!;
    internal Image _shield = null!, _shieldGauge = null!;
    internal Image _hitPoint = null!, _hitPointGauge = null!;
    internal Image _skillCasting = null!, _skillCastingGauge = null!;

    private readonly TargetListeners _listeners;
    private ShowState _state;
    private RunningTime _cast;

    /// <summary>
    /// Both gauges round up, so that a small rest stays visible: half the hull gives ceil(203.5) =
    /// 204, and a shield of 0.35 gives ceil(3.5) = 4 segments, or 4 * 41 + 3 = 167.
    /// </summary>
    public BossInformationWindow() => _listeners = new()
    {
        HitPointChanged = msg => SetWidth(_hitPointGauge, MathF.Ceiling(Maths.Clamp01(msg.CurrentNormalized) * GaugeWidth)),
        ShieldPointChanged = msg => SetWidth(_shieldGauge, MathF.Ceiling(Maths.Clamp01(msg.CurrentNormalized) * ShieldSegments) * SegmentWidth + SegmentGap),
        CastingStarted = msg => _cast = RunningTime.FromNow(msg.CastingTime),
        CastEnded = _ => _cast = default,
        Died = _ => UnregisterTarget(),
        Despawned = _ => UnregisterTarget(),
    };

    public Actor? Target { get; private set; }

    private static Reveal Steps => Reveal.OnGameTime;

    /// <summary>Opens for a boss, unless it is switched off or shows one already.</summary>
    public void Show(Actor target, string name, TargetTraits traits)
    {
        ArgumentNullException.ThrowIfNull(target);
        if (_state != ShowState.Inactive)
            return;

        // Disabling the panel resets the state but not Target, so an earlier boss may still be
        // hooked and would go on moving the gauges.
        UnregisterTarget();
        // Comes before the state changes: if the actor lacks a component this throws, and the
        // panel can still be shown for another.
        _listeners.AddTo(target, traits);
        (_state, Target, _cast) = (ShowState.Activating, target, default);
        _name.Value = name;
        var hasShield = TargetListeners.HasShield(traits);
        var layout = hasShield ? WithShield : WithoutShield;
        _shield.SceneObject.Active = hasShield;
        Fold(layout);
        this.StartTask(Open(layout));
    }

    /// <summary>Stops following the boss; the panel stays.</summary>
    public void UnregisterTarget()
    {
        if (Target is not null)
            _listeners.RemoveFrom(Target);
        Target = null;
    }

    protected override void OnEnabled() => _state = ShowState.Inactive;

    protected override void OnDisabled() => _state = ShowState.NONE;

    protected override void OnLateFrame(float seconds) => SetWidth(_skillCastingGauge, _cast.ShareLeft * GaugeWidth);

    private static void SetWidth(Image gauge, float width) => gauge.SceneObject.Rectangle.Width = width;

    private void Fold(Layout layout)
    {
        _background.SceneObject.Rectangle.Y = layout.FrameY;
        _titleGroup.Active = false;
        _hitPoint.SceneObject.Rectangle.Y = layout.HitPointY;
        _skillCasting.SceneObject.Rectangle.Y = layout.CastingY;
        SetWidth(_shieldGauge, ShieldWidth);
        SetWidth(_hitPointGauge, GaugeWidth);
        foreach (var image in (ReadOnlySpan<Image>)[_shield, _shieldGauge, _hitPoint, _hitPointGauge, _skillCasting, _skillCastingGauge])
            image.Alpha = 0;
    }

    private IEnumerator Open(Layout layout)
    {
        yield return Steps.Open(_background, Seed, new(Width, layout.Height));
        yield return Steps.Blink(_titleGroup);

        // Show has set this from the traits; without a shield the fade and its wait are left out.
        if (_shield.SceneObject.Active)
            yield return FadeIn(_shield, _shieldGauge);
        yield return FadeIn(_hitPoint, _hitPointGauge);
        yield return FadeIn(_skillCasting, _skillCastingGauge);
    }

    private IEnumerator FadeIn(Image row, Image gauge)
    {
        // Runs beside this task, which waits only for Steps.Wait(), so that wait and not the
        // fade's length decides when the next row starts.
        this.StartTask(Steps.To(alpha => row.Alpha = gauge.Alpha = alpha));
        yield return Steps.Wait();
    }

    private readonly record struct Layout(float Height, float FrameY, float HitPointY, float CastingY);
}
