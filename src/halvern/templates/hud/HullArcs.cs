using Engine;

namespace Halvern.Templates;

using Halvern.Battle.Looks;
using Halvern.Battle.UI;

/// <summary>The arcs of hull and shield around the battleship. They ride on the camera rig.</summary>
internal static class HullArcs
{
    private const float Radius = 120;

    public static SceneObject Make()
    {
        var ring = Rings.Outline("Ring", Palette.Line.WithAlpha(0.26f), width: 1.2f, segments: 90);
        var (hullTrack, hull) = Gauge("Hull", Palette.Hull, side: -1);
        var (shieldTrack, shield) = Gauge("Shield", Palette.Holo, side: 1);
        var indicator = new HitPointIndicator
        {
            _ignoreTimeScale = true,
            _outline = ring.Require<RadarOutline>(),
            _radius = Radius + 9,
            _hitPointGaugeBackground = hullTrack,
            _hitPointGauge = hull,
            _shieldGaugeBackground = shieldTrack,
            _shieldGauge = shield,
        };
        return new("HitPointIndicator")
        {
            At = new(0, 0, Depths.Marks),
            Components = [indicator, new LowHullTint()],
            Children = [ring, hullTrack.SceneObject, shieldTrack.SceneObject],
        };
    }

    /// <summary>Both fill from below. A track starts out to its side, and unfolds from its middle as it turns.</summary>
    private static (ArcGauge Track, ArcGauge Gauge) Gauge(string name, Color color, int side)
    {
        var degrees = 90 * side;
        var track = Rings.Arc(name + "Track", Palette.Panel.WithAlpha(0.8f), Radius, width: 9, degrees, from: side < 0 ? 180 : 0);
        var gauge = Rings.Arc(name, color, Radius, width: 9, degrees);
        gauge.SetParent(track, keepWorld: false);
        gauge.Transform.LocalPosition = new(0, 0, -1);
        track.Transform.LocalPosition = new(48 * side, 0, 0);
        return (track.Require<ArcGauge>(), gauge.Require<ArcGauge>());
    }
}
