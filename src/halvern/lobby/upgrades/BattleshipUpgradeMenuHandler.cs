/*
 * Fills the upgrade page for a battleship, where item 0 stands for the ship's tier and item 1 for
 * the level of its first module. GetUpgradeInfo names an item and finds what is bought with it,
 * while OnSetItem turns it into rows that set the present values beside those of the next step.
 * Everything is read from Player.Battleship at the moment of use, so nothing about the ship is
 * kept here. OnActive hides the groups that OnShow brings in, and SetHeader redraws the ship's
 * name, tier, level and model both on opening and after an upgrade.
 */
using System;
using System.Collections.Generic;
using System.Linq;

namespace Halvern.LobbyNew;

using Engine;
using Halvern.Battle.Actors;
using static StringTable;

/// <summary>Offers the selected battleship's next tier and its next level.</summary>
public sealed class BattleshipUpgradeMenuHandler : UpgradeMenuHandler
{
    private const int TierItem = 0;
    private const int LevelItem = 1;
    private const string TierExplanation = "BattleshipModuleDescription_Base";

    internal ModelViewer _modelViewer = null!;
    internal Group _battleshipLevelGroup = null!;
    internal Image _battleshipTier = null!;
    internal Text _battleshipName = null!;
    internal Text _battleshipLevel = null!;
    internal Sprite[] _battleshipLevelSprites = [];
    internal Group _battleshipDescriptionGroup = null!;
    internal Text _battleshipDescription = null!;

    /// <summary>
    /// The ship takes one item and each module another, so a ship with one module has two.
    /// </summary>
    public override int UpgradeItemCount => Ship.Modules.Length + 1;

    private static BattleshipInfo Ship => Player.Battleship;

    private static BattleshipModuleInfo Module => Ship.Modules[0];

    /// <summary>What a hull can do from its last tier on; none before.</summary>
    public static List<string>? AdditionalAttribute(BattleshipInfo info)
    {
        // This test comes before the switch, so a ship with an id unknown to the switch throws
        // only from the bonus tier on.
        if (info.UpgradeValue < HullPassive.BonusTier)
            return null;

        var id = "BattleshipAdditionalAttribute_" + info.UniqueId;
        // The texts take percentages, so a rate of 0.2 goes in as 20.
        return info.UniqueId switch
        {
            "Standard" => [GetText(id, Standard.CoolTimeDcreaseRate * 100)],
            "Dreadnought" => [GetText(id, Dreadnought.HealRate * 100)],
            "Nautilus" => [GetText(id, Nautilus.PhysicalDefRatePassive * 100, Nautilus.OpticalDefRatePassive * 100)],
            _ => throw new InvalidOperationException("정의되지 않은 6티어 전함 입니다."),
        };
    }

    public override (string NameId, UpgradeInfo Info) GetUpgradeInfo(int index)
    {
        if (Checked(index) == TierItem)
            return ("BattleshipUpgrade_Base", Ship);

        // Item 0 is the ship, so item 1 is Modules[0].
        var module = Ship.Modules[index - 1];
        // Only the part after the last underscore goes into the text id: "A_B" gives "B", and an
        // id without an underscore stays whole.
        return ("BattleshipUpgrade_" + module.UniqueId.Split('_')[^1], module);
    }

    public override void OnActive()
    {
        SetHeader();
        _battleshipDescription.Value = GetText(TierExplanation);
        _battleshipLevelGroup.Alpha = _battleshipDescriptionGroup.Alpha = _modelViewer.Image.Alpha = 0;
    }

    public override void OnShow()
    {
        this.StartTask(Steps.Blink(_modelViewer.Image));
        this.StartTask(Steps.After(Reveal.Tick, Steps.FadeIn(_battleshipLevelGroup)));
        this.StartTask(Steps.After(Reveal.Tick + Reveal.Interval, Steps.FadeIn(_battleshipDescriptionGroup)));
    }

    public override void OnDeactive() => _modelViewer.Unload();

    public override void OnUpgradeItem(int index) => SetHeader();

    public override void OnSetItem(int index, UpgradeAttributeWindow upgradeAttributes, UpgradeDescription upgradeDescription)
    {
        var (tier, level) = (Ship.Data!, Module.Data!);
        // Each item moves one half of the pair and holds the other still, so the rows show what
        // that purchase alone changes.
        var (kind, explanation, rows) = Checked(index) switch
        {
            TierItem => ("Tier", TierExplanation, RowsOf(tier, level, Ship.NextData!, level)),
            LevelItem => ("Level", "BattleshipModuleDescription_Level", RowsOf(tier, level, tier, Module.NextData!)),
            _ => throw new InvalidOperationException("잘 못된 베틀쉽 업그레이드 인덱스 입니다."),
        };
        _battleshipDescription.Value = GetText(explanation);
        UpgradeRow.Show(upgradeAttributes, rows, AdditionalAttribute(Ship));
        upgradeDescription.Set(MaxLevelText(index) ?? GetText($"UpgradeMenu_Description_{kind}_{Ship.UniqueId}"));
    }

    /// <summary>What the ship has, beside what it would have at another tier or level.</summary>
    internal static IEnumerable<UpgradeRow> RowsOf(BattleshipData tier, BattleshipModuleData level, BattleshipData nextTier, BattleshipModuleData nextLevel)
    {
        // Zip pairs by position, so ShipValue must list its values in the same order for both
        // steps. Main values get a row even at zero; further ones need a present value above zero,
        // so 0 now and 5 next gives none.
        var main = ShipValue.MainOf(tier, level).Zip(ShipValue.MainOf(nextTier, nextLevel));
        var further = ShipValue.FurtherOf(tier, level).Zip(ShipValue.FurtherOf(nextTier, nextLevel)).Where(pair => pair.First.Value > 0);
        foreach (var (now, next) in main.Concat(further))
            yield return UpgradeRow.Of(now.LabelId, now.Value, next.Value, now.IsRate ? ShipValue.RateFormat : "0");
    }

    private void SetHeader()
    {
        // Tiers count from 1 and sprites from 0: tier 1 takes sprite 0, and the array needs a
        // sprite for each tier.
        _battleshipTier.Sprite = _battleshipLevelSprites[Ship.UpgradeValue - 1];
        _battleshipName.Value = GetText("BattleshipName_" + Ship.UniqueId);
        _battleshipLevel.Value = $"{Module.UpgradeValue:00}";
        _modelViewer.Show(Ship.Data!.ModelPath);
    }
}
