/*
 * Drives a ProjectileLauncher with a state machine and tells its listeners of each stage through
 * the launcher's events. Set gives the launcher before the action starts; OnUpdate then scales the
 * time and updates the machine, whose states call Finish or raise an event to move on. One elapsed
 * time serves the waits of Prepare, Burst and Reload, and is cleared only on entering Prepare. The
 * cycle has no end of its own, so it runs until the action is stopped.
 */
using System;

namespace Halvern.Battle.ActorActions;

using Engine;
using Halvern.Battle.ActorComponents;
using Tarn;
using Tarn.Processing;
using CycleState = Tarn.FsmState<FireProjectile.State, FireProjectile.Event>;

/// <summary>Takes a launcher through its cycle, over and over: wait for the trigger, prepare, fire a burst, reload.</summary>
public sealed class FireProjectile : Process, IAction
{
    private readonly Fsm<State, Event> _fsm;
    private ProjectileLauncher? _launcher;
    private IAttribute _attackSpeed = NullAttribute.Instance;
    private float _deltaTime;
    private float _fireElapsedTime;
    private ProjectileLauncherFireMode _currentFireMode;
    private int _currentBurstCount;

    /// <summary>
    /// Finish leads to a state's finishedState, an event to the state in its transitions. Burst and
    /// BurstEnd alternate until the burst is complete; Reload goes back to Prepare while the
    /// trigger is held, otherwise to Idle.
    /// </summary>
    public FireProjectile() => _fsm = new(State.Idle)
    {
        new CycleState(State.Idle, onUpdate: UpdateIdle, finishedState: State.Prepare),
        new CycleState(State.Prepare, (_, state) => EnterPrepare(state), UpdatePrepare, finishedState: State.Fire),
        new CycleState(State.Fire, (_, state) => EnterFire(state), finishedState: State.Burst),
        new CycleState(State.Burst, (_, state) => EnterBurst(state), UpdateBurst, finishedState: State.BurstEnd),
        new CycleState(State.BurstEnd, (_, state) => EnterBurstEnd(state),
            transitions: [new(Event.Bursted, State.Burst)], finishedState: State.Reload),
        new CycleState(State.Reload, (_, _) => EnterReload(), UpdateReload,
            transitions: [new(Event.Triggered, State.Prepare)], finishedState: State.Idle),
    };

    public enum State
    {
        Idle,
        Prepare,
        Fire,
        Burst,
        BurstEnd,
        Reload,
    }

    public enum Event
    {
        Bursted,
        Triggered,
    }

    public Actor? Owner { get; set; }

    // Any listener may stop this action, which forgets the launcher: a state that routes holds on to it first.
    private ProjectileLauncher Launcher => _launcher!;

    private bool IsAlternating => _currentFireMode switch
    {
        ProjectileLauncherFireMode.Alternating => true,
        ProjectileLauncherFireMode.Simultaneous => false,
        _ => throw new InvalidOperationException("_currentFireMode가 유효한 값이 아닙니다."),
    };

    public void Set(ProjectileLauncher launcher) => Set(launcher, NullAttribute.Instance);

    /// <param name="launcher">What it drives.</param>
    /// <param name="attackSpeed">A rate: 0.5 makes every wait of the cycle pass 1.5 times as fast.</param>
    public void Set(ProjectileLauncher launcher, IAttribute attackSpeed)
    {
        _launcher = launcher.Exists() ? launcher : throw new ArgumentNullException(nameof(launcher));
        _attackSpeed = attackSpeed;
    }

    /// <summary>One shot from every muzzle of a group.</summary>
    public void Burst(int muzzleGroupIndex)
    {
        // The field is read again before every shot: if a listener stops the action, it is null
        // and the remaining muzzles stay silent.
        for (var i = 0; _launcher is { } launcher && i < launcher.MuzzleGroups[muzzleGroupIndex].Muzzles.Count; i++)
            launcher.OnBursted.Route(new(launcher, muzzleGroupIndex, i));
    }

    protected override bool OnUpdateStart()
    {
        _fsm.Start();
        return !_fsm.IsPlaying;
    }

