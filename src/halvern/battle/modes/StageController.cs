using System;
using System.Collections;
using System.Collections.Generic;
using System.Diagnostics;
using System.Linq;

namespace Halvern.Battle.StageControllers;

using Engine;
using Halvern.Battle.ActorComponents;
using Tarn;
using Tarn.Logging;

/// <summary>What all ways to play share. It stands on the object of the <see cref="StageManager"/>.</summary>
public abstract class StageController : Component, IStageController
{
    /// <summary>The panels that go when the battle ends.</summary>
    internal Group[] _hideCanvasGroups = [];

    /// <summary>Draws where the enemies of the whole battle appear.</summary>
    private readonly SimpleRandom _places = new();

    public virtual BattleshipInfo Battleship => Player.Battleship;

    public virtual TurretInfo[] Turrets => Player.Turrets;

    public virtual SkillInfo[] Skills => Player.Skills;

    protected StageManager Stage { get; private set; } = null!;

    protected ILogger Logger { get; private set; } = null!;

    protected static PlayerManager Player => PlayerManager.Instance;

    protected static float SceneTime => Clock.SinceSceneLoad;

    public abstract IEnumerator OnInit();

    public abstract void OnStart();

    public abstract void OnUpdate();

    protected override void OnCreated()
    {
        Logger = LogManager.Instance.GetLogger(GetType());
        Stage = Require<StageManager>();
    }

    protected override void OnFirstFrame() => this.StartTask(Await(SetUpSteps()));

    /// <summary>From the scene's start to <see cref="StageManager.Init"/>; each step begins when the one before it has ended well.</summary>
    protected abstract IEnumerable<Promise<NoValue>> SetUpSteps();

    /// <summary>The steps that a developer's start lacks: tables and a profile. None in a game that runs.</summary>
    protected static IEnumerable<Promise<NoValue>> StartGameSteps()
    {
        if (!Game.Instance.IsInitialized)
        {
            yield return Game.Instance.Init(restartOnUnhandledException: false);
            yield return Player.Load();
        }
        if (Player.Mission is null)
            Player.LoadDefaultPlayerData();
    }

    /// <summary>For a scene that was opened without a game: start-up loads what is missing.</summary>
    protected void GoToTitle()
    {
        Scenes.Load(0);
        SceneObject.Active = false;
    }

    protected static MissionData FindMission(string id) =>
        MissionTable.Instance.GetMissionData(id) ?? throw new KeyNotFoundException($"uniqueId: {id}과 일치하는 Mission 테이블 레코드가 없습니다.");

    protected static WaveData FindWave(string id) =>
        WaveTable.Instance.GetWaveData(id) ?? throw new KeyNotFoundException($"uniqueId: {id}과 일치하는 Wave 테이블 레코드가 없습니다.");

    /// <summary>Calls a handler after some game time; after none, with the next frame.</summary>
    protected static void After(ref TimerHandle timer, float seconds, Action handler)
    {
        TimerManager.Instance.SetTimer(ref timer, handler, seconds);
        if (seconds <= 0)
            timer = TimerManager.Instance.SetTimerForNextUpdate(handler);
    }

    /// <inheritdoc cref="After(ref TimerHandle, float, Action)"/>
    protected static void After(float seconds, Action handler)
    {
        var timer = TimerHandle.Null;
        After(ref timer, seconds, handler);
    }

    protected static IEnumerator LoadMusic(string musicPath, Action<AudioClip> loaded) => GameResources.RequireLater(Argument.NotEmpty(musicPath), loaded);

    /// <summary>Draws a schedule for each wave, beside the picture.</summary>
    protected IEnumerator BuildSchedules(IEnumerable<WaveData> waves, Action<WaveEnemyInfo[][]> built, string logPrefix = "")
    {
        var work = Workers.Run(() =>
        {
            var start = Stopwatch.GetTimestamp();
            return (Schedules: waves.Select(wave => WaveEnemyInfo.Build(wave.SpawnGroups, 0, _places)).ToArray(), Time: Stopwatch.GetElapsedTime(start));
        });
        yield return work;
        if (work.Error is not null)
            throw work.Error;
        Logger.Info($"{logPrefix}웨이브 정보 생성 완료.({work.Result.Time.TotalSeconds:0.000}s)");
        built(work.Result.Schedules);
    }

    /// <summary>Loads the music, the waves and the enemies of a mission.</summary>
    protected IEnumerator LoadMission(MissionData mission, Action<AudioClip?, WaveEnemyInfo[][]> loaded)
    {
        AudioClip? music = null;
        WaveEnemyInfo[][] waves = [];
        if (mission.HasMusic)
            yield return LoadMusic(mission.MusicPath, clip => music = clip);
        yield return BuildSchedules(mission.Waves.TakeWhile(id => id.Length > 0).Select(FindWave), built => waves = built);
        yield return LoadEnemies(waves, mission.Boss is { } boss ? [boss] : []);
        loaded(music, waves);
    }

    protected IEnumerator LoadEnemies(IEnumerable<WaveEnemyInfo[]> waves, IEnumerable<BossData> bosses)
    {
        var crowds = waves.Select(wave => wave.Select(entry => entry.EnemyId)).ToArray();
        yield return Stage.LoadEnemyActorsFrameTask(crowds.SelectMany(crowd => crowd).Concat(bosses.Select(boss => boss.EnemyId)).Distinct());
        foreach (var crowd in crowds)
            Stage.Stock(crowd);
        // The first collection after loading has all of the scene to move: better here than in mid-fight.
        GC.Collect();
    }

    /// <summary>Fills the battleship's purse, and hears of its death from now on.</summary>
    protected void TakeCommand(int powerStones)
    {
        var ship = Stage.Battleship!;
        ship.PowerStoneManagement.InitPowerStone(powerStones, ship.Data.BaseStat!.IsUseCoreEnergy);
        ship.Require<Health>().OnDied.AddListener(OnDied);
    }

    protected abstract void OnBattleshipDied();

    /// <summary>Lets the rings around the ship and the buttons come; the menu's is left to those who have a menu.</summary>
    protected void ShowConsole()
    {
        Stage.HitPointIndicator.Show();
        Stage.Radar.Show();
        Stage.HUD.ShowPowerStoneRangeGuide();
        Stage.HUD.ShowTurretManagementButton();
        Stage.HUD.ShowEnhanceButtons();
        Stage.HUD.ShowSkillButtons();
    }

    protected void HideConsole()
    {
        Stage.HUD.EnableInput = false;
        foreach (var group in _hideCanvasGroups)
            (group.Alpha, group.BlocksTouches) = (0, false);
        Stage.HitPointIndicator.HideImmediate();
        Stage.Radar.HideImmediate();
    }

    private static IEnumerator Await(IEnumerable<Promise<NoValue>> steps)
    {
        foreach (var step in steps)
        {
            yield return step;
            step.ThrowIfRejected();
        }
    }

    private void OnDied(Health.Died msg)
    {
        msg.Sender.OnDied.RemoveListener(OnDied);
        OnBattleshipDied();
    }
}
