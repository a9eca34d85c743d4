/*
 * Sets _share to 1 at each burst and lets it sink to 0 over _seconds, while the gun's offset
 * follows it.
 */
using System;
using System.Numerics;

namespace Halvern.Battle.Looks;

using Engine;
using Halvern.Battle.ActorComponents;

/// <summary>Throws a gun back with each shot of its launcher, and lets it run out again.</summary>
public sealed class Recoil : ActorComponent
{
    internal Transform _gun = null!;
    internal float _distance = 2;
    internal float _seconds = 0.2f;

    private Vector3 _rest;
    private float _share;

    public override void OnSpawn() => Set(0);

    protected override void OnCreated()
    {
        base.OnCreated();
        _rest = _gun.LocalPosition;
        Require<ProjectileLauncher>().OnBursted.AddListener(_ => _share = 1);
    }

    protected override void OnLateFrame(float seconds)
    {
        Set(_share);
        _share = MathF.Max(_share - seconds / _seconds, 0);
    }

    private void Set(float share)
    {
        _share = share;
        // Measured from the rest position, so bursts don't add up. With a distance of 2, a share
        // of 0.5 leaves an offset of 0.5.
        _gun.LocalPosition = _rest - Vector3.UnitY * (_distance * share * share);
    }
}
