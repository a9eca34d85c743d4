/*
 * Checks how the camera rig follows the ship, shakes and looks ahead. The rig itself moves to
 * where the view should be, while a shake moves the main camera inside the rig, so the tests read
 * the rig's position for the one and the camera's local position for the other. Most run in a real
 * battle; the course of a shake is measured on a bare rig.
 */
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Xunit;

namespace Tests;

public sealed class CameraRigTests : BattleTest
{
    [Fact]
    public void Both_cameras_hold_the_ship_in_the_middle_of_every_frame()
    {
        var battle = Battle.Start(new() { Place = "Background_Wreck" });
        battle.Steer(new(1, -1));
        for (var frame = 0; frame < 20; frame++)
        {
            // The positions are compared after every single frame, so a camera that trails the
            // ship by one frame fails.
            battle.Play();
            Assert.Equal(battle.ShipPosition, Camera.Main!.Transform.Position.AsVector2());
            Assert.Equal(new(battle.ShipPosition, 0), Scenes.FindTagged(BackgroundLayer.CameraTag)!.Transform.Position);
        }
    }

    [Fact]
    public void A_shake_dies_away_and_ends_at_rest_even_when_it_is_begun_again()
    {
        var rig = Spawn(new CameraRig { _mainCamera = Spawn(new Camera()), _mainShakeStrength = 14 });
        var offsets = new List<float>();
        rig.Shake();
        Tick(5);
        // The second shake begins while the first may still be running; offsets that added up
        // would break the limit of 14.01 below.
        rig.Shake();
        for (var frame = 0; frame < 12; frame++)
        {
            Tick(seconds: Battle.FrameSeconds);
            offsets.Add(rig._mainCamera!.Transform.LocalPosition.Length());
        }

        Assert.InRange(offsets.Take(3).Max(), 10, 14.01f);
        // By the eighth frame the shake is weaker but still going, and in the twelfth the camera
        // is exactly at rest, with no remainder left over.
        Assert.InRange(offsets[7], 0.1f, 5);
        Assert.Equal(0, offsets[^1]);
    }

    [Theory]
    [InlineData("Cre_Summoner", true, true)]
    [InlineData("Cre_Summoner", false, false)]
    [InlineData("Cre_Interceptor", true, false)]
    public void The_death_of_a_great_enemy_shakes_the_view(string enemyId, bool dies, bool shakes)
    {
        var battle = Battle.Start(new() { Enemies = [enemyId] });
        var enemy = battle.Park(enemyId, new(900, 0));
        if (dies)
            enemy.Require<Health>().ApplyDamage(1e9f);
        else
            battle.Stage.Despawn(enemy);
        battle.PlayUntil(() => !battle.Stage.DeployedEnemies.Contains(enemy));

        // Long enough for a shake to start, short enough that it has not died away yet.
        battle.Play(0.1f);
        Assert.Equal(shakes, Scenes.Find<CameraRig>()!._mainCamera!.Transform.LocalPosition.AsVector2() != Vector2.Zero);
    }

    [Fact]
    public void A_rig_that_looks_ahead_aims_along_the_heading_or_where_the_guns_fire()
    {
        var battle = Battle.Start(new() { Turrets = ["Std_Vulcan"] });
        var rig = Scenes.Find<CameraRig>()!;
        battle.Anchor();
        rig._followCam = true;
        battle.Play(3.2f);
        Assert.Equal(battle.ShipPosition, rig.Transform.Position.AsVector2());

        // Without a target, the way that it has begun is gone to its end.
        Assert.Equal(250, LeadAfterStep().Y, 0.1f);
        // Once the guns fire, the lead is 100 long instead of the 250 along the heading.
        battle.Ship.Require<TurretManagement>().Turrets[0]!.TurretProjectileLauncher.IsTriggered = true;
        Assert.Equal(100, LeadAfterStep().Length(), 0.1f);

        // Sets a target and clears it before a frame passes, so the rig has begun a lead but has
        // no target while it moves; 3.2 seconds let it arrive. The ship steps along X, yet the
        // first lead comes out along Y, because it follows the heading and not the step.
        Vector2 LeadAfterStep()
        {
            battle.Ship.Transform.Position += Vector3.UnitX;
            rig.Target = battle.Ship.Require<Circle>();
            rig.Target = null;
            battle.Play(3.2f);
            return rig.Transform.Position.AsVector2() - battle.ShipPosition;
        }
    }
}
