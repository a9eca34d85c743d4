using System;
using System.Numerics;

namespace Engine;

/// <summary>A component that knows how large its widget wants to be; 0 on an axis is no wish.</summary>
public interface ISized
{
    Vector2 PreferredSize { get; }
}

/// <summary>States the size that a layout group gives this widget; 0 on an axis leaves it its own.</summary>
public sealed class LayoutElement : Component, ISized
{
    private Vector2 _preferredSize;

    public LayoutElement(float width = 0, float height = 0) => _preferredSize = new(width, height);

    public Vector2 PreferredSize
    {
        get => _preferredSize;
        set
        {
            _preferredSize = value;
            LayoutChanges.Mark(SceneObject?.Parent);
        }
    }

    public float PreferredHeight => _preferredSize.Y;
}

/// <summary>
/// Places the widgets below it, in sibling order; inactive ones take no room. It does so anew when one is added,
/// removed, moved, shown, hidden or wants another size. Its own rectangle stays as it is.
/// </summary>
public abstract class LayoutGroup : Component, ISized
{
    private bool _isArranged;
    private bool _isArranging;
    private Vector2 _arrangedSize;

    /// <summary>Room kept free inside the edges: left (X), bottom (Y), right (Z), top (W).</summary>
    public Vector4 Padding { get; set => Change(ref field, value); }

    /// <summary>Where the widgets gather when there is room left.</summary>
    public Vector2 Align { get; set => Change(ref field, value); } = Anchor.TopLeft;

    /// <summary>Whether texts and groups get the size they want; others have their own or a layout element's.</summary>
    public bool FitsContent { get; set => Change(ref field, value); }

    /// <summary>The size that holds all widgets.</summary>
    public abstract Vector2 PreferredSize { get; }

    internal void Arrange()
    {
        if (_isArranging)
            return;
        var size = SceneObject.Rectangle.Size;
        if (_isArranged && size == _arrangedSize)
            return;

        _isArranging = true;
        Arrange(size);
        (_isArranging, _isArranged, _arrangedSize) = (false, true, size);
    }

    /// <summary>Has the widgets placed anew when somebody looks; answers false while that is under way.</summary>
    internal bool Invalidate()
    {
        if (_isArranging)
            return false;
        _isArranged = false;
        SceneObject.Transform.MarkStale();
        return true;
    }

    private protected abstract void Arrange(Vector2 size);

    private protected void Change<T>(ref T field, T value)
    {
        field = value;
        LayoutChanges.Mark(SceneObject);
    }

    private protected static bool TakesPart(SceneObject child) => child is { Active: true, Transform: Rectangle };

    private protected Vector2 SizeOf(SceneObject child)
    {
        var size = child.Rectangle.Size;
        ISized? wish = child.Find<LayoutElement>();
        if (wish is null && FitsContent)
            wish = child.Find<ISized>();
        if (wish is null)
            return size;
        var wanted = wish.PreferredSize;
        return new(wanted.X > 0 ? wanted.X : size.X, wanted.Y > 0 ? wanted.Y : size.Y);
    }

    /// <param name="child">The widget.</param>
    /// <param name="corner">Its upper left corner, counted from that of the group, y downwards.</param>
    /// <param name="size">Its size.</param>
    private protected static void Put(SceneObject child, Vector2 corner, Vector2 size)
    {
        var rectangle = child.Rectangle;
        rectangle.AnchorMin = rectangle.AnchorMax = Anchor.TopLeft;
        rectangle.SizeDelta = size;
        rectangle.AnchoredPosition = new(
            corner.X + size.X * rectangle.Pivot.X,
            -corner.Y - size.Y * (1 - rectangle.Pivot.Y));
    }
}

/// <summary>Places widgets one after the other.</summary>
public abstract class LineLayout : LayoutGroup
{
    private readonly int _along;
    private readonly int _across;

    private protected LineLayout(int along, float spacing) => (_along, _across, Spacing) = (along, 1 - along, spacing);

    /// <summary>Room between two neighbours.</summary>
    public float Spacing { get; set => Change(ref field, value); }

    /// <summary>Whether the widgets are as wide as a column, or as high as a row.</summary>
    public bool Stretches { get; set => Change(ref field, value); }

