/*
 * Builds the pieces that the mission menu is made of: round mission toggles with a result card
 * beneath, the connectors between them, and the difficulty tabs. Each toggle's images and texts
 * are made first, then arranged as children and also handed to a component on the same item, which
 * can change them later. The play icon of a mission serves as the sign that it is chosen: glow,
 * arcs, pointer, wire and the card's bright outline are tied to it through Frames.ShownWith. The
 * caller owns the toggle groups and passes the same one to all toggles that exclude each other.
 */
using System;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern.LobbyNew;

namespace Halvern.Templates;

/// <summary>The toggles of the mission menu.</summary>
internal static class MissionItems
{
    /// <summary>From the middle of a mission's button to its outer ring.</summary>
    public const float Radius = 56 * Scale;

    /// <summary>
    /// Applies to the face of a mission alone, not to its card or wire. The radius is derived from
    /// it, giving 56 * 0.8 = 44.8, so connectors still meet the rings when it changes.
    /// </summary>
    private const float Scale = 0.8f;

    private static readonly TextStyle Number = new(42) { IsBold = true };
    private static readonly TextStyle Caption = TextStyles.Caption with { Spacing = 0 };
    private static readonly TextStyle Time = new(24) { IsBold = true };
    private static readonly TextStyle Tab = TextStyles.Label with { Size = 28 };

    /// <summary>
    /// These only tint the hover image that lies in the toggle's object. Its normal tint is clear,
    /// so nothing of it is seen until the pointer is over it.
    /// </summary>
    private static readonly Looks Round = new()
    {
        Normal = new() { Tint = Color.Clear },
        Hovered = new() { Tint = Palette.Holo.WithAlpha(0.9f) },
        Pressed = new() { Tint = Color.White, Inset = 3 },
    };

    /// <param name="number">From 1.</param>
    /// <param name="at">Its middle, from that of its parent.</param>
    /// <param name="group">The toggles of all missions.</param>
    /// <param name="wire">What leads from it to its description while it is chosen.</param>
    public static SceneObject Mission(int number, Vector2 at, ToggleGroup group, SceneObject wire)
    {
        var toggle = new Toggle { Group = group, Looks = Round };
        var label = new Text($"{number}", Number) { Color = Palette.Text };
        var play = new Image("Missions/play");
        var padlock = new Image("icons/lock") { Color = Palette.Faint };
        var dashes = new Image("Missions/outer-dashes");
        var outerRing = new Image("Missions/outer-ring");
        var notches = new Image("Missions/notches") { Material = new() { Color = Palette.Line.WithAlpha(0.5f) } };
        var ring = new Image("Missions/ring");
        var disc = new Image("Missions/disc");
        var blocker = Dialogs.Blocker();
        // Needs the play icon made above, because the card's bright outline is shown along with
        // it.
        var result = Result(chosen: play);

        // The sizes within are those before scaling: the face of 136 ends up 108.8 wide, and its
        // glow of 280 ends up 224.
        var face = new SceneObject("Face", Place.Center(136, 136))
        {
            Scaled = new(Scale),
            Children =
            [
                Frames.ShownWith(play, Frames.Glow(Place.Center(280, 280), Palette.Holo, strength: 0.45f)),
                new("Disc", Place.Center(120, 120), disc),
                Frames.ShownWith(label, new SceneObject("Lit", Place.Center(112, 112), new Image("Missions/ring") { Color = Palette.Holo })),
                new("Ring", Place.Center(112, 112), ring),
                new("Notches", Place.Center(12, 102), notches),
                new("Outer ring", Place.Center(120, 120), outerRing),
                new("Dashes", Place.Center(120, 120), dashes)
                {
                    Children = [Frames.ShownWith(play, new SceneObject("Arcs", Place.Center(152, 152), new Image("Missions/arcs") { Color = Palette.Holo }))],
                },
                Frames.ShownWith(padlock, new SceneObject("Veil", Place.Center(120, 120), new Image("Missions/veil"))),
                new("Toggle", Place.Fill(), new Image("Missions/hover"), toggle),
                new("Number", Place.Fill(), label),
                new("Play", Place.Center(104, 104), play),
                new("Lock", Place.Center(36, 36), padlock),
                Frames.ShownWith(play, new SceneObject("Pointer", Place.Center(0, 96, 26, 19), new Image("frames/pointer") { Color = Palette.Holo })),
                blocker,
            ],
        };
        var item = new MissionItem
        {
            _toggle = toggle,
            _missionNumber = label,
            _playIcon = play,
            _lockIcon = padlock,
            _circleDecoType1 = dashes,
            _circleDecoType2 = outerRing,
            _arrow = notches,
            _outline1 = ring,
            _outline2 = disc,
            _blocker = blocker,
            _resultItem = result.Require<MissionResultItem>(),
        };
        // The item has no size, so its children are placed from the mission's middle itself. The
        // card starts 68 below that point, clear of the face, which reaches 54.4. The wire stays
        // outside the face and so keeps its full scale.
        return new($"Mission {number}", Place.Center(at.X, at.Y, 0, 0), item) { Children = [Frames.ShownWith(play, wire), face, result] };
    }

