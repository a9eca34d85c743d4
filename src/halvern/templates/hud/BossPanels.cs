/*
 * Builds two displays for a boss: a full panel with rows for shield, hull and casting, and a plain
 * gauge with a picture. In both, the images and texts are made first, then handed to the component
 * that updates them, and placed as children of the same object. The frame, the name and the colour
 * of an empty hull are shared. The caller's rectangle must have a fixed size, because widths are
 * computed from its SizeDelta.
 */
using System;
using System.Linq;
using Engine;
using Halvern.Battle.UI;

namespace Halvern.Templates;

/// <summary>What the HUD tells of a boss.</summary>
internal static class BossPanels
{
    private static readonly Color EmptyHull = Color.Hex("#1A0A12");

    public static SceneObject Information(Rectangle place)
    {
        // Hull and cast rows take their width from the window's own constant and not from the
        // given place, so only the frame follows a wider place.
        const float Width = BossInformationWindow.GaugeWidth;
        var frame = new SceneObject("Frame", Place.Center(place.SizeDelta.X, place.SizeDelta.Y), Frame())
        {
            Children = [Frames.FadingAlong(Frames.Scan(18))],
        };
        var name = Name(Place.Left(0, 0, 372, 36));
        var title = new SceneObject("Title", Place.Top(0, 11, Width, 36)) { Children = [name, Icons.Of("warn", Place.Right(-4, 0, 28, 28), Palette.Danger)] };
        // Made ahead of the rows because the window needs these same images. The hull's is white
        // so that its gradient alone gives the colour.
        var (shieldGauge, hullGauge, castGauge) = (new Image(Palette.Holo), new Image(Color.White), new Image(Palette.Reward));
        // With ends there is one notch more than there are pieces, so the outer segments are
        // bordered too.
        var segments = Notches(BossInformationWindow.ShieldSegments, BossInformationWindow.SegmentGap, hasEnds: true);
        // The gauge starts with no width, so the row looks empty until the window sizes it. The
        // same holds for the two rows below.
        var shield = Row("Shield", BossInformationWindow.ShieldWidth, height: 9, Color.Hex("#20455A"), new("Gauge", Place.AlongLeft(0), shieldGauge), segments);
        // Four pieces without ends give three notches, at 0.25, 0.5 and 0.75.
        var hull = Row("Hull", Width, height: 16, EmptyHull, new("Gauge", Place.AlongLeft(0), hullGauge, HullShading()), Notches(4, width: 2, hasEnds: false));
        var cast = Row("Cast", Width, height: 4, Color.Hex("#2A3846"), new("Gauge", Place.AlongLeft(0), castGauge));
        // Holds whole rows as well as their gauges, since it moves the rows and also sizes what
        // fills them.
        var window = new BossInformationWindow
        {
            _background = frame.Require<Image>(),
            _titleGroup = title,
            _name = name.Require<Text>(),
            _shield = shield.Require<Image>(),
            _shieldGauge = shieldGauge,
            _hitPoint = hull.Require<Image>(),
            _hitPointGauge = hullGauge,
            _skillCasting = cast.Require<Image>(),
            _skillCastingGauge = castGauge,
        };
        return new("Boss", place, window) { Children = [frame, title, shield, hull, cast] };
    }

    /// <summary>The plain gauge with a picture.</summary>
    public static SceneObject Bar(Rectangle place)
    {
        // The 126 is the 104 left of the text plus a margin of 22 on the right: a place 500 wide
        // leaves 374. The hull gauge below uses the same sum, so change both together.
        var name = Name(Place.TopLeft(104, 12, place.SizeDelta.X - 126, 36));
        // Unlike the gauges of the panel, this one is stretched over its row and shows its value
        // through the fill mode. The thumbnail has no picture yet.
        var (thumbnail, fill) = (new Image(), new Image(Palette.Danger) { Mode = ImageMode.FillRight });
        return new("BossBar", place, Frame(), new BossHitPointBar { _name = name.Require<Text>(), _thumbnail = thumbnail, _hitPointBar = fill })
        {
            Children =
            [
                new("Thumbnail", Place.Left(22, 0, 64, 64), thumbnail),
                name,
                new("Hull", Place.BottomLeft(104, 22, place.SizeDelta.X - 126, 16), new Image(EmptyHull)) { Children = [new("Gauge", Place.Fill(), fill)] },
            ],
        };
    }

    /// <summary>
    /// Makes a new image at each call, so the two displays never share one component.
    /// </summary>
    private static Image Frame() => new("frames/glass-18", new Overlay("frames/accent-18", Palette.Danger, Outset: 4));

    private static SceneObject Name(Rectangle place) => new(
        "Name", place, new Text("", TextStyles.Label with { Size = 26 }) { Color = Palette.Text, Align = Anchor.Left }, new ShrinksToFit());

    private static Gradient HullShading() => new() { _topColor = Color.Hex("#FF8A94"), _bottomColor = Color.Hex("#F02A42") };

    /// <summary>Held at its middle and counted from the panel's top; the panel moves the lower rows.</summary>
    private static SceneObject Row(string name, float width, float height, Color empty, SceneObject gauge, params ReadOnlySpan<SceneObject> above)
    {
        // Every row starts at the same height, so they overlap until the window has moved them.
        var place = Place.Top(0, 57, width, height);
        // Changed after placing, so the 57 now measures to the row's middle: a row 16 high spans
        // 49 to 65. A row can then change height without shifting its centre.
        place.Pivot = Anchor.Center;
        // The gauge comes before the notches, which have to lie over it to cut it.
        return new(name, place, new Image(empty)) { Children = [gauge, .. above] };
    }

    /// <summary>Dark lines that cut a row into equal pieces.</summary>
    private static SceneObject Notches(int pieces, float width, bool hasEnds) =>
        Frames.FadingAlong([.. Enumerable.Range(hasEnds ? 0 : 1, hasEnds ? pieces + 1 : pieces - 1).Select(i => Notch((float)i / pieces, width))]);

    /// <summary>
    /// The pivot equals the share, which keeps the end notches inside the row: at 0 the notch lies
    /// wholly to the right of the edge, at 1 wholly to the left, and at 0.5 it is centred.
    /// </summary>
    private static SceneObject Notch(float share, float width) => new(
        "Notch",
        new Rectangle { AnchorMin = new(share, 0), AnchorMax = new(share, 1), Pivot = new(share, 0.5f), SizeDelta = new(width, 0) },
        new Image(Color.Hex("#0A1828")));
}
