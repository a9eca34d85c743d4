using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.Battle.StageControllers;
using Halvern.Battle.UI;
using Halvern.Templates;
using Tarn;

namespace Tests;

/// <summary>Who fights whom, and where.</summary>
public sealed record BattlePlan
{
    public string Ship { get; init; } = "Standard";

    public int Tier { get; init; } = 3;

    public int Level { get; init; } = 1;

    /// <summary>Of all turrets, skills and enhancements; each stops at its highest.</summary>
    public int GearLevel { get; init; } = 1;

    /// <summary>What stands on the bases at the start, in their order: ids like "Std_Vulcan", empty for none.</summary>
    public string[] Turrets { get; init; } = [];

    /// <summary>The kinds that can be deployed.</summary>
    public string[] Enemies { get; init; } = [];

    public float EnemyLevel { get; init; }

    /// <summary>Templates to load besides, such as those of a test's own.</summary>
    public string[] Templates { get; init; } = [];

    /// <summary>Plays a whole mission from its first dialogue on, in place of the empty arena.</summary>
    public string Mission { get; init; } = "";

    /// <summary>A scene like "Background_Wreck"; empty for plain stars.</summary>
    public string Place { get; init; } = "";

    public int Stones { get; init; }

    public int Seed { get; init; } = 1;

    /// <summary>Whether buttons, radar and arcs come; pictures of small things do without.</summary>
    public bool ShowsConsole { get; init; } = true;

    /// <summary>Runs when tables and profile stand, before the scene loads: the moment to change either.</summary>
    public Action? Prepare { get; init; }
}

/// <summary>Plays a real battle in the running engine. Tests, pictures and benches share it.</summary>
public sealed class Battle : Seat
{
    private static BattlePlan _plan = new();

    private Battle()
    {
    }

    public StageManager Stage => StageManager.Instance;

    /// <summary>The battleship, also after its death.</summary>
    public Battleship Ship { get; private set; } = null!;

    public Health Hull => Ship.Require<Health>();

    public Vector2 ShipPosition => Ship.Transform.Position.AsVector2();

    public int Stones
    {
        get => Ship.PowerStoneManagement.PowerStone;
        set => Ship.PowerStoneManagement.PowerStone = value;
    }

    public IEnumerable<Enemy> Enemies => Stage.DeployedEnemies.Cast<Enemy>();

    /// <summary>Gives the player the plan's ship with everything unlocked, loads the scene and waits until its cover has gone.</summary>
    public static Battle Start(BattlePlan plan)
    {
        Load(plan, nameof(Arena));
        var battle = Join();
        for (var i = 0; i < plan.Turrets.Length; i++)
        {
            if (plan.Turrets[i].Length > 0)
                battle.Install(i, plan.Turrets[i]);
        }
        battle.PlayUntil(() => !FadeScreen.Instance.IsFading);
        return battle;
    }

    /// <summary>Plays a mission with the profile as it is, and leaves it so.</summary>
    public static Battle Rehearse(string missionId)
    {
        _plan = new() { Mission = missionId };
        Scenes.Load(nameof(Arena));
        return Join();
    }

    /// <summary>Gives the player the plan's ship, and begins to load a scene; <see cref="Join"/> waits for it.</summary>
    public static void Load(BattlePlan plan, string scene)
    {
        if (!Game.Instance.IsInitialized)
            Game.Instance.Init(restartOnUnhandledException: false).ThrowIfRejected();
        Outfit(plan);
        plan.Prepare?.Invoke();
        Chance.Seed = plan.Seed;
        _plan = plan;
        Scenes.Load(scene);
    }

    /// <summary>Waits for the first frame of the battle that the game itself is loading.</summary>
    public static Battle Join()
    {
        var battle = new Battle();
        battle.Play();
        battle.PlayUntil(() => StageManager.HasInstance && battle.Stage.IsStarted, limit: 10);
        battle.Ship = battle.Stage.Battleship!;
        return battle;
    }

    public void Install(int turretBase, string turretId)
    {
        var level = Math.Min(_plan.GearLevel, TurretTable.Instance.GetMaxLevel(turretId));
        Ship.Require<TurretManagement>().Install(turretBase, TurretTable.Instance.GetTurretData(turretId, level)!);
    }

    /// <summary>Lets an enemy come, as seen from the ship.</summary>
    public Enemy Deploy(string enemyId, Vector2 at) => Stage.DeployEnemy(enemyId, Stage.MissionLevel, at, isSurvival: false);

