using System;
using System.Linq;
using Engine;
using Halvern;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.StageControllers;
using Halvern.Battle.UI;
using static Halvern.Battle.StageControllers.MissionStageController;

namespace Tests;

/// <summary>What a captain does in every mission, with the mouse and the back key; and a short way to win.</summary>
internal static class Captaincy
{
    extension(Battle battle)
    {
        public MissionStageController Mission => (MissionStageController)battle.Stage.Controller;

        public SurvivalStageController Survival => (SurvivalStageController)battle.Stage.Controller;

        public TurretManagementWindow TurretWindow => battle.Stage._turretManagementWindow;

        /// <summary>Skips story and dialogue, until the first turret window stands.</summary>
        public void SkipToTurrets() => battle.PlayUntil(() =>
        {
            if (battle.Stage.Controller is MissionStageController { CurrentState: StageState.StartStory or StageState.StartDialogue })
                battle.SkipTalk();
            return battle.TurretWindow._state == ShowState.Active;
        });

        /// <summary>Clicks the first card, then as many bases, and closes the window.</summary>
        public void InstallAndResume(int count = 1)
        {
            var window = battle.TurretWindow;
            battle.Click(window.TurretButtons[0]);
            foreach (var turretBase in window.SceneObject.FindAll<TurretBaseButton>().Take(count))
                battle.Click(turretBase);
            battle.Resume();
        }

        /// <summary>Closes the turret window; the first one's button needs a moment to wake.</summary>
        public void Resume()
        {
            battle.Play(0.5f);
            battle.PressKey(Key.Enter);
            battle.PlayUntil(() => !battle.TurretWindow.SceneObject.Active, limit: 2);
        }

        public void SkipToFight()
        {
            battle.SkipToTurrets();
            battle.InstallAndResume();
            battle.PlayUntil(() => battle.Stage.Controller is MissionStageController { CurrentState: StageState.InProgress }
                or SurvivalStageController { CurrentState: SurvivalStageController.StageState.InProgress });
        }

        public void Win() => battle.KillUntil(() => battle.Mission.CurrentState != StageState.InProgress);

        /// <summary>Strikes down whatever comes, until something holds.</summary>
        public void KillUntil(Func<bool> condition) => battle.PlayUntil(() =>
        {
            if (!condition())
                battle.KillAll();
            return condition();
        }, limit: 300);

        public void KillAll()
        {
            foreach (var enemy in battle.Enemies.ToArray())
                enemy.Require<Health>().ApplyDamage(float.MaxValue);
        }

        /// <summary>Skips the last dialogue, closes the cards of what was unlocked, and waits until the result's buttons can be used.</summary>
        public MissionResultWindow SkipToResult()
        {
            var window = battle.Mission._resultWindow;
            battle.PlayUntil(() =>
            {
                battle.SkipTalk();
                if (window._unlockWindow.SceneObject.Active)
                    battle.Click(window._unlockWindow._rewardWindow._button);
                return window._state == ShowState.Active;
            });
            return window;
        }

        private void SkipTalk()
        {
            if (battle.Mission._storyScreen._skipButton.ActiveInScene)
                battle.Click(Mouse.CenterOf(battle.Mission._storyScreen._skipButton.FindBelow<Button>()!));
            else if (battle.Mission._dialoguePlayer.SceneObject.Active)
                battle.PressKey(Key.Back);
        }
    }
}
