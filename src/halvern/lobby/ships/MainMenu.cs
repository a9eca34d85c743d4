/*
 * Drives the battleship screen around the selected index that Player holds. Init spawns the value
 * items and records resting positions, OnActive hides the parts and fills in the shown ship, and
 * Show plays the entrance. Arrows and dots both page through PageFrameTask, which lets the
 * background select the ship and then refreshes header, dots and details. The blocker is on during
 * the entrance and each page turn, and those tasks lift it themselves.
 */
using System.Collections;
using System.Collections.Generic;
using System.Numerics;

namespace Halvern.LobbyNew;

using Engine;
using Tarn;
using static StringTable;

/// <summary>
/// The choice of battleships. Paging selects a ship at once, so the upgrade menus work on the one that is shown; only
/// "ready" makes it the one that flies.
/// </summary>
public sealed class MainMenu : Menu
{
    private const float ArrowWay = 40;

    /// <summary>The share of their way at which the arrows stop, and their alpha there.</summary>
    private const float ArrowPeak = 0.5f;

    internal Image _outline = null!;
    internal Text _tileText = null!;
    internal Group _battleshipLevelGroup = null!;
    internal Text _levelText = null!;
    internal Image _battleshipLevel = null!;
    internal Image _battleshipName = null!;
    internal Sprite[] _battleshipTierSprites = [];
    internal Sprite[] _battleshipNameSprites = [];
    internal Rectangle _attributeBox = null!;
    internal Template _lobbyInfoItem = null!;
    internal UpgradeMenuInfoNotUnlockFlag _battleshipUpgradeMenuInfo = null!;
    internal UpgradeMenuInfo _turretUpgradeMenuInfo = null!;
    internal UpgradeMenuInfo _skillUpgradeMenuInfo = null!;
    internal Rectangle _bottomArea = null!;
    internal BattleshipDotList _dotList = null!;
    internal Button _readyButton = null!;
    internal BattleshipUnlockBlocker _battleshipUnlockBlocker = null!;
    internal SceneObject _blocker = null!;
    internal Text _selectedText = null!;

    // The arrows move and fade; the areas that take their clicks stand still.
    internal Image _toRightButton = null!;
    internal Image _toLeftButton = null!;
    internal Button _toRightArea = null!;
    internal Button _toLeftArea = null!;

    /// <summary>
    /// Keyed by the values of the ship that is shown during Init. Other ships must give the same
    /// keys, or SetValues finds no item for them.
    /// </summary>
    private readonly Dictionary<string, LobbyInfoItem> _infoDict = [];
    private ShowState _state;
    /// <summary>
    /// Null until the first OnActive.
    /// </summary>
    private MainBackground _background = null!;
    private Slide _bottomAreaSlide;
    /// <summary>
    /// This and the two ends below are resting values taken in Init. The animations reckon from
    /// them, because they overwrite the current ones.
    /// </summary>
    private Vector2 _outlineEnd;
    private float _attributeBoxEnd;
    private float _arrowEndPos;

    private static int ShownIndex => Player.SelectedBattleshipIndex;

    private static bool IsLastShown => ShownIndex == Player.Battleships.Length - 1;

    /// <summary>
    /// Built anew on each read from the selected ship and its first module, so it follows the
    /// paging.
    /// </summary>
    private static ShipValue[] ShownValues => ShipValue.MainOf(Player.Battleship.Data!, Player.Battleship.Modules[0].Data!);

    public override void Init()
    {
        foreach (var value in ShownValues)
        {
            _infoDict[value.Key] = _lobbyInfoItem.Spawn(_attributeBox.SceneObject).Require<LobbyInfoItem>();
            _infoDict[value.Key].Init(GetText(value.LabelId), value.Value);
        }
        _tileText.Value = GetText("BattleshipSelectMenu");

        _bottomAreaSlide = Slide.FromBelow(_bottomArea);
        _outlineEnd = _outline.SceneObject.Rectangle.Size;
        _attributeBoxEnd = _attributeBox.Y;
        // The left arrow's X serves for both; MoveArrows negates it for the right one.
        _arrowEndPos = _toLeftButton.SceneObject.Rectangle.X;
    }

