/*
 * Builds the title screen and the start-up that runs behind it. `Sky`, `Ship` and `Name` return
 * their objects and add timed motions to a shared `tracks` list, which becomes the "Logo Title"
 * animation. `Start` puts that animation in an Animator and gives it to InitGame, together with
 * the curtain, the loading icon and the login window. Canvas numbers set the layers: sky 0, name
 * 2, curtain 3, windows 4, with the ship's own camera at view order 1.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Halvern.Templates;

/// <summary>The first thing that players see: the sun goes, the name lights up and the ship sets out.</summary>
internal static class TitleScene
{
    /// <summary>
    /// Used for the animation and for InitGame's `_animationDuration`, so the two stay equal.
    /// </summary>
    private const float Seconds = 4.2f;

    // When the name appears, from its hairline on.
    private const float NameStart = 1;

    [Scene("Logo", buildIndex: 0)]
    internal static IReadOnlyList<SceneObject> Scene()
    {
        var tracks = new List<Action<float>>();
        var tagline = Texts.Of("", Place.Bottom(0, 58, 1400, 52), TextStyles.Body with { Size = 36, Spacing = 1.5f }, Palette.Text);
        var dusk = new SceneObject("Dusk", Place.Fill(), new Image(Color.Black));
        tracks.AddRange([Tracks.Fade(tagline, NameStart + 0.9f, 0.6f), Tracks.Fade(dusk, Seconds - 0.4f, 0.4f)]);
        // Elements are evaluated from top to bottom, and `Start` copies `tracks`. It has to stay
        // after `Sky`, `Ship` and `Name`, or their motions would be missing from the title.
        return
        [
            Covers.Fade(isCovered: false),
            Sky(tracks),
            ShowShip.Eye(new() { ViewOrder = 1 }),
            Ship(tracks),
            new("Name", Place.Screen(), new Canvas(2)) { Children = [.. Name(tracks), tagline, dusk] },
            .. Start(new("Logo Title", Seconds, [.. tracks])
            {
                Calls =
                [
                    (0, () => MusicManager.Instance.Play(GameResources.Require<AudioClip>("Musics/Title"))),
                    // The texts are loaded only now.
                    (0, () => tagline.Require<Text>().Value = StringTable.GetText("Title_Tagline")),
                ],
            }),
        ];
    }

    /// <summary>A planet moves before the sun.</summary>
    private static SceneObject Sky(List<Action<float>> tracks)
    {
        var clouds = Layer.Full("Title/sky");
        var stars = new SceneObject("Middle", Place.Center(0, 0)) { Children = [Stars.Layers(flow: new(-24, 0))] };
        var sun = Layer.Of("Title/sun", 274, -241);
        var corona = Layer.Full("Title/corona");
        var planet = Layer.Of("Title/planet", 554, 70);
        // Planet and corona slide by the same way in the same time, so the ring stays on the
        // planet's rim. Stars fade in to their own alpha, not to 1, which keeps faint layers
        // faint.
        tracks.AddRange(
        [
            Tracks.Stretch(clouds, new(1.06f), 0, Seconds),
            .. stars.FindAll<StarField>().Select(layer => Tracks.Fade(layer, 0, 0.8f, to: layer.Color.A)),
            Tracks.Fade(sun, 0, 0.8f),
            Tracks.Fade(planet, 0, 0.5f),
            Tracks.Slide(planet, new(330, -190), 0, 1.4f),
            Tracks.Slide(corona, new(330, -190), 0, 1.4f),
            Tracks.Fade(corona, 0.7f, 1),
        ]);
        return new("Sky", Place.Screen(), new Canvas(0)) { Children = [clouds, stars, sun, corona, planet, Layer.Full("Title/shade")] };
    }

    private static SceneObject Ship(List<Action<float>> tracks)
    {
        var ship = ShowShip.Of(new(0, -250, 0), heading: 104, tilt: 21, size: 4.7f);
        // The ship is in place at 3.6, just before dusk starts to fall at 3.8.
        tracks.Add(Tracks.Arrive(ship, new(-2000, 0, 500), 0.2f, 3.4f));
        return ship;
    }

    /// <summary>The letters light up outward from the B, on which a heron keeps watch.</summary>
    private static IEnumerable<SceneObject> Name(List<Action<float>> tracks)
    {
        var hairline = Layer.Of("Title/hairline", 380, 614);
        var heron = Layer.Of("Title/heron", 866, 184);
        SceneObject[] letters =
        [
            Layer.Of("Title/4_B", 888, 428), Layer.Of("Title/3_M", 652, 428), Layer.Of("Title/5_R", 1072, 428), Layer.Of("Title/2_I", 577, 428),
            Layer.Of("Title/6_E", 1253, 428), Layer.Of("Title/1_N", 378, 428), Layer.Of("Title/7_L", 1406, 428),
        ];
        // The integer division `(i + 1) / 2` gives 0, 1, 1, 2, 2, 3, 3, so letters light up in
        // pairs left and right of the B, at 1.25, 1.29, 1.33 and 1.37. This depends on the array
        // running from the middle outward.
        tracks.AddRange(
        [
            Tracks.Stretch(hairline, new(0, 1), NameStart, 0.3f),
            .. letters.Select((letter, i) => Tracks.Fade(letter, NameStart + 0.25f + (i + 1) / 2 * 0.04f, 0.3f)),
            Tracks.Fade(heron, NameStart + 0.55f, 0.6f),
        ]);
        return [.. letters, heron, hairline];
    }

    /// <summary>
    /// The start-up and the curtain before it. While the game loads, the whole title stands behind the curtain already:
    /// nothing has to be fetched when it rises.
    /// </summary>
    private static IEnumerable<SceneObject> Start(AnimationState title)
    {
        var backdrop = Layer.Of("Title/sky", 0, 0);
        var icon = Layer.Of("Title/loading", 1842, 1002);
        // The empty state stands first so that the title waits; InitGame holds the animator.
        var animator = new Animator(new("Waiting", 0), title);
        var start = new InitGame
        {
            _blackScreen = backdrop.Require<Image>(),
            _loadingIcon = icon.Require<Image>(),
            _animator = animator,
            _animationDuration = Seconds,
        };
        // Window and InitGame need each other: the window takes the two handlers at creation, so
        // InitGame is made first and gets the window afterwards.
        var account = CommonWindows.LoginAuthentication(start.OK, start.Cancel);
        start._popUPWindow = account.Require<LoginAuthenticationWindow>();
        return
        [
            new("Curtain", Place.Screen(), new Canvas(3)) { Children = [backdrop, icon] },
            new("Windows", Place.Screen(), new Canvas(4)) { Children = [account] },
            new("Animation") { Components = [animator, new FolderLoan("Title")] },
            new("InitGame") { Components = [start] },
        ];
    }
}
