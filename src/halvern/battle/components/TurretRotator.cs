using System;
using System.Numerics;

namespace Halvern.Battle.ActorComponents;

using Engine;
using Halvern.Battle.ActorServices;
using Tarn;

/// <summary>
/// Turns a gun a bounded step at a time. For both of its parts z is forward and y is up: the rotator yaws about
/// its y axis, and the elevator on it pitches about its x axis.
/// </summary>
public sealed class TurretRotator : ActorComponent
{
    private static readonly Range ElevationAngle = new(-90, 90);

    internal Transform _rotator = null!;
    internal Range _rotationAngle = new(-180, 180);
    internal Transform _elevator = null!;

    /// <summary>How far the line of fire lies above the elevator's origin.</summary>
    internal float _elevatorOffset = 0;

    /// <summary>Degrees a second.</summary>
    internal float _elevationSpeed = 0;

    private Vector3 _initialLocalAimPosition;
    private Quaternion _initialLocalRotatorRotation;
    private Quaternion _initialLocalElevatorRotation;

    /// <summary>Holds the yaw; the pitch still moves.</summary>
    public bool IsDisableRotate { get; set; }

    /// <summary>One step back towards the pose of the template.</summary>
    public void Rotate(float speed, float deltaTime)
    {
        var rest = Transform.PointToWorld(_initialLocalAimPosition);
        Aim(rest, rest, speed, deltaTime);
    }

    /// <summary>One step towards a point of the battle's plane.</summary>
    public void Rotate(Vector2 position, float speed, float deltaTime) =>
        Aim(new(position, 0), new(position, _elevator.Position.Z - _elevatorOffset), speed, deltaTime);

    /// <summary>One step of a yaw by some degrees.</summary>
    public void Rotate(float rotation, float speed, float deltaTime)
    {
        var limit = Maths.Round(_rotationAngle.Length) < 360 ? _rotationAngle : null;
        var step = Step(rotation, _rotator.LocalAngles.Y, limit, IsDisableRotate ? 0 : speed * deltaTime);
        if (step != 0)
            _rotator.Turn(new(0, step, 0));
    }

    /// <summary>One step of a pitch by some degrees.</summary>
    public void Elevate(float elevation, float deltaTime)
    {
        var step = Step(elevation, _elevator.LocalAngles.X, ElevationAngle, _elevationSpeed * deltaTime);
        if (step != 0)
            _elevator.Turn(new(step, 0, 0));
    }

    /// <summary>The yaw that would face a point.</summary>
    public float GetRotation(Vector3 position)
    {
        var local = _rotator.PointToLocal(position);
        return AngleOf(local.X, local.Z);
    }

    /// <summary>Where a point would lie, as the rotator sees it now, after a yaw.</summary>
    public Vector3 GetRotatedPosition(float rotation, Vector3 position) =>
        _rotator.PointToWorld(Vector3.Transform(_rotator.PointToLocal(position), Maths.FromEuler(new(0, -rotation, 0))));

    /// <summary>The pitch that would face a point; negative for one above the line of fire.</summary>
    public float GetElevation(Vector3 position)
    {
        var local = _elevator.PointToLocal(position);
        return AngleOf(_elevatorOffset - local.Y, local.Z);
    }

    public override void OnSpawn()
    {
        base.OnSpawn();
        _rotator.LocalRotation = _initialLocalRotatorRotation;
        _elevator.LocalRotation = _initialLocalElevatorRotation;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        var ahead = _elevator.PointToWorld(new(0, _elevatorOffset, 1 - _elevator.Position.Z));
        _initialLocalAimPosition = Transform.PointToLocal(ahead);
        _initialLocalRotatorRotation = _rotator.LocalRotation;
        _initialLocalElevatorRotation = _elevator.LocalRotation;
    }

    protected override void OnLateFrame(float seconds)
    {
        if (!DebugDraw.Enabled)
            return;

        var yellow = new Color(1, 1, 0);
        var pivot = _elevator.PointToWorld(new(0, _elevatorOffset, 0));
        var size = DebugDrawUtils.GetHandleSize(pivot);
        var tip = pivot + _elevator.Forward * size;
        DebugDrawUtils.DrawLine(pivot, tip, yellow);
        DebugDrawUtils.DrawArrow(size, tip, _elevator.Rotation, yellow);
    }

    private static float AngleOf(float aside, float ahead) =>
        aside * aside + ahead * ahead <= float.Epsilon ? 0 : MathF.Atan2(aside, ahead) * Maths.ToDegrees;

    /// <summary>As much of a turn as one step allows, the way round that stays inside the limit.</summary>
    private static float Step(float turn, float angle, Range? limit, float most)
    {
        if (limit is not null)
            turn = RotationService.Clamp(turn, angle, limit.Begin, limit.End);
        if (turn == 0)
            return 0;

        var step = Maths.Clamp(turn, -most, most);
        if (limit is null)
            return step;

        var reached = Utils.NormalizeAngle(angle + step);
        return step - (reached - Maths.Clamp(reached, limit.Begin, limit.End));
    }

    private void Aim(Vector3 yawPoint, Vector3 pitchPoint, float speed, float deltaTime)
    {
        var rotation = GetRotation(yawPoint);
        var elevation = GetElevation(GetRotatedPosition(rotation, pitchPoint));
        Rotate(rotation, speed, deltaTime);
        Elevate(elevation, deltaTime);
    }
}
