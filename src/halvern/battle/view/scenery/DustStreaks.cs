using System;
using System.Numerics;

namespace Halvern.Battle.Looks;

using Engine;

/// <summary>Draws the specks of a <see cref="SpaceDust"/> out along their way: the faster the camera, the longer.</summary>
internal sealed class DustStreaks : Component
{
    internal required Camera _camera;

    /// <summary>A streak is as long as the camera's way in this time.</summary>
    internal float _exposure = 0.14f;

    /// <summary>Not even a leap of the camera makes them longer.</summary>
    internal float _maxLength = 100;

    private Vector3 _lastPosition;
    private Vector3 _streak;

    protected override void OnFirstFrame() => _lastPosition = _camera.Transform.Position;

    protected override void OnLateFrame(float seconds)
    {
        var way = _camera.Transform.Position - _lastPosition;
        _lastPosition += way;
        if (seconds > 0)
            _streak = Vector3.Lerp(_streak, way / seconds * _exposure, Maths.Clamp01(seconds * 8));

        var along = Maths.Normalize(_streak);
        if (along == Vector3.Zero)
            along = Vector3.UnitY;
        for (var i = 0; i < SceneObject.Children.Count; i++)
            Stretch(SceneObject.Children[i].Require<MeshRenderer>().Mesh!.Positions, along, MathF.Min(_streak.Length(), _maxLength));
    }

    /// <summary>Each speck keeps its middle and its width.</summary>
    private static void Stretch(Span<Vector3> corners, Vector3 along, float length)
    {
        for (; corners.Length > 0; corners = corners[4..])
        {
            var (middle, width) = ((corners[0] + corners[3]) / 2, Vector3.Distance(corners[0], corners[1]));
            var (right, up) = (new Vector3(along.Y, -along.X, 0) * (width / 2), along * ((width + length) / 2));
            (corners[0], corners[1], corners[2], corners[3]) = (middle - right + up, middle + right + up, middle - right - up, middle + right - up);
        }
    }
}
