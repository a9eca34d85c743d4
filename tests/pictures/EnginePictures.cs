/*
 * Builds the scenes that picture the engine's own drawing: models and their looks, overlaps, text,
 * materials, particles, trails and canvases. Each method marked Picture takes no arguments and
 * returns the root objects of one scene, while its attribute gives the name and, where needed, the
 * time, number and crop of the shots. Eye supplies the camera and Show a model, so the model
 * scenes are mainly lists of calls to these two; Text and Effect use a screen canvas and no
 * camera. Swimming and Running move their objects by Clock.Now, so what a shot shows depends on
 * its time.
 */
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern.Templates;

namespace Tests.Pictures;

internal static class EnginePictures
{
    /// <summary>
    /// The camera stands at z -1000 and the models at 0, so a smaller z is nearer to the viewer. A
    /// half height of 540 shows y from -540 to 540; Overlaps passes 135, a quarter of that, and so
    /// shows everything four times as large.
    /// </summary>
    private static SceneObject Eye(float halfHeight = 540) => new("Camera")
    {
        Tag = Camera.MainTag,
        At = new(0, 0, -1000),
        Components = [new Camera { Background = Color.Hex("#0B1A2B"), HalfHeight = halfHeight }],
    };

    /// <summary>
    /// The model's name serves both as the object's name and as the path below Models/. The depth
    /// is fixed at z 0; to set a model deeper, put it under a parent, as Overlaps does with Far.
    /// </summary>
    private static SceneObject Show(string model, float x, float y, float scale = 1) => new(model)
    {
        At = new(x, y, 0),
        Scaled = new(scale),
        Components = [new ModelRenderer { Model = Resources.Load<Model>("Models/" + model) }],
    };

    /// <summary>
    /// The turrets stand 128 apart from x -848, so the sixth is at -848 + 5 * 128 = -208, still
    /// left of the interceptor at -18.
    /// </summary>
    [Picture("Ships")]
    private static IReadOnlyList<SceneObject> Ships() =>
    [
        Eye(),
        Show("hull_standard_3", -792, 160, 2.6f),
        Show("hull_dreadnought_3", -536, 160, 2.5f),
        Show("hull_nautilus_3", -280, 160, 2.5f),
        Show("cre_boss", 162, 160, 0.88f),
        Show("fle_boss", 668, 160, 0.88f),
        .. new[] { "vulcan", "scatter", "torpedo", "laser", "plasma", "beam" }.Select((name, i) => Show("turret_" + name, -848 + i * 128, -306, 4)),
        Show("cre_interceptor", -18, -306, 2.5f),
        Show("cre_bomber", 152, -306, 2.5f),
        Show("cre_summoner", 320, -306),
        Show("fle_interceptor", 488, -306, 2.5f),
        Show("fle_destroyer", 658, -306),
        Show("fle_summoner", 828, -306),
    ];

    /// <summary>From the left: swimming, a flash, haze, dimmed lamps; sparks that run inward.</summary>
    [Picture("ModelLooks", After = 0.5f, Count = 8, Every = 0.175f, Crop = [960, 240])]
    private static IReadOnlyList<SceneObject> ModelLooks()
    {
        // One loaded model serves four of the looks, so their differences must come from the
        // settings of each renderer and not from the model.
        var model = Resources.Load<Model>("Models/cre_destroyer");
        // Each inner array holds the components of one object. Eight shots 0.175 seconds apart
        // span 1.4 seconds, the time in which the Beat set by Swimming grows by 1.
        Component[][] looks =
        [
            [new ModelRenderer { Model = model }, new Swimming()],
            [new ModelRenderer { Model = model, Flash = 0.5f }],
            [new ModelRenderer { Model = model, Haze = Color.Hex("#0D2038").WithAlpha(0.58f) }],
            [new ModelRenderer { Model = model, Glow = 0.3f }],
            [new ParticleSystem { Sprite = Resources.Load<Sprite>("Effects/spark"), RunsInward = true, Radius = 90, Rate = 60, StartLifetime = 0.5f, Stretch = 0.08f }],
        ];
        // Five looks in steps of 190 run from -380 to 380 and keep the row centred. A sixth would
        // stand at 570, outside a crop 960 wide, so the start and the crop would have to change
        // with it.
        return [Eye(), .. looks.Select((look, i) => new SceneObject("Look") { At = new(-380 + i * 190, 0, 0), Components = look })];
    }

