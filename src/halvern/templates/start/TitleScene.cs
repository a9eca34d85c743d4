using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;

namespace Halvern.Templates;

/// <summary>The first thing that players see: the sun goes, the name lights up and the ship sets out.</summary>
internal static class TitleScene
{
    private const float Seconds = 4.2f;

    // When the name appears, from its hairline on.
    private const float NameStart = 1;

    [Scene("Logo", buildIndex: 0)]
    internal static IReadOnlyList<SceneObject> Scene()
    {
        var clouds = new SceneObject("Clouds", Place.Fill(), new Image("Title/sky"));
        SceneObject[] stars = [Stars("stars_far", 4), Stars("stars_middle", 10), Stars("stars_near", 24)];
        var sun = Piece("sun", 274, -241);
        var corona = new SceneObject("Corona", Place.Fill(), new Image("Title/corona"));
        var planet = Piece("planet", 554, 70);
        var ship = ShowShip.Of(new(0, -250, 0), heading: 104, tilt: 21, size: 4.7f);
        // In the order in which they light up: outward from the heron's own letter.
        SceneObject[] letters =
        [
            Piece("4_B", 888, 428), Piece("3_M", 652, 428), Piece("5_R", 1072, 428), Piece("2_I", 577, 428),
            Piece("6_E", 1253, 428), Piece("1_N", 378, 428), Piece("7_L", 1406, 428),
        ];
        var heron = Piece("heron", 866, 184);
        var hairline = Piece("hairline", 380, 614);
        var loading = new SceneObject("Loading", Place.BottomRight(46, 46, 32, 32), new Image("Title/loading"));

        var tagline = Texts.Of("", Place.Bottom(0, 62, 1400, 44), TextStyles.Body with { Size = 30, Spacing = 1.5f }, Palette.Prose);

        var title = new AnimationState("Logo Title", Seconds,
        [
            Tracks.Stretch(clouds, new(1.06f), 0, Seconds),
            .. stars.Select(layer => Tracks.Fade(layer, 0, 0.8f)),
            Tracks.Fade(sun, 0, 0.8f),
            Tracks.Fade(planet, 0, 0.5f),
            Tracks.Slide(planet, new(330, -190), 0, 1.4f),
            Tracks.Slide(corona, new(330, -190), 0, 1.4f),
            Tracks.Fade(corona, 0.7f, 1),
            Tracks.Stretch(hairline, new(0, 1), NameStart, 0.3f),
            .. letters.Select((letter, i) => Tracks.Fade(letter, NameStart + 0.25f + (i + 1) / 2 * 0.04f, 0.3f)),
            Tracks.Fade(heron, NameStart + 0.55f, 0.6f),
            Tracks.Fade(tagline, NameStart + 1.1f, 0.8f),
            Tracks.Arrive(ship, new(-2000, 0, 500), 0.2f, 3.4f),
        ])
        {
            Calls =
            [
                (0, () => MusicManager.Instance.Play(Resources.Load<AudioClip>("Musics/Title")!)),
                // The texts are loaded only now.
                (0, () => tagline.Require<Text>().Value = StringTable.Instance.GetText("Title_Tagline")),
            ],
        };

        var backdrop = new SceneObject("Backdrop", Place.Center(1920, 1080), new Image("Title/sky"));
        var screen = new SceneObject("Title", Place.Screen(), new Canvas(2), new Animator(new AnimationState("Waiting", 0), title))
        {
            Children = [.. letters, heron, hairline, tagline],
        };
        var start = new InitGame
        {
            _blackScreen = backdrop.Require<Image>(),
            _loadingIcon = loading.Require<Image>(),
            _animator = screen.Require<Animator>(),
            _animationDuration = Seconds,
        };
        var account = CommonWindows.LoginAuthentication(start.OK, start.Cancel);
        start._popUPWindow = account.Require<LoginAuthenticationWindow>();

        return
        [
            Covers.Fade(isCovered: false),
            new("Sky", Place.Screen(), new Canvas(0))
            {
                Children =
                [
                    clouds, .. stars,
                    sun, corona, planet, new("Shade", Place.Fill(), new Image("Title/shade")),
                ],
            },
            new("Eye")
            {
                At = new(0, 0, -2000),
                Components = [new Camera { ViewOrder = 1, IsPerspective = true, FieldOfView = 30.2f }],
            },
            ship,
            screen,
            // While it loads, everything stands behind this already: nothing has to be fetched when the curtain rises.
            new("Curtain", Place.Screen(), new Canvas(3)) { Children = [backdrop, loading] },
            new("Windows", Place.Screen(), new Canvas(4)) { Children = [account] },
            new("InitGame") { Components = [start, new FolderLoan("Title")] },
        ];
    }

    private static SceneObject Stars(string layer, float speed)
    {
        const float Tile = 1024;
        var stars = new RawImage(Resources.Load<Texture>($"Space/{layer}")) { IsTiled = true };
        return new(layer, Place.Fill(0, 0, -Tile, 0), stars, new Drift(new(-speed, 0), Tile));
    }

    /// <summary>A part of the title at its place in the whole picture, from the upper left.</summary>
    private static SceneObject Piece(string name, float x, float y)
    {
        var sprite = Resources.Load<Sprite>($"Title/{name}");
        var size = sprite?.Size ?? Vector2.One;
        return new(name, Place.Center(x + size.X / 2 - 960, 540 - y - size.Y / 2, size.X, size.Y), new Image(sprite));
    }
}
