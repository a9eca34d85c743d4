/*
 * Assembles the lobby from the screens, windows and purse that other templates build. Windows are
 * created first, because the home screen and the hangar take references to them; the manager is
 * created once all menus exist, and its fields receive their components and buttons. Finally
 * everything is placed below the manager's object, so whatever is built here must also be listed
 * among the children to appear in the scene.
 */
using System.Collections.Generic;
using Engine;
using Halvern.Battle.UI;
using Halvern.LobbyNew;

namespace Halvern.Templates;

/// <summary>
/// The lobby. Everything stands below its manager, which is created first: it sends whoever starts here without a game
/// to the title.
/// </summary>
internal static class LobbyScene
{
    /// <summary>
    /// Orders of the two canvases: windows have the higher one, so that they cover the purse, which
    /// itself stays over the menus.
    /// </summary>
    private const int Bar = 10;
    private const int Windows = 20;

    [Scene("Lobby(New)")]
    private static IReadOnlyList<SceneObject> Scene()
    {
        // Yields two objects, the window and an account part. Both are placed among the windows,
        // but the manager gets only the first.
        var options = LobbyWindows.Options();
        var quit = LobbyWindows.Quit();
        var social = LobbyWindows.Social();
        var unlock = RewardCards.Unlock();
        var levelUp = RewardCards.LevelUp();
        var supplyDrop = RewardCards.SupplyDrop();
        var cloudSaveBlocker = Dialogs.Blocker();

        var home = HomeScreen.Make(supplyDrop.Require<AdRewardWindow>());
        var hangar = Hangar.Make(levelUp.Require<LevelUpWindow>(), unlock.Require<UnlockWindow>());
        // Story and extra missions are two separate screens with the same kind of component,
        // MissionMenu, so the manager's two fields must not be swapped; the compiler would not
        // notice.
        var (missions, extra, survival) = (MissionScreen.Story(), MissionScreen.Extra(), SurvivalScreen.Make());

        // Each width is what its box leaves free: the box's width less 64 for the icon's shade and
        // 19 at the right edge. So 240 - 83 = 157 for stones and 176 - 83 = 93 for adamant. Change
        // these together with the widths in Purse.
        var (points, stones, adamant) = (ActPoints(), Amount(width: 157), Amount(width: 93));
        var purse = Purse(points, stones, adamant);

        // Refers to the same objects that are placed in the scene below. Require takes each
        // component from the object that its template returned.
        var lobby = new LobbyManager
        {
            _powerStoneArea = purse.Rectangle,
            _powerStone = stones.Require<CountingText>(),
            _tierCash = adamant.Require<CountingText>(),
            _actPoint = points.Require<ActPoint>(),

            _prevMainMenu = home.Menu,
            _achievementsButton = home.Achievements,
            _leaderboardButton = home.Leaderboard,

            _battleshipMenuButton = home.Battleships,
            _mainMenu = hangar.Selection,
            _battleshipUpgradeMenuButton = hangar.BattleshipButton,
            _battleshipUpgradeMenu = hangar.Battleship,
            _turretUpgradeMenuButton = hangar.TurretsButton,
            _turretUpgradeMenu = hangar.Turrets,
            _skillUpgradeMenuButton = hangar.SkillsButton,
            _skillUpgradeMenu = hangar.Skills,

            _missionMenuButton = home.Mission,
            _missionMenu = missions.Require<MissionMenu>(),
            _extraMenuButton = home.Extra,
            _extraMenu = extra.Require<MissionMenu>(),
            _survivalMenuButton = home.Survival,
            _survivalMenu = survival.Require<SurvivalMenu>(),

            _optionWindow = options.Window.Require<OptionWindow>(),
            _quitConfirmWindow = quit.Require<QuitConfirmWindow>(),
            _socialWindow = social.Require<SocialWindow>(),
            _unlockWindow = unlock.Require<UnlockWindow>(),
            _levelUpWindow = levelUp.Require<LevelUpWindow>(),
            _adRewardWindow = supplyDrop.Require<AdRewardWindow>(),
            _cloudSaveBlocker = cloudSaveBlocker,
        };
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
                    home.Menu.SceneObject,
                    hangar.Root,
                    missions,
                    extra,
                    survival,
                    new("Bar", Place.Screen(), new Canvas(Bar)) { Children = [purse] },
                    new("Windows", Place.Screen(), new Canvas(Windows))
                    {
                        Children = [options.Window, options.Account, quit, social, unlock, levelUp, supplyDrop, cloudSaveBlocker],
                    },
                ],
            },
        ];
    }

    /// <summary>What the captain owns, in every menu.</summary>
    private static SceneObject Purse(SceneObject points, SceneObject stones, SceneObject adamant) =>
        new("Purse", Place.TopRight(48, 40, 760, 64), new HorizontalLayout(16) { Align = Anchor.Right })
        {
            // The boxes and their two gaps take 290 + 240 + 176 + 32 = 738 of the 760, and are
            // aligned to the right.
            Children =
            [
                Box("ap", Palette.Holo, width: 290, points),
                Box("stone", Palette.Stone, width: 240, stones),
                Box("adamant", Palette.Reward, width: 176, adamant),
            ],
        };

    private static SceneObject ActPoints()
    {
        var points = new Text("", TextStyles.LargeNumber) { Color = Palette.Text, Align = Anchor.Right };
        var countdown = new Text("", new TextStyle(22) { Spacing = 1 }) { Color = Palette.Quiet, Align = Anchor.Left };
        // ActPoint gets both texts directly, the points and the countdown beside them, and fills
        // them at run time; both start empty.
        return new("Act points", Place.Fill(), new ActPoint { _text = points, _coolTimeText = countdown })
        {
            Children = [new("Countdown", Place.Left(80, 0, 90, 32), countdown), new("Points", Place.Right(19, 0, 130, 40), points)],
        };
    }

    /// <summary>
    /// The number is right-aligned, so its last digit keeps its place as it grows. FittingText
    /// offers the usual size, then 26, then 20 with no spacing, for amounts too long for the width.
    /// </summary>
    private static SceneObject Amount(float width) =>
        new("Amount", Place.Right(19, 0, width, 40), new Text("", TextStyles.LargeNumber) { Color = Palette.Text, Align = Anchor.Right }, new CountingText(),
            new FittingText(TextStyles.LargeNumber, TextStyles.LargeNumber with { Size = 26 }, TextStyles.LargeNumber with { Size = 20, Spacing = 0 }), new ShrinksToFit());

    /// <summary>
    /// The icon is centred in the shade of 64: 13 + 38 + 13. The content brings its own place and
    /// must keep clear of that strip.
    /// </summary>
    private static SceneObject Box(string icon, Color light, float width, SceneObject content) => Frames.Glass(Place.Center(width, 64), 12,
        new("Shade", Place.AlongLeft(64), new Image("frames/end-12") { Color = light.WithAlpha(0.16f) }),
        Icons.Of(icon, Place.Left(13, 0, 38, 38), light),
        content);
}
