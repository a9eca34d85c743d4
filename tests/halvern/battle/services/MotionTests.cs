/*
 * Checks the formulas for turning and moving on plain numbers, without a scene. Single steps are
 * compared with worked results, and loops of 600 steps at 1/60 second, ten seconds in all, have to
 * settle.
 */
using System;
using Halvern.Battle.ActorServices;
using Xunit;

namespace Tests;

public sealed class MotionTests
{
    /// <summary>
    /// In 0.02 s an acceleration of 360 adds 7.2, while braking takes half as much again: 90 - 10.8
    /// = 79.2. With 10000 the turn lands within the step, as 1 degree / 0.02 s = 50.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 90, 360, 0)]
    [InlineData(10, 0, 90, 360, 7.2f)]
    [InlineData(-10, 0, 90, 360, -10.8f)]
    [InlineData(0.5f, 90, 90, 360, 79.2f)]
    [InlineData(1, 30, 60, 10000, 50)]
    [InlineData(90, -50, 90, 360, -39.2f)]
    [InlineData(-90, 0, 90, float.PositiveInfinity, -90)]
    public void A_turn_speeds_up_brakes_harder_and_lands(float left, float velocity, float top, float acceleration, float next) =>
        Assert.Equal(next, RotationService.CalculateAngularVelocity(left, velocity, top, acceleration, 0.02f), 0.001f);

    /// <summary>
    /// Heading 0 points up and angles grow counterclockwise, so a point to the left lies at 90.
    /// </summary>
    [Theory]
    [InlineData(-1, 0, 90)]
    [InlineData(1, -1, -135)]
    public void A_turn_comes_to_rest_facing_its_point(float x, float y, float heading)
    {
        var (rotation, velocity) = (20f, 0f);
        for (var step = 0; step < 600; step++)
        {
            velocity = RotationService.CalculateAngularVelocity(rotation, new(x, y), default, velocity, 90, 200, 1f / 60);
            rotation += velocity / 60;
        }
        Assert.Equal(heading, rotation, 0.1f);
        Assert.True(MathF.Abs(velocity) < 1);
    }

    /// <summary>
    /// From 40 a turn of 10 would pass 45, so 5 remain. From -170 a turn of -20 would pass -180, so
    /// the same heading is reached by +340, at 170.
    /// </summary>
    [Theory]
    [InlineData(10, 40, 45, 5)]
    [InlineData(-10, -40, 45, -5)]
    [InlineData(-20, -170, 180, 340)]
    [InlineData(170, 40, 45, -190)]
    [InlineData(3, 0, 45, 3)]
    public void A_turn_stays_in_its_arc_or_goes_the_other_way_round(float turn, float angle, float limit, float allowed) =>
        Assert.Equal(allowed, RotationService.Clamp(turn, angle, -limit, limit), 0.001f);

    [Fact]
    public void Speed_levels_off_at_its_base_and_one_step_can_hold_it()
    {
        var (drag, speed) = (MovementService.CalculateDrag(5, 10), 0f);
        for (var step = 0; step < 600; step++)
            speed = MovementService.CalculateSpeed(speed, drag, 10, 1f / 60);
        Assert.Equal(5, speed, 0.01f);

        // Feeds the force back into the speed formula: one step must return the 3 it started from.
        var force = MovementService.CalculateForce(3, 3, drag, mass: 2, 0.1f, maxAcceleration: 100);
        Assert.Equal(3, MovementService.CalculateSpeed(3, drag, mass: 2, force, 0.1f), 0.001f);
    }

    [Fact]
    public void A_ship_that_cannot_turn_levels_out() => Assert.Equal(9, RotationService.Roll(10, 30, 0, 0, 0.1f), 0.001f);
}
