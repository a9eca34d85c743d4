using System;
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
using Tests;
using Tests.Pilots;

namespace Bench.Soak;

/// <summary>
/// A player whom nothing surprises: it has no plan, looks at the screen and does the next sensible thing. Once the
/// meddler leaves it alone it makes for the next scene, and when it can't get there, the game is stuck.
/// </summary>
internal sealed class Veteran(Sitting sitting, Meddler meddler, Random dice) : Seat
{
    private const float StuckSeconds = 400;
    private const float Glance = 0.3f;

    private readonly SortedDictionary<string, int> _tally = [];
    private Scene _scene = null!;

    /// <summary>On the way to the lobby, when nothing of the last scene is left.</summary>
    public event Action? Returning;

    private static PlayerManager Player => PlayerManager.Instance;

    private static StageManager Stage => StageManager.Instance;

    private static bool IsWindowOpen => Scenes.Find<ModalWindow>() is not null;

    private bool HasLeft => Scenes.Current != _scene;

    /// <summary>Plays until the scene is over.</summary>
    /// <exception cref="TimeoutException">It never is.</exception>
    public void PlayScene()
    {
        _scene = Scenes.Current;
        switch (_scene.Name)
        {
            case "Lobby(New)":
                VisitLobby();
                break;
            case "Tutorial":
                Learn();
                break;
            case "Mission" or "Survival":
                Fight();
                break;
            case "SceneChanger" when SceneChanger.CurrentScene == SceneType.Lobby && ServerManager.Instance.IsLogin:
                ReturnToLobby();
                break;
        }
        // The title, and the scenes between scenes, end by themselves unless they have something to tell.
        Repeat(() =>
        {
            if (IsWindowOpen)
                PressBack();
            Play();
        });
    }

    /// <summary>What it has been through.</summary>
    public override string ToString() => string.Join(", ", _tally.Select(entry => $"{entry.Value} {entry.Key}"));

    private void ReturnToLobby()
    {
        Returning?.Invoke();
        // Not every time: what goes wrong in a profile may need several battles to show.
        if (dice.Next(2) > 0)
            return;
        Merits.CompareWithServer();
        if (Player.TutorialComplete)
            Merits.Invent(dice);
    }

    private void VisitLobby()
    {
        Repeat(() => Play(), until: () => meddler.IsTired);
        // One window may lead to the next, or to another scene.
        for (var calm = 0; calm < 3; calm++)
        {
            Repeat(PressBack, until: () => !IsWindowOpen && Scenes.Find<RewardWindow>() is null);
            if (!HasLeft)
                Play(1);
        }
        if (HasLeft)
            return;

        var harbour = new Harbour(sitting);
        if (dice.Next(8) == 0 && Player.HasUnlockFlag("Lobby_Survival"))
            harbour.StartSurvival();
        else
            harbour.Start(Merits.AnyOpenWatch(dice));
    }

    private void Learn()
    {
        Count("tutorials");
        new Pupil { Meanwhile = () => Repeat(PressBack, until: () => !IsWindowOpen) }.LearnUntil(() => HasLeft);
    }

    private void Fight()
    {
        Repeat(() => Play(), until: () => StageManager.HasInstance && Stage.IsStarted);
        if (HasLeft)
            return;

        var controller = (WaveStageController)Stage.Controller;
        HashSet<string> seen =
        [
            Player.Battleship.UniqueId,
            controller is SurvivalStageController ? "survival runs" : Player.IsPlayerExtra ? "extra missions" : $"{(DifficultyType)Player.Difficulty} missions",
        ];
        Repeat(() =>
        {
            if (controller.Boss is not null)
                seen.Add("with a boss");
            if (Clock.Scale > 1)
                seen.Add("at double speed");
            if (Scenes.Find<ResultWindow>() is { } result)
                seen.Add(Stage.Battleship is null ? "lost" : "won");
            Act(controller);
        });
        foreach (var what in seen)
            Count(what);
    }

