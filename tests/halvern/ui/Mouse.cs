using System.Numerics;
using Engine;

namespace Tests;

/// <summary>A hand on the mouse; a frame passes with each thing that it does.</summary>
internal static class Mouse
{
    public static Vector2 CenterOf(Component widget)
    {
        var place = widget.SceneObject.Rectangle;
        return place.PointToWorld(new(place.Rect.Center, 0)).AsVector2();
    }

    public static void Click(Component widget)
    {
        var at = CenterOf(widget);
        Press(at);
        Release(at);
    }

    public static void Press(Vector2 at) => Do(new InputEvent(InputKind.PointerDown, at));

    public static void Move(Vector2 to) => Do(new InputEvent(InputKind.PointerMove, to));

    public static void Release(Vector2 at) => Do(new InputEvent(InputKind.PointerUp, at));

    /// <summary>Lets several things happen in one frame.</summary>
    public static void Do(params InputEvent[] events)
    {
        var input = new InputFrame();
        input.Events.AddRange(events);
        Loop.Tick(1.0 / 60, input);
    }
}
