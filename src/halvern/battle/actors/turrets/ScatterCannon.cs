/*
 * Turns each shot into a cone before its muzzle and queues actions that work on it. ConeOf gives
 * the cone's apex, right edge, angle and radius; OnBursted passes them to one Scatter, which gets
 * the stats, target mask and effect, and to a ScatterExplosion for each group. DrawDebug uses the
 * same ConeOf, but with the present range, where shots keep the range of their cycle's start.
 */
using System.Numerics;

namespace Halvern.Battle.Actors.Turrets;

using Engine;
using Halvern.Battle.ActorActions;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.ActorServices;

/// <summary>Hits everything in a cone before its muzzle: the launcher's spread to each side, as far as the turret sees.</summary>
public sealed class ScatterCannon : SingleTargetTurret
{
    /// <summary>Seconds from the shot to its hit.</summary>
    internal float _burstDelay;

    internal float _explosionSizePerRadius;
    internal ScatterExplosionGroup[] _explosionGroups = [];

    private uint _targetLayerMask;
    private float _currentSightRange;

    protected override void OnCreated()
    {
        base.OnCreated();
        // Noted once a cycle, so all shots of a burst reach equally far.
        TurretProjectileLauncher.OnPreparing.AddListener(_ => _currentSightRange = TurretStat.SightRange.Current);
        TurretProjectileLauncher.OnBursted.AddListener(OnBursted);
    }

    protected override void OnInit()
    {
        base.OnInit();
        // Asks for the explosion mask, where the beam weapons pass false.
        _targetLayerMask = CombatService.CreateTargetLayerMask(this, explosion: true);
    }

    protected override void DrawDebug()
    {
        base.DrawDebug();
        foreach (var group in TurretProjectileLauncher.MuzzleGroups)
        {
            foreach (var muzzle in group.Muzzles)
            {
                var (_, edge, angle, radius) = ConeOf(muzzle, TurretStat.SightRange.Current);
                // The cone opens counter-clockwise from its right edge, so adding the angle gives
                // the left one.
                var (from, to) = (Maths.Heading(edge), Maths.Heading(edge) + angle);
                DebugDraw.Arc(muzzle.Position, radius, from, to, DebugMarks.Red);
                DebugDraw.Line(muzzle.Position, muzzle.Position + new Vector3(Maths.Direction(from) * radius, 0), DebugMarks.Red);
                DebugDraw.Line(muzzle.Position, muzzle.Position + new Vector3(Maths.Direction(to) * radius, 0), DebugMarks.Red);
            }
        }
    }

    // Its actions have no owner: what has been fired still lands when the turret is gone.
    private void OnBursted(ProjectileLauncher.Bursted shot)
    {
        // Works from the muzzle that fired, so each muzzle has a cone of its own.
        var (apex, edge, angle, radius) = ConeOf(shot.Muzzle, _currentSightRange);
        Stage.AddAction<Scatter>(null, ActorActionStage.Hitscan).Set(
            _burstDelay, InstigatorHandle, CauserHandle, StatCopy.Create(TurretStat),
            apex, edge, angle, radius, _targetLayerMask, SkillEffectData);

        // Without an effect id the cone still hits; only the explosions are left out.
        if (ProjectileData.ExplosionFxId != "")
        {
            foreach (var group in _explosionGroups)
            {
                // The namespace is spelled out because the Turrets namespace has a
                // ScatterExplosion too, which would be taken first.
                Stage.AddAction<ActorActions.ScatterExplosion>(null, ActorActionStage.Damage)
                    .Set(apex, edge, angle, radius, _explosionSizePerRadius, ProjectileData.ExplosionFxId, group);
            }
        }
        Flash(shot);
    }

    private (Vector2 Apex, Vector2 RightEdge, float Angle, float Radius) ConeOf(Transform muzzle, float sightRange)
    {
        var spread = TurretProjectileLauncher.Spread;
        var apex = muzzle.Position.AsVector2();
        // The edge lies the spread to the right of the muzzle's own direction: a spread of 15 puts
        // it at -15 degrees, with an angle of 30.
        var edge = muzzle.DirectionToWorld(new(Maths.Direction(-spread), 0)).AsVector2();
        // Sight range counts from the turret but the radius from the muzzle, so the gap is taken
        // off: a range of 500 and a muzzle 40 out leave 460.
        return (apex, edge, 2 * spread, sightRange - Vector2.Distance(Transform.Position.AsVector2(), apex));
    }
}
