/*
 * Plays the start of the game from the Logo scene to the lobby, against a server that really runs,
 * and checks what happens when accounts, saves, content files or the server itself get in the way.
 * The constructor hands the fixture's server to the static GameServers and calls Start, which
 * restarts the engine and plays one frame. A test then changes settings, server or content, and
 * goes on with SecondsToLobby or RunUntil. Failures are read from NoticeWindow; closing it with
 * OnBack either continues the start or quits the headless window.
 */
using System;
using System.IO;
using System.Linq;
using Desktop;
using Engine;
using Halvern;
using Xunit;

namespace Tests;

/// <summary>The whole way from the first scene to the lobby, with a real game server.</summary>
public sealed class StartTests : EngineTest, IClassFixture<ServerFixture>
{
    private readonly HeadlessWindow _window = new();
    private readonly ServerFixture _fixture;
    /// <summary>
    /// Start reads this, so a test that swaps the content must call Start again. The initializer
    /// runs before the constructor's own call.
    /// </summary>
    private string _content = new Platform().ContentFolder;

    public StartTests(ServerFixture fixture)
    {
        _fixture = fixture;
        GameServers.Own = fixture.Server;
        Start();
    }

    public override void Dispose()
    {
        // Both are static and would otherwise reach into the next test.
        base.Dispose();
        (GameServers.Own, GameServers.Refusal) = (null, null);
    }

    [Fact]
    public void A_new_player_sees_the_title_the_introduction_and_the_tutorial_once()
    {
        // This is game time up to the lobby or the tutorial, whichever comes first; playing the
        // tutorial isn't in it.
        Assert.InRange(SecondsToLobby(), 24, 29);
        Assert.True(ServerManager.Instance.IsLogin && PlayerManager.Instance.TutorialComplete);

        var restart = Clock.Now;
        Game.Instance.Restart();
        // The restart needs frames to take effect; before that the old login would still be seen.
        Tick(2);
        Assert.False(ServerManager.Instance.IsLogin);
        // The second start must go from the logo straight to the lobby, within a second of game
        // time, so neither introduction nor tutorial can have come again.
        RunUntil(() => SceneChanger.CurrentScene != SceneType.Logo);
        Assert.Equal(SceneType.Lobby, SceneChanger.CurrentScene);
        Assert.InRange(Clock.Now - restart, 0, 1);
    }