    private void Act(WaveStageController controller)
    {
        if (Scenes.Find<RewardWindow>() is { } card)
            Click(card._button);
        else if (IsWindowOpen || Scenes.Find<DialoguePlayer>() is not null)
            PressBack();
        else if (Scenes.Find<ResultWindow>() is { _state: ShowState.Active } result)
            Click(Any(result._buttonGroup.SceneObject.FindAll<Button>(onlyActive: true)));
        else if (Scenes.Find<StoryScreen>() is { _skipButton.ActiveInScene: true } story)
            Click(story._skipButton.FindBelow<Button>()!);
        else if (Stage._turretManagementWindow._state == ShowState.Active)
            FitTurret(Stage._turretManagementWindow);
        else if (Stage.HUD.EnableInput && !TimeHelper.Instance.IsPaused && Stage.Battleship is { } ship)
            Fly(ship, controller);
        Play(Glance);
    }

    private void FitTurret(TurretManagementWindow window)
    {
        var cards = window.TurretButtons.Where(card => card is { IsLocked: false, Installable: true }).ToList();
        var bases = window.SceneObject.FindAll<TurretBaseButton>().ConvertAll(Mouse.CenterOf);
        if (cards.Count == 0 || dice.Next(5) == 0)
        {
            PressKey(Key.Enter);
            return;
        }
        Click(Any(cards));
        Click(Any(bases));
    }

    private void Fly(Battleship ship, WaveStageController controller)
    {
        if (meddler.IsTired)
        {
            HastenTheEnd(ship, controller);
        }
        else if (dice.Next(6) == 0)
        {
            Click(Any<Component>([.. Stage.HUD.SkillButtons, .. Stage.HUD.SkillButtons, .. Stage.HUD.EnhanceButtons]));
            return;
        }

        var way = Stage.DeployedEnemies.Concat(Stage.DeployedPowerstones).Select(actor => (actor.Transform.Position - ship.Transform.Position).AsVector2())
            .DefaultIfEmpty(Vector2.UnitY).MinBy(way => way.Length());
        var at = Camera.ViewSize / 2 + 250 * Maths.Normalize(way + 300 * Maths.Direction(360 * dice.NextSingle()));
        Do(new(InputKind.PointerDown, at));
        Play(Glance);
        Do(new(InputKind.PointerUp, at));
    }

    /// <summary>
    /// A survival run ends with a death, a mission with a victory: it must be possible with a gun on each base, while a single
    /// slow one may take too long.
    /// </summary>
    private void HastenTheEnd(Battleship ship, WaveStageController controller)
    {
        foreach (var enemy in Meddler.Wounded)
            Meddler.Hurt(enemy, 0.1f);
        if (controller is SurvivalStageController { CurrentState: not SurvivalStageController.StageState.WaitingToStart })
        {
            Meddler.Hurt(ship, 0.1f);
            return;
        }

        ship.Require<Health>().ApplyPercentHeal(1);
        if (!ship.Require<TurretManagement>().Turrets.Contains(null))
            return;
        ship.PowerStoneManagement.CollectPowerStone(100);
        Click(Stage.HUD._turretManagementButton);
    }

    private void PressBack() => PressKey(Key.Back);

    /// <summary>Until something holds or the scene is over.</summary>
    private void Repeat(Action step, Func<bool>? until = null)
    {
        for (var calmSeconds = 0f; !HasLeft && until?.Invoke() != true;)
        {
            var before = Clock.RealNow;
            step();
            calmSeconds += meddler.IsTired ? Clock.RealNow - before : 0;
            if (calmSeconds > StuckSeconds)
                throw new TimeoutException($"Stuck in '{_scene.Name}' at speed {Clock.Scale}, beneath '{PathOf(Interface.FindAt(Camera.ViewSize / 2))}'.");
        }
    }

    private static string PathOf(SceneObject? widget) => widget?.Parent is { } parent ? $"{PathOf(parent)}/{widget}" : $"{widget}";

    private T Any<T>(IReadOnlyList<T> things) => things[dice.Next(things.Count)];

    private void Count(string what) => _tally[what] = _tally.GetValueOrDefault(what) + 1;
}
