using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle.Actors;
using Halvern.Battle.UI;

namespace Tests;

/// <summary>What the HUD's tests and pictures both do to a battle.</summary>
internal static class HudScenes
{
    /// <summary>Deploys an enemy that stays where it is and does nothing.</summary>
    public static Enemy Park(this Battle battle, string enemyId, Vector2 at)
    {
        var enemy = battle.Deploy(enemyId, at);
        enemy.Enabled = false;
        enemy.Require<Body>().Velocity = Vector2.Zero;
        return enemy;
    }

    public static CountdownTimer LimitTime(this Battle battle, float seconds)
    {
        var (countdown, timer) = (battle.Stage.HUD.SceneObject.FindBelow<CountdownTimer>()!, TimerHandle.Null);
        TimerManager.Instance.SetTimer(ref timer, () => { }, seconds);
        countdown.Show(seconds, timer);
        return countdown;
    }

    public static void ShowConsole(this Battle battle)
    {
        var hud = battle.Stage.HUD;
        battle.Stage.HitPointIndicator.Show();
        battle.Stage.Radar.Show();
        hud.ShowPowerStone();
        hud.ShowMenuButton();
        hud.ShowPowerStoneRangeGuide();
        hud.ShowTurretManagementButton();
        hud.ShowEnhanceButtons();
        hud.ShowSkillButtons();
    }
}
