/*
 * Puts the battle's windows on screen in each language and checks that their texts are found and
 * fit their places. The theory reloads the string table, then walks through turret windows,
 * dialogs, results and stories. Each step lets the animations finish with Hurry before Check
 * measures the texts. Check looks at active texts, so a window with alternative texts has to be
 * switched and checked again.
 */
using System;
using System.Linq;
using Engine;
using Halvern;
using Halvern.Battle.UI;
using Halvern.Templates;
using Xunit;

namespace Tests;

public sealed class BattleWindowTextTests(ServerFixture fixture) : BattleWindowTest(fixture)
{
    public static TheoryData<Language> Languages => [.. Enum.GetValues<Language>()];

    [Theory]
    [MemberData(nameof(Languages))]
    public void Every_text_has_its_place_in_every_language(Language language)
    {
        // The language is set before the table is reloaded, and both come before a window is made,
        // so that the windows take their texts from the new table.
        Options.Instance.Language = language;
        StringTable.Instance.Unload();
        StringTable.Instance.Load("");

        for (var ship = 0; ship < Player.Battleships.Length; ship++)
            CheckTurrets(new(stones: 500, ship, tier: 6, turretLevel: 10));
        CheckDialogs();
        CheckResults();
        CheckStories();
        Assert.True(BossAlerts.Make().Require<BossAlert>()._warningText.Length >= 2);
    }

    private static void CheckTurrets(Dock dock)
    {
        dock.Open();
        Hurry();
        // A click on a card changes the panel's rows, so the window is measured again for each
        // turret.
        foreach (var card in dock.Cards)
        {
            Mouse.Click(card);
            Hurry();
            Check(dock.Window);
            Assert.InRange(dock.Window.SceneObject.FindAll<AttributeLine>(onlyActive: true).Count, 4, 8);
        }
        (dock.Window._resumeButtonStartText.Active, dock.Window._resumeButtonResumeText.Active) = (false, true);
        // The start text and the resume text take turns, and the swap above brings the second one
        // under the check.
        Check(dock.Window);
        dock.Window.SceneObject.Destroy();
    }

    private static void CheckDialogs()
    {
        var restart = MakeRestart(isSurvival: true);
        var pause = OpenPause(restart);
        pause.OnClickRestart();
        Hurry();
        Check(pause);
        Check(restart);
    }

    private static void CheckResults()
    {
        var (won, lost, late, survived) = (MakeResult(), MakeResult(), MakeResult(), MakeSurvivalResult(bestTime: 0));
        // Success, time-over and the state that Init leaves are shown side by side, which is why
        // lost gets no call of its own.
        won.SetSuccess(1000, 3600, null);
        late.SetFail(isTimeOver: true);
        foreach (var window in new[] { won, lost, late })
            window.Show(isShowReiview: false, null);
        survived.Set(36000, 1234, 360000, []);
        survived.Show();
        // 90 frames of 0.25 seconds give 22.5 seconds for the results to play out. The long hit
        // points are written after that, so that the animation cannot replace them.
        Hurry(frames: 90);
        (won._hitPoint.Value, won._maxHitPoint.Value) = ("88,888", "88,888");
        foreach (var window in new ResultWindow[] { won, lost, late, survived })
            Check(window);
    }

    private static void CheckStories()
    {
        foreach (var chapter in Enumerable.Range(1, 3))
        {
            var screen = StoryScreens.Make().AddToScene().Require<StoryScreen>();
            screen.Show(chapter);
            // The story hides while number and title are measured, and then they change places.
            // The skip button joins the story's turn.
            screen._chapterStoryText.SceneObject.Active = false;
            Check(screen);
            screen._chapterStoryText.SceneObject.Active = screen._skipButton.Active = true;
            screen._chapterNumberText.SceneObject.Active = screen._chapterTitleText.SceneObject.Active = false;
            Check(screen);
        }
    }

    /// <summary>
    /// 20 frames of 0.25 seconds pass 5 seconds in few steps.
    /// </summary>
    private static void Hurry(int frames = 20) => Tick(frames, 0.25);

    private static void Check(Component window)
    {
        Layout.AssertTextsFit(window.SceneObject, window.SceneObject.Name);
        foreach (var text in window.SceneObject.FindAll<Text>(onlyActive: true).Where(text => text.Value != "" && text.SceneObject.Rectangle.Width > 0))
        {
            var room = text.SceneObject.Rectangle;
            Assert.DoesNotContain("STRING_NOT_FOUND", text.Value);
            // A wrapping text keeps its width and grows downwards, so its height is measured;
            // another grows sideways. Half a unit of extra width is allowed: 100.5 fits into 100.
            Assert.True(text.Wraps ? text.PreferredHeight <= room.Height : text.PreferredWidth <= room.Width + 0.5f, $"'{text.Value}' needs more room.");
        }
    }
}
