using System;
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

/// <summary>A sprite, or a flat colour.</summary>
public sealed class Image : Graphic
{
    private Sprite? _sprite;
    private Sprite? _stateSprite;
    private float _inset;
    private ImageMode _mode;
    private float _fill = 1;

    public Image() { }

    public Image(Color color) => Color = color;

    public Image(Sprite? sprite) => _sprite = sprite;

    /// <param name="path">The sprite's path among the resources.</param>
    public Image(string path)
    {
        _sprite = Resources.Load<Sprite>(path);
        if (_sprite is null)
            Log.Error($"There is no sprite '{path}'.");
    }

    /// <summary>None is a flat colour.</summary>
    public Sprite? Sprite
    {
        get => _sprite;
        set => Change(ref _sprite, value);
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

    /// <summary>What a button's state shows in place of the sprite.</summary>
    internal Sprite? StateSprite
    {
        set => Change(ref _stateSprite, value);
    }

    /// <summary>How much smaller a button's state draws it, on each side.</summary>
    internal float Inset
    {
        set => Change(ref _inset, value);
    }

    /// <summary>Gives the widget the sprite's own size.</summary>
    public void FitToSprite()
    {
        if (_sprite is not null)
            Rectangle.Size = _sprite.Size;
    }

    private protected override void Build(QuadMesh mesh, Rect rect, Color32 color)
    {
        var area = new Rect(rect.X + _inset, rect.Y + _inset, rect.Width - 2 * _inset, rect.Height - 2 * _inset);
        var piece = new Piece(mesh, area, _stateSprite ?? _sprite, color);
        switch (_mode)
        {
            case ImageMode.Sliced:
                piece.AddSlices();
                break;
            case ImageMode.Simple:
                piece.Add(Vector2.Zero, Vector2.One);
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
        public void Add(Vector2 min, Vector2 max)
        {
            if (min.X < max.X && min.Y < max.Y)
                mesh.AddPiece(sprite?.Texture, area.Min + area.Size * min, area.Min + area.Size * max, Uv(min), Uv(max), color);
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

    private protected override void Build(QuadMesh mesh, Rect rect, Color32 color)
    {
        if (_texture is null)
            return;
        var tiles = _isTiled ? rect.Size / _texture.Size : Vector2.One;
        mesh.AddPiece(_texture, rect.Min, rect.Max, new(0, tiles.Y), new(tiles.X, 0), color);
    }
}
