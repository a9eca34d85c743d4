using System.Linq;
using System.Text.Json;
using System.Threading.Tasks;
using GameServer;
using Xunit;

namespace Tests;

public sealed class GameServerEndpointTests : GameServerTest
{
    private const string Backup =
        """
        {"fields":{"cash":70,"adamantine":3,"ap":25,"tutorialComplete":true,"reviewComplete":false,"mainBattleship":1,
        "survival":{"playCount":4,"clearCount":3,"bestTime":99,"lastTime":12,"rewardLevel":2},
        "battleships":[
        {"label":"Standard","tier":2,"level":6,"enhances":[],"skills":[{"label":"PlasmaFlare","level":2}],"turrets":[]},
        {"label":"Dreadnought","tier":5,"level":9,"enhances":[],"skills":[{"label":"AMT","level":4}],"turrets":[]}],
        "missions":[{"label":"Mission_7","playCount":2,"clearCount":1,"bestTime":50,"rank":3,"playDate":1}]}}
        """;

    [Theory]
    [InlineData("{}", "999", "pJ8AB2+7X2+HKjLmTEwVVNIxMJMfFA/IgOTo5RsQ2Ag=")]
    [InlineData("""{"fields":{"mainBattleship":1}}""", "1700000000000", "Lvltkjp2ceeGGYbidkT7tS5T23+G9cqcJ46QCjMdS04=")]
    public void Client_and_server_agree_on_the_signature(string body, string timestamp, string signature) =>
        Assert.Equal(signature, SigningKey.Sign("0123456789abc", body, timestamp));

    [Theory]
    [InlineData("PUT", "captains/1", "{", 400)]
    [InlineData("PUT", "captains/1", "[]", 400)]
    [InlineData("POST", "captains/1/missions", """{"fields":{"label":"\ud800"}}""", 400)]
    [InlineData("PUT", "captains/1", """{"fields":{"\ud800 is half of a pair":1}}""", 400)]
    [InlineData("PUT", "captains/1", """{"fields":{"mainBattleship":1}}""", 404)]
    [InlineData("PUT", "captains/1/resource", """{"fields":{"cash":5,"adamantine":5}}""", 400)]
    [InlineData("PUT", "captains/1/resource", """{"fields":{"cash":5,"adamantine":5,"ap":-1}}""", 400)]
    [InlineData("PUT", "captains/1/resource", """{"fields":{"cash":1e999,"adamantine":5,"ap":1}}""", 400)]
    [InlineData("PUT", "captains/1/missions/1", """{"fields":{"playCount":1},"expenses":{"ap":21}}""", 409)]
    [InlineData("PUT", "captains/1/missions/1", """{"fields":{"playCount":1}}""", 400)]
    [InlineData("PUT", "captains/1/missions/2", """{"fields":{"playCount":1},"expenses":{"ap":2}}""", 404)]
    [InlineData("PUT", "captains/1/missions/2", """{"fields":{"clearCount":1,"clearTime":9,"rank":3}}""", 404)]
    [InlineData("PUT", "captains/1/battleships/1", """{"fields":{"level":2},"expenses":{"cash":1}}""", 409)]
    [InlineData("PUT", "captains/1/battleships/1", """{"fields":{"tier":2},"expenses":{"adamantine":1}}""", 409)]
    [InlineData("PUT", "captains/1/battleships/1/skills/4", """{"fields":{"level":2},"expenses":{"cash":1}}""", 409)]
    [InlineData("PUT", "captains/1/battleships/1/skills/2", """{"fields":{"level":2},"expenses":{"cash":0}}""", 404)]
    [InlineData("POST", "captains/1/battleships", """{"fields":{"label":"Raft","enhances":[],"skills":[],"turrets":[]}}""", 400)]
    [InlineData("PUT", "captains/2/resource", """{"fields":{"cash":5,"adamantine":5,"ap":5}}""", 403)]
    [InlineData("GET", "captains/2/missions", "", 403)]
    [InlineData("GET", "captains//missions", "", 400)]
    [InlineData("POST", "login", "{}", 400)]
    [InlineData("GET", "login", "", 400)]
    public async Task A_refused_request_changes_nothing(string method, string path, string body, int code)
    {
        using (var other = NewClient())
            await other.Login("phone");
        var before = await Everything();

        var reply = method switch
        {
            "GET" => await Game.Get(path),
            "PUT" => await Game.Put(path, body),
            _ => await Game.Post(path, body),
        };

        Assert.Equal(code, reply.Code());
        Assert.Equal(before, await Everything());
    }

