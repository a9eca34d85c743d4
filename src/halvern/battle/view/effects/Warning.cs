using System.Numerics;

namespace Halvern.Battle.Looks;

using Engine;
using Halvern.Battle.Effects;

/// <summary>
/// A dashed edge around all that a blow will strike, and a fill that meets it as the harm begins.
/// It is drawn in the world's measures, whatever the scale of its object.
/// </summary>
public abstract class Warning : Renderer
{
    protected const float LineWidth = 3;
    protected const float Wash = 0.06f;

    public Color Color { get; set; } = Color.White;

    /// <summary>0 draws nothing.</summary>
    public float Reach { get; private set; }

    /// <summary>How much of the wait is over, 0 to 1.</summary>
    protected float Share { get; private set; }

    protected float Opacity { get; private set; }

    protected override Bounds LocalBounds => new(default, new(Reach, Reach, 0));

    public void Show(float reach, float share, float opacity) => (Reach, Share, Opacity) = (opacity > 0 ? reach : 0, share, opacity);
}

/// <summary>The reach of a blast or a field around its object.</summary>
public sealed class WarningRing : Warning
{
    private static readonly RingShape Edge = new(LineWidth, Wash, IsDashed: true);
    private static readonly RingShape Fill = new(LineWidth / 2, 2 * Wash, IsDashed: false);

    public override void Draw(DrawList list)
    {
        if (Reach <= 0)
            return;

        Edge.Draw(list, Material, Transform.Position, Vector3.UnitX, Vector3.UnitY, 2 * Reach, Color.WithAlpha(Opacity));
        Fill.Draw(list, Material, Transform.Position, Vector3.UnitX, Vector3.UnitY, 2 * Reach * Share, Color.WithAlpha(0.7f * Opacity));
    }
}

/// <summary>The reach of a beam, from its object straight ahead.</summary>
public sealed class WarningLane : Warning
{
    private readonly Sprite _line = GameResources.Require<Sprite>("Effects/line");

    public float Width { get; set; } = 44;

    public override void Draw(DrawList list)
    {
        if (Reach <= 0)
            return;

        DrawStrip(list, side: 0, from: 0, to: Reach, Width, alpha: Wash);
        DrawStrip(list, side: 0, from: 0, to: Reach, Width * Share, alpha: 2 * Wash);

        // From the far end, so that a whole dash marks it.
        for (var end = Reach; end > RingShape.Dash; end -= RingShape.Dash + RingShape.Gap)
        {
            DrawStrip(list, -Width / 2, end - RingShape.Dash, end, LineWidth, alpha: 1);
            DrawStrip(list, Width / 2, end - RingShape.Dash, end, LineWidth, alpha: 1);
        }
    }

    private void DrawStrip(DrawList list, float side, float from, float to, float width, float alpha)
    {
        // The picture's line is its middle half; the rest keeps a turned edge smooth.
        var (across, ahead) = (Transform.Right * width, Transform.Up);
        var origin = Transform.Position + Transform.Right * side;
        Color32 color = Color.WithAlpha(alpha * Opacity);
        list.AddQuads(Material, _line.Texture,
        [
            new(origin + ahead * from - across, _line.Uv(0, 0), color),
            new(origin + ahead * to - across, _line.Uv(0, 1), color),
            new(origin + ahead * to + across, _line.Uv(1, 1), color),
            new(origin + ahead * from + across, _line.Uv(1, 0), color),
        ]);
    }
}
