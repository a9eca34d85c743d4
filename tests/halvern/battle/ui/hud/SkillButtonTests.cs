/*
 * Follows skill buttons through their phases: enabled, cast, cool-down, disabled and, for toggles,
 * on. Tests of plain skills start their battle with Open, while those of the toggle use OpenCore,
 * which holds the energy still so that each change in Fight.Stones comes from a payment. Waits are
 * set a little past or short of a tick or a phase's end, so a change to a skill's times can break
 * them.
 */
using System;
using Engine;
using Halvern;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.Battle.UI;
using Xunit;
using Phase = Halvern.Battle.UI.BattleshipSkillButton.ButtonState;

namespace Tests;

public sealed class SkillButtonTests : HudTest
{
    private const int FieldCost = 12;

    /// <summary>
    /// The cast holds for a ship whose first skill is a toggle, so OpenCore has to run before this
    /// is read.
    /// </summary>
    private BattleshipSKillToggleButton Field => (BattleshipSKillToggleButton)Hud.SkillButtons[0];

    private bool IsFieldOn => Fight.Ship.Skillsystem.StaticField is not null;

    [Fact]
    public void A_click_pays_and_the_button_follows_cast_and_cool_down()
    {
        Open(new() { Stones = 170 });
        var (flare, data) = (Hud.SkillButtons[0], Fight.Ship.Require<BattleshipSkillManagement>().Slots[0].Data);
        data.CoolTimeRateModifier = 0.3f;
        Fight.Click(flare);
        Fight.Play(0.4f);
        // The skill costs 170 - 90 = 80. After 0.4 seconds the blind is about half full, so the
        // cast takes about 0.8.
        Assert.Equal((90, Phase.Cast), (Fight.Stones, flare.Phase));
        Assert.Equal(0.5f, flare._durationBlind.Fill, 0.06f);

        Fight.PlayUntil(() => flare.Phase == Phase.CoolDown, limit: 1);
        Fight.Click(flare);
        Assert.Equal((90, "14"), (Fight.Stones, flare._coolTimeText.Value));
        // Of about 14 seconds some 0.5 are left, shown as "1" because the text rounds up. The 0.6
        // seconds after that pass the end.
        Fight.Play(13.5f);
        Assert.Equal((Phase.CoolDown, "1"), (flare.Phase, flare._coolTimeText.Value));
        Fight.Play(0.6f);
        Assert.Equal(Phase.Enable, flare.Phase);
        Assert.False(IsSeen(flare._coolTimeText) || IsSeen(flare._coolBlind));
    }

    [Fact]
    public void A_button_is_lit_only_with_enough_stones_and_without_a_stun_or_a_lock_also_in_a_pause()
    {
        // 79 is one stone short of the price of 80. The default profile is loaded first because
        // the shield is still locked in it.
        Open(new() { Stones = 79, Prepare = () => PlayerManager.Instance.LoadDefaultPlayerData() });
        var (flare, shield) = (Hud.SkillButtons[0], Hud.SkillButtons[1]);
        Assert.Equal((Phase.Disabled, Palette.Faint), (flare.Phase, flare._cost.Color));

        TimeHelper.Instance.Pause();
        Fight.Stones = 80;
        Fight.Play(0.2f);
        Assert.Equal((1, Palette.StoneText), (flare._enable.Alpha, flare._cost.Color));
        Fight.Stones = 500;
        Assert.Equal((Phase.Disabled, true), (shield.Phase, shield._lock.Active));

        Stun();
        // A change of stones makes the button look at its state again, and during a stun that must
        // not light it. When the stun ends it must light up without a further change.
        Fight.Stones = 600;
        Assert.Equal(Phase.Disabled, flare.Phase);
        Fight.Ship.Skillsystem.StopStun();
        Assert.Equal(Phase.Enable, flare.Phase);
        Assert.Throws<ArgumentOutOfRangeException>(() => flare.SetButtonState(Phase.ToggleOn));
    }

    [Fact]
    public void A_cool_down_that_outlives_the_battleship_leaves_the_button_dark()
    {
        Open(new() { Stones = 500 });
        Fight.Click(Hud.SkillButtons[1]);
        // The skill was just used when the ship is destroyed, so its cool-down is still running
        // and must not light the button again.
        Fight.Hull.ApplyDamage(1e6f);
        Fight.Play(0.5f);
        Assert.All(Hud.SkillButtons, button => Assert.Equal(Phase.Disabled, button.Phase));
    }

    [Fact]
    public void A_toggle_pays_every_tick_until_it_is_clicked_again()
    {
        OpenCore(100);
        Fight.Click(Field);
        // The toggle pays at the click and then after each second: at 0, 1 and 2 seconds, so 100 -
        // 36 = 64.
        Fight.Play(2.2f);
        Assert.Equal((100 - 3 * FieldCost, true, true), (Fight.Stones, IsFieldOn, IsSeen(Field._toggleActMark)));

        Fight.Click(Field);
        Assert.Equal((Phase.CoolDown, false), (Field.Phase, IsFieldOn));
        Fight.Play(3.1f);
        Assert.Equal((100 - 3 * FieldCost, Phase.Enable), (Fight.Stones, Field.Phase));
    }

