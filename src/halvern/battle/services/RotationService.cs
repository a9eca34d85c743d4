using System;
using System.Numerics;

namespace Halvern.Battle.ActorServices;

using Engine;

/// <summary>How ships, torpedoes and turrets turn. Angles are degrees; 0 faces up, more turns counter-clockwise.</summary>
public static class RotationService
{
    /// <summary>How much harder than its acceleration a turn brakes.</summary>
    public const float DecelerationMultiply = 1.5f;

    private const float Tiny = 1e-6f;

    /// <summary>Steps a speed towards another, never past it.</summary>
    public static float CalculateSpeed(float current, float target, float acceleration, float dt) =>
        target > current ? MathF.Min(current + acceleration * dt, target) : MathF.Max(current - acceleration * dt, target);

    /// <summary>The angular velocity for this step, such that the turn comes to rest on its heading.</summary>
    /// <param name="relativeRotation">What is still to turn.</param>
    /// <param name="velocity">The present angular velocity.</param>
    /// <param name="maxVelocity">The highest one.</param>
    /// <param name="acceleration">How fast it may change.</param>
    /// <param name="deltaTime">The length of the step.</param>
    public static float CalculateAngularVelocity(float relativeRotation, float velocity, float maxVelocity, float acceleration, float deltaTime)
    {
        var (way, left) = (Maths.Sign(relativeRotation), MathF.Abs(relativeRotation));
        if (deltaTime == 0)
            return velocity;
        if (left < Tiny && MathF.Abs(velocity) < Tiny)
            return 0;
        if (float.IsInfinity(acceleration))
            return way * MathF.Min(left, maxVelocity * deltaTime) / deltaTime;

        var landing = relativeRotation / deltaTime;
        var braking = DecelerationMultiply * acceleration;
        if (Maths.Sign(velocity) != way)
        {
            var reversed = CalculateSpeed(velocity, way * maxVelocity, braking, deltaTime);
            return Maths.Sign(reversed) == way && Covered(reversed) > left ? landing : reversed;
        }

        var faster = CalculateSpeed(velocity, way * maxVelocity, acceleration, deltaTime);
        if (!Overshoots(faster))
            return Covered(velocity) < left && left < Covered(faster) ? landing : faster;

        var slower = CalculateSpeed(velocity, 0, braking, deltaTime);
        if (Overshoots(velocity))
            return Covered(slower) < left && left < Covered(velocity) ? landing : slower;
        return Covered(slower) < left && left < Covered(faster) ? landing : velocity;

        float Covered(float speed) => MathF.Abs(speed * deltaTime);

        bool Overshoots(float speed) => speed * speed / (2 * acceleration) > left;
    }

    /// <summary>The same towards a point, wherever it is going.</summary>
    public static float CalculateAngularVelocity(
        float rotation, Vector2 relativePosition, Vector2 relativeVelocity, float velocity, float maxVelocity, float acceleration, float deltaTime)
    {
        var ahead = GetDirection(rotation);
        var seenFromAhead = new Vector2(Vector2.Dot(relativePosition, new(ahead.Y, -ahead.X)), Vector2.Dot(relativePosition, ahead));
        return CalculateAngularVelocity(Maths.Heading(seenFromAhead), velocity, maxVelocity, acceleration, deltaTime);
    }

    public static Vector2 GetDirection(float rotation) => Maths.Direction(rotation);

    /// <summary>
    /// Keeps a turn from an angle within an arc: it stops at the limit, or goes the other way round where that ends
    /// nearer to the arc.
    /// </summary>
    public static float Clamp(float rotation, float angle, float minAngle, float maxAngle)
    {
        var end = Maths.WrapAngle(angle) + rotation;
        if (end < minAngle)
            return end + 360 - maxAngle < minAngle - end ? rotation + 360 : rotation - (end - minAngle);
        if (end > maxAngle)
            return minAngle - (end - 360) < end - maxAngle ? rotation - 360 : rotation - (end - maxAngle);
        return rotation;
    }

    /// <summary>Eases a bank towards its full angle, by the share of the top turning speed that is in use.</summary>
    public static float Roll(float currentRollingAngle, float baseRollingAngle, float currentAngularVelocity, float baseAngularVelocity, float deltaTime)
    {
        // Whoever is stunned has no top speed at all.
        var share = baseAngularVelocity == 0 ? 0 : currentAngularVelocity / baseAngularVelocity;
        var roll = (1 - deltaTime) * currentRollingAngle + share * baseRollingAngle * deltaTime;
        return MathF.Abs(roll) < Tiny ? 0 : roll;
    }
}
