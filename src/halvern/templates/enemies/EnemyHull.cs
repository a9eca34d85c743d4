using System;
using System.Linq;
using System.Numerics;

namespace Halvern.Templates;

using Engine;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.Battle.Actors.Enemies;
using Halvern.Battle.Looks;

/// <summary>
/// Makes an enemy of a figure and a kind: all that every enemy has, and its bases, shield and flames where it has them.
/// </summary>
internal sealed class EnemyHull(string id, EnemyFigure figure)
{
    /// <summary>Of the circle that blasts strike and sensors notice; shots hit the outline.</summary>
    public required float Radius { get; init; }

    /// <summary>Of a hidden shield, around the whole hull; 0 for none.</summary>
    public float ShieldRadius { get; init; }

    /// <summary>The turret bases in the order of the record. They don't bank.</summary>
    public SceneObject[] Bases { get; init; } = [.. figure.Shape.TurretBases.Select(at => Base(at))];

    /// <summary>An effect for the place where a dead boss leaves the battle; empty for none.</summary>
    public string LastBurstId { get; init; } = "";

    /// <summary>Whatever else stands on its root: a launcher, looks.</summary>
    public Component[] Components { get; init; } = [];

    /// <summary>Whatever else hangs on it and doesn't bank: muzzles, sensors, warnings.</summary>
    public SceneObject[] Children { get; init; } = [];

    /// <param name="at">Its place on the model.</param>
    /// <param name="heading">Degrees from the nose, counter-clockwise.</param>
    public static SceneObject Base(Vector3 at, float heading = 0) => new("Base") { At = at, Turned = new(0, 0, heading) };

    /// <summary>Gives the kind its model, its boosters and its measures too.</summary>
    public SceneObject Make<TState, TEvent>(EnemyBehaviour<TState, TEvent> kind)
        where TState : struct, Enum
        where TEvent : struct, Enum
    {
        var shield = ShieldRadius > 0 ? new Circle(ShieldRadius) { Enabled = false } : null;
        var model = new SceneObject("Model")
        {
            At = new(0, 0, kind.IsBoss ? Depths.Bosses : Depths.Enemies),
            Children = [figure.Root],
        };
        var outline = new SceneObject("Outline", BattleLayers.EnemyUnit) { Components = [new Polygon(figure.Outline)] };
        var enemy = new SceneObject(id, BattleLayers.Enemy)
        {
            Components =
            [
                kind,
                new Body(),
                new Circle(Radius),
                new Health(),
                new Target(),
                new SkillSystem { _shieldCollider = shield },
                new EffectManagement(),
                .. Bases.Length > 0 ? [new TurretManagement { _bases = [.. Bases.Select(each => each.Transform)] }] : (Component[])[],
                new HitFlash { _hull = model.Transform, _jolt = JoltOf(kind), _lastBurstId = LastBurstId },
                Arrival(model.Transform, figure.Halo.Transform, figure.Size),
                .. figure.Looks,
                .. Components,
                // Last, so that a despawn clears it only after the others have taken their bonuses back.
                new Stat(),
            ],
            Children = [model, figure.Halo, outline, .. Bases, .. Children],
        };
        if (shield is not null)
            Shield(shield).SetParent(enemy, keepWorld: false);

        (kind._model, kind._boosters) = (model.Transform, [.. figure.Boosters]);
        kind._myPhysicsData = new(Actor.OwnerType.Enemy, Actor.ObjectType.Ship, enemy.Transform, Radius);
        return enemy;
    }

    /// <summary>Waves come on a circle that cuts through the sides of the view, so an enemy grows out of a point.</summary>
    private static StateLook Arrival(Transform model, Transform halo, float fullSize) => new(holds: static () => true, fadeSeconds: 0.4f, arrived =>
    {
        var size = fullSize * Maths.Lerp(0.02f, 1, Telegraphs.Snap(arrived));
        (model.LocalScale, halo.LocalScale) = (new(size), new(size, size, 1));
    });

    private static Jolt JoltOf(Enemy kind) => kind.IsBoss ? HitFlash.Boss : kind.Size == EnemySize.Small ? HitFlash.Small : HitFlash.Middle;

    /// <summary>The arc lies on the circle, which is where shots end.</summary>
    private static SceneObject Shield(Circle circle)
    {
        // The picture is 256 wide, and its rim lies 31 before its middle.
        var (width, height) = (1.2f * circle.Radius / 256, 0.95f * circle.Radius / 256);
        var arc = new SceneObject("Arc")
        {
            At = new(0, circle.Radius - 31 * height, Depths.Enemies),
            Scaled = new(width, height, 1),
            Components = [Lights.Of("Effects/shield-arc", Palette.Flenarret), new ShieldArc()],
        };
        return new("Shield", BattleLayers.EnemyUnit) { Tag = BattleTags.Shield, Components = [circle], Children = [arc] };
    }
}
