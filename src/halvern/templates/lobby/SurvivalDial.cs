/*
 * Builds the dial of the survival menu and keeps the parts that change later as public fields, so
 * the menu can turn, fade or fill them without searching the tree. Parts that need no other part
 * are made by the field initializers, which run first; the constructor then makes the two that do
 * and hangs everything under Root. The rings share one centre and are kept apart by their radii,
 * from 280 for circle 3 to 416 for the arrows.
 */
using Engine;
using static Halvern.StringTable;

namespace Halvern.Templates;

/// <summary>The dial of the survival menu: the start button, and the rings around it from the inside out.</summary>
internal sealed class SurvivalDial
{
    private static readonly TextStyle Action = new(40) { IsBold = true, IsCapitals = true, Spacing = 3 };

    /// <summary>
    /// The pressed inset of 8 shrinks the button from 278 to 262, the size of the plate beneath it.
    /// </summary>
    private static readonly Looks Hexagon = new()
    {
        Normal = new() { Tint = Palette.Holo.WithAlpha(0.3f), ContentTint = Palette.Ink },
        Hovered = new() { ContentTint = Palette.Ink },
        Pressed = new() { ContentTint = Palette.Ink, Inset = 8 },
        Disabled = new() { Tint = Palette.Line.WithAlpha(0.3f), ContentTint = Palette.Quiet },
    };

    public readonly SceneObject Root;
    public readonly Text Cost = new("", TextStyles.LargeNumber);
    /// <summary>
    /// Set in the constructor, because an initializer cannot use another field of the same object,
    /// and this needs Cost. Circle1 needs this one in turn, so their order there is fixed.
    /// </summary>
    public readonly SceneObject Start;
    public readonly Image Enter = new("frames/hexagon");
    public readonly Image Glow = new("Survival/glow");
    public readonly Image Pointers = new("Survival/pointers");
    public readonly Image Ruler1 = new("Survival/ruler1"), Ruler2 = new("Survival/ruler2");
    public readonly SceneObject Circle1;
    public readonly SceneObject Circle2 = Layer("Circle 2", Picture(new("Survival/circle2")), Picture(new("Survival/dots")));
    public readonly SceneObject Circle3 = Rings.Outline("Circle 3", Palette.Holo.WithAlpha(0.9f), width: 1.5f, radius: 280);
    /// <summary>
    /// Has the radius of circle 3 but is 5 wide instead of 1.5, so it reads as a thick piece of
    /// that line.
    /// </summary>
    public readonly SceneObject Circle3Guide = Rings.Arc("Guide", Palette.Holo, radius: 280, width: 5, degrees: 74, from: 96);
    /// <summary>
    /// Almost a full turn: the missing 0.3 degrees leave a gap of about 1.8 at a radius of 346. The
    /// left and right bands have the same radius and width and so lie on this one, told apart by
    /// their alpha.
    /// </summary>
    public readonly SceneObject Circle4 = Band(alpha: 0.13f, degrees: -359.7f, from: 90);
    public readonly SceneObject LeftBand1 = Band(alpha: 0.5f, degrees: 62, from: 200);
    public readonly SceneObject LeftBand2 = Band(alpha: 0.28f, degrees: 26, from: 150);
    /// <summary>
    /// The rims lie 10 inside and 10 outside the radius of the band. They are its children, so they
    /// follow when it turns.
    /// </summary>
    public readonly SceneObject RightBand = Band(alpha: 0.34f, degrees: -88, from: 24, Rim(radius: 336), Rim(radius: 356));
    public readonly SceneObject Ruler3 = OuterRuler();
    /// <summary>
    /// Spans 34 degrees, and the holder in the constructor is turned by 17, half of that, against
    /// it. The guide's own turn thus stays 0 when it lies centred. The right guide mirrors this
    /// with both signs changed; a new span needs a new turn in the holder.
    /// </summary>
    public readonly SceneObject LeftGuide = Rings.Arc("Guide", Palette.Holo, radius: 404, width: 4, degrees: 34);
    public readonly SceneObject RightGuide = Rings.Arc("Guide", Palette.Holo, radius: 404, width: 4, degrees: -34);
    /// <summary>
    /// The two angles add up to 180. Less 90 they become 56 and -56, so the arrows mirror each
    /// other.
    /// </summary>
    public readonly SceneObject GuideArrows = Layer("Guide arrows", GuideArrow(degrees: 146), GuideArrow(degrees: 34));

