/*
 * Checks the tables that hold texts: strings, dialogues and the lines of operators. Names and
 * texts of dialogues are ids that are looked up in StringTable, so that table is loaded first. A
 * last test covers records that refuse negative numbers.
 */
using System;
using System.Linq;
using Engine;
using Halvern;
using Xunit;

namespace Tests;

public sealed class SpokenTableTests : TableTest
{
    /// <summary>
    /// The two characters \n in a cell become a line break. Spanish has no column here, so a marker
    /// with the id appears. An unknown language or a number falls back to English.
    /// </summary>
    [Theory]
    [InlineData("Korean", "하나\n둘")]
    [InlineData("Spanish", "STRING_EMPTY(A)")]
    [InlineData("French", "one")]
    [InlineData("2", "one")]
    public void Texts_come_in_the_language_of_the_options(string stored, string expected)
    {
        Settings.Set("Options.Language", stored);
        Load(StringTable.Instance, "UniqueID|Korean|English|Portuguese", "A|하나\\n둘|one|um");

        Assert.Equal(expected, StringTable.GetText("A"));
        Assert.Equal("STRING_NOT_FOUND(B)", StringTable.GetText("B"));
        Assert.Throws<ArgumentNullException>(() => StringTable.GetText(null!));
    }

    [Fact]
    public void A_picked_language_stays()
    {
        Options.Instance.Language = Language.Portuguese;
        Assert.Equal(Language.Portuguese, Options.Instance.Language);
    }

    [Fact]
    public void Lines_without_an_id_go_on_with_the_dialogue_above()
    {
        Load(StringTable.Instance, "UniqueID|English", "hello|Hello.", "James|James");
        // A blank id continues the dialogue above. The last row names A again after B, and its
        // line is added to A as the third.
        var dialogues = Load(DialogueTable.Instance, "UniqueID|Name|Text|SoundPlayPosition", "A|James|hello|Rear", "||hello|", "B||x|", "A||x|");

        var lines = dialogues.GetDialogueData("A")!.Records;
        // A blank name stays blank, while an unknown text id gives the marker.
        Assert.Equal([("James", "Hello."), ("", "Hello."), ("", "STRING_NOT_FOUND(x)")], lines.Select(line => (line.Name, line.Text)));
        Assert.Equal(DialogueRecord.SoundPlayPosition.Rear, lines[0]._soundPlayPosition);
        Assert.Null(dialogues.GetDialogueData("C"));
    }

    [Fact]
    public void An_operator_may_have_several_lines_for_one_situation()
    {
        var operators = Load(OperatingStringTable.Instance, "Situation|OperatorName|OperString|Voice", "low|James|a|", "low|Marion|b|", "low|James|c|clip");

        // Lines are grouped by operator and then by situation, in the order of the rows.
        Assert.Equal(["", "clip"], operators.GetOperatingData("James")!["low"].Select(line => line.Voice));
        Assert.Null(operators.GetOperatingData("Fred"));
    }

    [Fact]
    public void Records_refuse_negative_numbers()
    {
        var survival = new SurvivalInfo { BestTime = 12 };

        Assert.Throws<ArgumentOutOfRangeException>(() => survival.BestTime = -0.5f);
        Assert.Throws<ArgumentOutOfRangeException>(() => new Statistics { SkillUseCount = -1 });
        // The refused -0.5 must leave the old time in place.
        Assert.Equal((12, true), (survival.BestTime, survival.IsValid));
    }
}
