/*
 * Shows and scales a light while the launcher is in its Fire state and hasn't shot since the last
 * spawn or reload. The launcher's events set and clear _hasFired, which OnLateFrame reads along
 * with the state.
 */
using System;

namespace Halvern.Battle.Looks;

using Engine;
using Halvern.Battle.ActorComponents;

/// <summary>A light that gathers at the muzzle while its launcher prepares, and is gone with the first shot.</summary>
public sealed class MuzzleCharge : ActorComponent
{
    internal SceneObject _light = null!;

    private ProjectileLauncher _launcher = null!;
    private Stat _stat = null!;
    private bool _hasFired;
    private float _age;

    public override void OnSpawn()
    {
        (_hasFired, _age) = (false, 0);
        _light.Active = false;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _stat = Require<Stat>();
        _launcher = Require<ProjectileLauncher>();
        _launcher.OnFiring.AddListener(_ => _hasFired = true);
        _launcher.OnReloading.AddListener(_ => (_hasFired, _age) = (false, 0));
    }

    protected override void OnLateFrame(float seconds)
    {
        _light.Active = _launcher.CurrentState == ProjectileLauncherState.Fire && !_hasFired;
        if (!_light.Active)
            return;

        // With an attack speed of 0.5 the charge ages 1.5 times as fast.
        _age += seconds * (1 + _stat.AttackSpeed.Current);
        var share = Maths.Clamp01(_age / _launcher.PrepareTime);
        // The squared share makes the flicker quicken as the charge fills.
        var flicker = 1 + 0.12f * MathF.Sin(share * share * 40);
        _light.Transform.LocalScale = new(Maths.Lerp(0.2f, 1, share) * flicker);
    }
}
