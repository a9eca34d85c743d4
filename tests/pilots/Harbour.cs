using System;
using Engine;
using Halvern;

namespace Tests.Pilots;

/// <summary>The ways through the lobby.</summary>
public sealed class Harbour(Sitting sitting) : Seat
{
    private static PlayerManager Player => PlayerManager.Instance;

    public void Arrive()
    {
        DebugOptions.Current.SkipIntro = true;
        PlayUntil(() => Scenes.Current.Name is "Lobby(New)" or "Tutorial");
        ServerManager.Instance.TutorialComplete();
    }

    public Battle Launch(Watch watch)
    {
        sitting.Rest(TimeSpan.FromMinutes(5));
        ServerManager.Instance.GetCaptain();
        Player.IsPlayerExtra = watch.IsExtra;
        var mission = watch.IsExtra ? Player.ExtraMission : Player.Mission;
        mission.Set(watch.Difficulty, watch.Chapter, watch.Index);
        mission.PlayCount++;
        ServerManager.Instance.StartMission(mission);
        Scenes.Load("Mission");
        return Battle.Join();
    }

    public void Return(Battle battle) => battle.SkipToResult();

    public void Choose(int ship) => ServerManager.Instance.ChooseMainBattleship(ship);

    public void Buy(UpgradeInfo info)
    {
        info.Upgrade();
        Player.SetUnlockFlag(info.ReleaseUnlockFlag);
    }
}