    /// <summary>Stones that fade before a hull, the last one wholly. Neither a glow behind all models nor one between two leaves a dark rim.</summary>
    [Picture("Overlaps")]
    private static IReadOnlyList<SceneObject> Overlaps() =>
    [
        Eye(halfHeight: 135),
        .. new[] { 1, 0.6f, 0.3f, 0 }.Select((alpha, i) => new SceneObject("Stone")
        {
            At = new(-120, 60 - i * 40, -60),
            Turned = new(90, 0, 0),
            Components = [new ModelRenderer { Model = Resources.Load<Model>("Models/stone"), Material = new() { Color = Color.White.WithAlpha(alpha) } }],
        }),
        Show("hull_standard_3", -120, 0),
        Show("hull_standard_3", 100, 0),
        Lights.Glow(width: 256, Color.White, at: new(-120, 0, 130)),
        Lights.Glow(width: 256, Color.White, at: new(100, 0, 30)),
        new("Far") { At = new(190, 0, 100), Children = [Show("hull_standard_3", 0, 0)] },
    ];

    /// <summary>
    /// Eight sizes give eight lines, 110 apart from y 40 to 810, each in a box 100 high. Those at
    /// odd indices are bold: 22, 28, 48 and 88.
    /// </summary>
    [Picture("Text")]
    private static IReadOnlyList<SceneObject> Text() =>
    [
        new("Canvas", Place.Screen(), new Canvas())
        {
            // The ground fills the screen, so it has to come first or it would cover the lines and
            // the icon.
            Children =
            [
                new("Ground", Place.Fill(), new Image { Color = Color.Hex("#0B1A2B") }),
                .. new[] { 20f, 22, 24, 28, 32, 48, 52, 88 }.Select((size, i) => new SceneObject(
                    "Line", Place.TopLeft(60, 40 + i * 110, 1800, 100),
                    new Text($"{size}: Battleships, 12,480 stones. Éclair à gauche. 전함을 강화하십시오.", new TextStyle(size) { IsBold = i % 2 == 1 }) { Align = Anchor.Left })),
                new("Icon", Place.BottomRight(60, 60, 96, 96), new Image { Sprite = Resources.Load<Sprite>("icons/mission") }),
            ],
        },
    ];

    /// <summary>
    /// Six materials on the same picture. The upper row has the default, the scan lines and the
    /// glitch as their factories give them; the lower row has the tuned glitch, scan lines and
    /// gray.
    /// </summary>
    [Picture("Effects")]
    private static IReadOnlyList<SceneObject> Effect()
    {
        // This glitch is tuned, while the grid below calls Effects.Glitch() again for an untouched
        // one. The two pictures can differ only if each call gives a material of its own.
        var glitch = Effects.Glitch();
        foreach (var (name, value) in new[] { ("_Scale", 0.25f), ("_UVOffsetX", 0.4f), ("_ColorOffset", 0.02f), ("_Intensity", 0.1f) })
            glitch.SetFloat(name, value);
        var lines = Effects.ScanLines();
        var gray = Effects.Gray();
        // Both materials get the same four values, so a difference between the last two pictures
        // comes from the effects themselves.
        foreach (var (name, value) in new[] { ("_ScanLineStrength", 0.5f), ("_ScanLineTileAmount", 60), ("_OuterBlurIntensity", 18), ("_VignetteIntensity", 0.6f) })
        {
            lines.SetFloat(name, value);
            gray.SetFloat(name, value);
        }

        return
        [
            new("Canvas", Place.Screen(), new Canvas())
            {
                // Three pictures to a row: index 4 gives column 1 and row 1, so x 660 and y 540.
                Children = [.. new[] { Material.Default, Effects.ScanLines(), Effects.Glitch(), glitch, lines, gray }.Select((material, i) => new SceneObject(
                    "Picture", Place.TopLeft(40 + i % 3 * 620, 40 + i / 3 * 500, 600, 480),
                    new Image { Sprite = Resources.Load<Sprite>("Space/Lobby"), Material = material }))],
            },
        ];
    }

