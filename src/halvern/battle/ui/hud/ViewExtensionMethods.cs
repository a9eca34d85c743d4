using System.Numerics;

namespace Halvern.Battle.UI;

using Engine;
using Tarn;

/// <summary>Where the battle's world and the screen meet.</summary>
internal static class ViewExtensionMethods
{
    /// <summary>The point of a screen-filling widget that lies over a point of the battle.</summary>
    public static Vector2 PointOver(this Rectangle area, Vector2 world, Camera camera)
    {
        var rect = area.Rect;
        return rect.Min + camera.ToViewport(new(world, 0)).AsVector2() * rect.Size;
    }

    /// <summary>Scales something in the world so that its units are reference pixels, however far the camera zooms.</summary>
    public static void ScaleToView(this Transform transform, Camera camera) =>
        transform.SetLocalScaleXY(camera.Aspect * camera.HalfHeight / (Constants.CanvasReferenceResolution.X / 2));
}
