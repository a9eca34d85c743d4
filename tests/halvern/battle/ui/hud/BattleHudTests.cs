/*
 * Tests the battle HUD as a player meets it: presses, clicks, keys and lost focus go in, and
 * stones, game speed, colours, texts and positions are checked. Each test opens its own battle
 * through the base class, which supplies Hud and Fight, and plays time so that widgets can arrive
 * or finish moving. The platform is replaced by one whose graphics the tests can watch and whose
 * sound output accepts the mixer without playing anything. Two tests guard the whole HUD, one
 * against allocations and one against texts too wide for their place.
 */
using System;
using System.Globalization;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.Battle.UI;
using Xunit;
using static Halvern.Battle.UI.BattleHUDButtonType;

namespace Tests;

public sealed class BattleHudTests : HudTest
{
    /// <summary>
    /// Field initializers run before the base constructor, so this is set even if Platform is read
    /// there.
    /// </summary>
    private readonly HeadlessGraphics _graphics = new();

    /// <summary>
    /// Taken from the enum, so a new language is tested without a change here.
    /// </summary>
    public static TheoryData<Language> Languages => [.. Enum.GetValues<Language>()];

    protected override Platform Platform => base.Platform with { Graphics = _graphics, Sound = new Speaker() };

    [Fact]
    public void Of_one_frames_presses_only_the_first_of_the_smallest_type_counts()
    {
        Open(new() { Stones = 1000 });
        // The enhancement is pressed first but gives way to the skills. The 100 stones spent are
        // the price of one skill; the enhancement costs 60 and would have left 940.
        Hud.PressButton(Enhance, 0);
        Hud.PressButton(Skill, 1);
        Hud.PressButton(Skill, 0);
        Fight.Play(0.2f);
        Assert.Equal(900, Fight.Stones);

        Hud.PressButton(Enhance, 0);
        // Switching input off also drops the press that is still waiting, and a press made while
        // it is off does nothing.
        Hud.EnableInput = false;
        Fight.Press(Enhance, 0);
        Assert.Equal(900, Fight.Stones);
    }

    [Fact]
    public void Only_buttons_take_clicks_from_the_joystick()
    {
        Open(new() { Stones = 1000, ShowsConsole = false, Enemies = ["Cre_Destroyer"] });
        Component[] buttons = [.. Hud.EnhanceButtons, .. Hud.SkillButtons, Hud._turretManagementButton, .. Hud._menuButtonGroup.SceneObject.FindAll<Control>()];
        // The console is still hidden, so a touch where a button will be reaches the joystick.
        // This proves that the points are good ones before the opposite is checked.
        Assert.All(buttons, button => Assert.True(Steers(Mouse.CenterOf(button)), "It isn't shown yet."));

        Fight.ShowConsole();
        // Brings up the countdown, so that it too is on screen when the displays are probed.
        Fight.LimitTime(60);
        Fight.Play(2);
        Vector2[] displays = [new(960, 985), new(1480, 894), new(1000, 52), new(100, 435), new(100, 410), new(1522, 130)];
        // Buttons keep their touches from the joystick even with input off, or a tap on a disabled
        // button would steer the ship.
        foreach (var isOn in (bool[])[true, false])
        {
            Hud.EnableInput = isOn;
            Assert.All(buttons, button => Assert.False(Steers(Mouse.CenterOf(button))));
            Assert.All(displays, point => Assert.True(Steers(point)));
        }

        // The loop ended with input off, so this click must not change the speed.
        Fight.Click(Hud._menuButtonGroup.SceneObject.FindBelow<Toggle>()!);
        Assert.Equal(1, Clock.Scale);

        // Reads the joystick while the pointer is down, then lets go so that the next probe starts
        // from rest.
        bool Steers(Vector2 point)
        {
            Fight.Do(new(InputKind.PointerDown, point));
            var steers = Hud._battleshipController.Direction != Vector2.Zero;
            Fight.LetGo();
            return steers;
        }
    }

    [Fact]
    public void Every_button_sounds_and_looks_held_at_once_also_in_a_pause()
    {
        Open(new() { Ship = "Nautilus", Stones = 400 });
        TimeHelper.Instance.Pause();
        // The stage stays out of it: no window opens over the next button, and nothing else sounds.
        Fight.Stage.Enabled = false;
        var controls = Hud.SceneObject.FindAll<Control>();
        Assert.Equal(9, controls.Count);
        foreach (var control in controls)
        {
            // No time is played between the press and the checks, so a held look that fades in
            // would fail.
            Fight.Do(new(InputKind.PointerDown, Mouse.CenterOf(control)));
            Assert.True(control.IsHeld, $"{control.SceneObject.Parent} isn't held.");
            Assert.All(control.SceneObject.FindAll<ShownWhileHeld>(), look => Assert.Equal(1, look.Require<Group>().Alpha));

            // Counted between press and release, so the one new voice belongs to the release.
            var voices = Sounds.VoicesTaken;
            Fight.Do(new(InputKind.PointerUp, Mouse.CenterOf(control)));
            Assert.Equal(voices + 1, Sounds.VoicesTaken);
        }
    }

