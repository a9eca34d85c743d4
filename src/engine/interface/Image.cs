using System;
using System.Collections.Generic;
using System.Numerics;

namespace Engine;

public enum ImageMode
{
    /// <summary>Nine slices: the sprite's borders keep their size. Without borders this is the same as simple.</summary>
    Sliced,

    /// <summary>Stretched as a whole.</summary>
    Simple,

    /// <summary>Filled from the left.</summary>
    FillRight,

    /// <summary>Filled from the bottom.</summary>
    FillUp,

    /// <summary>Filled round the centre, from the top.</summary>
    FillClockwise,

    FillCounterClockwise,
}

/// <summary>A sprite drawn over an image, in nine slices: a line, a glow, marked corners.</summary>
/// <param name="Sprite">Its path among the resources.</param>
/// <param name="Color">Its own colour; it fades with the image.</param>
/// <param name="Outset">How far it reaches beyond the image, on each side.</param>
public readonly record struct Overlay(string Sprite, Color Color, float Outset = 0)
{
    /// <summary>Reads their sprites ahead of the frame that first shows them.</summary>
    internal static void Load(IReadOnlyList<Overlay> overlays)
    {
        for (var i = 0; i < overlays.Count; i++)
            Resources.Load<Sprite>(overlays[i].Sprite);
    }
}

/// <summary>A sprite, or a flat colour.</summary>
public sealed class Image : Graphic
{
    private Sprite? _sprite;
    private IReadOnlyList<Overlay> _overlays = [];
    private Look? _look;
    private Look? _lookBefore;
    private float _lookShare = 1;
    private ImageMode _mode;
    private float _fill = 1;
    private float _cut;

    public Image() { }

    public Image(Color color) => Color = color;

    public Image(Sprite? sprite) => _sprite = sprite;

    /// <param name="path">The sprite's path among the resources.</param>
    /// <param name="overlays">What is drawn over it.</param>
    public Image(string path, params IReadOnlyList<Overlay> overlays)
    {
        (_sprite, _overlays) = (Load(path), overlays);
        Overlay.Load(overlays);
    }

    /// <summary>None is a flat colour.</summary>
    public Sprite? Sprite
    {
        get => _sprite;
        set => Change(ref _sprite, value);
    }

    public IReadOnlyList<Overlay> Overlays
    {
        get => _overlays;
        set => Change(ref _overlays, value);
    }

    public ImageMode Mode
    {
        get => _mode;
        set => Change(ref _mode, value);
    }

    /// <summary>How much of it is seen in the filling modes: 0 to 1.</summary>
    public float Fill
    {
        get => _fill;
        set => Change(ref _fill, Maths.Clamp01(value));
    }

    /// <summary>How far the upper left and the lower right corner are cut off while it is stretched as a whole.</summary>
    public float Cut
    {
        get => _cut;
        set => Change(ref _cut, value);
    }

    /// <summary>Gives the widget the sprite's own size.</summary>
    public void FitToSprite()
    {
        if (_sprite is not null)
            Rectangle.Size = _sprite.Size;
    }

    /// <summary>Takes a look that a button's state gives it, up to a share; the one before shows through.</summary>
    internal void Show(Look before, Look look, float share)
    {
        (_lookBefore, _look, _lookShare) = (before, look, share);
        Rebuild();
    }

    private protected override void Build(QuadMesh mesh, Rect rect, Color32 color)
    {
        // The old look goes late, so that nothing from behind shines through the change.
        if (_lookShare < 1)
            Add(mesh, rect, _lookBefore, color, 1 - _lookShare * _lookShare * _lookShare);
        Add(mesh, rect, _look, color, _lookShare);
    }

    private void Add(QuadMesh mesh, Rect rect, Look? look, Color32 color, float share)
    {
        var inset = look?.Inset ?? 0;
        var sprite = look?.Sprite is { } path ? Load(path) : _sprite;
        Add(new(mesh, Grow(rect, -inset), sprite, color with { A = (byte)(color.A * share) }));
        var overlays = look?.Overlays ?? _overlays;
        for (var i = 0; i < overlays.Count; i++)
        {
            var overlay = overlays[i];
            var faded = overlay.Color.WithAlpha(overlay.Color.A * Alpha * share);
            new Piece(mesh, Grow(rect, overlay.Outset - inset), Load(overlay.Sprite), faded).AddSlices();
        }
    }

    private static Sprite? Load(string path)
    {
        var sprite = Resources.Load<Sprite>(path);
        if (sprite is null)
            Log.Error($"There is no sprite '{path}'.");
        return sprite;
    }

    private static Rect Grow(Rect rect, float by) => new(rect.X - by, rect.Y - by, rect.Width + 2 * by, rect.Height + 2 * by);

