/*
 * Uses the active skills of the three ships in running battles and checks damage, status effects,
 * cost, sound and what is left over. Most tests call Start and then share Battle, the ship's skill
 * system in Skills, and Heard, a log in which + marks a beginning and - an end. They cast with Use
 * or a button, let time pass with Play and compare health, thrust and the log. Two tests start no
 * battle and hold the skill table against the effects that have to match it.
 */
using System.Linq;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.Battle.Actors.Projectiles;
using Halvern.Battle.Looks;
using Halvern.Battle.UI;
using Halvern.Templates;
using Xunit;
using static Halvern.SkillEffectTable.EffectSkillType;

namespace Tests;

public sealed class ActiveSkillTests : SkillTest
{
    /// <summary>
    /// Each case names the moment within the skill at which first a stun and later death strikes.
    /// HyperBeam comes twice, because 0.6 falls into its cast, which a plain stop cannot end, and
    /// 1.8 comes much later.
    /// </summary>
    [Theory]
    [InlineData("Standard", SkillIds.PlasmaFlare, 0.4f)]
    [InlineData("Standard", SkillIds.EnergyShield, 0.4f)]
    [InlineData("Standard", SkillIds.HyperBooster, 0.4f)]
    [InlineData("Dreadnought", SkillIds.AMT, 0.2f)]
    [InlineData("Dreadnought", SkillIds.HyperBeam, 0.6f)]
    [InlineData("Dreadnought", SkillIds.HyperBeam, 1.8f)]
    [InlineData("Dreadnought", SkillIds.EmergencyBooster, 0.4f)]
    [InlineData("Nautilus", SkillIds.StaticField, 1.2f)]
    [InlineData("Nautilus", SkillIds.AcceleratedShield, 1.2f)]
    [InlineData("Nautilus", SkillIds.EmergencyRepairs, 1.4f)]
    public void A_ship_that_fights_is_stunned_and_dies_in_mid_skill_leaves_nothing_on(string ship, string skill, float midSkill)
    {
        var battle = Battle.Start(new() { Ship = ship, Tier = 6, Enemies = ["Cre_Interceptor"], Stones = 600 });
        foreach (var (turretBase, turret) in PlayerManager.Instance.Turrets.Index())
            battle.Install(turretBase, turret.UniqueId);
        // The index is kept beside the slot, because the button press addresses the slot by its
        // position.
        var (slot, index) = battle.Ship.Require<BattleshipSkillManagement>().Slots.Select((slot, index) => (slot, index)).Single(each => each.slot.Data.UniqueId == skill);
        // Ignores immunity, so that the stun also lands during skills that shield the ship from
        // such effects.
        var stun = Status(Stun, seconds: 0.5f) with { IgnoreImune = true };
        battle.Deploy("Cre_Interceptor", new(0, 300));
        // This one outlasts the ship, so that the guns are busy to the end.
        battle.Deploy("Cre_Interceptor", new(250, 100)).GetHealth.Set(1e6f, 1e6f);
        battle.Press(slot.Data.IsToggle ? BattleHUDButtonType.ToggleSkillOn : BattleHUDButtonType.Skill, index);
        // Proves that the press was accepted and paid for; otherwise the checks at the end could
        // pass with no skill ever used.
        Assert.True(battle.Stones < 600);
        battle.Play(midSkill);
        Hit(battle.Ship, stun);
        battle.Play(4.5f);

        // The second round starts the skill on the skill system itself, not by a button, and this
        // time the ship dies in the middle of it.
        battle.Ship.Skillsystem.StartActSkill(slot.Data);
        battle.Play(midSkill);
        // The Nautilus's alarm sounds too.
        battle.Stones = 20;
        battle.Hull.ApplyDamage(float.PositiveInfinity);
        foreach (var actor in Playing<Actor>().Where(actor => actor is Enemy or AMT))
            actor.Require<Health>().ApplyDamage(float.PositiveInfinity);
        battle.Play(6);
        // Stones still lying about are cleared, so that what they show does not count as a
        // leftover. ToList copies the collection first, because despawning changes it during the
        // loop.
        battle.Stage.DeployedPowerstones.ToList().ForEach(battle.Stage.DespawnImmediate);

        Assert.Empty(Playing<SoundSource>());
        Assert.Empty(Playing<Effect>());
        Assert.Empty(Playing<Laser>());
        Assert.Equal(0, TimerManager.Instance.Count);
    }

