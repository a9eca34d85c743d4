/*
 * Plays the tutorial stage from its first line to the lobby through simulated input, and checks
 * the lines shown, the player's progress and the highlights. Start prepares clock and chance,
 * loads the scene and then makes a Pupil; tests steer it with LearnUntil, to a line or a
 * condition, and with Finish, to the end. What a test puts into Meanwhile runs alongside that, as
 * stray input or as a check. The highlight's pulse is tested on an effect of its own, without a
 * Pupil.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle.Effects;
using Xunit;
using static Halvern.Battle.StageControllers.TutorialStageController;

namespace Tests;

public sealed class TutorialTests(ServerFixture fixture) : LobbyTest(fixture)
{
    /// <summary>
    /// Read from the string table, so a new Tutorial_ key is expected by the tests as soon as it
    /// exists. The keys come in the table's own order, which the first test compares too.
    /// </summary>
    private static IEnumerable<string> Script => OperatingStringTable.Instance.GetOperatingData("James")!.Keys.Where(key => key.StartsWith("Tutorial_"));

    /// <summary>
    /// The third case leaves the battle running for six seconds before the pupil goes on, where the
    /// others go on at once.
    /// </summary>
    [Theory]
    [InlineData(1, 0)]
    [InlineData(2, 0)]
    [InlineData(3, 6)]
    public void Clicks_alone_lead_through_every_lesson_into_the_lobby(int seed, float secondsToClickTheStone)
    {
        var pupil = Start(seed);
        var (battle, tutorial) = (pupil.Battle, pupil.Tutorial);
        // Stops as the invisible button appears: its highlight has to lie within the width of the
        // battle area, and no stone may have been credited yet.
        pupil.LearnUntil(() => tutorial._invisibleButton.SceneObject.Active);
        Assert.InRange(tutorial._effect.Transform.Position.X, Framing.BattleArea.Left, Framing.BattleArea.Right);
        Assert.Equal(0, battle.Stones);
        battle.Play(secondsToClickTheStone);
        pupil.Finish();

        // Compares whole sequences, so a line that is skipped, repeated or out of order fails.
        Assert.Equal(Script, pupil.Lines);
        SignIn();
        Assert.Equal((true, 1), (Player.TutorialComplete, Clock.Scale));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Whoever_clicks_at_random_between_the_right_clicks_gets_through(int seed)
    {
        var pupil = Start(seed);
        var (battle, dice) = (pupil.Battle, new Dice(seed));
        var turretButton = Mouse.CenterOf(battle.Stage.HUD._turretManagementButton);
        pupil.Meanwhile = () =>
        {
            // The last fade takes no clicks, but the lobby behind it does.
            if (pupil.Lines.Contains("Tutorial_Finish") || battle.Hull.IsDead)
                return;
            // About one press in ten aims at the turret button and the rest land anywhere. Four in
            // five are released where they began, the others at a new point, which makes a drag.
            // The draws follow the seed, so adding or moving one changes the input of the whole
            // run.
            var from = dice.Value < 0.1f ? turretButton : Anywhere();
            battle.Do(new(InputKind.PointerDown, from));
            battle.Play(dice.Between(0, 0.2f));
            battle.Do(new(InputKind.PointerUp, dice.Value < 0.2f ? Anywhere() : from));
            battle.PressKey(dice.Value < 0.5f ? Key.Enter : Key.Back);
        };
        pupil.Finish();
        // A sunk ship leads back to the lobby as well, so getting there proves little; the last
        // line must have been shown.
        Assert.Contains("Tutorial_Finish", pupil.Lines);

        Vector2 Anywhere() => new Vector2(dice.Value, dice.Value) * Camera.ViewSize;
    }

    [Fact]
    public void The_options_replay_it_with_any_ship_selected_and_nothing_changes()
    {
        Server.TutorialComplete();
        Player.SetUnlockFlag("Battleship_Nautilus");
        Player.ChooseMainBattleship(Player.FindBattleshipIndex("Nautilus"));
        Open();
        // Taken after the unlock and the choice of ship, so that a difference at the end can only
        // come from the replay.
        var progress = Progress();
        Lobby.OnClickOption();
        Settle();
        Click(Lobby._optionWindow._tutorialButton);
        // Made directly and not by Start, because here the click on the option button loads the
        // tutorial.
        var pupil = new Pupil();
        Assert.Equal("Standard", pupil.Battle.Ship.Data.UniqueId);
        pupil.Finish();
        Assert.Equal(progress, Progress());
    }

    /// <summary>
    /// Ends the battle from outside at different lines, by the loss of the ship or by the death of
    /// its enemies. Either way the lobby must follow within the limit, with the tutorial marked as
    /// complete.
    /// </summary>
    [Theory]
    [InlineData("Tutorial_Resource_Collect", true)]
    [InlineData("Tutorial_Enhance_Levelup", true)]
    [InlineData("Tutorial_Enhance_Levelup", false)]
    [InlineData("Tutorial_Finish", true)]
    public void An_end_out_of_turn_stops_the_script_and_counts_as_complete(string line, bool sinks)
    {
        var pupil = Start();
        pupil.LearnUntil(line);
        if (sinks)
            pupil.Battle.Hull.ApplyDamage(float.MaxValue);
        else
            pupil.Battle.KillAll();
        pupil.Battle.PlayUntil(() => Scenes.Current.Name == "Lobby(New)", limit: 10);
        Assert.True(Player.TutorialComplete);
    }

    [Fact]
    public void No_hull_line_late_window_or_fourth_purchase_holds_the_script_up()
    {
        var pupil = Start();
        var (battle, tutorial) = (pupil.Battle, pupil.Tutorial);
        pupil.LearnUntil("Tutorial_Resource_Collect");
        battle.Play();
        battle.Hull.ApplyDamage(battle.Hull.MaxHitPoint / 4);

        var turretButton = Mouse.CenterOf(battle.Stage.HUD._turretManagementButton);
        battle.Do(new(InputKind.PointerDown, turretButton));
        // The stones arrive while the pointer is still down, so the click on the turret button
        // completes only once they are there. The script has to notice both and show Info01.
        battle.Stones = 1000;
        battle.Do(new(InputKind.PointerUp, turretButton));
        battle.Play(2.5f);
        Assert.Equal(StringTable.GetText("Tutorial_Enhance_Info01"), tutorial._operatingSystem._string.Value);

        pupil.LearnUntil("Tutorial_Enhance_Info03");
        // One purchase more than the lesson needs: the count passes three, and a script that
        // waited for exactly three would hang in the next LearnUntil.
        battle.Click(battle.Stage.HUD.EnhanceButtons[0]);
        Assert.True(battle.Ship.EnhanceManagement.Slots[0].Count > 3);

        pupil.LearnUntil("Tutorial_Enhance_Levelup");
        battle.Click(turretButton);
        battle.Play(15);
        pupil.Finish();
        Assert.Contains("Tutorial_Skill_Ready", pupil.Lines);
    }

    [Fact]
    public void Every_line_fits_beside_the_portrait_in_every_language()
    {
        var pupil = Start();
        pupil.LearnUntil("Tutorial_Start");
        // The tutorial's own text component does the measuring, so its real font and width decide
        // how the lines wrap.
        var text = pupil.Tutorial._operatingSystem._string;
        Assert.All(Enum.GetValues<Language>(), language =>
        {
            // Set before the reload, since GetText below reads from the table that is loaded then.
            Options.Instance.Language = language;
            StringTable.Instance.Unload();
            StringTable.Instance.Load("");
            foreach (var line in Script)
            {
                text.Value = StringTable.GetText(line);
                Assert.True(text.PreferredHeight <= text.SceneObject.Rectangle.Height, text.Value);
            }
        });
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_highlight_pulses_between_its_sizes_in_a_pause_too(bool isReverse)
    {
        var (image, effect) = (new Image(Color.White), new TutorialEffect { _ignoreTimeScale = true, _sizeRate = 28 });
        new SceneObject("Highlight", Place.Center(200, 200), image, effect).AddToScene();
        // Time stands still from here on, so only _ignoreTimeScale lets the effect move.
        Clock.Scale = 0;
        effect.Play(Vector3.Zero, new(304, 132), isReverse);
        Assert.Equal(isReverse ? Palette.Stone : Color.White, image.Color);
        // At a rate of 28 a second, half a second covers the 14 between the margins 16 and 30.
        // Each Settle therefore ends at the opposite size: 334, 320 and 334 wide for a target of
        // 304.
        foreach (var margins in new[] { 30, 16, 30 })
        {
            Settle(0.5f);
            Assert.Equal(304 + margins, effect.SceneObject.Rectangle.Width, 2f);
            Assert.Equal(132 + margins, effect.SceneObject.Rectangle.Height, 2f);
        }
    }

    [Fact]
    public void Every_highlight_stays_on_the_screen_with_its_arrows()
    {
        var pupil = Start();
        TutorialEffect[] highlights = [pupil.Tutorial._effect, pupil.Tutorial._effect1];
        // Pins the pulse at its largest size, so that each check meets the worst case instead of
        // whatever size the moment gives.
        foreach (var highlight in highlights)
            highlight._minSize = highlight._maxSize;
        pupil.Meanwhile = () =>
        {
            foreach (var highlight in highlights.Where(highlight => highlight.IsPlaying))
                Assert.All(highlight._guideImages.Prepend(highlight.Require<Image>()), part => AssertOnScreen(part.SceneObject.Rectangle));
        };
        pupil.LearnUntil("Tutorial_Finish");

        static void AssertOnScreen(Rectangle part)
        {
            var corners = new Vector3[4];
            part.GetWorldCorners(corners);
            Assert.All(corners, corner => Assert.True(Camera.View.Contains(corner.AsVector2()), $"{part.SceneObject.Name} at {corner}"));
        }
    }

    private static Pupil Start(int seed = 1)
    {
        // The places of a wave are drawn by the clock.
        Tick(seed);
        // Seeded before the load, so that what the scene draws while it starts follows the seed as
        // well.
        Chance.Seed = seed;
        SceneChanger.Load(SceneType.Tutorial);
        return new();
    }
}
