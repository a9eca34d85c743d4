using System;
using System.Numerics;

namespace Engine;

/// <summary>
/// The mathematics of the game's space: x right, y up, z away from the viewer, angles in degrees,
/// counter-clockwise positive about z. Everything is single precision on purpose.
/// </summary>
public static class Maths
{
    public const float ToRadians = MathF.PI / 180;
    public const float ToDegrees = 180 / MathF.PI;

    /// <summary>The vector at length 1; a vector of almost no length gives zero instead of NaN.</summary>
    public static Vector2 Normalize(Vector2 value)
    {
        var length = value.Length();
        return length > 1e-5f ? value / length : Vector2.Zero;
    }

    /// <inheritdoc cref="Normalize(Vector2)"/>
    public static Vector3 Normalize(Vector3 value)
    {
        var length = value.Length();
        return length > 1e-5f ? value / length : Vector3.Zero;
    }

    /// <summary>1 for zero and above, else -1.</summary>
    public static float Sign(float value) => value >= 0 ? 1 : -1;

    public static float Clamp01(float value) => value > 0 ? MathF.Min(value, 1) : 0;

    public static float Clamp(float value, float low, float high) => value < low ? low : value > high ? high : value;

    /// <summary>Rounds to the nearest whole number, halves to the even one.</summary>
    public static int Round(float value) => (int)MathF.Round(value, MidpointRounding.ToEven);

    public static float Lerp(float from, float to, float share) => LerpUnclamped(from, to, Clamp01(share));

    public static float LerpUnclamped(float from, float to, float share) => from + (to - from) * share;

    /// <summary>Goes from one heading to another the shorter way.</summary>
    public static float LerpAngle(float from, float to, float share) => from + DeltaAngle(from, to) * Clamp01(share);

    /// <summary>The shortest signed turn that leads from one heading to another, in (-180, 180].</summary>
    public static float DeltaAngle(float from, float to) => WrapAngle(to - from);

    /// <summary>The same heading in (-180, 180].</summary>
    public static float WrapAngle(float degrees)
    {
        var turned = degrees - MathF.Floor(degrees / 360) * 360;
        return turned > 180 ? turned - 360 : turned;
    }

    /// <inheritdoc cref="WrapAngle"/>
    public static Vector3 WrapAngles(Vector3 degrees) => new(WrapAngle(degrees.X), WrapAngle(degrees.Y), WrapAngle(degrees.Z));

    /// <summary>The unsigned angle between two directions.</summary>
    public static float Angle(Vector2 from, Vector2 to)
    {
        var lengths = MathF.Sqrt(from.LengthSquared() * to.LengthSquared());
        return lengths < 1e-15f ? 0 : MathF.Acos(Clamp(Vector2.Dot(from, to) / lengths, -1, 1)) * ToDegrees;
    }

    /// <summary>The heading that faces along a direction: 0 is up.</summary>
    public static float Heading(Vector2 direction) => MathF.Atan2(-direction.X, direction.Y) * ToDegrees;

    /// <summary>The direction that a heading faces.</summary>
    public static Vector2 Direction(float heading)
    {
        var (sin, cos) = MathF.SinCos(heading * ToRadians);
        return new(-sin, cos);
    }

    public static bool Approximately(float a, float b) =>
        MathF.Abs(a - b) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), float.Epsilon * 8);

    public static bool Approximately(Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b) < 1e-10f;

    /// <summary>
    /// Follows a target like a critically damped spring; about <paramref name="smoothTime"/> seconds behind it.
    /// The velocity is carried by the caller from call to call.
    /// </summary>
    public static float SmoothDamp(float current, float target, ref float velocity, float smoothTime, float seconds)
    {
        if (seconds <= 0)
            return current;

        var omega = 2 / MathF.Max(smoothTime, 0.0001f);
        var x = omega * seconds;
        var decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        var change = current - target;
        var pull = (velocity + omega * change) * seconds;
        velocity = (velocity - omega * pull) * decay;
        var result = target + (change + pull) * decay;

        // A spring of this kind never swings past its target.
        if (target > current != result > target)
            return result;
        velocity = 0;
        return target;
    }

    /// <summary>As <see cref="SmoothDamp"/>, for a heading, the shorter way round.</summary>
    public static float SmoothDampAngle(float current, float target, ref float velocity, float smoothTime, float seconds) =>
        SmoothDamp(current, current + DeltaAngle(current, target), ref velocity, smoothTime, seconds);

    /// <summary>Turns about z first, then x, then y.</summary>
    public static Quaternion FromEuler(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(degrees.Y * ToRadians, degrees.X * ToRadians, degrees.Z * ToRadians);

    /// <summary>The Euler angles of a rotation, each in (-180, 180].</summary>
    public static Vector3 ToEuler(Quaternion q)
    {
        var sinX = 2 * (q.W * q.X - q.Y * q.Z);
        if (MathF.Abs(sinX) > 0.999999f)
        {
            // Looking straight up or down, the turns about y and z are one and the same: all of it goes to y.
            var y = 2 * MathF.Atan2(q.Y, q.W) * ToDegrees;
            return new(MathF.CopySign(90, sinX), WrapAngle(y), 0);
        }

        return WrapAngles(new Vector3(
            MathF.Asin(sinX),
            MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y)),
            MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z))) * ToDegrees);
    }

    /// <summary>The rotation whose forward axis (z) lies along a direction and whose up axis leans towards a hint.</summary>
    public static Quaternion LookRotation(Vector3 forward, Vector3 up)
    {
        var z = Normalize(forward);
        if (z == Vector3.Zero)
            return Quaternion.Identity;

        var x = Normalize(Vector3.Cross(up, z));
        if (x == Vector3.Zero)
            x = Normalize(Vector3.Cross(MathF.Abs(z.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX, z));
        var y = Vector3.Cross(z, x);
        return Quaternion.CreateFromRotationMatrix(new(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1));
    }

    /// <summary>Scales first, then rotates, then moves.</summary>
    public static Matrix4x4 Matrix(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        var matrix = Matrix4x4.CreateFromQuaternion(rotation);
        return new(
            matrix.M11 * scale.X, matrix.M12 * scale.X, matrix.M13 * scale.X, 0,
            matrix.M21 * scale.Y, matrix.M22 * scale.Y, matrix.M23 * scale.Y, 0,
            matrix.M31 * scale.Z, matrix.M32 * scale.Z, matrix.M33 * scale.Z, 0,
            position.X, position.Y, position.Z, 1);
    }

    /// <summary>Multiplies a point with a projection and divides by its depth.</summary>
    public static Vector3 Project(Vector3 point, in Matrix4x4 matrix)
    {
        var result = Vector4.Transform(point, matrix);
        return new Vector3(result.X, result.Y, result.Z) / result.W;
    }
}