    [Fact]
    public void A_flare_strikes_all_within_the_ring_that_it_shows()
    {
        Start(new());
        var skill = Skill(SkillIds.PlasmaFlare, level: 10);
        // One dummy stands exactly at the range and one 60 beyond it, so the strike is measured
        // against the same radius as the ring.
        var (inside, outside) = (Dummy(new(skill.SightRange, 0)), Dummy(new(0, skill.SightRange + 60)));
        Skills.StartActSkill(skill);
        // At 0.7 s the cast still runs and the ring shows, but nobody is hurt; by 0.9 s the burst
        // has struck.
        Battle.Play(0.7f);
        Assert.Equal(skill.SightRange, ShownReach("Skill_PlasmaFlare"), 0.1f);
        Assert.Equal(1000, inside.GetHealth.HitPoint);

        Battle.Play(0.2f);
        Assert.Equal((1000 - skill.FixedDamage, 1000), (inside.GetHealth.HitPoint, outside.GetHealth.HitPoint));
        Assert.Equal(["-PlasmaFlare"], Heard);
    }

    /// <summary>
    /// The cast time stands in three places: the skill's data, the lifetime of the template's ring
    /// and the sound delay of the effect. Whoever changes one has to change the others.
    /// </summary>
    [Fact]
    public void Every_flare_fills_its_ring_and_sounds_its_burst_as_its_cast_ends()
    {
        Game.Instance.Init(restartOnUnhandledException: false).ThrowIfRejected();
        foreach (var skill in new[] { Skill(SkillIds.PlasmaFlare), Skill(SkillIds.PlasmaFlare, level: 10), Skill("Fle_Boss_PlasmaFlare") })
        {
            var effect = EffectTable.Instance.Single(effect => effect.UniqueId == skill.EffectUniqueId);
            var ring = GameTemplates.Require(effect.TemplatePath).Sample.Descendant("FillingRing")!.Require<ParticleSystem>();
            Assert.Equal((skill.CastTime, skill.CastTime), (ring.StartLifetime, effect.SoundDelay));
        }
    }

    /// <summary>
    /// SkillEffects keeps these times as single values for all levels, so a level with a different
    /// time in the table would run out of step with its effect.
    /// </summary>
    [Fact]
    public void Effects_keep_the_time_of_their_skill_at_every_level()
    {
        Game.Instance.Init(restartOnUnhandledException: false).ThrowIfRejected();
        Assert.All(Levels(SkillIds.PlasmaFlare), skill => Assert.Equal(SkillEffects.FlareCast, skill.CastTime));
        Assert.All(Levels(SkillIds.HyperBeam), skill => Assert.Equal(SkillEffects.BeamCast, skill.CastTime));
        Assert.All(Levels(SkillIds.StaticField), skill => Assert.Equal(SkillEffects.FieldTick, skill.ToggleTic));
        Assert.All(Levels(SkillIds.EmergencyRepairs), skill => Assert.Equal(SkillEffects.RepairSeconds, skill.DurationTime));

        static ActiveSkillData[] Levels(string id) => [.. Enumerable.Range(1, ActiveSkillTable.Instance.GetMaxLevel(id)).Select(level => Skill(id, level))];
    }

    [Fact]
    public void A_cancelled_flare_refunds_its_own_caster_only()
    {
        Start(new() { Stones = 100 });
        var enemy = Dummy(new(200, 0));
        Battle.Press(BattleHUDButtonType.Skill);
        // The flare costs 80, which leaves 20 of 100. The stun during the cast brings the full 80
        // back.
        Assert.Equal(20, Battle.Stones);
        Hit(Battle.Ship, Status(Stun, seconds: 0.2f));
        Battle.Play(1);
        Assert.Equal((100, 1000), (Battle.Stones, enemy.GetHealth.HitPoint));
        Assert.Equal(["+Stun", "-PlasmaFlare cancelled", "-Stun"], Heard);

        enemy.Require<SkillSystem>().StartPlasmaFlare(Skill(SkillIds.PlasmaFlare));
        // The enemy's flare is cancelled too, but the ship's purse must stay at 100.
        enemy.Require<SkillSystem>().StopAllSkill();
        Assert.Equal(100, Battle.Stones);

        enemy.Require<SkillSystem>().StartPlasmaFlare(Skill("Fle_Boss_PlasmaFlare"));
        // Nothing is asserted from here on: the ship dies during the enemy's cast and the caster
        // after it, and neither may throw.
        Battle.Hull.ApplyDamage(float.PositiveInfinity);
        Battle.Play(0.2f);
        enemy.GetHealth.ApplyDamage(1000);
    }

