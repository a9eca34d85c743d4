using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;

namespace Halvern.LobbyNew;

using Engine;

/// <summary>The battleships to choose from, side by side. The chosen one stands in the middle and in the light.</summary>
public sealed class MainBackground : Background
{
    /// <summary>The models of each battleship, one for each tier.</summary>
    internal List<SceneObject> _battleships = [];

    internal List<SceneObject> _battleships2 = [];
    internal List<SceneObject> _battleships3 = [];

    internal SceneObject _pivot = null!;
    internal float _itemGab = 500;

    /// <summary>The light on each battleship.</summary>
    internal ShipLight[] _lights = [];

    private readonly Dictionary<int, List<SceneObject>> _battleshipDict = [];

    private static PlayerManager Player => PlayerManager.Instance;

    private float X
    {
        get => _pivot.Transform.LocalPosition.X;
        set => _pivot.Transform.LocalPosition = _pivot.Transform.LocalPosition with { X = value };
    }

    /// <summary>Shows each battleship of the player at its tier, with the selected one in the middle.</summary>
    public void Set()
    {
        (_battleshipDict[0], _battleshipDict[1], _battleshipDict[2]) = (_battleships, _battleships2, _battleships3);
        foreach (var model in _battleshipDict.Values.SelectMany(models => models))
            model.Active = false;
        foreach (var index in _battleshipDict.Keys)
        {
            Show(index);
            _lights[index].HasPower = Player.HasUnlockFlag(Player.Battleships[index].Data!.UnlockFlagId);
        }
        X = -Player.SelectedBattleshipIndex * _itemGab;
        Illuminate();
    }

    public IEnumerator ToRight() => ToSelect(Math.Min(Player.SelectedBattleshipIndex + 1, _battleshipDict.Count - 1));

    public IEnumerator ToLeft() => ToSelect(Math.Max(Player.SelectedBattleshipIndex - 1, 0));

    /// <summary>Selects a battleship at once and moves it into the middle.</summary>
    public IEnumerator ToSelect(int selectIndex)
    {
        Player.SelectedBattleshipIndex = selectIndex;
        Show(selectIndex);
        yield return FrameTasks.To(x => X = x, 0.5f, X, -selectIndex * _itemGab);
    }

    protected override void OnLateFrame(float seconds) => Illuminate();

    private void Show(int index) => _battleshipDict[index][Player.Battleships[index].UpgradeValue - 1].Active = true;

    private void Illuminate()
    {
        for (var i = 0; i < _lights.Length; i++)
            _lights[i].Brightness = 1 - MathF.Abs(X + i * _itemGab) / _itemGab;
    }
}