    private void Add(Piece piece)
    {
        switch (_mode)
        {
            case ImageMode.Sliced:
                piece.AddSlices();
                break;
            case ImageMode.Simple:
                piece.Add(Vector2.Zero, Vector2.One, _cut);
                break;
            case ImageMode.FillRight:
                piece.Add(Vector2.Zero, new(_fill, 1));
                break;
            case ImageMode.FillUp:
                piece.Add(Vector2.Zero, new(1, _fill));
                break;
            default:
                piece.AddFan(_fill, _mode == ImageMode.FillClockwise ? 1 : -1);
                break;
        }
    }

    /// <summary>Adds parts of the image; places are 0 to 1 from the lower left corner.</summary>
    private readonly struct Piece(QuadMesh mesh, Rect area, Sprite? sprite, Color32 color)
    {
        public void Add(Vector2 min, Vector2 max, float cut = 0)
        {
            if (min.X < max.X && min.Y < max.Y)
                mesh.AddPiece(sprite?.Texture, area.Min + area.Size * min, area.Min + area.Size * max, Uv(min), Uv(max), color, cut);
        }

        public void AddSlices()
        {
            var border = sprite?.Border ?? default;
            if (border == default)
            {
                Add(Vector2.Zero, Vector2.One);
                return;
            }

            Span<float> x = stackalloc float[4], y = stackalloc float[4], u = stackalloc float[4], v = stackalloc float[4];
            Cut(x, u, area.Width, sprite!.Size.X, border.X, border.Z);
            Cut(y, v, area.Height, sprite.Size.Y, border.Y, border.W);
            for (var row = 0; row < 3; row++)
            {
                for (var column = 0; column < 3; column++)
                {
                    if (x[column] < x[column + 1] && y[row] < y[row + 1])
                        mesh.AddPiece(sprite.Texture,
                            area.Min + new Vector2(x[column], y[row]), area.Min + new Vector2(x[column + 1], y[row + 1]),
                            sprite.Uv(u[column], v[row]), sprite.Uv(u[column + 1], v[row + 1]), color);
                }
            }
        }

        /// <summary>Triangles round the centre, a corner at most in each eighth of the way.</summary>
        public void AddFan(float share, int direction)
        {
            for (var eighth = 0; eighth < 8 && eighth < share * 8; eighth++)
            {
                var (from, to) = (Edge(eighth / 8f, direction), Edge(MathF.Min((eighth + 1) / 8f, share), direction));
                mesh.Add(sprite?.Texture, Corner(Anchor.Center), Corner(from), Corner(to), Corner(Anchor.Center));
            }
        }

        private static void Cut(Span<float> places, Span<float> texture, float length, float spriteLength, float low, float high)
        {
            var shrink = MathF.Min(1, length / MathF.Max(low + high, 0.001f));
            (places[0], places[1], places[2], places[3]) = (0, low * shrink, length - high * shrink, length);
            (texture[0], texture[1], texture[2], texture[3]) = (0, low / spriteLength, 1 - high / spriteLength, 1);
        }

        /// <summary>The point of the edge that a hand points at after a part of its turn from the top.</summary>
        private static Vector2 Edge(float turn, int direction)
        {
            var (sin, cos) = MathF.SinCos(turn * MathF.Tau * direction);
            return new Vector2(sin, cos) / MathF.Max(MathF.Abs(sin), MathF.Abs(cos)) / 2 + Anchor.Center;
        }

        private Vertex Corner(Vector2 point) => new(new(area.Min + area.Size * point, 0), Uv(point), color);

        private Vector2 Uv(Vector2 point) => sprite?.Uv(point.X, point.Y) ?? default;
    }
}

/// <summary>A whole texture, or what a camera draws into one.</summary>
public sealed class RawImage : Graphic
{
    private Texture? _texture;
    private bool _isTiled;
    private float _cut;

    public RawImage(Texture? texture = null) => _texture = texture;

    /// <summary>None draws nothing.</summary>
    public Texture? Texture
    {
        get => _texture;
        set => Change(ref _texture, value);
    }

    /// <summary>Whether it repeats at its own size, from the upper left, instead of being stretched.</summary>
    public bool IsTiled
    {
        get => _isTiled;
        set => Change(ref _isTiled, value);
    }

    /// <summary>How far the upper left and the lower right corner are cut off, as the frames around it are.</summary>
    public float Cut
    {
        get => _cut;
        set => Change(ref _cut, value);
    }

    private protected override void Build(QuadMesh mesh, Rect rect, Color32 color)
    {
        if (_texture is null)
            return;
        var tiles = _isTiled ? rect.Size / _texture.Size : Vector2.One;
        mesh.AddPiece(_texture, rect.Min, rect.Max, new(0, tiles.Y), new(tiles.X, 0), color, _cut);
    }
}
