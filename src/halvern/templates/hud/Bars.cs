/*
 * Builds the canvas for hit-point bars and damage numbers, each under its own manager. The
 * managers receive templates and not finished bars, so Normal, Boss and DamageText describe what
 * is to be copied. Normal and Boss differ only in name and height and share Bar, which builds the
 * images and gives them to a HitPointBar. The HUD must be built first, as its
 * BossInformationWindow is looked up here.
 */
using System.Linq;
using Engine;
using Halvern.Battle.UI;

namespace Halvern.Templates;

/// <summary>What floats above the actors: their bars and their damage numbers, all on one canvas.</summary>
internal static class Bars
{
    /// <summary>
    /// Sets both the number of segments and the width of each. It is separate from
    /// BossInformationWindow.ShieldSegments, so the two may differ.
    /// </summary>
    private const int ShieldSegments = 10;
    /// <summary>
    /// How far the dark backing stands out around a row. Rows are set 2 * Rim apart, so that
    /// neighbouring backings touch without overlapping.
    /// </summary>
    private const float Rim = 1.5f;

    /// <param name="hud">The HUD whose boss panel opens with a boss's bar.</param>
    public static SceneObject Make(SceneObject hud) => new("Bars", Place.Screen(), new Canvas(ScreenOrder.Bars))
    {
        Children =
        [
            new("HitPoints", Place.Fill(), new HitPointBarManager
            {
                _normalTemplate = Template.Of(Normal),
                _bossTemplate = Template.Of(Boss),
                _heightRate = 1,
                _bossInformationWindow = hud.FindBelow<BossInformationWindow>()!,
            }),
            new("Damage", Place.Fill(), new Canvas(), new DamageTextManager
            {
                _textTemplate = Template.Of(DamageText),
                _scaleCurve = new(new(0, 1.4f), new(0.12f, 1), new(1, 1)),
                _alphaCurve = new(new(0, 1), new(0.6f, 1), new(1, 0)),
            }),
        ],
    };

    private static SceneObject Normal() => Bar("HitPointBar", height: 6);

    private static SceneObject Boss() => Bar("BossHitPointBar", height: 9);

    private static SceneObject Bar(string name, float height)
    {
        var (hull, cast) = (Fill(Palette.Danger), Fill(Palette.Reward));
        // An array, because the row's children and the bar's _shieldPoints must be the same
        // objects; a lazy sequence would build a second set that is never shown.
        var segments = Enumerable.Range(0, ShieldSegments).Select(Segment).ToArray();
        // With a height of 6 the shield row stands at 9: the hull's backing ends at 7.5, and the
        // shield's begins there.
        var shieldRow = Track("Shield", Place.AlongBottom(4, y: height + 2 * Rim), segments);
        // Lies below the hull: 3 thick and starting at -6, it ends at -3, and its backing meets
        // the hull's at -1.5.
        var castRow = Track("Cast", Place.AlongBottom(3, y: -3 - 2 * Rim), cast);
        // The three rows hang on this one rectangle, which the bar receives as _sizeHandleRect, so
        // they follow its size together.
        var handle = new SceneObject("Handle", Place.Center(0, 10, 60, height)) { Children = [Track("Hull", Place.Fill(), hull), shieldRow, castRow] };
        var bar = new HitPointBar
        {
            _sizeHandleRect = handle.Rectangle,
            _fillHP = hull.Require<Image>(),
            _shieldBar = shieldRow,
            _castingBar = castRow,
            _fillCasting = cast.Require<Image>(),
            _shieldPoints = [.. segments.Select(segment => segment.Require<Image>())],
        };
        return new(name, Place.Center(0, 0), bar) { Children = [handle] };
    }

    /// <summary>
    /// The negative margin makes the backing larger than the row. It comes first, so that the
    /// content lies over it.
    /// </summary>
    private static SceneObject Track(string name, Rectangle place, params SceneObject[] content) =>
        new(name, place) { Children = [new("Track", Place.Fill(-Rim), new Image(Palette.Space.WithAlpha(0.75f))), .. content] };

    private static SceneObject Fill(Color color) => new("Fill", Place.Fill(), new Image(color) { Mode = ImageMode.FillRight });

    /// <summary>
    /// Anchored by shares, so segments keep their proportions at any width: index 3 spans 0.3 to
    /// 0.4 of the row. The size of -2 leaves a gap of 2 between neighbours; in a row 60 wide, each
    /// piece of 6 shows 4.
    /// </summary>
    private static SceneObject Segment(int index) => new(
        "Segment",
        new Rectangle { AnchorMin = new((float)index / ShieldSegments, 0), AnchorMax = new((index + 1f) / ShieldSegments, 1), SizeDelta = new(-2, 0) },
        new Image(Palette.Holo));

    private static SceneObject DamageText() =>
        new("DamageText", Place.Center(160, 40), new Text("", TextStyles.Number) { Color = Palette.Text, OutlineColor = Palette.Space, OutlineWidth = 3 });
}
