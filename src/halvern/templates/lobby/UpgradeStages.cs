/*
 * Builds the stage of an upgrade menu for a battleship, a turret or a skill. Each of the three
 * methods creates the texts and images, gives them to a matching handler and returns both as
 * Parts, which UpgradeMenus.Make puts into its frame. Turret and Skill share the right side made
 * by GearSide; Battleship has a header of its own, with a tier picture. The first two show their
 * model through a viewer passed in by the caller, while Skill brings its stage along as scenery.
 */
using Engine;
using Halvern.LobbyNew;

namespace Halvern.Templates;

/// <summary>What an upgrade menu shows of its selected item: the model on the left, its name and description on the right.</summary>
internal static class UpgradeStages
{
    /// <summary>
    /// Lies 24 inside the shade, which starts at 1188; the side ends at 1212 + 636 = 1848, before
    /// the shade does at 1871.
    /// </summary>
    private const float SideLeft = 1212;
    private const float SideWidth = 636;

    private static readonly TextStyle Name = new(40) { IsBold = true, IsCapitals = true, Spacing = 4 };

    /// <param name="Handler">Fills them.</param>
    /// <param name="Widgets">Placed on the whole screen.</param>
    /// <param name="Scenery">Stands in the world while the menu is open.</param>
    public sealed record Parts(UpgradeMenuHandler Handler, SceneObject[] Widgets, params SceneObject[] Scenery);

    /// <summary>The picture of a stage, which the player can turn. It reaches below its neighbours, so that no bow is cut off.</summary>
    public static ModelViewer Viewer(SceneObject stage) => new SceneObject(
        "Viewer", Place.TopLeft(330, 128, 1000, 760), new RawImage(),
        new ModelViewer { _stage = stage.Require<ModelViewerStage>(), _rotationSpeed = 0.5f, _rotationSmoothTime = 0.25f }).Require<ModelViewer>();

    public static Parts Battleship(ModelViewer viewer)
    {
        var (tier, name, level) = (new Image(), NameText(), ShipTags.LevelNumber());
        // A layout places the parts one after another, so the level follows directly on a name of
        // any length. GearSide instead pins the level to the right edge.
        var header = new SceneObject("Header", Place.TopLeft(SideLeft, 156, SideWidth, 86), new Group(), new HorizontalLayout(20) { Align = Anchor.Left, FitsContent = true })
        {
            Children =
            [
                new("Tier", Place.Center(68, 85), tier),
                new("Name", Place.Center(0, 0), name),
                ShipTags.Level(level, Place.Center(100, 44)),
            ],
        };
        var description = DescriptionText();
        // The header ends at 156 + 86 = 242, which leaves 22 above the description.
        var details = Details(description, top: 264, TurnHint());
        var handler = new BattleshipUpgradeMenuHandler
        {
            _modelViewer = viewer,
            _battleshipLevelGroup = header.Require<Group>(),
            _battleshipTier = tier,
            _battleshipName = name,
            _battleshipLevel = level,
            _battleshipLevelSprites = ShipTags.Tiers(),
            _battleshipDescriptionGroup = details.Require<Group>(),
            _battleshipDescription = description,
        };
        // No scenery is passed, so the params array is empty. The details come before the header
        // because their shade belongs behind it.
        return new(handler, [viewer.SceneObject, details, header]);
    }

    public static Parts Turret(ModelViewer viewer)
    {
        // Without an icon the name moves to the left edge of the title.
        var side = GearSide(icon: null, TurnHint());
        var handler = new TurretUpgradeMenuHandler
        {
            _modelViewer = viewer,
            _titleOutline = side.Outline,
            _titleGroup = side.Title,
            _turretName = side.Name,
            _turretLevel = side.Level,
            _turretDescriptionGroup = side.Details,
            _turretDescription = side.Description,
        };
        return new(handler, [viewer.SceneObject, .. side.Widgets]);
    }

    /// <summary>
    /// Takes no viewer and passes no hints, so this menu has no picture to turn and no sign for it.
    /// </summary>
    public static Parts Skill()
    {
        var (stage, icon) = (LobbyStages.SkillStage(), new RawImage());
        var side = GearSide(icon);
        // The stage must contain a descendant named Pivot and one named Eye that carries a Camera.
        // The exclamation marks only quiet the compiler and check nothing at run time.
        var handler = new SkillUpgradeMenuHandler
        {
            _modelStage = stage,
            _modelPivot = stage.Descendant("Pivot")!,
            _modelCamera = stage.Descendant("Eye")!.Require<Camera>(),
            _titleOutline = side.Outline,
            _titleGroup = side.Title,
            _skillIcon = icon,
            _skillName = side.Name,
            _skillLevel = side.Level,
            _skillDescriptionGroup = side.Details,
            _skillDescription = side.Description,
        };
        return new(handler, side.Widgets, stage);
    }

