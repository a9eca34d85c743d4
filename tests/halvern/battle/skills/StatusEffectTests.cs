/*
 * Checks how status effects, immunities and casts begin, repeat, end and get in each other's way.
 * Hits go through the base class's Hit to the ship or to parked dummies, while silence and casts
 * are started directly on the skill system. Results are read from the stats, the visible effects
 * and Heard. Since Heard records the ship's events, the test of casts adds the enemy's cast events
 * to it and leaves the ship alone.
 */
using System;
using System.Linq;
using System.Numerics;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Xunit;
using static Halvern.SkillEffectTable.EffectSkillType;

namespace Tests;

public sealed class StatusEffectTests : SkillTest
{
    [Fact]
    public void A_repeat_restarts_the_time_and_keeps_the_first_strength()
    {
        Start(new());
        // Slowdown leaves 1 - 0.3 = 0.7 of the thrust; Root and Stun leave none, whatever their
        // value.
        foreach (var (type, thrust, visual) in new[] { (Slowdown, 0.7f, "Effect_Negative"), (Root, 0, "DisableMoveEffect"), (Stun, 0, "Stun_Effect") })
        {
            Heard.Clear();
            Hit(Battle.Ship, Status(type, seconds: 1, value: 0.3f));
            Battle.Play(0.8f);
            // At the check 1.6 seconds have passed since the first hit but 0.8 since this one, so
            // the effect lasts only if its time restarted. Had the strength of 0.9 been taken
            // over, a slowdown would leave 0.1.
            Hit(Battle.Ship, Status(type, seconds: 1, value: 0.9f));
            Battle.Play(0.8f);
            Assert.Equal(thrust, Thrust, 0.01f);
            Assert.Single(Showing(visual));

            Battle.Play(1.5f);
            Assert.Equal([$"+{type}", $"-{type}"], Heard);
            Assert.Equal(1, Thrust, 0.01f);
            Assert.Empty(Showing(visual));
        }
    }

    [Fact]
    public void Rates_and_immunities_decide_what_a_hit_inflicts()
    {
        Start(new());
        int Successes(float rate) => Enumerable.Range(0, 2000).Count(_ => Skills.CheckProbability(rate));
        Assert.Equal((0, 2000), (Successes(0), Successes(1)));
        // About 20 of 2000 draws succeed at a rate of 0.01; the range leaves room for chance.
        Assert.InRange(Successes(0.01f), 5, 45);

        var (weak, immune) = (Dummy(new(300, 0)), Dummy(new(-300, 0)));
        immune.Require<SkillSystem>().StartImmune(Status(One_Shot_Kill_Immune));
        immune.Require<SkillSystem>().StartImmune(Status(StunImmune));
        foreach (var target in new[] { weak, immune })
        {
            // One_Shot_Kill leaves one hit point, and even a Rate of 0 doesn't hold it back; its
            // immunity does.
            Hit(target, Status(One_Shot_Kill) with { Rate = 0 });
            Hit(target, Status(Stun));
        }
        Assert.Equal((1, true), (weak.GetHealth.HitPoint, weak.IsStunned));
        Assert.Equal((1000, false), (immune.GetHealth.HitPoint, immune.IsStunned));

        Hit(immune, Status(Stun) with { IgnoreImune = true });
        Assert.True(immune.IsStunned);
        Assert.Equal("SkillType이 없습니다.", Assert.ThrowsAny<Exception>(() => Hit(weak, Status((SkillEffectTable.EffectSkillType)99))).Message);
    }

    [Fact]
    public void Silence_jams_the_guns_near_the_hit_for_its_time()
    {
        Start(new() { Turrets = ["Std_Vulcan", "Std_Vulcan", "Std_Vulcan", "Std_Vulcan"] });
        var guns = Battle.Ship.SceneObject.FindAll<ProjectileLauncher>();
        Vector2 PlaceOf(int gun) => guns[gun].Transform.Position.AsVector2();
        int[] Jammed() => [.. Enumerable.Range(0, guns.Count).Where(gun => guns[gun].IsDisableAttack)];

        // The hit is 500 away from the first gun, far beyond the range of 60.
        Skills.StartDisableAttack(PlaceOf(0) + new Vector2(0, 500), Status(Silence, seconds: 1, range: 60));
        Assert.Empty(Jammed());

        Skills.StartDisableAttack(PlaceOf(3), Status(Silence, seconds: 1, range: 5));
        Assert.Equal([3], Jammed());
        Battle.Play(1.1f);
        Assert.Empty(Jammed());

        // Even a range of 500 around the second gun jams two of the four.
        Skills.StartDisableAttack(PlaceOf(1), Status(Silence, range: 500));
        Assert.Equal([0, 1], Jammed());
        Skills.StopAllSkill();
        Assert.Empty(Jammed());
        // Three silences leave a single entry, a stop, so StartDisableAttack announces no start.
        Assert.Equal(["-Silence"], Heard);
    }

