/*
 * Builds the home menu: the ship with its heading, the cards that lead to other menus and the
 * supply drop. Make creates the texts and images first, because the same instances go both into
 * the scene and into the fields of PrevMainMenu, which is how the menu reaches what is on screen.
 * The icon buttons call the lobby manager directly; the cards have no click action here, and their
 * buttons go out through Parts for the manager to use.
 */
using System.Linq;
using Engine;
using Halvern.Ads;
using Halvern.Battle.UI;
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

    /// <summary>The home menu, and those of its buttons that the lobby manager looks after.</summary>
    public sealed record Parts(
        PrevMainMenu Menu, Button Mission, Button Survival, Button Battleships, Button Extra, Button Achievements, Button Leaderboard);

    /// <summary>
    /// Read anew at each use. LobbyScene calls Make before it constructs the manager, so the
    /// buttons wrap this in lambdas that ask for the instance at the click; reading it while
    /// building would be too early.
    /// </summary>
    private static LobbyManager Lobby => LobbyManager.Instance;

    public static Parts Make(AdRewardWindow rewardWindow)
    {
        // The four icon buttons stand 80 apart, 64 for the button and 16 for the gap: 48, 128, 208
        // and 288. These two are kept in variables because Parts returns them.
        var achievements = Buttons.Icon("trophy", Place.TopLeft(208, 40, 64, 64), () => Lobby.OnClickAchievements());
        var leaderboard = Buttons.Icon("board", Place.TopLeft(288, 40, 64, 64), () => Lobby.OnClickLeaderboard());

        var tier = new Image();
        var name = new Text("", ShipName) { Color = Palette.Text };
        var level = new Text("", TextStyles.Number) { Color = Palette.Ink };
        var description = new Text("", TextStyles.Body) { Color = Palette.Quiet, Align = Anchor.Left };

        var chapter = new Text("", TextStyles.Body) { Color = Palette.Text, Align = Anchor.Left };
        // The survival card shows this text as its hint, and the menu holds it as _survivalTime.
        // It starts empty, while the other cards' hints come from the string table.
        var survivalTime = OpenHint("");
        var mission = Mission(chapter);
        // The column keeps gaps of 16. The mission card ends at 152 + 212 = 364, so this one
        // starts at 380; with cards of 112, the next two follow at 508 and 636. Changing one
        // height means moving everything below it.
        var survival = Way("survival", "LobbyMenu_Survival", y: 380, survivalTime, "LobbyMenu_Survival_Locked", "Lobby_Survival");
        var battleships = Card("LobbyMenu_Battleships", y: 508, OpenFace("ship", OpenHint("LobbyMenu_Battleships_Hint")));
        var extra = Way("extra", "LobbyMenu_Extra", y: 636, OpenHint("LobbyMenu_Extra_Hint"), "LobbyMenu_Extra_Locked", "Extra_Normal");
        var supplyDrop = SupplyDrop(rewardWindow);
        var blocker = Dialogs.Blocker();

        // The same object goes into the scene below. Require finds the components that Way and
        // SupplyDrop have put on their objects, so those must be built first.
        var menu = new PrevMainMenu
        {
            _survivalMenuButton = survival.Require<UnlockFlagButton>(),
            _extraMenuButton = extra.Require<UnlockFlagButton>(),
            _blocker = blocker,
            _adsLobbyButton = supplyDrop.Require<LobbyRewardedAdButton>(),
            _battleshipLevel = level,
            _battleshipName = name,
            _battleshipDescription = description,
            _battleshipTier = tier,
            _chapter = chapter,
            _survivalTime = survivalTime,
        };
        // One instance is shared: the full-screen handle gets it here, and HomeShip puts it on the
        // object that carries the ship. With two instances, dragging would not turn the ship.
        var turntable = new Turntable();
        var screen = new SceneObject("Screen", Place.Screen(), new Canvas())
        {
            Children =
            [
                new("Free space", Place.Fill(), new TurntableHandle { _turntable = turntable }),
                Buttons.Icon("options", Place.TopLeft(48, 40, 64, 64), () => Lobby.OnClickOption()),
                Buttons.Icon("cloud", Place.TopLeft(128, 40, 64, 64), () => Lobby.ShowCloudSaveWindow()),
                achievements,
                leaderboard,
                new("Tier", Place.BottomLeft(48, 48, 90, 112), tier),
                ShipHeading(name, level),
                new("Description", Place.BottomLeft(166, 50, 1100, 32), description),
                mission,
                survival,
                battleships,
                extra,
                supplyDrop,
                blocker,
            ],
        };
        var home = new SceneObject("Home") { Components = [menu], Children = [LobbyStages.HomeShip(turntable, new PrevMainLobby()), screen] };
        return new(
            home.Require<PrevMainMenu>(),
            mission.Require<Button>(),
            survival.Require<Button>(),
            battleships.Require<Button>(),
            extra.Require<Button>(),
            achievements.Require<Button>(),
            leaderboard.Require<Button>());
    }

    /// <summary>
    /// The name has no size of its own here, as its length differs from ship to ship; the layout
    /// fits it to its content and sets the level tag 24 behind it.
    /// </summary>
    private static SceneObject ShipHeading(Text name, Text level) =>
        new("Heading", Place.BottomLeft(164, 86, 1100, 96), new HorizontalLayout(24) { Align = Anchor.Left, FitsContent = true })
        {
            Children =
            [
                new("Name", Place.Center(0, 0), name),
                new("Tag", Place.Center(104, 50), new Image("frames/fill-8") { Color = Palette.Holo }) { Children = [new("Level", Place.Fill(), level)] },
            ],
        };

    /// <summary>The large way into battle.</summary>
    private static SceneObject Mission(Text chapter)
    {
        var deploy = new SceneObject("Deploy", Place.TopLeft(34, 150, 156, 44), new Image("frames/primary-12"))
        {
            Children = [Texts.Of(GetText("LobbyMenu_Deploy"), Place.Fill(), TextStyles.Label, Palette.Ink)],
        };
        // Shared by the normal and the hovered look, where the halo is listed before it. The
        // pressed look leaves overlays out and tints the content in ink instead.
        Overlay[] line = [new("frames/window-line", Palette.Holo, Outset: 4)];
        var looks = new Looks
        {
            Normal = new() { Sprite = "Lobby/mission", Overlays = line },
            Hovered = new() { Sprite = "Lobby/mission", Overlays = [new("frames/halo-24", Palette.Holo, Outset: 6), .. line] },
            Pressed = new() { Sprite = "frames/pressed-24", ContentTint = Palette.Ink, Inset = 1.5f },
        };
        // The image starts without a sprite, since each look names its own.
        return new("Mission", Place.TopRight(48, 152, WayWidth, 212), new Image(), new Button { Looks = looks })
        {
            Children =
            [
                new("Creature", Place.Right(-34, 14, 204, 212), new Image("Lobby/creature")),
                Frames.Scan(24),
                Icons.Of("mission", Place.TopLeft(32, 32, 60, 60), Palette.Holo),
                Texts.Of(GetText("LobbyMenu_Mission"), Place.TopLeft(108, 34, 370, 56), MainWay, Color.White),
                new("Chapter", Place.TopLeft(35, 106, 316, 32), chapter, new FittingText(TextStyles.Body, TextStyles.Body with { Size = 22 }, TextStyles.Caption)),
                deploy,
            ],
        };
    }

    /// <summary>A way to another menu, which flags may lock.</summary>
    private static SceneObject Way(string icon, string title, float y, Text hint, string lockedHint, string flag)
    {
        // Both faces are built and placed on the card at once; UnlockFlagButton holds them as
        // _icon and _lock. They repeat the same positions for mark, icon and hint, so the card
        // keeps its layout when the face changes.
        var open = OpenFace(icon, hint);
        var locked = new SceneObject("Locked", Place.Fill())
        {
            Children =
            [
                new("Mark", Place.Left(0, 0, 4, 52), new Image(Palette.Quiet)),
                Icons.Of(icon, Place.Left(36, 0, 52, 52), Palette.Quiet),
                Texts.Of(GetText(lockedHint), HintPlace(), TextStyles.Hint, Palette.Prose),
                Icons.Of("lock", Place.Right(28, 0, 32, 32), Color.White),
            ],
        };
        var button = Card(title, y, open, locked);
        // The array gets one entry for each battleship, all with the same flag: for three ships,
        // the flag three times. Its length follows the list of hulls.
        button.Add(new UnlockFlagButton { _icon = open, _lock = locked, _unlockFlag = [.. Enumerable.Repeat(flag, Hulls.Battleships.Length)] });
        return button;
    }

    /// <summary>
    /// The title is added once, after the faces, and serves all of them; a face must leave its
    /// place free.
    /// </summary>
    private static SceneObject Card(string title, float y, params SceneObject[] faces) =>
        Buttons.Card(title, Place.TopRight(48, y, WayWidth, 112), null, [.. faces, Title(title)]);

    private static SceneObject OpenFace(string icon, Text hint) => new("Open", Place.Fill())
    {
        Children =
        [
            new("Mark", Place.Left(0, 0, 4, 52), new Image(Palette.Holo)),
            Icons.Of(icon, Place.Left(36, 0, 52, 52), Palette.Holo),
            new("Hint", HintPlace(), hint),
            Icons.Of("right", Place.Right(32, 0, 26, 26), Palette.Holo),
        ],
    };

    private static SceneObject SupplyDrop(AdRewardWindow rewardWindow)
    {
        var stone = new Image("icons/stone") { Color = Palette.StoneText };
        var amount = new Text("", Amount) { Color = Palette.StoneText, Align = Anchor.Right };
        var count = OpenHint("");
        // Narrower than the usual 350, to make room for the amount. The title ends at 108 + 256 =
        // 364, and the amount starts at 500 - 24 - 112 = 364. Longer translations step down
        // through the fitting styles.
        var title = Title("LobbyMenu_SupplyDrop", width: 256);
        title.Add(new FittingText(TextStyles.Heading, TextStyles.Heading with { Size = 28 }, TextStyles.Heading with { Size = 24, Spacing = 2 }));
        // No click action can be passed yet, because the component that handles it needs this
        // button first; it is attached further down.
        var collect = Buttons.StoneCard("Collect", Place.Fill(), clicked: null,
            new("Glow", Place.Left(-34, 0, 192, 192), new Image("Effects/glow") { Color = Palette.Stone.WithAlpha(0.35f), Material = Material.Additive }),
            new("Stone", Place.Left(32, 0, 60, 60), stone),
            title,
            new("Hint", HintPlace(), count),
            new("Amount", Place.Right(24, 0, 112, 50), amount, new FittingText(Amount, Amount with { Size = 34 }, Amount with { Size = 30, Spacing = 0 })));

        var left = OpenHint("");
        // Lies exactly over the dim stone icon, with the same place and size, so that the filled
        // part covers it from below.
        var filling = new Image("icons/stone") { Mode = ImageMode.FillUp, Color = Palette.Stone };
        var waiting = Frames.Glass(Place.Fill(), 18,
            Icons.Of("stone", Place.Left(32, 0, 60, 60), Palette.Off),
            new("Filling", Place.Left(32, 0, 60, 60), filling),
            Title("LobbyMenu_SupplyDrop"),
            new("Left", HintPlace(), left));
        var countdown = new SceneObject("Countdown", Place.Fill()) { Children = [waiting] };

        // Holds the two faces of the card, collect and countdown, and sits on their common parent,
        // where Make looks it up.
        var drop = new LobbyRewardedAdButton
        {
            _rewardButton = collect,
            _rewardCoolObject = countdown,
            _powerstoneImage = stone,
            _powerstoneText = amount,
            _rewardCountText = count,
            _rewardWindow = rewardWindow,
            _adCoolTime_Minute = 60,
        };
        collect.Require<Button>().Clicked += drop.ShowRewardAds;
        // Sits on the outer object and holds the glass face inside it as _waiting, so that the
        // face can be switched apart from the object that counts.
        countdown.Add(new RewardCoolTime { _adButtonManager = drop, _coolTimeText = left, _waiting = waiting, _front = filling });
        return new("Supply drop", Place.BottomRight(48, 48, WayWidth, 112), drop) { Children = [countdown, collect] };
    }

    private static SceneObject Title(string id, float width = 350) => Texts.Of(GetText(id), Place.TopLeft(108, 17, width, 40), TextStyles.Heading, Color.White);

    /// <summary>
    /// An empty id gives an empty text without a lookup in the string table, for hints that are
    /// written at run time.
    /// </summary>
    private static Text OpenHint(string id) => new(id == "" ? "" : GetText(id), TextStyles.Hint) { Color = Palette.Quiet, Align = Anchor.Left };

    /// <summary>
    /// Shares its left edge of 108 with Title and starts 5 below it: 17 + 40 = 57, then 62.
    /// </summary>
    private static Rectangle HintPlace() => Place.TopLeft(108, 62, 350, 28);
}
