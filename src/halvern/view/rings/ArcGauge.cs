using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;

namespace Halvern.Battle.UI;

using Engine;

/// <summary>
/// A gauge bent into an arc that starts on its x axis. Its material's texture is cut in nine, for the band, the borders
/// and the caps; texels count from the lower left, and those of borders, caps and markers are as large as its own units.
/// </summary>
/// <remarks>Its mesh is rows of four corners, from the inside out: a cap, the band's start, its divisions, its end, a cap.</remarks>
public sealed class ArcGauge : RingShape
{
    private const int Columns = 4;

    internal Vector2 _texelStartPoint;

    /// <summary>The thickness of the two borders, and the length of the two caps.</summary>
    internal Vector2 _borderSize = Vector2.One;

    /// <summary>The texture's middle piece: across the band, and along it.</summary>
    internal Vector2 _centerRectSize = Vector2.One;

    /// <summary>The most degrees that one segment spans.</summary>
    internal float _divideAngle = 3;

    internal float _width = 1;

    /// <summary>To the inner edge of the band.</summary>
    internal float _radius = 1;

    /// <summary>Degrees at full length.</summary>
    internal float _angle;

    /// <summary>Lets it run clockwise.</summary>
    internal bool _invertDirection;

    /// <summary>Puts a mark outside each end.</summary>
    internal bool _marker;

    internal Vector2 _markerTexelStartPoint;

    /// <summary>Along the arc, and outwards.</summary>
    internal Vector2 _markerSize = Vector2.One;

    internal float _markerOffset;

    /// <summary>Along the full arc: a shorter gauge shows only its beginning.</summary>
    internal ColorRamp _color = new();

    private readonly Mesh _mesh = new();
    private float[] _radii = [];
    private int _segments;
    private float _endAngle;
    private float _capLength;
    private bool _hasMarker;
    private float _length;

    /// <summary>How much of the arc is drawn: 0 to 1.</summary>
    public float Length
    {
        get => _length;
        set => Set(Maths.Clamp01(value));
    }

    private int Rows => _segments + 3;

    /// <summary>Draws any length, also beyond the full arc.</summary>
    public void Set(float length)
    {
        _length = length;
        var end = Outwards(_endAngle * length);
        SetRow(0, Vector3.UnitX, 0, shift: -_capLength);
        for (var i = 0; i <= _segments; i++)
        {
            var place = length * i / _segments;
            SetRow(1 + i, Outwards(_endAngle * place), place, shift: 0);
        }
        SetRow(Rows - 1, end, length, shift: _capLength);

        if (_hasMarker)
        {
            SetMarker(Rows, Vector3.UnitX, 0);
            SetMarker(Rows + 1, end, length);
        }
        _mesh.RecomputeBounds();
    }

    protected override void OnCreated()
    {
        var sign = _invertDirection ? -1 : 1;
        (_endAngle, _capLength, _hasMarker) = (sign * _angle, sign * _borderSize.Y, _marker);
        _segments = (int)(_angle / _divideAngle) + 1;
        _radii = [_radius - _borderSize.X, _radius, _radius + _width, _radius + _width + _borderSize.X];

        _mesh.Uvs = [.. Texels().Select(UvOf)];
        _mesh.Triangles = [.. Quads().SelectMany(corners => corners)];
        _mesh.Positions = new Vector3[_mesh.Uvs.Length];
        _mesh.Colors = new Color32[_mesh.Uvs.Length];
        Renderer.Mesh = _mesh;
        Set(1);
    }

    private void SetRow(int row, Vector3 direction, float place, float shift)
    {
        for (var column = 0; column < Columns; column++)
            _mesh.Positions[row * Columns + column] = direction * _radii[column] + Across(direction) * shift;
        Paint(row, place);
    }

    /// <summary>A marker's four corners follow the band like one more row.</summary>
    private void SetMarker(int row, Vector3 direction, float place)
    {
        var inner = direction * (_radius + _width + 2 * _borderSize.X + _markerOffset);
        var outer = inner + direction * _markerSize.Y;
        var side = Across(direction) * _markerSize.X / 2;
        ReadOnlySpan<Vector3> corners = [inner + side, inner - side, outer + side, outer - side];
        corners.CopyTo(_mesh.Positions.AsSpan(row * Columns));
        Paint(row, place);
    }

    private void Paint(int row, float place) => _mesh.Colors.AsSpan(row * Columns, Columns).Fill(_color.Evaluate(place));

    private IEnumerable<Vector2> Texels()
    {
        var (border, center) = (_borderSize, _centerRectSize);
        float[] columns = [0, border.X, border.X + center.X, 2 * border.X + center.X];
        float[] rows = [0, .. Enumerable.Range(0, _segments + 1).Select(i => border.Y + center.Y * i / _segments), 2 * border.Y + center.Y];
        var band = rows.SelectMany(_ => columns, (y, x) => _texelStartPoint + new Vector2(x, y));

        Vector2[] square = [Vector2.Zero, Vector2.UnitX, Vector2.UnitY, Vector2.One];
        var marker = square.Select(corner => _markerTexelStartPoint + corner * _markerSize);
        return _hasMarker ? [.. band, .. marker, .. marker] : band;
    }

    private Vector2 UvOf(Vector2 texel)
    {
        var texture = Renderer.Material.Texture!;
        return Sprite.Of(texture).Uv(texel.X / texture.Width, texel.Y / texture.Height);
    }

    private IEnumerable<ushort[]> Quads()
    {
        for (var row = 0; row < Rows - 1; row++)
        {
            for (var first = row * Columns; first < (row + 1) * Columns - 1; first++)
                yield return Quad(first, first + Columns);
        }
        if (!_hasMarker)
            yield break;
        yield return Quad(Rows * Columns, Rows * Columns + 2);
        yield return Quad((Rows + 1) * Columns, (Rows + 1) * Columns + 2);
    }

    /// <summary>Between two neighbouring corners and the two that face them.</summary>
    private static ushort[] Quad(int near, int far) => Corners(near, far, far + 1, near, far + 1, near + 1);
}
