using System;
using System.Numerics;
using Engine;

namespace Halvern;

/// <summary>
/// Small lights without end, over a little more than one view around its object; what leaves at one edge comes back
/// at the other. It rides on a camera, or stands in the middle of a canvas.
/// </summary>
public sealed class StarField : Renderer, IColored
{
    private static readonly Vector2 Size = new(2048, 1152);

    private Vector2[] _stars = [];
    private Vector2 _flown;

    public StarField() => Material = Material.Additive;

    public required Sprite Sprite { get; init; }

    public required int Count { get; init; }

    /// <summary>Multiplies the size of the sprite.</summary>
    public float Scale { get; init; } = 1;

    public Color Color { get; set; } = Color.White;

    /// <summary>How the stars pass by themselves, in pixels a second.</summary>
    public Vector2 Flow { get; set; }

    /// <summary>How many pixels they fall behind for each unit that the object travels.</summary>
    public float Parallax { get; init; }

    protected override Bounds LocalBounds => new(default, new(Size / 2, 0));

    public override void Draw(DrawList list)
    {
        ref readonly var toWorld = ref Transform.ToWorld;
        var shift = _flown - Transform.Position.AsVector2() * Parallax;
        var half = Sprite.Size * (Scale / 2);
        var (right, up) = (toWorld.X.AsVector3() * half.X, toWorld.Y.AsVector3() * half.Y);
        Color32 color = Color;
        foreach (var star in _stars)
        {
            var center = Vector3.Transform(new(Wrap(star + shift), 0), toWorld);
            list.AddQuads(Material, Sprite.Texture,
            [
                new(center - right - up, Sprite.Uv(0, 0), color),
                new(center - right + up, Sprite.Uv(0, 1), color),
                new(center + right + up, Sprite.Uv(1, 1), color),
                new(center + right - up, Sprite.Uv(1, 0), color),
            ]);
        }
    }

    protected override void OnCreated()
    {
        // The same sky each time, and another for each layer.
        var dice = new Dice(Count);
        _stars = new Vector2[Count];
        foreach (ref var star in _stars.AsSpan())
            star = new Vector2(dice.Value, dice.Value) * Size;
    }

    protected override void OnFrame(float seconds) => _flown = Wrap(_flown + Flow * seconds);

    private static Vector2 Wrap(Vector2 place) => place - Vector2.Round(place / Size) * Size;
}
