using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;

namespace Tests.Pictures;

internal static class EnginePictures
{
    private static SceneObject Eye(float halfHeight = 540) => new("Camera")
    {
        Tag = Camera.MainTag,
        At = new(0, 0, -1000),
        Components = [new Camera { Background = Color.Hex("#0B1A2B"), HalfHeight = halfHeight }],
    };

    private static SceneObject Show(string model, float x, float y, float scale = 1) => new(model)
    {
        At = new(x, y, 0),
        Scaled = new(scale),
        Components = [new ModelRenderer { Model = Resources.Load<Model>("Models/" + model) }],
    };

    [Picture("Demonstration", After = 0.5f)]
    private static IReadOnlyList<SceneObject> Demonstration()
    {
        Scenes.Load("Demonstration");
        return [];
    }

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

    [Picture("Text")]
    private static IReadOnlyList<SceneObject> Text() =>
    [
        new("Canvas", Place.Screen(), new Canvas())
        {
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

    [Picture("Effects")]
    private static IReadOnlyList<SceneObject> Effect()
    {
        var glitch = Effects.Glitch();
        foreach (var (name, value) in new[] { ("_Scale", 0.25f), ("_UVOffsetX", 0.4f), ("_ColorOffset", 0.02f), ("_Intensity", 0.1f) })
            glitch.SetFloat(name, value);
        var lines = Effects.ScanLines();
        var gray = Effects.Gray();
        foreach (var (name, value) in new[] { ("_ScanLineStrength", 0.5f), ("_ScanLineTileAmount", 60), ("_OuterBlurIntensity", 18), ("_VignetteIntensity", 0.6f) })
        {
            lines.SetFloat(name, value);
            gray.SetFloat(name, value);
        }

        return
        [
            new("Canvas", Place.Screen(), new Canvas())
            {
                Children = [.. new[] { Material.Default, Effects.ScanLines(), Effects.Glitch(), glitch, lines, gray }.Select((material, i) => new SceneObject(
                    "Picture", Place.TopLeft(40 + i % 3 * 620, 40 + i / 3 * 500, 600, 480),
                    new Image { Sprite = Resources.Load<Sprite>("Space/Lobby"), Material = material }))],
            },
        ];
    }
}
