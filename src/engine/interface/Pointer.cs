/*
 * Turns the moves, presses and releases of one pointer into calls on the handlers of widgets.
 * Interface sets the position first, then presses or releases, and calls Rest once a frame before
 * it drops a pointer that is gone. Interface.FindAt gives the uppermost widget, HandlerOf climbs
 * from there to the nearest handler, and Send passes it the one event object that all calls share.
 * From press to release, _pressed holds the widget that drags and OnPointerUp start from, wherever
 * the pointer goes.
 */
using System;
using System.Collections.Generic;
using System.Numerics;

namespace Engine;

/// <summary>One finger or the mouse, and what it has touched.</summary>
internal sealed class Pointer(int number)
{
    // Hands tremble: a shorter way is still a click.
    private const float DragDistance = 10;

    // The mouse stays in sight between two clicks; a finger is gone when it is lifted.
    private const int Mouse = 1;

    private readonly PointerEvent _event = new() { Pointer = number };
    private readonly List<SceneObject> _hovered = [];
    private SceneObject? _pressed;
    /// <summary>
    /// Where the press was, then where the last OnDrag was sent; Delta counts from here.
    /// </summary>
    private Vector2 _dragPosition;
    private int _pressFrame;
    private bool _isDown;

    public int Number => number;

    public bool IsGone => !_isDown && number != Mouse;

    public void MoveTo(Vector2 position)
    {
        _event.Position = position;
        if (_isDown)
            Drag();
    }

    public void Press()
    {
        _isDown = true;
        _pressFrame = Clock.Frame;
        _dragPosition = _event.Position;
        _pressed = Interface.FindAt(_event.Position);
        Hover(_pressed);
        Send<IPointerPress>(HandlerOf<IPointerPress>(_pressed), static (handler, e) => handler.OnPointerDown(e));
    }

    public void Release()
    {
        if (!_isDown)
            return;

        _isDown = false;
        // Looked up before any handler runs, so a drop or click goes by what lay there at the
        // release, even if OnPointerUp rearranges widgets.
        var below = Interface.FindAt(_event.Position);
        // It may have arrived in this very frame, and whoever takes a drop expects to have been entered.
        Hover(below);
        Send<IPointerPress>(HandlerOf<IPointerPress>(_pressed), static (handler, e) => handler.OnPointerUp(e));
        // A drag rules out a click. Dragged stays set through OnDrop and OnDragEnd, so both can
        // read it.
        if (_event.Dragged is { } dragged)
        {
            Send<IPointerDrop>(HandlerOf<IPointerDrop>(below), static (handler, e) => handler.OnDrop(e));
            Send<IPointerDrag>(dragged, static (handler, e) => handler.OnDragEnd(e));
            _event.Dragged = null;
        }
        else if (HandlerOf<IPointerClick>(below) is { } clicked && clicked == HandlerOf<IPointerClick>(_pressed))
        {
            Send<IPointerClick>(clicked, static (handler, e) => handler.OnPointerClick(e));
        }
        _pressed = null;
    }

    /// <summary>Once a frame, after everything that the pointer did in it.</summary>
    public void Rest()
    {
        if (_isDown)
            Drag();
        Hover(IsGone ? null : Interface.FindAt(_event.Position));
    }

    private void Drag()
    {
        _event.Delta = _event.Position - _dragPosition;
        if (_event.Dragged is null)
        {
            // The way adds up from the press: three moves of 4 in a line give 4, 8 and 12, and the
            // last begins the drag. OnDrag then follows at once with all 12.
            if (_pressFrame == Clock.Frame || _event.Delta.Length() < DragDistance || HandlerOf<IPointerDrag>(_pressed) is not { } dragged)
                return;
            _event.Dragged = dragged;
            Send<IPointerDrag>(dragged, static (handler, e) => handler.OnDragBegin(e));
        }

        if (_event.Delta == Vector2.Zero)
            return;
        _dragPosition = _event.Position;
        Send<IPointerDrag>(_event.Dragged, static (handler, e) => handler.OnDrag(e));
    }

    private void Hover(SceneObject? below)
    {
        // Exits come before enters. Widgets above the new one stay hovered, so going from one
        // child to another does not leave their parent; null leaves them all.
        for (var i = _hovered.Count - 1; i >= 0; i--)
        {
            var left = _hovered[i];
            if (IsOnOrAbove(left, below))
                continue;
            _hovered.RemoveAt(i);
            Send<IPointerHover>(left, static (handler, e) => handler.OnPointerExit(e));
        }

        for (var node = HandlerOf<IPointerHover>(below); node is not null; node = HandlerOf<IPointerHover>(node.Parent))
        {
            if (_hovered.Contains(node))
                continue;
            _hovered.Add(node);
            Send<IPointerHover>(node, static (handler, e) => handler.OnPointerEnter(e));
        }
    }

    private static bool IsOnOrAbove(SceneObject above, SceneObject? node)
    {
        while (node is not null && node != above)
            node = node.Parent;
        return node is not null;
    }

    /// <summary>The nearest object, going up, with a component that is on and handles this kind of event.</summary>
    private static SceneObject? HandlerOf<T>(SceneObject? node) where T : class, IPointerHandler
    {
        for (; node is { ActiveInScene: true }; node = node.Parent)
        {
            foreach (var component in node._components)
            {
                if (component._isOn && component is T)
                    return node;
            }
        }
        return null;
    }

    private void Send<T>(SceneObject? target, Action<T, PointerEvent> call) where T : class, IPointerHandler
    {
        // The condition is read anew for each component, so the calls stop once a handler makes
        // the target inactive.
        for (var i = 0; target is { ActiveInScene: true } && i < target._components.Count; i++)
        {
            var component = target._components[i];
            if (component._isOn && component is T handler)
                Guard.Run(handler, _event, call);
        }
    }
}
