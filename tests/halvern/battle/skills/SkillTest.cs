/*
 * Prepares a battle for tests of skills and status effects and gives them short ways to cause and
 * observe them. Start must run first, since it creates the battle behind Skills, Stat and Thrust
 * and subscribes the listeners that fill Heard. Those listen to the ship alone, so tests of an
 * enemy add their own.
 */
using System.Collections.Generic;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using static Halvern.SkillEffectTable;

namespace Tests;

/// <summary>A battleship that stands still, and what its skill system has said.</summary>
public abstract class SkillTest : BattleTest
{
    private const string DummyId = "Cre_Interceptor";

    protected Battle Battle { get; private set; } = null!;

    /// <summary>Like "+HyperBooster", "-Stun" or "-PlasmaFlare cancelled".</summary>
    protected List<string> Heard { get; } = [];

    protected SkillSystem Skills => Battle.Ship.Skillsystem;

    protected Stat Stat => Battle.Ship.Require<Stat>();

    protected float Thrust => Stat.MovementAcceleration.Current / Stat.MovementAcceleration.Base;

    internal static ActiveSkillData Skill(string id, int level = 1) => ActiveSkillTable.Instance.GetActiveSkillData(id, level)!;

    /// <summary>
    /// A Rate of 1 leaves nothing to chance; tests vary the record using "with".
    /// </summary>
    protected static SkillEffectData Status(EffectSkillType type, float seconds = 0, float value = 0, float range = 0) =>
        new("Test", type, Rate: 1, seconds, range, value, IgnoreImune: false);

    /// <summary>
    /// The hit comes from the target's own position plus the offset in "from". The result is true
    /// when a shield took the hit.
    /// </summary>
    internal static bool Hit(Actor target, SkillEffectData? status = null, float physical = 0, float optical = 0, float fixedDamage = 0, Vector2 from = default) =>
        target.Require<SkillSystem>().ApplySkills(
            new() { PhysicalDamage = physical, OpticalDamage = optical }, target.Transform.Position.AsVector2() + from, target.Require<Health>(), status, fixedDamage);

    protected void Start(BattlePlan plan)
    {
        // Adding the dummy's id here lets a plan leave it out.
        Battle = Battle.Start(plan with { Enemies = [DummyId, .. plan.Enemies] });
        Battle.Ship.Enabled = false;
        Battle.Play();
        Battle.Ship.Require<Body>().Velocity = Vector2.Zero;
        // Subscribing after the first step keeps what happens in it out of Heard.
        Skills.OnSkillStarted.AddListener(started => Heard.Add($"+{started.Data.UniqueId}"));
        Skills.OnSkillStoped.AddListener(stopped => Heard.Add($"-{stopped.SkillUniqueId}{(stopped.IsCancel ? " cancelled" : "")}"));
        Skills.OnEffectSkillStart.AddListener(started => Heard.Add($"+{started.Data.SkillType}"));
        Skills.OnEffectSkillStop.AddListener(stopped => Heard.Add($"-{stopped.EffectType}"));
    }

    /// <summary>An enemy of 1000 hit points that does nothing.</summary>
    protected Enemy Dummy(Vector2 at, string id = DummyId)
    {
        var enemy = Battle.Park(id, at);
        // A round 1000 makes shares easy to check: a heal of 0.2 adds 200.
        enemy.GetHealth.Set(1000, 1000);
        return enemy;
    }

    protected void Use(string skillId, int level = 1) => Skills.StartActSkill(Skill(skillId, level));
}
