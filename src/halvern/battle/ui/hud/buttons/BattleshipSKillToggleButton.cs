/*
 * Runs a skill that stays on after its cast: while Phase is ToggleOn, OnFrame counts down two
 * timers, one for paying the cost and one that only drives the fill of the blind. Too few stones
 * at a payment end the skill with a cool-down; spending elsewhere that leaves less than the cost
 * ends it without one. The phase leads, and the toggle widget is matched to it in each late frame.
 */
using System;

namespace Halvern.Battle.UI;

using Engine;
using Halvern.Battle.Actors;

/// <summary>Switches a skill on and off, and keeps paying for it while it runs.</summary>
public sealed class BattleshipSKillToggleButton : BattleshipSkillButton
{
    internal Image _toggleActMark = null!;
    internal Toggle _toggle = null!;

    private float _toggleTicCounter;
    private float _toggleConsumeCounter;

    // What it knows the battleship to have, its own payments counted in.
    private int _powerStone;

    private protected override Control Widget => _toggle;

    private protected override ButtonState PhaseAfterCast => ButtonState.ToggleOn;

    private protected override float CoolTime => _data.CooldownTime;

    /// <param name="onClick">Gets the toggle's new value.</param>
    public void InitButtonAction(Action<bool> onClick) => _toggle.Changed += onClick;

    public override void OnPowerStoneModified(int powerStone)
    {
        // With a cost of 10, a fall from 12 to 8 stops the running skill, but a rise from 5 to 8
        // doesn't.
        var isSpentElsewhere = powerStone < _powerStone;
        _powerStone = powerStone;
        if (Phase != ButtonState.ToggleOn)
            base.OnPowerStoneModified(powerStone);
        else if (isSpentElsewhere && powerStone < _data.Cost)
            StopWithoutCoolDown();
    }

    public override void UnregisterBattleship() => SetButtonState(ButtonState.ToggleOff);

    protected override void OnFrame(float seconds)
    {
        base.OnFrame(seconds);
        if (Phase == ButtonState.ToggleOn)
            OnToggleActive(seconds);
    }

    // The widget flips at a click, but the press may have been dropped.
    protected override void OnLateFrame(float seconds) => _toggle.SetSilently(Phase is ButtonState.Cast or ButtonState.ToggleOn);

    private protected override bool Accepts(ButtonState state) => state != ButtonState.NONE;

    private protected override void Enter(ButtonState state)
    {
        base.Enter(state);
        _toggleActMark.Enabled = state == ButtonState.ToggleOn;
        switch (state)
        {
            case ButtonState.Cast:
                // Counted down only in ToggleOn, so waiting in Cast uses up nothing of the first
                // interval.
                _toggleConsumeCounter = _data.ConsumeTic;
                break;
            case ButtonState.ToggleOn:
                _toggleTicCounter = _data.ToggleTic;
                break;
            case ButtonState.CoolDown:
                // Not silent, unlike the late frame's update: a widget that is still on counts as
                // pressed here.
                _toggle.IsOn = false;
                break;
        }
    }

    private void OnToggleActive(float seconds)
    {
        _toggleConsumeCounter -= seconds;
        _toggleTicCounter -= seconds;
        // Without a battleship the counter stays at or below zero, and the payment falls due in
        // the first frame that has one.
        if (_toggleConsumeCounter <= 0 && StageManager.Instance.Battleship is { } battleship)
            Consume(battleship);
        if (_toggleTicCounter <= 0)
            _toggleTicCounter = _data.ToggleTic;
        _durationBlind.Fill = 1 - _toggleTicCounter / _data.ToggleTic;
    }

    private void Consume(Battleship battleship)
    {
        _toggleConsumeCounter = _data.ConsumeTic;
        var stones = battleship.PowerStoneManagement;
        if (stones.PowerStone >= _data.Cost)
        {
            // Written before the stones change, so that a report of the change doesn't look like
            // spending elsewhere: paying 10 of 15 leaves 5, which would otherwise stop the skill
            // at once.
            _powerStone = stones.PowerStone - _data.Cost;
            stones.PowerStone = _powerStone;
            return;
        }
        battleship.Skillsystem.StopActSkill(_data);
        SetButtonState(ButtonState.CoolDown);
    }

    private void StopWithoutCoolDown()
    {
        // The stop passes through the cool-down, which would press a widget that is still on.
        _toggle.SetSilently(false);
        StageManager.Instance.Battleship?.Skillsystem.StopActSkill(_data);
        SetButtonState(ButtonState.Disabled);
    }
}
