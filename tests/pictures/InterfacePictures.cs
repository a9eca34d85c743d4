/*
 * Lays out the interface widgets in fixed states, without a game behind them. Buttons, Images and
 * Texts hand their widgets to Screen, which adds the canvas and the ground; the first two group
 * them by Row, and Texts places its boxes itself. Small factories such as Button, Switch and Label
 * build the widgets from the shared styles and looks at the top. States such as hovered or
 * disabled are not set while building: Act holds the callback and runs it on the first frame.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;

namespace Tests.Pictures;

/// <summary>Every kind of widget in its states.</summary>
internal static class InterfacePictures
{
    /// <summary>
    /// Static fields are set from top to bottom, so each must stay below those it uses: Bold needs
    /// Holo, and Glass needs Line, Bold, Holo and Ink.
    /// </summary>
    private static readonly Color Holo = Color.Hex("#6FE6FF");
    private static readonly Color Ink = Color.Hex("#04131F");
    private static readonly TextStyle Heading = new(32) { IsBold = true, Spacing = 3 };
    private static readonly TextStyle Body = new(24) { Spacing = 0.3f };

    private static readonly Overlay Line = new("frames/line-12", Color.Hex("#8FDCF0"));
    private static readonly Overlay Bold = new("frames/bold-12", Holo);

    /// <summary>
    /// One object serves all the buttons here. The with expressions make copies, so the fainter
    /// lines of Normal and Disabled leave Line as it is for Hovered and Switch.
    /// </summary>
    private static readonly Looks Glass = new()
    {
        Normal = new() { Overlays = [Line with { Color = Line.Color.WithAlpha(0.5f) }] },
        Hovered = new() { Overlays = [Line, new("frames/corners-12", Holo, 4)] },
        Pressed = new() { Sprite = "frames/pressed-12", Overlays = [], ContentTint = Ink, Inset = 1.5f },
        Selected = new() { Sprite = "frames/selected-12", Overlays = [Bold, new("frames/halo-12", Holo, 6)] },
        Disabled = new() { Tint = new(1, 1, 1, 0.5f), Overlays = [Line with { Color = Line.Color.WithAlpha(0.3f) }], ContentTint = Color.Hex("#566B7D") },
    };

    /// <summary>
    /// Rows are 120 apart and buttons 80 high, which leaves 40 between them. Pressed buttons are
    /// hovered first, as they would be under a real pointer.
    /// </summary>
    [Picture("Widgets/Buttons", After = 0.2f)]
    private static IReadOnlyList<SceneObject> Buttons() => Screen(
        Row(60, "Normal", Button("HOME"), Button("강화")),
        Row(180, "Hover", Button("HOME", Hover), Button("강화", Hover)),
        Row(300, "Pressed", Button("HOME", Hover, Press), Button("강화", Hover, Press)),
        Row(420, "Selected", Button("HOME", button => button.IsSelected = true), Button("강화", button => button.IsSelected = true)),
        Row(540, "Disabled", Button("HOME", button => button.IsInteractable = false), Button("강화", button => button.IsInteractable = false)),
        Row(660, "Off, on, locked", Switch(false), Switch(true), Switch(true, toggle => toggle.IsInteractable = false)));

    /// <summary>
    /// The clipped row needs content that reaches out of its clip: Large has the clip's own size of
    /// 200 by 100 but stands 60 and 40 off the centre, so it is cut on two sides.
    /// </summary>
    [Picture("Widgets/Images")]
    private static IReadOnlyList<SceneObject> Images() => Screen(
        Row(40, "Simple, sliced", Image(200, 100, ImageMode.Simple), Image(200, 100, ImageMode.Sliced), Image(20, 12, ImageMode.Sliced)),
        Row(180, "Filled", Image(200, 100, ImageMode.FillRight, 0.7f), Image(200, 100, ImageMode.FillUp, 0.7f),
            Image(100, 100, ImageMode.FillClockwise, 0.7f), Image(100, 100, ImageMode.FillCounterClockwise, 0.3f)),
        Row(320, "Tiled, flat, icon, turned",
            new("Tiles", Place.Center(200, 100), new RawImage(Resources.Load<Sprite>("frames/scan")!.Texture) { IsTiled = true }),
            new("Flat", Place.Center(100, 100), new Image(Holo)),
            new("Icon", Place.Center(96, 96), new Image("icons/mission")),
            new("Turned", Place.Center(100, 100), new Image("frames/fill-12")) { Turned = new(0, 0, 20) }),
        Row(460, "Gradient, faded group",
            new("Gradient", Place.Center(200, 100), new Image("frames/fill-12"), new Sunset()),
            new("Letters", Place.Center(200, 100), new Text("ALERT", Heading), new Sunset()),
            new("Group", Place.Center(200, 100), new Image("frames/fill-12"), new Group { Alpha = 0.4f }) { Children = [Label("FADED")] }),
        Row(600, "Clipped", new SceneObject("Clip", Place.Center(200, 100), new ClipArea())
        {
            Children = [new("Large", Place.Center(60, 40, 200, 100), new Image("frames/fill-12") { Color = Holo }), Label("A line that is cut off")],
        }));

    /// <summary>
    /// Three alignments give three columns at x 48, 658 and 1268; boxes 590 wide leave 20 between
    /// them. Each column has an English box at y 40 and a Korean one at 300, and the height of 240
    /// again leaves 20.
    /// </summary>
    [Picture("Widgets/Texts")]
    private static IReadOnlyList<SceneObject> Texts() => Screen(
    [
        .. new[] { Anchor.TopLeft, Anchor.Center, Anchor.BottomRight }.SelectMany((align, i) => new[]
        {
            Box(48 + i * 610, 40, "Only a word that is wider than the line breaks inside. <color=aqua>Core energy</color> and <color=#FFC861>rewards</color> have colours.", align),
            Box(48 + i * 610, 300, "함선의 선체를 강화하면 <color=#7DFFB0>내구도</color>가 증가합니다. Nautilus 함선은 속도가 빠릅니다.", align),
        }),
        new("Title", Place.TopLeft(48, 560, 900, 80), new Text("STAGE 12 전투 시작", new TextStyle(52) { IsBold = true, Spacing = 6 }) { Align = Anchor.Left }),
        new("Outline", Place.TopLeft(960, 560, 900, 80), new Text("1,284 경고 WARNING", new TextStyle(48) { IsBold = true, Spacing = 1 }) { OutlineWidth = 3, OutlineColor = Color.Hex("#FF3B4E") }),
        new("Caption", Place.TopLeft(48, 680, 900, 40), new Text("Caption 20: Éclair à l'aube, Größe, mañana", 20) { Align = Anchor.Left, Color = Color.Hex("#9FB8C8") }),
    ]);

    /// <summary>
    /// The ground fills the canvas and must stay first, or it would cover the widgets.
    /// </summary>
    private static SceneObject[] Screen(params SceneObject[] widgets) =>
    [
        new("Screen", Place.Screen(), new Canvas())
        {
            Children = [new("Ground", Place.Fill(), new Image(Color.Hex("#0B1A2B"))), .. widgets],
        },
    ];

    /// <summary>
    /// The name takes a fixed width of 360, so with the spacing of 24 the first widget starts at
    /// the same place in each row, however long the name is.
    /// </summary>
    private static SceneObject Row(float y, string name, params SceneObject[] widgets) =>
        new("Row", Place.AlongTop(100, y, 48), new HorizontalLayout(24) { Align = Anchor.Left })
        {
            Children = [new("Name", Place.Center(360, 40), new Text(name, Body) { Align = Anchor.Left }), .. widgets],
        };

    /// <summary>
    /// The fill is a share, with 1 for the whole picture; only the rows with a Fill mode pass
    /// another value.
    /// </summary>
    private static SceneObject Image(float width, float height, ImageMode mode, float fill = 1) =>
        new("Image", Place.Center(width, height), new Image("frames/window") { Mode = mode, Fill = fill });

    private static SceneObject Box(float x, float y, string text, Vector2 align) =>
        new("Box", Place.TopLeft(x, y, 590, 240), new Image("frames/glass-18"))
        {
            Children = [new("Text", Place.Fill(24), new Text(text, Body) { Align = align, Wraps = true })],
        };

    private static SceneObject Label(string text) => new("Label", Place.Fill(), new Text(text, Heading));

    /// <summary>
    /// The acts run in the order given, so Hover has to stand before Press. With none, the button
    /// keeps its normal look.
    /// </summary>
    private static SceneObject Button(string text, params Action<Button>[] acts)
    {
        // Held in a variable so that the acts reach the very button that goes into the object.
        var button = new Button { Looks = Glass };
        return new("Button", Place.Center(240, 80), new Image("frames/button-12"), button, new Act(() => Array.ForEach(acts, act => act(button))))
        {
            Children = [Label(text)],
        };
    }

    private static SceneObject Switch(bool isOn, Action<Toggle>? act = null)
    {
        // The two marks go both to the toggle and into Children. They must be the same objects, or
        // the toggle would show and hide marks that are not on the screen.
        var on = new SceneObject("On", Place.Right(8, 0, 40, 40), new Image("frames/fill-12") { Color = Holo });
        var off = new SceneObject("Off", Place.Left(8, 0, 40, 40), new Image("frames/fill-12"));
        var toggle = new Toggle(isOn) { ShownWhenOn = on, ShownWhenOff = off };
        return new("Switch", Place.Center(120, 56), new Image("frames/glass-12", Line), toggle, new Act(() => act?.Invoke(toggle))) { Children = [on, off] };
    }

    /// <summary>
    /// The cast reaches the handler even if Button implements it only for the interface. The event
    /// is blank, so no pointer position is given.
    /// </summary>
    private static void Hover(Button button) => ((IPointerHover)button).OnPointerEnter(new());

    private static void Press(Button button) => ((IPointerPress)button).OnPointerDown(new());

    /// <summary>Does something to a widget once it lives.</summary>
    private sealed class Act(Action act) : Component
    {
        /// <summary>
        /// By the first frame the widget belongs to a running scene, so the act changes it as it
        /// would be changed in play.
        /// </summary>
        protected override void OnFirstFrame() => act();
    }

    /// <summary>
    /// Recolours the vertices of the widget beside it, an image or a text alike. Only corners get a
    /// colour, and the surface between them blends from one to the other.
    /// </summary>
    private sealed class Sunset : MeshEffect
    {
        public override void ModifyMesh(Span<Vertex> vertices)
        {
            // LINQ does not work on a span, so Max reads a copy. It needs at least one vertex, as
            // it throws on an empty sequence.
            var top = vertices.ToArray().Max(vertex => vertex.Position.Y);
            // The ref makes the colours land in the span itself. With a top of 50, vertices from
            // 42 upwards turn yellow and the others red, so corners slightly below the highest
            // still count as the upper edge.
            foreach (ref var vertex in vertices)
                vertex.Color = vertex.Position.Y >= top - 8 ? Color.Hex("#FFC861") : Color.Hex("#FF3B4E");
        }
    }
}
