using System;
using System.Collections.Generic;
using System.Numerics;

namespace Engine;

/// <summary>
/// Changes the corners of the graphic beside it each time they are built. Those of images go lower left, upper left,
/// upper right, lower right; those of each letter upper left, upper right, lower right, lower left.
/// </summary>
public abstract class MeshEffect : Component
{
    public abstract void ModifyMesh(Span<Vertex> vertices);

    /// <summary>Has the graphic built again, after a setting has changed.</summary>
    protected void Rebuild() => SceneObject?.Find<Graphic>()?.Rebuild();

    protected override void OnEnabled() => Rebuild();

    protected override void OnDisabled() => Rebuild();
}

/// <summary>
/// Something drawn in a widget's rectangle. Its corners are kept until it changes, and their places in the world
/// until something above it moves.
/// </summary>
public abstract class Graphic : Component, IDrawn, IColored
{
    private readonly QuadMesh _mesh = new();
    private Vertex[] _placed = [];
    private Color _color = Color.White;
    private Color _stateTint = Color.White;
    private Rect _builtRect;
    private bool _isBuilt;
    private bool _wasDrawn;
    private int _placedVersion = -1;
    private float _placedAlpha;

    public Color Color
    {
        get => _color;
        set => Change(ref _color, value);
    }

    public float Alpha
    {
        get => _color.A;
        set => Color = _color with { A = value };
    }

    /// <summary>May be shared; give it a copy to change it alone.</summary>
    public Material Material { get; set; } = Material.Default;

    /// <summary>
    /// Whether it takes touches and keeps them from all below it, even at alpha 0. Widgets that handle touches
    /// themselves, such as buttons, take them in any case.
    /// </summary>
    public bool IsTouchTarget { get; set; }

    /// <summary>What a button's state makes of the colour.</summary>
    internal Color StateTint
    {
        get => _stateTint;
        set => Change(ref _stateTint, value);
    }

    private protected Rectangle Rectangle => SceneObject.Rectangle;

    public void Draw(DrawList list) => Draw(list, 1);

    internal void Rebuild() => _isBuilt = false;

    internal void Draw(DrawList list, float groupAlpha)
    {
        // What can't be seen costs nothing, but its first time: then its texture is on the card before it appears.
        if (_wasDrawn && _color.A * groupAlpha <= 0)
            return;
        _wasDrawn = true;
        var rect = Rectangle.Rect;
        if (!_isBuilt || IsOutdated || rect != _builtRect)
            Build(rect);

        if (_placedVersion != Rectangle.Version || _placedAlpha != groupAlpha)
            PlaceCorners(Rectangle.ToWorld, groupAlpha);

        var corners = _placed.AsSpan(0, _mesh.Corners.Length);
        foreach (var run in _mesh.Runs)
            list.AddQuads(Material, run.Texture, corners[run.First..run.End]);
    }

    /// <summary>Whether it must be built again although nothing was set.</summary>
    private protected virtual bool IsOutdated => false;

    /// <summary>Adds what is seen, in the widget's own units.</summary>
    private protected abstract void Build(QuadMesh mesh, Rect rect, Color32 color);

    private protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Rebuild();
    }

    private void Build(Rect rect)
    {
        (_isBuilt, _builtRect, _placedVersion) = (true, rect, -1);
        _mesh.Clear();
        if (rect.Width > 0 && rect.Height > 0)
            Build(_mesh, rect, _color * _stateTint);
        foreach (var component in SceneObject._components)
        {
            if (component is MeshEffect { Enabled: true } effect)
                Guard.Run(effect, _mesh, static (effect, mesh) => effect.ModifyMesh(mesh.Corners));
        }
    }

    private void PlaceCorners(in Matrix4x4 toWorld, float alpha)
    {
        (_placedVersion, _placedAlpha) = (Rectangle.Version, alpha);
        var visible = Maths.Clamp01(alpha);
        var corners = _mesh.Corners;
        if (_placed.Length < corners.Length)
            _placed = new Vertex[Math.Max(corners.Length, 2 * _placed.Length)];
        for (var i = 0; i < corners.Length; i++)
        {
            var (position, uv, color) = corners[i];
            color.A = (byte)(color.A * visible + 0.5f);
            _placed[i] = new(Vector3.Transform(position, toWorld), uv, color);
        }
    }
}

/// <summary>Rectangles of four corners each; those of one texture that follow each other form a run.</summary>
internal sealed class QuadMesh
{
    private readonly List<Run> _runs = [];
    private Vertex[] _corners = new Vertex[4];
    private int _count;

    public readonly record struct Run(Texture? Texture, int First, int End);

    public List<Run> Runs => _runs;

    public Span<Vertex> Corners => _corners.AsSpan(0, _count);

    public void Clear()
    {
        _runs.Clear();
        _count = 0;
    }

    public void Add(Texture? texture, in Vertex a, in Vertex b, in Vertex c, in Vertex d)
    {
        if (_count + 4 > _corners.Length)
            Array.Resize(ref _corners, _corners.Length * 2);
        (_corners[_count], _corners[_count + 1], _corners[_count + 2], _corners[_count + 3]) = (a, b, c, d);
        _count += 4;

        if (_runs.Count > 0 && _runs[^1].Texture == texture)
            _runs[^1] = _runs[^1] with { End = _count };
        else
            _runs.Add(new(texture, _count - 4, _count));
    }

    /// <summary>Adds a piece of an image: lower left, upper left, upper right, lower right.</summary>
    /// <param name="texture">None is a flat colour.</param>
    /// <param name="min">The lower left corner.</param>
    /// <param name="max">The upper right corner.</param>
    /// <param name="uvMin">The texture's point at the lower left corner.</param>
    /// <param name="uvMax">The texture's point at the upper right corner.</param>
    /// <param name="color">The colour of all corners.</param>
    /// <param name="cut">How far the upper left and the lower right corner are cut off.</param>
    public void AddPiece(Texture? texture, Vector2 min, Vector2 max, Vector2 uvMin, Vector2 uvMax, Color32 color, float cut = 0)
    {
        var (upperLeft, lowerRight) = (new Vector2(min.X, max.Y), new Vector2(max.X, min.Y));
        if (cut <= 0)
        {
            Add(texture, Corner(min), Corner(upperLeft), Corner(max), Corner(lowerRight));
            return;
        }
        var (right, up) = (new Vector2(cut, 0), new Vector2(0, cut));
        Add(texture, Corner(min), Corner(upperLeft - up), Corner(upperLeft + right), Corner(max));
        Add(texture, Corner(min), Corner(max), Corner(lowerRight + up), Corner(lowerRight - right));

        Vertex Corner(Vector2 point) => new(new(point, 0), uvMin + (point - min) / (max - min) * (uvMax - uvMin), color);
    }
}
