/*
 * Moves a collectable stone through a state machine that OnStep updates. A stone drops, then waits
 * until the battleship comes within sensor range, follows it and is collected; if its waiting time
 * runs out first, it blinks in Decay, turns black in Remove and bursts. Timers and the
 * battleship's despawn only raise events or clear a flag, and the machine decides what follows
 * from them. Objects are pooled: OnSpawn resets the values and starts the machine, Init then gives
 * worth and throw, and OnDespawn restores the model and lets go of the ship.
 */
using System;
using System.Numerics;

namespace Halvern.Battle.Actors;

using Engine;
using Halvern.Battle.ActorServices;
using Tarn;

/// <summary>What a destroyed enemy leaves: it scatters, waits for the battleship and flies to it, or blinks and bursts.</summary>
public sealed class PowerStone : Actor
{
    private const float CollectRange = 100;
    private const float BlinkSeconds = 0.15f;
    private const float AccelerationPerForce = 300;

    // How long the throw pushes: a fast game, a slow machine or a pause in that frame must not change how far a stone flies.
    private const float ThrowSeconds = 1f / 30;

    // The speed that a following stone gains in a step: the most on top of the ship, and less up to this far from it.
    private const float NearPull = 300;
    private const float FarPull = 200;
    private const float NearRange = 20;

    internal ParticleSystem _glow = null!;

    /// <summary>Needs a material of its own: the stone changes its colour.</summary>
    internal ModelRenderer _Model = null!;

    internal float _scatterTime = 0.5f;

    /// <summary>How long it waits before it decays; 0 is for ever.</summary>
    internal float _lifeTime = 13;

    internal float _warningTime = 2;
    internal EffectSize _EffectSizeType = EffectSize.SizeMiddle;

    private readonly Fsm<State, Event> _fsm;
    private readonly ActorTimer _dropingTimer;
    private readonly ActorTimer _lifeTimer;
    private readonly ActorTimer _removeWarningTimer;
    private readonly Action<Despawned> _onTargetLost;
    private Body _rigidbody2D = null!;
    private Color _originColor;
    private Vector3 _originScale;
    private Vector3 _originAngles;
    private int _powerStoneValue;
    private bool _isDropping;
    private bool _isInfinity;
    private Battleship? _target;

    // Stones come by the hundred, so their tweens are made once.
    private Tween<Vector3> _tumble = null!;
    private Tween<Color> _blink = null!;
    private Tween<Color> _blacken = null!;

    public PowerStone()
    {
        _fsm = BuildFsm();
        // Only clears a flag; AwaitEndOfDropping sees it at a later step and raises the event. The
        // other two timers raise theirs directly.
        _dropingTimer = AddTimer(() => _isDropping = false);
        _lifeTimer = AddTimer(() => _fsm.Event(Event.RemoveWarning));
        _removeWarningTimer = AddTimer(() => _fsm.Event(Event.StartRemove));
        _onTargetLost = OnTargetLost;
    }

    public enum State
    {
        Dropping,
        WaitFollowing,
        Following,
        Decay,
        Remove,
        Idle,
    }

    public enum Event
    {
        EndDropingTime,
        StartFollow,
        RemoveWarning,
        StartRemove,
        TargetLost,
    }

    public enum EffectSize
    {
        SizeSmall,
        SizeMiddle,
        SizeLarge,
    }

    /// <summary>What it does at the moment; none while it waits in its pool.</summary>
    public State? CurrentState => _fsm.CurrentFsmState?.State;

    /// <param name="value">How many stones it counts as.</param>
    /// <param name="force">How hard it is thrown.</param>
    /// <param name="isInfinity">Whether it waits for ever.</param>
    public void Init(int value, float force, bool isInfinity)
    {
        // Init has to come after OnSpawn, which sets this back to false and the worth to 0.
        _isInfinity = isInfinity;
        _powerStoneValue = value;
        Impulse(force);
    }