    public override void OnActive()
    {
        base.OnActive();
        var background = BackgroundManager.Instance;
        background.ScanLineStrength = background.ScanLineScrollTileAmount = background.VignetteIntensity = 0;
        // Fetched on each opening; the current background has to be a MainBackground by then, or
        // the cast throws.
        _background = (MainBackground)background.Current!;
        _background.Set();

        _outline.Alpha = _battleshipLevelGroup.Alpha = 0;
        _attributeBox.SceneObject.Active = _bottomArea.SceneObject.Active = false;
        _toLeftButton.SceneObject.Active = _toRightButton.SceneObject.Active = false;
        _blocker.Active = true;
        // Filled in before Show, so that the entrance already reveals the values of the selected
        // ship.
        SetHeader();
        SetDetails();
        _state = ShowState.Inactive;
    }

    public override void Show()
    {
        if (!_state.TryActivate())
            return;

        // Moves the rings to the selected ship and rereads the padlocks on each opening.
        _dotList.Init(ShownIndex);
        this.StartTask(ShowFrameTask());
    }

    public override void OnDeactive()
    {
        _state = ShowState.NONE;
        base.OnDeactive();
    }

    public void OnClickRight()
    {
        // At the last ship the click does nothing and makes no sound; there is no wrap to the
        // first.
        if (!IsLastShown)
            Page(_background.ToRight());
    }

    public void OnClickLeft()
    {
        if (ShownIndex > 0)
            Page(_background.ToLeft());
    }

    public void OnClickDot(int dotIndex)
    {
        if (dotIndex != ShownIndex)
            Page(_background.ToSelect(dotIndex));
    }

    public void OnClickReady()
    {
        UISoundManager.Instance.Play(UISounds.Confirm);
        ServerManager.Instance.ChooseMainBattleship(ShownIndex);
        // Comes after the choice, because it compares the shown ship with the main one.
        SetReadyButton();
    }

    /// <summary>
    /// Drops the paging: with ship 3 shown and ship 1 as the main one, the selection returns to 1.
    /// </summary>
    public void OnClickBack() => Player.SelectedBattleshipIndex = Player.MainBattleshipIndex;

    private IEnumerator ShowFrameTask()
    {
        BackgroundManager.Instance.InnerBlurIntensity = BackgroundManager.Instance.OuterBlurIntensity = 0;
        yield return Steps.Wait();
        this.StartTask(_bottomAreaSlide.Play());
        yield return Steps.Unfold(_outline, _outlineEnd);
        yield return Steps.Wait();

        // Lifted before the remaining steps, because PulseArrows does not end and nothing after it
        // would run.
        _blocker.Active = false;
        _state = ShowState.Active;
        this.StartTask(Steps.FadeIn(_battleshipLevelGroup));
        this.StartTask(LowerAttributeBox());
        yield return Steps.Wait(Reveal.Tick);
        yield return PulseArrows();
    }

    private IEnumerator LowerAttributeBox()
    {
        // There is no yield in this method, so this line runs at the call itself and not with the
        // first step of the movement.
        _attributeBox.SceneObject.Active = true;
        // With a height of 200 the box starts 300 off its resting Y and reaches it when the share
        // is 1.
        var way = 1.5f * _attributeBox.Height;
        return Steps.To(share => _attributeBox.Y = _attributeBoxEnd + way * (1 - share), easing: EasingFunctionType.ExpoOut);
    }

    private IEnumerator PulseArrows()
    {
        _toLeftButton.SceneObject.Active = _toRightButton.SceneObject.Active = true;
        while (true)
        {
            // The left arrow goes from 40 to 20 units off its measured X while the alpha rises
            // from 0 to 0.5. The fade then takes the alpha to 0 where the arrow stands, so its
            // jump back to the start is not seen.
            yield return FrameTasks.To(MoveArrows, 1, 0, ArrowPeak, EasingFunctionType.ExpoOut);
            yield return FrameTasks.To(FadeArrows, 0.5f, ArrowPeak, 0);
        }
    }

    private void MoveArrows(float share)
    {
        var x = _arrowEndPos + ArrowWay * (1 - share);
        (_toLeftButton.SceneObject.Rectangle.X, _toRightButton.SceneObject.Rectangle.X) = (x, -x);
        FadeArrows(share);
    }

    private void FadeArrows(float alpha) => _toLeftButton.Alpha = _toRightButton.Alpha = alpha;