    [Theory]
    [InlineData("", false, false)]
    [InlineData("", true, true)]
    [InlineData("account", false, false)]
    [InlineData("account", true, true)]
    public void Every_road_leads_to_a_captain(string marketId, bool connects, bool signsIn)
    {
        SkipPictures();
        // The very first start chooses by itself.
        Settings.Set("uuid", Guid.NewGuid().ToString());
        // The constructor has played only one frame, so these settings still arrive in time to
        // steer the login.
        Settings.Set("MarketID", marketId);
        Settings.Set("IsConnectMarket", connects);
        SecondsToLobby();
        Assert.Equal((true, signsIn), (ServerManager.Instance.IsLogin, SocialHelper.Instance.Authenticated));
        Assert.Equal((marketId, connects), (Settings.Get("MarketID", ""), Settings.Get("IsConnectMarket", false)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_account_with_another_captain_leaves_the_choice_to_the_player(bool takesOver)
    {
        SkipPictures();
        SecondsToLobby();
        // The 700 mark the first captain. After the choice they tell which of the two is being
        // played: 700 for the account's, 0 for the new one.
        ServerManager.Instance.RewardOfCaptainResource(700, 0, 0);

        // Another computer, the same account.
        Start();
        SkipPictures();
        RunUntil(() => Scenes.Find<LoginAuthenticationWindow>() is not null);
        // The window gets time to open before its button is clicked.
        Tick(60);
        Click(takesOver ? "OK" : "Cancel");
        SecondsToLobby();
        Assert.Equal(takesOver ? 700 : 0, PlayerManager.Instance.Cash(CashType.OutGamePowerstone));
        Assert.Equal(takesOver, SocialHelper.Instance.Authenticated);
        Assert.Equal((takesOver, takesOver), (Settings.Get("MarketID", "") != "", Settings.Get("IsConnectMarket", false)));
    }

    [Fact]
    public void A_server_that_has_died_is_started_again()
    {
        SkipPictures();
        SecondsToLobby();
        ServerManager.Instance.RewardOfCaptainResource(50, 0, 0);
        _fixture.Server.Dispose();
        // Any request would do here: it goes to a server that is gone, and the missing answer
        // brings up the notice.
        ServerManager.Instance.WatchLobbyAd();
        Tick(60);
        Assert.Equal(StringTable.GetText("ServerFailure_NoAnswer"), NoticeWindow.Instance._title.Value);

        NoticeWindow.Instance._modalWindow.OnBack();
        RunUntil(() => Scenes.Current.Name == "Logo");
        SecondsToLobby();
        // The 50 were given before the server died, so finding them again shows that the new one
        // took up the stored progress.
        Assert.Equal(50, PlayerManager.Instance.Cash(CashType.OutGamePowerstone));
    }

    [Fact]
    public void An_error_that_nobody_caught_starts_the_game_again()
    {
        SkipPictures();
        SecondsToLobby();
        // A plain error must not restart anything, so the lobby still stands five frames later.
        Log.Error("This is known.");
        Tick(5);
        Assert.Equal("Lobby(New)", Scenes.Current.Name);

        // Two exceptions in the same frame must lead to one restart, and leave no notice open.
        Log.Exception(new InvalidOperationException("This isn't."));
        Log.Exception(new InvalidOperationException("Nor is this."));
        RunUntil(() => Scenes.Current.Name == "Logo");
        SecondsToLobby();
        Assert.False(NoticeWindow.Instance._isPlaying);
        // Only the two exceptions are counted, not the plain error before them.
        Assert.Equal(2, TakeErrors().Length);
    }

    [Fact]
    public void An_error_that_comes_again_ends_the_game_instead_of_starting_it_for_ever()
    {
        SkipPictures();
        SecondsToLobby();
        Log.Exception(new InvalidOperationException("Here"));
        RunUntil(() => Scenes.Current.Name == "Logo");
        SecondsToLobby();
        // One restart has already been spent on the first exception, so this one gets a notice in
        // place of another.
        Log.Exception(new InvalidOperationException("Here again"));
        Tick(60);
        Assert.Equal(StringTable.GetText("StartFailure_Repeated"), NoticeWindow.Instance._title.Value);
        Assert.Equal(2, TakeErrors().Length);
    }

    [Theory]
    [InlineData("StartFailure_SaveDamaged", "captains.db")]
    [InlineData("StartFailure_SaveLost", "captains.db", "captains.backup.db")]
    public void Damaged_progress_is_told_once_before_the_watch_goes_on(string text, params string[] damaged)
    {
        var folder = Path.Combine(Folder, "captains");
        // This test ruins the save files, so it uses a server and folder of its own and leaves the
        // shared fixture's alone.
        using var server = new OwnServer(folder);
        GameServers.Own = server;
        SkipPictures();
        SecondsToLobby();
        // The server has to stop before its files are overwritten; the restart below then has to
        // read the damaged ones. With only captains.db ruined the backup is left, with both
        // nothing is.
        server.Dispose();
        foreach (var file in damaged)
            File.WriteAllText(Path.Combine(folder, file), "This was tea.");

        Game.Instance.Restart();
        RunUntil(() => NoticeWindow.Instance._isPlaying);
        Tick(60);
        Assert.Equal(StringTable.GetText(text), NoticeWindow.Instance._title.Value);
        NoticeWindow.Instance._modalWindow.OnBack();
        SecondsToLobby();
    }

    [Fact]
    public void A_folder_that_cannot_be_written_to_ends_the_game_with_a_reason()
    {
        // The constructor's single frame hasn't started the server yet, so replacing it here is
        // early enough. Failing throws this same exception at every start.
        GameServers.Own = new Failing(new UnauthorizedAccessException("Access to '/home' is denied."));
        RunUntil(() => NoticeWindow.Instance._isPlaying);
        Tick(60);
        Assert.Equal(StringTable.GetText("StartFailure_SaveFolder"), NoticeWindow.Instance._title.Value);
        NoticeWindow.Instance._modalWindow.OnBack();
        RunUntil(() => _window.HasQuit);
    }

    [Fact]
    public void A_second_copy_of_the_game_says_so_and_ends()
    {
        // The order decides: the first claim gets the folder and has no refusal, the second
        // carries the one that the game must show.
        using var first = new FolderClaim(Folder);
        using var second = new FolderClaim(Folder);
        Assert.Null(first.Refusal);
        GameServers.Refusal = second.Refusal;
        RunUntil(() => NoticeWindow.Instance._isPlaying);
        Tick(60);
        Assert.Equal((StringTable.GetText("StartFailure_Running"), false), (NoticeWindow.Instance._title.Value, ServerManager.Instance.IsLogin));
        NoticeWindow.Instance._modalWindow.OnBack();
        RunUntil(() => _window.HasQuit);
    }

    [Theory]
    [InlineData("EncryptTables/String")]
    [InlineData("EncryptTables/Enemy")]
    [InlineData("Title/heron")]
    public void A_damaged_file_ends_the_game_with_a_reason(string file)
    {
        // The constructor has already started with whole content, so a second start is needed to
        // read the damaged copy.
        _content = ContentWithout(file);
        Start();
        RunUntil(() => NoticeWindow.Instance._isPlaying);
        Tick(60);
        Assert.Contains("damaged", NoticeWindow.Instance._title.Value);
        Assert.Contains(file, NoticeWindow.Instance._message.Value);
        Assert.NotEmpty(TakeErrors());

        NoticeWindow.Instance._modalWindow.OnBack();
        RunUntil(() => _window.HasQuit);
    }

    /// <summary>A new run of the program, whose stored settings are empty.</summary>
    private void Start()
    {
        // The old game is released while its loop still exists; only then is the loop replaced.
        Game.Instance.Release();
        Loop.Stop();
        Loop.Start(new() { DataFolder = Folder, ContentFolder = _content, Window = _window }, typeof(GameAssembly).Assembly, typeof(EngineTest).Assembly);
        Scenes.Load(0);
        // The first frame carries out the scene load, so callers find a current scene.
        Tick();
    }

    private static void SkipPictures() => DebugOptions.Current.SkipIntro = true;

    /// <summary>Those in the tutorial don't count.</summary>
    private static float SecondsToLobby()
    {
        // The time is taken before the tutorial is cut short, so a new player's result covers only
        // the way there.
        var start = Clock.Now;
        RunUntil(() => Scenes.Current.Name is "Lobby(New)" or "Tutorial");
        var seconds = Clock.Now - start;
        if (Scenes.Current.Name == "Tutorial")
        {
            // The shortest way through it.
            var battle = Battle.Join();
            // Losing the ship ends the tutorial's battle, and the game then goes to the lobby by
            // itself.
            battle.Hull.ApplyDamage(float.MaxValue);
            RunUntil(() => Scenes.Current.Name == "Lobby(New)");
        }
        return seconds;
    }

    private static void RunUntil(Func<bool> condition)
    {
        // The limit is 1200 frames of a thirtieth, or 40 seconds of game time. The condition is
        // tried before each frame, so one that already holds costs none.
        for (var frame = 0; frame < 40 * 30 && !condition(); frame++)
            Tick(seconds: 1.0 / 30);
        Assert.True(condition(), $"This never happens; the game stands in {Scenes.Current.Name}.");
    }

    /// <summary>
    /// Single makes the click fail unless exactly one button in the window carries this label.
    /// </summary>
    private static void Click(string label) => Scenes.Find<LoginAuthenticationWindow>()!.SceneObject.FindAll<Button>()
        .Single(button => button.SceneObject.FindAll<Text>().Any(text => text.Value == label)).Click();

    /// <summary>The game's content with one file cut short.</summary>
    private string ContentWithout(string file)
    {
        var whole = new Platform().ContentFolder;
        var content = Path.Combine(Folder, "content");
        // The path must be one folder and a name. For "Title/heron" the folder Title is copied
        // file by file, and each file called heron, whatever its extension, gets three bytes.
        var changed = Path.GetDirectoryName(file)!;
        Directory.CreateDirectory(Path.Combine(content, changed));
        // The other folders are only linked, which spares copying them. The changed one must be a
        // real folder, or the damage would be written into the game's own content.
        foreach (var folder in Directory.GetDirectories(whole).Where(folder => Path.GetFileName(folder) != changed))
            Directory.CreateSymbolicLink(Path.Combine(content, Path.GetFileName(folder)), folder);
        foreach (var other in Directory.GetFiles(Path.Combine(whole, changed)))
        {
            var bytes = Path.GetFileNameWithoutExtension(other) == Path.GetFileName(file) ? [1, 2, 3] : File.ReadAllBytes(other);
            File.WriteAllBytes(Path.Combine(content, changed, Path.GetFileName(other)), bytes);
        }
        return content;
    }

    private sealed class Failing(Exception error) : IOwnServer
    {
        public ServerAccess Start() => throw error;
    }
}
