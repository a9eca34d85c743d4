/*
 * Keeps the list of circles in the turret's sight, which derived turrets read through Targets.
 * OnCreated builds the sight area once, as a circle or a fan, and gives it to a tracker whose
 * callbacks add and remove entries. OnInit only resizes that area to the sight range of this life.
 */
using System;
using System.Collections.Generic;
using System.Numerics;

namespace Halvern.Battle.Actors.Turrets;

using Engine;
using Halvern.Battle.ActorComponents;
using Tarn;
using Tarn.Collections;
using Tarn.ExtensionMethods;
using Range = Tarn.Range;

/// <summary>A turret that knows who is in its sight: a circle, or a fan when it can't look all around.</summary>
public abstract class TargetTrackingTurret : Turret
{
    private const float DegreesPerFanEdge = 30;

    /// <summary>Degrees from the turret's up axis, counter-clockwise.</summary>
    internal Range _sightAngle = new(-180, 180);

    private readonly List<Circle> _internalTargets = [];
    private Collider _sightArea = null!;

    protected TargetTrackingTurret() => Targets = new ReadOnlyList<Circle>(_internalTargets);

    protected IReadOnlyList<Circle> Targets { get; }

    protected TargetTracker TargetTracker { get; private set; } = null!;

    public override void OnDespawn()
    {
        _internalTargets.Clear();
        base.OnDespawn();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // The length is rounded first, so 359.6 degrees counts as a full circle.
        _sightArea = Maths.Round(_sightAngle.Length) >= 360 ? new Circle() : new Polygon(FanCorners(radius: 1));
        // Removal swaps entries about, so nothing may rely on the order of Targets.
        TargetTracker = TargetTracker.Create(
            Transform,
            _sightArea,
            added => _internalTargets.Add(added.Target.Require<Circle>()),
            removed => _internalTargets.RemoveSwap(removed.Target.Require<Circle>()));
    }

    protected override void OnInit()
    {
        TargetTracker.IncludeTorpedo = Data.IncludeTorpedo;
        if (_sightArea is Polygon fan)
            fan.Points = FanCorners(TurretStat.SightRange.Current);
        else
            ((Circle)_sightArea).Radius = TurretStat.SightRange.Current;
    }

    private Vector2[] FanCorners(float radius)
    {
        // A sight from -45 to 45 has 3 edges and 5 corners: the first stays at the origin, and the
        // others lie at -45, -15, 15 and 45 degrees.
        var edges = (int)MathF.Ceiling(_sightAngle.Length / DegreesPerFanEdge);
        var corners = new Vector2[edges + 2];
        for (var i = 0; i <= edges; i++)
            corners[i + 1] = Maths.Direction(_sightAngle.Lerp((float)i / edges)) * radius;
        return corners;
    }
}
