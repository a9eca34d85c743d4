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
/// Triangles in the order in which they are drawn. Neighbours become one batch: it holds both blends and several
/// textures, so that only effects, clips and many textures start a new one.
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
    private BatchVertex[] _vertices = new BatchVertex[MostCorners];
    private ushort[] _indices = new ushort[MostCorners / 4 * 6];
    private int _vertexCount;
    private int _indexCount;
    private bool _isBatchOpen;

    /// <inheritdoc cref="IGraphics.MixesTextures"/>
    internal bool MixesTextures { get; set; } = true;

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

        var target = Extend(material, texture, corners.Length, triangles.Length, out var paint, out var places, out var first);
        for (var i = 0; i < corners.Length; i++)
        {
            ref readonly var corner = ref corners[i];
            target[i].Set(corner.Position, corner.Uv, material.Paint(corner.Color), paint);
        }
        for (var i = 0; i < triangles.Length; i++)
            places[i] = (ushort)(triangles[i] + first);
    }

    internal void Add(in Piece piece)
    {
        var material = piece.Material;
        var color = material.Paint(piece.Tint);
        var (uvMin, uvMax) = (piece.Area.Min, piece.Area.Max);
        var (corner, right, up) = (piece.Corner, piece.Right, piece.Up);
        var corners = Extend(material, material.Texture ?? piece.Texture, 4, 6, out var paint, out var places, out var first);
        corners[3].Set((corner + right).AsVector3(), uvMax, color, paint);
        corners[2].Set((corner + right + up).AsVector3(), new(uvMax.X, uvMin.Y), color, paint);
        corners[1].Set((corner + up).AsVector3(), uvMin, color, paint);
        corners[0].Set(corner.AsVector3(), new(uvMin.X, uvMax.Y), color, paint);
        places[5] = (ushort)(first + 3);
        places[4] = places[2] = (ushort)(first + 2);
        places[1] = (ushort)(first + 1);
        places[3] = places[0] = (ushort)first;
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
        (_vertexCount, _indexCount, _isBatchOpen) = (0, 0, false);
    }

    /// <summary>How long a reference pixel is at a place of the view's world.</summary>
    internal float UnitsPerPixel(Vector3 place)
    {
        var toView = View.ToView;
        var distance = Vector4.Transform(place, toView).W;
        return distance / (new Vector3(toView.M12, toView.M22, toView.M32).Length() * Camera.ViewSize.Y / 2);
    }

    /// <summary>How large the whole texture would be on the view, in reference pixels.</summary>
    private Vector2 ShownSize(ReadOnlySpan<Vertex> corners)
    {
        var (low, high) = (new Vector2(float.PositiveInfinity), new Vector2(float.NegativeInfinity));
        var (lowUv, highUv) = (low, high);
        foreach (ref readonly var corner in corners)
        {
            var point = Maths.Project(corner.Position, View.ToView).AsVector2();
            (low, high) = (Vector2.Min(low, point), Vector2.Max(high, point));
            (lowUv, highUv) = (Vector2.Min(lowUv, corner.Uv), Vector2.Max(highUv, corner.Uv));
        }
        return (high - low) / 2 * Camera.ViewSize / Vector2.Max(highUv - lowUv, new(0.01f));
    }

    /// <summary>Makes room for corners and triangles in the batch that takes them.</summary>
    private Span<BatchVertex> Extend(Material material, Texture texture, int corners, int triangles, out uint paint, out Span<ushort> places, out int first)
    {
        // The textures of an effect are its own affair.
        var slot = SlotFor(material, texture, MixesTextures && material.Effect.Length == 0, corners);
        paint = slot | (material.Blend == Blend.Additive ? 1u << 8 : 0) | (texture.HoldsLetters ? 1u << 16 : 0);
        if (_vertexCount + corners > _vertices.Length)
            Array.Resize(ref _vertices, Math.Max(_vertices.Length * 2, _vertexCount + corners));
        if (_indexCount + triangles > _indices.Length)
            Array.Resize(ref _indices, Math.Max(_indices.Length * 2, _indexCount + triangles));

        ref var batch = ref CollectionsMarshal.AsSpan(_batches)[^1];
        batch.IndexCount += triangles;
        first = _vertexCount - batch.FirstVertex;
        places = _indices.AsSpan(_indexCount, triangles);
        _indexCount += triangles;
        _vertexCount += corners;
        return _vertices.AsSpan(_vertexCount - corners, corners);
    }

    private byte SlotFor(Material material, Texture texture, bool mayMix, int corners)
    {
        if (_isBatchOpen)
        {
            ref var batch = ref CollectionsMarshal.AsSpan(_batches)[^1];
            if (batch.Takes(material) && _vertexCount - batch.FirstVertex + corners <= MostCorners && batch.TryTake(texture, mayMix))
                return texture.Slot;
        }

        BeginBatch(material, texture, mayMix);
        return texture.Slot;
    }

    private void BeginBatch(Material material, Texture texture, bool mayMix)
    {
        var batch = new DrawBatch
        {
            Effect = material.Effect.Length > 0 ? material : null,
            FirstVertex = _vertexCount,
            FirstIndex = _indexCount,
            Clip = _clips.TryPeek(out var clip) ? clip : null,
        };
        batch.TryTake(texture, mayMix);
        _commands.Add(new(DrawKind.Batch, _batches.Count));
        _batches.Add(batch);
        _isBatchOpen = true;
    }
}

