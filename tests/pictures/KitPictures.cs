/*
 * Builds one screen from the factories in Texts, Buttons, Frames and Icons, so that a change to
 * their looks shows in a single picture. States makes a column of the same five buttons and brings
 * them into one state through a callback. Colors reads the palette by reflection and adds a named
 * swatch for each field. Places are fixed numbers, so a new widget needs a free spot of its own.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Halvern;
using Halvern.Templates;

namespace Tests.Pictures;

internal static class KitPictures
{
    /// <summary>Every widget in all its states, beside the colours and type sizes.</summary>
    [Picture("Kit")]
    private static IReadOnlyList<SceneObject> Kit() =>
    [
        new("Kit", Place.Screen(), new Canvas())
        {
            // The picture of space fills the screen and must stay first, or it would cover the
            // widgets.
            Children =
            [
                new("Space", Place.Fill(), new Image("Space/Lobby")),
                Texts.Title("Interface kit", Place.TopLeft(48, 32, 560, 66)),
                Texts.Heading("Heading 32", Place.TopLeft(860, 44, 260, 40)),
                Texts.Body("Body text 24", Place.TopLeft(1150, 48, 160, 32)),
                Caption("Caption 20", Place.TopLeft(1330, 54, 140, 25)),
                Texts.Of("1,284", Place.TopRight(290, 32, 160, 60), TextStyles.HugeNumber, Palette.Text),
                Texts.Number("+35", Place.TopRight(48, 48, 160, 35)),
                .. States(0, "Normal", _ => { }),
                .. States(1, "Hovered", Hover),
                .. States(2, "Pressed", Press),
                .. States(3, "Selected", button => button.Require<Button>().IsSelected = true),
                .. States(4, "Disabled", button => button.Require<Button>().IsInteractable = false),
                Frames.Glass(Place.TopLeft(48, 560, 280, 180), 18, Texts.Heading("Glass", Place.TopLeft(24, 20, 200, 40))),
                Frames.Window(Place.TopLeft(360, 560, 330, 180), Texts.Heading("Window", Place.TopLeft(32, 24, 200, 40))),
                Frames.Window(Frames.Light.Stone, Place.TopLeft(722, 560, 180, 180), Icons.Of("stone", Place.Center(56, 56), Palette.Stone)),
                Frames.Window(Frames.Light.Reward, Place.TopLeft(934, 560, 180, 180), Icons.Of("trophy", Place.Center(56, 56), Palette.Reward)),
                Frames.Window(Frames.Light.Voice, Place.TopLeft(1146, 560, 180, 180), Icons.Of("sound", Place.Center(56, 56), Palette.Voice)),
                Frames.Well(Place.TopLeft(1358, 560, 180, 180), 18, Icons.Sign("check", Place.Center(64, 64))),
                Frames.Tag("Ready", Place.TopLeft(1570, 560, 120, 32), Palette.Holo),
                Frames.Rule(Place.TopLeft(1570, 620, 300, 3), Palette.Reward),
                .. Colors(),
            ],
        },
    ];

    /// <summary>
    /// The callback gets the whole object, since Hover and Press look for pointer interfaces on it.
    /// It runs while the screen is being built, before the button is in the canvas, so it cannot
    /// count on a frame having passed.
    /// </summary>
    private static IEnumerable<SceneObject> States(int column, string name, Action<SceneObject> change)
    {
        // Columns are 305 apart: column 4 starts at 48 + 4 * 305 = 1268, and its buttons, 240
        // wide, end at 1508.
        var x = 48 + column * 305;
        SceneObject[] buttons =
        [
            Buttons.Primary("Start", Place.TopLeft(x, 160, 240, 56)),
            Buttons.Glass("Home", Place.TopLeft(x, 240, 240, 56), icon: "home"),
            Buttons.Reward("x2", Place.TopLeft(x, 320, 112, 56)),
            Buttons.Icon("options", Place.TopLeft(x, 400, 56, 56)),
            Buttons.Glass("Tall", Place.TopLeft(x + 72, 400, 168, 100)),
        ];
        foreach (var button in buttons)
            change(button);
        // The caption joins after the loop, because it is a text and has no button for the
        // callback to find.
        return buttons.Prepend(Caption(name, Place.TopLeft(x, 124, 240, 25)));
    }

    private static SceneObject Caption(string value, Rectangle place) => Texts.Of(value, place, TextStyles.Caption, Palette.Quiet);

    private static void Hover(SceneObject button) => button.Require<IPointerHover>().OnPointerEnter(new());

    /// <summary>
    /// A pointer enters a button before it presses it, so the hover comes first.
    /// </summary>
    private static void Press(SceneObject button)
    {
        Hover(button);
        button.Require<IPointerPress>().OnPointerDown(new());
    }

    private static IEnumerable<SceneObject> Colors()
    {
        // GetFields gives the public fields, and GetValue(null) can read only static ones. Each
        // public field of Palette must therefore be static and hold a Color, or the read or the
        // cast fails. A new colour shows up here by itself.
        var colors = typeof(Palette).GetFields();
        for (var i = 0; i < colors.Length; i++)
        {
            // Fourteen swatches make a row: index 15 gives column 1 and row 1, so x 179 and y 920.
            // A third row would start at y 1040.
            var (column, row) = (i % 14, i / 14);
            yield return new(colors[i].Name, Place.TopLeft(48 + column * 131, 800 + row * 120, 119, 48), new Image("frames/fill-12") { Color = (Color)colors[i].GetValue(null)! });
            yield return Caption(colors[i].Name, Place.TopLeft(50 + column * 131, 852 + row * 120, 119, 25));
        }
    }
}