    [Fact]
    public async Task Neither_a_wrong_signature_nor_a_wrong_token_nor_a_huge_body_reaches_the_captain()
    {
        const string Riches = """{"fields":{"cash":500,"adamantine":500,"ap":20}}""";
        var before = await Everything();

        var huge = await Game.Put("captains/1/resource", Riches + new string(' ', 20_000));
        var (key, token) = (Game.Key, Game.Token);
        Game.Key = "0123456789abc";
        var forged = await Game.Put("captains/1/resource", Riches);
        Game.Key = key;
        Game.Token = "1.x";
        var stranger = await Game.Put("captains/1/resource", Riches);
        Game.Token = "";
        var nobody = await Game.Get("captains/1");
        Game.Token = token;

        Assert.Equal([400, 403, 403, 403], [huge.Code(), forged.Code(), stranger.Code(), nobody.Code()]);
        Assert.Equal(before, await Everything());
    }

    [Fact]
    public async Task Points_that_grew_during_a_battle_are_kept_when_the_client_sends_its_totals()
    {
        await Game.Put("captains/1/missions/1", """{"fields":{"playCount":1},"expenses":{"ap":8}}""");
        Time.Pass(minutes: 2.25);
        var rewarded = await Game.Put("captains/1/resource", """{"fields":{"cash":30,"adamantine":2,"ap":13}}""");

        Assert.Equal("""{"cash":30,"adamantine":2,"ap":15}""", rewarded.Result("captain", "resource").GetRawText());
        Assert.Equal(45_000, rewarded.Result("captain", "extra", "remainingMillisForApReward").GetInt64());

        Time.Pass(minutes: 0.75);
        Assert.Equal(16, (await Game.Get("captains/1")).Result("captain", "resource", "ap").GetInt32());
        Time.Pass(minutes: 300);
        Assert.Equal(20, (await Game.Get("captains/1")).Result("captain", "resource", "ap").GetInt32());
    }

    [Theory]
    [InlineData(-10)]
    [InlineData(-3 * 24 * 60)]
    public async Task A_clock_that_is_put_back_holds_nothing_up_and_gives_nothing_away(double minutes)
    {
        await Game.Put("captains/1/missions/1", """{"fields":{"playCount":1},"expenses":{"ap":20}}""");
        await Game.Put("captains/1/lobby-ads", "{}");
        Time.Pass(minutes);
        Assert.Equal("0 AP, the next in 60 s; 2 supplies, the next in 3600 s", await Waits());
        Time.Pass(minutes: 1.5);
        Assert.Equal("1 AP, the next in 30 s; 2 supplies, the next in 3510 s", await Waits());
        Time.Pass(minutes: 24 * 60);
        Assert.Equal("20 AP, the next in 0 s; 3 supplies, the next in 0 s", await Waits());
    }

