/*
 * Checks backups of the profile on their way out and back: GetBytes turns the profile into bytes,
 * and LoadFromBytes reads them, checks them and passes the result on to the server. Most of the
 * work is in refusals, where an exception must come before the profile changes. Faults are planted
 * at two depths, in the raw bytes and in the JSON text within them, which StringToBytes packs
 * again. The last tests cover values that are brought into range, the packing itself and the file
 * that Save writes.
 */
using System;
using System.IO;
using System.Linq;
using System.Text.RegularExpressions;
using Halvern;
using Tarn.Json;
using Xunit;

namespace Tests;

public sealed class SaveFileTests(ServerFixture fixture) : ProfileTest(fixture)
{
    [Fact]
    public void A_backup_replaces_what_the_server_has()
    {
        Server.TutorialComplete();
        // Starting a mission costs action points, and ClearOneMissionOfEach starts several, hence
        // the 120.
        Own(powerStones: 50_000, minerals: 70, ap: 120);
        Assert.True(Player.Turrets[1].Upgrade() && Player.Battleship.Enhances[2].Upgrade() && Player.Battleship.Modules[0].Upgrade());
        Player.SetUnlockFlag("Battleship_Dreadnought");
        ClearOneMissionOfEach();
        // Signing in first makes the backup hold what the server gives back, so that it can be
        // compared with a later sign-in.
        SignIn();
        var progress = Progress();
        var backup = Player.GetBytes();

        // Purse, ship and flags now differ from the backup. Restoring has to take the added flag
        // away again as well, since Progress lists the flags.
        Own();
        Server.ChooseMainBattleship(1);
        Player.SetUnlockFlag("Extra_Normal");
        Player.LoadFromBytes(backup);
        Assert.Equal(progress, Progress());

        // The first comparison shows the profile in memory; only a new sign-in shows that the
        // server has taken the backup too.
        SignIn();
        Assert.Equal(progress, Progress());
        Assert.True(Player.Turrets[1].ServerId > 0);
    }

    [Theory]
    [InlineData("easyChapters", 1)]
    [InlineData("normalChapters", 2)]
    [InlineData("hardChapters", 3)]
    [InlineData("extraEasyChapters", 5)]
    public void A_difficulty_keeps_the_name_that_it_has_in_older_backups(string name, int clears)
    {
        Own(ap: 120);
        ClearOneMissionOfEach();
        var backup = new JsonParser().Parse(PlayerManager.BytesToString(Player.GetBytes()))!;
        // The clear counts tell the lists apart: ClearOneMissionOfEach gives difficulties 0, 1 and
        // 2 the counts 1, 2 and 3, and the extra missions 5. The names are part of the file
        // format, so renaming one makes older backups unreadable.
        Assert.Equal(clears, backup[name].AsArray!.SelectMany(chapter => chapter!.AsArray!).Max(mission => mission!["clearCount"].AsNumber));
    }

    [Fact]
    public void A_backup_that_the_server_does_not_take_is_no_success()
    {
        var backup = Player.GetBytes();
        Line.Left = 0;
        // The dead line throws an HttpRequestException, which is no IOException, so the load has
        // to turn the failure into one.
        Assert.ThrowsAny<IOException>(() => Player.LoadFromBytes(backup));
    }

    [Theory]
    [InlineData("")]
    [InlineData("ffffff7f00")]
    [InlineData("ffffffff00")]
    [InlineData("0800000000000000000000001000000000000000000000000000000000000000")]
    [InlineData("10000000000000000000000000000000000000001000000000")]
    [InlineData("1000000000000000000000000000000000000000100000000000000000000000000000000000000001")]
    public void Bytes_that_are_no_backup_change_nothing(string hex)
    {
        var progress = Progress();
        Assert.ThrowsAny<Exception>(() => Player.LoadFromBytes(Convert.FromHexString(hex)));
        Assert.Equal(progress, Progress());
        // The bytes have to be refused without a failed request, which would stop the game's talk
        // with the server.
        Assert.False(Server.HasFailed);
    }

