using System;
using System.Collections.Generic;
using System.Numerics;

namespace Halvern.Battle;

using Engine;
using Tarn;

/// <summary>Keeps a tile in each cell that a moving rectangle touches. Cells that stay inside keep theirs.</summary>
/// <param name="take">Gives the tile of a cell, by column and row.</param>
/// <param name="release">Takes a tile back.</param>
internal sealed class TileGrid(Func<int, int, SceneObject> take, Action<SceneObject> release)
{
    private readonly Dictionary<(int X, int Y), SceneObject> _tiles = [];
    private Cells _cells;

    public void Cover(Vector2 min, Vector2 max, Vector2 cellSize)
    {
        var (first, last) = (min / cellSize, max / cellSize);
        var cells = new Cells(Floor(first.X), Floor(first.Y), Floor(last.X) + 1, Floor(last.Y) + 1);
        if (cells == _cells)
            return;
        _cells = cells;

        // Those that leave go first, so that the new ones can be made of them.
        foreach (var (cell, tile) in _tiles)
        {
            if (!cells.Contains(cell.X, cell.Y) && _tiles.Remove(cell))
                release(tile);
        }
        for (var y = cells.YStart; y < cells.YEnd; y++)
        {
            for (var x = cells.XStart; x < cells.XEnd; x++)
            {
                if (!_tiles.ContainsKey((x, y)))
                    _tiles.Add((x, y), take(x, y));
            }
        }
    }

    /// <summary>Outlines the cells in green.</summary>
    public void DrawCells(Vector2 cellSize)
    {
        foreach (var tile in _tiles.Values)
        {
            var place = tile.Transform;
            DebugDrawUtils.DrawRect(
                place.Position, place.PointToWorld(new(cellSize.X, 0, 0)),
                place.PointToWorld(new(cellSize, 0)), place.PointToWorld(new(0, cellSize.Y, 0)), new(0, 1, 0));
        }
    }

    private static int Floor(float value) => (int)MathF.Floor(value);

    /// <summary>The ends lie one past the last column and row.</summary>
    private readonly record struct Cells(int XStart, int YStart, int XEnd, int YEnd)
    {
        public bool Contains(int x, int y) => x >= XStart && x < XEnd && y >= YStart && y < YEnd;
    }
}
