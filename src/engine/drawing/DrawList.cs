using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A corner of a triangle: a place, a point of the texture (0 to 1, from its upper left) and a straight colour.</summary>
public record struct Vertex(Vector3 Position, Vector2 Uv, Color32 Color);

/// <summary>Whoever fills a draw list with triangles: renderers in the world, graphics on a canvas.</summary>
public interface IDrawn
{
    /// <summary>Adds itself; called only while the component is on.</summary>
    void Draw(DrawList list);
}

/// <summary>
/// Triangles in the order in which they are drawn. Neighbours become one batch: it holds several textures and both
/// blends, so that only effects, clips and many textures start a new one.
/// </summary>
public sealed class DrawList
{
    private const int MostCorners = ushort.MaxValue + 1;

    /// <summary>The triangles of many rectangles.</summary>
    private static readonly ushort[] QuadCorners =
        [.. Enumerable.Range(0, 256).SelectMany(static quad => new[] { 0, 1, 2, 0, 2, 3 }.Select(corner => (ushort)(quad * 4 + corner)))];

    private readonly List<DrawCommand> _commands = [];
    private readonly List<DrawView> _views = [];
    private readonly List<DrawBatch> _batches = [];
    private readonly List<DrawModel> _models = [];
    private readonly Stack<Rect> _clips = new();
    private BatchVertex[] _vertices = new BatchVertex[4096];
    private ushort[] _indices = new ushort[6144];
    private int _vertexCount;
    private int _indexCount;
    private bool _isBatchOpen;
    private Texture? _lastTexture;
    private byte _lastSlot;

    internal ReadOnlySpan<BatchVertex> Vertices => _vertices.AsSpan(0, _vertexCount);

    internal ReadOnlySpan<ushort> Indices => _indices.AsSpan(0, _indexCount);

    internal ReadOnlySpan<DrawCommand> Commands => CollectionsMarshal.AsSpan(_commands);

    internal ReadOnlySpan<DrawView> Views => CollectionsMarshal.AsSpan(_views);

    internal ReadOnlySpan<DrawBatch> Batches => CollectionsMarshal.AsSpan(_batches);

    internal ReadOnlySpan<DrawModel> Models => CollectionsMarshal.AsSpan(_models);

    /// <summary>The view that is being filled.</summary>
    internal ref readonly DrawView View => ref Views[^1];

    /// <summary>Adds rectangles, four corners each, going round.</summary>
    public void AddQuads(Material material, Texture? texture, ReadOnlySpan<Vertex> corners)
    {
        while (corners.Length > 0)
        {
            var count = Math.Min(corners.Length, QuadCorners.Length / 6 * 4);
            AddTriangles(material, texture, corners[..count], QuadCorners.AsSpan(0, count / 4 * 6));
            corners = corners[count..];
        }
    }

    /// <summary>Adds triangles; each three numbers name the corners of one. No texture means plain colour.</summary>
    public void AddTriangles(Material material, Texture? texture, ReadOnlySpan<Vertex> corners, ReadOnlySpan<ushort> triangles)
    {
        if (corners.Length == 0 || triangles.Length == 0 || _clips.TryPeek(out var clip) && !(clip.Width > 0 && clip.Height > 0))
            return;
        if (corners.Length > MostCorners)
            throw new ArgumentException($"{corners.Length} corners are too many for one call; {MostCorners} fit.", nameof(corners));

        texture = material.Texture ?? texture ?? Texture.White;
        if (texture is RenderTexture picture)
            picture.ShownSize = ShownSize(corners);
        var slot = SlotFor(material, texture, corners.Length);
        ref var batch = ref CollectionsMarshal.AsSpan(_batches)[^1];
        var first = _vertexCount - batch.FirstVertex;
        AppendCorners(corners, material, slot, texture.HoldsLetters);
        AppendTriangles(triangles, first);
        batch.IndexCount += triangles.Length;
    }

    /// <summary>Cuts off what is added from here on outside an upright rectangle of the view, in reference pixels; clips nest.</summary>
    public void PushClip(Rect area)
    {
        _clips.Push(_clips.TryPeek(out var outer) ? outer.Overlap(area) : area);
        _isBatchOpen = false;
    }

    public void PopClip()
    {
        _clips.Pop();
        _isBatchOpen = false;
    }

    /// <summary>Adds a solid model; those of one view hide each other by their depth.</summary>
    internal void AddModel(in DrawModel model)
    {
        _commands.Add(new(DrawKind.Model, _models.Count));
        _models.Add(model);
        _isBatchOpen = false;
    }

    internal void BeginView(in DrawView view)
    {
        _commands.Add(new(DrawKind.View, _views.Count));
        _views.Add(view);
        _clips.Clear();
        _isBatchOpen = false;
    }

    internal void Clear()
    {
        _commands.Clear();
        _views.Clear();
        _batches.Clear();
        _models.Clear();
        _clips.Clear();
        (_vertexCount, _indexCount, _isBatchOpen, _lastTexture) = (0, 0, false, null);
    }

