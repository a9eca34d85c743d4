namespace Halvern.LobbyNew;

using Engine;

/// <summary>Gives the <see cref="UpgradeMenu"/> on its object the items, and shows the selected one.</summary>
public abstract class UpgradeMenuHandler : Component
{
    /// <summary>At least one; it may differ from battleship to battleship.</summary>
    public abstract int UpgradeItemCount { get; }

    /// <summary>No menu has one yet.</summary>
    public virtual StandardAchievement? UpgradeCompleteAchievement => null;

    private protected static PlayerManager Player => PlayerManager.Instance;

    private protected static Reveal Steps => Reveal.OnGameTime;

    /// <summary>Once, before the first item is asked for.</summary>
    public virtual void OnInit()
    {
    }

    /// <summary>At each opening, after the first <see cref="OnSetItem"/>.</summary>
    public abstract void OnActive();

    public abstract void OnDeactive();

    /// <summary>When the menu's frame stands and what it holds appears.</summary>
    public abstract void OnShow();

    /// <summary>At each selection and after each upgrade.</summary>
    public abstract void OnSetItem(int index, UpgradeAttributeWindow upgradeAttributes, UpgradeDescription upgradeDescription);

    /// <summary>After an upgrade, before the menu is drawn anew.</summary>
    public virtual void OnUpgradeItem(int index)
    {
    }

    /// <summary>The id of an item's name, and its record in the profile.</summary>
    public abstract (string NameId, UpgradeInfo Info) GetUpgradeInfo(int index);

    protected sealed override void OnCreated() => Require<UpgradeMenu>().Handler = this;

    private protected int Checked(int index) => Argument.InRange(index, 0, UpgradeItemCount - 1);

    /// <summary>What an item says at its last level; none before.</summary>
    private protected string? MaxLevelText(int index) => GetUpgradeInfo(index) is (var nameId, { ReachedMaxValue: true })
        ? StringTable.GetText("UpgradeMenu_ReachedMaxLevel", StringTable.GetText(nameId))
        : null;
}
