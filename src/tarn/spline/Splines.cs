using System.Numerics;

namespace Tarn.Spline;

/// <summary>A curve from 0 to 1; outside it goes on the same way.</summary>
public interface ISpline
{
    Vector3 GetPoint(float t);
}

/// <summary>A straight line.</summary>
public sealed class LinearSpline : ISpline
{
    private Vector3 _p0;
    private Vector3 _p1;

    public LinearSpline()
    {
    }

    public LinearSpline(Vector3 p0, Vector3 p1) => Set(p0, p1);

    public void Set(Vector3 p0, Vector3 p1) => (_p0, _p1) = (p0, p1);

    public Vector3 GetPoint(float t) => _p0 + (_p1 - _p0) * t;
}

/// <summary>A quadratic Bézier curve; the middle point pulls it without lying on it.</summary>
public sealed class BezierSpline : ISpline
{
    private Vector3 _p0;
    private Vector3 _p1;
    private Vector3 _p2;

    public BezierSpline()
    {
    }

    public BezierSpline(Vector3 p0, Vector3 p1, Vector3 p2) => Set(p0, p1, p2);

    public void Set(Vector3 p0, Vector3 p1, Vector3 p2) => (_p0, _p1, _p2) = (p0, p1, p2);

    public Vector3 GetPoint(float t)
    {
        var u = 1 - t;
        return u * u * _p0 + 2 * t * u * _p1 + t * t * _p2;
    }
}

/// <summary>A cubic curve given by its ends and their tangents.</summary>
public sealed class HermiteSpline : ISpline
{
    private Vector3 _p1;
    private Vector3 _t1;
    private Vector3 _p2;
    private Vector3 _t2;

    public HermiteSpline()
    {
    }

    public HermiteSpline(Vector3 p1, Vector3 t1, Vector3 p2, Vector3 t2) => Set(p1, t1, p2, t2);

    public void Set(Vector3 p1, Vector3 t1, Vector3 p2, Vector3 t2) => (_p1, _t1, _p2, _t2) = (p1, t1, p2, t2);

    public Vector3 GetPoint(float t)
    {
        var b = t * t;
        var c = b * t;
        return (2 * c - 3 * b + 1) * _p1 + (3 * b - 2 * c) * _p2 + (c - 2 * b + t) * _t1 + (c - b) * _t2;
    }
}

/// <summary>The part between the middle two of four points that a smooth curve goes through.</summary>
public sealed class CatmullRomSpline : ISpline
{
    // The coefficients of the polynomial, not the points.
    private Vector3 _p0;
    private Vector3 _p1;
    private Vector3 _p2;
    private Vector3 _p3;

    public CatmullRomSpline()
    {
    }

    public CatmullRomSpline(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3) => Set(p0, p1, p2, p3);

    public void Set(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3)
    {
        _p0 = p1;
        _p1 = 0.5f * (p2 - p0);
        _p2 = 0.5f * (2 * p0 - 5 * p1 + 4 * p2 - p3);
        _p3 = 0.5f * (-p0 + 3 * p1 - 3 * p2 + p3);
    }

    public Vector3 GetPoint(float t) => _p0 + _p1 * t + _p2 * (t * t) + _p3 * (t * t) * t;
}
