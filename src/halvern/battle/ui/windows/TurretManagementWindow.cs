/*
 * Builds the turret window and turns the player's presses into selections and installations. Init
 * creates the battleship picture first, then a button on each of its bases and a card for each
 * turret; Show then opens the window and answers with a promise for its closing. Presses go
 * through PressButton into _pressedButtons, and OnLateFrame hands one of them to Install or
 * Select. The handler owns the power stones and learns of installations, while the buttons keep
 * what is selected, installed and affordable. Whatever changes the stones or the selection must
 * refresh the marks through SetTurretButtons or SetTurretBaseButtons.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using R3;

namespace Halvern.Battle.UI;

using Engine;
using Tarn;
using Tarn.Logging;

/// <summary>
/// Where the player puts turrets on the battleship while the battle stands still: a card is selected, then a base is
/// pressed or the card is dropped on it. Presses are handled late in the frame, one a frame.
/// </summary>
public sealed partial class TurretManagementWindow : Component
{
    internal bool _ignoreTimeScale;

    /// <summary>Keeps the window from being closed until the first turret stands.</summary>
    internal Image _resumeBlocker = null!;

    /// <summary>
    /// Copied to _resumeBlocker when the window is built; later changes have no effect.
    /// </summary>
    internal bool _blockResumeButtonOnStart = true;

    /// <summary>The name of each battleship, by its index.</summary>
    internal Image[] _battleshipTitleSprites = [];

    /// <summary>The number of each tier, from the first.</summary>
    internal Sprite[] _battleshipNumberSprites = [];

    internal Image _battleshipNumber = null!;
    internal TurretInfoWindow _turretInfoWindow = null!;
    internal Material _battleshipMaterial = null!;
    internal Rectangle _battleshipImageAnchor = null!;

    /// <summary>The two lists, and the button between them.</summary>
    internal Rectangle _turretRow = null!;

    internal Rectangle _physicalTurretButtonGroup = null!;
    internal Rectangle _opticalTurretButtonGroup = null!;
    internal Template _turretBaseButtonTemplate = null!;
    internal Template _turretButtonTemplate = null!;

    /// <summary>Keeps touches away while the window moves.</summary>
    internal SceneObject _blocker = null!;

    internal ShowState _state;

    /// <summary>
    /// The position in this list is the base index that the handler receives.
    /// </summary>
    private readonly List<TurretBaseButton> _turretBaseButtons = [];
    private readonly List<TurretButton> _turretButtons = [];
    private readonly List<TurretButton> _physicalTurretButtons = [];
    private readonly List<TurretButton> _opticalTurretButtons = [];
    /// <summary>
    /// Holds at most one press of each kind, sorted by kind, so the entry at 0 is the one that
    /// counts.
    /// </summary>
    private readonly SortedList<ButtonType, int> _pressedButtons = [];
    private ITurretManagementWindowHandler _handler = null!;
    private Promise<NoValue>? _initialization;
    private RawImage _battleship = null!;
    private Atlas? _portraits;
    private TurretButton? _selectedTurret;
    private bool _isResumed;

    /// <summary>Of two presses in one frame, the earlier kind counts.</summary>
    private enum ButtonType
    {
        /// <summary>
        /// Has to stay before Turret: the sorted list takes the lower value first, and with the
        /// order swapped a card press would discard a press on a base.
        /// </summary>
        Base,
        Turret,
    }

    /// <summary>In the order of the turrets that the window was given.</summary>
    public IReadOnlyList<TurretButton> TurretButtons => _turretButtons;

    private ILogger Logger => LogManager.Instance.GetLogger(GetType());

    /// <summary>Builds the window for a battleship and its turrets. Further calls answer as the first one did.</summary>
    public Promise<NoValue> Init(ITurretManagementWindowHandler handler, BattleshipInfo battleship, TurretInfo[] turrets)
    {
        if (_initialization is not null)
            return _initialization;

        // Checked before the promise is stored, so a call without a handler throws and a later,
        // correct call can still build the window.
        ArgumentNullException.ThrowIfNull(handler);
        _handler = handler;
        return _initialization = Promise.Create<NoValue>(this, (resolve, _) =>
        {
            Build(battleship, turrets);
            resolve(default);
        });
    }

    /// <summary>Opens the window; the promise is kept when the player has closed it, or at once while it is busy.</summary>
    public Promise<NoValue> Show()
    {
        // Also true while the component is disabled, when the state is NONE.
        if (_state != ShowState.Inactive)
            return Promise.Resolve<NoValue>(this, default);

        BackButtonHandler.Instance.Push(OnClickResume);
        HideParts();
        // Has to be cleared before the task starts; the value left from the last closing would end
        // the new wait at once.
        _isResumed = false;
        SetState(ShowState.Activating);
        return Promise.CreateFromFrameTask(this, ShowFrameTask());
    }

    public bool IsPressedButton(int index) => _turretButtons[index].Selected;

    /// <summary>
    /// Serves the back button too, which is registered from the start of the opening. It therefore
    /// checks for itself that the window is fully open and that the first turret stands.
    /// </summary>
    public void OnClickResume()
    {
        if (_state != ShowState.Active || _resumeBlocker.SceneObject.Active)
            return;

        UISoundManager.Instance.Play(UISounds.Back);
        _isResumed = true;
    }

    protected override void OnEnabled() => _state = ShowState.Inactive;

    protected override void OnDisabled()
    {
        _state = ShowState.NONE;
        BackButtonHandler.Remove(OnClickResume);
    }

    /// <summary>
    /// The window packed this atlas itself and gives its texture back here; there is none if the
    /// cards were never built.
    /// </summary>
    protected override void OnDestroyed() => _portraits?.Texture.Dispose();

    protected override void OnLateFrame(float seconds)
    {
        if (_pressedButtons.Count == 0)
            return;

        // With a press on base 2 and one on card 5 in the same frame, Install(2) runs and the card
        // press is dropped by the clearing.
        var (type, index) = (_pressedButtons.GetKeyAtIndex(0), _pressedButtons.GetValueAtIndex(0));
        _pressedButtons.Clear();
        if (type == ButtonType.Base)
            Install(index);
        else
            Select(_turretButtons[index]);
    }

    private void Build(BattleshipInfo battleship, TurretInfo[] turrets)
    {
        ArgumentNullException.ThrowIfNull(battleship);
        ArgumentNullException.ThrowIfNull(turrets);
        // An empty list is only logged: the window is still built, with bases but no cards.
        if (turrets.Length == 0)
            Logger.Warn("설치할 수 있는 포탑이 없습니다.");
        if (battleship.Data is not { TemplatePath.Length: > 0 } data)
            throw new InvalidOperationException("전함 템플릿 경로가 유효하지 않습니다.");

        // Comes before the base buttons, which are looked up among the children of this picture.
        InitBattleship(data.ImagePath);
        // Tiers count from 1 and the sprites from 0, so tier 1 takes sprite 0 and a tier of 0
        // would be out of range.
        _battleshipNumber.Sprite = _battleshipNumberSprites[battleship.UpgradeValue - 1];
        _battleshipTitleSprites[battleship.SelectedIndex].SceneObject.Active = true;
        _turretInfoWindow.Battleship = battleship;
        InitTurretBaseButtons(data.ImagePath);
        InitTurretButtons(turrets);
        _turretButtons.ForEach(button => button.ShowCurrency(data.BaseStat!.IsUseCoreEnergy));
        _resumeBlocker.SceneObject.Active = _blockResumeButtonOnStart;
    }

    private void InitBattleship(string imagePath)
    {
        var picture = GameTemplates.Require(imagePath).New();
        _battleship = picture.Find<RawImage>() ?? throw new InvalidOperationException($"{imagePath}에 RawImage 컴포넌트가 없습니다.");
        _battleship.Material = new(_battleshipMaterial);
        picture.AddToScene(_battleshipImageAnchor.SceneObject);
    }

    private void InitTurretBaseButtons(string imagePath)
    {
        var turretBases = _battleship.Transform.FindChilds(child => child.SceneObject.Name.StartsWith("TurretBase", StringComparison.Ordinal));
        if (turretBases.Length == 0)
            Logger.Warn($"{imagePath}는 포탑 베이스 오브젝트를 가지고 있지 않습니다.");

        // Ordinal order compares character by character, so TurretBase10 comes before TurretBase2.
        // The resulting index goes to the handler on installation, so renaming the objects can
        // renumber the bases.
        foreach (var (index, turretBase) in turretBases.OrderBy(child => child.SceneObject.Name, StringComparer.Ordinal).Index())
        {
            var button = _turretBaseButtonTemplate.Spawn(turretBase.SceneObject).Require<TurretBaseButton>();
            button.Transform.Angles = new(0, 0, 45);
            button.ClickStream().Subscribe(_ => PressButton(ButtonType.Base, index));
            _turretBaseButtons.Add(button);
        }
    }

    private void InitTurretButtons(TurretInfo[] turrets)
    {
        // Resolved for all turrets before the first card is spawned, so a missing record throws
        // without leaving half a row.
        var records = Array.ConvertAll(turrets, RecordOf);
        // Records, sprites and cards share one index; filtering or sorting any of them alone would
        // give cards the wrong portrait.
        _portraits = GameResources.Pack(records.Select(record => record.PortraitPath));
        foreach (var (index, turret) in turrets.Index())
        {
            // Anything that isn't physical goes to the optical list.
            var (group, buttons) = records[index].DamageProperty == DamagePropertyType.Physical
                ? (_physicalTurretButtonGroup, _physicalTurretButtons)
                : (_opticalTurretButtonGroup, _opticalTurretButtons);
            var button = _turretButtonTemplate.Spawn(group.SceneObject).Require<TurretButton>();
            // The lock counts only up to upgrade 1: a turret at 2 is open even if IsLocked is set.
            button.Init(records[index], _portraits.Sprites[index], isLocked: turret.UpgradeValue <= 1 && turret.IsLocked);
            // Reacts to the touch and not to its release, so a card is already selected while it
            // is being dragged.
            button.PointerDownStream().Subscribe(_ => PressButton(ButtonType.Turret, index));
            buttons.Add(button);
            _turretButtons.Add(button);
        }
        if (_physicalTurretButtons.Count == 0)
            CenterOpticalTurrets();
    }

    /// <summary>The button and the only list share the middle; the marks above them have no two kinds to tell apart.</summary>
    private void CenterOpticalTurrets()
    {
        // Needs the cards in place, as their widths make up the preferred size. A list 400 wide
        // with a spacing of 20 moves the row to X -210.
        var list = _opticalTurretButtonGroup.SceneObject.Require<HorizontalLayout>();
        _turretRow.X = -(list.PreferredSize.X + list.Spacing) / 2;
        _turretGroupDamagePropertyIcon.SceneObject.Active = false;
    }

    /// <summary>A turret that the player doesn't own yet is shown at its first level.</summary>
    private static TurretData RecordOf(TurretInfo turret) => turret.Data ?? turret.GetData(1)
        ?? throw new KeyNotFoundException($"uniqueId: {turret.UniqueId}과 일치하는 Turret 테이블 레코드가 없습니다.");

    /// <summary>
    /// Keeps the blocker in step with the state: touches are held off while the window opens or
    /// closes, and let through otherwise.
    /// </summary>
    private void SetState(ShowState state)
    {
        _state = state;
        _blocker.Active = state is ShowState.Activating or ShowState.Inactivating;
    }

    /// <summary>
    /// The sound is played in any state, but the press counts only while the window is active.
    /// TryAdd keeps the first press of a kind: of cards 3 and 5 in one frame, 3 stays.
    /// </summary>
    private void PressButton(ButtonType type, int index)
    {
        UISoundManager.Instance.Play(type == ButtonType.Base ? UISounds.Confirm : UISounds.PickTurret);
        if (_state == ShowState.Active)
            _pressedButtons.TryAdd(type, index);
    }

    private void Select(TurretButton? button)
    {
        // The old card is cleared before the new one is set, so choosing the same card again
        // leaves it selected.
        _selectedTurret?.Selected = false;
        _selectedTurret = button;
        button?.Selected = true;
        _turretInfoWindow.Set(button);
        SetTurretBaseButtons(button?.Data);
    }

    /// <summary>
    /// Does nothing without a selected turret, without enough stones, or if the base already holds
    /// that turret. A base with another turret is overwritten at the full cost.
    /// </summary>
    private void Install(int baseIndex)
    {
        var turretBase = _turretBaseButtons[baseIndex];
        if (_selectedTurret?.Data is not { } turret || !CanInstall(turret, turretBase))
            return;

        _handler.InstallTurret(baseIndex, turret);
        // Payment and the base's new data come before the two refreshes, which read both. With 100
        // stones and a cost of 60, 40 are left; the card is then no longer affordable, and
        // SetTurretButtons deselects it.
        _handler.PowerStone -= turret.InstallCost;
        turretBase.Data = turret;
        SetTurretBaseButtons(turret);
        SetTurretButtons();
        // The blocker stays active until the fade ends, so the window can't be closed before that.
        // The tween check keeps a second installation from starting another fade.
        if (_resumeBlocker.SceneObject.Active && !Tweens.IsTweening(_resumeBlocker))
            _resumeBlocker.FadeTo(0, Reveal.Duration).OnRealTime().WhenDone(() => _resumeBlocker.SceneObject.Active = false);
    }

    private bool CanInstall(TurretData turret, TurretBaseButton turretBase) => CanPay(turret) && turret != turretBase.Data;

    /// <summary>
    /// Having exactly the cost is enough, and the stones then fall to 0.
    /// </summary>
    private bool CanPay(TurretData turret) => _handler.PowerStone >= turret.InstallCost;

    private void SetTurretBaseButtons(TurretData? turret)
    {
        // Without a selected turret no base is marked.
        foreach (var turretBase in _turretBaseButtons)
            turretBase.Installable = turret is not null && CanInstall(turret, turretBase);
    }

    private void SetTurretButtons()
    {
        // Locked cards are passed over, and their mark stays as it was.
        foreach (var button in _turretButtons.Where(button => !button.IsLocked))
            button.Installable = CanPay(button.Data!);
        // Select refreshes the bases but doesn't call back into this method, so this ends after
        // one round.
        if (_selectedTurret is { Installable: false })
            Select(null);
    }
}
