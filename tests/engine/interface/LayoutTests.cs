/*
 * Places widgets and layout groups on a screen of 1920 by 1080, whose y runs upwards, and compares
 * their positions with sums worked out by hand. The tests change sizes, order, parents or text and
 * read positions straight afterwards, without a Tick, so the layout has to be up to date whenever
 * it is read. Expected numbers depend on the pivot: Place.Center puts it in the middle of a
 * widget, Place.TopRight in its upper right corner.
 */
using System.Linq;
using System.Numerics;
using Engine;
using Xunit;

namespace Tests;

public class LayoutTests : InterfaceTest
{
    /// <summary>
    /// Offsets count inwards from the named edge: the upper left case starts at 1080 - 20 - 40 =
    /// 1020. Fill takes left, bottom, right and top, which leaves 1920 - 10 - 30 = 1880 of the
    /// width.
    /// </summary>
    public static readonly TheoryData<string, Rectangle, Rect> Places = new()
    {
        { "upper left", Place.TopLeft(10, 20, 30, 40), new(10, 1020, 30, 40) },
        { "lower right", Place.BottomRight(10, 20, 30, 40), new(1880, 20, 30, 40) },
        { "centre", Place.Center(10, 20, 30, 40), new(955, 540, 30, 40) },
        { "all", Place.Fill(10, 20, 30, 40), new(10, 20, 1880, 1020) },
        { "upper strip", Place.AlongTop(100, 20, 50), new(50, 960, 1820, 100) },
        { "right strip", Place.AlongRight(100), new(1820, 0, 100, 1080) },
    };

    [Theory]
    [MemberData(nameof(Places))]
    public void A_widget_keeps_to_its_corner_or_edge(string _, Rectangle place, Rect expected)
    {
        Add(new("Widget", place));

        var corners = new Vector3[4];
        place.GetWorldCorners(corners);
        // Corner 0 is the lower left and corner 2 the upper right.
        Assert.Equal(new(expected.Min, 0), corners[0]);
        Assert.Equal(new(expected.Max, 0), corners[2]);
    }

    [Fact]
    public void A_widget_follows_its_parents_size_and_can_be_put_anywhere_in_the_world()
    {
        var inner = new SceneObject("Inner", Place.Fill(10));
        var corner = new SceneObject("Corner", Place.TopRight(0, 0, 20, 20));
        var panel = Add(new("Panel", Place.Center(200, 100)) { Children = [inner, corner] });
        Assert.Equal(new(180, 80), inner.Rectangle.Size);

        panel.Rectangle.Width = 400;
        Assert.Equal(380, inner.Rectangle.Width);
        // The panel's right edge is at 960 + 200 and its upper edge at 540 + 50.
        Assert.Equal(new(1160, 590, 0), corner.Transform.Position);

        corner.Transform.Position = new(300, 200, 0);
        // The anchored position is the distance from the parent's corner: 300 - 1160 and 200 -
        // 590.
        Assert.Equal(new(-860, -390), corner.Rectangle.AnchoredPosition);
        panel.Rectangle.X = 5;
        Assert.Equal(new(305, 200, 0), corner.Transform.Position);

        inner.Rectangle.Height = 30;
        Assert.Equal(30, inner.Rectangle.Height);
        // The height of 30 around the centre put the lower edge at 525. Moving the upper right
        // corner onto the panel's leaves 590 - 525 = 65 of height and 400 - 10 = 390 of width.
        inner.Rectangle.OffsetMax = Vector2.Zero;
        Assert.Equal(new(390, 65), inner.Rectangle.Size);
    }

