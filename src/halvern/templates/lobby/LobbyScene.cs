using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Halvern.Templates;

/// <summary>Shows the captain who has signed in.</summary>
internal static class LobbyScene
{
    [Scene("Lobby(New)")]
    private static IReadOnlyList<SceneObject> Scene()
    {
        var player = PlayerManager.Instance;
        (string Icon, string Value, Color Color)[] facts =
        [
            ("ship", player.Battleship.UniqueId, Palette.Text),
            ("star", player.Battleship.UpgradeValue.ToString(), Palette.Text),
            ("up", player.Battleship.Modules[0].UpgradeValue.ToString(), Palette.Text),
            ("stone", player.Cash(CashType.OutGamePowerstone).ToString("#,0", Application.PlayerCulture), Palette.StoneText),
            ("mineral", player.Cash(CashType.TierUPCash).ToString("#,0", Application.PlayerCulture), Palette.RewardText),
            ("ap", player.ActPoint.ToString(), Palette.Text),
        ];
        return
        [
            new("Lobby", Place.Screen(), new Canvas())
            {
                Children =
                [
                    new("Space", Place.Fill(), new Image("Space/Lobby")),
                    Frames.Window(Place.Center(592, 96 + 56 * facts.Length), [.. facts.SelectMany((fact, i) => new[]
                    {
                        Icons.Of(fact.Icon, Place.TopLeft(48, 48 + 56 * i, 40, 40), fact.Color),
                        Texts.Of(fact.Value, Place.TopRight(48, 48 + 56 * i, 420, 40), TextStyles.Number, fact.Color),
                    })]),
                ],
            },
        ];
    }
}
