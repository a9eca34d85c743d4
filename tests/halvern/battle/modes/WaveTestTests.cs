/*
 * Runs one wave in the WaveTest scene and checks what ends it: the last kill, or the loss of the
 * ship. Start opens the scene, lets the test edit the controller's fields and only then joins the
 * battle, so that the edit decides the ship and the wave.
 */
using System;
using System.Linq;
using Engine;
using Halvern;
using Halvern.Battle.StageControllers;
using Xunit;
using static Halvern.Battle.StageControllers.WaveTestStageController;
using Range = Tarn.Range;

namespace Tests;

public sealed class WaveTestTests : BattleTest
{
    [Theory]
    [InlineData("", BatteshipType.DreadNought, "Dreadnought", 8)]
    [InlineData("Tutorial_W3", BatteshipType.Nautilus, "Nautilus", 3)]
    public void A_wave_comes_for_the_chosen_ship_and_ends_with_its_last_enemy(string waveId, BatteshipType type, string ship, int enemies)
    {
        var (battle, test) = Start(test => (test._waveId, test._battleshipType) = (waveId, type));
        Assert.Equal(ship, battle.Ship.Data.UniqueId);
        Assert.DoesNotContain(PlayerManager.Instance.Turrets.Concat<UpgradeInfo>(PlayerManager.Instance.Skills), gear => gear.IsLocked);
        Assert.Contains(battle.Stage.HUD.SceneObject.FindAll<Text>(), text => text.Value == StringTable.GetText("BattleHUD_Turrets"));

        battle.PlayUntil(() => test.CurrentState == State.WaitEnd);
        // Waiting alone must not end the wave: half a second later the state is the same and all
        // its enemies are still there.
        battle.Play(0.5f);
        Assert.Equal((State.WaitEnd, enemies), (test.CurrentState, battle.Enemies.Count()));
        battle.KillUntil(() => test.CurrentState == State.End);
    }

    [Fact]
    public void A_wave_that_is_all_due_at_once_goes_on_until_the_ship_is_lost()
    {
        var (battle, test) = Start(test => test._waveData = new(0, new Range(0, 0), new Range(900, 900), [new("Cre_Interceptor", 2, 0)]));
        battle.PlayUntil(() => battle.Enemies.Any());
        battle.KillAll();
        battle.Play(3);
        // With the field empty for three seconds the wave still counts as in progress, so here
        // kills are no way out.
        Assert.Equal(State.InProgress, test.CurrentState);

        battle.Hull.ApplyDamage(float.MaxValue);
        battle.Play(1);
        Assert.Null(test.CurrentState);
    }

    private static (Battle, WaveTestStageController) Start(Action<WaveTestStageController> edit)
    {
        Game.Instance.OpenFirst("WaveTest");
        // The scene may take some frames to load; ten are the most it gets before the controller
        // is looked up.
        for (var frame = 0; frame < 10 && Scenes.Current.Name != "WaveTest"; frame++)
            Tick();
        var test = Scenes.Find<WaveTestStageController>()!;
        edit(test);
        return (Battle.Join(), test);
    }
}