    [Fact]
    public void Casts_restore_after_their_delay_unless_even_a_resisted_stun_breaks_them()
    {
        Start(new());
        var enemy = Dummy(new(300, 0));
        var skills = enemy.Require<SkillSystem>();
        skills.OnSkillCastStart.AddListener(_ => Heard.Add("cast"));
        skills.OnSkillCastEnd.AddListener(_ => Heard.Add("end"));
        enemy.GetHealth.Set(100, 1000);

        skills.SetCastHeal(healDelay: 1, healAmountRate: 0.2f);
        // Ignored, because a cast is already running: 100 + 0.2 * 1000 = 300, whereas this one
        // would have healed much more.
        skills.SetCastHeal(healDelay: 0.1f, healAmountRate: 0.9f);
        Battle.Play(1.1f);
        Assert.Equal(300, enemy.GetHealth.HitPoint);

        skills.StartImmune(Status(StunImmune));
        skills.SetCastHeal(healDelay: 1, healAmountRate: 0.2f);
        // The immunity keeps the stun off, yet the cast ends. The next stun ignores the immunity,
        // and so the cast tried after it doesn't start.
        Hit(enemy, Status(Stun));
        Hit(enemy, Status(Stun) with { IgnoreImune = true });
        skills.SetCastHeal(healDelay: 1, healAmountRate: 0.2f);
        Battle.Play(1.1f);
        Assert.Equal(300, enemy.GetHealth.HitPoint);
        Assert.Equal(["cast", "end", "cast", "end"], Heard);
    }

    [Fact]
    public void An_enemy_that_left_in_mid_skill_comes_back_with_nothing_of_it()
    {
        const SkillSystem.InstantImmuneType Invincibility = SkillSystem.InstantImmuneType.Invincibility;
        Start(new());
        var enemy = Dummy(new(200, 0));
        var skills = enemy.Require<SkillSystem>();
        skills.SetInstantImmune(Invincibility);
        skills.SetInstantImmune(Invincibility);
        // Two were set and one removed, so the immunity holds: it is counted, not a mere flag.
        skills.RemoveInstantImmnue(Invincibility);
        Assert.True(skills.HaveInstantImmune(Invincibility));
        skills.StartImmune(Status(StunImmune));
        skills.SetCastHeal(healDelay: 1, healAmountRate: 0.5f);
        skills.StartPlasmaFlare(Skill("Fle_Boss_PlasmaFlare"));
        Hit(enemy, Status(Slowdown));
        Battle.Stage.DespawnImmediate(enemy);

        // Its marker now serves the ship, and must not end with the enemy's next death.
        Hit(Battle.Ship, Status(Slowdown));
        // The pool returns the same object, so whatever despawning failed to reset would show up
        // below.
        Assert.Same(enemy, Dummy(new(200, 0)));
        Assert.False(skills.HaveInstantImmune(Invincibility));
        enemy.GetHealth.Set(100, 1000);
        // 100 + 0.1 * 1000 = 200. The old cast would have added 500, and the old flare could have
        // hurt the hull.
        skills.SetCastHeal(healDelay: 1, healAmountRate: 0.1f);
        Battle.Play(2);
        Assert.Equal((200, Battle.Hull.MaxHitPoint), (enemy.GetHealth.HitPoint, Battle.Hull.HitPoint));

        // The stun takes hold because the immunity from before the despawn is gone.
        Hit(enemy, Status(Stun));
        Assert.True(enemy.IsStunned);
        enemy.GetHealth.ApplyDamage(1000);
        Battle.Play(2);
        // The ship's slowdown was given 0 seconds and still shows after four, so it doesn't run
        // out by itself.
        Assert.Single(Showing("Effect_Negative"));
    }
}
