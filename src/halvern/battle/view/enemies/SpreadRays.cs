using System.Numerics;

namespace Halvern.Battle.Looks;

using Engine;
using Halvern.Battle.Actors.Turrets;

/// <summary>A needle of light along the way of each shot that a turret is about to fire: the gaps show before the shots come.</summary>
public sealed class SpreadRays : Renderer
{
    // Distances from the turret, when the needles are full.
    private const float Foot = 100, Tip = 360;

    private readonly Sprite _needle = GameResources.Require<Sprite>("Effects/needle");
    private OwnerShootTurret? _turret;
    private float _share;
    private float _blink;

    public SpreadRays() => Material = Material.Additive;

    public Color Color { get; set; } = Color.White;

    protected override Bounds LocalBounds => new(default, new(Tip, Tip, 0));

    /// <param name="turret">None draws nothing.</param>
    /// <param name="share">How much of the wait is over, 0 to 1.</param>
    /// <param name="blink">How white their cores are, 0 to 1.</param>
    public void Show(OwnerShootTurret? turret, float share, float blink) => (_turret, _share, _blink) = (turret, share, blink);

    public override void Draw(DrawList list)
    {
        if (_turret is null)
            return;

        var muzzles = _turret.TurretProjectileLauncher.MuzzleGroups[0].Muzzles;
        var tip = Maths.Lerp(Foot, Tip, _share * (2 - _share));
        for (var i = 0; i < muzzles.Count; i++)
        {
            var way = Maths.Direction(muzzles[i].Heading + _turret.CurrentAngle);
            DrawNeedle(list, way, tip, width: 14, Color.WithAlpha(0.65f * _share));
            DrawNeedle(list, way, tip, width: 4, Color.White.WithAlpha(_share * Maths.Lerp(0.3f, 0.9f, _blink)));
        }
    }

    /// <summary>The picture's long point is its lower end.</summary>
    private void DrawNeedle(DrawList list, Vector2 way, float tip, float width, Color32 color)
    {
        var (ahead, side) = (new Vector3(way, 0), new Vector3(way.Y, -way.X, 0) * (width / 2));
        var (from, to) = (Transform.Position + ahead * Foot, Transform.Position + ahead * tip);
        list.AddQuads(Material, _needle.Texture,
        [
            new(from - side, _needle.Uv(0, 1), color),
            new(to - side, _needle.Uv(0, 0), color),
            new(to + side, _needle.Uv(1, 0), color),
            new(from + side, _needle.Uv(1, 1), color),
        ]);
    }
}
