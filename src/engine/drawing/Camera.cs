using System;
using System.Collections.Generic;
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Draws what stands in front of it, looking along its forward axis: solid models first, hiding each other,
/// then translucent ones, then everything flat from far to near, and at equal distance texture by texture.
/// </summary>
public sealed class Camera : Component, IViewLayer
{
    /// <summary>The tag of the camera that stands for the player's eye.</summary>
    public const string MainTag = "MainCamera";

    /// <summary>The size of the view in reference pixels.</summary>
    public static readonly Vector2 ViewSize = new(1920, 1080);

    /// <summary>The whole view in reference pixels.</summary>
    public static readonly Rect View = new(0, 0, ViewSize.X, ViewSize.Y);

    private readonly DrawOrder _flat = new();
    private readonly List<ModelRenderer> _models = [];
    private readonly List<(ModelRenderer Model, float Distance)> _translucent = [];
    private float? _aspect;
    private Vector4 _depth;
    private DrawView _view;

    /// <summary>The active camera with the tag <see cref="MainTag"/>; none when there is none.</summary>
    public static Camera? Main => Scenes.FindTagged(MainTag)?.Find<Camera>();

    /// <summary>Raised before it is drawn.</summary>
    public event Action? Drawing;

    /// <summary>Raised after it was drawn.</summary>
    public event Action? Drawn;

    /// <summary>Lower ones are drawn earlier; screen canvases count along.</summary>
    public int ViewOrder { get; set; }

    public bool IsPerspective { get; set; }

    /// <summary>Half of the height that is seen without perspective, in units of the world.</summary>
    public float HalfHeight { get; set; } = 540;

    /// <summary>With perspective, the angle from the lower to the upper edge in degrees.</summary>
    public float FieldOfView { get; set; } = 60;

    /// <summary>Width by height; that of the view or the target unless it is set.</summary>
    public float Aspect
    {
        get => _aspect ?? (Target is { } target ? target.Width / target.Height : ViewSize.X / ViewSize.Y);
        set => _aspect = value;
    }

    public float Near { get; set; } = 1;

    public float Far { get; set; } = 10000;

    /// <summary>The layers that it sees, a bit for each.</summary>
    public uint SeenLayers { get; set; } = uint.MaxValue;

    /// <summary>What it clears its picture with; none draws over what is there.</summary>
    public Color? Background { get; set; }

    /// <summary>Towards the light that falls on models, as the viewer sees it: x right, y up, z away.</summary>
    public Vector3 Light { get; set; } = new(-0.53f, 0.63f, -0.57f);

    /// <summary>The picture that it draws; none is the view.</summary>
    public RenderTexture? Target { get; set; }

    internal Matrix4x4 ToView => Matrix4x4.Invert(Maths.Matrix(Transform.Position, Transform.Rotation, Vector3.One), out var toCamera)
        ? toCamera * Projection
        : Projection;

    // Depth goes from -1 at the near plane to 1 at the far one.
    private Matrix4x4 Projection
    {
        get
        {
            var (near, far) = (Near, Far);
            if (!IsPerspective)
                return new(1 / (HalfHeight * Aspect), 0, 0, 0, 0, 1 / HalfHeight, 0, 0, 0, 0, 2 / (far - near), 0, 0, 0, -(far + near) / (far - near), 1);
            var slope = MathF.Tan(FieldOfView * Maths.ToRadians / 2);
            return new(1 / (slope * Aspect), 0, 0, 0, 0, 1 / slope, 0, 0, 0, 0, (far + near) / (far - near), 1, 0, 0, -2 * far * near / (far - near), 0);
        }
    }

    /// <summary>A point of the world in the view, 0 to 1 from the lower left corner; z is the distance in front of the camera.</summary>
    public Vector3 ToViewport(Vector3 world)
    {
        var point = Maths.Project(world, ToView);
        return new(point.X / 2 + 0.5f, point.Y / 2 + 0.5f, DistanceTo(world));
    }

    /// <summary>A point of the world in reference pixels; z is the distance in front of the camera.</summary>
    public Vector3 ToScreen(Vector3 world)
    {
        var point = ToViewport(world);
        return new(point.X * ViewSize.X, point.Y * ViewSize.Y, point.Z);
    }

