using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern.Battle;
using Halvern.Battle.ActorActions;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.StageControllers;
using Halvern.Battle.UI;
using Halvern.LobbyNew;
using Tests;

namespace Bench.Soak;

/// <summary>
/// Sits between the player and the game, and adds what nobody planned for: clicks, keys, lost focus, long frames and
/// deaths. It likes the moments in which something has just changed, and tires of each scene after a while.
/// </summary>
internal sealed class Meddler : IDisposable
{
    private static readonly Key[] Keys = [.. Enum.GetValues<Key>().Except([Key.F1, Key.F12])];

    private readonly Random _dice;
    private readonly HeadlessGraphics _graphics;
    private readonly InputFrame _input = new();
    private Scene? _scene;
    private int _moment;
    private float _tiresAt;
    private float _focusReturnsAt;
    private float _deadliness;
    private int _eagerFrames;
    private Key? _heldKey;

    public Meddler(Random dice, HeadlessGraphics graphics)
    {
        (_dice, _graphics) = (dice, graphics);
        Seat.Tick = Tick;
    }

    /// <summary>As the game's clock has counted them, at single speed and with the pauses.</summary>
    public double Hours { get; private set; }

    /// <summary>Whether it leaves the player alone until the next scene.</summary>
    public bool IsTired => _scene == Scenes.Current && Clock.RealNow >= _tiresAt;

    private static StageManager? Stage => StageManager.HasInstance && StageManager.Instance.IsStarted ? StageManager.Instance : null;

    /// <summary>Whether enemies have begun to come: before that nothing can die. The tutorial's belong to its script.</summary>
    private static bool HasFightBegun => Stage?.Controller
        is MissionStageController { CurrentState: >= MissionStageController.StageState.InProgress and not MissionStageController.StageState.StartStory }
        or SurvivalStageController { CurrentState: not SurvivalStageController.StageState.WaitingToStart };

    /// <summary>Those whom shots have hurt. Nobody else is struck down, so that a fight in which guns achieve nothing gets stuck.</summary>
    public static IEnumerable<Actor> Wounded =>
        StageManager.Instance.DeployedEnemies.Where(enemy => enemy.Require<Health>() is var health && health.HitPoint < health.MaxHitPoint);

    /// <summary>Takes a share of the full hit points in the next frame, when shots do.</summary>
    public static void Hurt(Actor actor, float share)
    {
        var health = actor.Require<Health>();
        StageManager.Instance.AddAction<ApplyDamage>(actor, ActorActionStage.Damage)
            .Set(health, default, default, actor.Transform.Position, share * health.MaxHitPoint, isCritical: false);
    }

    public void Dispose() => Seat.Tick = Loop.Tick;

    private void Tick(double seconds, InputFrame player)
    {
        if (_scene != Scenes.Current)
            EnterScene();
        _input.Events.Clear();
        _input.Events.AddRange(player.Events);
        if (_heldKey is { } key && (IsTired || OneIn(4)))
        {
            _input.Events.Add(new(InputKind.KeyUp, Key: key));
            _heldKey = null;
        }
        if (!IsTired)
            Meddle(ref seconds);

        // Some frames are drawn too, as far as that goes without a card.
        _graphics.IsWatched = Clock.Frame % 16 == 0;
        _input.HasFocus = Clock.RealNow >= _focusReturnsAt;
        Loop.Tick(seconds, _input);
        Hours += Clock.RealFrameSeconds / 3600.0;
    }

    private void EnterScene()
    {
        _scene = Scenes.Current;
        var patience = _scene.Name switch { "Mission" => 300, "Survival" => 900, "Tutorial" => 200, _ => 40 };
        _tiresAt = Clock.RealNow + _dice.NextSingle() * patience;
        _focusReturnsAt = 0;
        _deadliness = OneIn(2) ? 0 : 0.03f * _dice.NextSingle();
    }

