using System.Numerics;

namespace Halvern.Battle.Actors.Turrets;

using Engine;
using Halvern.Battle.ActorComponents;
using Tarn;

/// <summary>Calls its shots in from far away: they appear on the battleship's side of its owner and fly towards the owner.</summary>
public sealed class MeteorLauncher : Turret
{
    /// <summary>How far out they appear, in sight ranges.</summary>
    internal float _sightRangeRate = 1;

    /// <summary>Degrees to either side of the battleship.</summary>
    internal Range _spreadAngel = new(-80, 80);

    protected override void OnCreated()
    {
        base.OnCreated();
        TurretProjectileLauncher.OnBursted.AddListener(OnBursted);
        TurretProjectileLauncher.OnReloaded.AddListener(ReleaseTrigger);
    }

    private void OnBursted(ProjectileLauncher.Bursted shot)
    {
        if (Stage.Battleship is not { } battleship)
            return;

        var center = Owner.Transform.Position.AsVector2();
        var outward = Maths.Heading(battleship.Transform.Position.AsVector2() - center) + _spreadAngel.GetRandomValue();
        var position = center + Maths.Direction(outward) * TurretStat.SightRange.Current * _sightRangeRate;
        Launch(SpawnProjectile(new(position, 0), outward - 180), shot, SkillEffectData);
    }
}
