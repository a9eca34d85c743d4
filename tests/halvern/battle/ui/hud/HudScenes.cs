/*
 * Brings a running battle's HUD into a wanted state, with a countdown or with its whole console
 * open.
 */
using Halvern;
using Halvern.Battle.UI;

namespace Tests;

/// <summary>What the HUD's tests and pictures both do to a battle.</summary>
internal static class HudScenes
{
    public static CountdownTimer LimitTime(this Battle battle, float seconds)
    {
        // SetTimer fills the handle through the ref, so it must run before Show receives it. The
        // timer's callback is empty: running out triggers nothing here.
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