    [Theory]
    [InlineData("selectedBattlshipIndex", "3")]
    [InlineData("selectedBattlshipIndex", "-1")]
    [InlineData("chapterNumber", "4")]
    [InlineData("difficulty", "3")]
    [InlineData("actPoint", "-1")]
    [InlineData("skills", "[]")]
    [InlineData("battleships", "[]")]
    [InlineData("easyChapters", "[[], [], []]")]
    [InlineData("turrets", """[{"uniqueId":"Standard","turretInfos":[{"uniqueId":"Unknown","level":1}]}]""")]
    public void A_backup_with_a_wrong_value_changes_nothing(string name, string value)
    {
        var progress = Progress();
        // The JSON comes from the current profile and only one value is replaced, so that value is
        // what the refusal is about. The keys are spelled as the format has them.
        var json = PlayerManager.PlayerDataToJson(Player._playerData);
        json[name] = new JsonParser().Parse(value);
        Assert.ThrowsAny<Exception>(() => Player.LoadFromText(new JsonBuilder().Stringify(json)));
        Assert.Equal(progress, Progress());
    }

    [Theory]
    [InlineData("\"tier\":1", "\"tier\":99")]
    [InlineData("\"level\":1", "\"level\":999")]
    [InlineData("\"level\":1", "\"level\":0")]
    [InlineData("\"bestTime\":0", "\"bestTime\":1e30")]
    [InlineData("\"rewardLevel\":0", "\"rewardLevel\":999")]
    [InlineData("\"actPoint\":20", "\"actPoint\":\"20\"")]
    [InlineData("\"selectedBattlshipIndex\":0", "\"selectedBattlshipIndex\":2")]
    [InlineData("tutorialComplete", "tutorialKomplete")]
    [InlineData(":\"Std_Vulcan", ":\"Dread_Vulcan")]
    public void A_backup_that_no_play_leads_to_never_reaches_the_server(string part, string fault)
    {
        var progress = Progress();
        var text = PlayerManager.BytesToString(Player.GetBytes());
        // The altered text is packed anew, so the bytes are sound and only the content can be
        // refused. A pattern that matched nothing would leave a good backup, and the test would
        // fail for want of an exception.
        var backup = PlayerManager.StringToBytes(new Regex(part).Replace(text, fault, count: 1));
        Line.Calls.Clear();
        Assert.Throws<InvalidDataException>(() => Player.LoadFromBytes(backup));
        Assert.Equal((progress, 0), (Progress(), Line.Calls.Count));
    }

    [Fact]
    public void One_flipped_bit_in_a_backup_is_noticed()
    {
        var backup = Player.GetBytes();
        // Each of the first 80 bytes is tried, then every 37th (80, 117, 154), which keeps the
        // number of loads small.
        for (var at = 0; at < backup.Length; at += at < 80 ? 1 : 37)
        {
            backup[at] ^= 1;
            Assert.ThrowsAny<Exception>(() => Player.LoadFromBytes(backup));
            // The same XOR puts the bit back, so there is one wrong bit at a time.
            backup[at] ^= 1;
        }
        Assert.False(Server.HasFailed);
    }

    [Fact]
    public void What_a_server_has_beyond_the_tables_is_brought_into_range()
    {
        // The server accepts levels far beyond the game's tables, so the limits have to be applied
        // when the profile is read at sign-in.
        Assert.True(Server.UpgradeTierOfBattleship(99, cost: 0) && Server.UpgradeLevelOfTurret(999, cost: 0, Player.Turrets[0].ServerId));
        Assert.True(Server.EndOfSurvivalMission(new() { RewardLevel = 999 }, playTime: 1e30f, 0, []));
        SignIn();
        Assert.True(Player.Battleship.ReachedMaxValue && Player.Turrets[0].ReachedMaxValue);
        Assert.Equal(PlayerData.LongestTime, Player.Survival.BestTime);
        // A backup with such values would be refused, so loading this one shows that they were
        // brought into range before it was made.
        Player.LoadFromBytes(Player.GetBytes());
    }