    /// <summary>The line between the outer rings of two missions.</summary>
    public static SceneObject Connector(Vector2 from, Vector2 to)
    {
        // Both points must count from the middle of the parent that the connector is put into, as
        // those of the missions do.
        var (middle, way) = ((from + to) / 2, to - from);
        // One radius is taken off at each end: missions 200 apart get a line of 200 - 89.6 =
        // 110.4. They must stand further apart than 89.6, or no length is left.
        return new("Connector", Place.Center(middle.X, middle.Y, way.Length() - 2 * Radius, 6), new Image("Missions/connector") { Color = Palette.Holo })
        {
            // The line is made level and then turned about its middle to follow the way between
            // the two. A way of (100, 100) turns it by 45 degrees.
            Turned = new(0, 0, float.RadiansToDegrees(MathF.Atan2(way.Y, way.X))),
        };
    }

    /// <param name="difficulty">Gives it its label and its place in the row.</param>
    /// <param name="flag">What opens it.</param>
    /// <param name="group">The toggles of all difficulties.</param>
    /// <param name="filter">Lies over the background.</param>
    /// <param name="dusk">How much of the filter is seen while it is chosen.</param>
    public static SceneObject Difficulty(DifficultyType difficulty, string flag, ToggleGroup group, Image filter, float dusk)
    {
        var toggle = new Toggle { Group = group, Looks = Buttons.Pane(12, Palette.Holo) };
        var glass = new Image();
        var label = new Text($"DifficultyType_{difficulty}", Tab);
        var padlock = new Image("icons/lock") { Color = Palette.Faint };
        var underline = new Image(Palette.Holo);
        var blocker = Dialogs.Blocker();
        // The filter is one image shared by the tabs, while the colour is this tab's own. With a
        // dusk of 0 the colour is wholly transparent and leaves the background as it is.
        var item = new DifficultyItem
        {
            _toggle = toggle,
            _difficultyText = label,
            _activeIcon = underline,
            _lockIcon = padlock,
            _buttonBg = glass,
            _difficultyBgColor = Color.Hex("#4A4AA0").WithAlpha(dusk),
            _difficultyBgFillter = filter,
            _blocker = blocker,
            _unlockFlag = flag,
        };
        // The enum's number sets the column: 0 stands at 768 and 1 at 1040. Tabs are 264 wide, so
        // 8 remain between them. New values must follow on without a gap to keep the row even.
        return new($"{difficulty}", Place.TopLeft(768 + 272 * (int)difficulty, 132, 264, 56), item)
        {
            // The underline hangs below the tab. The tab ends at 132 + 56 = 188, so the underline
            // covers 198 to 202 and lies centred on the menu's difficulty line, which runs from
            // 199 to 201. Move one and the other has to follow.
            Children =
            [
                new("Toggle", Place.Fill(), glass, toggle) { Children = [new("Label", Place.Fill(), label)] },
                new("Lock", Place.Left(18, 0, 26, 26), padlock),
                new("Underline", Place.AlongBottom(4, y: -14), underline),
                blocker,
            ],
        };
    }

    private static SceneObject Result(Image chosen)
    {
        var background = new Image("frames/fill-12", Buttons.Line(12, Palette.Line.WithAlpha(0.5f))) { Color = Color.Hex("#091A2B") };
        // Up to ten of these stand in a row: what they are called steps back behind what they say.
        var quieter = Color.Hex("#6E8597");
        var rankTitle = new Text("", Caption) { Color = quieter };
        var line = new Image("frames/rule") { Color = Palette.Off };
        var timeTitle = new Text("", Caption) { Color = quieter };
        var time = new Text("", Time) { Color = Palette.Text };
        // Two equal rows in the same place: dark slots, and over them the stars that were earned.
        // They must stay alike, so that the same index means the same place in both arrays.
        var (slots, stars) = (Stars(Color.Hex("#2C455A")), Stars(Palette.Reward));
        var result = new MissionResultItem
        {
            _background = background,
            _rankTitle = rankTitle,
            _rankBackgrounds = [.. slots.FindAll<Image>()],
            _ranks = [.. stars.FindAll<Image>()],
            _line = line,
            _bestTimeTitle = timeTitle,
            _bestTime = time,
        };
        // The parts are stacked by hand within the 138: rank title 8 to 32, stars 34 to 64, rule
        // 71 to 73, caption 77 to 101, time 101 to 129. A taller part pushes nothing down; it
        // would overlap the next one.
        return new("Result", Place.Top(0, 68, 128, 138), background, result)
        {
            Children =
            [
                Frames.FadingAlong(Frames.ShownWith(chosen, Frames.Line(12, Palette.Holo))),
                new("Rank", Place.Top(0, 8, 116, 24), rankTitle, new ShrinksToFit()),
                slots,
                stars,
                new("Line", Place.Top(0, 71, 112, 2), line),
                new("Best time", Place.Top(0, 77, 116, 24), timeTitle, new ShrinksToFit()),
                new("Time", Place.Top(0, 101, 116, 28), time, new ShrinksToFit()),
            ],
        };
    }

    /// <summary>
    /// The range yields -1, 0 and 1, so the stars stand at -32, 0 and 32. At 30 wide they cover 94
    /// of the 96.
    /// </summary>
    private static SceneObject Stars(Color color) => new("Stars", Place.Top(0, 34, 96, 30))
    {
        Children = [.. Enumerable.Range(-1, 3).Select(place => Icons.Of("star", Place.Center(32 * place, 0, 30, 30), color))],
    };
}