    public void Impulse(float acceleration)
    {
        // Starts from the present speed and uses the fixed ThrowSeconds in place of the frame's
        // length.
        var speed = MovementService.CalculateSpeedAccelerationBeforeDrag(
            _rigidbody2D.Velocity.Length(), _rigidbody2D.Drag, acceleration * AccelerationPerForce, ThrowSeconds);
        // The direction is random; a negative speed is cut to 0, as it would otherwise turn the
        // throw round.
        Stage.SetVelocity(_rigidbody2D, 0, Maths.Normalize(Chance.InDisc()) * MathF.Max(speed, 0));
    }

    /// <summary>Heads for the battleship, faster with every call.</summary>
    public void MoveByVelocity()
    {
        var way = _target!.Transform.Position.AsVector2() - _rigidbody2D.Position;
        // Halfway into NearRange, at a distance of 10, the pull is 250, midway between 300 and
        // 200.
        var pull = Maths.Lerp(NearPull, FarPull, way.Length() / NearRange);
        // Only the length of the old velocity is kept and its direction is dropped, so the stone
        // turns straight to the ship and can't swing into an orbit.
        _rigidbody2D.Velocity = Maths.Normalize(way) * (pull + _rigidbody2D.Velocity.Length());
    }

    /// <summary>Hands its worth to the battleship and leaves.</summary>
    public void DespawnProcess()
    {
        // With no battleship the stone stays in the stage and keeps its worth.
        if (Stage.Battleship is not { } battleship)
            return;
        battleship.PowerStoneManagement.CollectPowerStone(_powerStoneValue);
        PlayUIEffect(_EffectSizeType);
        Stage.DespawnImmediate(this);
    }

    public static void PlayUIEffect(EffectSize size)
    {
        var effectId = size switch
        {
            EffectSize.SizeSmall => "PowerStoneGainS",
            EffectSize.SizeMiddle => "PowerStoneGainM",
            EffectSize.SizeLarge => "PowerStoneGainL",
            _ => throw new ArgumentException("유효한 EffectSize 값이 아닙니다.", nameof(size)),
        };
        EffectManager.Instance.Play(effectId, Vector3.Zero, Quaternion.Identity);
    }

    /// <summary>Bursts, and is lost.</summary>
    public void AnimationEventDespawn()
    {
        // Reached when the _blacken tween is done; the battleship is credited with nothing.
        EffectManager.Instance.Play("PowerStone_Explosion", Transform.Position with { Z = Depths.Hits }, Quaternion.Identity);
        Stage.DespawnImmediate(this);
    }

    public override void OnSpawn()
    {
        base.OnSpawn();
        _isDropping = true;
        _isInfinity = false;
        _powerStoneValue = 0;
        if (_lifeTime != 0)
        {
            // With the default times this is 13 * 1.5 + 0.5 = 20 seconds, longer than scattering,
            // waiting and warning together (0.5 + 13 + 2 = 15.5), so the glow doesn't run out
            // before the stone does.
            _glow.Duration = _glow.StartLifetime = _lifeTime * 1.5f + _scatterTime;
            _glow.Play();
        }
        // Comes last because the machine begins in Dropping, where a cleared _isDropping would end
        // the drop at once.
        _fsm.Start();
    }

    public override void OnDespawn()
    {
        // The ship outlives many stones; a listener left on it would still reach a stone that is
        // back in the pool.
        _target?.OnDespawned.RemoveListener(_onTargetLost);
        _target = null;
        _glow.Stop();
        RestoreModel();
        _fsm.Stop();
        base.OnDespawn();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _rigidbody2D = Require<Body>();

        (_originColor, _originScale, _originAngles) = (_Model.Material.Color, _Model.Transform.LocalScale, _Model.Transform.LocalAngles);
        _tumble = _Model.Transform.TurnTo(_originAngles, seconds: 3);
        _blink = TintModel(BlinkSeconds);
        // 2 / 0.15 is cut to 13 repeats; the lower bound keeps one blink when the warning is
        // shorter than a blink.
        _blink.Repeated(Math.Max(1, (int)(_warningTime / BlinkSeconds)));
        _blacken = TintModel(seconds: 0.3f);
        _blacken.WhenDone(AnimationEventDespawn);
        // Needs the three tweens and the saved looks from above, as it uses them all.
        RestoreModel();
    }

    protected override void OnStep(float seconds) => _fsm.Update();

