/*
 * Assembles the battle HUD from the widgets of its sibling classes and wires them to one BattleHUD
 * component. Make builds the widgets, hands their components to BattleHUD, subscribes its handlers
 * and then sorts the objects into two canvases, one for panels and one for counters. Enhancement
 * and skill buttons are not built here: BattleHUD gets their templates and the empty groups meant
 * for them. The places are methods because the blocker uses them again to lay its covers exactly
 * over the buttons.
 */
using System.Linq;
using Engine;
using Halvern.Battle.Actors;
using Halvern.Battle.UI;

namespace Halvern.Templates;

/// <summary>The HUD of every battle. The tutorial's gaps are cut for these places.</summary>
internal static class Hud
{
    /// <summary>Every battleship has so many skills, and so many enhancements.</summary>
    private const int SlotsInRow = 3;

    /// <param name="modeWidgets">What the game mode adds: they lie above the joystick and below the buttons.</param>
    public static SceneObject Make(params SceneObject[] modeWidgets)
    {
        var joystick = Joystick.Make();
        var (leftGuide, rightGuide) = (RangeGuide(side: -1), RangeGuide(side: 1));
        // Kept in a variable because it goes both into the booster's tree and into a field of
        // BattleHUD.
        var boosterGauge = new Image("Battle/boost") { Color = Palette.Holo, Mode = ImageMode.FillRight };
        var booster = Booster(boosterGauge);
        var (speed, pause) = (Buttons.IconToggle("speed", Place.Left(0, 0, 64, 64)), Buttons.Icon("pause", Place.Right(0, 0, 64, 64)));
        var menu = new SceneObject("Menu", MenuPlace()) { Children = [speed, pause] };
        var turrets = HudButtons.Turrets(TurretsPlace());
        var enhances = new SceneObject("Enhances", EnhancesPlace(), EnhanceColumn());
        var skills = new SceneObject("Skills", SkillsPlace(), SkillRow());
        var blocker = Blocker();
        var (stones, core) = (Counters.Stones(), Counters.Core());

        // Require finds the components on widgets that are already built, so all of them have to
        // be made before this.
        var hud = new BattleHUD
        {
            _battleshipController = joystick.Require<BattleshipController>(),
            _menuButtonGroup = menu.Rectangle,
            _boosterGagueBackground = booster.Require<Image>(),
            _boosterGague = boosterGauge,
            _coreEnergyBar = core.Require<CoreEnergyBar>(),
            _powerStone = stones.Require<PowerStoneIndicator>(),
            _powerStoneRangeGuideLeft = leftGuide.Require<Image>(),
            _powerStoneRangeGuideRight = rightGuide.Require<Image>(),
            _enhanceButtonTemplate = Template.Of(EnhanceButtons.Make),
            _enhanceButtonGroup = enhances.Rectangle,
            _skillButtonTemplate = Template.Of(SkillButtons.Once),
            _skillToggleButtonTemplate = Template.Of(SkillButtons.Toggled),
            _skillButtonGroup = skills.Rectangle,
            _turretManagementButton = turrets.Require<TurretManagementButton>(),
            _blocker = blocker,
        };
        // The handlers are methods of hud, so they can be subscribed only after it exists.
        speed.Require<Toggle>().Changed += hud.OnValueChangedGameSpeed;
        pause.Require<Button>().Clicked += hud.OnClickMenu;
        hud._turretManagementButton._button.Clicked += hud.OnClickTurretManagement;

        // Every direct child carries a Group, because GroupsOf requires one of each. A further
        // canvas needs one as well.
        return new("HUD")
        {
            Components = [hud],
            Children =
            [
                new("Panels", Place.Screen(), new Canvas(ScreenOrder.Hud), new Group())
                {
                    // The order decides both depth and touches. The joystick comes first and gets
                    // what nothing above it takes; the blocker comes last so that it lies over the
                    // buttons.
                    Children =
                    [
                        joystick,
                        new("Range", Place.Fill()) { Children = [leftGuide, rightGuide] },
                        BossPanels.Information(Place.TopLeft(1120, 40, BossInformationWindow.Width, 118)),
                        Counters.Countdown(Place.TopLeft(1120, 166, BossInformationWindow.Width, 40)),
                        booster,
                        .. modeWidgets,
                        enhances,
                        skills,
                        turrets,
                        menu,
                        blocker,
                    ],
                },
                // The turret window sells for what these count, so they stay above its backdrop.
                new("Counters", Place.Screen(), new Canvas(ScreenOrder.StoneCounter), new Group()) { Children = [stones, core] },
            ],
        };
    }

