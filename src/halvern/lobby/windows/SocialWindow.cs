using System.Collections.Generic;
using System.Linq;

namespace Halvern.LobbyNew;

using Engine;
using Tarn;
using static Halvern.StringTable;

/// <summary>Lists what the player has achieved, or the best survival time.</summary>
public sealed class SocialWindow : Component
{
    internal ModalWindow _modalWindow = null!;
    internal Text _title = null!;

    /// <summary>Grows with the list.</summary>
    internal Rectangle _window = null!;

    /// <summary>The lines of the list; those that aren't needed are hidden.</summary>
    internal Row[] _rows = [];

    /// <summary>A line of the list.</summary>
    /// <param name="Place">The widget that holds it.</param>
    /// <param name="Name">What it is about.</param>
    /// <param name="Value">How far the player has come.</param>
    internal readonly record struct Row(SceneObject Place, Text Name, Text Value);

    public Promise<NoValue> ShowAchievements() => Show(
        "SocialWindow_Achievements",
        SocialHelper.Instance.Progress.Select(pair => ($"Achievement_{pair.Key}", $"{pair.Value:0} %")));

    public Promise<NoValue> ShowLeaderboard()
    {
        var best = PlayerManager.Instance.Survival.BestTime;
        return Show(
            "SocialWindow_Leaderboard",
            [("Leaderboard_SurvivalBestTime", best > 0 ? TimeTexts.OfSurvival(best) : GetText("Leaderboard_Empty"))]);
    }

    private Promise<NoValue> Show(string title, IEnumerable<(string Name, string Value)> lines)
    {
        _title.Value = GetText(title);
        var count = 0;
        foreach (var (name, value) in lines)
            (_rows[count].Name.Value, _rows[count++].Value.Value) = (GetText(name), value);
        for (var i = 0; i < _rows.Length; i++)
            _rows[i].Place.Active = i < count;
        _window.Height = 128 + 64 * count;
        return _modalWindow.Show();
    }
}