    private Fsm<State, Event> BuildFsm()
    {
        // Following has no transitions of its own: once a stone has begun to follow, leaving the
        // range again doesn't send it back to waiting.
        var fsm = new Fsm<State, Event>(State.Dropping)
        {
            new FsmState<State, Event>(State.Dropping, (_, _) => Drop(), _ => AwaitEndOfDropping(),
                transitions: [new(Event.EndDropingTime, State.WaitFollowing)]),
            new FsmState<State, Event>(State.WaitFollowing, (_, _) => BeginWaiting(), _ => AwaitBattleship(),
                transitions: [new(Event.StartFollow, State.Following), new(Event.RemoveWarning, State.Decay)]),
            new FsmState<State, Event>(State.Following, (_, _) => ClearDecayTimers(), _ => Follow()),
            new FsmState<State, Event>(State.Decay, (_, _) => BeginDecay(), _ => AwaitBattleship(),
                transitions: [new(Event.StartFollow, State.Following), new(Event.StartRemove, State.Remove)]),
            new FsmState<State, Event>(State.Remove, (_, _) => _blacken.Restart(_Model.Material.Color, Color.Black)),
            new FsmState<State, Event>(State.Idle, (_, _) => (_rigidbody2D.Velocity, _rigidbody2D.AngularVelocity) = (Vector2.Zero, 0)),
        };
        // Registered for the whole machine, not for a single state, because the ship can vanish at
        // any moment.
        fsm.GlobalTransitions.Add(Event.TargetLost, State.Idle);
        return fsm;
    }

    private void Drop()
    {
        // The ship is looked up once per life, and there may be none; BeginWaiting deals with
        // that.
        _target = Stage.Battleship;
        _target?.OnDespawned.AddListener(_onTargetLost);
        _dropingTimer.Start(_scatterTime);
        _tumble.Restart(_originAngles, new(Dice.Looks.Between(0, 360), Dice.Looks.Between(0, 360), Dice.Looks.Between(0, 360)));
    }

    private void AwaitEndOfDropping()
    {
        if (!_isDropping)
            _fsm.Event(Event.EndDropingTime);
    }

    private void BeginWaiting()
    {
        if (!_isInfinity)
            _lifeTimer.Start(_lifeTime);
        // Sends a stone without a ship to Idle, as AwaitBattleship relies on _target being set.
        if (_target is null)
            _fsm.Event(Event.TargetLost);
    }

    private void AwaitBattleship()
    {
        // The range is read anew at each step, so a change to it also counts for stones that are
        // already waiting.
        if (IsBattleshipWithin(_target!.EnhanceManagement.PowerStoneSensorRange))
            _fsm.Event(Event.StartFollow);
    }

    private void Follow()
    {
        // Moves first and measures afterwards; DespawnProcess may end this life, so nothing should
        // follow it.
        MoveByVelocity();
        if (IsBattleshipWithin(CollectRange))
            DespawnProcess();
    }

    private void BeginDecay()
    {
        _blink.Restart(_originColor, _originColor.WithAlpha(0));
        // This timer ends the state, not the blinking, which merely shows it.
        _removeWarningTimer.Start(_warningTime);
    }

    private bool IsBattleshipWithin(float range) =>
        MovementService.ComparePositionABDistance(_rigidbody2D.Position, _target!.Transform.Position.AsVector2(), range);

    private void OnTargetLost(Despawned message) => _fsm.Event(Event.TargetLost);

    private void ClearDecayTimers()
    {
        // Following can be entered from WaitFollowing or from Decay, and each has a timer of its
        // own, so both are cleared.
        _lifeTimer.Clear();
        _removeWarningTimer.Clear();
    }

    private Tween<Color> TintModel(float seconds) =>
        this.Animate(() => _Model.Material.Color, color => _Model.Material.Color = color, _originColor, seconds);

    private void RestoreModel()
    {
        // The tweens are killed before the looks are restored; one still running would write over
        // them.
        _tumble.Kill();
        _blink.Kill();
        _blacken.Kill();
        (_Model.Material.Color, _Model.Transform.LocalScale, _Model.Transform.LocalAngles) = (_originColor, _originScale, _originAngles);
    }
}
