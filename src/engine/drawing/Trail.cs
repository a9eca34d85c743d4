using System;
using System.Numerics;

namespace Engine;

/// <summary>A band along the way that the object came; disabling it hides it.</summary>
public sealed class Trail : Renderer, ISimulated
{
    // One trail is drawn at a time.
    private static Vertex[] _corners = [];
    private static ushort[] _triangles = [];

    private Point[] _points = new Point[32];
    private int _count;

    public Trail() => Material = Material.Additive;

    /// <summary>Its upper edge lies at the object, its lower one at the end; none is plain colour.</summary>
    public Sprite? Sprite { get; set; }

    /// <summary>How long each point stays.</summary>
    public float Lifetime { get; set; } = 0.5f;

    public float Width { get; set; } = 10;

    /// <summary>Multiplies the width from the object (0) to the end (1).</summary>
    public Curve? WidthAlong { get; set; }

    public Color Color { get; set; } = Color.White;

    /// <summary>Multiplies the colour from the object (0) to the end (1).</summary>
    public ColorRamp? ColorAlong { get; set; }

    /// <summary>The object must go this far before there is another point.</summary>
    public float Spacing { get; set; } = 4;

    internal override Texture? MainTexture => Sprite?.Texture;

    protected override Bounds LocalBounds => new(default, new(Width));

    /// <summary>Forgets all points, as after a leap to another place.</summary>
    public void Clear() => _count = 0;

    public override void Draw(DrawList list)
    {
        if (_count < 2)
            return;
        Reserve();

        var facing = Vector3.Cross(list.View.Right, list.View.Up);
        var area = Sprite?.Area ?? new(0, 0, 1, 1);
        var length = _count;
        for (var i = 0; i < length; i++)
        {
            // The newest point stands last.
            ref readonly var point = ref _points[length - 1 - i];
            var along = point.Age / Lifetime;
            var next = _points[Math.Max(0, length - 2 - i)].Position;
            var previous = _points[Math.Min(length - 1, length - i)].Position;
            var side = Maths.Normalize(Vector3.Cross(previous - next, facing)) * (Width / 2 * (WidthAlong?.Evaluate(along) ?? 1));
            Color32 color = ColorAlong is { } ramp ? Color * ramp.Evaluate(along) : Color;
            var v = area.Y + area.Height * along;
            _corners[2 * i] = new(point.Position - side, new(area.X, v), color);
            _corners[2 * i + 1] = new(point.Position + side, new(area.X + area.Width, v), color);
        }
        list.AddTriangles(Material, Sprite?.Texture, _corners.AsSpan(0, 2 * length), _triangles.AsSpan(0, 6 * (length - 1)));
    }

    void ISimulated.Simulate(float seconds)
    {
        var gone = 0;
        for (var i = 0; i < _count; i++)
        {
            _points[i].Age += seconds;
            if (_points[i].Age >= Lifetime)
                gone = i + 1;
        }
        _points.AsSpan(gone, _count - gone).CopyTo(_points);
        _count -= gone;

        // The newest point rides along until it is far enough from the one before.
        var position = Transform.Position;
        if (_count < 2 || Vector3.DistanceSquared(_points[_count - 2].Position, position) >= Spacing * Spacing)
        {
            if (_count == _points.Length)
                Array.Resize(ref _points, _count * 2);
            _count++;
        }
        _points[_count - 1] = new() { Position = position };
    }

    protected override void OnEnabled() => Rendering.Simulated.Add(this);

    protected override void OnDisabled()
    {
        Rendering.Simulated.Remove(this);
        Clear();
    }

    private void Reserve()
    {
        if (_corners.Length >= _count * 2)
            return;
        _corners = new Vertex[_points.Length * 2];
        _triangles = new ushort[_points.Length * 6];
        for (var i = 0; i < _points.Length; i++)
        {
            var first = 2 * i;
            ReadOnlySpan<int> band = [first, first + 1, first + 3, first, first + 3, first + 2];
            for (var corner = 0; corner < 6; corner++)
                _triangles[6 * i + corner] = (ushort)band[corner];
        }
    }

    private struct Point
    {
        public Vector3 Position;
        public float Age;
    }
}
