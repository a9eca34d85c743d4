/*
 * Checks what the operator says in battle: in which order lines are heard, which ones replace
 * others, and whether texts fit their places in several languages. Start holds a battle in a long
 * count-down, so that no wave adds lines of its own. The tests then put messages in, by hand or
 * through damage and purchases, and Hear plays on and notes the text shown for each line. The
 * language has to be set before Start.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Halvern;
using Xunit;
using static Halvern.Battle.OperatingSystem;

namespace Tests;

public sealed class OperatorTests : BattleTest
{
    /// <summary>
    /// The greatest height that the panel may reach in the last test.
    /// </summary>
    private const float RoomBelowEnhancements = 300;

    [Fact]
    public void Lines_wait_by_their_kind_and_news_of_the_hull_or_a_purchase_replaces_its_like()
    {
        var battle = Start();
        var voice = battle.Mission._operatingSystem;
        // Six messages leave four lines. The wave goes before the hull, the hull before the lesson
        // and the lesson before the purchase, whatever the order they came in; "first" and "hull"
        // give way to later messages of their kind.
        voice.AddMessage(PriorityType.Tutorial, "lesson", "Operator_James_2");
        voice.AddMessage(PriorityType.Enhance_Optical, "first", "");
        voice.AddMessage(PriorityType.Durability, "hull", "");
        voice.AddMessage(PriorityType.Wave, "wave", "");
        voice.AddMessage(PriorityType.Durability, "worse hull", "");
        voice.AddMessage(PriorityType.Enhance_Optical, "second", "");
        Assert.Equal(["wave", "worse hull", "lesson", "second"], Hear(battle, lines: 4));
        Assert.False(voice._panel.Active);
    }

    [Fact]
    public void Only_the_highest_threshold_of_a_fall_is_remarked_on_and_no_death()
    {
        var battle = Start();
        // Before and after are shares of the hull. A fall from 1 to 0.35 passes 80, 60 and 40
        // percent, but the line for 80 alone is heard; a fall from 0.55 to 0.1 passes 40 and 20
        // and brings the one for 40.
        foreach (var (before, after, threshold) in new[] { (1, 0.35f, 80), (0.7f, 0.55f, 60), (0.55f, 0.1f, 40), (0.3f, 0.1f, 20) })
        {
            battle.Hull.Set(before * 1000, 1000);
            battle.Hull.ApplyDamage((before - after) * 1000);
            // A threshold may have several lines, so any of them is accepted.
            Assert.Contains(Hear(battle, lines: 1)[0], OperatingStringTable.Instance.GetOperatingData("James")![$"durability{threshold}"].Select(line => line.OperatingString));
            Assert.False(battle.Mission._operatingSystem._panel.Active);
        }

        // This fall passes all the thresholds, but it kills, so the panel has to stay closed.
        battle.Hull.Set(1000, 1000);
        battle.Hull.ApplyDamage(1000);
        battle.Play();
        Assert.False(battle.Mission._operatingSystem._panel.Active);
    }

    [Theory]
    [InlineData("Standard", Language.English)]
    [InlineData("Dreadnought", Language.Spanish)]
    [InlineData("Nautilus", Language.Korean)]
    [InlineData("Nautilus", Language.Portuguese)]
    public void Every_purchase_is_told_with_its_numbers_and_every_title_fits(string ship, Language language)
    {
        Options.Instance.Language = language;
        var battle = Start(ship);
        foreach (var slot in battle.Ship.EnhanceManagement.Slots)
        {
            // Raising the count makes the operator speak. The pattern refuses a brace left from an
            // unfilled placeholder and five digits in a row, and asks for "Max", as the slot is
            // now full.
            slot.Count = slot.MaxCount;
            Assert.Matches(@"^(?!.*(\{|\d{5})).*Max", Hear(battle, lines: 1)[0]);
        }

        var title = battle.Mission._stageTitle;
        foreach (var chapter in PlayerManager.Instance.StoryChapters().Concat(PlayerManager.Instance.ExtraChapters()))
        {
            foreach (var id in chapter.Value.SelectMany(info => info.Data!.MissionIds))
            {
                title.Value = $"{StringTable.GetText($"DifficultyType_{(DifficultyType)chapter.Key}")} / {MissionTable.Instance.GetMissionData(id)!.Title}";
                // Lets the new title take effect without any time passing.
                battle.Play(0);
                Assert.True(title.PreferredWidth <= title.SceneObject.Rectangle.Width, title.Value);
            }
        }
    }

    [Theory]
    [InlineData(Language.English)]
    [InlineData(Language.Spanish)]
    [InlineData(Language.Korean)]
    [InlineData(Language.Portuguese)]
    public void Every_line_fits_a_panel_that_stays_below_the_enhancements(Language language)
    {
        Options.Instance.Language = language;
        var battle = Start();
        var voice = battle.Mission._operatingSystem;
        voice._isStack = false;
        var lines = voice._operatorName.SelectMany(name => OperatingStringTable.Instance.GetOperatingData(name)!.Values).SelectMany(kin => kin);
        // Placeholders are filled before measuring, since the finished text is what has to fit.
        var texts = lines.Select(line => string.Format(Application.PlayerCulture, line.OperatingString, "Max", 1000, 100)).ToArray();
        var (text, name) = (voice._string, voice._name);
        // A single word that takes more than one line is too wide for the panel and would be
        // broken apart.
        Assert.All(texts.SelectMany(line => line.Split(' ')), word => Assert.True(text.LinesOf(word).Count <= 1, word));

        // The text with the most lines stands for all the others: where it fits, shorter ones do
        // too.
        var longest = texts.MaxBy(line => text.LinesOf(line).Count)!;
        foreach (var kind in Enum.GetValues<PriorityType>().Where(kind => kind != PriorityType.Tutorial))
        {
            voice.AddMessage(kind, longest, "");
            battle.Play(1);
            Assert.True(name.PreferredWidth <= name.SceneObject.Rectangle.Width, name.Value);
            // Latin letters lie below 0x1000 and Korean syllables far above it, so the first
            // character shows whether the name is in the chosen language.
            Assert.Equal(language == Language.Korean, name.Value[0] > 0x1000);
            // The panel has to hold the text's offset from its top plus the text's height, and
            // must not grow past the limit.
            Assert.InRange(voice._panel.Rectangle.Height, -text.SceneObject.Rectangle.Y + text.PreferredHeight, RoomBelowEnhancements);
        }
    }

    /// <summary>A mission that stays in its count-down, so that nothing else happens.</summary>
    private static Battle Start(string ship = "Standard")
    {
        var battle = Battle.Start(new() { Ship = ship, Mission = "Mission_1" });
        // The first image is repeated 100 times, which stretches the count-down beyond the length
        // of the tests.
        battle.Mission._startingCount._startingCountImgs = [.. Enumerable.Repeat(battle.Mission._startingCount._startingCountImgs[0], 100)];
        battle.SkipToTurrets();
        battle.InstallAndResume();
        return battle;
    }

    /// <summary>
    /// Each line gets 3.1 seconds and is read after 1.5 of them, well away from the change to the
    /// next one.
    /// </summary>
    private static List<string> Hear(Battle battle, int lines)
    {
        var heard = new List<string>();
        for (var i = 0; i < lines; i++)
        {
            battle.Play(1.5f);
            heard.Add(battle.Mission._operatingSystem._string.Value);
            battle.Play(1.6f);
        }
        return heard;
    }
}
