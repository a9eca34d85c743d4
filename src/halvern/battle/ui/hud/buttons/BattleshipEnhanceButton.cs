/*
 * Shows one enhancement slot as a button with its price, purchase count, marks and summed bonuses.
 * Init binds the slot, builds the widgets and hooks up the click handler. After that
 * OnSlotCountChanged reads the slot anew, and OnPowerStoneModified chooses between Disabled and
 * Enable by the price; both change Phase through SetButtonState. Appear fades the parts in and
 * refreshes at its end, because the bonus displays ignore values until they have been shown.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;

namespace Halvern.Battle.UI;

using Engine;
using Halvern.Battle.ActorComponents;
using Tarn;

/// <summary>Sells an enhancement of the hull, again and again, and shows what the purchases add up to.</summary>
public sealed class BattleshipEnhanceButton : SlotButton
{
    private const int MostBonuses = 3;

    // The texts and marks fade in one after the other.
    private const float Beat = 0.04f;
    private const float FadeSeconds = 0.1f;

    internal Image _infoBackground = null!;

    /// <summary>The stone, then the core.</summary>
    internal Image[] _icons = [];

    internal Button _button = null!;
    internal SceneObject _maxCount = null!;
    internal Text _lv = null!;
    internal Text _count = null!;

    /// <summary>The first one, and the model of the others.</summary>
    internal BattleshipEnhanceButtonIndicator _indicator = null!;

    internal BattleshipEnhanceButtonValue _physicalDamageValue = null!;
    internal BattleshipEnhanceButtonValue _physicalAttackSpeedValue = null!;
    internal BattleshipEnhanceButtonValue _opticalDamageValue = null!;
    internal BattleshipEnhanceButtonValue _opticalAttackSpeedValue = null!;
    internal BattleshipEnhanceButtonValue _powerStoneSenserRangeValue = null!;
    internal BattleshipEnhanceButtonValue _maxCoreRateValue = null!;
    internal BattleshipEnhanceButtonValue _generateCoreValue = null!;

    private readonly List<BattleshipEnhanceButtonIndicator> _indicators = [];
    private Bonus[] _bonuses = [];
    private int _currentCount;

    public enum ButtonState
    {
        NONE,
        Disabled,
        Enable,
        ReachedMaxCount,
    }

    public IBattleshipEnhanceSlot Slot { get; private set; } = null!;

    public ButtonState Phase { get; private set; }

    private protected override Control Widget => _button;

    /// <summary>
    /// Call it once for each button: another call would add a second click handler and further
    /// indicators.
    /// </summary>
    public void Init(IBattleshipEnhanceSlot slot, Sprite disabledSprite, Sprite enableSprite, Sprite pressedSprite, Action onClick, bool usesCore)
    {
        ArgumentNullException.ThrowIfNull(slot);
        RequireSprites(disabledSprite, enableSprite, pressedSprite);
        ArgumentNullException.ThrowIfNull(onClick);
        Slot = slot;
        Prepare(slot.Data, disabledSprite, enableSprite, pressedSprite);
        MakeIndicators(slot.Data.MaxCount);
        ChooseBonuses(slot.Data);
        ChooseCurrency(_icons, usesCore);
        _name.Value = StringTable.GetText("BattleshipEnhanceButton_" + slot.Data.UniqueId);
        _button.Clicked += onClick;
        // Phase is still NONE, so this really sets the widgets; the refresh after it may move on
        // to ReachedMaxCount.
        SetButtonState(ButtonState.Disabled);
        OnSlotCountChanged();
    }

    public void OnSlotCountChanged()
    {
        var previous = _currentCount;
        _currentCount = Slot.Count;
        if (Slot.Data.MaxCount > 0 && _state == ShowState.Active)
        {
            // Only the new purchases flash: going from 1 to 3 takes the indices 1 and 2.
            foreach (var indicator in _indicators.Take(_currentCount).Skip(previous))
                indicator.Show();
        }

        _count.Value = $"{_currentCount}";
        _cost.Value = $"{Slot.RequiredPowerStone}";
        if (Slot.ReachedMaxCount)
            SetButtonState(ButtonState.ReachedMaxCount);
        foreach (var bonus in _bonuses)
            bonus.Display.Set(bonus.Each * _currentCount);
    }

    public override void OnPowerStoneModified(int powerStone)
    {
        // A slot at its maximum keeps its state whatever the stones. Having exactly the price is
        // enough: with a price of 50, 50 enables and 49 disables.
        if (!_isLocked && !Slot.ReachedMaxCount)
            SetButtonState(powerStone < Slot.RequiredPowerStone ? ButtonState.Disabled : ButtonState.Enable);
    }

    internal void SetButtonState(ButtonState state)
    {
        // Stands before the check below, so NONE passes quietly while Phase is NONE and throws
        // later on.
        if (state == Phase)
            return;
        if (state is not (ButtonState.Disabled or ButtonState.Enable or ButtonState.ReachedMaxCount))
            throw new ArgumentOutOfRangeException(nameof(state), state, "유효한 BattleshipEnhanceButtonState 값이 아닙니다.");

        Phase = state;
        _maxCount.Active = state == ButtonState.ReachedMaxCount;
        _cost.SceneObject.Active = !_maxCount.Active;
        // At the maximum the button stays lit but can't be tapped.
        SetLight(isLit: state != ButtonState.Disabled, isTappable: state == ButtonState.Enable);
    }

    private protected override IEnumerator Appear()
    {
        yield return base.Appear();

        (Graphic Graphic, int Turn)[] parts =
            [(_lv, 0), (_count, 1), (_name, 3), .. _indicators.Select((indicator, i) => (indicator.Require<Graphic>(), 2 + i))];
        foreach (var part in parts)
            part.Graphic.Alpha = 0;
        yield return Reveal.OnRealTime.Blink(isShown => _infoBackground.Enabled = isShown, tick: Beat);

        var fades = new Sequence(this);
        // Turns are counted in beats: level 0, count 1, indicators from 2, name 3, so a second
        // indicator comes in with the name. A fade lasts 2.5 beats, so neighbours overlap.
        foreach (var (graphic, turn) in parts)
            fades.Insert(turn * Beat, graphic.FadeTo(1, FadeSeconds));
        // The bonuses keep their own delays outside the sequence: the third number starts at 6 *
        // 0.04 = 0.24 s, while with one indicator the sequence ends at 3 * 0.04 + 0.1 = 0.22 s.
        foreach (var (i, bonus) in _bonuses.Take(MostBonuses).Index())
            bonus.Display.Show((4 + i) * Beat);
        yield return fades.OnRealTime();
        // Show has set the newly shown bonuses to 0; this puts in the real sums.
        OnSlotCountChanged();
    }

    /// <summary>One for each purchase; without a maximum a single one, lit from the start.</summary>
    private void MakeIndicators(int maxCount)
    {
        _indicators.Add(_indicator);
        if (maxCount < 1)
            _indicator.ShowImmediate();
        // For a maximum of 3 the model gets two copies; for 0 or 1 it stays alone.
        while (_indicators.Count < maxCount)
            _indicators.Add(_indicator.SceneObject.Duplicate(keepWorldPlacement: false).Require<BattleshipEnhanceButtonIndicator>());
    }

    private void ChooseBonuses(BattleshipEnhanceData data)
    {
        const int Percent = 100;
        // Fractions become percent, so 0.05 adds 5 for each purchase and makes 15 after three; the
        // sensor range and the generated core are taken as they are. The order matters, since
        // Appear shows only the first three that are above zero.
        Bonus[] all =
        [
            new(_physicalDamageValue, data.PhysicalDamage * Percent),
            new(_physicalAttackSpeedValue, data.PhysicalAttackSpeed * Percent),
            new(_opticalDamageValue, data.OpticalDamage * Percent),
            new(_opticalAttackSpeedValue, data.OpticalAttackSpeed * Percent),
            new(_powerStoneSenserRangeValue, data.PowerStoneSensorRange),
            new(_maxCoreRateValue, data.MaxCoreEnergy * Percent),
            new(_generateCoreValue, data.GenerateCoreValue),
        ];
        foreach (var bonus in all)
            bonus.Display.SceneObject.Active = bonus.Each > 0;
        _bonuses = Array.FindAll(all, bonus => bonus.Each > 0);
    }

    /// <param name="Display">Where the sum stands.</param>
    /// <param name="Each">What one purchase adds to it.</param>
    private readonly record struct Bonus(BattleshipEnhanceButtonValue Display, float Each);
}
