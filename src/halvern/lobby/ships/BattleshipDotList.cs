/*
 * Spawns the dots in table order, so that a dot's place in the list is its battleship's index, and
 * moves a single ring decoration to the shown one, while clicks go back to MainMenu.
 */
using System.Collections.Generic;
using System.Numerics;

namespace Halvern.LobbyNew;

using Engine;

/// <summary>A dot for each battleship, with a ring around that of the shown one.</summary>
public sealed class BattleshipDotList : Component
{
    internal Template _dot = null!;
    internal DotDeco _selectDeco = null!;
    internal MainMenu _mainMenu = null!;

    private readonly List<Dot> _dots = [];

    public void Init(int index)
    {
        _selectDeco.Init();
        Mark(index);
        // Read again, as a ship may have been unlocked since the dots were made.
        for (var i = 0; i < _dots.Count; i++)
            _dots[i].SetLockIcon(i + 1);
    }

    public void Set(int index)
    {
        Mark(index);
        _selectDeco.Active();
    }

    protected override void OnCreated()
    {
        for (var i = 0; i < BattleshipTable.Instance.GetCount(); i++)
        {
            // The index is copied because closures share the loop variable; without the copy each
            // dot would report the final count.
            var (dot, index) = (_dot.Spawn(SceneObject).Require<Dot>(), i);
            dot.SetNumber(index + 1);
            dot.SetAction(() => _mainMenu.OnClickDot(index));
            _dots.Add(dot);
        }
    }

    private void Mark(int index)
    {
        _selectDeco.SceneObject.SetParent(_dots[index].SceneObject, keepWorld: false);
        _selectDeco.SceneObject.Rectangle.AnchoredPosition = Vector2.Zero;
        foreach (var dot in _dots)
            dot._button.IsSelected = dot == _dots[index];
    }
}