    [Fact]
    public void The_buttons_stand_where_the_tutorial_cuts_its_gaps()
    {
        Open(new());
        Assert.Equal(new Rect(1710, 236, 162, 156), AreaOf(Hud._turretManagementButton));
        Assert.Equal(new Rect(48, 460, 216, 112), AreaOf(Hud.EnhanceButtons[0]));
        Assert.Equal(new Rect(1360, 66, 140, 140), AreaOf(Hud.SkillButtons[0]));
        Assert.Equal(new Rect(862, 945, 196, 78), AreaOf(Hud._powerStone));
        // The icon is also looked up by its path in the scene, so renaming either object breaks
        // that lookup.
        Assert.Same(Hud._powerStone._icon.SceneObject, Scenes.FindNamed("PowerStoneIndicator/Icon"));

        // Turns the middle and the size into a corner: a middle of (1791, 314) and a size of 162
        // by 156 give (1710, 236).
        static Rect AreaOf(Component widget)
        {
            var (middle, size) = (Mouse.CenterOf(widget), widget.SceneObject.Rectangle.Size);
            return new(middle.X - size.X / 2, middle.Y - size.Y / 2, size.X, size.Y);
        }
    }

    [Fact]
    public void The_menu_doubles_the_speed_and_pauses_as_does_a_lost_focus()
    {
        Open(new() { ShowsConsole = false });
        // As long as the menu isn't shown, losing the focus doesn't pause the battle.
        LoseFocus();
        Assert.False(TimeHelper.Instance.IsPaused);

        Hud.ShowMenuButton();
        Fight.Play(1.1f);
        Fight.Click(Hud._menuButtonGroup.SceneObject.FindBelow<Toggle>()!);
        Assert.Equal(2, Clock.Scale);

        // Each way of pausing has to end with the window open, and closing it has to bring back
        // the doubled speed, not the normal one.
        foreach (var pause in (Action[])[PressMenu, LoseFocus, ResumeAndLeave])
        {
            pause();
            Assert.True(Fight.Stage._pauseWindow.SceneObject.Active);
            Fight.Play(1.5f);
            Fight.PressKey(Key.Back);
            Fight.PlayUntil(() => Clock.Scale == 2, limit: 2);
        }
        Fight.Click(Hud._menuButtonGroup.SceneObject.FindBelow<Toggle>()!);
        Assert.Equal(1, Clock.Scale);

        void PressMenu() => Fight.Click(Hud._menuButtonGroup.SceneObject.FindBelow<Button>()!);

        void LoseFocus()
        {
            Fight.HasFocus = false;
            Fight.Play();
            Fight.HasFocus = true;
            Fight.Play();
        }

        // The window still closes when the player leaves and, sooner or later, comes back.
        void ResumeAndLeave()
        {
            PressMenu();
            Fight.Play(1.5f);
            Fight.PressKey(Key.Back);
            LoseFocus();
            Fight.Play(1);
        }
    }

    [Fact]
    public void A_hud_that_is_switched_off_while_it_gets_its_battleship_opens_as_any_other()
    {
        Open(new() { ShowsConsole = false });
        var (ship, late) = (Fight.Ship, Halvern.Templates.Hud.Make().AddToScene());
        // The guide's place depends on the ship, so asking for it before one is registered throws.
        Assert.Throws<InvalidOperationException>(late.Require<BattleHUD>().ShowPowerStoneRangeGuide);
        Fight.Play();
        // The HUD gets its ship and the 70 stones while it is inactive. Once switched on it must
        // catch up by itself, and its button for 60 must react.
        late.Active = false;
        late.Require<BattleHUD>().RegisterBattleship(ship);
        Fight.Stones = 70;
        late.Active = true;
        late.Require<BattleHUD>().EnableInput = true;
        late.Require<BattleHUD>().ShowEnhanceButtons();
        Fight.Play(2);

        var button = late.Require<BattleHUD>().EnhanceButtons[0];
        Assert.True(button._button.Reacts);
        Assert.Equal((1, "60"), (button._enable.Alpha, button._cost.Value));
    }