    [Fact]
    public async Task A_mission_keeps_its_best_result()
    {
        await Game.Post("captains/1/missions", """{"fields":{"label":"Mission_2"}}""");
        var again = await Game.Post("captains/1/missions", """{"fields":{"label":"Mission_2"}}""");
        var mission = "captains/1/missions/" + again.Result("mission", "id");
        await Game.Put(mission, """{"fields":{"playCount":1},"expenses":{"ap":2}}""");
        Assert.Equal(["Mission_1 0 0 1000000000000 0", "Mission_2 1 0 1000000000000 0"], await List());

        await Game.Put(mission, """{"fields":{"clearCount":1,"clearTime":61.5,"rank":2}}""");
        await Game.Put(mission, """{"fields":{"clearCount":2,"clearTime":70,"rank":1}}""");
        Assert.Equal(["Mission_1 0 0 1000000000000 0", "Mission_2 1 2 61.5 2"], await List());

        async Task<string[]> List() =>
            (await Game.Get("captains/1/missions")).List("missions", "label", "playCount", "clearCount", "bestTime", "rank");
    }

    [Fact]
    public async Task The_mission_played_last_is_the_latest_by_any_clock()
    {
        await Game.Post("captains/1/missions", """{"fields":{"label":"Mission_2"}}""");
        Time.Pass(minutes: -60);
        await Game.Put("captains/1/missions/1", """{"fields":{"playCount":1},"expenses":{"ap":2}}""");
        Assert.Equal("Mission_1", await Latest());
        await Game.Post("captains/1/missions", """{"fields":{"label":"Mission_3"}}""");
        Assert.Equal("Mission_3", await Latest());

        async Task<string?> Latest() => (await Game.Get("captains/1/missions")).Result("missions").EnumerateArray()
            .MaxBy(mission => mission.GetProperty("playDate").GetInt64()).GetProperty("label").GetString();
    }

    [Fact]
    public async Task Survival_pays_its_reward_and_keeps_the_longest_run()
    {
        await Game.Put("captains/1/start-survival", """{"fields":{"playCount":1},"expenses":{"ap":10}}""");
        await Game.Put("captains/1/end-survival", """{"fields":{"clearCount":1,"lastTime":90.5,"rewardLevel":3},"incomes":{"cash":200}}""");
        var second = await Game.Put(
            "captains/1/end-survival", """{"fields":{"clearCount":2,"lastTime":40,"rewardLevel":1},"incomes":{"cash":10}}""");

        Assert.Equal("""{"cash":210,"adamantine":0,"ap":10}""", second.Result("captain", "resource").GetRawText());
        Assert.Equal(
            """{"playCount":1,"clearCount":2,"bestTime":90.5,"lastTime":40,"rewardLevel":3}""",
            (await Game.Get("captains/1/survival")).Result("survival").GetRawText());
    }

    [Fact]
    public async Task Battleships_and_their_items_are_listed_in_the_order_of_the_profile()
    {
        await Add("Nautilus", "StaticField");
        var dreadnought = (await Add("Dreadnought", "AMT")).Result("battleship", "id");
        var ship = $"captains/1/battleships/{dreadnought}";
        foreach (var skill in new[] { "EmergencyBooster", "HyperBeam", "HyperBeam" })
            await Game.Post(ship + "/skills", $$$"""{"fields":{"label":"{{{skill}}}"}}""");
        await Game.Put("captains/1/resource", """{"fields":{"cash":50,"adamantine":7,"ap":20}}""");
        var skills = await Game.Get(ship + "/skills");
        var second = skills.Result("skills")[1].GetProperty("id");
        await Game.Put($"{ship}/skills/{second}", """{"fields":{"level":3},"expenses":{"cash":20}}""");
        await Game.Put(ship, """{"fields":{"level":2},"expenses":{"cash":10}}""");
        var paid = await Game.Put(ship, """{"fields":{"tier":4},"expenses":{"adamantine":5}}""");

        Assert.Equal("""{"cash":20,"adamantine":2,"ap":20}""", paid.Result("captain", "resource").GetRawText());
        Assert.Equal(["AMT 1", "HyperBeam 3", "EmergencyBooster 1"], (await Game.Get(ship + "/skills")).List("skills", "label", "level"));
        Assert.Equal(
            ["Standard 1 1", "Dreadnought 4 2", "Nautilus 3 1"],
            (await Game.Get("captains/1/battleships")).List("battleships", "label", "tier", "level"));
        Assert.Equal(dreadnought.GetInt32(), (await Add("Dreadnought", "AMT")).Result("battleship", "id").GetInt32());

        Task<JsonElement> Add(string label, string skill) => Game.Post("captains/1/battleships",
            $$$"""{"fields":{"label":"{{{label}}}","tier":3,"enhances":[],"skills":[{"label":"{{{skill}}}"}],"turrets":[]}}""");
    }