    private void Page(IEnumerator turn)
    {
        UISoundManager.Instance.Play(UISounds.PageShips);
        this.StartTask(PageFrameTask(turn));
    }

    /// <param name="turn">Moves the carousel; its first step selects the new ship.</param>
    private IEnumerator PageFrameTask(IEnumerator turn)
    {
        _blocker.Active = true;
        // It speaks of the ship that is leaving; SetDetails brings it back if the new one is
        // locked.
        _battleshipUnlockBlocker.SceneObject.Active = false;
        // Has to come before SetHeader, which reads the ship that this turn selects.
        this.StartTask(turn);
        SetHeader();
        yield return Steps.FadeIn(_battleshipLevelGroup);

        _dotList.Set(ShownIndex);
        // Runs while the blocker is still on, so the arrow areas fit the new ship before they can
        // be clicked.
        SetDetails();
        _blocker.Active = false;
    }

    private void SetHeader()
    {
        // The upgrade value counts from 1, so a ship at 1 takes sprite 0.
        _battleshipLevel.Sprite = _battleshipTierSprites[Player.Battleship.UpgradeValue - 1];
        _battleshipName.Sprite = _battleshipNameSprites[ShownIndex];
        // Needs the new sprite, so it follows the assignment.
        _battleshipName.FitToSprite();
        // At least two digits: 7 becomes 07, and 12 stays as it is.
        _levelText.Value = $"{Player.Battleship.Modules[0].UpgradeValue:00}";
    }

    private void SetDetails()
    {
        SetBattleshipUnlockBlocker();
        SetValues();
        SetReadyButton();
        SetUpgradeMenuButtonNotUnlock(_battleshipUpgradeMenuInfo);
        SetUpgradeMenuButton(_turretUpgradeMenuInfo);
        SetUpgradeMenuButton(_skillUpgradeMenuInfo);
        (_toLeftArea.IsInteractable, _toRightArea.IsInteractable) = (ShownIndex > 0, !IsLastShown);
    }

    private void SetBattleshipUnlockBlocker()
    {
        // Switched on before Set, which starts a fade on it.
        _battleshipUnlockBlocker.SceneObject.Active = Player.Battleship.IsLocked;
        if (Player.Battleship.IsLocked)
            _battleshipUnlockBlocker.Set(Player.Battleship.UniqueId);
    }

    private void SetValues()
    {
        foreach (var (key, value, isRate) in ShownValues)
        {
            if (isRate)
                _infoDict[key].SetValueWithFmt(value, ShipValue.RateFormat);
            else
                _infoDict[key].SetValue(value);
        }
    }

    private void SetReadyButton()
    {
        var (isLocked, isMain) = (Player.Battleship.IsLocked, ShownIndex == Player.MainBattleshipIndex);
        // A locked ship cannot be chosen, and the main one already is.
        _readyButton.IsInteractable = !isLocked && !isMain;
        // Being locked is looked at first, so a locked ship reads as locked whichever index is the
        // main one.
        _selectedText.Value = GetText("BattleshipSelectMenu_" + (isLocked ? "Lock" : isMain ? "Selected" : "Waiting"));
    }

    private static void SetUpgradeMenuButtonNotUnlock(UpgradeMenuInfoNotUnlockFlag info)
    {
        // Refreshed first, so that HasUpgradableItem answers for the ship now shown.
        info.Menu.RefreshItems();
        info.UpgradableIcon.Active = info.Menu.HasUpgradableItem;
    }

    private static void SetUpgradeMenuButton(UpgradeMenuInfo info)
    {
        info.Menu.RefreshItems();
        info.Button.Set();
        // A locked button hides the icon even when the menu has something to upgrade. The button
        // is set beforehand, so that its lock belongs to the shown ship.
        info.UpgradableIcon.Active = !info.Button.IsLocked && info.Menu.HasUpgradableItem;
    }

    /// <summary>The way to an upgrade menu that each ship has to earn.</summary>
    internal sealed record UpgradeMenuInfo(UnlockFlagButton Button, SceneObject UpgradableIcon, UpgradeMenu Menu);

    /// <summary>The way to an upgrade menu that is always open.</summary>
    internal sealed record UpgradeMenuInfoNotUnlockFlag(Button Button, SceneObject UpgradableIcon, UpgradeMenu Menu);
}