    protected override bool OnUpdate(float deltaTime)
    {
        // A rate of -1 or less gives 0, so the waits stand still instead of running backwards.
        _deltaTime = MathF.Max(_attackSpeed.Current + 1, 0) * deltaTime;
        _fsm.Update();
        return !_fsm.IsPlaying;
    }

    protected override void OnStopped()
    {
        _fsm.Stop();
        _launcher = null;
    }

    private void UpdateIdle(CycleState state)
    {
        if (Launcher.IsTriggered)
            state.Finish();
    }

    private void EnterPrepare(CycleState state)
    {
        // Held in a local because a listener of OnPreparing may stop the action, and PrepareTime
        // is still read afterwards.
        var launcher = Launcher;
        launcher.CurrentState = ProjectileLauncherState.Fire;
        _fireElapsedTime = 0;
        // Taken once per cycle, so a change of the launcher's mode during a burst counts only from
        // the next Prepare.
        _currentFireMode = launcher.FireMode;
        _currentBurstCount = 0;
        launcher.OnPreparing.Route(new(launcher));
        if (launcher.PrepareTime <= 0)
            state.Finish();
    }

    private void UpdatePrepare(CycleState state)
    {
        if (HasWaited(Launcher.PrepareTime))
            state.Finish();
    }

    private void EnterFire(CycleState state)
    {
        Launcher.OnFiring.Route(new(Launcher));
        state.Finish();
    }

    private void EnterBurst(CycleState state)
    {
        var launcher = Launcher;
        var groupCount = launcher.MuzzleGroups.Count;
        if (IsAlternating)
        {
            // With three groups the bursts use 0, 1, 2, 0 and so on. At least one group is needed
            // here, as the remainder by 0 throws.
            Burst(_currentBurstCount % groupCount);
        }
        else
        {
            for (var group = 0; group < groupCount; group++)
                Burst(group);
        }

        _currentBurstCount++;
        // Without an interval the state finishes on entry; otherwise UpdateBurst waits, after the
        // last burst too, before BurstEnd decides.
        if (launcher.BurstInterval <= 0)
            state.Finish();
    }

    private void UpdateBurst(CycleState state)
    {
        if (HasWaited(Launcher.BurstInterval))
            state.Finish();
    }

    private void EnterBurstEnd(CycleState state)
    {
        // Alternating fires one group per burst, so a BurstCount of 2 with three groups takes 6
        // bursts, while simultaneous fire takes 2. Letting go of the trigger ends the burst early,
        // but the first one has been fired by then.
        var shots = Launcher.BurstCount * (IsAlternating ? Launcher.MuzzleGroups.Count : 1);
        if (_currentBurstCount < shots && Launcher.IsTriggered)
            _fsm.Event(Event.Bursted);
        else
            state.Finish();
    }

    private void EnterReload()
    {
        // The elapsed time isn't cleared here, so what the burst left over shortens the reload.
        Launcher.CurrentState = ProjectileLauncherState.Reload;
        Launcher.OnReloading.Route(new(Launcher));
    }

    private void UpdateReload(CycleState state)
    {
        var launcher = Launcher;
        if (!HasWaited(launcher.ReloadTime))
            return;

        launcher.OnReloaded.Route(new(launcher));
        if (launcher.IsTriggered)
        {
            // A held trigger skips Idle, and the launcher's state stays Reload until EnterPrepare
            // sets it to Fire.
            _fsm.Event(Event.Triggered);
            return;
        }
        launcher.CurrentState = ProjectileLauncherState.Idle;
        state.Finish();
    }

    /// <summary>What is left over counts towards the next wait, so that the frame rate doesn't slow a burst.</summary>
    private bool HasWaited(float seconds)
    {
        _fireElapsedTime += _deltaTime;
        if (_fireElapsedTime < seconds)
            return false;
        // With a wait of 0.1 and steps of 0.04 the sum passes at 0.12 and leaves 0.02. One call
        // takes off a single wait, however long the step was.
        _fireElapsedTime -= seconds;
        return true;
    }
}
