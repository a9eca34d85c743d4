using System.Collections.Generic;
using System.Linq;

namespace Halvern.LobbyNew;

using Engine;

/// <summary>A value of an item as it is written, now and at the next level.</summary>
public readonly record struct UpgradeRow(string Name, string Value, string NextValue = "", bool IsChanged = false)
{
    /// <summary>A next value of 0 counts as none.</summary>
    public static UpgradeRow Of(string labelId, float value, float next, string format = "0") => new(
        StringTable.GetText(labelId),
        value.ToString(format, Application.PlayerCulture),
        next.ToString(format, Application.PlayerCulture),
        IsChanged: next != 0 && next != value);

    /// <summary>Fills a panel; what the next level changes is highlighted.</summary>
    internal static void Show(UpgradeAttributeWindow panel, IEnumerable<UpgradeRow> rows, IReadOnlyList<string>? lines) =>
        panel.Set([.. rows.Select(row => (row.Name, row.Value, row.IsChanged))], lines);
}
