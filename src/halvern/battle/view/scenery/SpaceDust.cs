using System;
using System.Collections.Generic;
using System.Numerics;

namespace Halvern.Battle;

using Engine;
using Tarn;

/// <summary>A plane of specks, tiled wherever a camera sees it. It may lie at any angle.</summary>
public sealed class SpaceDust : Component
{
    internal Camera? _camera;
    internal float _cellSize = 100;

    /// <summary>The share of the camera's motion that it follows: 0 stands still in the world, less passes by faster.</summary>
    internal float _moveSpeed = 0.5f;

    /// <summary>Has a <see cref="SpaceDustTile"/> at its root.</summary>
    internal Template _tileTemplate = null!;

    /// <summary>How far beyond the view cells are filled: specks stick out of theirs.</summary>
    internal float _margin = 0;

    /// <summary>Where the edges of the view pierce the plane, in the plane's own space.</summary>
    private readonly List<Vector3> _localPoints = [];

    private PoolManager _pools = null!;
    private TileGrid _grid = null!;
    private Vector3 _lastCameraPosition;

    /// <summary>How far along a ray a plane lies; below 0 when it is behind.</summary>
    public static float GetDistance(Vector3 origin, Vector3 direction, Vector3 normal, float offset) =>
        -(offset + Vector3.Dot(normal, origin)) / Vector3.Dot(normal, direction);

    protected override void OnFirstFrame()
    {
        _pools = PoolManager.Instance;
        _pools.CreatePool(_tileTemplate);
        _grid = new(TakeTile, tile => _pools.Despawn(tile));
        _lastCameraPosition = _camera?.Transform.Position ?? default;
    }

    protected override void OnLateFrame(float seconds)
    {
        if (_camera is null || _cellSize < 1)
            return;

        Drift(_camera.Transform.Position);
        FindSeenPoints(_camera);
        if (_localPoints.Count < 3)
            return;

        var (min, max) = (_localPoints[0].AsVector2(), _localPoints[0].AsVector2());
        foreach (var point in _localPoints)
            (min, max) = (Vector2.Min(min, point.AsVector2()), Vector2.Max(max, point.AsVector2()));
        _grid.Cover(min - new Vector2(_margin), max + new Vector2(_margin), new(_cellSize));
        if (DebugDraw.Enabled)
            DrawSeen(min, max);
    }

    private void Drift(Vector3 eye)
    {
        var way = Transform.PointToLocal(eye) - Transform.PointToLocal(_lastCameraPosition);
        Transform.LocalPosition += way with { Z = 0 } * _moveSpeed;
        _lastCameraPosition = eye;
    }

    /// <summary>Tries the four edges along the line of sight, and the four around the far end, or without perspective the near one.</summary>
    private void FindSeenPoints(Camera camera)
    {
        _localPoints.Clear();
        ReadOnlySpan<Vector2> corners = [new(-1, 1), new(1, 1), new(1, -1), new(-1, -1)];
        var (start, rim) = camera.IsPerspective ? (0, camera.Far) : (camera.Near, camera.Near);
        for (var i = 0; i < corners.Length; i++)
        {
            Pierce(CornerAt(corners[i], start), CornerAt(corners[i], camera.Far));
            Pierce(CornerAt(corners[i], rim), CornerAt(corners[(i + 1) % corners.Length], rim));
        }

        Vector3 CornerAt(Vector2 corner, float distance)
        {
            var half = camera.IsPerspective ? distance * MathF.Tan(camera.FieldOfView * Maths.ToRadians / 2) : camera.HalfHeight;
            return camera.Transform.PointToWorld(new(corner.X * half * camera.Aspect, corner.Y * half, distance));
        }
    }

    private void Pierce(Vector3 from, Vector3 to)
    {
        var (normal, direction) = (Transform.Forward, Maths.Normalize(to - from));
        var distance = GetDistance(from, direction, normal, -Vector3.Dot(normal, Transform.Position));
        if (distance >= 0 && distance <= Vector3.Distance(from, to))
            _localPoints.Add(Transform.PointToLocal(from + direction * distance));
    }

    private SceneObject TakeTile(int x, int y)
    {
        var tile = _pools.Spawn<SpaceDustTile>(_tileTemplate);
        tile.Init(_cellSize);
        tile.SceneObject.SetParent(SceneObject, keepWorld: false);
        tile.Transform.LocalRotation = Quaternion.Identity;
        tile.Transform.LocalPosition = new(x * _cellSize, y * _cellSize, 0);
        return tile.SceneObject;
    }

    private void DrawSeen(Vector2 min, Vector2 max)
    {
        DrawRect(min, max);
        foreach (var point in _localPoints)
            DrawRect(point.AsVector2() - new Vector2(2.5f), point.AsVector2() + new Vector2(2.5f));
        _grid.DrawCells(new(_cellSize));

        void DrawRect(Vector2 a, Vector2 b) => DebugDrawUtils.DrawRect(At(a.X, a.Y), At(b.X, a.Y), At(b.X, b.Y), At(a.X, b.Y), new(1, 0, 0));

        Vector3 At(float x, float y) => Transform.PointToWorld(new(x, y, 0));
    }
}