    [Fact]
    public void A_toggle_runs_for_the_tick_that_it_paid_for()
    {
        OpenCore(2 * FieldCost + 3);
        Fight.Click(Field);
        Fight.Play(1.5f);
        // The payments at 0 and 1 seconds leave 3 of 27. This change to 4 reports a sum below the
        // price, but the tick is already paid, so the field runs on until the payment due at 2
        // seconds fails.
        Fight.Stones++;
        Assert.Equal((4, true), (Fight.Stones, IsFieldOn));

        Fight.Play(0.7f);
        Assert.Equal((Phase.CoolDown, false, false), (Field.Phase, IsFieldOn, Field._toggle.IsOn));
    }

    [Fact]
    public void A_toggle_that_loses_its_stones_elsewhere_ends_plainly_disabled()
    {
        // The toggle's first payment of 12 leaves 65, which the enhancement then spends.
        OpenCore(FieldCost + 65);
        Fight.Click(Field);
        Fight.Click(Hud.EnhanceButtons[0]);
        Assert.Empty(Hud.ButtonStates);
        // The field ends before its second tick is due, and in Disabled rather than CoolDown. No
        // blind or number of a cool-down may stay behind.
        Fight.Play(0.3f);
        Assert.Equal((Phase.Disabled, false, false), (Field.Phase, IsFieldOn, Field._toggle.IsOn));
        Assert.Equal(Color.White, Field._buttonImage.Color);
        Assert.False(IsSeen(Field._coolBlind) || IsSeen(Field._coolTimeText) || IsSeen(Field._durationBlind));

        Fight.Stones = 50;
        Fight.Click(Field);
        Assert.True(IsFieldOn);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_toggle_whose_press_is_dropped_shows_what_is_true(bool wasOn)
    {
        OpenCore(150);
        if (wasOn)
            Fight.Click(Field);
        Fight.Play(0.1f);

        var middle = Mouse.CenterOf(Field);
        Fight.Do(new(InputKind.PointerDown, middle));
        // Another press comes in between pointer down and pointer up, and the toggle's own press
        // is dropped. Its switch must then match the field again, or the next click would go the
        // wrong way.
        Hud.PressButton(BattleHUDButtonType.Enhance, 2);
        Fight.Do(new(InputKind.PointerUp, middle));
        Assert.Equal((wasOn, wasOn), (IsFieldOn, Field._toggle.IsOn));

        Fight.Click(Field);
        Assert.Equal(!wasOn, IsFieldOn);
    }

    [Fact]
    public void A_toggle_with_a_cast_time_starts_to_pay_when_the_cast_is_over()
    {
        OpenCore(100);
        // Reflection also reaches a setter that is not public. The time must be in place before
        // the click that starts the cast.
        typeof(ActiveSkillData).GetProperty(nameof(ActiveSkillData.CastTime))!
            .SetValue(Fight.Ship.Require<BattleshipSkillManagement>().Slots[0].Data, 2f);
        Fight.Click(Field);
        Fight.Play(1);
        // A click during the cast must not cancel it.
        Fight.Click(Field);
        Assert.Equal((Phase.Cast, true), (Field.Phase, Field._toggle.IsOn));

        // The cast ends at 2 seconds with the first payment, and the next one is due at 3. The
        // looks at 2.7 and 3.1 seconds lie on either side of it.
        Fight.Play(1.7f);
        Assert.Equal((Phase.ToggleOn, 100 - FieldCost), (Field.Phase, Fight.Stones));
        Fight.Play(0.4f);
        Assert.Equal(100 - 2 * FieldCost, Fight.Stones);
    }

    [Theory]
    [InlineData("Standard", "Nautilus", "stone")]
    [InlineData("Nautilus", "Standard", "core")]
    public void Prices_wear_the_icon_of_the_ship_that_flies(string flying, string selected, string icon)
    {
        Open(new() { Ship = flying, ShowsConsole = false });
        // The profile now names another ship than the one in battle. The HUD is made after that
        // and must take its icons from the ship registered with it.
        PlayerManager.Instance.ChooseMainBattleship(PlayerManager.Instance.FindBattleshipIndex(selected));
        var hud = Halvern.Templates.Hud.Make().AddToScene().Require<BattleHUD>();
        hud.RegisterBattleship(Fight.Ship);

        foreach (var icons in (Image[][])[hud.SkillButtons[2]._costIcons, hud.EnhanceButtons[0]._icons])
            Assert.Equal(icon, Assert.Single(icons, image => image.SceneObject.Active).Sprite!.Name);
    }

    /// <summary>The Nautilus, with a core that neither charges nor discharges by itself.</summary>
    private void OpenCore(int energy)
    {
        Open(new() { Ship = "Nautilus", Stones = 400 });
        Fight.Ship.Require<Nautilus>()._dischargeRate = -1;
        Fight.Ship.PowerStoneManagement.Enabled = false;
        // Set last, because Open has already let two seconds pass in which the core could change.
        Fight.Stones = energy;
    }
}