    /// <summary>Draws once, also while it is disabled.</summary>
    public void Draw() => DrawView(Rendering.Frame);

    public void DrawView(DrawList list)
    {
        Guard.Run(Drawing);
        if (Rendering.IsWatched)
            Fill(list);
        Guard.Run(Drawn);
    }

    protected override void OnEnabled() => Rendering.Add(this);

    protected override void OnDisabled() => Rendering.Remove(this);

    /// <summary>How far in front of it a point of the world lies.</summary>
    internal float DistanceTo(Vector3 world) => Vector3.Dot(world - Transform.Position, Transform.Forward);

    private void Fill(DrawList list)
    {
        list.BeginView(new(ToView)
        {
            Target = Target,
            Background = Background,
            Right = Transform.Right,
            Up = Transform.Up,
            Light = Light,
        });
        Collect(list.View);
        // What lies behind all models is drawn before them, so that their smooth edges stand on it.
        var behind = _flat.CountBeyond(DistanceOfModels());
        _flat.Draw(list, 0, behind);
        foreach (var model in _models)
            model.DrawModel(list);
        _flat.Draw(list, behind, _flat.Count);
        if (DebugDraw.Enabled && Target is null)
            DebugDraw.Draw(list, this);
    }

    private void Collect(in DrawView view)
    {
        _view = view;
        _models.Clear();
        _translucent.Clear();
        _flat.Clear();
        var forward = Transform.Forward;
        _depth = new(forward, -Vector3.Dot(Transform.Position, forward));
        foreach (var scene in Scenes.All)
        {
            foreach (var root in scene._roots)
                Collect(root);
        }
        _flat.Sort();
        _translucent.Sort(static (a, b) => b.Distance.CompareTo(a.Distance));
        foreach (var (model, _) in _translucent)
            _models.Add(model);
    }

    private void Collect(SceneObject node)
    {
        if (!node.ActiveInScene)
            return;

        var isSeen = (SeenLayers & 1u << node.Layer) != 0;
        foreach (var component in node._components)
        {
            var kind = component._kind.DrawnAs;
            if (kind == DrawnAs.Tree)
            {
                if (component._isOn && ((IDrawnTree)component).WorldCamera == this)
                    _flat.Add((IDrawn)component, DepthOf(node.Transform.ToWorld));
                return;
            }
            if (kind == DrawnAs.Nothing || !isSeen || !component._isOn)
                continue;
            // The kind already knows the type, and there may be very many.
            if (kind == DrawnAs.Sprite)
                _flat.Add(Unsafe.As<SpriteRenderer>(component), _view, DepthOf(node.Transform.ToWorld));
            else if (kind == DrawnAs.Model)
                Collect(Unsafe.As<ModelRenderer>(component));
            else
                _flat.Add(Unsafe.As<IDrawn>(component), DepthOf(node.Transform.ToWorld));
        }

        foreach (var child in node._children)
            Collect(child);
    }

    private void Collect(ModelRenderer model)
    {
        var alpha = model.Material.Color.A;
        if (alpha >= 1)
            _models.Add(model);
        else if (alpha > 0)
            _translucent.Add((model, DepthOf(model.Transform.ToWorld)));
    }

    /// <summary>How far in front of the camera something stands.</summary>
    private float DepthOf(in Matrix4x4 toWorld) => Vector4.Dot(toWorld.W, _depth);

    private float DistanceOfModels()
    {
        var farthest = float.NegativeInfinity;
        var along = Vector3.Abs(_depth.AsVector3());
        foreach (var model in _models)
        {
            var bounds = model.Bounds;
            farthest = MathF.Max(farthest, Vector4.Dot(new(bounds.Center, 1), _depth) + Vector3.Dot(bounds.Extents, along));
        }
        return farthest;
    }
}

/// <summary>How cameras treat a type of component.</summary>
internal enum DrawnAs
{
    Nothing,
    Flat,
    Sprite,
    Model,

    /// <summary>Draws itself with all below it.</summary>
    Tree,
}
