/*
 * Runs one skill button as a small state machine: SetButtonState is the one place that changes
 * Phase, and it repaints the button and then loads the counter that the new phase needs. OnFrame
 * counts that counter down, while skill messages, stuns and changes of the power stones ask for
 * other phases. A usual round goes from Enable through Cast and Duration to CoolDown and then
 * Disabled, from where the stones decide about Enable. Init has to run before any phase is set,
 * since it supplies the data and the fades; Show then subscribes to the battleship.
 */
using System;

namespace Halvern.Battle.UI;

using Engine;
using Halvern.Battle.ActorComponents;

/// <summary>Fires a skill, and follows it through its cast, the time that it lasts and its cool-down.</summary>
public class BattleshipSkillButton : SlotButton
{
    internal Image _buttonImage = null!;
    internal Color _buttonCoolTimeColor = new(0.5f, 0.5f, 0.5f);
    internal Color _buttonActivingColor = Palette.Stone;

    /// <summary>None where a toggle stands in its place.</summary>
    internal Button? _button;

    internal Image _durationBlind = null!;
    internal Image _coolBlind = null!;

    /// <summary>The stone, then the core.</summary>
    internal Image[] _costIcons = [];

    internal Text _coolTimeText = null!;

    private protected ActiveSkillData _data = null!;

    private ColorFade _faceFade = null!;
    private ColorFade[] _costFades = [];
    /// <summary>
    /// The length that CoolDown began with, kept so that a modifier changing midway doesn't make
    /// the blind jump.
    /// </summary>
    private float _currentCoolTime;
    private float _castCounter;
    private float _coolDownCounter;
    private float _durationCounter;
    /// <summary>
    /// Kept apart from Phase, because a stun may begin and end while a cast or a cool-down goes on.
    /// </summary>
    private bool _isStun;

    public enum ButtonState
    {
        /// <summary>
        /// The zero value, and so the phase before Init. As it differs from Disabled, the first
        /// SetButtonState isn't skipped as a repetition.
        /// </summary>
        NONE,
        Disabled,
        Duration,
        CoolDown,
        ToggleOn,
        ToggleOff,
        Enable,
        Cast,
    }

    public ButtonState Phase { get; private set; }

    /// <summary>
    /// A subclass that uses a toggle has to override this, as _button is null there.
    /// </summary>
    private protected override Control Widget => _button!;

    /// <summary>The phase that follows the cast.</summary>
    private protected virtual ButtonState PhaseAfterCast => ButtonState.Duration;

    /// <summary>
    /// A modifier of 0.2 turns 10 seconds into 8. Enter reads it once, at the start of each
    /// CoolDown.
    /// </summary>
    private protected virtual float CoolTime => _data.CooldownTime * (1 - _data.CoolTimeRateModifier);

    public void Init(IBattleshipSkillSlot slot, Sprite disabledSprite, Sprite enableSprite, Sprite pressedSprite, bool usesCore)
    {
        ArgumentNullException.ThrowIfNull(slot);
        RequireSprites(disabledSprite, enableSprite, pressedSprite);
        _data = slot.Data;
        Prepare(_data, disabledSprite, enableSprite, pressedSprite);
        _durationBlind.Sprite = pressedSprite;
        (_coolBlind.Sprite, _coolBlind.Mode) = (enableSprite, ImageMode.FillClockwise);
        _name.Value = StringTable.GetText("BattleshipSkillButton_" + _data.UniqueId);
        _cost.Value = $"{_data.Cost}";
        _faceFade = new(_buttonImage, _fadeDuration);
        _costFades = [new(_cost, _fadeDuration), new(ChooseCurrency(_costIcons, usesCore), _fadeDuration)];
        // Comes last, because ShowPhase and Enter use the fades and the data set above.
        SetButtonState(ButtonState.Disabled);
    }

    public void InitButtonAction(Action onClick)
    {
        ArgumentNullException.ThrowIfNull(onClick);
        _button!.Clicked += onClick;
    }

    /// <summary>
    /// Stones don't interrupt a running phase. Otherwise exactly the cost is enough: at a cost of
    /// 30, 30 stones give Enable and 29 give Disabled, unless a stun holds the button shut.
    /// </summary>
    public override void OnPowerStoneModified(int powerStone)
    {
        if (_isLocked || Phase is ButtonState.Duration or ButtonState.CoolDown or ButtonState.Cast)
            return;
        SetButtonState(_isStun || powerStone < _data.Cost ? ButtonState.Disabled : ButtonState.Enable);
    }

    public virtual void UnregisterBattleship() => SetButtonState(ButtonState.Disabled);

    protected override void OnFrame(float seconds)
    {
        switch (Phase)
        {
            case ButtonState.Cast:
                OnCast(seconds);
                break;
            case ButtonState.Duration:
                OnDuration(seconds);
                break;
            case ButtonState.CoolDown:
                OnCoolDown(seconds);
                break;
        }
    }

    private protected override void OnShow()
    {
        // Without a battleship the button still appears, but it hears of no skill and no stun.
        if (StageManager.Instance.Battleship is not { } battleship)
            return;
        var skills = battleship.Require<BattleshipSkillManagement>();
        skills.OnSkillStop.AddListener(OnSkillStop);
        skills.OnSkillActive.AddListener(OnSkillActive);
        battleship.Skillsystem.OnEffectSkillStart.AddListener(OnSkillEffectStart);
        battleship.Skillsystem.OnEffectSkillStop.AddListener(OnSkillEffectStop);
    }

