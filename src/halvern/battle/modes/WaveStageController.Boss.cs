/*
 * Brings at most one boss at a time into a battle, with its music, alert and time limit, and
 * reports its fate to the derived class. CallBoss deploys it at once or through a timer. Its death
 * clears the timers and leads to OnBossDefeated; its despawn frees Boss and leads to OnBossGone. A
 * derived class that overrides OnStart must call this one, or the alert and the countdown stay as
 * the scene left them.
 */
using System;
using System.Collections;

namespace Halvern.Battle.StageControllers;

using Engine;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.Battle.UI;

public abstract partial class WaveStageController
{
    internal BossAlert _bossAlert = null!;
    internal CountdownTimer _countdownTimer = null!;

    private TimerHandle _deployBossTimer;
    private TimerHandle _timeOverTimer;

    /// <summary>From its deployment until its body is gone.</summary>
    public Enemy? Boss { get; private set; }

    public override void OnStart()
    {
        _countdownTimer.SceneObject.Active = false;
        _bossAlert.SceneObject.Active = false;
    }

    /// <summary>Lets a boss come, now or after its start time.</summary>
    protected void CallBoss(BossData boss, float level)
    {
        if (boss.HasStartTime)
            After(ref _deployBossTimer, boss.StartTime, () => DeployBoss(boss, level));
        else
            DeployBoss(boss, level);
    }

    /// <summary>A boss that hasn't come yet stays away, and no time runs out.</summary>
    protected void ClearBossTimers()
    {
        TimerManager.Instance.ClearTimer(_deployBossTimer);
        TimerManager.Instance.ClearTimer(_timeOverTimer);
        _countdownTimer.SceneObject.Active = false;
    }

    /// <summary>Also for a boss that leaves alive.</summary>
    protected abstract void OnBossDefeated();

    /// <summary>Its death has been played to the end.</summary>
    protected virtual void OnBossGone()
    {
    }

    protected abstract void OnTimeOver();

    /// <summary>The music before it has faded out by now.</summary>
    protected abstract void OnBossMusicPlays(AudioClip clip);

    private void DeployBoss(BossData boss, float level)
    {
        // Boss is freed only at the despawn, so calling the next one straight from OnBossDefeated
        // ends here.
        if (Boss is not null)
            throw new InvalidOperationException("보스가 스폰된 상태에서 다시 호출할 수 없습니다.");

        Boss = Stage.DeployEnemy(boss.EnemyId, level, WaveEnemyInfo.GetRelativePosition(boss.Angle, boss.Distance), IsSurvival);
        Boss.Require<Health>().OnDied.AddListener(OnBossDied);
        Boss.OnDespawned.AddListener(OnBossDespwaned);
        if (boss.HasMusic)
            this.StartTask(PlayBossMusicFrameTask(boss.MusicPath));
        if (boss.ShowWarning)
        {
            _bossAlert.SceneObject.Active = true;
            _bossAlert.Show(() => _bossAlert.SceneObject.Active = false);
        }
        if (boss.HasTimeLimit)
        {
            // The timer must be set first: the countdown on screen is handed its handle.
            After(ref _timeOverTimer, boss.TimeLimit, OnTimeOver);
            _countdownTimer.SceneObject.Active = true;
            _countdownTimer.ReStart();
            _countdownTimer.Show(boss.TimeLimit, _timeOverTimer);
        }
        Logger.Info($"보스 생성.({SceneTime:0.000})");
    }

    /// <summary>
    /// DeployBoss doesn't wait for this task, so the boss may be fighting before its music has
    /// loaded.
    /// </summary>
    private IEnumerator PlayBossMusicFrameTask(string musicPath)
    {
        AudioClip music = null!;
        yield return LoadMusic(musicPath, clip => music = clip);
        MusicManager.Instance.Play(music);
        yield return MusicManager.DefaultFadeTime;
        OnBossMusicPlays(music);
    }

    private void OnBossDied(Health.Died msg)
    {
        // Its absence later tells OnBossDespwaned that this death has been dealt with.
        msg.Sender.OnDied.RemoveListener(OnBossDied);
        ClearBossTimers();
        OnBossDefeated();
    }

    private void OnBossDespwaned(Actor.Despawned msg)
    {
        if (msg.Sender != Boss)
            throw new InvalidOperationException("msg.Sender가 _boss와 일치하지 않습니다.");

        var health = Boss.Require<Health>();
        // Still listening means that the boss leaves without having died; it is then counted as
        // defeated here, so that OnBossDefeated comes once for each boss.
        if (health.OnDied.HasListener(OnBossDied))
            OnBossDied(new(health));
        Boss.OnDespawned.RemoveListener(OnBossDespwaned);
        // Before OnBossGone, so that an override may already call another boss.
        Boss = null;
        OnBossGone();
    }
}
