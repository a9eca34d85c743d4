using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Looks;
using Halvern.Templates;

namespace Tests;

/// <summary>Something of the enemy's side to practise on: it keeps its course, takes a great deal, and counts its hits.</summary>
public sealed class PracticeTarget : Actor
{
    public const string Path = "Tests/PracticeTarget";

    /// <summary>Of its body and of its outline.</summary>
    public const float Radius = 30;

    public const float HitPoints = 100_000;

    public Health Health => Require<Health>();

    public Stat Stat => Require<Stat>();

    public int Hits { get; private set; }

    /// <summary>Places one in the world.</summary>
    public static PracticeTarget At(Vector2 place) => StageManager.Instance.Spawn<PracticeTarget>(Path, new(place, 0), Quaternion.Identity);

    /// <summary>Places one as seen from the ship.</summary>
    public static PracticeTarget At(Battle battle, Vector2 at, Vector2 velocity = default)
    {
        var target = At(battle.ShipPosition + at);
        target.Require<Body>().Velocity = velocity;
        return target;
    }

    public override void OnSpawn()
    {
        base.OnSpawn();
        Health.Set(HitPoints, HitPoints);
        Hits = 0;
    }

    protected override void OnCreated() => Health.OnHitPointChanged.AddListener(_ => Hits++);

    [Template(Path)]
    private static SceneObject Make()
    {
        var hull = TurretModels.Solid("cre_bomber");
        return new("Practice target", BattleLayers.Enemy)
        {
            Components = [new PracticeTarget(), new Stat(), new Health(), new Body(), new Circle(Radius), new HitFlash { _hull = hull.Transform }],
            Children = [hull, new("Outline", BattleLayers.EnemyUnit) { Components = [new Circle(Radius)] }],
        };
    }
}
