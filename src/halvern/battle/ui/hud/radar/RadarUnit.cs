/*
 * Shows one enemy's direction on the ring and swaps to the damage sprites in a short flash when it
 * loses hit points to damage. After the pool has called OnSpawn, Init ties the blip to its enemy
 * and starts the state machine; the Radar then calls Set in every late frame. OnDespawn unties it
 * all, so that the blip can serve another enemy.
 */
using System;
using System.Numerics;

namespace Halvern.Battle.UI;

using Engine;
using Halvern.Battle.ActorComponents;
using Tarn;
using Phase = Tarn.FsmState<RadarUnit.State, RadarUnit.Event>;

/// <summary>The blip of one enemy. It turns as the enemy does, and flashes when the enemy is hit.</summary>
public sealed class RadarUnit : Component, IPoolObject
{
    internal SpriteRenderer _guide = null!;
    internal float _hitInterval = 0.1f;

    /// <summary>How often a flash is repeated.</summary>
    internal int _hitCount = 2;

    private readonly Fsm<State, Event> _fsm;
    private readonly Action<Health.HitPointChanged> _onUnitHitPointChanged;
    private SpriteRenderer _icon = null!;
    /// <summary>
    /// Set only between Init and OnDespawn, so Set may be called only in that time.
    /// </summary>
    private Collider? _collider;
    private (Sprite? Icon, Sprite? Guide) _normal;
    private (Sprite? Icon, Sprite? Guide) _damage;
    private float _radius;
    private float _elapsedTime;
    private int _hitCounter;

    public RadarUnit()
    {
        _onUnitHitPointChanged = OnUnitHitPointChanged;
        _fsm = new(State.Idle)
        {
            new Phase(State.Idle, transitions: [new(Event.Damage, State.Damage)]),
            new Phase(State.Damage, (_, _) => Wear(_damage), UpdateDamage, finishedState: State.Normal),
            new Phase(State.Normal, (_, _) => Wear(_normal), UpdateNormal, transitions: [new(Event.Repeat, State.Damage)], finishedState: State.Idle),
        };
    }

    internal enum State
    {
        Idle,
        Damage,
        Normal,
    }

    internal enum Event
    {
        Damage,
        Repeat,
    }

    public Actor? Actor { get; private set; }

    public void Init(Actor actor, Sprite? iconNormal, Sprite? iconDamage, Sprite? guideNormal, Sprite? guideDamage, float radius)
    {
        ArgumentNullException.ThrowIfNull(actor);
        _collider = actor.Demand<Collider>();
        actor.Demand<Health>().OnHitPointChanged.AddListener(_onUnitHitPointChanged);
        (Actor, _radius) = (actor, radius);
        (_normal, _damage) = ((iconNormal, guideNormal), (iconDamage, guideDamage));
        Wear(_normal);
        _fsm.Start();
    }

    /// <summary>Puts it on the ring, in the enemy's direction from the radar's middle.</summary>
    public void Set(Vector2 cameraPosition)
    {
        // Only the direction counts, not how far the enemy is: an offset of (3, 4) has length 5
        // and, with a radius of 400, lands at (240, 320).
        var offset = _collider!.Bounds.Center.AsVector2() - cameraPosition;
        var distance = offset.Length();
        // In the very middle there is no direction and the division would be by zero, so the blip
        // hides and keeps its last place.
        var hasDirection = !Maths.Approximately(distance, 0);
        _icon.Enabled = _guide.Enabled = hasDirection;
        if (!hasDirection)
            return;
        Transform.SetLocalPositionXY(offset / distance * _radius);
        // An enemy without a body gets a heading of 0.
        _guide.Transform.Heading = _collider.Body?.Heading ?? 0;
    }

    public void OnSpawn() => (_elapsedTime, _hitCounter) = (0, 0);

    public void OnDespawn()
    {
        _fsm.Stop();
        // Needs Actor, so it comes before the fields are cleared. Actor is null if the blip was
        // never given to an enemy.
        Actor?.Require<Health>().OnHitPointChanged.RemoveListener(_onUnitHitPointChanged);
        (Actor, _collider) = (null, null);
        // Clears the sprites as well, so that the next enemy doesn't start with this one's look.
        Wear(_normal = _damage = default);
    }

    protected override void OnCreated() => _icon = Require<SpriteRenderer>();

    protected override void OnFrame(float seconds) => _fsm.Update();

    private void OnUnitHitPointChanged(Health.HitPointChanged msg)
    {
        if (msg.Reason != HitPointChangedReason.Damage)
            return;
        // Only Idle answers to Damage. A hit during a flash therefore doesn't restart it, but the
        // reset counter makes it go on for the full number of repeats.
        _hitCounter = 0;
        _fsm.Event(Event.Damage);
    }

    private void Wear((Sprite? Icon, Sprite? Guide) sprites) => (_icon.Sprite, _guide.Sprite) = sprites;

    private void UpdateDamage(Phase phase)
    {
        if (Intervals.Pass(ref _elapsedTime, _hitInterval))
            phase.Finish();
    }

    private void UpdateNormal(Phase phase)
    {
        if (!Intervals.Pass(ref _elapsedTime, _hitInterval))
            return;
        // With _hitCount 2 the counter reaches 1 and 2 and repeats, then 3 and finishes: three
        // flashes, each 0.1 seconds of damage and 0.1 of normal sprites.
        if (++_hitCounter > _hitCount)
            phase.Finish();
        else
            _fsm.Event(Event.Repeat);
    }
}
