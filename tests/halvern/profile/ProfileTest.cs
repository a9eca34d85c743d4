using System;
using System.Collections.Generic;
using System.Linq;
using System.Net.Http;
using System.Threading;
using Desktop;
using Engine;
using Halvern;
using Xunit;

namespace Tests;

/// <summary>A real game server in this process.</summary>
public sealed class ServerFixture : FolderTest
{
    public ServerFixture() => Server = new(Folder);

    internal OwnServer Server { get; }

    public override void Dispose()
    {
        Server.Dispose();
        base.Dispose();
    }
}

/// <summary>A new player with the game's own tables, signed in to a real game server.</summary>
public abstract class ProfileTest : EngineTest, IClassFixture<ServerFixture>
{
    protected ProfileTest(ServerFixture fixture)
    {
        foreach (var table in GameTables.All)
            Assert.True(table.Load(""), table.Name);

        GameServers.Own = fixture.Server;
        GameServers.Open();
        NoticeWindow.Init();
        GameTemplates.Make("PlayerManager");
        GameTemplates.Make("ServerManager");
        Server._http = new(Line);
        SignIn();
    }

    protected override Platform Platform => new() { DataFolder = Folder };

    protected static PlayerManager Player => PlayerManager.Instance;

    protected static ServerManager Server => ServerManager.Instance;

    /// <summary>The line to the server.</summary>
    private protected Line Line { get; } = new();

    public override void Dispose()
    {
        base.Dispose();
        GameServers.Own = null;
    }

    /// <summary>What the next start of the game does.</summary>
    protected static void SignIn() => Assert.True(Player.Login().HasValue);

    /// <summary>Goes on as another computer would, whose captain is new.</summary>
    protected static void ChangeDevice()
    {
        Settings.Set("uuid", "a damaged one counts as none");
        Server.SceneObject.Destroy();
        GameTemplates.Make("ServerManager");
        SignIn();
    }

    protected static void Own(int powerStones = 0, int minerals = 0, int ap = 20) =>
        Assert.True(Server.RewardOfCaptainResource(powerStones, minerals, ap));

    /// <summary>Everything that the player has and that lasts, as a text to compare.</summary>
    protected static string Progress()
    {
        var (data, survival) = (Player._playerData, Player.Survival);
        return string.Join('\n',
        [
            $"{data.GetCash(CashType.OutGamePowerstone)} {data.GetCash(CashType.TierUPCash)} {data.ActPoint} {data.LobbyAdRemaindCount}",
            $"{data.TutorialComplete} {data.ReviewComplete} {data.SelectedBattleshipIndex} {string.Join(' ', data.UnlockFlags)}",
            $"{survival.PlayCount} {survival.CompleteCount} {survival.LastTime} {survival.BestTime} {survival.RewardLevel}",
            $"{data.Stats.SkillUseCount} {data.Stats.EnhanceUseCount}",
            .. from items in data.Upgrades from item in items select $"{item}",
            .. from track in (MissionTrack[])[data.Story, data.Extra] select $"{track.Difficulty} {track.ChapterNumber} {track.MissionIndex}",
            .. from missions in data.Story.Missions().Concat(data.Extra.Missions())
               from mission in missions
               let result = mission.Result
               select $"{mission.Id} {result.PlayCount} {result.ClearCount} {result.Rank} {result.BestTime}",
        ]);
    }
}

/// <summary>Notes every request; it can go dead and answer in the server's place.</summary>
internal sealed class Line : DelegatingHandler
{
    public Line() : base(new SocketsHttpHandler { UseProxy = false })
    {
    }

    public List<string> Calls { get; } = [];

    /// <summary>How many more requests reach the server.</summary>
    public int Left { get; set; } = int.MaxValue;

    /// <summary>What the game meets when no more of them do.</summary>
    public Exception End { get; set; } = new HttpRequestException("The line is dead.");

    /// <summary>What every request gets instead of the server's answer.</summary>
    public string? Reply { get; set; }

    protected override HttpResponseMessage Send(HttpRequestMessage request, CancellationToken cancellationToken)
    {
        if (Left-- <= 0)
            throw End;
        Calls.Add($"{request.Method} {request.RequestUri!.AbsolutePath.TrimStart('/')}");
        return Reply is null ? base.Send(request, cancellationToken) : new() { Content = new StringContent(Reply) };
    }
}
