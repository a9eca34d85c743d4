/*
 * Keeps one pooled blip for each enemy in _units and moves them all along the ring in every late
 * frame. Show starts Open, which unfolds the ring step by step and only at its end sets the state
 * in which AddUnit accepts enemies. A blip leaves by the enemy's death, by its despawn or by
 * RemoveAllUnits, and each way ends in Release, which undoes the listeners of AddUnit. A death
 * also leaves a RadarDestroy mark, held in _destroyIndicators until it despawns.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Numerics;

namespace Halvern.Battle.UI;

using Engine;
using Tarn.ExtensionMethods;
using Halvern.Battle.ActorComponents;
using Tarn;

/// <summary>The size of a blip.</summary>
public enum RadarUnitType
{
    Small,
    Middle,
    Large,
    Boss,
}

/// <summary>The ring around the middle of the view, with a blip in the direction of each enemy. Its units are reference pixels.</summary>
[FrameOrder(CameraRig.Order + 1)]
public sealed class Radar : Component
{
    private const float OpeningRadius = 50;
    /// <summary>
    /// Blip, mark and ping get depths of their own, so that they don't share a plane where they
    /// overlap.
    /// </summary>
    private const float BlipDepth = -0.5f;
    private const float MarkDepth = -0.75f;
    private const float PingDepth = -1;

    // Of each kind, made before the battle.
    private const int Stock = 64;

    internal Template _unitTemplate = null!;
    internal Template _pingTemplate = null!;
    internal Template _destroyTemplate = null!;
    internal Sprite? _smallGuideNormal, _smallGuideDamage;
    internal Sprite? _middleGuideNormal, _middleGuideDamage;
    internal Sprite? _largeGuideNormal, _largeGuideDamage;
    internal Sprite? _bossIconNormal, _bossIconDamage;
    internal Sprite? _bossGuideNormal, _bossGuideDamage;
    internal RadarOutline _outline = null!;
    internal RadarRuler _innerRuler1 = null!;
    internal RadarRuler _innerRuler2 = null!;
    internal float _innerRulerRotationSmoothTime = 1;
    internal RadarRuler _outerRuler = null!;
    internal float _outerRulerRotationSmoothTime = 2;
    internal float _radius = 400;

    private readonly Dictionary<Actor, RadarUnit> _units = new(Stock);
    private readonly List<RadarDestroy> _destroyIndicators = new(Stock);
    /// <summary>
    /// Made once, so that adding and removing listeners uses the same delegate and creates none for
    /// each enemy.
    /// </summary>
    private readonly Action<Health.Died> _onUnitDied;
    private readonly Action<Actor.Despawned> _onUnitDespawned;
    private readonly Action<RadarDestroy.Despawned> _onRadarDestroyDespawned;
    private PoolManager _pools = null!;
    private Camera _camera = null!;
    private ShowState _state;
    /// <summary>
    /// The outline's alpha from the first frame. HideImmediate sets the outline to 0, so Show needs
    /// this to restore it.
    /// </summary>
    private float _outlineAlpha;
    /// <summary>
    /// SmoothDampAngle carries its speed from frame to frame in these, so each damped ruler needs
    /// its own.
    /// </summary>
    private float _innerRulerRotationVelocity;
    private float _outerRulerRotationVelocity;

    public Radar() => (_onUnitDied, _onUnitDespawned, _onRadarDestroyDespawned) = (OnUnitDied, OnUnitDespawned, OnRadarDestroyDespawned);

    /// <summary>The heading in degrees that the rulers turn towards.</summary>
    public float TargetRotation { get; set; }

    private static Reveal Steps => Reveal.OnRealTime;

    private Vector2 Center => Transform.Position.AsVector2();

    public void Show()
    {
        if (!_state.TryActivate())
            return;
        SetScale();
        _outline.Alpha = _outlineAlpha;
        this.StartTask(Open());
    }

    /// <summary>
    /// Stops the tasks too, or an Open still under way would later set the state to Active on a
    /// hidden radar.
    /// </summary>
    public void HideImmediate()
    {
        if (_state is not (ShowState.Activating or ShowState.Active))
            return;
        _state = ShowState.Inactive;
        this.StopTasks();
        RemoveAllUnits();
        RemoveAllIndicators();
        (_outline.Alpha, _outline.Radius) = (0, 0);
        HideRulers();
    }

    /// <summary>Gives an enemy a blip, if the radar stands open by now.</summary>
    public void AddUnit(Actor actor, RadarUnitType type)
    {
        // An enemy that comes too early is dropped, not queued, so the caller has to add it again
        // once the ring is open. A second call for the same enemy does nothing.
        if (_state != ShowState.Active || _units.ContainsKey(actor))
            return;

        var health = actor.Demand<Health>();
        // Throws on an unknown type before any listener is added, so a failure leaves nothing
        // behind.
        var (guideNormal, guideDamage) = GuidesOf(type);
        // Only a boss has an icon in the middle of its blip; the others get two nulls and show
        // just the guide.
        var (iconNormal, iconDamage) = type == RadarUnitType.Boss ? (_bossIconNormal, _bossIconDamage) : default;
        health.OnDied.AddListener(_onUnitDied);
        actor.OnDespawned.AddListener(_onUnitDespawned);

        var unit = Spawn<RadarUnit>(_unitTemplate, default, BlipDepth);
        unit.Init(actor, iconNormal, iconDamage, guideNormal, guideDamage, _radius);
        // The ping below copies the blip's position, so the blip must be on the ring by then.
        unit.Set(Center);
        _units.Add(actor, unit);
        Spawn<RadarPing>(_pingTemplate, unit.Transform.LocalPosition, PingDepth);
    }

    public void RemoveAllUnits()
    {
        // Release leaves _units alone, so the loop may run over it; the entries go afterwards.
        foreach (var (actor, unit) in _units)
            Release(actor, unit);
        _units.Clear();
    }

    public void RemoveAllIndicators()
    {
        foreach (var mark in _destroyIndicators)
        {
            // Despawning makes the mark send Despawned, and the handler would take it out of the
            // list that this loop is reading. So the listener goes first.
            mark.OnDespawned.RemoveListener(_onRadarDestroyDespawned);
            _pools.Despawn(mark);
        }
        _destroyIndicators.Clear();
    }

    protected override void OnFirstFrame()
    {
        (_pools, _camera) = (PoolManager.Instance, Camera.Main!);
        foreach (var template in (ReadOnlySpan<Template>)[_unitTemplate, _pingTemplate, _destroyTemplate])
            _pools.CreatePool(template).Allocate(Stock);
        _outlineAlpha = _outline.Alpha;
        _outline.Renderer.Enabled = false;
        HideRulers();
        _state = ShowState.Inactive;
    }

    protected override void OnLateFrame(float seconds)
    {
        // Runs after CameraRig by the frame order, so that scale and directions match this frame's
        // view and don't trail it.
        SetScale();
        Turn(_innerRuler1, ref _innerRulerRotationVelocity, _innerRulerRotationSmoothTime, seconds);
        // Copied, not damped for itself, so that the two inner rulers can't drift apart.
        _innerRuler2.Transform.Heading = _innerRuler1.Transform.Heading;
        Turn(_outerRuler, ref _outerRulerRotationVelocity, _outerRulerRotationSmoothTime, seconds);

        var center = Center;
        foreach (var (_, unit) in _units)
            unit.Set(center);
    }

    private void SetScale() => Transform.ScaleToView(_camera);

    private void Turn(RadarRuler ruler, ref float velocity, float smoothTime, float seconds) =>
        ruler.Transform.Heading = Maths.SmoothDampAngle(ruler.Transform.Heading, TargetRotation, ref velocity, smoothTime, seconds);

    private void HideRulers() => _innerRuler1.Renderer.Enabled = _innerRuler2.Renderer.Enabled = _outerRuler.Renderer.Enabled = false;

    private IEnumerator Open()
    {
        _outline.Radius = OpeningRadius;
        yield return Steps.Blink(_outline.Renderer);
        // The radius grows from 50 to _radius: with 400, a share of 0.5 gives 225.
        yield return Steps.To(share => _outline.Radius = float.Lerp(OpeningRadius, _radius, share), easing: EasingFunctionType.ExpoInOut);
        yield return Steps.Blink(_innerRuler1.Renderer);
        yield return Steps.Blink(_innerRuler2.Renderer);
        yield return Steps.Blink(_outerRuler.Renderer);
        // Not earlier, as blips are placed at the full _radius and would float outside a ring
        // still growing.
        _state = ShowState.Active;
    }

    private (Sprite? Normal, Sprite? Damage) GuidesOf(RadarUnitType size) => size switch
    {
        RadarUnitType.Small => (_smallGuideNormal, _smallGuideDamage),
        RadarUnitType.Middle => (_middleGuideNormal, _middleGuideDamage),
        RadarUnitType.Large => (_largeGuideNormal, _largeGuideDamage),
        RadarUnitType.Boss => (_bossGuideNormal, _bossGuideDamage),
        _ => throw new ArgumentOutOfRangeException(nameof(size), size, "유효한 RadarUnitSize 값이 아닙니다."),
    };

    private T Spawn<T>(Template template, Vector3 place, float depth) where T : Component
    {
        var part = _pools.Spawn<T>(template, SceneObject, keepWorldPlacement: false);
        // Replaces the depth of the given place: a ping at a blip's position gets -1 in place of
        // the blip's -0.5.
        part.Transform.LocalPosition = place with { Z = depth };
        return part;
    }

    private void RemoveUnit(Actor actor)
    {
        // Does nothing for an actor without a blip, so a despawn that follows a death is harmless.
        if (_units.Remove(actor, out var unit))
            Release(actor, unit);
    }

    private void Release(Actor actor, RadarUnit unit)
    {
        actor.Require<Health>().OnDied.RemoveListener(_onUnitDied);
        actor.OnDespawned.RemoveListener(_onUnitDespawned);
        _pools.Despawn(unit);
    }

    private void OnUnitDied(Health.Died msg)
    {
        var actor = msg.Sender.Owner;
        if (!_units.TryGetValue(actor, out var unit))
            return;
        // The mark takes its place from the blip, so it is spawned before RemoveUnit gives the
        // blip back to the pool.
        var mark = Spawn<RadarDestroy>(_destroyTemplate, unit.Transform.LocalPosition, MarkDepth);
        mark.OnDespawned.AddListener(_onRadarDestroyDespawned);
        _destroyIndicators.Add(mark);
        RemoveUnit(actor);
    }

    private void OnUnitDespawned(Actor.Despawned msg) => RemoveUnit(msg.Sender);

    private void OnRadarDestroyDespawned(RadarDestroy.Despawned msg)
    {
        // The mark will be reused, and AddListener runs again for each death; without this its
        // listeners would pile up.
        msg.Sender.OnDespawned.RemoveListener(_onRadarDestroyDespawned);
        _destroyIndicators.RemoveSwap(msg.Sender);
    }
}
