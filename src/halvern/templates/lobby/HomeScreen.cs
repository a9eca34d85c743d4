using System.Linq;
using Engine;
using Halvern.Ads;
using Halvern.LobbyNew;
using static Halvern.StringTable;

namespace Halvern.Templates;

/// <summary>The first screen that a player stays on: the battleship, and the ways from here.</summary>
internal static class HomeScreen
{
    private const float WayWidth = 500;

    private static readonly TextStyle ShipName = new(76) { IsBold = true, IsCapitals = true, Spacing = 8 };
    private static readonly TextStyle MainWay = new(48) { IsBold = true, IsCapitals = true, Spacing = 4 };
    private static readonly TextStyle Amount = new(40) { IsBold = true, Spacing = 1 };
    private static readonly TextStyle Hint = new(22) { Spacing = 0.5f };

    /// <summary>The home menu, with all its buttons known to the lobby.</summary>
    public static SceneObject For(LobbyManager lobby)
    {
        var turntable = new Turntable();
        var menu = lobby._prevMainMenu = new PrevMainMenu { _blocker = Dialogs.Blocker() };
        return new("Home")
        {
            Components = [menu],
            Children =
            [
                LobbyStages.HomeShip(turntable, new PrevMainLobby()),
                new("Screen", Place.Screen(), new Canvas())
                {
                    Children =
                    [
                        new("Free space", Place.Fill(), new TurntableHandle { _turntable = turntable }),
                        .. SystemButtons(lobby),
                        .. Battleship(menu),
                        .. Ways(lobby, menu),
                        SupplyDrop(lobby, menu),
                        menu._blocker,
                    ],
                },
            ],
        };
    }

    private static SceneObject[] SystemButtons(LobbyManager lobby)
    {
        var achievements = Buttons.Icon("trophy", Place.TopLeft(208, 40, 64, 64), lobby.OnClickAchievements);
        var leaderboard = Buttons.Icon("board", Place.TopLeft(288, 40, 64, 64), lobby.OnClickLeaderboard);
        (lobby._achievementsButton, lobby._leaderboardButton) = (achievements.Require<Button>(), leaderboard.Require<Button>());
        return
        [
            Buttons.Icon("options", Place.TopLeft(48, 40, 64, 64), lobby.OnClickOption),
            Buttons.Icon("cloud", Place.TopLeft(128, 40, 64, 64), lobby.ShowCloudSaveWindow),
            achievements,
            leaderboard,
        ];
    }

    private static SceneObject[] Battleship(PrevMainMenu menu)
    {
        menu._battleshipTier = new Image();
        menu._battleshipName = new Text("", ShipName) { Color = Palette.Text };
        menu._battleshipLevel = new Text("", TextStyles.Number) { Color = Palette.Ink };
        menu._battleshipDescription = new Text("", TextStyles.Body) { Color = Palette.Quiet, Align = Anchor.Left };
        return
        [
            new("Tier", Place.BottomLeft(48, 48, 90, 112), menu._battleshipTier),
            new("Heading", Place.BottomLeft(164, 86, 1100, 96), new HorizontalLayout(24) { Align = Anchor.Left, FitsContent = true })
            {
                Children =
                [
                    new("Name", Place.Center(0, 0), menu._battleshipName),
                    new("Tag", Place.Center(104, 50), new Image("frames/fill-8") { Color = Palette.Holo }) { Children = [new("Level", Place.Fill(), menu._battleshipLevel)] },
                ],
            },
            new("Description", Place.BottomLeft(166, 50, 1100, 32), menu._battleshipDescription),
        ];
    }

    private static SceneObject[] Ways(LobbyManager lobby, PrevMainMenu menu)
    {
        menu._chapter = new Text("", TextStyles.Body) { Color = Palette.Text, Align = Anchor.Left };
        menu._survivalTime = OpenHint("");
        var mission = Mission(menu._chapter);
        var survival = Way("survival", "LobbyMenu_Survival", 380, menu._survivalTime, "LobbyMenu_Survival_Locked", "Lobby_Survival");
        var battleships = Way("ship", "LobbyMenu_Battleships", 508, OpenHint("LobbyMenu_Battleships_Hint"), "LobbyMenu_Battleships_Hint");
        var extra = Way("extra", "LobbyMenu_Extra", 636, OpenHint("LobbyMenu_Extra_Hint"), "LobbyMenu_Extra_Locked", "Extra_Normal");

        lobby._missionMenuButton = mission.Require<Button>();
        lobby._survivalMenuButton = survival.Require<Button>();
        lobby._battleshipMenuButton = battleships.Require<Button>();
        lobby._extraMenuButton = extra.Require<Button>();
        menu._survivalMenuButton = survival.Require<UnlockFlagButton>();
        menu._extraMenuButton = extra.Require<UnlockFlagButton>();
        return [mission, survival, battleships, extra];
    }

