/*
 * Builds tweens from a getter and a setter of one widget property, a target and a length in
 * seconds. Those on a Rectangle call the tween's constructor with its scene object and a lerp
 * function; the others go through Animate. Type instead animates a count of letters and turns it
 * into a prefix of the string, using the tag reader of TextLayout so that no prefix ends inside a
 * tag.
 */
using System;
using System.Numerics;

namespace Engine;

/// <summary>What is most often animated on widgets.</summary>
public static class WidgetTweens
{
    public static Tween<float> FadeTo(this Graphic graphic, float alpha, float seconds) =>
        graphic.Animate(() => graphic.Alpha, value => graphic.Alpha = value, alpha, seconds);

    public static Tween<float> FadeTo(this Group group, float alpha, float seconds) =>
        group.Animate(() => group.Alpha, value => group.Alpha = value, alpha, seconds);

    public static Tween<Color> ColorTo(this Graphic graphic, Color color, float seconds) =>
        graphic.Animate(() => graphic.Color, value => graphic.Color = value, color, seconds);

    public static Tween<float> FillTo(this Image image, float fill, float seconds) =>
        image.Animate(() => image.Fill, value => image.Fill = value, fill, seconds);

    /// <summary>Leads the size delta.</summary>
    public static Tween<Vector2> GrowTo(this Rectangle rectangle, Vector2 size, float seconds) =>
        new(rectangle.SceneObject, () => rectangle.SizeDelta, value => rectangle.SizeDelta = value, Vector2.Lerp, size, seconds);

    public static Tween<float> SlideToX(this Rectangle rectangle, float x, float seconds) =>
        new(rectangle.SceneObject, () => rectangle.X, value => rectangle.X = value, Maths.LerpUnclamped, x, seconds);

    public static Tween<float> SlideToY(this Rectangle rectangle, float y, float seconds) =>
        new(rectangle.SceneObject, () => rectangle.Y, value => rectangle.Y = value, Maths.LerpUnclamped, y, seconds);

    /// <summary>Writes a string letter by letter, at an even pace; tags stay whole.</summary>
    public static Tween<float> Type(this Text text, string value, float seconds)
    {
        var letters = 0;
        // Ends because each call moves at least one character on; an empty string gives 0 letters.
        for (var end = 0; end < value.Length; letters++)
            end = EndOfLetter(value, end);

        var (shown, shownEnd) = (0, 0);
        // The setter does nothing while the count is still 0, so the old text must be cleared
        // here.
        text.Value = "";
        return (Tween<float>)text.Animate(static () => 0, count =>
        {
            if ((int)count == shown)
                return;
            // Ends are found only forwards, so a count that falls starts over from the beginning.
            if ((int)count < shown)
                (shown, shownEnd) = (0, 0);
            for (; shown < (int)count; shown++)
                shownEnd = EndOfLetter(value, shownEnd);
            text.Show(value.AsSpan(0, shownEnd));
        }, letters, seconds).Eased(Ease.Linear);
    }

    /// <summary>The place behind the next letter, its tags and those that close right after it.</summary>
    private static int EndOfLetter(string text, int start)
    {
        // In "a<color=aqua>b</color>" the first letter ends at 13, behind the opening tag, and the
        // second at 22.
        var end = BehindTags(text, start);
        // The limit matters when only tags were left and no letter follows them.
        return BehindTags(text, Math.Min(end + 1, text.Length));
    }

    private static int BehindTags(string text, int place)
    {
        // A '<' that opens no readable tag gives 0 and so counts as a letter.
        while (place < text.Length && TextLayout.ReadTag(text.AsSpan(place), out _) is var length and > 0)
            place += length;
        return place;
    }
}
