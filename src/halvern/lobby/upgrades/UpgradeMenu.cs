/*
 * Runs an upgrade screen: it spawns the items, keeps track of the selected one, unfolds the frame
 * and buys levels. Init builds the column once from the handler, OnActive resets and redraws it at
 * each opening, and Show starts the task that ends by letting clicks through. A toggle that goes
 * on leads through Select to SetItem, where the handler fills the panels for that index. A
 * purchase tells the handler, then rereads the records and redraws the same selection.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;

namespace Halvern.LobbyNew;

using Engine;
using Halvern.Battle.UI;
using R3;
using static StringTable;

/// <summary>
/// A column of things to improve, what the selected one does, and the button that buys its next level. The things come
/// from the <see cref="UpgradeMenuHandler"/> beside it; the name of its object is the id of its title.
/// </summary>
public sealed class UpgradeMenu : Menu
{
    /// <summary>Other battleships may have more items than the one that the lobby starts with.</summary>
    private const int LeastWidgets = 6;

    internal Image _outline = null!;
    internal UpgradeAttributeWindow _upgradeAttributes = null!;
    internal UpgradeDescription _upgradeDescription = null!;
    internal UpgradeButton _upgradeButton = null!;
    internal Rectangle _bottomArea = null!;
    internal ToggleGroup _upgradeItemGroup = null!;
    internal Template _upgradeItemTemplate = null!;
    internal Rectangle _backButton = null!;
    internal Text _menuTitle = null!;
    internal SceneObject _blocker = null!;
    internal LevelUpWindow _levelUpWindow = null!;
    internal UnlockWindow _unlockWindow = null!;

    /// <summary>
    /// The place in this list is the index that the handler is asked with. The list can be longer
    /// than the handler's present count; the surplus is hidden.
    /// </summary>
    private readonly List<UpgradeItem> _items = [];
    /// <summary>
    /// OnActive sets Inactive, Show goes on only if TryActivate agrees, and ShowFrameTask sets
    /// Active once the frame stands. Purchases need Active.
    /// </summary>
    private ShowState _state;
    /// <summary>
    /// -1 while nothing is selected; otherwise a place in _items.
    /// </summary>
    private int _selectedItemIndex = -1;
    private Vector2 _outlineEnd;
    private Slide _bottomAreaSlide;
    private Slide _backButtonSlide;

    public UpgradeMenuHandler Handler { get; set; } = null!;

    /// <summary>Whether something can be bought now, as of the last <see cref="RefreshItems"/>.</summary>
    public bool HasUpgradableItem => _items.Take(Handler.UpgradeItemCount).Any(item => item.Info.Upgradable);

    /// <summary>Buys the next level if it may be bought now; answers whether that has happened.</summary>
    public static bool Upgrade(UpgradeInfo info)
    {
        ArgumentNullException.ThrowIfNull(info);
        return info.Upgradable && info.Upgrade();
    }

    public override void Init()
    {
        _menuTitle.Value = GetText(SceneObject.Name);
        Handler.OnInit();
        var count = Handler.UpgradeItemCount;
        // With 4 items on offer, 6 widgets are still made; the last two borrow the record of item
        // 0 until RefreshItems hides them or gives them their own.
        for (var i = 0; i < Math.Max(count, LeastWidgets); i++)
        {
            var (nameId, info) = Handler.GetUpgradeInfo(i < count ? i : 0);
            AddUpgradeItem(nameId, info);
        }

        // The full size is taken here, before the first unfolding, which needs it as its goal.
        _outlineEnd = _outline.SceneObject.Rectangle.Size;
        (_bottomAreaSlide, _backButtonSlide) = (Slide.FromBelow(_bottomArea), Slide.FromLeft(_backButton));
    }

    public override void OnActive()
    {
        base.OnActive();
        _outline.Alpha = 0;
        _upgradeAttributes.SceneObject.Active = _upgradeDescription.SceneObject.Active = _upgradeButton.SceneObject.Active = false;
        _backButton.SceneObject.Active = _bottomArea.SceneObject.Active = false;
        _blocker.Active = true;

        // The records must be fresh before the selection is restored, since SetItem reads Info
        // from the selected item.
        RefreshItems();
        RestoreSelection();
        _state = ShowState.Inactive;
        Handler.OnActive();
    }

    public override void Show()
    {
        if (!_state.TryActivate())
            return;

        this.StartTask(ShowFrameTask());
    }

    public override void OnDeactive()
    {
        Handler.OnDeactive();
        _state = ShowState.NONE;
        base.OnDeactive();
    }

    public void OnClickUpgrade()
    {
        // Besides ignoring early clicks, this ensures that OnActive has already made a selection,
        // so the index below is valid.
        if (_state != ShowState.Active)
            return;

        UISoundManager.Instance.Play(UISounds.Confirm);
        var item = _items[_selectedItemIndex];
        if (!Upgrade(item.Info))
            return;

        Handler.OnUpgradeItem(_selectedItemIndex);
        RefreshItems();
        SetItem();
        // RefreshItems has given the item its record anew, so the flag and the level shown below
        // are read after the purchase.
        if (item.Info.ReleaseUnlockFlag is { Length: > 0 } flag)
            Release(flag);
        this.StartTask(PopUps.Play(_levelUpWindow, () => _levelUpWindow.Show(item.Name, item.Info.UpgradeValue)));
    }

    /// <summary>Shows the items of the selected battleship as they are now; the selection stays.</summary>
    public void RefreshItems()
    {
        var count = Handler.UpgradeItemCount;
        foreach (var (index, item) in _items.Index())
        {
            // A hidden item keeps its old record, which is why HasUpgradableItem looks only at the
            // first items up to the count.
            item.SceneObject.Active = index < count;
            if (index >= count)
                continue;
            var (nameId, info) = Handler.GetUpgradeInfo(index);
            item.InfoUpdate(GetText(nameId), info);
            item.Set();
        }
    }

    private void AddUpgradeItem(string nameId, UpgradeInfo info)
    {
        // The count is read before the item is added, so it is the item's own place, and the
        // subscription below keeps it.
        var (item, index) = (_upgradeItemTemplate.Spawn(_upgradeItemGroup.SceneObject).Require<UpgradeItem>(), _items.Count);
        item.Init(GetText(nameId), info, _upgradeItemGroup);
        item.ValueStream().Where(isOn => isOn).Subscribe(_ => Select(index));
        _items.Add(item);
    }

    private void RestoreSelection()
    {
        // The last battleship may have had more items than this one.
        if (_selectedItemIndex >= Handler.UpgradeItemCount)
            _selectedItemIndex = -1;

        // If item 5 was selected and only 4 items remain, the index has become -1 and switching on
        // item 0 selects it through its stream. A selection that still fits has its toggle on
        // already, so the panels are redrawn directly.
        if (_selectedItemIndex < 0)
            _items[0].IsOn = true;
        else
            SetItem();
    }

    private void Select(int index)
    {
        // Silent when the menu itself makes the first selection, as the index is still -1 then.
        if (_selectedItemIndex >= 0)
            UISoundManager.Instance.Play(UISounds.Confirm);
        _selectedItemIndex = index;
        SetItem();
    }

    private void SetItem()
    {
        Handler.OnSetItem(_selectedItemIndex, _upgradeAttributes, _upgradeDescription);
        _upgradeButton.Set(_items[_selectedItemIndex].Info.Upgradable);
    }

    private void Release(string flag)
    {
        Player.SetUnlockFlag(flag);
        Player.Save();
        this.StartTask(PopUps.Play(_unlockWindow, () => _unlockWindow.Show(flag)));
    }

    private IEnumerator ShowFrameTask()
    {
        this.StartTask(FocusBackground(inner: (3, 1.5f), outer: (6, 3)));
        yield return Steps.Wait();
        this.StartTask(_backButtonSlide.Play());
        this.StartTask(_bottomAreaSlide.Play());
        // The slides above run alongside; only the unfolding is waited for, so the blocker stays
        // until the outline has its full size.
        yield return Steps.Unfold(_outline, _outlineEnd);
        yield return Steps.Wait();

        _blocker.Active = false;
        _state = ShowState.Active;
        Handler.OnShow();
        _upgradeAttributes.SceneObject.Active = true;
        _upgradeAttributes.Show();
        yield return Steps.Wait();
        _upgradeDescription.SceneObject.Active = true;
        _upgradeDescription.Show();
        yield return Steps.Wait();
        _upgradeButton.SceneObject.Active = true;
        _upgradeButton.Show();
    }
}
