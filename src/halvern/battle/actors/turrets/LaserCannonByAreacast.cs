/*
 * Replaces the single line of its base class with a wide band from the muzzle to the sight range.
 * OnBursted queues an Areacast for the hit and keeps the band's ends and width, which OnLateFrame
 * draws until the next shot moves them.
 */
using System.Numerics;

namespace Halvern.Battle.Actors.Turrets;

using Engine;
using Halvern.Battle.ActorActions;
using Halvern.Battle.ActorComponents;
using Tarn;

/// <summary>A beam that hits everything in a band; its launcher's spread is the band's width.</summary>
public sealed class LaserCannonByAreacast : BeamSaber
{
    private Vector2 _pointA;
    private Vector2 _pointB;
    private float _width;

    protected override void OnBursted(ProjectileLauncher.Bursted shot)
    {
        // The base handler isn't called, as it would add a hit along the line to that of the band.
        _pointA = shot.Position.AsVector2();
        _pointB = _pointA + shot.Direction * CurrentSightRange;
        _width = shot.Sender.Spread;
        Stage.AddAction<Areacast>(this, ActorActionStage.Hitscan).Set(
            InstigatorHandle, CauserHandle, StatCopy.Create(TurretStat), _pointA, _pointB, _width,
            TargetLayerMask, ProjectileData.HitFxId, SkillEffectData);
        Lasers.Burst(shot, CurrentSightRange);
    }

    protected override void OnLateFrame(float seconds)
    {
        base.OnLateFrame(seconds);
        if (!DebugDraw.Enabled)
            return;

        var (a, b) = (new Vector3(_pointA, 0), new Vector3(_pointB, 0));
        // Half the width goes to either side of the middle line: a width of 40 puts the edges 20
        // away.
        var aside = Maths.Normalize(Vector3.Cross(b - a, Vector3.UnitZ)) * _width / 2;
        DebugDraw.Circle((a + b) / 2, 30, DebugMarks.Red);
        DebugDraw.Line(a, b, DebugMarks.Magenta);
        DebugDrawUtils.DrawRect(a - aside, a + aside, b + aside, b - aside, DebugMarks.Green);
    }
}
