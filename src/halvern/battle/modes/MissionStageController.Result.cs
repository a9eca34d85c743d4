using System;
using System.Collections.Generic;
using System.Linq;

namespace Halvern.Battle.StageControllers;

using Engine;
using Halvern.Battle.UI;

// What a won mission brings. A lost one changes nothing.
public sealed partial class MissionStageController
{
    /// <summary>Stones are paid this many times; the result window's tag says so.</summary>
    private const int StoneMultiple = 2;

    internal MissionResultWindow _resultWindow = null!;
    internal AudioClip _missionSuccessMusic = null!;
    internal AudioClip _missionFailedMusic = null!;
    internal ReviewPrompt _reviewPrompt = ReviewPrompt.OfThisBuild;

    private bool _hasEndedChapter;

    private void PrepareResultWindow()
    {
        if (IsTest)
            _resultWindow.Init(Data, _maxHitPoint, 0);
        else
            _resultWindow.Init(Mission, _maxHitPoint);
        _resultWindow.SceneObject.Active = false;
    }

    /// <returns>Whether the server has taken the whole report.</returns>
    private bool SettleSuccess()
    {
        var mission = Mission;
        var rank = Data.GetRank(_resultHitPoint / _maxHitPoint);
        Log.Plain($"<color=yellow> 미션 클리어 랭크 : {rank} / 이전 미션 랭크 : {mission.Rank}</color>");
        Log.Plain($"<color=yellow> 미션 클리어 랭크 추가 값 : {rank - mission.Rank}</color>");

        Player.TotalMissionRank += Math.Max(rank - mission.Rank, 0);
        mission.BestTime = mission.ClearCount > 0 ? MathF.Min(_playTime, mission.BestTime) : _playTime;
        mission.Rank = Math.Max(rank, mission.Rank);
        mission.ClearCount++;
        ReportAchievements(mission);
        Earn(CashType.OutGamePowerstone, StoneMultiple * Data.GetReward(rank));
        Earn(CashType.TierUPCash, Data.GetMineralReward(rank));

        var server = ServerManager.Instance;
        return server.EndOfMission(mission, _playTime)
            && server.RewardOfCaptainResource(Player.Cash(CashType.OutGamePowerstone), Player.Cash(CashType.TierUPCash), Player.ActPoint);
    }

    private void ReportAchievements(MissionInfo mission)
    {
        var achievements = SocialHelper.Instance.Achievements;
        var index = mission.ChapterNumber - 1;
        if (index >= achievements.ChapterClear.Count)
            return;

        if (mission.Chapter.IsCleared)
            achievements.ChapterClear[index].Unlock();
        if (mission.Chapter.MissionResults.All(result => result.Rank >= Data.MaxRank))
            achievements.ChapterPerfectClear[index].Unlock();
    }

    private void CreditSuccess()
    {
        // What it unlocks comes after it: the server mustn't open the next difficulty for a clear that it never hears of.
        var isReported = !IsTest && SettleSuccess();
        _resultWindow.SetSuccess(_resultHitPoint, _playTime, isReported ? ReleaseUnlockFlags() : null);
        _hasEndedChapter = isReported && OpenNextMission();
    }

    private void ShowResult()
    {
        MusicManager.Instance.Play(IsWon ? _missionSuccessMusic : _missionFailedMusic);
        _resultWindow.SceneObject.Active = true;
        _resultWindow.Show(_hasEndedChapter && !Player.ReviewComplete && _reviewPrompt.IsOffered, _reviewPrompt.Show);
    }

    /// <returns>The flags to announce; none when the player has had them all.</returns>
    private List<string>? ReleaseUnlockFlags()
    {
        if (Player.HasUnlockFlags(Data.UnlockFlags))
            return null;
        Player.SetUnlockFlags(Data.UnlockFlags);
        return Data.UnlockFlags;
    }

    /// <summary>After a first clear, opens what comes next.</summary>
    /// <returns>Whether it was the first clear of a chapter's last mission.</returns>
    private bool OpenNextMission()
    {
        var mission = Mission;
        if (mission.ClearCount != 1)
            return false;
        if (mission.IsLastMissionOfDifficulty)
            return true;

        var endsChapter = mission.MissionIndex + 1 == mission.Chapter.MissionResults.Length;
        if (endsChapter)
            mission.Set(mission.Difficulty, mission.ChapterNumber + 1, 0);
        else
            mission.Set(mission.MissionIndex + 1);
        return ServerManager.Instance.OpenNewMission(mission) && endsChapter;
    }
}
