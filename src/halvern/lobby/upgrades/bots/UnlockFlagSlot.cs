namespace Halvern.LobbyNew;

using Engine;

/// <summary>A place for an assist bot, locked until the captain holds its flag.</summary>
public sealed class UnlockFlagSlot : Component
{
    internal SceneObject? _icon;
    internal SceneObject? _lock;
    internal SceneObject? _blocker;
    internal SceneObject _equipableIcon = null!;

    /// <summary>An empty one locks nothing.</summary>
    internal string _unlockFlag = "";

    public bool IsLocked => !PlayerManager.Instance.HasUnlockFlag(_unlockFlag);

    /// <summary>No bot can be put into a slot yet.</summary>
    public bool IsEmpty => true;

    public bool IsEquipable() => !IsLocked;

    /// <summary>Shows whether it is locked now.</summary>
    public void Init()
    {
        _icon?.Active = !IsLocked;
        _lock?.Active = IsLocked;
        _blocker?.Active = IsLocked;
    }

    public void EquipIconSet() => _equipableIcon.Active = IsEquipable();

    public void Set()
    {
        Init();
        EquipIconSet();
    }
}