    public SurvivalDial()
    {
        Start = StartButton(Cost);
        Circle1 = Layer("Circle 1",
            Picture(new("Survival/circle1")),
            Picture(Pointers),
            new("Plate", Place.Center(262, 262), new Image("frames/hexagon") { Color = Palette.Panel }),
            new("Enter", Place.Center(262, 262), Enter),
            Start);
        Root = new("Dial", Place.Center(0, -12, 0, 0))
        {
            Children =
            [
                Picture(Glow),
                Picture(Ruler1),
                Picture(Ruler2),
                Frames.ShownWith(Ruler2, Picture(new("Survival/dial"))),
                Circle2,
                Circle3,
                Circle3Guide,
                Circle4,
                LeftBand1,
                LeftBand2,
                RightBand,
                Ruler3,
                // The menu turns each by its middle.
                new("Left") { Turned = new(0, 0, -17), Children = [LeftGuide] },
                new("Right") { Turned = new(0, 0, 17), Children = [RightGuide] },
                GuideArrows,
                Circle1,
            ],
        };
    }

    private static SceneObject StartButton(Text cost)
    {
        // Made before the object that carries it, since the points icon among the children needs
        // it as well.
        var button = new Button { Looks = Hexagon };
        return new("Start", Place.Center(278, 278), new Image("frames/hexagon-line"), button, new EnterKey())
        {
            Children =
            [
                Icons.Of("survival", Place.Center(0, 58, 46, 46), Color.White),
                new("Label", Place.Center(0, -4, 196, 48), new Text(GetText("SurvivalMenu_Start"), Action), new ShrinksToFit()),
                new("Price", Place.Center(0, -58, 160, 40), new HorizontalLayout(4) { Align = Anchor.Center, FitsContent = true })
                {
                    Children = [MenuParts.PointsIcon(size: 34, button), new("Cost", Place.Center(0, 0), cost)],
                },
            ],
        };
    }

    private static SceneObject Layer(string name, params SceneObject[] parts) => new(name, Place.Fill()) { Children = parts };

    /// <summary>At its own size, in the middle.</summary>
    private static SceneObject Picture(Image image) => new("Picture", Place.Center(image.Sprite!.Size.X, image.Sprite.Size.Y), image);

    private static SceneObject Band(float alpha, float degrees, float from, params SceneObject[] comingAlong) =>
        Holding(Rings.Arc("Band", Palette.Holo.WithAlpha(alpha), radius: 346, width: 16, degrees, from), comingAlong);

    private static SceneObject Rim(float radius) => Rings.Outline("Rim", Palette.Holo.WithAlpha(0.5f), width: 1, radius);

    /// <summary>
    /// Around the full circle the 180 ticks are 2 degrees apart and the 36 long ones 10 degrees, so
    /// every fifth tick is lengthened inwards. All hang on the first ruler and turn as one.
    /// </summary>
    private static SceneObject OuterRuler() => Holding(
        Rings.Ruler("Ruler 3", Palette.Holo.WithAlpha(0.55f), count: 180, radius: 388, length: 8, width: 1.2f),
        Rings.Ruler("Long ticks", Palette.Holo.WithAlpha(0.55f), count: 36, radius: 381, length: 6, width: 1.2f),
        Rim(radius: 392));

    private static SceneObject Holding(SceneObject ring, params SceneObject[] parts)
    {
        // Each part keeps its local place and counts it from the ring. With no parts, as for the
        // left bands, the ring comes back as it was.
        foreach (var part in parts)
            part.SetParent(ring, keepWorld: false);
        return ring;
    }

    private static SceneObject GuideArrow(float degrees)
    {
        // Place and turn use the same angle, so an arrow keeps its bearing to the centre wherever
        // it is put on the circle.
        var at = Maths.Direction(degrees - 90) * 416;
        return new("Arrow", Place.Center(at.X, at.Y, 16, 14), new Image("frames/pointer") { Color = Palette.Holo }) { Turned = new(0, 0, degrees - 90) };
    }
}
