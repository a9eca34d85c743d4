using System;
using System.Numerics;

namespace Engine;

/// <summary>A flat shape that others can touch. It follows its object's place, heading and scale.</summary>
public abstract class Collider : Component, IEnrolled
{
    private int _seenTransform = -1;
    private int _seenParents = -1;
    private Body? _body;
    private Box2 _box;

    /// <summary>Stored for the game's own use; nothing here collides anyway.</summary>
    public bool IsTrigger { get; set; } = true;

    /// <summary>The body on this object or its nearest ancestor that has one; without one it just follows its transform.</summary>
    public Body? Body
    {
        get
        {
            // A body on its own object stays its body, whoever the parent is.
            if (_seenParents != Physics.ParentsVersion && _body?.SceneObject != SceneObject)
            {
                _seenParents = Physics.ParentsVersion;
                _body = SceneObject.FindUpwards<Body>();
            }
            return _body;
        }
    }

    /// <summary>The upright box around the shape in the world, current at every read.</summary>
    public Bounds Bounds
    {
        get
        {
            var box = Box;
            return new(new((box.Min + box.Max) / 2, Transform.Position.Z), new((box.Max - box.Min) / 2, 0));
        }
    }

    /// <summary>Names one stay in the world: switched off and on again, a collider is another one to those it touched.</summary>
    internal int Stay { get; private set; }

    int IEnrolled.Place { get; set; }

    internal Box2 Box
    {
        get
        {
            if (_seenTransform != Transform.Version)
            {
                _box = Place(Transform);
                _seenTransform = Transform.Version;
            }
            return _box;
        }
    }

    /// <summary>The way of the last step, along which a swept body touches things; zero for all others.</summary>
    internal Vector2 Sweep => Body is { IsSwept: true } body ? body.LastMove : default;

    /// <summary>The box around everything that the shape touched in the last step.</summary>
    internal Box2 StepBox => Body is { IsSwept: true } body ? Box.GrownBy(-body.LastMove) : Box;

    /// <summary>How far a point lies outside the shape; below zero inside.</summary>
    internal abstract float Distance(Vector2 point);

    /// <summary>The outline as corners; empty for a circle.</summary>
    internal abstract ReadOnlySpan<Vector2> Corners { get; }

    /// <summary>Works out the shape in the world and answers the box around it.</summary>
    private protected abstract Box2 Place(Transform transform);

    private protected void ShapeChanged() => _seenTransform = -1;

    protected sealed override void OnEnabled() => Stay = Physics.Add(this);

    protected sealed override void OnDisabled()
    {
        Physics.Remove(this);
        Stay = 0;
    }
}

/// <summary>The two corners of an upright box.</summary>
internal readonly record struct Box2(Vector2 Min, Vector2 Max)
{
    public bool Overlaps(in Box2 other) =>
        Min.X <= other.Max.X && other.Min.X <= Max.X && Min.Y <= other.Max.Y && other.Min.Y <= Max.Y;

    public Box2 GrownBy(Vector2 move) => new(Vector2.Min(Min, Min + move), Vector2.Max(Max, Max + move));

    public static Box2 Around(ReadOnlySpan<Vector2> points)
    {
        var (min, max) = (points[0], points[0]);
        foreach (var point in points[1..])
            (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
        return new(min, max);
    }
}

public sealed class Circle : Collider
{
    private float _radius;
    private Vector2 _offset;

    public Circle(float radius = 0.5f, Vector2 offset = default) => (_radius, _offset) = (radius, offset);

    /// <summary>Before the object's scale.</summary>
    public float Radius
    {
        get => _radius;
        set
        {
            _radius = value;
            ShapeChanged();
        }
    }

    public Vector2 Offset
    {
        get => _offset;
        set
        {
            _offset = value;
            ShapeChanged();
        }
    }

    internal Vector2 WorldCenter { get; private set; }

    internal float WorldRadius { get; private set; }

    internal override ReadOnlySpan<Vector2> Corners => [];

    internal override float Distance(Vector2 point) => Vector2.Distance(point, WorldCenter) - WorldRadius;

    private protected override Box2 Place(Transform transform)
    {
        ref readonly var toWorld = ref transform.ToWorld;
        var scale = transform.Scale;
        WorldCenter = new Vector2(toWorld.M41, toWorld.M42)
            + _offset.X * new Vector2(toWorld.M11, toWorld.M12)
            + _offset.Y * new Vector2(toWorld.M21, toWorld.M22);
        WorldRadius = _radius * MathF.Max(MathF.Abs(scale.X), MathF.Abs(scale.Y));
        return new(WorldCenter - new Vector2(WorldRadius), WorldCenter + new Vector2(WorldRadius));
    }
}

/// <summary>Any simple outline, hollows included; it can be set while the game runs.</summary>
public sealed class Polygon : Collider
{
    private Vector2[] _points;
    private Vector2[] _world = [];

    public Polygon(params Vector2[] points)
    {
        CheckCorners(points);
        _points = points;
    }

    /// <summary>The corners going round, before the object's placement.</summary>
    public ReadOnlySpan<Vector2> Points
    {
        get => _points;
        set
        {
            CheckCorners(value);
            if (_points.Length != value.Length)
                _points = new Vector2[value.Length];
            value.CopyTo(_points);
            ShapeChanged();
        }
    }

    internal override ReadOnlySpan<Vector2> Corners => _world;

    internal override float Distance(Vector2 point) => Shapes.Distance(_world, point);

    private protected override Box2 Place(Transform transform)
    {
        if (_world.Length != _points.Length)
            _world = new Vector2[_points.Length];
        ref readonly var toWorld = ref transform.ToWorld;
        for (var i = 0; i < _points.Length; i++)
            _world[i] = Vector3.Transform(new Vector3(_points[i], 0), toWorld).AsVector2();
        return Box2.Around(_world);
    }

    private static void CheckCorners(ReadOnlySpan<Vector2> points)
    {
        if (points.Length < 3)
            throw new ArgumentException($"{points.Length} corners enclose nothing; an outline needs three.", nameof(points));
    }
}
