using System.Collections.Generic;
using Engine;
using Halvern.LobbyNew;

namespace Halvern.Templates;

/// <summary>
/// The lobby. Everything stands below its manager, which is created first: it sends whoever starts here without a game
/// to the title.
/// </summary>
internal static class LobbyScene
{
    private const int Bar = 10;
    private const int Windows = 20;

    [Scene("Lobby(New)")]
    private static IReadOnlyList<SceneObject> Scene()
    {
        var lobby = new LobbyManager();
        var windows = LobbyWindows.For(lobby);
        return
        [
            new("Lobby")
            {
                Components = [lobby],
                Children =
                [
                    Covers.Fade(isCovered: true),
                    new("Back key") { Components = [new BackButtonHandler()] },
                    LobbyStages.Background(),
                    HomeScreen.For(lobby),
                    new("Bar", Place.Screen(), new Canvas(Bar)) { Children = [Purse(lobby)] },
                    new("Windows", Place.Screen(), new Canvas(Windows)) { Children = windows },
                ],
            },
        ];
    }

    /// <summary>What the captain owns, in every menu.</summary>
    private static SceneObject Purse(LobbyManager lobby)
    {
        var points = new Text("", TextStyles.LargeNumber) { Color = Palette.Text, Align = Anchor.Right };
        var countdown = new Text("", new TextStyle(22) { Spacing = 1 }) { Color = Palette.Quiet, Align = Anchor.Left };
        lobby._actPoint = new ActPoint { _text = points, _coolTimeText = countdown };
        (lobby._powerStone, lobby._tierCash) = (new CountingText(), new CountingText());
        var purse = new SceneObject("Purse", Place.TopRight(48, 40, 760, 64), new HorizontalLayout(16) { Align = Anchor.Right })
        {
            Children =
            [
                Box("ap", Palette.Holo, 290, new("Countdown", Place.Left(80, 0, 90, 32), countdown), new("Points", Place.Right(19, 0, 130, 40), points, lobby._actPoint)),
                Box("stone", Palette.Stone, 240, Amount(lobby._powerStone, 157)),
                Box("adamant", Palette.Reward, 176, Amount(lobby._tierCash, 93)),
            ],
        };
        lobby._powerStoneArea = purse.Rectangle;
        return purse;
    }

    private static SceneObject Amount(CountingText count, float width) =>
        new("Amount", Place.Right(19, 0, width, 40), new Text("", TextStyles.LargeNumber) { Color = Palette.Text, Align = Anchor.Right }, count,
            new FittingText(TextStyles.LargeNumber, TextStyles.LargeNumber with { Size = 26 }, TextStyles.LargeNumber with { Size = 20, Spacing = 0 }));

    private static SceneObject Box(string icon, Color light, float width, params SceneObject[] content) => Frames.Glass(Place.Center(width, 64), 12,
    [
        new("Shade", Place.AlongLeft(64), new Image("frames/end-12") { Color = light.WithAlpha(0.16f) }),
        Icons.Of(icon, Place.Left(13, 0, 38, 38), light),
        .. content,
    ]);
}
