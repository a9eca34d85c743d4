using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Xunit;

namespace Tests;

/// <summary>What holds for each row of the enemy table.</summary>
public sealed class EveryEnemyTests : EnemyTest
{
    public static TheoryData<string> Kinds
    {
        get
        {
            Loop.Start(new(), typeof(GameAssembly).Assembly);
            EnemyTable.Instance.Load("");
            TheoryData<string> kinds = [.. EnemyTable.Instance.Select(enemy => enemy.UniqueId)];
            EnemyTable.Instance.Unload();
            Loop.Stop();
            return kinds;
        }
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void It_fights_is_shot_down_comes_back_like_new_and_sinks_the_ship(string id)
    {
        Start(id);

        var (enemy, first) = Fight(id);
        Assert.True(first.Damage > 0, "It never hurt the ship.");
        // Well above the worst of each size, but a digit too many in a table goes further.
        Assert.InRange(first.Damage, 0, enemy.IsBoss ? 1000 : enemy.Size == EnemySize.Small ? 100 : 300);
        ShootDown(IsGone(enemy) ? Battle.Deploy(id, new(0, 900)) : enemy);

        var (again, second) = Fight(id);
        Assert.Same(enemy, again);
        Assert.Equal(first.Damage, second.Damage, tolerance: 0.15f * first.Damage);
        Assert.All(first.Way.Zip(second.Way), places => Assert.InRange(Vector2.Distance(places.First, places.Second), 0, 25));

        ClearTheField();
        AssertFliesWithoutGarbage(id);

        Battle.Hull.Set(1, 1);
        Battle.Deploy(id, Arrival(id));
        Battle.PlayUntil(() => Battle.Hull.IsDead);
        Battle.Play(6);
    }

    /// <summary>From further off, a bomber stops short of a ship that lies still.</summary>
    private static Vector2 Arrival(string id) => id.Contains("Bomber") ? new(80, 250) : new(200, 620);

    /// <summary>The first seconds of a life: where it was after each of them, and what it dealt.</summary>
    private (Enemy Enemy, (List<Vector2> Way, float Damage) Course) Fight(string id)
    {
        ClearTheField();
        Chance.Seed = 7;
        var enemy = Battle.Deploy(id, Arrival(id));
        var way = new List<Vector2>();
        for (var second = 0; second < 18; second++)
        {
            Battle.Play(1);
            way.Add(PlaceOf(enemy));
        }
        return (enemy, (way, DamageTaken));
    }

    /// <summary>It dies hurt and stunned, which leaves the most behind for its next life.</summary>
    private void ShootDown(Enemy enemy)
    {
        Hurt(enemy, 0.55f);
        Battle.Play(0.2f);
        Battle.Install(0, "Std_Vulcan");
        var turrets = Battle.Ship.Require<TurretManagement>();
        turrets.Turrets[0]!.TurretStat.AddModifier(StatAttributeType.PhysicalDamage, AttributeModifierType.Base, 1e9f);
        foreach (var other in Battle.Enemies.Where(other => other != enemy).ToList())
            Battle.Stage.Despawn(other);

        Battle.PlayUntil(() =>
        {
            Put(enemy, new(0, 200 + enemy.PhysicsData._radius));
            if (!enemy.GetHealth.IsDead)
                Stun(enemy);
            return enemy.GetHealth.IsDead;
        });
        turrets.Uninstall(0);
        Battle.PlayUntil(() => IsGone(enemy), limit: 5);
    }

    private void ClearTheField()
    {
        foreach (var actor in Battle.Stage.DeployedEnemies.Concat(Battle.Stage.DeployedPowerstones))
            Battle.Stage.Despawn(actor);

        // Out of the way of the shots that still fly.
        var ship = Battle.Ship.Require<Body>();
        ship.Position = new(0, -20_000);
        Battle.Play(7);
        (ship.Position, ship.Velocity) = (default, default);
        Battle.Play();
        Mend();
    }

    private void AssertFliesWithoutGarbage(string id)
    {
        var enemy = Battle.Deploy(id, new(0, 3500));
        Battle.Play(2.5f);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Battle.Play(1);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Battle.Stage.DespawnImmediate(enemy);
    }
}
