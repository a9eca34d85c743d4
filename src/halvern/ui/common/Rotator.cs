using System.Numerics;

namespace Halvern;

using Engine;
using Tarn;

/// <summary>Turns its object about its own axes, from new angles each time it appears.</summary>
public sealed class Rotator : Component
{
    internal Range _startAngleX = new();
    internal Range _startAngleY = new();
    internal Range _startAngleZ = new();

    /// <summary>Degrees per second about x, y and z.</summary>
    public Vector3 RotationSpeed { get; set; }

    /// <summary>Whether it goes on during a pause.</summary>
    public bool IgnoreTimeScale { get; set; }

    protected override void OnEnabled() =>
        Transform.LocalAngles = new(_startAngleX.GetRandomValue(), _startAngleY.GetRandomValue(), _startAngleZ.GetRandomValue());

    protected override void OnFrame(float seconds) =>
        Transform.Turn(RotationSpeed * (IgnoreTimeScale ? Clock.RealFrameSeconds : seconds));
}
