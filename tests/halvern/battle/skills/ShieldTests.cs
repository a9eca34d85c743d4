/*
 * Puts the shields of ships and enemies through hits and checks how many points they lose and
 * regain. A test starts its battle with the base class's Start, and those that follow the amount
 * then call Watch, which keeps the last announced amount in _points, and measure a step with Loss.
 * Watch has to come before the shield is raised or hit, because _points knows no more than the
 * events tell it.
 */
using System;
using Engine;
using Halvern.Battle;
using Xunit;
using static Halvern.SkillEffectTable.EffectSkillType;

namespace Tests;

public sealed class ShieldTests : SkillTest
{
    private float _points;

    [Fact]
    public void The_skill_takes_hits_whole_and_keeps_status_effects_off_until_it_breaks()
    {
        Start(new());
        var (body, bare) = (Battle.Ship.Require<Circle>(), Battle.Ship.Require<Circle>().Radius);
        Watch(Skills);
        Use(SkillIds.EnergyShield);
        Assert.Equal((350, Skills._shieldCollider!.Radius), (_points, body.Radius));

        // The value of 3 multiplies ordinary damage, so 20 optical costs 60 points, while 20 fixed
        // damage still costs 20.
        var breaker = Status(Shield_Add_damage, value: 3);
        // A hit without any damage still costs the shield one point.
        Assert.Equal(1, Loss(() => Hit(Battle.Ship, Status(Stun))));
        Assert.Equal(30, Loss(() => Hit(Battle.Ship, Status(Root), physical: 10, optical: 20)));
        Assert.Equal(60, Loss(() => Hit(Battle.Ship, breaker, optical: 20)));
        Assert.Equal(20, Loss(() => Hit(Battle.Ship, breaker, fixedDamage: 20)));
        // 350 - 1 - 30 - 60 - 20 leaves 239 points. The hit that breaks the shield still counts as
        // taken, and the next one returns false and stuns.
        Assert.True(Hit(Battle.Ship, physical: 9000));

        Assert.False(Hit(Battle.Ship, Status(Stun)));
        Assert.Equal(["+EnergyShield", "-EnergyShield", "+Stun"], Heard);
        Assert.Equal((bare, false), (body.Radius, Skills._shieldCollider.Enabled));

        Use(SkillIds.EnergyShield);
        Assert.Equal(12, Battle.PlayUntil(() => !Skills.IsEnergyShieldActive), 0.1f);
    }

    [Fact]
    public void A_hidden_shield_is_a_share_of_the_hull_shrugs_off_shells_and_lights_up_towards_the_hit()
    {
        Start(new() { Enemies = ["Fle_Destroyer"] });
        var enemy = Dummy(new(2000, 0), "Fle_Destroyer");
        var skills = enemy.Require<SkillSystem>();
        Watch(skills);
        // Half of 1000 hit points makes 500 shield points. The resistance of 0.4 lets 60 of 100
        // physical damage through, and 10 optical makes 70.
        skills.StartInvisibleShield(Status(Physical_Resist, value: 0.4f, range: 2) with { Rate = 0.5f });
        Assert.Equal((500, 2 * skills._shieldCollider!.Radius), (_points, enemy.Require<Circle>().Radius));
        Assert.Equal(70, Loss(() => Hit(enemy, physical: 100, optical: 10)), 0.01f);

        for (var i = 0; i < 5; i++)
            Hit(enemy, from: new(-50, 0));
        // Five hits from the same side show no more than three effects at a time.
        Assert.Equal(3, Showing("Shield_Fle").Count);
        Assert.All(Showing("Shield_Fle"), effect => Assert.Equal(90, effect.Transform.Heading, 0.1f));

        skills.SetCastGenerateShield(healDelay: 1, healAmountRate: 0.5f);
        Battle.Play(1.1f);
        Assert.Equal(500, _points);

        Hit(enemy, optical: 9000);
        Hit(enemy, Status(Stun));
        Assert.False(enemy.IsStunned);
    }

    [Fact]
    public void The_Nautilus_shield_only_runs_empty_and_refills_faster_when_accelerated()
    {
        Start(new() { Ship = "Nautilus", Tier = 4, Stones = 400 });
        Watch(Skills);
        Hit(Battle.Ship, optical: 9000);
        Assert.False(Skills._shieldCollider!.Enabled);
        // The first step of the refill, 5 points, also switches the collider back on.
        Battle.PlayUntil(() => _points > 0, limit: 1.1f);
        Assert.Equal((5, true), (_points, Skills._shieldCollider.Enabled));
        Assert.Empty(Heard);

        Use(SkillIds.AcceleratedShield);
        // A gain is a negative loss: three steps of 5 + 9 points while accelerated, then two of 5.
        Assert.Equal(-3 * (5 + 9), Loss(() => Battle.Play(2.2f)));
        Skills.StopAcceleratedShield();
        Assert.Equal(-2 * 5, Loss(() => Battle.Play(2.2f)));
        Assert.Equal(1, Thrust, 0.001f);
    }

    [Fact]
    public void A_Nautilus_without_a_shield_regenerates_none()
    {
        Start(new() { Ship = "Nautilus", Tier = 3, Stones = 300 });
        var bare = Battle.Ship.Require<Circle>().Radius;
        Skills.OnShieldPointChanged.AddListener(_ => Assert.Fail("There is no shield to speak of."));
        Use(SkillIds.AcceleratedShield);
        Battle.Play(1.5f);
        Use(SkillIds.Discharge);
        Battle.Play(4.5f);
        Skills.StopAllSkill();
        Assert.Equal(bare, Battle.Ship.Require<Circle>().Radius);
    }

    [Fact]
    public void Hits_on_a_shield_and_their_status_effects_leave_no_garbage()
    {
        Start(new() { Ship = "Nautilus", Tier = 6, Stones = 600 });
        var (enemy, slow, stun) = (Dummy(new(300, 0)), Status(Slowdown, seconds: 1), Status(Stun, seconds: 1));
        var skills = enemy.Require<SkillSystem>();
        // Takes its reading before Play, so letting the one-second effects run out isn't counted.
        long Garbage()
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            Hit(Battle.Ship);
            Hit(enemy, slow);
            Hit(enemy, stun);
            skills.StopAllSkill();
            var garbage = GC.GetAllocatedBytesForCurrentThread() - before;
            Battle.Play(2);
            return garbage;
        }

        // The first round pays for what is allocated once, so the second must come to zero.
        Garbage();
        Assert.Equal(0, Garbage());
    }

    private void Watch(SkillSystem skills) => skills.OnShieldPointChanged.AddListener(changed => _points = changed.CurrentShieldPoint);

    private float Loss(Action happening)
    {
        var before = _points;
        happening();
        return before - _points;
    }
}
