/*
 * Plays the tutorial one move at a time until a condition holds. LearnUntil runs Meanwhile and
 * then Move, which chooses its action from the pointing effect, the phase and the open window. The
 * listener set in the constructor fills Lines, so a test can wait for a certain line of the
 * script.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern.Battle.StageControllers;
using Halvern.Battle.UI;
using static Halvern.Battle.StageControllers.TutorialStageController;

namespace Tests;

/// <summary>Goes through the tutorial with the mouse alone: clicks what is pointed at, and steers for the nearest stone.</summary>
internal sealed class Pupil
{
    /// <summary>Begins with the tutorial that the game is loading.</summary>
    public Pupil()
    {
        // The battle comes first, because the controller is read from its stage. The cast throws
        // if the game is loading anything but the tutorial.
        Battle = Battle.Join();
        Tutorial = (TutorialStageController)Battle.Stage.Controller;
        Tutorial.OnOperateString.AddListener(msg => Lines.Add(msg.OperStringID));
    }

    public Battle Battle { get; }

    public TutorialStageController Tutorial { get; }

    /// <summary>The ids of what the script has said so far.</summary>
    public List<string> Lines { get; } = [];

    /// <summary>Whatever the pupil does before each right move.</summary>
    public Action? Meanwhile { get; set; }

    private bool IsInTutorial => Scenes.Current.Name == "Tutorial";

    public void LearnUntil(string line) => LearnUntil(() => Lines.Contains(line));

    public void LearnUntil(Func<bool> condition)
    {
        var start = Clock.RealNow;
        while (!condition())
        {
            // Ends a hang with the phase and the last line heard, which tell where the tutorial
            // stopped.
            if (Clock.RealNow - start > 600)
                throw new TimeoutException($"Stuck in {Tutorial.Phase} after {Lines.LastOrDefault()}. {Battle}");
            Meanwhile?.Invoke();
            // Asked again because Meanwhile may have met the condition, and a further move would
            // then go too far.
            if (!condition())
                Move();
        }
    }

    public void Finish()
    {
        LearnUntil(() => !IsInTutorial);
        Battle.PlayUntil(() => Scenes.Current.Name == "Lobby(New)", limit: 1);
    }

    private void Move()
    {
        var window = Battle.TurretWindow;
        // The order matters: what is pointed at goes first, and the choice of a base comes before
        // the check for the open window, which would click on resume instead.
        if (Tutorial._effect.IsPlaying)
            Battle.Click(Tutorial._effect);
        else if (Tutorial.Phase == TutorialPhase.Select_Base)
            Battle.Click(window.SceneObject.FindAll<TurretBaseButton>().ElementAt(Chance.Between(0, 4)));
        else if (window.SceneObject.Active)
            Battle.Click(Mouse.CenterOf(window._resumeBlocker));
        else if (Tutorial.Phase == TutorialPhase.Resource_Collect && Battle.Stage.DeployedPowerstones.Count > 0)
            SteerForStone();
        else
            Battle.Play();
    }

    private void SteerForStone()
    {
        // Stone minus ship gives the way to steer, and the shortest way wins. Move makes sure that
        // there is a stone, as MinBy throws on an empty list here.
        Battle.Steer(Battle.Stage.DeployedPowerstones.Select(stone => stone.Transform.Position.AsVector2() - Battle.ShipPosition).MinBy(way => way.Length()));
        // Steers for a short while and lets go, so that the next move can choose the nearest stone
        // anew.
        Battle.Play(0.3f);
        Battle.LetGo();
    }
}
