using System;
using System.Collections.Generic;

namespace Halvern.Battle.StageControllers;

using Engine;
using Halvern.Battle.UI;
using State = Tarn.FsmState<SurvivalStageController.StageState, SurvivalStageController.StageEvent>;

// How a run ends, and what it brings. One that is left through the menu brings nothing.
public sealed partial class SurvivalStageController
{
    private const int StonesPerSecond = 10;

    internal SurvivalResultWindow _resultWindow = null!;
    internal AudioClip _resultMusic = null!;

    /// <summary>From the end of the run to its result.</summary>
    internal float _resultWaitingTime = 2;

    private Result _result;

    public enum Result
    {
        NONE,
        TimeOver,
        SurvivalEnd,
    }

    /// <summary>From then on no group changes or starts.</summary>
    private bool IsFinished => _result != Result.NONE;

    /// <summary>Notes how the run ends; the next update settles it. Until then the last result holds.</summary>
    public void Finish(Result result)
    {
        CheckFinish(_stageFsm.IsPlaying, result);
        _result = result;
    }

    /// <summary>The rewards that a time reaches and that may be paid; the record notes them as paid.</summary>
    private static List<SurvivalRewardData> GrantSpecialRewards(SurvivalInfo record, float time)
    {
        var granted = SurvivalRewardTable.Instance.SurvivalRewardList.FindAll(row => row.Time <= time && (row.Repeatable || row.Level > record.RewardLevel));
        if (granted is [.., var highest])
            record.RewardLevel = Math.Max(record.RewardLevel, highest.Level);
        return granted;
    }

    /// <summary>Settles a run that has ended, and answers whether it has.</summary>
    private bool CheckResult()
    {
        if (!IsFinished)
            return false;

        Logger.Info($"서바이벌 종료.({SceneTime:0.000})");
        MusicManager.Instance.Stop();
        Settle(Player.Survival, (float)_recordTime);
        if (_result == Result.TimeOver)
            MakeBattleshipIndestructible();
        _stageFsm.Event(StageEvent.Settled);
        return true;
    }

    private void Settle(SurvivalInfo record, float time)
    {
        record.CompleteCount++;
        (record.BestTime, record.LastTime) = (MathF.Max(record.BestTime, time), time);
        SocialHelper.Instance.Achievements.SurvivalCompleteCount.Increment(1);
        SocialHelper.Instance.Leaderboards.SurvivalBestTime.ReportScore((long)MathF.Round(time * 1000));

        var reward = (int)time * StonesPerSecond;
        Earn(CashType.OutGamePowerstone, reward);
        var specialRewards = GrantSpecialRewards(record, time);
        Logger.Info($"플레이 시간: {time:0.000}");
        Logger.Info($"웨이브 수: {_waveCount}");
        Logger.Info($"보상: {reward}");
        Logger.Info($"플레이 횟수: {record.PlayCount}");
        Logger.Info($"완료 횟수: {record.CompleteCount}");

        // The server adds the special rewards, and answers with the new sum.
        ServerManager.Instance.EndOfSurvivalMission(record, time, reward, specialRewards);
        // The last wave wasn't survived.
        _resultWindow.Set(time, _waveCount - 1, reward, specialRewards);
    }

    private void StandDown(State state)
    {
        TimerManager.Instance.ClearTimer(_groupTimer);
        HideConsole();
        After(_resultWaitingTime, state.Finish);
    }

    /// <summary>This pause is never lifted: the result stands over a battle that stands still.</summary>
    private void ShowResult(State state)
    {
        TimeHelper.Instance.Pause();
        MusicManager.Instance.Play(_resultMusic);
        _resultWindow.SceneObject.Active = true;
        _resultWindow.Show();
        state.Finish();
    }
}
