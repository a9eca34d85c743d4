/*
 * Uses the turret window inside a running battle, where it pauses the clock and its choices become
 * real turrets. One test compares what the window promises, in damage and in position, with the
 * turret that then stands on the ship. The other sends a long row of random input and checks that
 * the battle can still be resumed afterwards. Both open the window through OpenTurretWindow.
 */
using System;
using System.Linq;
using System.Numerics;
using System.Text.RegularExpressions;
using Engine;
using Halvern;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.UI;
using Xunit;

namespace Tests;

public sealed class WindowsInBattleTests : BattleTest
{
    [Theory]
    [InlineData("Standard", 1, 1, 0)]
    [InlineData("Standard", 4, 17, 3)]
    [InlineData("Dreadnought", 6, 20, 2)]
    [InlineData("Nautilus", 5, 12, 1)]
    public void The_turret_stands_where_it_was_put_and_deals_what_the_panel_said(string ship, int tier, int level, int card)
    {
        var battle = Battle.Start(new() { Ship = ship, Tier = tier, Level = level, GearLevel = 5, Stones = 150 });
        var window = OpenTurretWindow(battle);
        var turretBase = window.SceneObject.FindAll<TurretBaseButton>()[^1];
        battle.Click(window.TurretButtons[card]);
        battle.Play(0.3f);
        // The damage may be written as several numbers, which are added: a text like "480 +24"
        // would promise 504.
        var promised = Regex.Matches(window.SceneObject.FindAll<TurretAttribute>()[1]._value.Value, @"[\d.]+").Sum(number => float.Parse(number.Value));
        battle.Click(turretBase);

        var turret = battle.Ship.Require<TurretManagement>().Turrets.Single(turret => turret is not null)!;
        Assert.Equal(promised, turret.Require<Stat>()[turret.Data.DamageProperty.GetStatDamageType()].Current, tolerance: 0.11f);
        var onHull = battle.Ship.Transform.PointToLocal(turret.Transform.Position);
        // The panel shows the hull turned by a quarter and 5.4 times as large. A turret at (10, 2)
        // on the hull belongs at (2, -10) * 5.4 = (10.8, -54) on the panel, give or take one unit.
        Assert.InRange(Vector2.Distance(new Vector2(onHull.Y, -onHull.X) * 5.4f, turretBase.SceneObject.Parent!.Rectangle.AnchoredPosition), 0, 1);
    }

    [Fact]
    public void No_hand_is_wild_enough_to_leave_the_battle_paused()
    {
        var battle = Battle.Start(new() { Stones = 5000 });
        var window = OpenTurretWindow(battle);
        var pause = battle.Stage._pauseWindow;
        Component[] widgets = [.. window.TurretButtons, .. window.SceneObject.FindAll<TurretBaseButton>(), window._resumeBlocker, pause._restartButtonText];
        (PlayerManager.Instance.ActPoint, PlayerManager.Instance.APRemaindCoolTime) = (0, 3600);
        // Quitting is the one way out that is meant to be final.
        pause._quitButtonText.SceneObject.FindUpwards<Button>()!.IsInteractable = false;

        // The seed is fixed, so that a failing run can be repeated.
        var dice = new Random(5);
        for (var i = 0; i < 3000; i++)
        {
            // A new widget is drawn in each step, so a press, its move and its release mostly land
            // on different widgets. Steps that go to a key or the HUD leave out their part of the
            // three, which also gives presses without a release.
            var at = Mouse.CenterOf(widgets[dice.Next(widgets.Length)]);
            battle.HasFocus = dice.Next(60) > 0;
            if (dice.Next(12) == 0)
                battle.PressKey(dice.Next(2) == 0 ? Key.Back : Key.Enter);
            else if (dice.Next(20) == 0 && !TimeHelper.Instance.IsPaused)
                battle.Press(BattleHUDButtonType.TurretManagement);
            else
                battle.Do(new(((InputKind[])[InputKind.PointerDown, InputKind.PointerMove, InputKind.PointerUp])[i % 3], at));
        }

        battle.HasFocus = true;
        // Several windows may lie over each other, so Back is pressed up to three times, each time
        // after a wait and only while the battle is still paused.
        for (var windows = 0; windows < 3; windows++)
        {
            battle.Play(1.5f);
            if (TimeHelper.Instance.IsPaused)
                battle.PressKey(Key.Back);
        }
        battle.Play(1);
        Assert.False(TimeHelper.Instance.IsPaused);
        // At least 100 of the 5000 stones must be gone, which shows that the random clicks did buy
        // turrets.
        Assert.InRange(battle.Stones, 0, 4900);
    }

    private static TurretManagementWindow OpenTurretWindow(Battle battle)
    {
        battle.Press(BattleHUDButtonType.TurretManagement);
        battle.Play(1.5f);
        return battle.Stage._turretManagementWindow;
    }
}