    [Fact]
    public void A_static_field_wears_down_to_three_tenths_and_a_stun_ends_it()
    {
        Start(new() { Ship = "Nautilus", Stones = 300 });
        var (whole, worn) = (Dummy(new(350, 0)), Dummy(new(-200, 0)));
        // Starts at three tenths of its health, the floor of the field, and so must lose nothing.
        worn.GetHealth.Set(300, 1000);
        Use(SkillIds.StaticField, level: 10);
        Battle.Play(2.2f);
        Assert.Equal(360, ShownReach("Skill_StaticField"), 0.1f);
        Assert.Equal(0.8f, Thrust, 0.001f);

        Hit(Battle.Ship, Status(Stun, seconds: 0.2f));
        Battle.Play(1.2f);
        // Two ticks take 8.3% of what is left each time: 1000, 917, about 840.9. The stun comes
        // before a third.
        Assert.Equal(1000 * 0.917f * 0.917f, whole.GetHealth.HitPoint, 0.1f);
        Assert.Equal(300, worn.GetHealth.HitPoint);
        Assert.Equal(1, Thrust, 0.01f);
        Assert.Equal(["+StaticField", "+Stun", "-StaticField", "-Stun"], Heard);
        AssertFallsSilent();
    }

    [Fact]
    public void A_booster_shakes_off_what_holds_the_ship_and_a_repeat_only_lengthens_it()
    {
        Start(new());
        Hit(Battle.Ship, Status(Root));
        Use(SkillIds.HyperBooster);
        Battle.Play(3);
        Use(SkillIds.HyperBooster);
        Hit(Battle.Ship, Status(Slowdown, value: 0.5f));
        // The slowdown has no hold while the booster runs, and the repeat does not stack: thrust
        // stays at 2.5.
        Assert.Equal(2.5f, Thrust, 0.001f);

        // The repeat restarts the time instead of adding to it: 4.7 s later one effect still
        // shows, and by 5.2 s it has ended.
        Battle.Play(4.7f);
        Assert.Single(Showing("Skill_HyperBooster"));
        Battle.Play(0.5f);
        Assert.Equal(["+Root", "-Root", "+HyperBooster", "-HyperBooster"], Heard);
        Assert.Equal(1, Thrust, 0.001f);
        AssertFallsSilent();
    }

    /// <summary>
    /// Both skills keep slowdown and root off the ship. Ending one must not lift the protection
    /// while the other runs, whichever was started first.
    /// </summary>
    [Theory]
    [InlineData(SkillIds.HyperBooster, SkillIds.EnergyShield)]
    [InlineData(SkillIds.EnergyShield, SkillIds.HyperBooster)]
    [InlineData(SkillIds.EmergencyBooster, SkillIds.HyperBeam)]
    [InlineData(SkillIds.HyperBeam, SkillIds.EmergencyBooster)]
    public void Nothing_slows_or_pins_the_ship_until_the_last_skill_ends_that_keeps_it_free(string last, string first)
    {
        Start(new() { Ship = "Dreadnought" });
        Use(last);
        Use(first);
        // Two seconds take HyperBeam past its cast, during which StopActSkill has no effect.
        Battle.Play(2);
        Skills.StopActSkill(Skill(first));
        HoldOn();
        Assert.DoesNotContain("+Root", Heard);
        Assert.DoesNotContain("+Slowdown", Heard);

        Skills.StopActSkill(Skill(last));
        HoldOn();
        Assert.Equal(["+Slowdown", "+Root"], Heard[^2..]);

        void HoldOn()
        {
            Hit(Battle.Ship, Status(Slowdown, value: 0.5f));
            Hit(Battle.Ship, Status(Root));
        }
    }

    [Fact]
    public void Stopping_everything_ends_an_emergency_booster_as_what_it_is()
    {
        Start(new() { Ship = "Dreadnought" });
        // Noted before the skill, because stopping it has to restore both values exactly.
        var (defense, flame) = (Stat.PhysicalDefense.Current, Battle.Ship._boosters[0].StartSize);
        Use(SkillIds.EmergencyBooster);
        Assert.Equal(defense * 3.5f, Stat.PhysicalDefense.Current, 0.01f);

        Skills.StopAllSkill();
        Assert.Equal(["+EmergencyBooster", "-EmergencyBooster", "-Silence"], Heard);
        Assert.Equal((defense, flame), (Stat.PhysicalDefense.Current, Battle.Ship._boosters[0].StartSize));
    }

