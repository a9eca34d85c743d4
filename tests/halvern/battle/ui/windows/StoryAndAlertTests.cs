/*
 * Checks the timing of the story screen and of the boss alert by stepping the clock and looking in
 * between. Show of the story returns a result whose HasValue turns true when the story is over,
 * while the alert reports its end through a callback. Both are also probed with Interface.FindAt,
 * which tells what would receive a click at a point.
 */
using System.Linq;
using Engine;
using Halvern.Battle.UI;
using Halvern.Templates;
using Xunit;

namespace Tests;

public sealed class StoryAndAlertTests(ServerFixture fixture) : BattleWindowTest(fixture)
{
    [Fact]
    public void The_story_stays_as_long_as_its_voice_and_two_seconds_more()
    {
        var screen = StoryScreens.Make().AddToScene().Require<StoryScreen>();
        var (shown, voice) = (screen.Show(1), screen.Require<AudioSource>());
        // A second story asked for while the first one runs is over at once and leaves the first
        // alone.
        Assert.True(screen.Show(2).HasValue);
        Pass(6);
        Assert.False(voice.IsPlaying);
        Pass(1);
        Assert.True(voice.IsPlaying);

        // The voice began less than a second before this wait, so at its end the voice has been
        // silent for 0.5 to 1.5 seconds, still within the two that the text must stay.
        Pass(voice.Clip!.Seconds + 0.5f);
        Assert.Equal(1, screen._chapterStoryText.Alpha);
        Pass(4.5f);
        Assert.True(shown.HasValue);
        Assert.Equal(0, screen._blackScreen.Alpha);
    }

    [Fact]
    public void Skip_appears_when_it_can_end_the_story()
    {
        var screen = StoryScreens.Make().AddToScene().Require<StoryScreen>();
        var (shown, skip) = (screen.Show(3), screen._skipButton.Require<Button>());
        Pass(7);
        // At seven seconds the black screen still takes the click in place of the button; 1.5
        // seconds later the button can be used.
        Assert.Same(screen._blackScreen.SceneObject, Interface.FindAt(Mouse.CenterOf(skip)));

        Pass(1.5f);
        Mouse.Click(skip);
        Mouse.Click(skip);
        Assert.False(screen.Require<AudioSource>().IsPlaying);
        Pass(3.3f);
        Assert.True(shown.HasValue);
    }

    [Fact]
    public void Every_chapter_with_a_story_has_its_voice()
    {
        var told = Player.StoryChapters().Concat(Player.ExtraChapters()).SelectMany(difficulty => difficulty.Value)
            .Select(chapter => chapter.Data!).Where(chapter => chapter.HasStoryScreen).ToArray();

        // Assert.All passes on an empty array, so this keeps the voice check from succeeding
        // without a chapter.
        Assert.NotEmpty(told);
        Assert.All(told, chapter => Assert.NotNull(Resources.Load<AudioClip>(StoryScreen.VoicePathOf(chapter.Index + 1))));
    }

    [Fact]
    public void Every_alert_plays_like_the_first_and_a_pause_holds_it()
    {
        var alert = BossAlerts.Make().AddToScene().Require<BossAlert>();
        // The same alert is shown twice, so whatever the first round leaves behind, such as added
        // arrows or faded letters, would fail the second.
        for (var boss = 0; boss < 2; boss++)
        {
            alert.SceneObject.Active = true;
            alert.Show(() => alert.SceneObject.Active = false);
            Clock.Scale = 0;
            Pass(5);
            Assert.Equal((6, 1), (alert._mask.Width, alert._maskImage.Alpha));
            Assert.Equal(10, alert._leftArrow.SceneObject.Parent!.Children.Count);
            Assert.Null(Interface.FindAt(Mouse.CenterOf(alert._maskImage)));

            Clock.Scale = 1;
            // These are frames, not seconds: after 75 the letters are full, after 225 the alert
            // still stands, and by 250 its callback has switched it off.
            Tick(75);
            Assert.All(alert._warningText, letter => Assert.Equal(1, letter.Alpha));
            Tick(150);
            Assert.True(alert.SceneObject.Active);
            Tick(25);
            Assert.False(alert.SceneObject.Active);
        }
    }
}