    public override Vector2 PreferredSize
    {
        get
        {
            var size = new Vector2();
            var count = 0;
            foreach (var child in SceneObject._children)
            {
                if (!TakesPart(child))
                    continue;
                var own = SizeOf(child);
                size[_along] += own[_along];
                size[_across] = MathF.Max(size[_across], own[_across]);
                count++;
            }
            size[_along] += Spacing * Math.Max(count - 1, 0);
            return size + new Vector2(Padding.X + Padding.Z, Padding.Y + Padding.W);
        }
    }

    private protected override void Arrange(Vector2 size)
    {
        var start = new Vector2(Padding.X, Padding.W);
        var room = size - start - new Vector2(Padding.Z, Padding.Y);
        var align = new Vector2(Align.X, 1 - Align.Y);
        if (Stretches)
            Stretch(room[_across]);
        var corner = start + align * (size - PreferredSize);
        foreach (var child in SceneObject._children)
        {
            if (!TakesPart(child))
                continue;
            var own = SizeOf(child);
            if (Stretches)
                own[_across] = room[_across];
            corner[_across] = start[_across] + align[_across] * (room[_across] - own[_across]);
            Put(child, corner, own);
            corner[_along] += own[_along] + Spacing;
        }
    }

    /// <summary>Comes before all measuring: texts that wrap are as high as their width makes them.</summary>
    private void Stretch(float length)
    {
        foreach (var child in SceneObject._children)
        {
            if (!TakesPart(child))
                continue;
            var size = child.Rectangle.Size;
            size[_across] = length;
            child.Rectangle.Size = size;
        }
    }
}

/// <summary>Places widgets from left to right.</summary>
public sealed class HorizontalLayout(float spacing = 0) : LineLayout(0, spacing);

/// <summary>Places widgets from top to bottom.</summary>
public sealed class VerticalLayout(float spacing = 0) : LineLayout(1, spacing);

/// <summary>Places widgets in rows of equal cells, from the upper left.</summary>
public sealed class GridLayout : LayoutGroup
{
    public GridLayout(Vector2 cellSize, Vector2 spacing = default) => (CellSize, Spacing) = (cellSize, spacing);

    public Vector2 CellSize { get; set => Change(ref field, value); }

    public Vector2 Spacing { get; set => Change(ref field, value); }

    /// <summary>Cells in a row; 0 is as many as fit.</summary>
    public int Columns { get; set => Change(ref field, value); }

    public override Vector2 PreferredSize => SizeFor(ColumnsIn(SceneObject.Rectangle.Width));

    private protected override void Arrange(Vector2 size)
    {
        var columns = ColumnsIn(size.X);
        var start = new Vector2(Padding.X, Padding.W) + new Vector2(Align.X, 1 - Align.Y) * (size - SizeFor(columns));
        var index = 0;
        foreach (var child in SceneObject._children)
        {
            if (!TakesPart(child))
                continue;
            Put(child, start + (CellSize + Spacing) * new Vector2(index % columns, index / columns), CellSize);
            index++;
        }
    }

    private int ColumnsIn(float width)
    {
        if (Columns > 0)
            return Columns;
        var fitting = (width - Padding.X - Padding.Z + Spacing.X) / (CellSize.X + Spacing.X);
        // A hair of tolerance: a width worked out from the cells must hold them.
        return fitting >= 1 ? (int)(fitting + 0.001f) : 1;
    }

    private Vector2 SizeFor(int columns)
    {
        var count = 0;
        foreach (var child in SceneObject._children)
            count += TakesPart(child) ? 1 : 0;
        var cells = new Vector2(Math.Min(columns, count), (count + columns - 1) / columns);
        return cells * (CellSize + Spacing) - (count > 0 ? Spacing : default) + new Vector2(Padding.X + Padding.Z, Padding.Y + Padding.W);
    }
}

/// <summary>Leads news about widgets to the layout groups that place them.</summary>
internal static class LayoutChanges
{
    /// <summary>Tells that the children of an object changed, or the size that one of them wants.</summary>
    public static void Mark(SceneObject? parent)
    {
        // A group's own wish follows from its widgets, so whoever places the group must know too.
        while (parent is { Transform: Rectangle } && parent.Find<LayoutGroup>() is { } group && group.Invalidate())
            parent = parent.Parent;
    }
}