    [Fact]
    public void Repairs_mend_and_harden_for_a_time_and_say_so_when_a_stun_drops_them()
    {
        Start(new() { Ship = "Nautilus", Stones = 300 });
        var defense = Stat.OpticalDefense.Current;
        Battle.Hull.Set(100, 1000);
        Use(SkillIds.EmergencyRepairs);
        // Stunned at once, the repairs end before they mend anything: after 1.2 s the hull is
        // still at 100, where the undisturbed second use reaches 300.
        Hit(Battle.Ship, Status(Stun, seconds: 0.2f));
        Battle.Play(1.2f);
        Assert.Equal(["+Stun", "-EmergencyRepairs", "-Stun"], Heard);
        Assert.Equal(100, Battle.Hull.HitPoint);

        Use(SkillIds.EmergencyRepairs);
        Battle.Play(1.2f);
        Assert.Equal(300, Battle.Hull.HitPoint);
        Assert.Equal(defense * 1.3f, Stat.OpticalDefense.Current, 0.01f);
        // Three entries stand in the log already, so the fourth is the end of the second repairs:
        // 1.2 + 5.8 makes 7 s in all.
        Assert.Equal(5.8f, Battle.PlayUntil(() => Heard.Count == 4), 0.15f);
        Assert.Equal(defense, Stat.OpticalDefense.Current, 0.01f);
    }

    [Fact]
    public void The_hyper_beam_pierces_all_in_its_lane_after_a_cast_that_nothing_stops()
    {
        Start(new() { Ship = "Dreadnought" });
        // The first two stand in the lane and must lose the same. The third stands too far ahead
        // and the fourth 200 to the side, so both keep their 10,000.
        Enemy[] enemies = [Dummy(new(0, 300)), Dummy(new(0, 950)), Dummy(new(0, 1100)), Dummy(new(200, 300))];
        foreach (var enemy in enemies)
            enemy.GetHealth.Set(10_000, 10_000);
        Use(SkillIds.HyperBeam);
        // Comes during the cast and must change nothing; the warning lane still shows afterwards.
        Skills.StopActSkill(Skill(SkillIds.HyperBeam));
        Battle.Play(1.1f);
        Assert.Equal(900, Playing<WarningLane>().Single().Reach);
        Assert.Empty(Heard);

        Battle.Play(1);
        Assert.Equal(0.5f, Thrust, 0.001f);
        Battle.Play(2.4f);
        // Read once the beam should be over, and compared again a second later to show that no
        // more shots land.
        var left = enemies[0].GetHealth.HitPoint;
        Battle.Play(1);
        Assert.Equal(["+HyperBeam", "-HyperBeam"], Heard);
        Assert.Equal([left, left, 10_000, 10_000], enemies.Select(enemy => enemy.GetHealth.HitPoint));
        // Thirty shots of 20 + 100, less the armour.
        Assert.Equal(30 * 120 * 1000 / (1000 + enemies[0].Require<Stat>().OpticalDefense.Current), 10_000 - left, 120f);
        Assert.Equal(1, Thrust, 0.001f);
        AssertFallsSilent();
    }

    [Fact]
    public void Platforms_shoot_wear_out_and_the_oldest_gives_way()
    {
        Start(new() { Ship = "Dreadnought" });
        var enemy = Dummy(new(300, -150));
        Use(SkillIds.AMT);
        var first = Playing<AMT>().Single();
        Assert.Equal(Skills._amtPos!.Position, first.Transform.Position);
        Battle.PlayUntil(() => enemy.GetHealth.HitPoint < 1000, limit: 3);

        Hit(first, Status(Stun));
        // Lets shots that are already in flight land before the health is noted.
        Battle.Play(0.2f);
        var left = enemy.GetHealth.HitPoint;
        Battle.Play(2);
        Assert.Equal(left, enemy.GetHealth.HitPoint);
        Assert.Equal(["-AMT"], Heard);

        Use(SkillIds.AMT);
        Battle.Play(1);
        Use(SkillIds.AMT);
        Assert.Equal(2, Playing<AMT>().Count);
        // Three platforms were called but only two stand. The object in first now serves as the
        // newest one, so it must have its full 220 health, a guide line twice the reach of 380
        // wide, no trace of the stun, and 25 s to live from here.
        Assert.Equal((220, 2 * 380), (first.Require<Health>().HitPoint, first._guideLine.StartSize));
        Assert.Empty(Showing("Stun_Effect"));
        Assert.Equal(25, Battle.PlayUntil(() => !first.SceneObject.Active), 0.1f);
        // The platforms' own turrets have to go with them.
        Assert.Empty(Playing<Turret>());
    }

    /// <summary>Short sounds may still end, but none goes on for ever.</summary>
    private void AssertFallsSilent()
    {
        Battle.Play(3);
        Assert.DoesNotContain(Playing<SoundSource>(), source => source.IsPlaying);
    }

    /// <summary>The radius of an effect's dashed ring, in the world.</summary>
    private static float ShownReach(string effectId)
    {
        var ring = Showing(effectId).Single().SceneObject.Descendant("ReachRing")!;
        // The start size is a diameter, hence the half; the ring's scale turns it into a distance
        // in the world.
        return ring.Require<ParticleSystem>().StartSize / 2 * ring.Transform.Scale.X;
    }
}
