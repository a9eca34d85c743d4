using System.Numerics;

namespace Engine;

/// <summary>What a finger or the mouse does to a widget. The interface uses one for each pointer again and again.</summary>
public sealed class PointerEvent
{
    /// <summary>1 is the left mouse button or the first finger.</summary>
    public int Pointer { get; init; } = 1;

    /// <summary>In reference pixels.</summary>
    public Vector2 Position { get; set; }

    /// <summary>The movement since the last drag event.</summary>
    public Vector2 Delta { get; set; }

    /// <summary>The widget that took the drag; none while nothing is dragged.</summary>
    public SceneObject? Dragged { get; set; }
}

/// <summary>A component that handles pointers. Its widget takes touches; events climb to the nearest one that handles them.</summary>
public interface IPointerHandler;

public interface IPointerPress : IPointerHandler
{
    void OnPointerDown(PointerEvent pointer);

    /// <summary>Comes to the widget that was pressed, wherever the pointer is by now.</summary>
    void OnPointerUp(PointerEvent pointer) { }
}

public interface IPointerClick : IPointerHandler
{
    /// <summary>Pressed and released on the same widget, without a drag.</summary>
    void OnPointerClick(PointerEvent pointer);
}

public interface IPointerHover : IPointerHandler
{
    void OnPointerEnter(PointerEvent pointer);

    void OnPointerExit(PointerEvent pointer);
}

/// <summary>Can be dragged. A drag goes on outside the widget.</summary>
public interface IPointerDrag : IPointerHandler
{
    void OnDragBegin(PointerEvent pointer) { }

    void OnDrag(PointerEvent pointer);

    void OnDragEnd(PointerEvent pointer) { }
}

/// <summary>Others can be dropped on it.</summary>
public interface IPointerDrop : IPointerHandler
{
    void OnDrop(PointerEvent pointer);
}