    /// <summary>The groups that hide all of a HUD, the game mode's widgets included.</summary>
    public static Group[] GroupsOf(SceneObject hud) => [.. hud.Children.Select(canvas => canvas.Require<Group>())];

    /// <summary>
    /// Used by the menu and by its cover, so both move together. The width of 144 holds two icons
    /// of 64 with 16 between them.
    /// </summary>
    private static Rectangle MenuPlace() => Place.TopRight(48, 40, 144, 64);

    /// <summary>
    /// Starts 30 above the skill buttons, which end at 66 + 140 = 206.
    /// </summary>
    private static Rectangle TurretsPlace() => Place.BottomLeft(1710, 236, 162, 156);

    /// <summary>
    /// 580 is the height of three cards and two gaps: 3 × 112 + 2 × 122. It has to follow when the
    /// number of slots, the card's height or the spacing changes.
    /// </summary>
    private static Rectangle EnhancesPlace() => Place.BottomLeft(48, 460, EnhanceButtons.Width, 580);

    /// <summary>
    /// 508 is three buttons and two gaps: 3 × 140 + 2 × 44. The price tags stick out 23 below the
    /// buttons, down to 43.
    /// </summary>
    private static Rectangle SkillsPlace() => Place.BottomLeft(1360, 66, 508, SkillButtons.Size);

    /// <summary>
    /// The gap holds the texts that hang 115 below a card, with 7 to spare. Buttons and covers each
    /// get a layout from here, and equal values keep them aligned.
    /// </summary>
    private static VerticalLayout EnhanceColumn() => new(spacing: 122) { Align = Anchor.BottomLeft };

    private static HorizontalLayout SkillRow() => new(spacing: 44);

    /// <summary>Covers the buttons and nothing else, so that the player can still steer.</summary>
    private static SceneObject Blocker() => new("Blocker", Place.Fill())
    {
        Children =
        [
            HudButtons.Cover(MenuPlace()),
            HudButtons.Cover(TurretsPlace()),
            new("Enhances", EnhancesPlace(), EnhanceColumn()) { Children = Covers(EnhanceButtons.Width, EnhanceButtons.Height) },
            new("Skills", SkillsPlace(), SkillRow()) { Children = Covers(SkillButtons.Size, SkillButtons.Size) },
        ],
    };

    /// <summary>
    /// The covers all have the same place; the layout of their parent spreads them out as it does
    /// the buttons.
    /// </summary>
    private static SceneObject[] Covers(float width, float height) =>
        [.. Enumerable.Range(0, SlotsInRow).Select(_ => HudButtons.Cover(Place.Center(width, height)))];

    /// <summary>
    /// The side is -1 for left and 1 for right, so the x scale becomes 1 or -1 and the right guide
    /// mirrors the left one. Both start at the centre.
    /// </summary>
    private static SceneObject RangeGuide(int side) =>
        new("Guide", Place.Center(14, 72), new Image("Battle/range") { Color = Palette.Stone.WithAlpha(0.6f) }) { Scaled = new(-side, 1, 1) };

    /// <summary>
    /// The label's right edge is 296 from the right end of a track 284 wide, so it ends 12 before
    /// the track begins. The inset of 4 leaves the gauge 276 by 8.
    /// </summary>
    private static SceneObject Booster(Image gauge) => new("Booster", Place.BottomLeft(860, 44, 284, 16), new Image("Battle/boost-track"))
    {
        Children =
        [
            Texts.Of(StringTable.GetText("BattleHUD_Boost"), Place.Right(296, 0, 160, 28), TextStyles.Label with { Size = 20 }, Palette.Quiet),
            new("Gauge", Place.Fill(4), gauge),
        ],
    };
}