/// <summary>A part of a texture in its place, spanned by two edges from its lower left corner.</summary>
internal struct Piece
{
    public Material Material;
    public Texture Texture;
    // Vectors of four are worked with at once.
    public Vector4 Corner;
    public Vector4 Right;
    public Vector4 Up;
    public Rect Area;
    public Color32 Tint;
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
internal readonly record struct DrawModel(Model Model, Matrix4x4 ToWorld, Color Tint, float Glow, float Flash, Color Haze, Stroke Stroke);

/// <summary>Triangles that go to the graphics card in one call.</summary>
internal struct DrawBatch
{
    public const int Slots = 8;

    // Textures remember it, which finds their slots again.
    private static int _lastNumber;
    private readonly int _number = ++_lastNumber;
    private TextureSlots _textures;

    /// <summary>None for plain triangles, which share a batch whatever their blend.</summary>
    public Material? Effect;
    public int FirstVertex;
    public int FirstIndex;
    public int IndexCount;
    public Rect? Clip;
    public int TextureCount;

    public DrawBatch() { }

    public readonly Texture TextureAt(int slot) => _textures[slot]!;

    public readonly bool Takes(Material material) => material.Effect.Length == 0 ? Effect is null : Effect == material;

    /// <summary>Gives a texture a slot unless it has one here already; answers false when there is none for it.</summary>
    /// <param name="texture">Of what is to be added.</param>
    /// <param name="mayMix">Whether that may be drawn together with other textures.</param>
    public bool TryTake(Texture texture, bool mayMix)
    {
        if (texture.Batch == _number)
            return true;
        if (TextureCount == (mayMix ? Slots : 1))
            return false;

        (texture.Batch, texture.Slot) = (_number, (byte)TextureCount);
        _textures[TextureCount++] = texture;
        return true;
    }

    [InlineArray(Slots)]
    private struct TextureSlots
    {
        private Texture? _first;
    }
}

/// <summary>A corner as the graphics card takes it. It is written field by field: copies of whole ones cost the most here.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 1)]
internal struct BatchVertex
{
    public Vector3 Position;
    public Vector2 Uv;
    public uint Color;

    /// <summary>A byte each: the texture's slot, whether the corner adds its light, whether it keeps to whole rows of pixels.</summary>
    public uint Paint;

    public void Set(Vector3 position, Vector2 uv, uint color, uint paint)
    {
        Position = position;
        Uv = uv;
        Color = color;
        Paint = paint;
    }
}