    /// <summary>Deploys an enemy that stays where it is and does nothing.</summary>
    public Enemy Park(string enemyId, Vector2 at)
    {
        var enemy = Deploy(enemyId, at);
        enemy.Enabled = false;
        enemy.Require<Body>().Velocity = Vector2.Zero;
        return enemy;
    }

    /// <summary>Presses a button of the console without the mouse, and lets the frame pass that acts on it.</summary>
    public void Press(BattleHUDButtonType type, int slot = 0)
    {
        Stage.HUD.PressButton(type, slot);
        Play();
    }

    /// <summary>Puts the mouse down beside the ship, and leaves it there until <see cref="LetGo"/>.</summary>
    public void Steer(Vector2 direction) => Do(new(InputKind.PointerDown, Camera.ViewSize / 2 + Maths.Normalize(direction) * 250));

    public void LetGo() => Do(new(InputKind.PointerUp, Camera.ViewSize / 2));

    /// <summary>Keeps the ship where it is: it never stops by itself.</summary>
    public void Anchor()
    {
        Ship.Require<Stat>().AddModifier(StatAttributeType.MovementAcceleration, AttributeModifierType.Rate, -1);
        Ship.Require<Body>().Velocity = Vector2.Zero;
    }

    public override string ToString()
    {
        if (Ship is null || !StageManager.HasInstance)
            return $"No battle runs in '{Scenes.Current.Name}'.";
        var wave = Stage.Controller is WaveStageController waves ? $"Wave {waves.CurrentWaveIndex + 1}, " : "";
        var enemies = Enemies.Select(enemy =>
            $"{enemy.Data.UniqueId} {enemy.Require<Health>().HitPoint:0} at {Vector2.Distance(enemy.Transform.Position.AsVector2(), ShipPosition):0}");
        return $"{wave}hull {Hull.HitPoint:0} of {Hull.MaxHitPoint:0}{(TimeHelper.Instance.IsPaused ? ", paused" : "")}; enemies: [{string.Join(", ", enemies)}].";
    }

    private static void Outfit(BattlePlan plan)
    {
        var player = PlayerManager.Instance;
        player.LoadDefaultPlayerData();
        player.ChooseMainBattleship(player.FindBattleshipIndex(plan.Ship));
        (player.Battleship.UpgradeValue, player.Battleship.Modules[0].UpgradeValue) = (plan.Tier, plan.Level);
        foreach (var gear in (UpgradeInfo[])[.. player.Turrets, .. player.Skills, .. player.Battleship.Enhances])
            gear.UpgradeValue = Math.Min(plan.GearLevel, gear.MaxValue);
        foreach (var data in (UpgradeData[])[.. player.Turrets.Select(turret => turret.Data!), .. player.Skills.Select(skill => skill.Data!)])
            player.InitUnlockFlag(data.UnlockFlagId);
    }

    [Scene(nameof(Arena))]
    private static IReadOnlyList<SceneObject> Scene() => _plan.Mission.Length > 0
        ? MissionScene.Of(_plan.Mission)
        : BattleScene.Of(new Arena(_plan), Hud.Make(), TurretWindow.Make(), BattleDialogs.Restart());

    /// <summary>A way to play in which nothing happens by itself.</summary>
    private sealed class Arena(BattlePlan plan) : StageController
    {
        public override IEnumerator OnInit()
        {
            yield return Stage.LoadEnemyActorsFrameTask(plan.Enemies);
            foreach (var path in plan.Templates)
                yield return Stage.LoadActor(path);
        }

        public override void OnStart()
        {
            TakeCommand(plan.Stones);
            Stage.MissionLevel = plan.EnemyLevel;
            Stage.HUD.EnableInput = true;
            Stage.Battleship!.BattleshipHandle.ActivePassive();
            BackButtonHandler.Instance.Push(Stage.HUD.OnClickMenu);
            if (!plan.ShowsConsole)
                return;
            Stage.HUD.ShowPowerStone();
            Stage.HUD.ShowMenuButton();
            ShowConsole();
        }

        public override void OnUpdate()
        {
        }

        protected override IEnumerable<Promise<NoValue>> SetUpSteps() => [Stage.Init(this, plan.Place)];

        protected override void OnBattleshipDied()
        {
        }
    }
}
