using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;

namespace Tests;

/// <summary>Enemies against an unarmed ship that lies still and can take whatever they deal.</summary>
public abstract class EnemyTest : BattleTest
{
    private const float Sturdy = 100_000;

    protected Battle Battle { get; private set; } = null!;

    protected float DamageTaken => Sturdy - Battle.Hull.HitPoint;

    protected void Start(params string[] enemies)
    {
        Battle = Battle.Start(new() { Enemies = enemies, ShowsConsole = false });
        Battle.Anchor();
        Mend();
    }

    protected void Mend() => Battle.Hull.Set(Sturdy, Sturdy);

    protected T Deploy<T>(string id, float distance) where T : Enemy => (T)Battle.Deploy(id, new(0, distance));

    /// <summary>Lets an enemy come as another's minion, at its place and with its heading.</summary>
    protected T Summon<T>(string id, Enemy summoner) where T : Enemy =>
        (T)Battle.Stage.DeployEnemy(id, 0, summoner, PlaceOf(summoner), summoner.Transform.Heading, isSurvival: false);

    /// <summary>Changes the template's values on the copy that its pool hands out next.</summary>
    protected void Tune<T>(string id, Action<T> change) where T : Enemy
    {
        var enemy = Deploy<T>(id, 3000);
        Battle.Stage.DespawnImmediate(enemy);
        change(enemy);
    }

    protected IEnumerable<Enemy> All(string id) => Battle.Enemies.Where(enemy => enemy.Data.UniqueId == id);

    protected bool IsGone(Enemy enemy) => !Battle.Stage.ActorToHandle(enemy).IsValid;

    protected float DistanceOf(Enemy enemy) => Vector2.Distance(PlaceOf(enemy), Battle.ShipPosition);

    protected void Put(Enemy enemy, Vector2 fromShip) => enemy.GetPhysicsBody.Position = Battle.ShipPosition + fromShip;

    protected static Vector2 PlaceOf(Component thing) => thing.Transform.Position.AsVector2();

    /// <summary>For three seconds, whatever it is immune to.</summary>
    protected static void Stun(Enemy enemy) =>
        enemy.Require<SkillSystem>().StartStun(SkillEffectTable.Instance.GetSkillEffectData("Discharge_Stun")!);

    /// <summary>Takes a share of the full hit points, past any shield.</summary>
    protected static void Hurt(Component actor, float share)
    {
        var health = actor.Require<Health>();
        health.ApplyDamage(health.MaxHitPoint * share);
    }

    protected static void Kill(Component actor) => Hurt(actor, 1);
}
