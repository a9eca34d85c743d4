/*
 * Feeds the upgrade menu from the player's assist bots, one item per bot. The count, the records
 * and the panels all index the same Player.AssistBots array, so an index means the same bot
 * throughout. When the menu selects an item or has upgraded it, OnSetItem shows the bot's model,
 * name, level and description, then fills the attribute panel and the text about the next level.
 */
using System.Collections.Generic;
using System.Linq;

namespace Halvern.LobbyNew;

using Engine;
using static StringTable;

/// <summary>Offers the next level of each assist bot. No captain has any yet, so the lobby holds no such menu.</summary>
public sealed class AssistBotUpgradeMenuHandler : TurnableGearUpgradeMenuHandler
{
    internal Text _assistBotName = null!;
    internal Text _assistBotLevel = null!;
    internal Group _assistBotDescriptionGroup = null!;
    internal Text _assistBotDescription = null!;

    public override int UpgradeItemCount => Player.AssistBots.Length;

    private protected override Group DescriptionGroup => _assistBotDescriptionGroup;

    /// <summary>A bot has no values of its own, only its status effects.</summary>
    public static List<UpgradeRow> BuildAttributes(AssistBotData data, AssistBotData nextData) => [];

    /// <summary>
    /// One line for each id that passes the filter, in the order of SkillIds, worded by the turret
    /// handler's helper under the AssistBot_ prefix.
    /// </summary>
    public static List<string> BuildAdditionalAttributes(AssistBotData data) =>
        [.. data.SkillIds.Where(id => id != "").Select(id => TurretUpgradeMenuHandler.DescribeEffect("AssistBot_", id))];

    public override (string NameId, UpgradeInfo Info) GetUpgradeInfo(int index)
    {
        var bot = Player.AssistBots[Checked(index)];
        // Gives the id of the name, not its text; the menu looks the text up.
        return ("AssistBotUpgrade_" + bot.UniqueId, bot);
    }

    public override void OnSetItem(int index, UpgradeAttributeWindow upgradeAttributes, UpgradeDescription upgradeDescription)
    {
        var (data, next) = LevelsOf(Player.AssistBots[index]);
        _modelViewer.Show(data.TemplatePath);
        _assistBotName.Value = GetText("AssistBot_" + data.UniqueId);
        _assistBotLevel.Value = $"{data.UpgradeValue:00}";
        _assistBotDescription.Value = GetText("AssistBotDescription_" + data.UniqueId);

        // The list is empty, so the panel shows only the effect lines, and DescribeNextLevel gets
        // no changed values to work with.
        var rows = BuildAttributes(data, next);
        UpgradeRow.Show(upgradeAttributes, rows, BuildAdditionalAttributes(data));
        upgradeDescription.Set(DescribeNextLevel(index, rows));
    }
}
