/*
 * Turns the data of the selected turret into texts, a portrait and two lists of rows. Set either
 * describes the turret or clears the panel, and then calls Show, which replays the entrance of
 * whatever is there and can also be called alone. Both lists go through Fill, which reuses row
 * objects between turrets. The damage row also depends on the battleship, so that has to be chosen
 * before Set; changing it later doesn't refresh the rows.
 */
using System.Collections.Generic;

namespace Halvern.Battle.UI;

using Engine;
using Halvern.LobbyNew;
using static StringTable;

/// <summary>The panel of the turret window that describes the selected turret. Its own rectangle is that of the rows.</summary>
public sealed class TurretInfoWindow : Component
{
    internal bool _ignoreTimeScale;
    internal Sprite _physicalIconSprite = null!;
    internal Sprite _opticalIconSprite = null!;
    internal RawImage _portrait = null!;
    internal Material _portraitMaterial = null!;
    internal Image _damagePropertyIcon = null!;
    internal Text _name = null!;
    internal Text _description = null!;
    internal VerticalLayout _attributeGroup = null!;
    internal Template _attributeTemplate = null!;
    internal VerticalLayout _additionalAttributeGroup = null!;
    internal Template _additionalAttributeTemplate = null!;

    /// <summary>
    /// Rows in use, in the order shown; their index matches that of the data in Fill. The stacks
    /// hold spare rows for reuse.
    /// </summary>
    private readonly List<TurretAttribute> _activeAttributes = [];
    private readonly Stack<TurretAttribute> _freeAttributes = [];
    private readonly List<AdditionalAttribute> _activeAdditionalAttributes = [];
    private readonly Stack<AdditionalAttribute> _freeAdditionalAttributes = [];

    /// <summary>The battleship whose bonus is shown; none is the profile's selected one.</summary>
    internal BattleshipInfo? Battleship { get; set; }

    /// <summary>Describes the turret of a button; none clears the panel.</summary>
    public void Set(TurretButton? button)
    {
        // A button that has not been given its turret yet counts as none.
        if (button?.Data is { } turret)
            Describe(turret);
        else
            Clear();
        Show();
    }

    /// <summary>Lets what the panel holds appear anew.</summary>
    public void Show()
    {
        // Ends the last entrance first, since its tasks may still be moving rows that now hold
        // other contents.
        this.StopTasks();
        if (_activeAttributes.Count > 0)
        {
            // Takes the first row as the measure for the rest. With a height of 40 and a spacing
            // of 4, six rows give 264, one spacing below the last row included. Without rows the
            // height stays as it was.
            var rowHeight = _activeAttributes[0].Require<LayoutElement>().PreferredHeight + _attributeGroup.Spacing;
            SceneObject.Rectangle.Height = rowHeight * _activeAttributes.Count;
            this.StartTask(AttributeLine.ShowInTurn([.. _activeAttributes, .. _activeAdditionalAttributes], new(_ignoreTimeScale)));
        }
        if (_portrait.Texture is not null)
            this.StartTask(Glitch.Blink(_portrait, _ignoreTimeScale));
    }

    protected override void OnCreated()
    {
        // Gives this portrait a material of its own, so that changes to it leave the shared one
        // alone.
        _portrait.Material = new(_portraitMaterial);
        // One blank row, so that a Show before the first Set already has a row to measure.
        Fill([("", "")], []);
    }

    private void Clear()
    {
        _name.Value = _description.Value = "";
        _damagePropertyIcon.Alpha = _portrait.Alpha = 0;
        // Has to happen before the property is emptied, which drops the reference needed for the
        // release.
        if (_portrait.Texture is { } portrait)
            Resources.Release(portrait);
        _portrait.Texture = null;
        Fill([], []);
    }

    private void Describe(TurretData turret)
    {
        _name.Value = GetText("Turret_" + turret.RootName);
        _description.Value = GetText("TurretDescription_" + turret.RootName);
        (_damagePropertyIcon.Sprite, _damagePropertyIcon.Color) = turret.DamageProperty == DamagePropertyType.Physical
            ? (_physicalIconSprite, Palette.Physical)
            : (_opticalIconSprite, Palette.Optical);
        _portrait.Texture = Resources.Load<Texture>(turret.PortraitPath);
        _portrait.Alpha = 1;
        Fill(RowsOf(turret), TurretUpgradeMenuHandler.BuildAdditionalAttributes(turret));
    }

    private List<(string Name, string Value)> RowsOf(TurretData turret)
    {
        // The kind of damage picks the stat, and the same stat is used for the turret's damage and
        // for the ship's bonus.
        var stat = turret.DamageProperty.GetStatDamageType();
        var damage = turret.Attributes[stat];
        List<(string, string)> rows =
        [
            Row("DamageType", GetText($"DamagePropertyType_{turret.DamageProperty}")),
            Row("Damage", $"{Fine(damage)} + <color=aqua>{Fine(damage * BonusRate(stat))}</color>"),
            Row("SightRange", Whole(turret.Attributes[StatAttributeType.SightRange])),
            Row("AttackSpeed", Whole(turret.AttackSpeed)),
        ];
        // These three rows appear only for values above 0, so a turret has between four and seven
        // rows.
        AddUnlessZero("LauncherCount", turret.LauncherCount);
        AddUnlessZero("ExplosionRadius", turret.ExplosionRadius);
        AddUnlessZero("SpreadAngle", turret.Spread);
        return rows;

        void AddUnlessZero(string key, float value)
        {
            if (value > 0)
                rows.Add(Row(key, Whole(value)));
        }
    }

    /// <summary>What the battleship adds to a turret's damage by its tier and its level.</summary>
    private float BonusRate(StatAttributeType stat)
    {
        var ship = Battleship ?? PlayerManager.Instance.Battleship;
        var (data, level, tier) = (ship.Data!, ship.Modules[0].UpgradeValue, ship.UpgradeValue);
        // The level counts from 1, so at level 1 only the base rate applies, whatever the tier.
        // With a base of 0.1, a tier stat of 0.02, tier 1 and level 4, it is 0.1 + 3 * (2 * 0.02)
        // = 0.22.
        return data.BaseStat!.TurretAttributes[stat] + (level - 1) * ((tier + 1) * data.GetTurretTierStat(stat));
    }

    private static (string, string) Row(string key, string value) => (GetText("TurretAttribute_" + key), value);

    private static string Whole(float value) => value.ToString("0", Application.PlayerCulture);

    private static string Fine(float value) => value.ToString(NumberTexts.Fine, Application.PlayerCulture);

    private void Fill(List<(string Name, string Value)> rows, List<string> lines)
    {
        // Must come before the loop, which indexes the active list up to the number of rows.
        UpgradeAttributeWindow.AdjustItemCount(_attributeGroup, _attributeTemplate, _activeAttributes, _freeAttributes, rows.Count);
        // Rows 0, 2, 4 and so on get the highlighted ground. Reused rows are written in full, so
        // nothing of the last turret remains.
        for (var i = 0; i < rows.Count; i++)
            _activeAttributes[i].Set(rows[i].Name, rows[i].Value, isHighlighted: i % 2 == 0);

        UpgradeAttributeWindow.AdjustItemCount(
            _additionalAttributeGroup, _additionalAttributeTemplate, _activeAdditionalAttributes, _freeAdditionalAttributes, lines.Count);
        for (var i = 0; i < lines.Count; i++)
            _activeAdditionalAttributes[i].Set(lines[i]);
    }
}
