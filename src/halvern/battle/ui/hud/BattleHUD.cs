/*
 * Collects the player's presses and brings the battle's displays on. A click plays its sound and
 * passes through PressButton into _buttonStates, which maps a press type to a slot index;
 * OnLateFrame empties it, so ButtonStates must be read earlier in the frame. The range guides and
 * the two button rows each have a ShowState, set to Inactive in OnFirstFrame, that keeps a
 * repeated Show from starting a second animation. The rows need the buttons that
 * RegisterBattleship makes.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Numerics;

namespace Halvern.Battle.UI;

using Engine;
using Halvern.Battle.Actors;
using Tarn;

/// <summary>
/// The battle's buttons and displays. A click only queues a press; the stage manager acts on it in the same frame.
/// </summary>
public sealed partial class BattleHUD : Component
{
    private const float MenuSlideSeconds = 1;
    private const float RowInterval = 0.04f;
    private const float RangeGuideSmoothTime = 0.2f;

    internal BattleshipController _battleshipController = null!;
    internal Rectangle _menuButtonGroup = null!;
    internal Image _boosterGagueBackground = null!;
    internal Image _boosterGague = null!;
    internal CoreEnergyBar _coreEnergyBar = null!;
    internal PowerStoneIndicator _powerStone = null!;
    internal Image _powerStoneRangeGuideLeft = null!;
    internal Image _powerStoneRangeGuideRight = null!;
    internal Template _enhanceButtonTemplate = null!;
    internal Rectangle _enhanceButtonGroup = null!;
    internal Template _skillButtonTemplate = null!;
    internal Template _skillToggleButtonTemplate = null!;
    internal Rectangle _skillButtonGroup = null!;
    internal TurretManagementButton _turretManagementButton = null!;
    internal SceneObject _blocker = null!;

    /// <summary>
    /// Sorted by the enum's value, so the first entry is the press that counts. A type is a key and
    /// can wait once per frame.
    /// </summary>
    private readonly SortedList<BattleHUDButtonType, int> _buttonStates = new(Enum.GetValues<BattleHUDButtonType>().Length);
    private readonly List<BattleshipEnhanceButton> _enhanceButtons = [];
    private readonly List<BattleshipSkillButton> _skillButtons = [];
    private bool _enableButtons;
    private ShowState _powerStoneRangeGuideState;
    private ShowState _enhanceButtonsState;
    private ShowState _skillButtonsState;
    /// <summary>
    /// Carried by SmoothDamp from one frame to the next; resetting it would make the guides jerk.
    /// </summary>
    private float _powerStoneRangeGuideVelocity;
    private float _powerStoneRange;

    /// <summary>While it is off, presses are dropped and the buttons are covered.</summary>
    public bool EnableInput
    {
        get => _enableButtons;
        set
        {
            if (_enableButtons == value)
                return;
            // PressButton holds back new presses only, so those already queued in this frame must
            // go too.
            if (!value)
                _buttonStates.Clear();
            _enableButtons = value;
            _blocker.Active = !value;
        }
    }

    /// <summary>This frame's presses with their slots, the one that counts first.</summary>
    public SortedList<BattleHUDButtonType, int> ButtonStates => _buttonStates;

    /// <summary>In the order of their slots.</summary>
    public IReadOnlyList<BattleshipEnhanceButton> EnhanceButtons => _enhanceButtons;

    /// <inheritdoc cref="EnhanceButtons"/>
    public IReadOnlyList<BattleshipSkillButton> SkillButtons => _skillButtons;

    /// <summary>Queues a press, unless input is off or one of its type is waiting.</summary>
    public void PressButton(BattleHUDButtonType buttonType, int index = 0)
    {
        // The first press of a type wins: skill slots 2 and then 0 in one frame leave 2.
        if (_enableButtons)
            _buttonStates.TryAdd(buttonType, index);
    }

    public void OnClickMenu() => Click(UISounds.Click, BattleHUDButtonType.Menu);

    public void OnClickTurretManagement() => Click(UISounds.OpenMenu, BattleHUDButtonType.TurretManagement);

    /// <summary>
    /// Changes the time scale at once instead of queuing a press: 2 when on, 1 when off.
    /// </summary>
    public void OnValueChangedGameSpeed(bool value)
    {
        UISoundManager.Instance.Play(UISounds.Click);
        TimeHelper.Instance.TimeScale = value ? 2 : 1;
    }

    /// <summary>Lets the menu's buttons slide in from above the screen.</summary>
    public void ShowMenuButton()
    {
        var group = _menuButtonGroup;
        group.SceneObject.Active = true;
        // The start height, which puts the group its own scaled height above the edge. With a
        // height of 100, a scale of 1 and Y at -20 it starts at 120 and slides down to -20.
        var above = group.Height * group.LocalScale.X - group.Y;
        this.StartTask(FrameTasks.To(y => group.Y = y, MenuSlideSeconds, above, group.Y, EasingFunctionType.ExpoInOut, ignoreTimeScale: true));
    }

    public void ShowPowerStone()
    {
        if (_usesCore)
            _coreEnergyBar.Show();
        else
            _powerStone.Show();
    }

    public void SetPowerstone(int value)
    {
        if (_usesCore)
            _coreEnergyBar.Set(value);
        else
            _powerStone.Set(value);
    }

    public void ShowPowerStoneRangeGuide()
    {
        _powerStoneRangeGuideState.RequireStarted();
        if (!_powerStoneRangeGuideState.TryActivate())
            return;
        // Read before the task starts, since its loop takes the range from the field.
        ReadPowerStoneRange();
        this.StartTask(RunRangeGuides());
    }

    public void ShowTurretManagementButton() => _turretManagementButton.Show();

    /// <summary>
    /// Call it after RegisterBattleship: a row without buttons has nothing to show and still ends
    /// up Active.
    /// </summary>
    public void ShowEnhanceButtons()
    {
        if (_enhanceButtonsState.TryActivate())
            this.StartTask(ShowRow(_enhanceButtons, () => _enhanceButtonsState = ShowState.Active));
    }

    public void ShowSkillButtons()
    {
        if (_skillButtonsState.TryActivate())
            this.StartTask(ShowRow(_skillButtons, () => _skillButtonsState = ShowState.Active));
    }

    protected override void OnFirstFrame()
    {
        _menuButtonGroup.SceneObject.Active = false;
        _boosterGagueBackground.SceneObject.Active = false;
        _powerStoneRangeGuideLeft.SceneObject.Active = _powerStoneRangeGuideRight.SceneObject.Active = false;
        _powerStoneRangeGuideState = _enhanceButtonsState = _skillButtonsState = ShowState.Inactive;
    }

    /// <summary>
    /// A press lives for one frame at most, whether or not it was acted on.
    /// </summary>
    protected override void OnLateFrame(float seconds) => _buttonStates.Clear();

    protected override void OnFocus(bool focused)
    {
        // Losing the focus counts as a click on the menu, once the menu's buttons are out. It
        // takes the usual path, so it is dropped while input is off.
        if (!focused && _menuButtonGroup.SceneObject.Active)
            OnClickMenu();
    }

    /// <summary>
    /// The sound comes first and does not depend on the press being accepted.
    /// </summary>
    private void Click(string sound, BattleHUDButtonType buttonType, int index = 0)
    {
        UISoundManager.Instance.Play(sound);
        PressButton(buttonType, index);
    }

    /// <summary>
    /// Shows the buttons in random order, drawing as many indices as the bag was given. With 5
    /// buttons the last comes on about 0.16 seconds after the first, and shown runs one interval
    /// later. The wait is unscaled, so the game speed does not change it.
    /// </summary>
    private static IEnumerator ShowRow(IReadOnlyList<GuidedButton> buttons, Action shown)
    {
        // Its own dice: the order of a show must not change the battle.
        var bag = new ShuffleBag<int>(new SimpleRandom(Dice.Looks.Between(0, int.MaxValue)));
        for (var i = 0; i < buttons.Count; i++)
            bag.Add(i);
        for (var i = 0; i < buttons.Count; i++)
        {
            buttons[bag.Next()].Show();
            yield return new WaitForUnscaledSeconds(RowInterval);
        }
        shown();
    }

    /// <summary>Keeps the two guides as far from the middle as stones are picked up.</summary>
    private IEnumerator RunRangeGuides()
    {
        var (left, right) = (_powerStoneRangeGuideLeft, _powerStoneRangeGuideRight);
        left.SceneObject.Active = right.SceneObject.Active = true;
        // Blinks through Enabled, so the objects stay active and can be placed.
        yield return Reveal.OnRealTime.Blink(isShown => left.Enabled = right.Enabled = isShown);

        _powerStoneRangeGuideState = ShowState.Active;
        var camera = Camera.Main!;
        var area = left.SceneObject.Parent!.Rectangle;
        // Has no end of its own; it runs for as long as the component's tasks do.
        while (true)
        {
            yield return null;
            // Projects the point that lies the range to the right of the camera's centre. The left
            // guide gets the mirrored X, which relies on X being 0 in the middle of the area.
            var edge = area.PointOver(camera.Transform.Position.AsVector2() + new Vector2(_powerStoneRange, 0), camera);
            // Smoothed, so a changed range makes the guides glide instead of jump, and on real
            // time, so they also move while the game stands still.
            var x = Maths.SmoothDamp(
                right.SceneObject.Rectangle.X, edge.X, ref _powerStoneRangeGuideVelocity, RangeGuideSmoothTime, Clock.RealFrameSeconds);
            (left.SceneObject.Rectangle.X, right.SceneObject.Rectangle.X) = (-x, x);
        }
    }
}