    [Fact]
    public void The_range_guides_glide_to_where_stones_are_picked_up()
    {
        Open(new() { Stones = 50 });
        var before = Fight.Ship.EnhanceManagement.PowerStoneSensorRange;
        // Pixels per world unit: half the screen's height of 1080 divided by half the height that
        // the camera sees.
        var scale = 540 / Camera.Main!.HalfHeight;
        Assert.Equal(before * scale, Hud._powerStoneRangeGuideRight.SceneObject.Rectangle.X, 0.5f);

        Fight.Press(Enhance, 2);
        // Right after the purchase the guide has covered less than 10 of the 40 units, so it
        // glides and doesn't jump. The left guide mirrors the right one.
        Assert.InRange(Hud._powerStoneRangeGuideRight.SceneObject.Rectangle.X, before * scale, (before + 10) * scale);
        Fight.Play(1.5f);
        Assert.Equal(-(before + 40) * scale, Hud._powerStoneRangeGuideLeft.SceneObject.Rectangle.X, 0.5f);
    }

    [Fact]
    public void The_booster_gauge_runs_down_with_the_booster()
    {
        Open(new() { Stones = 60 });
        Fight.Press(Skill, 2);
        Fight.Play(2.5f);
        Assert.True(IsSeen(Hud._boosterGague));
        // Half is left after 2.5 seconds, so the booster lasts about 5; the gauge is gone at 5.1.
        Assert.Equal(0.5f, Hud._boosterGague.Fill, 0.02f);
        Fight.Play(2.6f);
        Assert.False(IsSeen(Hud._boosterGague));
    }

    [Fact]
    public void Stones_are_grouped_as_the_player_is_used_to()
    {
        Open(new());
        var culture = Application.PlayerCulture;
        // The culture has to be in place before the stones change, as the text is written then. It
        // is put back before the assertion, so a failed check doesn't pass it on to other tests.
        Application.PlayerCulture = new CultureInfo("") { NumberFormat = { NumberGroupSeparator = "." } };
        Fight.Stones = 1234567;
        Application.PlayerCulture = culture;
        Assert.Equal("1.234.567", Hud._powerStone._value.Value);
    }

    [Fact]
    public void The_core_bar_warns_with_the_alarm_and_is_grey_under_a_status_effect()
    {
        Open(new() { Ship = "Nautilus" });
        var (bar, max) = (Hud._coreEnergyBar, Fight.Ship.Require<Stat>().MaxCoreEnergy.Current);
        Assert.False(IsSeen(Hud._powerStone._value));

        // The bar changes colour somewhere between 0.35 and 0.3 of the maximum. Truncating to
        // whole stones costs a little width, which the tolerance allows for.
        Fight.Stones = (int)(max * 0.35f);
        Assert.Equal((Palette.Core, $"/ {max:0}"), (bar._valueBar.Color, bar._maxValue.Value));
        Assert.Equal(283 * 0.35f, bar._valueBar.SceneObject.Rectangle.Width, 1.5f);
        Fight.Stones = (int)(max * 0.3f);
        Assert.Equal((Palette.Danger, Nautilus.DischargeState.Warning), (bar._valueBar.Color, Fight.Ship.Require<Nautilus>().State));

        Stun();
        // A change of the amount during the stun must keep the bar grey, even though the amount is
        // in the warning range. Ending the stun brings the warning colour back without another
        // change.
        Fight.Stones--;
        Assert.Equal(Palette.Faint, bar._valueBar.Color);
        Fight.Ship.Skillsystem.StopStun();
        Assert.Equal(Palette.Danger, bar._valueBar.Color);
    }

    [Fact]
    public void The_countdown_follows_its_timer_down_to_zero_and_takes_another_only_after_a_restart()
    {
        Open(new());
        var countdown = Fight.LimitTime(2);
        Assert.Equal("00:02.00", countdown._time.Value);
        Assert.Throws<ArgumentOutOfRangeException>(() => countdown.Show(-1, default));
        // The countdown already has a timer and refuses another until ReStart.
        Assert.Throws<ArgumentException>(() => countdown.Show(1, default));

        // The countdown ignores this longer limit: a second later it shows about one second, not
        // 89.
        Fight.LimitTime(90);
        Fight.Play(1);
        Assert.Matches(@"^00:0(1\.0|0\.9)\d$", countdown._time.Value);
        Fight.Play(2);
        Assert.Equal("00:00.00", countdown._time.Value);

        countdown.ReStart();
        // 3725.5 seconds are 1 hour, 2 minutes and 5.5 seconds; the hour is dropped from the text.
        Assert.Equal("02:05.50", Fight.LimitTime(3725.5f)._time.Value);
    }