    /// <summary>Left: sparks, a trail, a beam 400 high. Right: rings and particles among widgets, cut off by a clip; a canvas in the world behind a hull.</summary>
    [Picture("World", After = 0.6f)]
    private static IReadOnlyList<SceneObject> World()
    {
        // Kept in a variable because the canvas in the world takes its Camera component, and the
        // same object must also be in the returned list.
        var eye = Eye();
        return
        [
            eye,
            new("Sparks")
            {
                At = new(-700, 250, 0),
                Components =
                [
                    new ParticleSystem
                    {
                        Sprite = Resources.Load<Sprite>("Effects/spark"),
                        Rate = 200, Cone = 360, StartSpeed = 300, SpeedSpread = 0.5f, Drag = 1, StartSize = 8, Stretch = 0.1f, StartLifetime = 0.5f,
                        ColorOverLife = new((0, Color.White), (0.4f, Color.Hex("#FFC861")), (1, Color.Hex("#FF460000"))),
                    },
                ],
            },
            new("Runner") { At = new(-300, 250, 0), Components = [new Running(), new Trail { Width = 24, Color = Color.Hex("#6FE6FF"), ColorAlong = new((0, Color.White), (1, Color.Clear)), WidthAlong = Curve.Linear(0, 1, 1, 0) }] },
            new("Behind the hull", Place.Center(500, 200), new Canvas { WorldCamera = eye.Require<Camera>() }, new Image("frames/glass-18"))
            {
                // At z 100 the canvas lies deeper than the hull at z 0, which therefore hides a
                // part of it.
                At = new(-500, -250, 100),
                Children = [new("Text", Place.Fill(20), new Text("A canvas in the world", new TextStyle(44)) { Align = Anchor.TopLeft })],
            },
            Show("hull_standard_3", -500, -280, 1.5f),
            new("Beam") { At = new(-100, -500, 0), Scaled = new(1, 400, 1), Components = [new SpriteRenderer { Sprite = Resources.Load<Sprite>("Effects/beam"), Material = Material.Additive }] },
            new("Canvas", Place.Screen(), new Canvas(1))
            {
                Children =
                [
                    new("Clip", Place.Right(100, 0, 700, 700), new ClipArea(), new Image("frames/glass-24"))
                    {
                        // The clip is 700 wide, so its edges lie 350 from the centre. The ring of
                        // 300 fits inside, while the one of 380 is cut at the sides and remains
                        // only towards the corners. Above comes last so that it lies over the glow
                        // particles.
                        Children =
                        [
                            new("Ring", Place.Center(0, 0, 0, 0), Ring(300, Color.Hex("#6FE6FF"))),
                            new("Wide ring", Place.Center(0, 0, 0, 0), Ring(380, Color.Hex("#FF3B4E"))),
                            new("Glow", Place.Center(0, 0, 0, 0), new ParticleSystem { Sprite = Resources.Load<Sprite>("Effects/glow"), Rate = 20, Radius = 200, StartSize = 90, Color = Color.Hex("#F04682") }),
                            new("Above", Place.Center(240, 120), new Image("frames/primary-18")),
                        ],
                    },
                ],
            },
        ];
    }

    /// <summary>
    /// Builds a ring whose mesh does not know its radius: the vertices hold a direction and an
    /// offset of 0 or 6, and the radius goes to the material as _Radius. Changing the radius
    /// therefore leaves the mesh as it is.
    /// </summary>
    private static MeshRenderer Ring(float radius, Color color)
    {
        const int Pieces = 60;
        // Two neighbours share a direction, since i / 2 divides whole numbers: vertices 0 and 1
        // lie at 0 degrees, 2 and 3 at 6, 118 and 119 at 354.
        var directions = Enumerable.Range(0, Pieces * 2).Select(i => new Vector3(Maths.Direction(i / 2 * 360f / Pieces), 0)).ToArray();
        var material = new Material { Color = color };
        material.SetFloat("_Radius", radius);
        // Even vertices sit at 0 and odd ones 6 units along their direction. Normals carry the
        // directions and must keep the order of Positions. Two triangles join each pair to the
        // next, and the remainder closes the ring: piece 59 takes 118, 119 and then 1 and 0 in
        // place of 121 and 120.
        return new()
        {
            Material = material,
            HasSoftEdges = true,
            Mesh = new()
            {
                Positions = [.. directions.Select((direction, i) => direction * (i % 2 * 6))],
                Normals = directions,
                Triangles = [.. Enumerable.Range(0, Pieces).SelectMany(i => new[] { 0, 1, 3, 0, 3, 2 }.Select(corner => (ushort)((2 * i + corner) % (2 * Pieces))))],
            },
        };
    }

    /// <summary>
    /// Needs a ModelRenderer on the same object. Only Beat changes with time; the other values are
    /// constants, given again because Stroke is replaced as a whole.
    /// </summary>
    private sealed class Swimming : Component
    {
        protected override void OnFrame(float seconds) =>
            Require<ModelRenderer>().Stroke = new(Beat: Clock.Now / 1.4f, Lobes: 0.2f, Tendrils: 0.12f, Light: 1);
    }

    /// <summary>
    /// Circles (-250, 250) at a distance of 150 and 400 degrees a second, so 0.6 seconds take it
    /// 240 degrees round. The position is set outright, so the place World gives to Runner lasts
    /// only until the first frame. The trail on the same object shows this motion.
    /// </summary>
    private sealed class Running : Component
    {
        protected override void OnFrame(float seconds) =>
            Transform.Position = new Vector3(-250, 250, 0) + new Vector3(Maths.Direction(Clock.Now * 400) * 150, 0);
    }
}