    [Fact]
    public void A_column_closes_up_when_a_widget_is_hidden_moved_grows_or_goes()
    {
        var rows = Enumerable.Range(0, 4).Select(i => new SceneObject($"{i}", Place.Center(100, 10 * (i + 1)))).ToArray();
        Add(new("Column", Place.TopLeft(0, 0, 300, 500), new VerticalLayout(5)) { Children = rows });
        // The heights are 10, 20, 30 and 40 with gaps of 5, so the second top is 1080 - 10 - 5 =
        // 1065.
        Assert.Equal([1080, 1065, 1040, 1005], Tops());

        rows[1].Active = false;
        Assert.Equal([1080, 1065, 1030], Tops());
        rows[1].Active = true;
        // The front is the first place in the column, so the other rows move down by 40 + 5.
        rows[3].MoveToFront();
        Assert.Equal([1035, 1020, 995, 1080], Tops());
        rows[3].Rectangle.Height = 50;
        Assert.Equal([1025, 1010, 985, 1080], Tops());
        rows[3].Destroy();
        rows[0].SetParent(Screen);
        // Row 3 is destroyed and row 0 belongs to the screen now, so just the two rows left in the
        // column are asked for.
        Assert.Equal([1080, 1055], Tops(1, 2));

        // Without arguments it returns the tops of the active rows in the order of the array, not
        // of the column. Half the height is added because the position is the row's centre.
        float[] Tops(params int[] which) =>
            [.. rows.Where((row, i) => row.Active && (which.Length == 0 || which.Contains(i))).Select(row => row.Transform.Position.Y + row.Rectangle.Height / 2)];
    }

    [Fact]
    public void Groups_in_groups_make_room_for_growing_text()
    {
        var label = new Text("A");
        var inner = new SceneObject("Inner", Place.Center(0, 30), new HorizontalLayout { FitsContent = true })
        {
            Children = [new("Label", Place.Center(0, 30), label), new("Icon", Place.Center(30, 30))],
        };
        var next = new SceneObject("Next", Place.Center(10, 10));
        Add(new("Row", Place.TopLeft(0, 0, 900, 30), new HorizontalLayout(4) { FitsContent = true }) { Children = [inner, next] });
        // The sum is the label, the icon of 30, the outer gap of 4 and half of the next widget's
        // 10.
        Assert.Equal(label.PreferredWidth + 30 + 4 + 5, next.Transform.Position.X, 2f);

        // The change has to pass through both groups: the inner one widens, and then the outer one
        // moves its neighbour.
        label.Value = "A longer label";
        Assert.Equal(label.PreferredWidth + 30 + 4 + 5, next.Transform.Position.X, 2f);
    }

    [Fact]
    public void A_column_gives_wrapping_text_its_width_and_as_much_height_as_it_takes()
    {
        var text = new Text("Only a word that is wider than the line breaks inside", new TextStyle(20)) { Wraps = true };
        var below = new SceneObject("Below", Place.Center(10, 10));
        var column = Add(new("Column", Place.TopLeft(0, 0, 1000, 300), new VerticalLayout { FitsContent = true, Stretches = true })
        {
            Children = [new("Text", Place.Center(10, 10), text), below],
        });
        Assert.Equal(1080 - 25 - 5, below.Transform.Position.Y);

        // One unit less than the text needs forces a second line of 25, which pushes the widget
        // below down.
        column.Rectangle.Width = text.PreferredWidth - 1;
        Assert.Equal(1080 - 50 - 5, below.Transform.Position.Y);
    }

    [Fact]
    public void A_grid_fills_its_rows_from_the_upper_left()
    {
        var cells = Enumerable.Range(0, 5).Select(i => new SceneObject($"{i}", Place.Center(1, 1))).ToArray();
        // Three cells and two gaps fill the width exactly, 3 * 30 + 2 * 10 = 110, so the fourth
        // cell starts a row 20 + 10 lower.
        Add(new("Grid", Place.BottomLeft(0, 0, 110, 100), new GridLayout(new(30, 20), new(10, 10))) { Children = cells });

        Assert.Equal(
            [new(15, 90), new(55, 90), new(95, 90), new(15, 60), new(55, 60)],
            cells.Select(cell => new Vector2(cell.Transform.Position.X, cell.Transform.Position.Y)));
    }
}
