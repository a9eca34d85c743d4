/*
 * Builds the widget trees for value rows, lines and gauges and ties each to the component that
 * drives it. A builder first makes the parts, then hands them to a component such as
 * TurretAttribute or AttributeGauge, and then lists them as children, so a new part usually has to
 * be entered in both places. Texts start empty. UpgradePanel holds no finished rows: it gives its
 * window two empty lists and the templates for them, while TurretRow and BattleLine return single
 * pieces.
 */
using Engine;
using Halvern.Battle.UI;
using Halvern.LobbyNew;

namespace Halvern.Templates;

/// <summary>The rows, lines and gauges that tell the values of ships, turrets and skills.</summary>
internal static class Attributes
{
    /// <summary>
    /// Shared by turret rows, both kinds of line, and the name and value texts; upgrade rows are
    /// only 32 high but carry texts of this height.
    /// </summary>
    private const float RowHeight = 35;
    /// <summary>
    /// Only the default of List; UpgradePanel passes its own gaps of 2 and 0.
    /// </summary>
    private const float RowGap = 3;

    private static readonly TextStyle Value = new(26) { IsBold = true, Spacing = 0.5f };

    /// <summary>Stacks rows or lines from its upper edge down.</summary>
    public static SceneObject List(string name, Rectangle place, float gap = RowGap) => new(name, place, new VerticalLayout(gap) { Stretches = true });

    /// <summary>The rows of an upgrade menu with the lines below them. It grows from its place down to a height of 448.</summary>
    public static SceneObject UpgradePanel(Rectangle place)
    {
        var (rows, lines) = (List("Rows", Place.AlongTop(0), gap: 2), List("Lines", Place.AlongTop(0), gap: 0));
        // Template.Of takes the builder methods themselves, which is why UpgradeRow and LobbyLine
        // have no parameters.
        var window = new UpgradeAttributeWindow
        {
            _attributeGroup = rows.Require<VerticalLayout>(),
            _attributeTemplate = Template.Of(UpgradeRow),
            _additionalAttributeGroup = lines.Require<VerticalLayout>(),
            _additionalAttributeTemplate = Template.Of(LobbyLine),
        };
        return new("Attributes", place, window, new VerticalLayout(6) { Stretches = true, FitsContent = true }) { Children = [rows, lines] };
    }

    /// <summary>A row of the turret window.</summary>
    public static SceneObject TurretRow()
    {
        var (name, value) = (NameText(), ValueText());
        // Both images start without a sprite; TurretAttribute gets them together with the plain
        // and the highlighted sprite.
        var (left, right) = (new Image(), new Image());
        var background = new SceneObject("Background", Place.Fill())
        {
            Children =
            [
                new("Left", Half(from: 0), left),
                new("Right", Half(from: 0.5f), right),
                new("Mark", Place.AlongLeft(4), new Image(Palette.Holo.WithAlpha(0.6f))),
            ],
        };
        // The row ignores the time scale, so that it also runs while the battle is paused. Its
        // width is 0 because the layout of a List stretches it.
        return new("Row", Place.Center(0, RowHeight), new LayoutElement(height: RowHeight), new TurretAttribute
        {
            _ignoreTimeScale = true,
            _backgroundSprite = GameResources.Require<Sprite>("frames/row"),
            _highlightedBackgroundSprite = GameResources.Require<Sprite>("frames/row-light"),
            _background = background.Rectangle,
            _leftBackground = left,
            _rightBackground = right,
            _name = name.Require<Text>(),
            _value = value.Require<Text>(),
        })
        {
            Children = [background, name, value],
        };
    }

    /// <summary>A line of the turret window.</summary>
    public static SceneObject BattleLine() => Line(ignoresPause: true);

