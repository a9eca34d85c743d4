/*
 * Checks helper methods for vectors, transforms, scene objects, splines, debug drawing, colours,
 * widgets and curves. Most tests build a small scene or a plain value, change one part through a
 * helper and compare the whole, so that a change to a neighbouring part shows as well. The drawing
 * tests switch DebugDraw on and read back the lines it recorded.
 */
using System;
using System.IO;
using System.Numerics;
using Engine;
using Tarn;
using Tarn.Spline;
using Tarn.Spline.Path;
using Xunit;

namespace Tests;

public sealed class HelperTests : EngineTest
{
    [Fact]
    public void Vectors_are_put_together_by_their_letters()
    {
        // In the method names a letter keeps that component and an underscore takes the next
        // argument, so Get_X(9) on (1, 2) gives (9, 1).
        var flat = new Vector2(1, 2);
        var deep = new Vector3(1, 2, 3);

        Assert.Equal((new(9, 1), new(1, 9)), (flat.Get_X(9), flat.GetX_(9)));
        Assert.Equal((new(8, 1, 9), new(2, 8, 9)), (flat.To_X_(8, 9), flat.ToY__(8, 9)));
        Assert.Equal((new(1, 2, 9), new(8, 3, 9)), (deep.GetXY_(9), deep.Get_Z_(8, 9)));
        Assert.Equal((new(3, 1), new(9, 2)), (deep.ToZX(), deep.To_Y(9)));
    }

    [Fact]
    public void A_part_of_a_placement_changes_alone()
    {
        var transform = new SceneObject("ship") { At = new(1, 2, 3), Scaled = new(1, 3, 5) }.AddToScene().Transform;

        transform.SetPositionZ(9);
        transform.SetLocalScaleXZ(2);
        // The second part of the Vector2 is the z angle, not y: (10, 20) sets x and z, and y
        // follows on its own.
        transform.SetEulerAnglesXZ(new Vector2(10, 20));
        transform.SetEulerAnglesY(30);

        Assert.Equal(new(1, 2, 9), transform.Position);
        Assert.Equal(new(2, 3, 2), transform.LocalScale);
        Assert.Equal(new(10, 30, 20), transform.Angles);
    }

    [Fact]
    public void Children_are_found_with_their_components()
    {
        // Two children are called gun, but only the second has the component, and only that one
        // has a child.
        var ship = new SceneObject("ship")
        {
            Children =
            [
                new("bow"), new("gun"), new("gun") { Components = [new Gun()], Children = [new("tip") { Components = [new Gun()] }] },
            ],
        }.AddToScene();

        // The search covers direct children only: both guns are found, the tip below is not.
        Assert.Equal(2, ship.Transform.FindChilds(child => child.SceneObject.Name == "gun").Length);
        Assert.Null(ship.Transform.FindChild(child => child.SceneObject.Name == "tip"));
        // The first matching child is chosen before its component is looked for. That gun has
        // none, so the result is null although the second would do.
        Assert.Null(ship.Transform.FindChildComponent<Gun>(child => child.SceneObject.Name == "gun"));
        // Asking for the component in the condition skips the empty gun and reaches the second.
        Assert.NotNull(ship.Transform.FindChildComponent<Gun>(child => child.SceneObject.Find<Gun>() is not null));
        Assert.Null(ship.Transform.FindChildComponent<Gun>("gun/tip"));
        // The first call adds the component and the second must return that same one.
        Assert.Same(ship.GetOrAddComponent<Gun>(), ship.GetOrAddComponent<Gun>());

        ship.SetLayerRecursively(5);
        // The tip lies two levels below the ship, so the layer has to travel all the way down.
        Assert.Equal((5, 5), (ship.Layer, ship.Children[2].Children[0].Layer));
    }

