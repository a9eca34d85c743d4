/*
 * Shows one turret per item, with its model, texts and values. OnSetItem takes the present and the
 * next level from LevelsOf, and BuildAttributes sets them side by side in rows. Those rows go both
 * to the attribute window and to DescribeNextLevel, which picks out the changed ones, so the table
 * and the sentence agree. The entrance and the unloading of the model are inherited.
 */
using System;
using System.Collections.Generic;

namespace Halvern.LobbyNew;

using Engine;
using static StringTable;

/// <summary>Offers the next level of each turret of the selected battleship.</summary>
public sealed partial class TurretUpgradeMenuHandler : TurnableGearUpgradeMenuHandler
{
    private const string RowPrefix = "TurretAttribute_";

    internal Text _turretName = null!;
    internal Text _turretLevel = null!;
    internal Group _turretDescriptionGroup = null!;
    internal Text _turretDescription = null!;

    public override int UpgradeItemCount => Player.Turrets.Length;

    private protected override Group DescriptionGroup => _turretDescriptionGroup;

    /// <summary>The present level decides which rows there are, and the kind of damage.</summary>
    public static List<UpgradeRow> BuildAttributes(TurretData data, TurretData nextData)
    {
        // Both levels are read with the present kind, so damage and penetration compare the same
        // stat.
        var kind = data.DamageProperty;
        List<UpgradeRow> rows = [new(GetText(RowPrefix + "DamageType"), GetText($"DamagePropertyType_{kind}"))];
        // Rows stand in the order of these calls. Add makes a row even for zero, so a turret
        // without penetration reads "0%", whereas AddUnlessZero leaves the row out.
        Add("Damage", turret => turret.Attributes[kind.GetStatDamageType()], NumberTexts.Fine);
        Add("Penetration", turret => turret.Attributes[kind.GetStatPenetrationType()], "0%");
        Add("SightRange", turret => turret.Attributes[StatAttributeType.SightRange]);
        Add("AttackSpeed", turret => turret.AttackSpeed);
        AddUnlessZero("LauncherCount", turret => turret.LauncherCount);
        AddUnlessZero("ExplosionRadius", turret => turret.ExplosionRadius);
        AddUnlessZero("SpreadAngle", turret => turret.Spread);
        Add("InstallCost", turret => turret.InstallCost);
        return rows;

        // Applies one getter to both levels and appends to the list above, so it can only be
        // called once that list exists.
        void Add(string suffix, Func<TurretData, float> value, string format = "0") =>
            rows.Add(UpgradeRow.Of(RowPrefix + suffix, value(data), value(nextData), format));

        void AddUnlessZero(string suffix, Func<TurretData, float> value)
        {
            // A launcher count of 0 now and 2 next gives no row.
            if (value(data) > 0)
                Add(suffix, value);
        }
    }

    public override (string NameId, UpgradeInfo Info) GetUpgradeInfo(int index)
    {
        var turret = Player.Turrets[Checked(index)];
        return ("TurretUpgrade_" + turret.Data!.RootName, turret);
    }

    public override void OnSetItem(int index, UpgradeAttributeWindow upgradeAttributes, UpgradeDescription upgradeDescription)
    {
        // At the last level both are the same data, so no row counts as changed.
        var (data, next) = LevelsOf(Player.Turrets[index]);
        // The model path belongs to the level, while the texts below go by RootName.
        _modelViewer.Show(data.ModelPath);
        _turretName.Value = GetText("Turret_" + data.RootName);
        _turretLevel.Value = $"{data.UpgradeValue:00}";
        _turretDescription.Value = GetText("TurretDescription_" + data.RootName);

        var rows = BuildAttributes(data, next);
        UpgradeRow.Show(upgradeAttributes, rows, BuildAdditionalAttributes(data));
        upgradeDescription.Set(DescribeNextLevel(index, rows));
    }
}
