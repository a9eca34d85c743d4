using System;
using System.Numerics;

namespace Engine;

/// <summary>
/// Shows the widgets below it. On the screen it measures 1920 x 1080 whatever the window does, and a widget's place in
/// the world is its place in reference pixels. In the world it is one thing among others of the camera that it names.
/// </summary>
/// <remarks>A canvas below another one belongs to it; it can only hide its part.</remarks>
public sealed class Canvas : Component, IViewLayer, IDrawnTree
{
    private bool _isOutermost;

    /// <param name="order">Its turn among all canvases and cameras; lower ones lie below.</param>
    public Canvas(int order = 0) => ViewOrder = order;

    public int ViewOrder { get; set; }

    /// <summary>The camera in whose world it stands; none is the screen.</summary>
    public Camera? WorldCamera { get; set; }

    /// <summary>The part of the view that it covers, in reference pixels.</summary>
    public Rect PixelRect => AreaOf(SceneObject.Rectangle);

    /// <summary>The nearest canvas on or above an object.</summary>
    public static Canvas? Of(SceneObject widget) => widget.FindUpwards<Canvas>();

    public void DrawView(DrawList list)
    {
        if (WorldCamera is null && Rendering.IsWatched)
            Draw(list);
    }

    public void Draw(DrawList list) => Draw(SceneObject, list, 1);

    /// <summary>Where a point of its world is seen, in reference pixels.</summary>
    internal Vector2 ToScreen(Vector3 point) => (WorldCamera?.ToScreen(point) ?? point).AsVector2();

    /// <summary>The upright part of the view that holds a widget.</summary>
    internal Rect AreaOf(Rectangle rectangle)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rectangle.GetWorldCorners(corners);
        var (min, max) = (new Vector2(float.PositiveInfinity), new Vector2(float.NegativeInfinity));
        foreach (var corner in corners)
        {
            var point = ToScreen(corner);
            (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
        }
        return rectangle.Width > 0 && rectangle.Height > 0 ? new(min.X, min.Y, max.X - min.X, max.Y - min.Y) : default;
    }

    protected override void OnEnabled()
    {
        _isOutermost = SceneObject.Parent?.FindUpwards<Canvas>() is null;
        if (!_isOutermost)
            return;
        Rendering.Add(this);
        Interface.Add(this);
    }

    protected override void OnDisabled()
    {
        if (!_isOutermost)
            return;
        Rendering.Remove(this);
        Interface.Remove(this);
    }

    private void Draw(SceneObject node, DrawList list, float alpha)
    {
        ClipArea? clip = null;
        foreach (var component in node._components)
        {
            if (component is Group { Enabled: true } group)
                alpha *= group.Alpha;
            else if (component is ClipArea { Enabled: true } found)
                clip = found;
            else if (component is Canvas { Enabled: false })
                return;
        }

        foreach (var component in node._components)
        {
            if (!component._isOn || component._kind.DrawnAs == DrawnAs.Nothing)
                continue;
            if (component is Graphic graphic)
                graphic.Draw(list, alpha);
            else if (component is not Canvas)
                ((IDrawn)component).Draw(list);
        }

        if (clip is not null)
            list.PushClip(AreaOf(node.Rectangle));
        foreach (var child in node._children)
        {
            if (child.Active)
                Draw(child, list, alpha);
        }
        if (clip is not null)
            list.PopClip();
    }
}

/// <summary>States how a canvas would follow the window's size. The view always measures the same, so it changes nothing.</summary>
public sealed class CanvasScaler : Component
{
    public Vector2 ReferenceResolution { get; set; } = Camera.ViewSize;

    /// <summary>0 follows the width, 1 the height.</summary>
    public float Match { get; set; }
}

/// <summary>Cuts off what lies below it and sticks out of its rectangle.</summary>
public sealed class ClipArea : Component;

/// <summary>Fades, locks or opens to touches everything on and below its widget.</summary>
public sealed class Group : Component
{
    private bool _isInteractable = true;

    /// <summary>Multiplies the alpha of all graphics; groups inside groups multiply too.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Whether buttons and toggles react.</summary>
    public bool IsInteractable
    {
        get => _isInteractable;
        set
        {
            _isInteractable = value;
            SceneObject?.Broadcast<Control>(static control => control.ShowState());
        }
    }

    /// <summary>Whether anything here takes touches; else they go to what lies below.</summary>
    public bool BlocksTouches { get; set; } = true;
}