    [Fact]
    public void Chapters_that_the_game_has_gained_are_added()
    {
        var json = PlayerManager.PlayerDataToJson(Player._playerData);
        json["easyChapters"].Remove(2);
        // Fractions are cut towards zero: -0.5 becomes 0 and 2.5 becomes 2, whereas a whole -1 is
        // refused.
        json["actPoint"] = -0.5;
        json["RewardCoolcount"] = 2.5;
        // The closing brace is cut off and put back after a comma, so the text has a comment in
        // front and a trailing comma, and both must be accepted.
        Player.LoadFromText("// A note\n" + new JsonBuilder().Stringify(json)[..^1] + ",}");

        Assert.Equal(3, Player.CurrentChapters(isExtra: false).Length);
        Assert.Equal((0, 2), (Player.ActPoint, Player.LobbyAdRemaindCount));
        Assert.Equal(float.PositiveInfinity, Player.Mission.BestTime);
    }

    /// <summary>
    /// The sizes fit 56 bytes on top of a text filled up to the next multiple of 16, with a whole
    /// block more if it already is one: 95 gives 96 + 56 = 152, and 96 gives 112 + 56 = 168.
    /// </summary>
    [Theory]
    [InlineData(95, 152)]
    [InlineData(96, 168)]
    public void Two_files_of_one_text_have_nothing_but_their_length_in_common(int length, int size)
    {
        var text = new string('a', length);
        var files = new[] { PlayerManager.StringToBytes(text), PlayerManager.StringToBytes(text) };
        Assert.All(files, file => Assert.Equal((size, text), (file.Length, PlayerManager.BytesToString(file))));
        // The first 56 bytes are left out, so a difference there alone isn't enough.
        Assert.NotEqual(files[0][56..], files[1][56..]);
    }

    [Fact]
    public void A_profile_that_is_not_valid_leaves_the_file_alone()
    {
        Assert.True(Player.Save());
        var file = File.ReadAllBytes(Player.PlayerDataFilePath);
        Player._playerData.Turrets = [new("Unknown", 1)];
        Assert.Throws<ArgumentException>(() => Player.Save());
        Assert.Equal(file, File.ReadAllBytes(Player.PlayerDataFilePath));
        // The profile's file is the only one in its folder, so the refused save has left no
        // half-written file beside it.
        Assert.Equal(Player.PlayerDataFilePath, Directory.GetFiles(Path.GetDirectoryName(Player.PlayerDataFilePath)!).Single());
    }

    /// <summary>Gives each difficulty, and the extra missions, results and a place that no other has.</summary>
    private static void ClearOneMissionOfEach()
    {
        var places = from difficulty in Player.StoryChapters().Keys select (Player.Mission, difficulty);
        foreach (var (mission, difficulty) in places.Append((Player.ExtraMission, 0)))
        {
            // Difficulty 2 gets 3 clears, 13 plays, rank 1 and 63 seconds at index 3 of chapter 2;
            // the extra mission gets 5 clears, 15 plays, rank 3 and 65 seconds at index 5 of
            // chapter 1. A mix-up between lists therefore shows in any comparison.
            var clears = difficulty + (mission.IsExtra ? 5 : 1);
            mission.Set(difficulty, mission.IsExtra ? 1 : 2, clears);
            Assert.True(Server.OpenNewMission(mission));
            (mission.PlayCount, mission.ClearCount, mission.Rank) = (clears + 10, clears, 3 - difficulty);
            Assert.True(Server.StartMission(mission) && Server.EndOfMission(mission, 60 + clears));
        }
    }
}
