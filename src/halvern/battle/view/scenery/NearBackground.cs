/*
 * Keeps the cells around the view filled with tiles, each an empty parent for a random number of
 * pieces. The base class moves the layer in each late frame and then calls Cover, which passes the
 * wanted rectangle to the grid; the grid gets and gives back tiles through TakeTile and
 * ReleaseTile. Pieces return to their pools, while the bare tiles wait on a stack of their own.
 */
using System.Collections.Generic;
using System.Numerics;

namespace Halvern.Battle;

using Engine;
using Tarn;

/// <summary>An endless field of pooled pieces, scattered cell by cell around the view.</summary>
public sealed class NearBackground : BackgroundLayer
{
    internal Template[] _templates = [];
    internal Vector2 _cellSize = Vector2.One;

    /// <summary>How far behind the layer a piece may reach.</summary>
    internal float _depth = 0;

    internal int _minCount = 1;
    internal int _maxCount = 1;

    /// <summary>Degrees about the line of sight.</summary>
    internal Range _rotation = null!;

    internal Range _scale = new(1, 1);

    /// <summary>How often a piece that overlaps another one of its cell looks for a new place.</summary>
    internal int _overlapCheckCount = 0;

    /// <summary>How far beyond the view cells are filled: turned pieces and their glows stick out of theirs.</summary>
    internal float _margin = 0;

    private readonly Stack<SceneObject> _freeTiles = [];
    private readonly List<Bounds> _placed = [];
    private readonly IRandom _random = EngineRandom.Instance;
    private PoolManager _pools = null!;
    private TileGrid _grid = null!;

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        _pools = PoolManager.Instance;
        foreach (var template in _templates)
            _pools.CreatePool(template);
        _grid = new(TakeTile, ReleaseTile);
    }

    protected override void Cover(Vector2 center, Vector2 half)
    {
        // Cells are laid out in the layer's own space, so its position is taken off; this holds
        // only while the layer is neither turned nor scaled.
        var (middle, reach) = (center - Transform.Position.AsVector2(), half + new Vector2(_margin));
        _grid.Cover(middle - reach, middle + reach, _cellSize);
        if (DebugDraw.Enabled)
            _grid.DrawCells(_cellSize);
    }

    private SceneObject TakeTile(int x, int y)
    {
        var tile = _freeTiles.TryPop(out var free) ? free : new SceneObject("").AddToScene(SceneObject);
        tile.Name = $"Tile({x}, {y})";
        tile.Transform.LocalPosition = new(new Vector2(x, y) * _cellSize, 0);
        tile.Active = true;

        // Scatter compares a piece only with those listed here, so the list must start empty for
        // each cell.
        _placed.Clear();
        for (var count = _random.Next(_minCount, _maxCount + 1); count > 0; count--)
            Scatter(tile);
        return tile;
    }

    private void ReleaseTile(SceneObject tile)
    {
        // Counting down keeps the index valid when a despawned piece leaves the tile's children.
        for (var i = tile.Children.Count - 1; i >= 0; i--)
            _pools.Despawn(tile.Children[i]);
        tile.Active = false;
        _freeTiles.Push(tile);
    }

    private void Scatter(SceneObject tile)
    {
        var piece = _pools.Spawn(_random.Choice<Template>(_templates));
        piece.Transform.SetLocalScale(_scale.GetRandomValue(_random));
        // Read after scaling, so the extents fit the piece's final size; the turn set below is not
        // counted in them.
        var extents = piece.FindBelow<Renderer>()!.Bounds.Extents;

        var place = PlaceFor(extents);
        // When the tries run out, the last place is kept even if it overlaps; with 0 tries the
        // first is taken unchecked.
        for (var tries = _overlapCheckCount; tries > 0 && Overlaps(place); tries--)
            place = PlaceFor(extents);
        _placed.Add(place);

        piece.SetParent(tile, keepWorld: false);
        piece.Transform.LocalPosition = place.Center;
        piece.Transform.LocalAngles = new(0, 0, _rotation.GetRandomValue(_random));
    }

    /// <summary>Somewhere wholly inside a cell.</summary>
    private Bounds PlaceFor(Vector3 extents)
    {
        // In a cell 10 wide, a piece with extent 2 has room 6, so its centre falls between 2 and
        // 8.
        var room = new Vector3(_cellSize, _depth) - 2 * extents;
        return new(extents + room * new Vector3(_random.NextSingle(), _random.NextSingle(), _random.NextSingle()), extents);
    }

    private bool Overlaps(Bounds place)
    {
        foreach (var other in _placed)
        {
            // Each box counts as the sphere around it: extents of 3, 4 and 0 give a radius of 5.
            // Places may be refused although the boxes would not touch.
            if (Vector3.Distance(place.Center, other.Center) < place.Extents.Length() + other.Extents.Length())
                return true;
        }
        return false;
    }
}
