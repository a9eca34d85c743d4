/*
 * Plays the introduction as one timeline of 20 seconds. Each picture builder returns its objects
 * and adds its motions to a shared `tracks` list, as functions of the time since the scene began;
 * `Timeline` then copies that list into the animation and adds timed calls for sounds, images and
 * captions. The fifth picture is a film: `Stage` places a ship and a camera that renders into a
 * texture, which `Ship` shows. A CutSceneController holds the images, sounds and texts, and
 * handles the skip button.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;

namespace Halvern.Templates;

/// <summary>Five pictures of four seconds each tell why somebody is awake.</summary>
internal static class IntroductionScene
{
    /// <summary>
    /// The whole length, the start times and the caption times derive from this, but delays inside
    /// the pictures are fixed seconds and would have to be retimed by hand.
    /// </summary>
    private const float PictureSeconds = 4;

    // Pictures melt into each other: each begins a little early and stays until the next one covers it.
    private const float Overlap = 0.5f;
    /// <summary>
    /// Pictures are 840 high and centred, which leaves 120 free above and below on a screen of
    /// 1080. A bar of 138 covers that and 18 of the picture.
    /// </summary>
    private const float BarHeight = 138;

    // One for each picture; in the dark there is none.
    private static readonly string[] Sounds = ["Intro_Wind", "Intro_Shutters", "Intro_Feet", "", "Intro_Engines"];

    private static readonly Color Night = Color.Hex("#56627A");

    [Scene("decoscene01")]
    private static IReadOnlyList<SceneObject> Scene()
    {
        // Everything must be added before `Timeline` runs, because it copies the list; a track
        // added later would never play.
        var tracks = new List<Action<float>>();
        var film = new RenderTexture(1920, 1080);
        // The 4 is the ship's place in `pictures`. If the pictures are reordered, it has to change
        // too, or the film runs while another picture shows.
        var stage = Stage(film, Start(4), tracks);
        SceneObject[] pictures =
        [
            Eclipse(Start(0), tracks), Town(Start(1), tracks), Queue(Start(2), tracks), Eyes(Start(3), tracks), Ship(film),
        ];
        // Each push lasts 5 seconds. The second picture moves from 3.5 to 8.5, so it is still
        // moving when the third begins to cover it at 7.5.
        tracks.AddRange(pictures.Select((picture, i) => Tracks.PushIn(picture, Start(i), PictureSeconds + 2 * Overlap)));

        var (caption, centerText) = (Caption(Place.AlongBottom(BarHeight, margin: 120)), Caption(Place.Center(1600, 200)));
        var skip = Buttons.Glass(StringTable.GetText("SkipButton"), Place.TopRight(10, 37, 170, 64), icon: "speed");
        var (black, skipBlack) = (Cover(), Cover());
        // An empty name still yields an AudioSource, only without a clip, so that sounds and
        // pictures keep the same indexes.
        var sounds = Sounds.Select(Sound).ToArray();
        var controller = new CutSceneController
        {
            _button = skip.Require<Button>(),
            _skipBlackScreen = skipBlack.Require<Image>(),
            _blackScreen = black.Require<Image>(),
            _blackScreenStartFadeDuration = 0,
            _animationDuration = PictureSeconds * pictures.Length,
            _text = caption.Require<Text>(),
            _centerText = centerText.Require<Text>(),
            _images = [.. pictures.Select(picture => picture.Require<Image>())],
            _sounds = [.. sounds.Select(sound => sound.Require<AudioSource>())],
            _seenSetting = InitGame.IntroductionSeen,
        };
        skip.Require<Button>().Clicked += controller.OnClick;

        return
        [
            new("Introduction", Place.Screen(), new Canvas(0), controller, new Animator(Timeline(controller, tracks)))
            {
                // Order decides what hides what: the bars cover the picture edges, `black` lies
                // over the captions but under the skip button, and `skipBlack` covers the button
                // as well.
                Children =
                [
                    .. pictures,
                    new("UpperBar", Place.AlongTop(BarHeight), new Image(Color.Black)),
                    new("LowerBar", Place.AlongBottom(BarHeight), new Image(Color.Black)),
                    caption, centerText, black,
                    // The button rests 10 from the edge of its parent, and slides out of sight behind it.
                    new("Margin", Place.Fill(0, 0, 38, 0), new ClipArea()) { Children = [skip] },
                    skipBlack,
                ],
            },
            stage,
            new("Sounds") { Components = [new FolderLoan("Intro")], Children = sounds },
        ];
    }

    /// <summary>
    /// Times run from the start of the scene. For the second picture, i = 1, sound and image come
    /// at 3.5 with "1, 6", and the caption at 4.3 with "Intro_2, 3.6": image numbers count from 0,
    /// text keys from 1.
    /// </summary>
    private static AnimationState Timeline(CutSceneController controller, List<Action<float>> tracks) =>
        new("Introduction", controller._animationDuration, [.. tracks])
        {
            Calls =
            [
                (0, () => MusicManager.Instance.Play(GameResources.Require<AudioClip>("Musics/Introduction"))),
                .. Enumerable.Range(0, controller._images.Length).SelectMany(i => new (float, Action)[]
                {
                    (Start(i), () => controller.PlaySound(i)),
                    (Start(i), () => controller.ShowImage($"{i}, {PictureSeconds + 4 * Overlap}")),
                    (PictureSeconds * i + 0.3f, () => controller.ShowText($"Intro_{i + 1}, {PictureSeconds - 0.4f}")),
                }),
            ],
        };

    /// <summary>
    /// Gives 0, 3.5, 7.5, 11.5 and 15.5. Only the first is held at 0, as nothing comes before it to
    /// overlap.
    /// </summary>
    private static float Start(int picture) => MathF.Max(0, PictureSeconds * picture - Overlap);

    /// <summary>The sun slides behind the planet and leaves a small moon in the dark.</summary>
    private static SceneObject Eclipse(float start, List<Action<float>> tracks)
    {
        var sun = Layer.Of("Intro/1_sun", 567, -264);
        var streak = Layer.Of("Intro/1_streak", 447, 370);
        var moon = Layer.Of("Intro/1_moon", 1300, 514);
        // The planet comes after the sun so that the sun can vanish behind it; the streak comes
        // last and stays in front, which is why it has to fade out by itself.
        var picture = Picture("1_sky", sun, moon, Layer.Of("Intro/1_lights", 1300, 514), Layer.Of("Intro/1_planet", 0, 120), streak);
        tracks.AddRange(
        [
            Leave(sun, new(-190, 60), start, 5),
            Leave(streak, new(-190, 60), start, 5),
            Tracks.Fade(streak, start + 1.5f, 2.5f, from: 1, to: 0),
            Tracks.Tint(moon, Night, start + 1.5f, 2.5f),
            Tracks.Tint(picture, Night, start + 1.5f, 2.5f),
        ]);
        return picture;
    }

    /// <summary>A harbour town goes to sleep, row by row.</summary>
    private static SceneObject Town(float start, List<Action<float>> tracks)
    {
        SceneObject[] rows = [Layer.Of("Intro/2_windows_1", 0, 446), Layer.Of("Intro/2_windows_2", 0, 518), Layer.Of("Intro/2_windows_3", 0, 601)];
        foreach (var (row, i) in rows.Select((row, i) => (row.Require<Image>(), i)))
        {
            row.Mode = ImageMode.FillRight;
            // Rows start 0.8 apart and take 1.1 each, so they overlap. With a start of 3.5 the
            // first empties from 4.5 to 5.6 and the third from 6.1 to 7.2, just before the next
            // picture begins at 7.5.
            tracks.Add(time => row.Fill = 1 - Maths.Clamp01((time - start - 1 - 0.8f * i) / 1.1f));
        }
        return Picture("2_town", rows);
    }

    /// <summary>Everybody leaves a stone for the watch.</summary>
    private static SceneObject Queue(float start, List<Action<float>> tracks)
    {
        Vector2[] hands = [new(192, 519), new(427, 538), new(613, 646), new(869, 513), new(1100, 542), new(1384, 535)];
        var stones = hands.Select(hand => Layer.Of("Intro/3_stone", hand.X - 74, hand.Y - 74)).ToArray();
        // Alpha swings between 0.7 and 1 about every 2.5 seconds. Adding `i` shifts each stone's
        // phase, so they don't pulse together.
        foreach (var (stone, i) in stones.Select((stone, i) => (stone.Require<Image>(), i)))
            tracks.Add(time => stone.Alpha = 0.85f + 0.15f * MathF.Sin(time * 2.5f + i));

        var glow = new SceneObject("Glow", Place.TopLeft(1268, 364, 600, 600), new Image("Effects/glow") { Color = Palette.Stone });
        // Only the last stone falls. It goes from the hand at (1384, 535) to about (1504, 665),
        // inside the glow below, whose centre is (1568, 664); a change to the hand or the way has
        // to keep them together.
        tracks.Add(Fall(stones[^1], new(120, -130), start + 1.9f, 0.6f));
        // The glow rests at 0.35, flares to 0.8 just as the stone lands, and settles at 0.55. The
        // flare starts 0.1 before the fall ends.
        tracks.Add(time => glow.Require<Image>().Alpha = 0.35f + 0.45f * Tracks.Share(time, start + 2.4f, 0.3f) - 0.25f * Tracks.Share(time, start + 2.7f, 1.2f));
        return Picture("3_queue", [.. stones, glow]);
    }

    /// <summary>In the dark, green eyes open, then violet ones.</summary>
    private static SceneObject Eyes(float start, List<Action<float>> tracks)
    {
        (string Kind, float X, float Y, float Turn, float Scale, float Light)[] faces =
        [
            ("creature", 170, 360, -8, 0.32f, 0.5f), ("creature", 880, 720, -5, 0.42f, 0.6f), ("creature", 760, 330, 6, 0.36f, 0.55f),
            ("creature", 110, 760, 8, 0.5f, 0.75f), ("creature", 470, 560, 0, 1.28f, 1),
            ("flenarret", 1120, 300, 4, 0.3f, 0.5f), ("flenarret", 1800, 330, -6, 0.36f, 0.6f), ("flenarret", 1130, 760, 3, 0.42f, 0.6f),
            ("flenarret", 1840, 780, -5, 0.5f, 0.75f), ("flenarret", 1470, 560, 0, 1.24f, 1),
        ];
        // Faces open 0.18 apart, with 0.4 more before the violet ones. With a start of 11.5 the
        // green five open from 12.3 to 13.02, the others from 13.6 to 14.32. The test `i < 5`
        // relies on the five creatures being listed first.
        return Picture("4_night", [.. faces.Select((face, i) =>
            Face(face.Kind, new(face.X, face.Y), face.Turn, face.Scale, face.Light, start + 0.8f + 0.18f * i + (i < 5 ? 0 : 0.4f), tracks))]);
    }

    private static SceneObject Face(string kind, Vector2 at, float turn, float scale, float light, float opens, List<Action<float>> tracks)
    {
        var sprite = GameResources.Require<Sprite>($"Intro/4_{kind}");
        var body = new SceneObject("Body", Place.Fill(), new Image(sprite));
        var eyes = new SceneObject("Eyes", Place.Fill(), new Image($"Intro/4_{kind}_eyes"));
        // The body follows its eyes by 0.1 and takes longer, so that the eyes are seen first.
        // `light` caps both, which keeps the small faces dimmer than the large ones.
        tracks.Add(Tracks.Fade(body, opens + 0.1f, 0.8f, to: light));
        tracks.Add(Tracks.Fade(eyes, opens, 0.25f, to: light));
        tracks.Add(Tracks.Stretch(eyes, new(1, 0), opens, 0.25f));
        // Turns a point measured from the upper left of a 1920 by 1080 picture into an offset from
        // its centre, with y upward: (470, 560) becomes (-490, -20).
        return new(kind, Place.Center(at.X - 960, 540 - at.Y, sprite.Size.X, sprite.Size.Y))
        {
            Turned = new(0, 0, turn),
            Scaled = new(scale),
            Children = [body, eyes],
        };
    }

    private static SceneObject Ship(RenderTexture film) => Picture("5_sky", new SceneObject("Ship", Place.Center(1920, 1080), new RawImage(film)));

    /// <summary>The ship in space, filmed for its picture: it lights its engines and leaves.</summary>
    private static SceneObject Stage(RenderTexture film, float start, List<Action<float>> tracks)
    {
        var ship = ShowShip.Of(new(250, -70, -60), heading: -44, tilt: 17, size: 4.6f);
        var thrust = ship.Require<Thrust>();
        // Read once, before any track moves the ship. Each frame then computes the place from this
        // rest position instead of adding to the last one, so frame rate doesn't change the path.
        var (place, ahead) = (ship.Transform.LocalPosition, ShowShip.Ahead(ship));
        tracks.Add(time =>
        {
            // Power climbs in two steps, to 1 by `start + 2` and to 2 by `start + 3.5`.
            thrust.Power = Tracks.Share(time, start + 1.5f, 0.5f) + Tracks.Share(time, start + 2.3f, 1.2f);
            // Held at 0 until 1.8 seconds in: squaring a negative time would push the ship forward
            // before its engines are lit.
            var way = MathF.Max(0, time - start - 1.8f);
            ship.Transform.LocalPosition = place + ahead * (12 * (time - start) + 110 * way * way);
        });
        // The clear background lets the sky of the picture show around the ship, and the camera
        // only runs once its picture begins.
        var camera = new Camera { ViewOrder = -1, Target = film, Background = Color.Clear };
        tracks.Add(time => camera.Enabled = time >= start);
        return new("Stage") { Children = [ShowShip.Eye(camera), ship] };
    }

    /// <summary>One that reaches a little behind both bars.</summary>
    private static SceneObject Picture(string sprite, params SceneObject[] layers) => new(sprite, Place.Center(1920, 840), new Image($"Intro/{sprite}"))
    {
        Children = [new("Layers", Place.Fill(), new Group(), new FadeTogether()) { Children = layers }],
    };

    /// <param name="name">Empty for a picture without a sound.</param>
    private static SceneObject Sound(string name) => new(name)
    {
        Components = [new AudioSource { Clip = name == "" ? null : GameResources.Require<AudioClip>($"Sounds/{name}") }],
    };

    private static SceneObject Caption(Rectangle place) => new("Caption", place, new Text("", TextStyles.Body with { Size = 60 }) { Color = Palette.Text });

    private static SceneObject Cover() => new("Cover", Place.Fill(), new Image(Color.Black));

    private static Action<float> Leave(SceneObject layer, Vector2 way, float start, float seconds)
    {
        var place = layer.Rectangle;
        var rest = place.AnchoredPosition;
        // The clamp keeps the layer at rest before `start` and at the full distance after the end.
        return time => place.AnchoredPosition = rest + way * Maths.Clamp01((time - start) / seconds);
    }

    /// <summary>Falls out of a hand, in an arc.</summary>
    private static Action<float> Fall(SceneObject layer, Vector2 way, float start, float seconds)
    {
        var place = layer.Rectangle;
        var rest = place.AnchoredPosition;
        return time =>
        {
            var share = Maths.Clamp01((time - start) / seconds);
            // The sideways share is linear and the downward one squared, like a real fall: halfway
            // through, a way of (120, -130) has covered 60 across but only 32.5 down.
            place.AnchoredPosition = rest + new Vector2(way.X * share, way.Y * share * share);
        };
    }
}
