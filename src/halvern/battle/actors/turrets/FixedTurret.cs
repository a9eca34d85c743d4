using System;
using System.Numerics;

namespace Halvern.Battle.Actors.Turrets;

/// <summary>A turret that doesn't turn: it looks whether it may fire after each reload, and now and then while it may not.</summary>
public abstract class FixedTurret : TargetTrackingTurret
{
    internal float _checkTargetInterval = 1;

    private readonly ActorTimer _checkTargetTimer;

    protected FixedTurret() => _checkTargetTimer = AddTimer(CheckTarget);

    /// <summary>Whether it holds its fire while nobody is in sight.</summary>
    protected abstract bool IsTargetRequired { get; }

    private bool MayFire => (Targets.Count > 0 || !IsTargetRequired) && !IsAnyTargetTooNear();

    protected override void OnCreated()
    {
        base.OnCreated();
        _checkTargetInterval = MathF.Max(_checkTargetInterval, 0.01f);
        TurretProjectileLauncher.OnReloaded.AddListener(_ => CheckTarget());
    }

    protected override void OnInit()
    {
        base.OnInit();
        _checkTargetTimer.StartForNextUpdate();
    }

    protected virtual void OpenFire() => TurretProjectileLauncher.IsTriggered = true;

    /// <summary>Pulls the trigger, or releases it until a later check.</summary>
    private void CheckTarget()
    {
        if (MayFire)
        {
            OpenFire();
            return;
        }
        TurretProjectileLauncher.IsTriggered = false;
        _checkTargetTimer.Start(_checkTargetInterval);
    }

    private bool IsAnyTargetTooNear()
    {
        for (var i = 0; i < Targets.Count; i++)
        {
            if (Vector2.Distance(Targets[i].Transform.Position.AsVector2(), Transform.Position.AsVector2()) < MinFireRange)
                return true;
        }
        return false;
    }
}
