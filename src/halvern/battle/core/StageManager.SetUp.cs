using System;
using System.Collections;
using System.Collections.Generic;
using System.Diagnostics;
using System.IO;
using System.Linq;

namespace Halvern.Battle;

using Engine;
using Halvern.Battle.ActorActions;
using Tarn;

// Everything that a battle needs is loaded before it starts: play loads nothing.
public sealed partial class StageManager
{
    /// <summary>How long a copy of each template is drawn behind the cover.</summary>
    internal const float WarmUpSeconds = 0.03f;

    /// <summary>After the many common templates, until all their copies have been drawn and are gone.</summary>
    private const float SettleSeconds = 0.1f;

    private readonly Dictionary<string, Template> _pathToTemplate = [];

    /// <summary>Sets the battle up; it starts with the frame after that.</summary>
    /// <param name="controller">The way to play.</param>
    /// <param name="background">The scene of the place; empty for plain stars.</param>
    public Promise<NoValue> Init(IStageController controller, string background)
    {
        ArgumentNullException.ThrowIfNull(controller);
        if (_isInitialized)
            throw new InvalidOperationException("초기화된 상태에서 다시 호출할 수 없습니다.");

        Controller = controller;
        return Promise.CreateFromFrameTask(this, InitFrameTask(background));
    }

    /// <summary>Loads an actor's template, so that it can be spawned.</summary>
    public Promise<IPool> LoadActor(string templatePath)
    {
        if (_pathToTemplate.TryGetValue(Argument.NotEmpty(templatePath), out var known))
            return Promise.Resolve(this, PoolManager.Instance[known]);
        return Promise.CreateFromAsyncOperation(this, Resources.LoadLater<Template>(templatePath)).Then(request => Pool(templatePath, request.Asset));
    }

    /// <summary>Loads enemies with their minions and the turrets of both.</summary>
    public IEnumerator LoadEnemyActorsFrameTask(IEnumerable<string> enemyIds)
    {
        var enemies = enemyIds.Select(FindEnemy).ToArray();
        var minions = enemies.Where(enemy => enemy.MinionId.Length > 0).Select(enemy => FindEnemy(enemy.MinionId));
        foreach (var load in LoadActors(enemies.Concat(minions).SelectMany(TemplatePathsOf)))
        {
            yield return load;
            load.ThrowIfRejected();
        }
        yield return WarmUpSeconds;
    }

    private static EnemyData FindEnemy(string id) =>
        EnemyTable.Instance.GetEnemyData(id) ?? throw new KeyNotFoundException($"uniqueId: {id}과 일치하는 Enemy 테이블 레코드가 없습니다.");

    private static TurretData FindTurret(string id) =>
        TurretTable.Instance.GetTurretData(id, 1) ?? throw new KeyNotFoundException($"uniqueId: {id}과 일치하는 Turret 테이블 레코드가 없습니다.");

    private static IEnumerable<string> TemplatePathsOf(EnemyData enemy) =>
        enemy.TurretIds.Where(id => id.Length > 0).Select(id => FindTurret(id).TemplatePath).Prepend(enemy.TemplatePath);

    private IEnumerator InitFrameTask(string background)
    {
        var (battleshipInfo, turretInfos) = (Controller.Battleship, Controller.Turrets);
        if (!battleshipInfo.IsValid)
            throw new InvalidDataException("전함 정보가 유효하지 않습니다.");
        if (!turretInfos.All(turret => turret.IsValid))
            throw new InvalidDataException("포탑 정보가 유효하지 않습니다.");

        _logger.Info("스테이지 초기화 시작.");
        foreach (var step in SetUpSteps(background, battleshipInfo, turretInfos))
        {
            yield return step;
            step.ThrowIfRejected();
        }
        _isInitialized = true;
        _logger.Info("스테이지 초기화 완료.");
    }

    /// <summary>Each begins when the one before it has ended well.</summary>
    private IEnumerable<Promise<NoValue>> SetUpSteps(string background, BattleshipInfo battleshipInfo, TurretInfo[] turretInfos)
    {
        if (!string.IsNullOrEmpty(background))
            yield return Promise.CreateFromFrameTask(this, LoadBackgroundFrameTask(background));

        _logger.Info("공용 애셋 로드 시작.");
        yield return SoundManager.Instance.Init();
        yield return EffectManager.Instance.Init();
        yield return Promise.CreateFromFrameTask(this, LoadCommonActorsFrameTask(battleshipInfo, turretInfos));
        _logger.Info("공용 애셋 로드 완료.");

        _logger.Info("포탑 관리 윈도우 초기화 시작.");
        yield return _turretManagementWindow.Init(new TurretManagementWindowHandler(this), battleshipInfo, turretInfos);
        _turretManagementWindow.SceneObject.Active = false;
        _pauseWindow.Init();
        _pauseWindow.SceneObject.Active = false;
        _restartWindow.Init();
        _restartWindow.SceneObject.Active = false;
        _logger.Info("포탑 관리 윈도우 초기화 완료.");

        _logger.Info("스테이지 컨트롤러 초기화 시작.");
        yield return Promise.CreateFromFrameTask(this, Controller.OnInit());
        _logger.Info("스테이지 컨트롤러 초기화 완료.");
    }

    private IEnumerator LoadBackgroundFrameTask(string background)
    {
        _logger.Info($"배경 로드.({background})");
        yield return Scenes.LoadAdditive(background) ?? throw new InvalidDataException("배경을 로드할 수 없습니다.");

        _defaultBackground.Active = false;
        var camera = Scenes.FindTagged(BackgroundLayer.CameraTag) ?? throw new InvalidDataException("BackgroundCamera를 찾을 수 없습니다.");
        _cameraRig.SetBackgroundCamera(camera.Require<Camera>());
    }

    private IEnumerator LoadCommonActorsFrameTask(BattleshipInfo battleshipInfo, TurretInfo[] turretInfos)
    {
        var start = Stopwatch.GetTimestamp();
        string[] paths =
        [
            .. ProjectileTable.Instance.Select(projectile => projectile.TemplatePath),
            battleshipInfo.Data!.TemplatePath,
            .. turretInfos.Where(turret => turret.UpgradeValue > 0).Select(turret => turret.Data!.TemplatePath),
            .. DropPowerStone.TemplatePaths,
            "Turrets/AMTBeamCannon",
        ];
        foreach (var load in LoadActors(paths))
        {
            yield return load;
            load.ThrowIfRejected();
        }
        _logger.Info($"공용 액터 로드 완료.({Stopwatch.GetElapsedTime(start).TotalSeconds:0.000}s)");
        yield return SettleSeconds;
    }

    /// <summary>All load beside each other: one after the other, each would cost a frame.</summary>
    private Promise<IPool>[] LoadActors(IEnumerable<string> paths) => [.. paths.Where(path => path.Length > 0).Distinct().ToArray().Select(LoadActor)];

    private IPool Pool(string path, Template? template)
    {
        if (template is null)
            throw GameResources.Missing(path);
        if (_pathToTemplate.TryAdd(path, template))
            WarmUp(template);
        return PoolManager.Instance.CreatePool(template);
    }

    /// <summary>The graphics card gets models and pictures when they are first drawn; that mustn't be in play.</summary>
    private static void WarmUp(Template template)
    {
        var copy = template.New();
        foreach (var component in copy.FindAll<Component>())
            component.Enabled &= component is Renderer;
        copy.AddToScene().Destroy(WarmUpSeconds);
    }
}
