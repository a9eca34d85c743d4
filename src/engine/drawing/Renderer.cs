using System.Numerics;

namespace Engine;

/// <summary>
/// Something that is seen. In the world its camera draws it; below a canvas it takes its place among the widgets,
/// in tree order.
/// </summary>
public abstract class Renderer : Component, IDrawn
{
    /// <summary>May be shared; give it a copy to change it alone.</summary>
    public Material Material { get; set; } = Material.Default;

    /// <summary>The upright box around it in the world, its scale counted in.</summary>
    public Bounds Bounds => LocalBounds.Moved(Transform.ToWorld);

    /// <summary>What it is drawn with, if that is one texture: cameras draw those that share it together.</summary>
    internal virtual Texture? MainTexture => null;

    protected abstract Bounds LocalBounds { get; }

    public abstract void Draw(DrawList list);
}

/// <summary>How something flat meets the eye.</summary>
public enum Facing
{
    /// <summary>It lies as its object does.</summary>
    Fixed,

    /// <summary>It turns about its up axis towards the viewer: flames, beams.</summary>
    Upright,

    /// <summary>It always shows its whole face: glows.</summary>
    Viewer,
}

/// <summary>Draws a sprite, held at its pivot, at one unit for each of its pixels.</summary>
public sealed class SpriteRenderer : Renderer, IColored
{
    private Color _color = Color.White;
    private Color32 _color32 = new(255, 255, 255, 255);

    /// <summary>None draws nothing.</summary>
    public Sprite? Sprite { get; set; }

    public Color Color
    {
        get => _color;
        set => (_color, _color32) = (value, value);
    }

    public Facing Facing { get; set; }

    protected override Bounds LocalBounds => Sprite is { } sprite
        ? Bounds.Between(new(-sprite.Pivot * sprite.Size, 0), new((Vector2.One - sprite.Pivot) * sprite.Size, 0))
        : default;

    public override void Draw(DrawList list)
    {
        var piece = new Piece();
        if (Place(list.View, ref piece))
            list.Add(piece);
    }

    /// <summary>Works out what is seen of it, and where; answers false when that is nothing.</summary>
    internal bool Place(in DrawView view, ref Piece piece)
    {
        if (Sprite is not { } sprite || _color32.A == 0)
            return false;

        ref readonly var toWorld = ref Transform.ToWorld;
        var (right, up) = (toWorld.X, toWorld.Y);
        if (Facing != Facing.Fixed)
            (right, up) = Turn(right.AsVector3(), up.AsVector3(), view);
        // The clear margin is drawn too: it keeps turned edges smooth.
        var margin = sprite.Margin;
        var (width, height) = (sprite.Size.X, sprite.Size.Y);
        piece.Material = Material;
        piece.Texture = sprite.Texture;
        piece.Corner = toWorld.W - right * (sprite.Pivot.X * width + margin) - up * (sprite.Pivot.Y * height + margin);
        piece.Right = right * (width + 2 * margin);
        piece.Up = up * (height + 2 * margin);
        piece.Area = sprite.OuterArea;
        piece.Tint = _color32;
        return true;
    }

    /// <summary>Turns its right and upper edges towards the viewer.</summary>
    private (Vector4 Right, Vector4 Up) Turn(Vector3 right, Vector3 up, in DrawView view) => Facing == Facing.Upright
        ? (new(Maths.Normalize(Vector3.Cross(up, Vector3.Cross(view.Right, view.Up))) * right.Length(), 0), new(up, 0))
        : (new(view.Right * right.Length(), 0), new(view.Up * up.Length(), 0));
}
