/*
 * Builds the backgrounds of the four results, each from a sky, a headline and two colours. The
 * public methods choose these and call Frame, which makes the band with its lines and lights and
 * hands them to a ResultWindowBackground. Three of them also put a ship in the sky: Ship sets up a
 * small stage with a camera that draws into a texture, and a RawImage shows that texture. The
 * survival result has no ship.
 */
using System.Numerics;
using Engine;
using Halvern.Battle.UI;

namespace Halvern.Templates;

/// <summary>What lies behind a result: a horizon, a headline and the band that holds the report.</summary>
internal static class ResultFrames
{
    /// <summary>
    /// The berth is on this layer and the camera's mask is 1 shifted by it, so the camera sees this
    /// layer alone. Both must change together.
    /// </summary>
    private const int ShipLayer = 24;

    /// <summary>Out of the battle camera's sight.</summary>
    private static readonly Vector3 ShipStage = new(0, 0, -20_000);

    private static readonly Color Ice = Color.Hex("#A8EFFF");

    public static SceneObject Success() => Frame("dawn", "MissionResult_Complete", Color.White, Ice, Ship(thrust: 1));

    /// <summary>
    /// A failed mission and one out of time share sky and colours; they differ in the headline and
    /// in the ship, which is a wreck here and whole there, without thrust in both.
    /// </summary>
    public static SceneObject Fail() => Frame("dusk", "MissionResult_Failed", Palette.DangerText, Palette.Danger, Ship(thrust: 0, isWreck: true));

    public static SceneObject TimeOver() => Frame("dusk", "MissionResult_TimesUp", Palette.DangerText, Palette.Danger, Ship(thrust: 0));

    public static SceneObject Survival() => Frame("night", "SurvivalStageTitle", Color.White, Ice);

    /// <summary>
    /// The params array may be empty, as for a survival; the sky then has an empty fading group.
    /// </summary>
    private static SceneObject Frame(string sky, string headline, Color headlineColor, Color light, params SceneObject[] inSky)
    {
        var background = new Image($"Result/{sky}") { IsTouchTarget = true };
        var title = Texts.Of(StringTable.GetText(headline), Place.Top(6, 104, 1240, 110), TextStyles.Headline, headlineColor);
        // It gets the normal headline style and a second one with size 80 and spacing 9, for texts
        // that don't fit the first.
        title.Add(new FittingText(TextStyles.Headline, TextStyles.Headline with { Size = 80, Spacing = 9 }));
        var flash = Frames.Glow(Place.Top(0, 30, 1700, 260), light, 0.7f);
        var band = new Image("Result/band");
        // Each edge of the band is two halves of 960, which together span its width of 1920. They
        // are separate objects so that the background can reach each by itself.
        var (topLeft, topRight) = (Line(Anchor.Top, side: -1, light), Line(Anchor.Top, side: 1, light));
        var (bottomLeft, bottomRight) = (Line(Anchor.Bottom, side: -1, light), Line(Anchor.Bottom, side: 1, light));
        // A glow of 640 is moved out by 320, half its width, so its middle lies on the edge of the
        // band and the outer half beyond it. The pulses do the same with 120 and 60.
        var (left, right) = (Frames.Glow(Place.AlongLeft(640, x: -320), light, 0.1f), Frames.Glow(Place.AlongRight(640, x: -320), light, 0.1f));
        var (leftPulse, rightPulse) = (Frames.Glow(Place.AlongLeft(120, x: -60), light, 0.3f), Frames.Glow(Place.AlongRight(120, x: -60), light, 0.3f));
        var window = new SceneObject("Band", Place.Center(0, -16, 1920, 512), band)
        {
            Children = [Frames.FadingAlong(Frames.Scan(0)), left, leftPulse, right, rightPulse, topLeft, topRight, bottomLeft, bottomRight],
        };
        // The light curve goes from 0.4 up to 1 and back to 0.4 at 2, so it ends where it began
        // and can repeat without a jump.
        return new("Frame", Place.Fill(), new ResultWindowBackground
        {
            _ignoreTimeScale = true,
            _background = background,
            _title = title.Require<Text>(),
            _titleAdditive = flash.Require<Image>(),
            _window = window.Rectangle,
            _windowBackground = band,
            _topLineLeft = topLeft.Require<Image>(),
            _topLineRight = topRight.Require<Image>(),
            _bottomLineLeft = bottomLeft.Require<Image>(),
            _bottomLineRight = bottomRight.Require<Image>(),
            _lightLeft = left.Require<Image>(),
            _lightLeftAdditive = leftPulse.Require<Image>(),
            _lightRight = right.Require<Image>(),
            _lightRightAdditive = rightPulse.Require<Image>(),
            _lightAlphaCurve = new(new(0, 0.4f), new(1, 1), new(2, 0.4f)),
        })
        {
            Children = [new("Sky", Place.Fill(), background) { Children = [Frames.FadingAlong(inSky)] }, window, title, flash],
        };
    }

    /// <summary>Half of an edge of the band, brightest in the middle of the screen.</summary>
    private static SceneObject Line(Vector2 edge, int side, Color light) =>
        new("Line", new() { AnchorMin = edge, AnchorMax = edge, Pivot = Anchor.Left, SizeDelta = new(960, 4) }, new Image("Result/line") { Color = light })
        {
            // The pivot is the left end, which stands at the middle of the screen, so a side of -1
            // mirrors the line to the left half and 1 leaves it on the right.
            Scaled = new(side, 1, 1),
        };

    /// <summary>The player's ship on its way to the horizon, seen by a camera of its own.</summary>
    private static SceneObject Ship(float thrust, bool isWreck = false)
    {
        // The texture has the size of the rectangle that shows it, 400 by 260, so the picture
        // isn't stretched; change both together.
        var picture = new RenderTexture(400, 260);
        var berth = new SceneObject("Berth", ShipLayer);
        var stage = new SceneObject("Result stage")
        {
            At = ShipStage,
            Components = [new Thrust { Power = thrust }],
            Children =
            [
                new("Camera")
                {
                    // The camera stands 500 before the stage and sees 184 units in height, twice
                    // its HalfHeight, over 260 rows: about 1.4 pixels for a unit.
                    At = new(12, -4, -500),
                    Components = [new Camera { Target = picture, Background = Color.Clear, HalfHeight = 92, SeenLayers = 1 << ShipLayer }],
                },
                new("Tilt") { Turned = new(-24, 0, 0), Children = [new("Course") { Turned = new(0, -52, 0), Children = [berth] }] },
            ],
        };
        // The stage isn't a child of the picture. It goes to the ResultShip with the berth, the
        // place for the ship in the stage.
        return new("Ship", Place.TopRight(0, 44, 400, 260), new RawImage(picture), new ResultShip { _stage = stage, _berth = berth, _isWreck = isWreck });
    }
}
