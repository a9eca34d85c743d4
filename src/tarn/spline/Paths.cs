using System;
using System.Collections.Generic;
using System.Numerics;
using Engine;

namespace Tarn.Spline.Path;

/// <summary>A line through points that a template sets, in the coordinates of its object.</summary>
public abstract class PathBase : Component
{
    internal bool _drawPath = true;
    internal bool _drawTransformed = true;
    internal Color _pathColor = Color.White;
    internal float _mergeDistance = 0.05f;
    internal List<Vector3> _points = [new(-5, 0, 0), new(10, 0, 0)];

    public List<Vector3> BuildLocalPoints() => BuildPoints(false);

    public List<Vector3> BuildWorldPoints() => BuildPoints(true);

    protected virtual List<Vector3> BuildPoints(bool isWorld) =>
        isWorld ? _points.ConvertAll(Transform.PointToWorld) : _points;

    protected override void OnLateFrame(float seconds)
    {
        if (_drawPath && DebugDraw.Enabled)
            DebugDrawUtils.DrawLines(BuildWorldPoints(), _pathColor);
    }
}

public sealed class LinearPath : PathBase;

/// <summary>A smooth path. It is divided until each piece is short or almost straight.</summary>
public sealed class CatmullRomPath : PathBase
{
    // They lie before the first and after the last point and shape the ends.
    internal Vector3 _startControlPoint = new(-10, 0, 0);
    internal Vector3 _endControlPoint = new(15, 0, 0);

    internal float _minDistance = 0.05f;
    internal float _minAngle = 178;
    internal float _parallelAngleThreshold = 1;

    private readonly List<SectionData> _splinePoints = [];

    /// <summary>The pieces of the path between two of its points.</summary>
    public readonly record struct SectionData(List<Vector3> Points, float Length);

    /// <summary>Measures all sections, for <see cref="GetLength"/>.</summary>
    public void BuildSplinePoints(bool transformed)
    {
        _splinePoints.Clear();
        foreach (var index in Functional.Range(_points.Count - 1))
            _splinePoints.Add(GetSplinePoints(index, transformed));
    }

    public float GetLength(int index) => _splinePoints[index].Length;

    /// <summary>The curve from one point to the next.</summary>
    public CatmullRomSpline GetSpline(int index, bool transformed)
    {
        var before = index == 0 ? _startControlPoint : _points[index - 1];
        var after = index + 2 < _points.Count ? _points[index + 2] : _endControlPoint;
        return new(
            Place(before, transformed),
            Place(_points[index], transformed),
            Place(_points[index + 1], transformed),
            Place(after, transformed));
    }

    protected override List<Vector3> BuildPoints(bool isWorld)
    {
        var points = new List<Vector3>();
        for (var i = 0; i < _points.Count - 1; i++)
            points.AddRange(GetSplinePoints(i, isWorld).Points[..^1]);
        points.Add(Place(_points[^1], isWorld));
        return points;
    }

    private Vector3 Place(Vector3 point, bool transformed) => transformed ? Transform.PointToWorld(point) : point;

    private SectionData GetSplinePoints(int index, bool transformed)
    {
        var start = Place(_points[index], transformed);
        var end = Place(_points[index + 1], transformed);
        List<Vector3> points = [start];
        Divide(GetSpline(index, transformed), points, start, 0, end, 1);
        points.Add(end);

        var length = 0f;
        for (var i = 1; i < points.Count; i++)
            length += Vector3.Distance(points[i - 1], points[i]);
        return new(points, length);
    }

    /// <summary>Adds what must lie between two points of the curve.</summary>
    private void Divide(CatmullRomSpline spline, List<Vector3> points, Vector3 p1, float t1, Vector3 p2, float t2)
    {
        if (Vector3.DistanceSquared(p1, p2) <= _minDistance * _minDistance)
            return;

        var middle = (t1 + t2) * 0.5f;
        var point = spline.GetPoint(middle);
        if (Cosine(p1 - point, p2 - point) < MathF.Cos(_minAngle * Maths.ToRadians))
        {
            // An S-shaped piece has its middle on the straight line too, but not its quarters.
            var quarters = spline.GetPoint((middle + t2) * 0.5f) - spline.GetPoint((middle + t1) * 0.5f);
            if (Cosine(p2 - p1, quarters) > MathF.Cos(_parallelAngleThreshold * Maths.ToRadians))
                return;
        }

        Divide(spline, points, p1, t1, point, middle);
        points.Add(point);
        Divide(spline, points, point, middle, p2, t2);
    }

    private static float Cosine(Vector3 a, Vector3 b) => Vector3.Dot(Maths.Normalize(a), Maths.Normalize(b));
}
