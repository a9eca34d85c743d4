using System;

namespace Halvern.LobbyNew;

using Engine;

/// <summary>Leads to one battleship. It shows its number, or a padlock until the ship has joined.</summary>
public sealed class Dot : Component
{
    internal Text _text = null!;
    internal Button _button = null!;
    internal Image _lockIcon = null!;

    /// <param name="number">From 1.</param>
    public void SetNumber(int number)
    {
        _text.Value = $"{number}";
        SetLockIcon(number);
    }

    public void SetAction(Action action) => _button.Clicked += action;

    /// <inheritdoc cref="SetNumber"/>
    public void SetLockIcon(int number)
    {
        var isLocked = PlayerManager.Instance.Battleships[number - 1].IsLocked;
        (_lockIcon.SceneObject.Active, _text.SceneObject.Active) = (isLocked, !isLocked);
    }
}
