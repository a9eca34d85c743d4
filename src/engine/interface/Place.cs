using System.Numerics;

namespace Engine;

/// <summary>Points of a rectangle: 0 to 1, from its lower left corner. They anchor widgets and align texts.</summary>
public static class Anchor
{
    public static readonly Vector2 TopLeft = new(0, 1);
    public static readonly Vector2 Top = new(0.5f, 1);
    public static readonly Vector2 TopRight = new(1, 1);
    public static readonly Vector2 Left = new(0, 0.5f);
    public static readonly Vector2 Center = new(0.5f, 0.5f);
    public static readonly Vector2 Right = new(1, 0.5f);
    public static readonly Vector2 BottomLeft = new(0, 0);
    public static readonly Vector2 Bottom = new(0.5f, 0);
    public static readonly Vector2 BottomRight = new(1, 0);
}

/// <summary>
/// Rectangles for templates. Each names the corner or edge of the parent that a widget keeps to; x and y are measured
/// from there inwards, so <c>Place.TopLeft(48, 24, 200, 60)</c> leaves 48 free on the left and 24 above.
/// From the middle, x goes right and y goes up.
/// </summary>
public static class Place
{
    /// <summary>The whole view, for a canvas.</summary>
    public static Rectangle Screen() => At(default, default, Anchor.Center, Camera.ViewSize / 2, Camera.ViewSize);

    public static Rectangle TopLeft(float x, float y, float width, float height) => At(Anchor.TopLeft, new(x, -y), width, height);

    public static Rectangle Top(float x, float y, float width, float height) => At(Anchor.Top, new(x, -y), width, height);

    public static Rectangle TopRight(float x, float y, float width, float height) => At(Anchor.TopRight, new(-x, -y), width, height);

    public static Rectangle Left(float x, float y, float width, float height) => At(Anchor.Left, new(x, y), width, height);

    public static Rectangle Center(float x, float y, float width, float height) => At(Anchor.Center, new(x, y), width, height);

    public static Rectangle Center(float width, float height) => At(Anchor.Center, default, width, height);

    public static Rectangle Right(float x, float y, float width, float height) => At(Anchor.Right, new(-x, y), width, height);

    public static Rectangle BottomLeft(float x, float y, float width, float height) => At(Anchor.BottomLeft, new(x, y), width, height);

    public static Rectangle Bottom(float x, float y, float width, float height) => At(Anchor.Bottom, new(x, y), width, height);

    public static Rectangle BottomRight(float x, float y, float width, float height) => At(Anchor.BottomRight, new(-x, y), width, height);

    /// <summary>All of the parent but a margin.</summary>
    public static Rectangle Fill(float margin = 0) => Fill(margin, margin, margin, margin);

    public static Rectangle Fill(float left, float bottom, float right, float top) =>
        new() { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One, OffsetMin = new(left, bottom), OffsetMax = new(-right, -top) };

    /// <summary>A strip along the parent's upper edge, as far in as <paramref name="y"/>, free at both ends by a margin.</summary>
    public static Rectangle AlongTop(float height, float y = 0, float margin = 0) =>
        At(Anchor.TopLeft, Anchor.TopRight, Anchor.Top, new(0, -y), new(-2 * margin, height));

    /// <inheritdoc cref="AlongTop"/>
    public static Rectangle AlongBottom(float height, float y = 0, float margin = 0) =>
        At(Anchor.BottomLeft, Anchor.BottomRight, Anchor.Bottom, new(0, y), new(-2 * margin, height));

    /// <inheritdoc cref="AlongTop"/>
    public static Rectangle AlongLeft(float width, float x = 0, float margin = 0) =>
        At(Anchor.BottomLeft, Anchor.TopLeft, Anchor.Left, new(x, 0), new(width, -2 * margin));

    /// <inheritdoc cref="AlongTop"/>
    public static Rectangle AlongRight(float width, float x = 0, float margin = 0) =>
        At(Anchor.BottomRight, Anchor.TopRight, Anchor.Right, new(-x, 0), new(width, -2 * margin));

    private static Rectangle At(Vector2 anchor, Vector2 position, float width, float height) =>
        At(anchor, anchor, anchor, position, new(width, height));

    private static Rectangle At(Vector2 anchorMin, Vector2 anchorMax, Vector2 pivot, Vector2 position, Vector2 size) =>
        new() { AnchorMin = anchorMin, AnchorMax = anchorMax, Pivot = pivot, AnchoredPosition = position, SizeDelta = size };
}
