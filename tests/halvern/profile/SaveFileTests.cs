using System;
using System.IO;
using System.Linq;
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
        Own(powerStones: 50_000, minerals: 70, ap: 12);
        Assert.True(Player.Turrets[1].Upgrade() && Player.Battleship.Enhances[2].Upgrade() && Player.Battleship.Modules[0].Upgrade());
        Player.SetUnlockFlag("Battleship_Dreadnought");
        Player.Mission.PlayCount = 3;
        Server.StartMission(Player.Mission);
        SignIn();
        var progress = Progress();
        var backup = Player.GetBytes();

        Own();
        Server.ChooseMainBattleship(1);
        Player.SetUnlockFlag("Extra_Normal");
        Player.LoadFromBytes(backup);
        Assert.Equal(progress, Progress());

        SignIn();
        Assert.Equal(progress, Progress());
        Assert.True(Player.Turrets[1].ServerId > 0);
    }

    [Fact]
    public void A_backup_that_the_server_does_not_take_is_no_success()
    {
        var backup = Player.GetBytes();
        Line.Left = 0;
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
        var json = PlayerManager.PlayerDataToJson(Player._playerData);
        json[name] = new JsonParser().Parse(value);
        Assert.ThrowsAny<Exception>(() => Player.LoadFromText(new JsonBuilder().Stringify(json)));
        Assert.Equal(progress, Progress());
    }

    [Fact]
    public void Chapters_that_the_game_has_gained_are_added()
    {
        var json = PlayerManager.PlayerDataToJson(Player._playerData);
        json["easyChapters"].Remove(2);
        json["actPoint"] = -0.5;
        json["RewardCoolcount"] = 2.5;
        Player.LoadFromText("// A note\n" + new JsonBuilder().Stringify(json)[..^1] + ",}");

        Assert.Equal(3, Player.CurrentChapters(isExtra: false).Length);
        Assert.Equal((0, 2), (Player.ActPoint, Player.LobbyAdRemaindCount));
        Assert.Equal(float.PositiveInfinity, Player.Mission.BestTime);
    }

    [Theory]
    [InlineData(95, 152)]
    [InlineData(96, 168)]
    public void Two_files_of_one_text_have_nothing_but_their_length_in_common(int length, int size)
    {
        var text = new string('a', length);
        var files = new[] { PlayerManager.StringToBytes(text), PlayerManager.StringToBytes(text) };
        Assert.All(files, file => Assert.Equal((size, text), (file.Length, PlayerManager.BytesToString(file))));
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
        Assert.Equal(Player.PlayerDataFilePath, Directory.GetFiles(Path.GetDirectoryName(Player.PlayerDataFilePath)!).Single());
    }
}