    private protected virtual bool Accepts(ButtonState state) => state is not (ButtonState.NONE or ButtonState.ToggleOn or ButtonState.ToggleOff);

    internal void SetButtonState(ButtonState state)
    {
        // Asking for the present phase again neither reloads its counter nor restarts its fades.
        if (state == Phase)
            return;
        if (!Accepts(state))
            throw new ArgumentOutOfRangeException(nameof(state), state, null);

        // ShowPhase reads Phase, so it is set first. Enter follows, so that it can refine what
        // ShowPhase drew, as CoolDown does with its fill.
        Phase = state;
        ShowPhase();
        Enter(state);
    }

    private protected virtual void Enter(ButtonState state)
    {
        switch (state)
        {
            // Only these two recolour the cost; the other phases leave it as it was.
            case ButtonState.Disabled or ButtonState.Enable:
                foreach (var fade in _costFades)
                    fade.To(state == ButtonState.Enable ? fade.Own : Palette.Faint);
                break;
            case ButtonState.Cast:
                _castCounter = _data.CastTime;
                break;
            case ButtonState.Duration:
                _durationCounter = _data.DurationTime;
                break;
            case ButtonState.CoolDown:
                _currentCoolTime = _coolDownCounter = CoolTime;
                ShowCoolDown();
                break;
        }
    }

    /// <summary>Face and blinds follow from the phase alone, whichever way it was reached.</summary>
    private void ShowPhase()
    {
        var isActing = Phase is ButtonState.Cast or ButtonState.Duration or ButtonState.ToggleOn;
        var isCooling = Phase == ButtonState.CoolDown;
        var isTappable = Phase is ButtonState.Enable or ButtonState.ToggleOn or ButtonState.ToggleOff;
        _faceFade.To(isActing ? _buttonActivingColor : isCooling ? _buttonCoolTimeColor : Color.White);
        (_durationBlind.Enabled, _durationBlind.Fill) = (isActing, 1);
        _coolBlind.Enabled = _coolTimeText.Enabled = isCooling;
        SetLight(isLit: isTappable, isTappable);
    }

    private void OnCast(float seconds)
    {
        // The blind fills as the cast goes on: with a CastTime of 2 and 0.5 left it stands at
        // 0.75. A CastTime of 0 moves on in the first frame, before the division.
        _castCounter -= seconds;
        if (_castCounter <= 0)
            SetButtonState(PhaseAfterCast);
        else
            _durationBlind.Fill = 1 - _castCounter / _data.CastTime;
    }

    /// <summary>Starts over for as long as the skill doesn't report its end.</summary>
    private void OnDuration(float seconds)
    {
        // With a DurationTime of 4 the blind drains in four seconds and jumps back to full.
        // OnSkillStop is what leads on to CoolDown.
        _durationCounter -= seconds;
        if (_durationCounter <= 0)
            _durationCounter = _data.DurationTime;
        _durationBlind.Fill = _durationCounter / _data.DurationTime;
    }

    private void OnCoolDown(float seconds)
    {
        _coolDownCounter -= seconds;
        // If the battleship is gone there are no stones to ask, so the cool-down is cut short and
        // the button stays shut.
        if (StageManager.Instance.Battleship is not { } battleship)
            SetButtonState(ButtonState.Disabled);
        else if (_coolDownCounter <= 0)
            EndCoolDown(battleship.PowerStoneManagement);
        else
            ShowCoolDown();
    }

    private void ShowCoolDown()
    {
        _coolBlind.Fill = 1 - _coolDownCounter / _currentCoolTime;
        // Cuts off the fraction and adds one, so 4.2 left shows as 5 and the last 0.3 as 1, not 0.
        _coolTimeText.ShowNumber((int)_coolDownCounter + 1);
    }

    private void EndCoolDown(PowerStoneManagement stones)
    {
        // CoolDown has to be left first, because OnPowerStoneModified ignores the stones during
        // it.
        SetButtonState(ButtonState.Disabled);
        // Setting the stones announces them, and every button decides anew.
        if (!_isStun)
            stones.PowerStone = stones.PowerStone;
        // Flashes fully lit, then goes to the target that SetLight gave last: it stays lit in
        // Enable and fades out in Disabled.
        _enableFade.From(Color.White);
    }

    private void OnSkillActive(BattleshipSkillManagement.SkillActive msg)
    {
        if (msg.Data.UniqueId == _data.UniqueId)
            SetButtonState(ButtonState.Cast);
    }

    private void OnSkillStop(BattleshipSkillManagement.SkillStop msg)
    {
        if (msg.Data.UniqueId == _data.UniqueId)
            SetButtonState(ButtonState.CoolDown);
    }

    private void OnSkillEffectStart(SkillSystem.EffectSkillStart msg)
    {
        if (msg.Data.SkillType != SkillEffectTable.EffectSkillType.Stun)
            return;
        _isStun = true;
        // Cast, Duration and CoolDown run on under a stun; only a ready button is shut.
        if (Phase == ButtonState.Enable)
            SetButtonState(ButtonState.Disabled);
    }

    private void OnSkillEffectStop(SkillSystem.EffectSkillStop msg)
    {
        if (msg.EffectType != SkillEffectTable.EffectSkillType.Stun)
            return;
        _isStun = false;
        // The button may have been shut by the stun alone, so the present stones decide again.
        if (StageManager.Instance.Battleship is { } battleship)
            OnPowerStoneModified(battleship.PowerStoneManagement.PowerStone);
    }
}