    [Fact]
    public void Nothing_is_allocated_while_nothing_is_bought()
    {
        Open(new() { Enemies = ["Fle_Destroyer"] });
        var enemy = Fight.Park("Fle_Destroyer", new(2000, 0));
        var (hull, skills) = (enemy.Require<Health>(), enemy.Require<SkillSystem>());
        Fight.Ship.Require<BattleshipSkillManagement>().Slots[0].Data.CoolTimeRateModifier = 0.85f;
        Fight.LimitTime(90);
        // The first point lies on the turret management button, the second beside it, so moving
        // between them lights the button and darkens it again.
        var (above, beside) = (new InputEvent(InputKind.PointerMove, new(1790, 310)), new InputEvent(InputKind.PointerMove, new(900, 300)));
        _graphics.IsWatched = true;

        // Pictures load and meshes grow when they are first seen.
        Round();
        Round();
        Assert.Equal(0, Round());

        // Buttons light up and go dark, a skill cools down, bars, blips and the shield's arc come and go.
        long Round()
        {
            // The purchase comes before the first reading and isn't counted, but the cooldown that
            // it starts is.
            Fight.Stones = 100;
            Fight.Press(Skill, 0);
            Fight.Play(2);
            var before = GC.GetAllocatedBytesForCurrentThread();
            Fight.Stones = 1234;
            Fight.Do(above);
            Fight.Stage.HitPointIndicator.ShowShieldGauge();
            Fight.Stage.Radar.AddUnit(enemy, RadarUnitType.Middle);
            hull.ApplyDamage(1);
            skills.OnSkillCastStart.Route(new(skills, 0.5f));
            Fight.Play(1);
            // Too few stones for what 1234 could buy, so the buttons change their look within the
            // measured time.
            Fight.Stones = 5;
            Fight.Do(beside);
            Fight.Stage.HitPointIndicator.HitPointValue -= 0.1f;
            Fight.Stage.HitPointIndicator.HideShieldGauge();
            // Takes back what the round added, so that the next one does the same work.
            Fight.Stage.Radar.RemoveAllUnits();
            Fight.Play(3);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }

    [Theory]
    [MemberData(nameof(Languages))]
    public void Every_text_has_its_place_on_every_ship(Language language)
    {
        // Set before Open, so that the HUD is built in this language.
        Options.Instance.Language = language;
        foreach (var ship in (string[])["Standard", "Dreadnought", "Nautilus"])
        {
            Open(new() { Ship = ship, Tier = 6, GearLevel = 99, Enemies = ["Cre_Interceptor"] });
            // Shown by hand, as no booster runs here and the text check on widths skips inactive
            // objects.
            Hud._boosterGagueBackground.SceneObject.Active = true;
            Check($"{ship} at the start");
            foreach (var slot in Fight.Ship.EnhanceManagement.Slots)
                slot.Count = slot.MaxCount;
            // The Nautilus is filled to its maximum of core energy; the other ships get a long
            // number to test the width.
            Fight.Stones = ship == "Nautilus" ? (int)Fight.Ship.Require<Stat>().MaxCoreEnergy.Current : 99999;
            Check($"{ship} with everything");
        }

        var panel = Hud.SceneObject.FindBelow<BossInformationWindow>()!;
        // Registering the ship as a boss opens the panel, whose name is then replaced by those of
        // the real bosses in turn.
        HitPointBarManager.Instance.RegisterTarget(Fight.Ship, "", HitPointBarManager.TargetType.Boss, 90, default);
        Fight.Play(1);
        foreach (var boss in (string[])["Cre_YoungMatriarch", "Cre_ReefMatriarch", "Cre_GrownMatriarch", "Cre_ElderMatriarch", "Fle_PrismHerald", "Fle_PrismTyrant"])
        {
            panel._name.Value = StringTable.GetText("Enemy_" + boss);
            Check(boss);
        }

        void Check(string where)
        {
            Fight.Play();
            // Shows that the language has reached the buttons: Hangul syllables start at U+AC00,
            // Latin letters lie far below 0x1000. Another language with a script above that limit
            // would need a different check.
            Assert.Equal(language == Language.Korean, Hud.SkillButtons[2]._name.Value[0] > 0x1000);
            Layout.AssertTextsFit(Hud.SceneObject, where);
            // Texts that shrink to fit are left out, since their preferred width may exceed their
            // place.
            Assert.All(
                Hud.SceneObject.FindAll<Text>(onlyActive: true).Where(text => text.Find<ShrinksToFit>() is null),
                text => Assert.True(text.PreferredWidth <= text.SceneObject.Rectangle.Width + 0.5f, $"{where}: '{text.Value}' is too wide."));
        }
    }

    /// <summary>
    /// Reports success without drawing on the mixer, so the sounds can be counted on a machine
    /// without a speaker.
    /// </summary>
    private sealed class Speaker : ISoundOutput
    {
        public bool Open(VoiceMixer mixer) => true;
    }
}