    [Fact]
    public void A_duplicate_stands_beside_its_source()
    {
        var panel = new SceneObject("panel") { At = new(10, 0, 0) }.AddToScene();
        var arrow = Template.Of(Arrow).Spawn(panel);
        // The panel stands at x = 10, so local x = 1 puts the arrow at 11 in the world.
        arrow.Transform.SetLocalPositionX(1);

        // Without keeping the world placement the copy has local x = 1 and stands at 11. With it,
        // the source's local 1 is taken as a world position, so the copy stands at 1. Both copies
        // join the same panel.
        Assert.Equal(new(11, 0, 0), arrow.Duplicate(keepWorldPlacement: false).Transform.Position);
        Assert.Equal(new(1, 0, 0), arrow.Duplicate(keepWorldPlacement: true).Transform.Position);
        Assert.Equal(3, panel.Children.Count);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(10_000)]
    public void A_reader_gives_all_that_remains(int length)
    {
        using var reader = new BinaryReader(new MemoryStream(new byte[length + 1]));
        // Reading one byte first shows that only the remainder is returned, down to an empty
        // array.
        reader.ReadByte();

        Assert.Equal(length, reader.ReadAllBytes().Length);
    }

    [Fact]
    public void Splines_go_through_their_ends()
    {
        Vector3 a = new(1, 2, 3), b = new(5, 0, 1), c = new(0, 7, 2), d = new(9, 9, 9);

        // A line is not held to its ends: t = 2 goes on to twice the distance.
        Assert.Equal((a, b, a + 2 * (b - a)), Points(new LinearSpline(a, b), 2));
        Assert.Equal((a, c, 0.25f * a + 0.5f * b + 0.25f * c), Points(new BezierSpline(a, b, c), 0.5f));
        // The arguments alternate between point and tangent. With both tangents zero, halfway is
        // the plain mean.
        Assert.Equal((a, b, (a + b) / 2), Points(new HermiteSpline(a, default, b, default), 0.5f));
        // The curve runs only from b to c; a and d shape it, each with weight -1/16 halfway.
        Assert.Equal((b, c, (-a + 9 * b + 9 * c - d) / 16), Points(new CatmullRomSpline(a, b, c, d), 0.5f));

        static (Vector3 Start, Vector3 End, Vector3 Other) Points(ISpline spline, float t) =>
            (spline.GetPoint(0), spline.GetPoint(1), spline.GetPoint(t));
    }

    [Fact]
    public void A_smooth_path_is_divided_only_where_it_bends()
    {
        var path = Spawn(new CatmullRomPath());
        path.Transform.Position = new(0, 1, 0);
        // A new path is straight, so two points are enough; the position lifts both to y = 1.
        Assert.Equal([new(-5, 1, 0), new(10, 1, 0)], path.BuildWorldPoints());

        path._points = [new(0, 0, 0), new(10, 0, 0), new(10, 10, 0)];
        path.BuildSplinePoints(transformed: false);
        var points = path.BuildLocalPoints();
        Assert.Equal((new(0, 0, 0), new(10, 10, 0)), (points[0], points[^1]));
        Assert.Contains(new(10, 0, 0), points);
        Assert.InRange(points.Count, 10, 200);
        // Straight legs would add up to 20, and the rounded corner makes the path a little longer.
        Assert.InRange(path.GetLength(0) + path.GetLength(1), 20, 25);
    }

    /// <summary>
    /// Pieces are rounded up: 100 / 6 is 16.7 and gives 17 lines. Zero and negative angles draw
    /// nothing.
    /// </summary>
    [Theory]
    [InlineData(90, 15)]
    [InlineData(100, 17)]
    [InlineData(0, 0)]
    [InlineData(-30, 0)]
    public void An_arc_turns_counter_clockwise_in_pieces_of_six_degrees(float angle, int lines)
    {
        DebugDraw.Enabled = true;

        // Only the direction of (2, 0) counts. The radius is 1, so the arc starts at (1, 0, 5) and
        // a quarter turn ends at (0, 1, 5).
        DebugDrawUtils.DrawArc2D(new(0, 0, 5), new(2, 0), angle, 1, Color.Black);

        Assert.Equal(lines, DebugDraw.Lines.Count);
        if (lines == 15)
            Assert.True(Near(new(1, 0, 5), DebugDraw.Lines[0].From) && Near(new(0, 1, 5), DebugDraw.Lines[^1].To));
    }