    /// <summary>What a <see cref="GearUpgradeMenuHandler"/> needs on the right.</summary>
    public sealed record Side(Image Outline, Group Title, Text Name, Text Level, Group Details, Text Description)
    {
        /// <summary>
        /// Makes a new array at each call, but with the same objects. The details go first, since
        /// their shade lies behind the outline and the title.
        /// </summary>
        public SceneObject[] Widgets => [Details.SceneObject, Outline.SceneObject, Title.SceneObject];
    }

    /// <param name="icon">Stands before the name.</param>
    /// <param name="hints">Appear with the description.</param>
    public static Side GearSide(RawImage? icon, params SceneObject[] hints)
    {
        var (name, level, description) = (NameText(), ShipTags.LevelNumber(), DescriptionText());
        // A separate object at the same place as the title, so the handler can treat the frame and
        // its content independently.
        var outline = new SceneObject("Title outline", TitlePlace(), new Image("frames/glass-12", Buttons.Line(12, Palette.Line.WithAlpha(0.4f))));
        // The icon spans 20 to 68, and 16 more give 84. Either way the name ends at 636 - 132 =
        // 504, 16 before the level: it is 484 wide without an icon and 420 with one.
        var nameLeft = icon is null ? 20 : 84;
        SceneObject[] icons = icon is null ? [] : [new("Icon", Place.Left(20, 0, 48, 48), icon)];
        var title = new SceneObject("Title", TitlePlace(), new Group())
        {
            Children =
            [
                .. icons,
                new("Name", Place.Left(nameLeft, 0, SideWidth - nameLeft - 132, 56), name, new ShrinksToFit()),
                ShipTags.Level(level, Place.Right(16, 0, 100, 44)),
            ],
        };
        // The title ends at 156 + 76 = 232, 16 above the description. Details always ends the
        // description at 356, so a greater top makes it shorter: 108 high here, 92 for a
        // battleship.
        return new(outline.Require<Image>(), title.Require<Group>(), name, level, Details(description, top: 248, hints).Require<Group>(), description);

        static Rectangle TitlePlace() => Place.TopLeft(SideLeft, 156, SideWidth, 76);
    }

    /// <summary>The description, on the shade that lies behind the whole right side.</summary>
    private static SceneObject Details(Text description, float top, params SceneObject[] hints) => new("Details", Place.Fill(), new Group())
    {
        Children =
        [
            new("Shade", Place.TopLeft(1188, 129, 683, 758), new Image("Lobby/shade") { Color = Color.White.WithAlpha(0.45f) }),
            new("Divider", Place.TopLeft(1188, 160, 1.5f, 696), new Image(Palette.Line.WithAlpha(0.3f))),
            new("Description", Place.TopLeft(SideLeft, top, SideWidth, 356 - top), description),
            .. hints,
        ],
    };

    /// <summary>
    /// Centred under the model: 644 + 372 / 2 = 830, as is the viewer with 330 + 1000 / 2. The
    /// lines end 24 before the icon on both sides.
    /// </summary>
    private static SceneObject TurnHint() => new("Turn hint", Place.TopLeft(644, 816, 372, 52))
    {
        Children =
        [
            new("Line", Place.Left(6, 0, 130, 1.5f), new Image(Palette.Line.WithAlpha(0.5f))),
            new("Line", Place.Right(6, 0, 130, 1.5f), new Image(Palette.Line.WithAlpha(0.5f))),
            new("End", Place.Left(0, 0, 6, 6), new Image(Palette.Holo)),
            new("End", Place.Right(0, 0, 6, 6), new Image(Palette.Holo)),
            Icons.Of("turn", Place.Center(52, 52), Palette.Holo),
        ],
    };

    private static Text NameText() => new("", Name) { Color = Palette.Text, Align = Anchor.Left };

    /// <summary>
    /// Wraps at the width of the side, and starts at the top so that short texts stay under the
    /// title.
    /// </summary>
    private static Text DescriptionText() => new("", TextStyles.Body) { Color = Palette.Prose, Align = Anchor.TopLeft, Wraps = true };
}
