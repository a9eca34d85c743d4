using System.Collections.Generic;
using System.Linq;

namespace Halvern.Battle.ActorComponents;

using Actors;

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

    public void Set(IEnumerable<ActiveSkillData> slots)
    {
        Slots = [.. slots.Select(data => new BattleshipSkillSlot(this, data))];

        var isQuick = _battleship.Data is { UniqueId: nameof(Standard), UpgradeValue: >= HullPassive.BonusTier };
        foreach (var slot in Slots.Where(slot => !slot.Data.IsToggle))
            slot.Data.CoolTimeRateModifier = isQuick ? Standard.CoolTimeDcreaseRate : 0;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _skillSystem = Require<SkillSystem>();
        _battleship = Require<Battleship>();
        _skillSystem.OnSkillStoped.AddListener(SkillEnd);
    }

    private void SkillEnd(SkillSystem.SkillStoped message)
    {
        if (Slots.FirstOrDefault(slot => slot.Data.UniqueId == message.SkillUniqueId) is { } ended)
            OnSkillStop.Route(new(this, ended.Data));
    }

    private sealed class BattleshipSkillSlot(BattleshipSkillManagement management, ActiveSkillData data) : IBattleshipSkillSlot
    {
        public ActiveSkillData Data => data;

        public int RequiredPowerStone => data.Cost;

        public void SkillActive()
        {
            management._skillSystem.StartActSkill(data);
            management.OnSkillActive.Route(new(management, data));
        }

        public void ToggleSkillActive(bool isOn)
        {
            if (isOn)
            {
                SkillActive();
                return;
            }

            // Announced also when the skill had ended already, so a skill that ran is announced twice.
            management._skillSystem.StopActSkill(data);
            management.OnSkillStop.Route(new(management, data));
        }
    }
}
