/*
 * Shows core energy as a number, a maximum and a coloured bar. Init must supply the Stat before
 * Set is called, because the bar's width and colour come from the share of its maximum. From
 * DisCharge to DisChargeEnd the bar keeps the discharge colour, while Set goes on updating the
 * numbers and the width.
 */
using System.Collections;

namespace Halvern.Battle.UI;

using Engine;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;

/// <summary>Stands in the stone counter's place for a battleship that runs on core energy.</summary>
public sealed class CoreEnergyBar : Component
{
    internal const float FullWidth = 283;

    internal Image _leftBracket = null!;
    internal Image _icon = null!;
    internal Image _valueBar = null!;
    internal Text _value = null!;
    internal Text _maxValue = null!;
    internal Color _warningColor = new(1, 0, 0);
    internal Color _dischargeColor = new(0.5f, 0.5f, 0.5f);

    /// <summary>The share of the maximum from which down the bar warns.</summary>
    internal float _dischargeRate = 0.2f;

    private Color _normalColor = Color.White;
    private ShowState _state;
    private Stat _battleshipStat = null!;
    private bool _isDischarge;

    private float Max => _battleshipStat.MaxCoreEnergy.Current;

    public void Init(Stat stat)
    {
        _battleshipStat = stat;
        _isDischarge = false;
    }

    public void Show()
    {
        _state.RequireStarted();
        if (_state.TryActivate())
            this.StartTask(Open());
    }

    public void Set(int value)
    {
        // Painting here would overwrite the discharge colour.
        if (!_isDischarge)
            Paint(value, _dischargeRate);
        _value.ShowNumber(value);
        _maxValue.ShowNumber(Max, "/ 0");
        // Clamped, so energy above the maximum cannot stretch the bar. 30 of 120 gives 0.25 * 283
        // = 70.75.
        _valueBar.SceneObject.Rectangle.Width = Maths.Clamp01(value / Max) * FullWidth;
    }

    public void DisCharge()
    {
        _isDischarge = true;
        _valueBar.Color = _dischargeColor;
    }

    public void DisChargeEnd()
    {
        // Cleared before the early return, so that the next Set paints again even if there is no
        // battleship now.
        _isDischarge = false;
        if (StageManager.Instance.Battleship is not { } battleship)
            return;

        var energy = battleship.PowerStoneManagement.PowerStone;
        Paint(energy, Nautilus.AlarmRate);
        _value.ShowNumber(energy, NumberTexts.Grouped);
        _valueBar.Fill = energy / Max;
    }

    /// <summary>
    /// Keeps the colour the bar was set up with, before Paint or DisCharge replaces it.
    /// </summary>
    protected override void OnCreated() => _normalColor = _valueBar.Color;

    protected override void OnFirstFrame()
    {
        _leftBracket.SceneObject.Active = _icon.SceneObject.Active = _valueBar.SceneObject.Active = false;
        _state = ShowState.Inactive;
    }

    /// <summary>
    /// Max is a float, so the division keeps its fraction. The limit itself warns: at a rate of
    /// 0.2, 24 of 120 does and 30 does not.
    /// </summary>
    private void Paint(int energy, float warningRate) => _valueBar.Color = energy / Max <= warningRate ? _warningColor : _normalColor;

    private IEnumerator Open()
    {
        yield return Brackets.Open(_leftBracket);
        yield return Reveal.OnRealTime.Blink(_valueBar.SceneObject);
        yield return Reveal.OnRealTime.Blink(_icon.SceneObject);
    }
}
