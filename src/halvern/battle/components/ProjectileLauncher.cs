using System;
using System.Numerics;

namespace Halvern.Battle.ActorComponents;

using Engine;
using Tarn;
using Tarn.Collections;

public enum ProjectileLauncherState
{
    NONE,
    Idle,
    Fire,
    Reload,
}

public enum ProjectileLauncherFireMode
{
    /// <summary>Every muzzle group fires each shot.</summary>
    Simultaneous,

    /// <summary>One group a shot, in turn; each fires the whole burst count.</summary>
    Alternating,
}

/// <summary>
/// Where and when a weapon fires. The weapon holds the trigger, a <see cref="ActorActions.FireProjectile"/> action
/// runs the cycle, and whoever listens to <see cref="OnBursted"/> says what a shot is.
/// </summary>
public sealed class ProjectileLauncher : ActorComponent
{
    public readonly IMessageRouter<Preparing> OnPreparing = new MessageRouter<Preparing>();
    public readonly IMessageRouter<Firing> OnFiring = new MessageRouter<Firing>();
    public readonly IMessageRouter<Bursted> OnBursted = new MessageRouter<Bursted>();
    public readonly IMessageRouter<Reloading> OnReloading = new MessageRouter<Reloading>();
    public readonly IMessageRouter<Reloaded> OnReloaded = new MessageRouter<Reloaded>();

    internal MuzzleGroup[] _muzzleGroups = [];
    internal float _spread;
    internal float _prepareTime = 0.3f;
    internal ProjectileLauncherFireMode _fireMode;
    internal int _burstCount = 1;
    internal float _burstInterval = 0.1f;
    internal float _reloadTime = 1;

    private readonly Action _enableFire;
    private readonly EffectSlot _nagativeEffect = new();
    private TimerHandle _disableFireTimerHandle;
    private EffectManagement? _effectManagement;
    private TurretRotator? _turretRotator;
    private bool _isTriggered;

    public ProjectileLauncher() => _enableFire = EnableFire;

    public IReadOnlyList<MuzzleGroup> MuzzleGroups => field ??= new ReadOnlyList<MuzzleGroup>(_muzzleGroups);

    /// <summary>The whole width, in degrees, over which shots stray.</summary>
    public float Spread
    {
        get => _spread;
        set => _spread = Argument.NotNegative(value);
    }

    public float PrepareTime
    {
        get => _prepareTime;
        set => _prepareTime = Argument.NotNegative(value);
    }

    public int BurstCount
    {
        get => _burstCount;
        set => _burstCount = Argument.AtLeastOne(value);
    }

    public float BurstInterval
    {
        get => _burstInterval;
        set => _burstInterval = Argument.NotNegative(value);
    }

    public float ReloadTime
    {
        get => _reloadTime;
        set => _reloadTime = Argument.NotNegative(value);
    }

    public ProjectileLauncherFireMode FireMode => _fireMode;

    /// <summary>Degrees by which a turning pattern moves on after each pass over its muzzles.</summary>
    public float SpreadRotation { get; set; }

    public ProjectileLauncherState CurrentState { get; set; }

    /// <summary>Reads as released while attack is disabled, and as it was left afterwards.</summary>
    public bool IsTriggered
    {
        get => !IsDisableAttack && _isTriggered;
        set => _isTriggered = value;
    }

    public bool IsDisableAttack { get; set; }

    /// <summary>While it is set, <see cref="EnableFire"/> leaves the launcher disabled.</summary>
    public bool IsLock { get; set; }

    /// <summary>The mean of all muzzles, in the world.</summary>
    public Vector3 SightPosition
    {
        get
        {
            var (sum, count) = (Vector3.Zero, 0);
            foreach (var group in _muzzleGroups)
            {
                for (var i = 0; i < group.Muzzles.Count; i++, count++)
                    sum += group.Muzzles[i].Position;
            }
            return sum / count;
        }
    }

    /// <param name="duration">Seconds; 0 or less lasts until <see cref="EnableFire"/>.</param>
    public void DisableFire(float duration)
    {
        if (_effectManagement is not null && !_nagativeEffect.IsPlaying)
            _nagativeEffect.Hold(_effectManagement.Play("LightningEffect", Transform, EffectBindingType.PosRot));
        SetDisabled(true);
        TimerManager.Instance.SetTimer(ref _disableFireTimerHandle, _enableFire, duration);
    }

    public void EnableFire()
    {
        TimerManager.Instance.ClearTimer(_disableFireTimerHandle);
        if (IsLock)
            return;

        _nagativeEffect.Stop();
        SetDisabled(false);
        OnPreparing.Route(new(this));
    }

    public override void OnSpawn()
    {
        base.OnSpawn();
        CurrentState = ProjectileLauncherState.Idle;
        _isTriggered = false;
        IsDisableAttack = false;
        SpreadRotation = 0;
    }

    public override void OnDespawn()
    {
        TimerManager.Instance.ClearTimer(_disableFireTimerHandle);
        IsLock = false;
        SetDisabled(false);
        base.OnDespawn();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _effectManagement = Find<EffectManagement>();
        _turretRotator = Find<TurretRotator>();

        _spread = MathF.Max(_spread, 0);
        _prepareTime = MathF.Max(_prepareTime, 0);
        _burstCount = Math.Max(_burstCount, 1);
        _burstInterval = MathF.Max(_burstInterval, 0);
        _reloadTime = MathF.Max(_reloadTime, 0);
    }

    private void SetDisabled(bool isDisabled)
    {
        IsDisableAttack = isDisabled;
        _turretRotator?.IsDisableRotate = isDisabled;
    }

    /// <summary>A cycle begins; also sent when fire is enabled again.</summary>
    public readonly record struct Preparing(ProjectileLauncher Sender) : IMessage;

    /// <summary>The preparation is over, and the burst begins.</summary>
    public readonly record struct Firing(ProjectileLauncher Sender) : IMessage;

    /// <summary>One shot leaves one muzzle.</summary>
    public readonly record struct Bursted : IMessage
    {
        public Bursted(ProjectileLauncher sender, int muzzleGroupIndex, int muzzleIndex)
        {
            (Sender, MuzzleGroupIndex, MuzzleIndex) = (sender, muzzleGroupIndex, muzzleIndex);
            Muzzle = sender.MuzzleGroups[muzzleGroupIndex].Muzzles[muzzleIndex];
            Position = Muzzle.Position;
            Direction = Maths.Normalize(Muzzle.Up.AsVector2());

            var half = sender.Spread / 2;
            Rotation = Maths.Heading(Direction) + (half > 0 ? EngineRandom.Instance.NextSingle(-half, half) : 0);
        }

        public ProjectileLauncher Sender { get; }

        public int MuzzleGroupIndex { get; }

        public int MuzzleIndex { get; }

        public Transform Muzzle { get; }

        public Vector3 Position { get; }

        /// <summary>Where the muzzle points, without the spread.</summary>
        public Vector2 Direction { get; }

        /// <summary>The heading of the shot, with the spread.</summary>
        public float Rotation { get; }
    }

    public readonly record struct Reloading(ProjectileLauncher Sender) : IMessage;

    /// <summary>Sent before the trigger is looked at: releasing it now ends the firing.</summary>
    public readonly record struct Reloaded(ProjectileLauncher Sender) : IMessage;
}
