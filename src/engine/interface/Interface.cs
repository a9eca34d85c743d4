using System;
using System.Collections.Generic;
using System.Numerics;

namespace Engine;

/// <summary>Leads pointers to widgets.</summary>
public static class Interface
{
    private static readonly List<Canvas> Canvases = [];
    private static readonly List<Pointer> Pointers = [];

    /// <summary>The uppermost widget at a point of the view that takes touches; none when there is none.</summary>
    public static SceneObject? FindAt(Vector2 point)
    {
        if (!Camera.View.Contains(point))
            return null;

        SceneObject? found = null;
        var top = (Order: int.MinValue, Nearness: float.NegativeInfinity);
        foreach (var canvas in Canvases)
        {
            // What a camera draws into a picture is not where it seems.
            if (canvas.WorldCamera is { _isOn: false } or { Target: not null })
                continue;
            var rank = RankOf(canvas);
            if (rank.CompareTo(top) >= 0 && HitTest.Find(canvas, point) is { } hit)
                (found, top) = (hit, rank);
        }
        return found;
    }

    internal static void Reset()
    {
        Canvases.Clear();
        Pointers.Clear();
    }

    internal static void Add(Canvas canvas) => Canvases.Add(canvas);

    internal static void Remove(Canvas canvas) => Canvases.Remove(canvas);

    internal static void Hear(InputFrame input)
    {
        foreach (var happened in input.Events)
        {
            if (happened.Kind is InputKind.PointerDown or InputKind.PointerMove or InputKind.PointerUp)
                Hear(happened);
        }

        // Widgets move below a pointer that rests.
        for (var i = Pointers.Count - 1; i >= 0; i--)
        {
            Pointers[i].Rest();
            if (Pointers[i].IsGone)
                Pointers.RemoveAt(i);
        }
    }

    private static void Hear(in InputEvent happened)
    {
        var pointer = PointerOf(happened.Pointer);
        pointer.MoveTo(happened.Position);
        if (happened.Kind == InputKind.PointerDown)
            pointer.Press();
        else if (happened.Kind == InputKind.PointerUp)
            pointer.Release();
    }

    private static Pointer PointerOf(int number)
    {
        foreach (var pointer in Pointers)
        {
            if (pointer.Number == number)
                return pointer;
        }
        var made = new Pointer(number);
        Pointers.Add(made);
        return made;
    }

    /// <summary>As they are drawn: by their order, and within a camera's world the nearest last.</summary>
    private static (int Order, float Nearness) RankOf(Canvas canvas)
    {
        if (canvas.WorldCamera is not { } camera)
            return (canvas.ViewOrder, 0);
        return (camera.ViewOrder, -camera.DistanceTo(canvas.Transform.Position));
    }
}

/// <summary>Finds widgets below a canvas by a point of the view.</summary>
internal static class HitTest
{
    public static SceneObject? Find(Canvas canvas, Vector2 point) => Find(canvas, canvas.SceneObject, point);

    /// <summary>Later siblings lie above earlier ones, and children above their parent.</summary>
    private static SceneObject? Find(Canvas canvas, SceneObject node, Vector2 point)
    {
        Graphic? graphic = null;
        var isHandler = false;
        var isOpen = true;
        foreach (var component in node._components)
        {
            if (component is Group { Enabled: true, BlocksTouches: false } or Canvas { Enabled: false })
                return null;
            if (component is ClipArea { Enabled: true })
                isOpen = Covers(canvas, node.Rectangle, point);
            graphic ??= component as Graphic;
            isHandler |= component is IPointerHandler;
        }

        for (var i = node._children.Count - 1; isOpen && i >= 0; i--)
        {
            var child = node._children[i];
            if (child.Active && Find(canvas, child, point) is { } found)
                return found;
        }

        // Without a picture, a widget that handles pointers is touched by its rectangle; a hidden picture takes no touch.
        var takesTouches = graphic is null ? isHandler : graphic._isOn && (isHandler || graphic.IsTouchTarget);
        return takesTouches && node.Transform is Rectangle rectangle && Covers(canvas, rectangle, point) ? node : null;
    }

    private static bool Covers(Canvas canvas, Rectangle rectangle, Vector2 point)
    {
        if (!(rectangle.Width > 0 && rectangle.Height > 0))
            return false;

        Span<Vector3> corners = stackalloc Vector3[4];
        rectangle.GetWorldCorners(corners);
        var (left, right) = (false, false);
        for (var i = 0; i < 4; i++)
        {
            var from = canvas.ToScreen(corners[i]);
            var edge = canvas.ToScreen(corners[(i + 1) % 4]) - from;
            var side = edge.X * (point.Y - from.Y) - edge.Y * (point.X - from.X);
            left |= side > 0;
            right |= side < 0;
        }
        return !(left && right);
    }
}
