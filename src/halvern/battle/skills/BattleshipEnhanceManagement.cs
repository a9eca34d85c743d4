/*
 * Totals a ship's battle bonuses from two sources: slots that are bought step by step, and grants
 * counted per id and level. A change in either first updates its own count, then passes through
 * StepAdded or StepRemoved, where Calculate rebuilds the totals from nothing before a message is
 * routed. Set comes first, as it empties the totals, the sensor range included;
 * SetBasePowerstoneRange follows, before steps are added.
 */
using System;
using System.Collections.Generic;
using System.Linq;

namespace Halvern.Battle.ActorComponents;

/// <summary>One enhancement that can be bought step by step in battle. Whoever raises it also pays for it.</summary>
public interface IBattleshipEnhanceSlot
{
    BattleshipEnhanceData Data { get; }

    /// <summary>The steps bought; each step of a change is announced.</summary>
    int Count { get; set; }

    /// <summary>0 for no limit.</summary>
    int MaxCount { get; }

    /// <summary>
    /// Asks about the next step: with a MaxCount of 3 it turns true at a Count of 3, and with 0 it
    /// stays false.
    /// </summary>
    bool ReachedMaxCount { get; }

    /// <summary>The price of the next step.</summary>
    int RequiredPowerStone { get; }
}

/// <summary>Sums the bonuses of the steps that were bought and of the enhancements that installed turrets grant.</summary>
public sealed class BattleshipEnhanceManagement : ActorComponent
{
    public readonly IMessageRouter<EnhanceAdded> OnEnhanceAdded = new MessageRouter<EnhanceAdded>();
    public readonly IMessageRouter<EnhanceRemoved> OnEnhanceRemoved = new MessageRouter<EnhanceRemoved>();
    /// <summary>
    /// Follows each single step of a slot, even one past the limit, where OnEnhanceAdded and
    /// OnEnhanceRemoved stay silent. Grants never raise it.
    /// </summary>
    public readonly IMessageRouter<SlotCountChanged> OnSlotCountChanged = new MessageRouter<SlotCountChanged>();

    // What turrets grant, and how many of them do.
    private readonly Dictionary<(string Id, int Level), (BattleshipEnhanceData Data, int Count)> _enhances = [];
    private float _basePowerstoneSensorRange;

    public readonly record struct EnhanceAdded(BattleshipEnhanceManagement Sender, BattleshipEnhanceData Data) : IMessage;

    public readonly record struct EnhanceRemoved(BattleshipEnhanceManagement Sender, BattleshipEnhanceData Data) : IMessage;

    public readonly record struct SlotCountChanged(BattleshipEnhanceManagement Sender, IBattleshipEnhanceSlot Slot) : IMessage;

    /// <summary>Empty outside a battle.</summary>
    public IReadOnlyList<IBattleshipEnhanceSlot> Slots { get; private set; } = [];

    public float PhysicalDamage { get; private set; }

    public float PhysicalAttackSpeed { get; private set; }

    public float OpticalDamage { get; private set; }

    public float OpticalAttackSpeed { get; private set; }

    /// <summary>How far the ship draws stones in, its own range included.</summary>
    public float PowerStoneSensorRange { get; private set; }

    public float PowerStoneMultiple { get; private set; } = 1;

    /// <summary>The rate by which the core's maximum has grown.</summary>
    public float MaxCoreEnergy { get; private set; }

    public float GenerateCoreValue { get; private set; }

    public void Set(IEnumerable<BattleshipEnhanceData> slots)
    {
        Clear();
        Slots = [.. slots.Select(data => new BattleshipEnhanceSlot(this, data))];
    }

    /// <summary>
    /// Routes no message. The base range stays in its field, and the next Calculate brings it back
    /// into the total.
    /// </summary>
    public void Clear()
    {
        Slots = [];
        _enhances.Clear();
        ResetSums(sensorRange: 0);
    }

    /// <summary>
    /// Writes the bare base over the total; range bonuses already earned return with the next
    /// Calculate.
    /// </summary>
    public void SetBasePowerstoneRange(float value)
    {
        if (value < 0)
            throw new ArgumentException("파워스톤 센서 초기값이 0보다 작습니다.");
        PowerStoneSensorRange = _basePowerstoneSensorRange = value;
    }

    /// <summary>
    /// An unknown id or level throws here, whereas Remove quietly ignores it.
    /// </summary>
    public void Add(string battleshipEnhanceId, int level) =>
        Add(BattleshipEnhanceTable.Instance.GetBattleshipEnhanceData(battleshipEnhanceId, level)
            ?? throw new KeyNotFoundException($"uniqueId: {battleshipEnhanceId}, level: {level}과 일치하는 BattleshipEnhance 테이블 레코드가 없습니다."));

