using System.Linq;
using System.Numerics;
using Engine;
using Xunit;

namespace Tests;

/// <summary>Measures what is on a screen.</summary>
internal static class Layout
{
    /// <summary>No text sticks out of the button or the window that it stands in, or lies on another text.</summary>
    /// <param name="screen">What is looked at.</param>
    /// <param name="where">Names it when something is wrong.</param>
    public static void AssertTextsFit(SceneObject screen, string where)
    {
        var texts = screen.FindAll<Text>(onlyActive: true).Where(text => text.Enabled && text.Value.Length > 0).ToArray();
        foreach (var text in texts)
        {
            var box = BoxOf(text.SceneObject);
            Assert.True(Holds(AreaOf(box.Rectangle, box.Rectangle.Rect), AreaOf(text)), $"{where}: '{text.Value}' sticks out of '{box}'.");
            foreach (var other in texts.TakeWhile(other => other != text))
                Assert.False(Overlap(AreaOf(text), AreaOf(other)), $"{where}: '{text.Value}' lies on '{other.Value}'.");
        }
    }

    private static SceneObject BoxOf(SceneObject text) =>
        text.FindUpwards<Control>()?.SceneObject ?? text.FindUpwards<Halvern.Unfolding>()?.SceneObject ?? text.FindUpwards<Canvas>()!.SceneObject;

    private static Rect AreaOf(Text text)
    {
        var rect = text.SceneObject.Rectangle.Rect;
        var size = new Vector2(text.Wraps ? text.LinesOf(text.Value).Max(line => line.Width) : text.PreferredWidth, text.PreferredHeight);
        var corner = rect.Min + (rect.Size - size) * text.Align;
        // Lines have some air above and below their letters.
        var air = 0.15f * text.Style.Size;
        return AreaOf(text.SceneObject.Rectangle, new(corner.X, corner.Y + air, size.X, size.Y - 2 * air));
    }

    private static Rect AreaOf(Rectangle rectangle, Rect rect)
    {
        var (min, max) = (rectangle.PointToWorld(new(rect.Min, 0)), rectangle.PointToWorld(new(rect.Max, 0)));
        return new(min.X, min.Y, max.X - min.X, max.Y - min.Y);
    }

    private static bool Holds(Rect outer, Rect inner) =>
        inner.Min.X >= outer.Min.X - 0.5f && inner.Max.X <= outer.Max.X + 0.5f && inner.Min.Y >= outer.Min.Y - 0.5f && inner.Max.Y <= outer.Max.Y + 0.5f;

    private static bool Overlap(Rect a, Rect b) =>
        a.Min.X < b.Max.X - 0.5f && b.Min.X < a.Max.X - 0.5f && a.Min.Y < b.Max.Y - 0.5f && b.Min.Y < a.Max.Y - 0.5f;
}
