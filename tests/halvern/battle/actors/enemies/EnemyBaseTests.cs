/*
 * Checks rules that hold across kinds of enemies: growth by level, who leaves stones, which
 * records are refused, what a stun takes away and how an enemy appears. Each test starts a battle
 * with the templates it needs and compares enemies of different kinds, levels or origins under the
 * same conditions. Local functions such as Drop, Init and Flames repeat one measurement with
 * different input. The last test spawns a bare dummy from the template defined at the end, through
 * StageManager instead of the battle.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Tarn.Collections;
using Xunit;

namespace Tests;

public sealed class EnemyBaseTests : EnemyTest
{
    [Fact]
    public void A_level_adds_hit_points_flat_and_damage_as_a_rate_also_to_turrets()
    {
        Start("Fle_Destroyer");
        var green = Battle.Deploy("Fle_Destroyer", new(0, 900));
        var veteran = Battle.Stage.DeployEnemy("Fle_Destroyer", level: 3, new(0, 900), isSurvival: false);
        var growth = veteran.Data.AttributeModifiers!.ToDictionary();

        // Hit points gain a fixed amount per level, while damage is multiplied: a growth of 0.1
        // would give level 3 a factor of 1.3. The turret's own stat is read, so the bonus must
        // have been passed on to it.
        Assert.Equal(green.GetHealth.MaxHitPoint + 3 * growth[StatAttributeType.Durability], veteran.GetHealth.HitPoint);
        Assert.Equal(Plasma(green) * (1 + 3 * growth[StatAttributeType.OpticalDamage]), Plasma(veteran), tolerance: 0.01f);

        static float Plasma(Enemy enemy) => enemy.Require<TurretManagement>().Turrets[0]!.TurretStat.OpticalDamage.Current;
    }

    [Fact]
    public void Stones_fall_for_kills_but_not_for_minions_or_those_who_only_leave()
    {
        Start("Cre_Summoner", "Cre_Destroyer", "Cre_Bomber_A", "Cre_Tutorial");
        var summoner = Battle.Deploy("Cre_Summoner", new(0, 2000));
        var (minion, bomber) = (Summon<Enemy>("Cre_Interceptor", summoner), Summon<Enemy>("Cre_Bomber_A", summoner));
        // Both are summoned alike, but one dies while the summoner lives and pays nothing, the
        // other after it has gone and pays 2 to 10. The order of the checks below therefore
        // matters.
        var (destroyer, orphan) = (Summon<Enemy>("Cre_Destroyer", summoner), Summon<Enemy>("Cre_Destroyer", summoner));

        Assert.Equal(0, Drop(() => Kill(destroyer)));
        Assert.Equal(0, Drop(() => Battle.Stage.Despawn(summoner)));
        Assert.Null(minion.Spawner);
        Assert.Equal(0, Drop(() => Kill(minion)));
        // Unlike the destroyer, this bomber and the interceptor pay nothing even once their
        // summoner is gone.
        Assert.Equal(0, Drop(() => Kill(bomber)));
        Assert.InRange(Drop(() => Kill(orphan)), 2, 10);
        Assert.Equal(1, Drop(() => Kill(Battle.Deploy("Cre_Tutorial", new(0, 2000)))));
        // Survival is decided per kind: there the bomber pays one stone and the tutorial enemy
        // none, though the latter pays one elsewhere.
        Assert.Equal(1, Drop(() => Kill(Battle.Stage.DeployEnemy("Cre_Bomber_A", 0, new(0, 2000), isSurvival: true))));
        Assert.Equal(0, Drop(() => Kill(Battle.Stage.DeployEnemy("Cre_Tutorial", 0, new(0, 2000), isSurvival: true))));

        int Drop(Action end)
        {
            // Counts only the increase, because stones from earlier kills stay on the stage. The
            // enemies die 2000 away, where the ship does not collect what falls.
            var before = Battle.Stage.DeployedPowerstones.Count;
            end();
            Battle.Play(0.1f);
            return Battle.Stage.DeployedPowerstones.Count - before;
        }
    }

    [Fact]
    public void A_record_that_does_not_fit_is_refused_by_name()
    {
        Start("Cre_Interceptor");
        Assert.Contains("TurretManagement", Assert.Throws<ArgumentException>(() => Init(turret: "Fle_Destroyer_Needle")).Message);
        Assert.Contains("Pebble", Assert.Throws<KeyNotFoundException>(() => Init(projectile: "Pebble")).Message);
        Assert.Contains("Itch", Assert.Throws<KeyNotFoundException>(() => Init(effect: "Itch")).Message);

        // The defaults form a record that fits, so each call spoils one thing. Assert.Throws wants
        // the exact exception type and would not accept a derived one.
        void Init(string turret = "", string projectile = "Cre_Orb", string effect = "") => Battle.Stage.Spawn<Enemy>("Enemies/Cre_Interceptor").Init(
            new()
            {
                UniqueId = "Cre_Interceptor",
                TemplatePath = "",
                ProjectileId = projectile,
                TurretIds = new ReadOnlyList<string>([turret]),
                SkillEffect_IDs = new ReadOnlyList<string>([effect]),
            },
            level: 0);
    }

    [Fact]
    public void A_stun_takes_thrust_fire_and_flames_from_all_and_gives_them_back()
    {
        string[] kinds =
            ["Fle_Interceptor", "Fle_Summoner", "Fle_Destroyer", "Fle_Destroyer_Strafe", "Fle_PrismHerald", "Cre_Destroyer", "Cre_Summoner_Dash"];
        Start(kinds);
        var enemies = kinds.Select(id => Battle.Deploy(id, new(0, 400))).ToList();
        Battle.Play(0.1f);

        for (var second = 0; second < 7; second++)
        {
            // A stun lasts three seconds and is renewed after each one, so it does not lapse
            // during the seven.
            enemies.ForEach(Stun);
            Battle.Play(1);
        }
        Assert.Equal(0, DamageTaken);
        // An unchanged count also shows that the summoners have brought nobody while stunned.
        Assert.Equal(kinds.Length, Battle.Enemies.Count());
        Assert.All(enemies, enemy => Assert.InRange(enemy.GetPhysicsBody.Velocity.Length(), 0, 20));
        Assert.Empty(Flames());

        enemies.ForEach(enemy => Put(enemy, new(0, 1500)));
        // About two seconds of the last stun remain, which leaves three to regain speed. From 1500
        // away they still have a way to fly.
        Battle.Play(5);
        Assert.All(enemies, enemy => Assert.InRange(enemy.GetPhysicsBody.Velocity.Length(), 50, 400));
        Assert.NotEmpty(Flames());
        Battle.PlayUntil(() => DamageTaken > 0);

        IEnumerable<Thrust> Flames() => enemies.SelectMany(enemy => enemy.SceneObject.FindAll<Thrust>()).Where(thrust => thrust.Power > 0);
    }

    [Fact]
    public void It_grows_out_of_a_point_in_every_life_while_its_outline_is_whole_at_once()
    {
        Start("Fle_Summoner");
        // The second round gets a pooled enemy whose hull had grown to full size, so it fails if
        // the scale is not reset on spawning.
        for (var life = 0; life < 2; life++)
        {
            var enemy = Battle.Park("Fle_Summoner", new(900, 0));
            var (hull, outline) = (enemy.SceneObject.FindBelow<ModelRenderer>()!.Transform, enemy.SceneObject.FindBelow<Polygon>()!.Transform);
            Assert.Equal((true, 1), (hull.Scale.Y < 0.1f, outline.Scale.Y));
            Battle.Play(0.5f);
            Assert.Equal(1, hull.Scale.Y, tolerance: 0.001f);
            Battle.Stage.DespawnImmediate(enemy);
        }
    }

    [Fact]
    public void A_dummy_target_comes_and_goes_like_any_actor()
    {
        Battle.Start(new() { Templates = ["Tests/Dummy"] });
        var dummy = StageManager.Instance.Spawn<DummyTarget>("Tests/Dummy");
        // Going from actor to handle and back must yield the same object, which shows that the
        // stage has registered it.
        Assert.Same(dummy, StageManager.Instance.HandleToActor(StageManager.Instance.ActorToHandle(dummy)));

        StageManager.Instance.DespawnImmediate(dummy);
        Assert.False(dummy.SceneObject.Active);
    }

    /// <summary>
    /// Ties this factory to the path that the test lists in Templates and spawns, so the three
    /// spellings have to agree.
    /// </summary>
    [Template("Tests/Dummy")]
    private static SceneObject Dummy() => new("Dummy") { Components = [new DummyTarget()] };
}