    /// <summary>The large way into battle.</summary>
    private static SceneObject Mission(Text chapter)
    {
        var deploy = new SceneObject("Deploy", Place.TopLeft(34, 150, 156, 44), new Image("frames/primary-12"))
        {
            Children = [Texts.Of(GetText("LobbyMenu_Deploy"), Place.Fill(), TextStyles.Label, Palette.Ink)],
        };
        var padlock = Icons.Of("lock", Place.TopLeft(34, 148, 40, 40), Color.White);
        Overlay[] line = [new("frames/window-line", Palette.Holo, Outset: 4)];
        var looks = new Looks
        {
            Normal = new() { Sprite = "Lobby/mission", Overlays = line },
            Hovered = new() { Sprite = "Lobby/mission", Overlays = [new("frames/halo-24", Palette.Holo, Outset: 6), .. line] },
            Pressed = new() { Sprite = "frames/pressed-24", ContentTint = Palette.Ink, Inset = 1.5f },
            Disabled = new() { Sprite = "frames/glass-24", ContentTint = Palette.Faint, Overlays = [new("frames/line-24", Palette.Line.WithAlpha(0.3f))] },
        };
        return new("Mission", Place.TopRight(48, 152, WayWidth, 212), new Image(), new Button { Looks = looks }, new UnlockFlagButton { _icon = deploy, _lock = padlock })
        {
            Children =
            [
                new("Creature", Place.Right(-34, 14, 204, 212), new Image("Lobby/creature")),
                Frames.Scan(24),
                Icons.Of("mission", Place.TopLeft(32, 32, 60, 60), Palette.Holo),
                Texts.Of(GetText("LobbyMenu_Mission"), Place.TopLeft(108, 34, 370, 56), MainWay, Color.White),
                new("Chapter", Place.TopLeft(35, 106, 316, 32), chapter, new FittingText(TextStyles.Body, TextStyles.Body with { Size = 22 }, TextStyles.Caption)),
                deploy,
                padlock,
            ],
        };
    }

    /// <summary>A way to another menu, which flags may lock.</summary>
    private static SceneObject Way(string icon, string title, float y, Text hint, string lockedHint, string flag = "")
    {
        var open = new SceneObject("Open", Place.Fill())
        {
            Children =
            [
                new("Mark", Place.Left(0, 0, 4, 52), new Image(Palette.Holo)),
                Icons.Of(icon, Place.Left(36, 0, 52, 52), Palette.Holo),
                new("Hint", HintPlace(), hint),
                Icons.Of("right", Place.Right(32, 0, 26, 26), Palette.Holo),
            ],
        };
        var locked = new SceneObject("Locked", Place.Fill())
        {
            Children =
            [
                new("Mark", Place.Left(0, 0, 4, 52), new Image(Palette.Quiet)),
                Icons.Of(icon, Place.Left(36, 0, 52, 52), Palette.Quiet),
                Texts.Of(GetText(lockedHint), HintPlace(), Hint, Palette.Prose),
                Icons.Of("lock", Place.Right(28, 0, 32, 32), Color.White),
            ],
        };
        var button = Buttons.Card(title, Place.TopRight(48, y, WayWidth, 112), null, open, locked, Title(title));
        button.Add(new UnlockFlagButton { _icon = open, _lock = locked, _unlockFlag = [.. Enumerable.Repeat(flag, Hulls.Battleships.Length)] });
        return button;
    }

    private static SceneObject SupplyDrop(LobbyManager lobby, PrevMainMenu menu)
    {
        var drop = menu._adsLobbyButton = new LobbyRewardedAdButton { _adCoolTime_Minute = 60, _rewardWindow = lobby._adRewardWindow };
        drop._powerstoneImage = new Image("icons/stone") { Color = Palette.StoneText };
        drop._powerstoneText = new Text("", Amount) { Color = Palette.StoneText, Align = Anchor.Right };
        var title = Title("LobbyMenu_SupplyDrop", width: 256);
        title.Add(new FittingText(TextStyles.Heading, TextStyles.Heading with { Size = 28 }, TextStyles.Heading with { Size = 24, Spacing = 2 }));
        drop._rewardCountText = OpenHint("");
        drop._rewardButton = Buttons.StoneCard("Collect", Place.Fill(), drop.ShowRewardAds,
            new("Glow", Place.Left(-34, 0, 192, 192), new Image("Effects/glow") { Color = Palette.Stone.WithAlpha(0.35f), Material = Material.Additive }),
            new("Stone", Place.Left(32, 0, 60, 60), drop._powerstoneImage),
            title,
            new("Hint", HintPlace(), drop._rewardCountText),
            new("Amount", Place.Right(24, 0, 112, 50), drop._powerstoneText, new FittingText(Amount, Amount with { Size = 34 }, Amount with { Size = 30, Spacing = 0 })));
        drop._rewardCoolObject = Countdown(drop);
        return new("Supply drop", Place.BottomRight(48, 48, WayWidth, 112)) { Components = [drop], Children = [drop._rewardCoolObject, drop._rewardButton] };
    }

    private static SceneObject Countdown(LobbyRewardedAdButton drop)
    {
        var left = OpenHint("");
        var ring = new Image("icons/stone") { Mode = ImageMode.FillUp, Color = Palette.Stone };
        var waiting = Frames.Glass(Place.Fill(), 18,
            Icons.Of("stone", Place.Left(32, 0, 60, 60), Palette.Off),
            new("Filling", Place.Left(32, 0, 60, 60), ring),
            Title("LobbyMenu_SupplyDrop"),
            new("Left", HintPlace(), left));
        return new("Countdown", Place.Fill())
        {
            Components = [new RewardCoolTime { _adButtonManager = drop, _coolTimeText = left, _waiting = waiting, _front = ring }],
            Children = [waiting],
        };
    }

    private static SceneObject Title(string id, float width = 350) => Texts.Of(GetText(id), Place.TopLeft(108, 17, width, 40), TextStyles.Heading, Color.White);

    private static Text OpenHint(string id) => new(id == "" ? "" : GetText(id), Hint) { Color = Palette.Quiet, Align = Anchor.Left };

    private static Rectangle HintPlace() => Place.TopLeft(108, 62, 350, 28);
}
