/*
 * Checks what the Standard, Nautilus and Dreadnought hulls give their ship at certain tiers, and
 * how the Nautilus core reacts when its stones run low. Two tests begin with the inherited Start
 * and then read the ship through inherited members such as Skills, Stat and Heard. The Dreadnought
 * test starts a mission of its own, because its bonus depends on a wave beginning.
 */
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.Battle.StageControllers;
using Xunit;

namespace Tests;

public sealed class HullPassiveTests : SkillTest
{
    [Theory]
    [InlineData("Standard", 6, 0.3f, false, 0)]
    [InlineData("Standard", 5, 0, false, 0)]
    [InlineData("Nautilus", 5, 0, true, 0)]
    [InlineData("Nautilus", 6, 0, true, 0.3f)]
    public void Bonuses_come_with_their_tiers(string ship, int tier, float quickerSkills, bool hasShield, float moreDefense)
    {
        Start(new() { Ship = ship, Tier = tier, Stones = 400 });
        Assert.All(Battle.Ship.Require<BattleshipSkillManagement>().Slots, slot => Assert.Equal(quickerSkills, slot.Data.CoolTimeRateModifier));
        Assert.Equal(hasShield, Skills.IsEnergyShieldActive);
        Assert.Equal(moreDefense, Stat.PhysicalDefense.GetModifierValue(AttributeModifierType.Rate));
        Assert.Equal(moreDefense, Stat.OpticalDefense.GetModifierValue(AttributeModifierType.Rate));
    }

    [Theory]
    [InlineData(5, 100)]
    [InlineData(6, 400)]
    public void The_last_Dreadnought_mends_itself_when_a_wave_begins(int tier, float hitPoints)
    {
        var battle = Battle.Start(new() { Ship = "Dreadnought", Tier = tier, Mission = "Mission_1" });
        // The listener is added before SkipToFight, so a wave that begins during the skip is
        // noticed too. The hull starts at 100 of 1000: tier 5 leaves it there, while tier 6 adds
        // 300, three tenths of the maximum, to reach 400.
        var hasBegun = false;
        ((WaveStageController)battle.Stage.Controller).OnWaveStarted.AddListener(_ => hasBegun = true);
        battle.Hull.Set(100, 1000);
        battle.SkipToFight();
        battle.PlayUntil(() => hasBegun);
        Assert.Equal(hitPoints, battle.Hull.HitPoint);
    }

    [Fact]
    public void A_core_that_stays_low_discharges_and_pauses_the_shield()
    {
        Start(new() { Ship = "Nautilus", Tier = 4, Stones = 400 });
        var core = Battle.Ship.Require<Nautilus>();
        Battle.Stones = 138;
        Assert.Equal(Nautilus.DischargeState.Warning, core.State);
        Battle.Play(4);
        Assert.Equal(Nautilus.DischargeState.End, core.State);
        Assert.Empty(Heard);

        Use(SkillIds.AcceleratedShield);
        // Drops what using the shield has logged, since the next wait ends at the first entry in
        // Heard.
        Heard.Clear();
        Battle.Stones = 0;
        Assert.Equal(3, Battle.PlayUntil(() => Heard.Count > 0), 0.1f);
        Battle.Stones = 400;
        Hit(Battle.Ship, optical: 9000);
        // The two stretches straddle the end of the pause: after 2.8 seconds thrust, shield and
        // core effect are still off, after 4.2 they are back, although the stones were refilled
        // before both.
        Battle.Play(2.8f);
        Assert.Equal((0, false, false), (Thrust, Skills.IsEnergyShieldActive, core._coreEffect.IsPlaying));

        Battle.Play(1.4f);
        Assert.Equal(["+Discharge", "+Stun", "-AcceleratedShield", "-Discharge", "-Stun"], Heard);
        Assert.Equal((Nautilus.DischargeState.End, true, true), (core.State, Skills.IsEnergyShieldActive, core._coreEffect.IsPlaying));
    }
}