    private void Meddle(ref double seconds)
    {
        var moment = Moment();
        if (moment != _moment && OneIn(3))
            _eagerFrames = _dice.Next(1, 12);
        _moment = moment;
        if (!OneIn(_eagerFrames-- > 0 ? 2 : Stage is null ? 8 : 60))
            return;

        if (OneIn(4))
            seconds = OneIn(8) ? 0 : 2 * Math.Pow(_dice.NextDouble(), 3);
        var isFateful = HasFightBegun && PlayFate(Stage!);
        if (OneIn(16))
            _focusReturnsAt = Clock.RealNow + _dice.NextSingle();
        // The window hands over one press a frame.
        if (_input.Events.Exists(happened => happened.Kind is InputKind.PointerDown or InputKind.KeyDown))
            return;
        if (isFateful && OneIn(3))
            Press(Key.Back);
        else
            Fumble();
    }

    /// <summary>Changes whenever a battle enters a new phase, a window moves, a boss comes or goes or the last enemy is left.</summary>
    private static int Moment() => Stage is not { } stage ? 0 : HashCode.Combine(
        (stage.Controller as MissionStageController)?.CurrentState,
        (stage.Controller as SurvivalStageController)?.CurrentState,
        (stage.Controller as WaveStageController)?.Boss?.GetHealth.IsDead,
        stage._turretManagementWindow._state,
        stage._pauseWindow?._modalWindow._state,
        stage.DeployedEnemies.Count == 1,
        stage.HUD.SkillButtons.Count(button => button.Phase == BattleshipSkillButton.ButtonState.Cast));

    /// <returns>Whether somebody is struck down.</returns>
    private bool PlayFate(StageManager stage)
    {
        var (killsEnemies, sinksShip) = (OneIn(6), _dice.NextSingle() < _deadliness);
        foreach (var enemy in killsEnemies ? Wounded : [])
            Hurt(enemy, enemy == ((WaveStageController)stage.Controller).Boss && !OneIn(5) ? 0.1f : 1);

        if (stage.Battleship is { } ship && sinksShip)
            Hurt(ship, 1);
        else if (OneIn(8))
            stage.Battleship?.PowerStoneManagement.CollectPowerStone(_dice.Next(1, 300));
        return killsEnemies || sinksShip;
    }

    private void Fumble()
    {
        switch (_dice.Next(10))
        {
            case 0:
                Press(Key.Back);
                break;
            case 1:
                Press(OneIn(3) ? Key.Enter : Keys[_dice.Next(Keys.Length)]);
                break;
            case 2:
                Click(Anywhere());
                break;
            default:
                Click(AnyControl());
                break;
        }
    }

    private void Press(Key key)
    {
        if (_heldKey is null)
            _input.Events.Add(new(InputKind.KeyDown, Key: (_heldKey = key).Value));
    }

    /// <summary>Now and then it is a drag.</summary>
    private void Click(Vector2 at)
    {
        if (Interface.FindAt(at)?.FindUpwards<Control>() is { } target && Spares(target))
            return;
        var end = OneIn(10) ? AnyControl() : at;
        _input.Events.AddRange([new(InputKind.PointerUp, at), new(InputKind.PointerDown, at), new(InputKind.PointerMove, end), new(InputKind.PointerUp, end)]);
    }

    /// <summary>It never quits the game, and seldom takes the ways that would leave no time for whole battles.</summary>
    private bool Spares(Control target)
    {
        if (LobbyManager.HasInstance && LobbyManager.Instance is var lobby)
            return Holds(lobby._quitConfirmWindow._quitButtonText) || target == lobby._optionWindow._tutorialButton && !OneIn(4);
        return Stage?._pauseWindow is { } pause && (Holds(pause._quitButtonText) || Holds(pause._restartButtonText)) && !OneIn(6);

        bool Holds(Text label) => label.SceneObject.FindUpwards<Control>() == target;
    }

    /// <summary>Mostly one that nothing covers.</summary>
    private Vector2 AnyControl()
    {
        List<Control> controls = [.. Scenes.All.SelectMany(scene => scene.Roots).SelectMany(root => root.FindAll<Control>(onlyActive: true))];
        for (var tries = 0; controls.Count > 0 && tries < 8; tries++)
        {
            var control = controls[_dice.Next(controls.Count)];
            if (tries == 7 || Interface.FindAt(Mouse.CenterOf(control))?.FindUpwards<Control>() == control)
                return Mouse.CenterOf(control);
        }
        return Anywhere();
    }

    private Vector2 Anywhere() => new Vector2(_dice.NextSingle(), _dice.NextSingle()) * Camera.ViewSize;

    private bool OneIn(int count) => _dice.Next(count) == 0;
}
