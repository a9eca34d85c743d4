/*
 * Checks the geometry of aiming with bare numbers, then the turning of a real gun mount without a
 * battle. The first three tests call the static calculations of SingleTargetTurret; the others
 * build a mount with Gun, drive its rotator by hand with a speed and a time step, and read the
 * result from the direction of the muzzle.
 */
using System.Numerics;
using Engine;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors.Turrets;
using Halvern.Templates;
using Xunit;

namespace Tests;

public sealed class AimingTests : EngineTest
{
    private readonly SceneObject _muzzle = Muzzles.At(new(0, 10, 0));

    private float Heading => Maths.Heading(_muzzle.Transform.Up.AsVector2());

    /// <summary>
    /// The shot flies at 50 towards a target 100 ahead. Sideways motion of 30 leaves it sqrt(50² -
    /// 30²) = 40 of closing speed, so 100 / 40 = 2.5 seconds. A target that flees at 50 or crosses
    /// at 60 is out of its power.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 2f)]
    [InlineData(30, 0, 2.5f)]
    [InlineData(0, -50, 1f)]
    [InlineData(0, 50, null)]
    [InlineData(0, 80, null)]
    [InlineData(60, 0, null)]
    public void A_shot_meets_only_what_it_can_catch(float vx, float vy, float? seconds)
    {
        var canMeet = SingleTargetTurret.CalculateAimPosition(new(0, 100), new(vx, vy), 50, out var t);
        Assert.Equal(seconds, canMeet ? t : null);
    }

    [Theory]
    [InlineData(9, 100, true)]
    [InlineData(11, 100, false)]
    [InlineData(0, -5, false)]
    public void In_sight_is_ahead_and_within_a_radius_of_the_line(float x, float y, bool isInSight) =>
        Assert.Equal(isInSight, SingleTargetTurret.IsTargetInSight(Vector2.Zero, Vector2.UnitY, new(x, y), 10));

    /// <summary>
    /// The fan begins at the x axis and opens 90 degrees counter-clockwise. A circle of 10 may thus
    /// lie 9 below that edge but not 11, and (80, 80), about 113 away, is beyond 100 + 10.
    /// </summary>
    [Theory]
    [InlineData(50, 50, true)]
    [InlineData(-5, -5, true)]
    [InlineData(50, -9, true)]
    [InlineData(-9, 50, true)]
    [InlineData(50, -11, false)]
    [InlineData(80, 80, false)]
    [InlineData(-50, -50, false)]
    public void A_fan_touches_circles_inside_it_and_on_its_edges(float x, float y, bool touches) =>
        Assert.Equal(touches, new SingleTargetTurret.Fan(Vector2.Zero, Vector2.UnitX, 90, 100).IsCollideWithCircle(new(x, y), 10));

    /// <summary>
    /// At 90 degrees a second, 0.02 seconds give 1.8, and 0.2 would give 18 but stop at the
    /// target's 10.
    /// </summary>
    [Theory]
    [InlineData(180, 10, 0.02f, 1.8f)]
    [InlineData(180, 10, 0.2f, 10)]
    [InlineData(180, -170, 1, -90)]
    [InlineData(45, 60, 1, 45)]
    [InlineData(45, -170, 1, -45)]
    public void A_gun_turns_at_its_speed_and_stops_at_the_target_or_its_arc(float arc, float bearing, float seconds, float heading)
    {
        Gun(arc).Rotate(Maths.Direction(bearing) * 300, speed: 90, seconds);
        Assert.Equal(heading, Heading, 0.01f);
    }

    [Fact]
    public void A_gun_goes_the_long_way_round_the_gap_in_its_arc_and_back_to_rest()
    {
        var rotator = Gun(arc: 150);
        rotator.Rotate(Maths.Direction(140) * 300, speed: 180, deltaTime: 1);
        // The short way from 140 to -140 leads through the gap behind 150, so it turns back
        // through the front: 140 - 100 = 40.
        rotator.Rotate(Maths.Direction(-140) * 300, speed: 100, deltaTime: 1);
        Assert.Equal(40, Heading, 0.01f);
        rotator.Rotate(speed: 100, deltaTime: 1);
        Assert.Equal(0, Heading, 0.01f);
    }

    [Fact]
    public void A_jammed_gun_holds_its_heading_but_still_lowers_its_barrel()
    {
        var rotator = Gun(arc: 180);
        (rotator._elevationSpeed, rotator._elevatorOffset, rotator.IsDisableRotate) = (30, 100, true);
        rotator.Rotate(new Vector2(100, 100), speed: 90, deltaTime: 1);
        Assert.Equal(0, Heading, 0.01f);

        // At 30 degrees a second it gets halfway to -60, and the sine of -30 is the -0.5 below.
        rotator.Elevate(-60, deltaTime: 1);
        Assert.Equal(-30, rotator._elevator.LocalAngles.X, 0.01f);
        Assert.Equal(-0.5f, _muzzle.Transform.Up.Z, 0.01f);

        // The line of fire lies 100 above the elevator, and so does what it aims at: it comes level again.
        for (var i = 0; i < 20; i++)
            rotator.Rotate(new Vector2(0, 500), speed: 90, deltaTime: 0.2f);
        Assert.Equal(0, _muzzle.Transform.Up.Z, 0.01f);
    }

    /// <summary>
    /// The arc is the same to both sides. The mount carries the test's own muzzle, which is how
    /// Heading sees the gun turn.
    /// </summary>
    private TurretRotator Gun(float arc) => new Mount("Gun", Actor.OwnerType.Player)
    {
        Kind = new Gatling(),
        Launcher = Muzzles.Together(_muzzle),
        Gun = [_muzzle],
        Arc = new(-arc, arc),
    }.Make().AddToScene().Require<TurretRotator>();
}