    [Fact]
    public void A_circle_closes_and_takes_the_colour_of_the_stack()
    {
        DebugDraw.Enabled = true;
        var colors = new DebugDrawColorStack();

        colors.Push(Color.Black);
        DebugDrawUtils.DrawCircle2D(default, 1);
        colors.Pop();

        Assert.Equal(60, DebugDraw.Lines.Count);
        // This comparison has no tolerance: the last point must equal the first exactly, not just
        // nearly.
        Assert.Equal(DebugDraw.Lines[0].From, DebugDraw.Lines[^1].To);
        Assert.All(DebugDraw.Lines, line => Assert.Equal((1f, 0f, Color.Black), (MathF.Round(line.To.Length(), 4), line.To.Z, line.Color)));
        // Pop has to bring back the colour in use before Push.
        Assert.Equal(Color.White, DebugDrawUtils.Color);
    }

    [Fact]
    public void A_handle_has_the_same_size_on_the_screen_wherever_it_is()
    {
        // This must come before the camera is added, as 20 is the size given without one.
        Assert.Equal(20, DebugDrawUtils.GetHandleSize(default));

        new SceneObject("camera") { Tag = Camera.MainTag, Components = [new Camera { HalfHeight = 270 }] }.AddToScene();

        Assert.Equal(40, DebugDrawUtils.GetHandleSize(new(30, 20, 50)), 0.01f);
    }

    [Fact]
    public void A_channel_changes_alone()
    {
        IColored[] colored = [new Image(), new SpriteRenderer(), new Material()];
        foreach (var target in colored)
        {
            target.SetColor(1, 0, 0, 0.3f);
            // One number sets red, green and blue alike and leaves alpha at 0.3; green is then
            // raised alone.
            target.SetColorRGB(0.5f);
            target.SetColorG(1);
            Assert.Equal(new(0.5f, 1, 0.5f, 0.3f), target.Color);
        }

        var material = new Material();
        material.SetColor("_Glow", 1, 0, 0, 0.3f);
        material.SetColorRGB("_Glow", Color.White);
        // The number and the name reach the same property, and the material's main colour stays
        // white.
        material.SetColorB(Material.NumberOf("_Glow"), 0);
        Assert.Equal(new(1, 1, 0, 0.3f), material.GetColor("_Glow"));
        Assert.Equal(Color.White, material.Color);
    }

    [Fact]
    public void A_part_of_a_widget_changes_alone()
    {
        var (panel, other) = (new SceneObject("panel", Place.Center(1, 2, 3, 4), new Group()).AddToScene(), new Rectangle());

        panel.Rectangle.SetAnchoredPositionX(10);
        panel.Rectangle.SetSizeDeltaY(40);
        // These overloads copy the value from another rectangle, so the panel's untouched parts, 2
        // and 3, arrive too.
        other.SetAnchoredPosition(panel.Rectangle);
        other.SetSizeDelta(panel.Rectangle);
        Assert.Equal((new(10, 2), new(3, 40)), (other.AnchoredPosition, other.SizeDelta));
        other.SetAnchoredPositionY(20);
        other.SetSizeDeltaX(30);
        Assert.Equal((new(10, 20), new(30, 40)), (other.AnchoredPosition, other.SizeDelta));

        var group = panel.Require<Group>();
        group.SetAlpha(0.5f);
        group.SetEnabled(false);
        Assert.Equal((0.5f, false), (group.Alpha, group.GetEnabled()));
    }

    [Fact]
    public void A_curve_lasts_until_its_last_key()
    {
        Assert.Equal(0, new Curve().GetTime());
        // The result is the time of the last key, 1.25, not its value 9.
        Assert.Equal(1.25f, new Curve(new(0, 9), new(0.5f, 9), new(1.25f, 9)).GetTime());
    }

    private static bool Near(Vector3 a, Vector3 b) => Vector3.Distance(a, b) < 1e-4f;

    private static SceneObject Arrow() => new("arrow") { At = new(5, 0, 0) };

    private sealed class Gun : Component;
}