    /// <summary>A bar between two boxes, for a title and a value; it is 40 high.</summary>
    public static SceneObject Gauge(Rectangle place)
    {
        // Each side box is 98 wide with a gap of 8, hence 106. The place needs a fixed width, as
        // SizeDelta is no width under stretched anchors, and more than 300 of it, or nothing is
        // left for the track. A place of 600 leaves 388 for the outline and 300 for the track.
        var width = place.SizeDelta.X - 2 * 106;
        var (titleBox, valueBox) = (Box(Place.Left(0, 0, 98, 40)), Box(Place.Right(0, 0, 98, 40)));
        var title = Texts.Of("", Place.Center(98, 40), TextStyles.Label with { Size = 20, Spacing = 1 }, Palette.Quiet);
        var value = Texts.Of("", Place.Center(98, 40), Value, Palette.Text);
        var outline = new Image("frames/line-8") { Color = Palette.Line };
        var track = new Image(Palette.Panel);
        // The bar fills the whole track and shows its value by the fill of the image, not by its
        // size.
        var bar = new Image(Palette.Holo) { Mode = ImageMode.FillRight };
        // For an outline of 388, the track ends at 122 from the middle and this text spans 124 to
        // 188, inside the edge at 194. The star below has the same centre, so the two overlap if
        // both are shown.
        var percent = Texts.Of("", Place.Center(width / 2 - 38, 0, 64, 40), TextStyles.Label, Palette.Holo);
        var max = Icons.Of("star", Place.Center(width / 2 - 38, 0, 28, 28), Palette.Reward);
        return new("Gauge", place, new AttributeGauge
        {
            _titleBackground = titleBox.Require<Image>(),
            _title = title.Require<Text>(),
            _gaugeBackground = track,
            _gauge = bar,
            _percent = percent.Require<Text>(),
            _max = max.Require<Image>(),
            _outline = outline,
            _valueBackground = valueBox.Require<Image>(),
            _value = value.Require<Text>(),
        })
        {
            Children =
            [
                titleBox,
                new("Title", Place.Left(0, 0, 98, 40)) { Children = [title] },
                new("Outline", Place.Center(width, 40), outline),
                new("Track", Place.Center(-28, 0, width - 88, 12), track) { Children = [new("Bar", Place.Fill(), bar)] },
                percent,
                max,
                valueBox,
                new("Value", Place.Right(0, 0, 98, 40)) { Children = [value] },
            ],
        };
    }

    private static SceneObject UpgradeRow()
    {
        var (name, value) = (NameText(), ValueText());
        var arrow = Icons.Of("right", Place.Right(170, 0, 18, 18), Palette.Off);
        // Handed over as a whole object, so that its sprite and its bright mark come and go
        // together.
        var highlight = new SceneObject("Highlight", Place.Fill(), new Image("frames/row-light")) { Children = [Mark(Palette.Holo)] };
        return new("Row", Place.Center(0, 32), new Image("frames/row"), new UpgradeAttribute
        {
            _name = name.Require<Text>(),
            _arrow = arrow.Require<Image>(),
            _value = value.Require<Text>(),
            _highlight = highlight,
            _highlightedColor = Palette.Holo,
        })
        {
            // Later children lie above earlier ones: the highlight covers the dim mark but not the
            // texts and the arrow.
            Children = [Mark(Palette.Holo.WithAlpha(0.35f)), highlight, name, arrow, value],
        };
    }

    private static SceneObject Mark(Color color) => new("Mark", Place.AlongLeft(3), new Image(color));

    /// <summary>
    /// Gives Template.Of a method without parameters; this line follows the time scale, unlike
    /// BattleLine.
    /// </summary>
    private static SceneObject LobbyLine() => Line(ignoresPause: false);

    private static SceneObject Line(bool ignoresPause)
    {
        var icon = Icons.Of("skill", Place.Left(4, 0, 30, 30), Color.Hex("#C9A56A"));
        // The icon ends at 34 from the left, so the text starts 12 after it.
        var text = Texts.Of("", Place.Fill(46, 0, 0, 0), TextStyles.Body, Palette.RewardText);
        text.Require<Text>().Align = Anchor.Left;
        // The same style at its own size, then at 22 and 20, for texts too long for the line.
        text.Add(new FittingText(TextStyles.Body, TextStyles.Body with { Size = 22 }, TextStyles.Body with { Size = 20 }));
        return new("Line", Place.Center(0, RowHeight), new AdditionalAttribute
        {
            _ignoreTimeScale = ignoresPause,
            _icon = icon.Require<Image>(),
            _text = text.Require<Text>(),
        })
        {
            Children = [icon, text],
        };
    }

    /// <summary>
    /// The name ends 342 from the left and the value begins 216 from the right, so their boxes
    /// overlap in rows narrower than 558.
    /// </summary>
    private static SceneObject NameText() => Texts.Of("", Place.Left(22, 0, 320, RowHeight), TextStyles.Body, Palette.Quiet);

    private static SceneObject ValueText() => Texts.Of("", Place.Right(16, 0, 200, RowHeight), Value, Palette.Text);

    private static SceneObject Box(Rectangle place) => new("Box", place, new Image("frames/glass-12"));

    /// <summary>
    /// Anchors make the half follow the width of the row: 0 gives the span 0 to 0.5, and 0.5 gives
    /// 0.5 to 1.
    /// </summary>
    private static Rectangle Half(float from) => new() { AnchorMin = new(from, 0), AnchorMax = new(from + 0.5f, 1) };
}