    [Fact]
    public async Task An_account_belongs_to_one_captain_and_leads_every_device_to_it()
    {
        Assert.Equal(200, (await Game.Put("auth", GameClient.Account("tablet", "me"))).Code());
        Assert.Equal(200, (await Game.Put("auth", GameClient.Account("tablet", "me"))).Code());

        using var phone = NewClient();
        await phone.Login("phone");
        Assert.Equal("captains/2", phone.Captain);
        var taken = await phone.Put("auth", GameClient.Account("phone", "me"));
        Assert.Equal(401, taken.Code());
        Assert.Equal(21, taken.GetProperty("status").GetProperty("internalCode").GetInt32());

        await phone.SignIn("phone", "me");
        Assert.Equal(Game.Captain, phone.Captain);
        Assert.Equal(200, (await Game.Get("captains/1")).Code());

        await phone.SignIn("phone", "someone new");
        Assert.Equal("captains/2", phone.Captain);
    }

    [Fact]
    public async Task A_backup_replaces_the_whole_progress()
    {
        var restored = await Game.Put("captains/1/profile", Backup + new string(' ', 100_000));

        Assert.Equal("""{"cash":70,"adamantine":3,"ap":25}""", restored.Result("captain", "resource").GetRawText());
        Assert.True(restored.Result("captain", "tutorialComplete").GetBoolean());
        Assert.Equal(
            ["Standard 2 6", "Dreadnought 5 9"],
            (await Game.Get("captains/1/battleships")).List("battleships", "label", "tier", "level"));
        Assert.Equal(["8 AMT 4"], (await Game.Get("captains/1/battleships/3/skills")).List("skills", "id", "label", "level"));
        Assert.Equal(["2 Mission_7 50 3"], (await Game.Get("captains/1/missions")).List("missions", "id", "label", "bestTime", "rank"));
        Assert.Equal(99, (await Game.Get("captains/1/survival")).Result("survival", "bestTime").GetInt32());
    }

    [Theory]
    [InlineData("\"mainBattleship\":1", "\"mainBattleship\":2", 404)]
    [InlineData("\"rank\":3", "\"rank\":4", 400)]
    [InlineData("Dreadnought", "Standard", 400)]
    public async Task A_backup_that_contradicts_itself_changes_nothing(string part, string fault, int code)
    {
        var before = await Everything();
        Assert.Equal(code, (await Game.Put("captains/1/profile", Backup.Replace(part, fault))).Code());
        Assert.Equal(before, await Everything());
    }

    private async Task<string> Waits()
    {
        var captain = (await Game.Get("captains/1")).Result("captain");
        var extra = captain.GetProperty("extra");
        return $"{captain.GetProperty("resource").GetProperty("ap")} AP, the next in {Seconds("remainingMillisForApReward")} s; "
            + $"{captain.GetProperty("lobbyAdsUsableCnt")} supplies, the next in {Seconds("remainingMillisForAdsWatching")} s";

        long Seconds(string name) => extra.GetProperty(name).GetInt64() / 1000;
    }

    private async Task<string> Everything() => string.Join("\n",
        from reply in new[]
        {
            await Game.Get("captains/1"), await Game.Get("captains/1/battleships"), await Game.Get("captains/1/battleships/1/skills"),
            await Game.Get("captains/1/missions"), await Game.Get("captains/1/survival"),
        }
        select reply.GetRawText());
}