    /// <summary>Grants one step. Grants beyond the enhancement's limit are counted, but add nothing.</summary>
    public void Add(BattleshipEnhanceData data)
    {
        ArgumentNullException.ThrowIfNull(data);
        // A key not yet present yields a Count of 0, so the first grant is step 1.
        var count = _enhances.GetValueOrDefault(KeyOf(data)).Count + 1;
        _enhances[KeyOf(data)] = (data, count);
        StepAdded(data, count);
    }

    public void Remove(string battleshipEnhanceId, int level) =>
        Remove(BattleshipEnhanceTable.Instance.GetBattleshipEnhanceData(battleshipEnhanceId, level));

    /// <summary>Takes one grant back; nothing when there is none.</summary>
    public void Remove(BattleshipEnhanceData? data)
    {
        if (data is null || !_enhances.Remove(KeyOf(data), out var granted))
            return;

        if (granted.Count > 1)
            _enhances.Add(KeyOf(data), (data, granted.Count - 1));
        // Passes the number of the step that was lost. With a MaxCount of 3 and five grants,
        // taking back the fifth and the fourth is silent, and the third is announced.
        StepRemoved(data, granted.Count);
    }

    public override void OnDespawn()
    {
        Clear();
        base.OnDespawn();
    }

    private static (string, int) KeyOf(BattleshipEnhanceData data) => (data.UniqueId, data.UpgradeValue);

    private static bool IsWithinLimit(BattleshipEnhanceData data, int step) => data.MaxCount < 1 || step <= data.MaxCount;

    private void StepAdded(BattleshipEnhanceData data, int step)
    {
        // The totals come before the message, so that a listener reads the new ones.
        Calculate();
        if (IsWithinLimit(data, step))
            OnEnhanceAdded.Route(new(this, data));
    }

    private void StepRemoved(BattleshipEnhanceData data, int step)
    {
        Calculate();
        if (IsWithinLimit(data, step))
            OnEnhanceRemoved.Route(new(this, data));
    }

    private void Calculate()
    {
        ResetSums(_basePowerstoneSensorRange);
        // Slots without steps must stay out, because Sum adds PowerStoneMultiple whatever the
        // number of steps.
        foreach (var slot in Slots.Where(slot => slot.Count > 0))
            Sum(slot.Data, slot.Count);
        // The limit caps the grants on their own, apart from what the slots hold: with a MaxCount
        // of 3, two steps bought and five granted sum to five.
        foreach (var (data, count) in _enhances.Values)
            Sum(data, IsWithinLimit(data, count) ? count : data.MaxCount);
    }

    private void ResetSums(float sensorRange)
    {
        PhysicalDamage = PhysicalAttackSpeed = OpticalDamage = OpticalAttackSpeed = MaxCoreEnergy = GenerateCoreValue = 0;
        PowerStoneSensorRange = sensorRange;
        PowerStoneMultiple = 1;
    }

    private void Sum(BattleshipEnhanceData data, int steps)
    {
        PhysicalDamage += steps * data.PhysicalDamage;
        PhysicalAttackSpeed += steps * data.PhysicalAttackSpeed;
        OpticalDamage += steps * data.OpticalDamage;
        OpticalAttackSpeed += steps * data.OpticalAttackSpeed;
        PowerStoneSensorRange += steps * data.PowerStoneSensorRange;
        MaxCoreEnergy += steps * data.MaxCoreEnergy;
        GenerateCoreValue += steps * data.GenerateCoreValue;
        // This one comes whole with the first step.
        PowerStoneMultiple += data.PowerStoneMultiple;
    }

    public sealed class BattleshipEnhanceSlot(BattleshipEnhanceManagement management, BattleshipEnhanceData data) : IBattleshipEnhanceSlot
    {
        private int _count;

        public BattleshipEnhanceData Data => data;

        public int Count
        {
            get => _count;
            set
            {
                Argument.NotNegative(value);
                // Goes one step at a time, so a jump from 0 to 3 recalculates and announces three
                // times.
                while (_count < value)
                    Add();
                while (_count > value)
                    Remove();
            }
        }

        public int MaxCount => data.MaxCount;

        public bool ReachedMaxCount => !IsWithinLimit(data, _count + 1);

        /// <summary>
        /// The last price holds for all later steps: costs of 10, 20 and 30 give 10 at a count of
        /// 0, and 30 at 2 or at 7. The list needs at least one entry.
        /// </summary>
        public int RequiredPowerStone => data.Costs[Math.Min(_count, data.Costs.Count - 1)];

        public void Add()
        {
            // The count has to rise before the call, since Calculate reads it back through Slots.
            management.StepAdded(data, ++_count);
            management.OnSlotCountChanged.Route(new(management, this));
        }

        public void Remove()
        {
            if (_count == 0)
                throw new InvalidOperationException("_count가 0일 때 호출할 수 없습니다.");

            // Hands over the old number but lowers the field before the call: from 3, StepRemoved
            // gets step 3 while Calculate already sums 2.
            management.StepRemoved(data, _count--);
            management.OnSlotCountChanged.Route(new(management, this));
        }
    }
}
