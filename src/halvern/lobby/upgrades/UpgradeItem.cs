/*
 * Draws one entry of an upgrade column from an UpgradeInfo and reports when its toggle is
 * switched. Init takes the first record and joins the toggle group; later InfoUpdate swaps the
 * record and Set draws it, so a caller that wants the new values seen calls both in that order.
 * The toggle alone holds the selection, and both Set and the toggle's change handler pass through
 * ShowSelection to mirror it.
 */
using System;

namespace Halvern.LobbyNew;

using Engine;
using R3;

/// <summary>One thing in an upgrade menu's column, with its level and what the next one costs.</summary>
public sealed class UpgradeItem : Component
{
    internal Toggle _toggle = null!;

    /// <summary>Its parent is shown and hidden with it.</summary>
    internal Text _level = null!;

    internal Image _lock = null!;
    internal Text _name = null!;

    /// <summary>Its parent is shown and hidden with it.</summary>
    internal Text _cost = null!;

    internal Text _status = null!;
    internal Image _deco = null!;
    internal SceneObject _upgradableIcon = null!;
    internal SceneObject _blocker = null!;
    internal Image _resourceIcon = null!;
    internal Image _adamantine = null!;

    public string Name => _name.Value;

    public UpgradeInfo Info { get; private set; } = null!;

    public bool IsOn
    {
        get => _toggle.IsOn;
        set => _toggle.IsOn = value;
    }

    private bool CostsMinerals => Info.UpgradeCashType == CashType.TierUPCash;

    public void Init(string name, UpgradeInfo info, ToggleGroup group)
    {
        // Comes first, because CostsMinerals and Set both read Info.
        InfoUpdate(name, info);
        _toggle.Group = group ?? throw new ArgumentNullException(nameof(group));
        (_adamantine.Enabled, _resourceIcon.Enabled) = (CostsMinerals, !CostsMinerals);
        Set();
    }

    public void InfoUpdate(string name, UpgradeInfo info)
    {
        ArgumentNullException.ThrowIfNull(info);
        (_name.Value, Info) = (name, info);
    }

    /// <summary>Draws it anew from its record.</summary>
    public void Set()
    {
        // Three states come out of two flags: locked, on sale, or at the last level. Only an item
        // on sale shows its cost; the other two show the status text in its place.
        var (isLocked, isOnSale) = (Info.IsLocked, !Info.IsLocked && !Info.ReachedMaxValue);
        _toggle.IsInteractable = !isLocked;
        _lock.SceneObject.Active = isLocked;
        _level.SceneObject.Parent!.Active = !isLocked;
        _level.Value = $"{Info.UpgradeValue:00}";
        _upgradableIcon.Active = Info.Upgradable;

        _cost.SceneObject.Parent!.Active = isOnSale;
        _cost.Value = $"{Info.UpgradeCost}";
        // A lack of cash wins over the colour of the currency.
        _cost.Color = !Info.HaveEnoughCash ? Palette.Danger : CostsMinerals ? Palette.RewardText : Palette.StoneText;
        _status.SceneObject.Active = !isOnSale;
        _status.Value = StringTable.GetText(isLocked ? "UpgradeMenu_Locked" : "UpgradeMenu_MaxLevel");
        _status.Color = isLocked ? Palette.Text : Palette.Holo;
        ShowSelection();
    }

    /// <summary>Whether it is selected: at once, then at each change.</summary>
    public Observable<bool> ValueStream() => _toggle.Values;

    protected override void OnCreated() => _toggle.Changed += OnChanged;

    private void OnChanged(bool isOn)
    {
        // Ends a blink that is still running, which would otherwise go on changing the alpha that
        // ShowSelection sets next.
        this.StopTasks();
        ShowSelection();
        if (isOn)
            this.StartTask(Reveal.OnGameTime.Blink(_deco));
    }

    private void ShowSelection()
    {
        _deco.Alpha = IsOn ? 1 : 0;
        _blocker.Active = IsOn || Info.IsLocked;
    }
}
