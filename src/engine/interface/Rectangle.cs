using System;
using System.Numerics;

namespace Engine;

/// <summary>
/// A transform whose place and size are laid out inside its parent's rectangle. Laid-out values are worked out
/// when they are read. Nothing is clamped: a size may swing below zero, where it draws and hits nothing.
/// </summary>
/// <remarks><see cref="Engine.Place"/> has short forms for templates.</remarks>
public sealed class Rectangle : Transform
{
    private Vector2 _anchorMin = Anchor.Center;
    private Vector2 _anchorMax = Anchor.Center;
    private Vector2 _pivot = Anchor.Center;
    private Vector2 _anchoredPosition;
    private Vector2 _sizeDelta;

    // What the layout gives: the point of the parent that the anchored position counts from, and the size.
    private Vector2 _origin;
    private Vector2 _size;

    public Rectangle() : base(isLaidOut: true) { }

    /// <summary>The point of the parent that the lower left corner keeps to.</summary>
    public Vector2 AnchorMin
    {
        get => _anchorMin;
        set => Set(ref _anchorMin, value);
    }

    /// <summary>The point of the parent that the upper right corner keeps to.</summary>
    public Vector2 AnchorMax
    {
        get => _anchorMax;
        set => Set(ref _anchorMax, value);
    }

    /// <summary>The own point at which it is placed, turned and scaled.</summary>
    public Vector2 Pivot
    {
        get => _pivot;
        set => Set(ref _pivot, value);
    }

    /// <summary>The pivot's place, counted from the anchors.</summary>
    public Vector2 AnchoredPosition
    {
        get => _anchoredPosition;
        set
        {
            if (_anchoredPosition == value)
                return;
            _anchoredPosition = value;
            MarkStale();
        }
    }

    /// <summary>How much larger it is than the area between its anchors.</summary>
    public Vector2 SizeDelta
    {
        get => _sizeDelta;
        set => Set(ref _sizeDelta, value);
    }

    /// <summary>The lower left corner, counted from its anchor.</summary>
    public Vector2 OffsetMin
    {
        get => _anchoredPosition - _sizeDelta * _pivot;
        set
        {
            var change = value - OffsetMin;
            SizeDelta -= change;
            AnchoredPosition += change * (Vector2.One - _pivot);
        }
    }

    /// <summary>The upper right corner, counted from its anchor.</summary>
    public Vector2 OffsetMax
    {
        get => _anchoredPosition + _sizeDelta * (Vector2.One - _pivot);
        set
        {
            var change = value - OffsetMax;
            SizeDelta += change;
            AnchoredPosition += change * _pivot;
        }
    }

    /// <summary>The anchored position on one axis.</summary>
    public float X
    {
        get => _anchoredPosition.X;
        set => AnchoredPosition = _anchoredPosition with { X = value };
    }

    /// <inheritdoc cref="X"/>
    public float Y
    {
        get => _anchoredPosition.Y;
        set => AnchoredPosition = _anchoredPosition with { Y = value };
    }

    /// <summary>The laid-out size; setting it holds whatever the anchors are.</summary>
    public Vector2 Size
    {
        get
        {
            Update();
            return _size;
        }
        set => SizeDelta += value - Size;
    }

    /// <inheritdoc cref="Size"/>
    public float Width
    {
        get => Size.X;
        set => Size = Size with { X = value };
    }

    /// <inheritdoc cref="Size"/>
    public float Height
    {
        get => Size.Y;
        set => Size = Size with { Y = value };
    }

    /// <summary>Its corner and size in its own units; the pivot is the origin.</summary>
    public Rect Rect
    {
        get
        {
            var size = Size;
            return new(-_pivot.X * size.X, -_pivot.Y * size.Y, size.X, size.Y);
        }
    }

    /// <summary>Writes the four corners in the world: lower left, upper left, upper right, lower right.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        var rect = Rect;
        var (min, max) = (rect.Min, rect.Max);
        corners[0] = PointToWorld(new(min, 0));
        corners[1] = PointToWorld(new(min.X, max.Y, 0));
        corners[2] = PointToWorld(new(max, 0));
        corners[3] = PointToWorld(new(max.X, min.Y, 0));
    }

    private protected override Vector3 WorkOutPosition(Vector3 position)
    {
        if (Parent is Rectangle parent)
        {
            parent.SceneObject.Find<LayoutGroup>()?.Arrange();
            var outer = parent.Rect;
            var span = outer.Size * (_anchorMax - _anchorMin);
            _size = span + _sizeDelta;
            _origin = outer.Min + outer.Size * _anchorMin + span * _pivot;
        }
        else
        {
            (_size, _origin) = (_sizeDelta, Vector2.Zero);
        }
        return new(_origin + _anchoredPosition, position.Z);
    }

    private protected override void OnMoved(Vector3 position) => _anchoredPosition = position.AsVector2() - _origin;

    /// <summary>For whatever may change the size too, which a layout group above must know.</summary>
    private void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value)
            return;
        field = value;
        MarkStale();
        LayoutChanges.Mark(SceneObject?.Parent);
    }
}
