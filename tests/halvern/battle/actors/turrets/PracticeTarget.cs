/*
 * Gives turret and stage tests an enemy that can soak up fire and report it. At spawns one from
 * the template under Path, at an offset from the ship, then sets its health and velocity. From
 * then on the Health component's change event drives Hits, which the tests read.
 */
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.Templates;

namespace Tests;

/// <summary>Something of the enemy's side for guns to practise on: it keeps its course, never dies, and counts its hits.</summary>
internal sealed class PracticeTarget : ActorComponent
{
    public const string Path = "Tests/PracticeTarget";
    public const float Radius = 26;

    public int Hits { get; private set; }

    /// <summary>Places one as seen from the ship.</summary>
    public static PracticeTarget At(Battle battle, Vector2 at, Vector2 velocity = default)
    {
        var target = battle.Stage.Spawn<PracticeTarget>(Path, new(battle.ShipPosition + at, 0), Quaternion.Identity);
        // A million hit points outlast a test's fire, so Hits goes on counting and no death takes
        // the target away.
        target.Require<Health>().Set(1e6f, 1e6f);
        target.Require<Body>().Velocity = velocity;
        return target;
    }

    /// <summary>
    /// Starts the count afresh with each spawn, while the listener that raises it is added in
    /// OnCreated.
    /// </summary>
    public override void OnSpawn() => Hits = 0;

    protected override void OnCreated()
    {
        base.OnCreated();
        Require<Health>().OnHitPointChanged.AddListener(_ => Hits++);
    }

    [Template(Path)]
    private static SceneObject Make() => new("Practice target", BattleLayers.Enemy)
    {
        Components = [new DummyTarget(), new Stat(), new Health(), new Body(), new Circle(Radius), new PracticeTarget()],
        Children =
        [
            new("Outline", BattleLayers.EnemyUnit) { Components = [new Circle(Radius * 0.7f)] },
            TurretModels.Solid("cre_bomber", at: new(0, 0, Depths.Enemies)),
        ],
    };
}
