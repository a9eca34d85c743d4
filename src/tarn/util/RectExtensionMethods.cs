/*
 * Writes the size delta or anchored position of a Rectangle, whole or one axis at a time. The
 * setters for one axis read the current vector, replace one component and assign the whole vector
 * back, so the other axis keeps its value. Anchors and pivot are not written here.
 */
using System.Numerics;
using Engine;

namespace Tarn;

public static class RectExtensionMethods
{
    extension(Rectangle rectangle)
    {
        public void SetSizeDelta(Rectangle other) => rectangle.SizeDelta = other.SizeDelta;
        public void SetSizeDelta(Vector2 value) => rectangle.SizeDelta = value;
        // One number fills both axes.
        public void SetSizeDelta(float value) => rectangle.SizeDelta = new(value);
        public void SetSizeDelta(float x, float y) => rectangle.SizeDelta = new(x, y);
        public void SetSizeDeltaX(float x) => rectangle.SizeDelta = rectangle.SizeDelta with { X = x };
        public void SetSizeDeltaY(float y) => rectangle.SizeDelta = rectangle.SizeDelta with { Y = y };

        public void SetAnchoredPosition(Rectangle other) => rectangle.AnchoredPosition = other.AnchoredPosition;
        public void SetAnchoredPosition(Vector2 value) => rectangle.AnchoredPosition = value;
        public void SetAnchoredPosition(float x, float y) => rectangle.AnchoredPosition = new(x, y);
        // On (3, 4), SetAnchoredPositionX(9) writes (9, 4).
        public void SetAnchoredPositionX(float x) => rectangle.AnchoredPosition = rectangle.AnchoredPosition with { X = x };
        public void SetAnchoredPositionY(float y) => rectangle.AnchoredPosition = rectangle.AnchoredPosition with { Y = y };
    }
}
