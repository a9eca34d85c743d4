using System;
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
        if (Sprite is not { } sprite || _color32.A == 0)
            return;

        var (right, up) = Axes(list.View);
        // The clear margin is drawn too: it keeps turned edges smooth.
        var start = sprite.Pivot * sprite.Size + new Vector2(sprite.Margin);
        var size = sprite.Size + new Vector2(2 * sprite.Margin);
        list.AddPiece(
            Material, sprite.Texture, Transform.Position - right * start.X - up * start.Y, right * size.X, up * size.Y, sprite.OuterArea, _color32);
    }

    /// <summary>Where its right and upper edges lie, for each of its pixels.</summary>
    private (Vector3 Right, Vector3 Up) Axes(in DrawView view)
    {
        ref readonly var toWorld = ref Transform.ToWorld;
        var right = new Vector3(toWorld.M11, toWorld.M12, toWorld.M13);
        var up = new Vector3(toWorld.M21, toWorld.M22, toWorld.M23);
        return Facing switch
        {
            Facing.Upright => (Maths.Normalize(Vector3.Cross(up, Vector3.Cross(view.Right, view.Up))) * right.Length(), up),
            Facing.Viewer => (view.Right * right.Length(), view.Up * up.Length()),
            _ => (right, up),
        };
    }
}
