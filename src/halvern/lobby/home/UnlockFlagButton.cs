using System.Linq;

namespace Halvern.LobbyNew;

using Engine;

/// <summary>The padlock of a menu's button. What opens it may differ from battleship to battleship.</summary>
public sealed class UnlockFlagButton : Component
{
    /// <summary>Seen while the menu is open to the player.</summary>
    internal SceneObject? _icon;

    /// <summary>Seen while it isn't.</summary>
    internal SceneObject? _lock;

    /// <summary>Keeps touches away while it isn't.</summary>
    internal SceneObject? _blocker;

    /// <summary>One for each battleship, in their order. An empty one locks nothing, nor does one that is left out.</summary>
    internal string[] _unlockFlag = [];

    public bool IsLocked => !Player.HasUnlockFlag(_unlockFlag.ElementAtOrDefault(Player.SelectedBattleshipIndex));

    private static PlayerManager Player => PlayerManager.Instance;

    /// <summary>Shows whether it is locked now.</summary>
    public void Set()
    {
        var isLocked = IsLocked;
        if (_icon is not null)
            _icon.Active = !isLocked;
        if (_lock is not null)
            _lock.Active = isLocked;
        if (_blocker is not null)
            _blocker.Active = isLocked;
        if (Find<Button>() is { } button)
            button.IsInteractable = !isLocked;
    }
}
