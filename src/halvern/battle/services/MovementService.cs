using System.Numerics;

namespace Halvern.Battle.ActorServices;

using Engine;

/// <summary>How everything that flies gains and loses speed.</summary>
public static class MovementService
{
    /// <summary>The drag under which a steady acceleration levels off at a speed.</summary>
    public static float CalculateDrag(float baseSpeed, float baseAcceleration) => baseAcceleration / baseSpeed;

    /// <summary>The speed after a step: drag first, then acceleration.</summary>
    public static float CalculateSpeed(float current, float drag, float acceleration, float deltaTime) =>
        deltaTime == 0 ? current : acceleration * deltaTime + Coast(current, drag, deltaTime);

    /// <inheritdoc cref="CalculateSpeed(float, float, float, float)"/>
    public static float CalculateSpeed(float current, float drag, float mass, float force, float deltaTime) =>
        CalculateSpeed(current, drag, force / mass, deltaTime);

    public static float CalculateSpeedAccelerationBeforeDrag(float current, float drag, float acceleration, float deltaTime) =>
        deltaTime == 0 ? current : Coast(acceleration * deltaTime + current, drag, deltaTime);

    /// <summary>The force that reaches a velocity in one step, as far as the limit allows.</summary>
    public static float CalculateForce(float currentVelocity, float targetVelocity, float drag, float mass, float deltaTime, float maxAcceleration) =>
        CalculateAcceleration(currentVelocity, targetVelocity, drag, deltaTime, maxAcceleration) * mass;

    public static float CalculateAcceleration(float currentVelocity, float targetVelocity, float drag, float deltaTime, float maxAcceleration)
    {
        var coast = Coast(currentVelocity, drag, deltaTime);
        return Maths.Approximately(coast, targetVelocity) ? 0 : Maths.Clamp((targetVelocity - coast) / deltaTime, -maxAcceleration, maxAcceleration);
    }

    /// <summary>Whether two points lie no further apart than a distance.</summary>
    public static bool ComparePositionABDistance(Vector2 positionA, Vector2 positionB, float distance) =>
        MyPhysics.CompareSqrDistance(positionA, positionB, distance * distance);

    private static float Coast(float speed, float drag, float deltaTime) => float.IsInfinity(drag) ? 0 : (1 - drag * deltaTime) * speed;
}

public static class MyPhysics
{
    /// <summary>Whether two points lie no further apart than the root of a number.</summary>
    public static bool CompareSqrDistance(Vector2 positionA, Vector2 positionB, float sqrDistance) =>
        Vector2.DistanceSquared(positionA, positionB) <= sqrDistance;
}