    /// <summary>How large the whole texture would be on the view, in reference pixels.</summary>
    private Vector2 ShownSize(ReadOnlySpan<Vertex> corners)
    {
        var (low, high) = (new Vector2(float.PositiveInfinity), new Vector2(float.NegativeInfinity));
        var (lowUv, highUv) = (low, high);
        foreach (ref readonly var corner in corners)
        {
            var point = Maths.Project(corner.Position, View.ToView);
            (low, high) = (Vector2.Min(low, new(point.X, point.Y)), Vector2.Max(high, new(point.X, point.Y)));
            (lowUv, highUv) = (Vector2.Min(lowUv, corner.Uv), Vector2.Max(highUv, corner.Uv));
        }
        return (high - low) / 2 * Camera.ViewSize / Vector2.Max(highUv - lowUv, new(0.01f));
    }

    private byte SlotFor(Material material, Texture texture, int corners)
    {
        if (_isBatchOpen)
        {
            ref var batch = ref CollectionsMarshal.AsSpan(_batches)[^1];
            if (batch.Takes(material) && _vertexCount - batch.FirstVertex + corners <= MostCorners)
            {
                if (texture == _lastTexture)
                    return _lastSlot;
                if (batch.TryAddTexture(texture, out _lastSlot))
                {
                    _lastTexture = texture;
                    return _lastSlot;
                }
            }
        }

        BeginBatch(material, texture);
        return 0;
    }

    private void BeginBatch(Material material, Texture texture)
    {
        var batch = new DrawBatch
        {
            Effect = material.Effect.Length > 0 ? material : null,
            FirstVertex = _vertexCount,
            FirstIndex = _indexCount,
            Clip = _clips.TryPeek(out var clip) ? clip : null,
        };
        batch.TryAddTexture(texture, out _lastSlot);
        _lastTexture = texture;
        _commands.Add(new(DrawKind.Batch, _batches.Count));
        _batches.Add(batch);
        _isBatchOpen = true;
    }

    private void AppendCorners(ReadOnlySpan<Vertex> corners, Material material, byte slot, bool areLetters)
    {
        if (_vertexCount + corners.Length > _vertices.Length)
            Array.Resize(ref _vertices, Math.Max(_vertices.Length * 2, _vertexCount + corners.Length));

        var additive = material.Blend == Blend.Additive ? (byte)1 : (byte)0;
        var onRows = areLetters ? (byte)1 : (byte)0;
        var tint = material.Color;
        var isPlain = tint == Color.White;
        var target = _vertices.AsSpan(_vertexCount, corners.Length);
        for (var i = 0; i < corners.Length; i++)
        {
            ref readonly var corner = ref corners[i];
            target[i] = new(corner.Position, corner.Uv, isPlain ? corner.Color : (Color)corner.Color * tint, slot, additive, onRows);
        }
        _vertexCount += corners.Length;
    }

    private void AppendTriangles(ReadOnlySpan<ushort> triangles, int first)
    {
        if (_indexCount + triangles.Length > _indices.Length)
            Array.Resize(ref _indices, Math.Max(_indices.Length * 2, _indexCount + triangles.Length));

        var target = _indices.AsSpan(_indexCount, triangles.Length);
        for (var i = 0; i < triangles.Length; i++)
            target[i] = (ushort)(triangles[i] + first);
        _indexCount += triangles.Length;
    }
}

internal enum DrawKind
{
    View,
    Batch,
    Model,
}

/// <summary>One thing to do, and where its description stands in the list of its kind.</summary>
internal readonly record struct DrawCommand(DrawKind Kind, int Index);

/// <summary>From here on the graphics card draws with another eye, maybe on another picture.</summary>
internal readonly record struct DrawView(Matrix4x4 ToView)
{
    /// <summary>None is the window.</summary>
    public RenderTexture? Target { get; init; }

    /// <summary>None keeps the colours that are there.</summary>
    public Color? Background { get; init; }

    public Vector3 Right { get; init; } = Vector3.UnitX;

    public Vector3 Up { get; init; } = Vector3.UnitY;

    /// <summary>Towards the light, as the viewer sees it.</summary>
    public Vector3 Light { get; init; }
}

/// <summary>A solid model at a place in the world.</summary>
internal readonly record struct DrawModel(Model Model, Matrix4x4 ToWorld, Material Material);

/// <summary>Triangles that go to the graphics card in one call.</summary>
internal struct DrawBatch
{
    public const int MostTextures = 8;

    private TextureSlots _textures;

    /// <summary>None for plain triangles, which share a batch whatever their blend.</summary>
    public Material? Effect;
    public int FirstVertex;
    public int FirstIndex;
    public int IndexCount;
    public Rect? Clip;
    public int TextureCount;

    public readonly Texture TextureAt(int slot) => _textures[slot]!;

    public readonly bool Takes(Material material) => material.Effect.Length == 0 ? Effect is null : Effect == material;

    public bool TryAddTexture(Texture texture, out byte slot)
    {
        for (slot = 0; slot < TextureCount; slot++)
        {
            if (_textures[slot] == texture)
                return true;
        }

        // The textures of an effect are its own affair.
        if (TextureCount == (Effect is null ? MostTextures : 1))
            return false;
        _textures[TextureCount++] = texture;
        return true;
    }

    [InlineArray(MostTextures)]
    private struct TextureSlots
    {
        private Texture? _first;
    }
}

/// <summary>A corner as the graphics card takes it.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 1)]
internal readonly record struct BatchVertex(Vector3 Position, Vector2 Uv, Color32 Color, byte Slot, byte Additive, byte OnRows, byte Unused = 0);
