using System.Collections.Generic;
using System.Linq;

namespace Halvern;

/// <summary>A weapon that the creature boss may choose in one of its phases. Numbers of 0 keep what the launcher has.</summary>
public sealed record BossPhaseModifierData(
    string Phase,
    string Weapon,
    float Rate,
    int BurstCount,
    float BurstInterval,
    float SpreadAngle);

/// <summary>The weapons by phase key: the boss's type ("A", "B" or none), "X" for an extra boss, the phase from 1.</summary>
public sealed class BossPhaseModifierTable : Table<BossPhaseModifierTable, BossPhaseModifierTable.FieldType>
{
    private Dictionary<string, List<BossPhaseModifierData>> _dict = [];

    public enum FieldType
    {
        Phase,
        Weapon,
        Rate,
        BurstCount,
        BurstInterval,
        SpreadAngle,
    }

    /// <summary>In the order of the file; none for an unknown key.</summary>
    public List<BossPhaseModifierData>? GetBossPhaseModifierDataDataList(string Phase) => _dict.GetValueOrDefault(Phase);

    protected override void OnLoad(RecordEnumerator enumerator)
    {
        var dict = new Dictionary<string, List<BossPhaseModifierData>>();
        List<BossPhaseModifierData> choices = [];
        while (enumerator.MoveNext())
        {
            var choice = Read(enumerator);

            // A phase whose rows don't stand together is added twice, which the dictionary refuses.
            if (choices.Count == 0 || choices[0].Phase != choice.Phase)
                dict.Add(choice.Phase, choices = []);

            choices.Add(choice);
            var total = choices.Sum(each => each.Rate);
            if (total > 100)
                throw new InvalidFieldException(FieldType.Rate, total, "무기 선택 확률의 합이 100을 넘으면 안됩니다.");
        }

        _dict = dict;
    }

    protected override void OnUnload() => _dict = [];

    private static BossPhaseModifierData Read(RecordEnumerator row) => new(
        row.ParseFilled(FieldType.Phase),
        row.ParseFilled(FieldType.Weapon, "빈 필드일 수 없습닌다."),
        row.ParseSingle(FieldType.Rate, 0),
        row.ParseInt32(FieldType.BurstCount, 0),
        row.ParseSingle(FieldType.BurstInterval, 0),
        row.ParseSingle(FieldType.SpreadAngle, 0));
}
