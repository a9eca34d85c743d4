using System;
using System.Collections.Generic;
using System.Linq;

namespace Halvern.Battle.ActorComponents;

using Halvern.Battle.Actors;

/// <summary>One skill of the battleship, as a button sees it. Whoever fires it also pays for it.</summary>
public interface IBattleshipSkillSlot
{
    ActiveSkillData Data { get; }

    /// <summary>The price of one use, or of switching a toggle on.</summary>
    int RequiredPowerStone { get; }

    void SkillActive();

    void ToggleSkillActive(bool isOn);
}

/// <summary>Turns the battleship's equipped skills into slots, and announces their starts and ends.</summary>
public sealed class BattleshipSkillManagement : ActorComponent
{
    public readonly IMessageRouter<SkillActive> OnSkillActive = new MessageRouter<SkillActive>();
    public readonly IMessageRouter<SkillStop> OnSkillStop = new MessageRouter<SkillStop>();

    private SkillSystem _skillSystem = null!;
    private Battleship _battleship = null!;

    public readonly record struct SkillActive(BattleshipSkillManagement Sender, ActiveSkillData Data) : IMessage;

    public readonly record struct SkillStop(BattleshipSkillManagement Sender, ActiveSkillData Data) : IMessage;

    /// <summary>In the order in which the skills are equipped.</summary>
    public IReadOnlyList<IBattleshipSkillSlot> Slots { get; private set; } = [];

    public void Set(IEnumerable<ActiveSkillData> slots) => Slots = [.. slots.Select(MakeSlot)];

    protected override void OnCreated()
    {
        base.OnCreated();
        _skillSystem = Require<SkillSystem>();
        _battleship = Require<Battleship>();
        _skillSystem.OnSkillStoped.AddListener(SkillEnd);
    }

    private BattleshipSkillSlot MakeSlot(ActiveSkillData data)
    {
        var slot = new BattleshipSkillSlot(data);
        if (data.IsToggle)
        {
            slot.SetAction(isOn => Switch(data, isOn));
            return slot;
        }

        var isQuick = _battleship.Data is { UniqueId: nameof(Standard), UpgradeValue: >= HullPassive.BonusTier };
        data.CoolTimeRateModifier = isQuick ? Standard.CoolTimeDcreaseRate : 0;
        slot.SetAction(() => Switch(data, isOn: true));
        return slot;
    }

    private void Switch(ActiveSkillData data, bool isOn)
    {
        if (isOn)
        {
            _skillSystem.StartActSkill(data);
            OnSkillActive.Route(new(this, data));
        }
        else
        {
            // Announced also when the skill had ended already, so a skill that ran is announced twice.
            _skillSystem.StopActSkill(data);
            OnSkillStop.Route(new(this, data));
        }
    }

    private void SkillEnd(SkillSystem.SkillStoped message)
    {
        if (Slots.FirstOrDefault(slot => slot.Data.UniqueId == message.SkillUniqueId) is { } ended)
            OnSkillStop.Route(new(this, ended.Data));
    }

    /// <summary>It is either fired or toggled, as its record says, and has only that one action.</summary>
    public sealed class BattleshipSkillSlot(ActiveSkillData data) : IBattleshipSkillSlot
    {
        private Action _action = null!;
        private Action<bool> _toggleAction = null!;

        public ActiveSkillData Data => data;

        public int RequiredPowerStone => data.Cost;

        public void SetAction(Action action) => _action = NotNull(action);

        public void SetAction(Action<bool> toggleAction) => _toggleAction = NotNull(toggleAction);

        public void SkillActive() => _action();

        public void ToggleSkillActive(bool isOn) => _toggleAction(isOn);

        private static T NotNull<T>(T? action) where T : Delegate => action ?? throw new ArgumentException("Null 액션입니다.");
    }
}
