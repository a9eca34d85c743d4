/*
 * Builds the radar from an outline and three rulers and hands their components to a Radar,
 * together with its sprites. Blips, pings and destroy marks are not part of the tree at first:
 * Blip, Ping and DestroyMark are passed as templates from which they can be made. Rings supplies
 * the circular shapes, and SpriteOf loads the pictures.
 */
using Engine;
using Halvern.Battle.UI;

namespace Halvern.Templates;

/// <summary>The radar with its blips, pings and marks. It rides on the camera rig.</summary>
internal static class Radars
{
    /// <summary>
    /// The rulers are set off from this: points at 392 and ticks at 408. The dots have a fixed
    /// radius of 250 and don't follow it.
    /// </summary>
    private const float Radius = 400;

    public static SceneObject Make()
    {
        // No radius is given here; the Radar gets the outline along with _radius.
        var outline = Rings.Outline("Outline", Palette.Holo.WithAlpha(0.42f), width: 1.5f);
        var dots = Rings.Ruler("Dots", Palette.Holo.WithAlpha(0.3f), count: 120, radius: 250, length: 1.5f, width: 2);
        var points = Rings.Ruler("Points", Palette.Holo.WithAlpha(0.5f), count: 4, radius: Radius - 8, length: 14, width: 2);
        var ticks = Rings.Ruler("Ticks", Palette.Holo.WithAlpha(0.28f), count: 360, radius: Radius + 8, length: 7, width: 1.2f);
        var radar = new Radar
        {
            _unitTemplate = Template.Of(Blip),
            _pingTemplate = Template.Of(Ping),
            _destroyTemplate = Template.Of(DestroyMark),
            _smallGuideNormal = SpriteOf("small"),
            _smallGuideDamage = SpriteOf("small-hit"),
            _middleGuideNormal = SpriteOf("middle"),
            _middleGuideDamage = SpriteOf("middle-hit"),
            _largeGuideNormal = SpriteOf("large"),
            _largeGuideDamage = SpriteOf("large-hit"),
            _bossIconNormal = SpriteOf("boss-icon"),
            _bossIconDamage = SpriteOf("boss-icon-hit"),
            _bossGuideNormal = SpriteOf("boss"),
            _bossGuideDamage = SpriteOf("boss-hit"),
            _outline = outline.Require<RadarOutline>(),
            _innerRuler1 = dots.Require<RadarRuler>(),
            _innerRuler2 = points.Require<RadarRuler>(),
            _outerRuler = ticks.Require<RadarRuler>(),
            _radius = Radius,
        };
        return new("Radar") { At = new(0, 0, Depths.Marks), Components = [radar], Children = [outline, dots, points, ticks] };
    }

    private static SceneObject Blip()
    {
        // The guide has an object of its own below the blip, because each of the two pictures
        // needs its own renderer. Neither has a sprite yet.
        var guide = new SpriteRenderer();
        return new("Blip")
        {
            Components = [new SpriteRenderer(), new RadarUnit { _guide = guide }],
            Children = [new("Guide") { Components = [guide] }],
        };
    }

    private static SceneObject Ping()
    {
        // The outline's own object also carries the RadarPing, so ring and timing live and go
        // together.
        var ring = Rings.Outline("Ping", Palette.Danger, width: 2.5f, segments: 36);
        ring.Add(new RadarPing { _radius = 40, _time = 0.6f });
        return ring;
    }

    private static SceneObject DestroyMark() =>
        new("DestroyMark") { Components = [new SpriteRenderer { Sprite = SpriteOf("gone"), Color = Palette.PhysicalText }, new RadarDestroy()] };

    /// <summary>
    /// Puts the name into the resource path: "small-hit" loads Battle/blip-small-hit.
    /// </summary>
    private static Sprite SpriteOf(string name) => GameResources.Require<Sprite>($"Battle/blip-{name}");
}
