/*
 * Pictures the lobby's stages, backgrounds and models without opening the lobby itself. The scenes
 * take their stages from LobbyStages and add small components that do at run time what the lobby
 * would: Menu loads a background, Holder spawns a ship, Loader fills a viewer and Switch turns
 * that viewer on. Models and Tiers need no stage and look at rows of templates through the tilted
 * camera of Eye. CarouselAt alone loads the game tables and spawns a player, as its menu shows
 * that player's ships.
 */
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.LobbyNew;
using Halvern.Templates;
using Tarn;

namespace Tests.Pictures;

internal static class LobbyPictures
{
    [Picture("Lobby/Home", After = 0.3f, Count = 4, Every = 0.07f)]
    private static IReadOnlyList<SceneObject> Home() => HomeWith("Standard_03");

    [Picture("Lobby/Home with the largest ship", After = 0.3f)]
    private static IReadOnlyList<SceneObject> HomeWithTheLargestShip() => HomeWith("Dreadnought_06");

    [Picture("Lobby/Models", After = 2)]
    private static IReadOnlyList<SceneObject> Models()
    {
        // Six turrets, nine skills and six enhancements make 21 models, which fill three rows of
        // seven. Adding one starts a fourth row nearer to the camera.
        string[] models =
        [
            .. new[] { "Vulcan", "ScatterCannon", "TorpedoLauncher", "LaserVulcan", "PlasmaCannon", "BeamCannon" }.Select(name => "TurretModels/" + name),
            .. new[] { "AMT", "EnergyShield", "AcceleratedShield", "HyperBooster", "EmergencyBooster", "EmergencyRepairs", "PlasmaFlare", "StaticField", "HyperBeam" }
                .Select(name => "SkillModels/" + name),
            .. new[] { "PhysicalTurret", "OpticalTurret", "PowerStone", "CoreTech", "CoreTech_OpticalTurret", "CoreTech_PowerStone" }
                .Select(name => "BattleshipEnhanceModels/" + name),
        ];
        // Columns run from x -126 to 126 and rows from z 55 to -55: index 8 gives column 1 and row
        // 1, so x -84 and z 0.
        return
        [
            Eye(new(0, 160, -272)),
            .. models.Select((model, i) => new SceneObject(model)
            {
                At = new(i % 7 * 42 - 126, 0, 55 - i / 7 * 55),
                Turned = new(0, 130, 0),
                Children = [Resources.Load<Template>(model)!.New()],
            }),
        ];
    }

    [Picture("Lobby/Ship viewer", After = 0.3f)]
    private static IReadOnlyList<SceneObject> ShipViewer() => Viewer(LobbyStages.ShipViewer(), "BattleshipModels/Nautilus_03");

    [Picture("Lobby/Turret viewer", After = 0.3f)]
    private static IReadOnlyList<SceneObject> TurretViewer() => Viewer(LobbyStages.TurretViewer(), "TurretModels/PlasmaCannon");

    [Picture("Lobby/Skill stage", After = 1)]
    private static IReadOnlyList<SceneObject> SkillStage()
    {
        // The model hangs below the stage's Pivot. Without keepWorld it takes its place relative
        // to the pivot and not to the world.
        var stage = LobbyStages.SkillStage();
        Resources.Load<Template>("SkillModels/EnergyShield")!.New().SetParent(stage.Descendant("Pivot"), keepWorld: false);
        return [LobbyStages.Background(), stage, new("Menu") { Components = [new Menu("UpgradeMenu")] }];
    }

    [Picture("Lobby/Survival", After = 0.3f)]
    private static IReadOnlyList<SceneObject> Survival() => [LobbyStages.Background(), new("Menu") { Components = [new Menu("SurvivalMenu")] }];

    [Picture("Lobby/Mission", After = 1)]
    private static IReadOnlyList<SceneObject> Mission() => [LobbyStages.Background(), new("Menu") { Components = [new Menu("MissionMenu")] }];

    /// <summary>
    /// Joins a stage, a viewer that shows it and the manager that knows the viewer. The stage must
    /// carry a ModelViewerStage.
    /// </summary>
    private static IReadOnlyList<SceneObject> Viewer(SceneObject stage, string model)
    {
        var viewer = new ModelViewer { _stage = stage.Require<ModelViewerStage>() };
        // Starts inactive so that Loader and the viewer are not enabled yet. Switch activates the
        // object on a frame, when the manager in the last entry is running, and only then is the
        // model loaded.
        var image = new SceneObject("Viewer", Place.TopLeft(474, 128, 712, 760), new RawImage(), viewer, new Loader(model)) { Active = false };
        return
        [
            LobbyStages.Background(),
            stage,
            new("Canvas", Place.Screen(), new Canvas()) { Children = [image] },
            new("Menu") { Components = [new ModelViewerManager { _viewers = [viewer] }, new Menu("UpgradeMenu"), new Switch(image)] },
        ];
    }

    /// <summary>
    /// Selects ship 1 and gives ships 0, 1 and 2 the values 3, 3 and 4.
    /// </summary>
    [Picture("Lobby/Carousel", After = 0.3f)]
    private static IReadOnlyList<SceneObject> Carousel() => CarouselAt(1, 3, 3, 4);

    /// <summary>
    /// The tiers belong to the ships by index, so there may be no more of them than the player has
    /// ships.
    /// </summary>
    private static IReadOnlyList<SceneObject> CarouselAt(int selected, params int[] tiers)
    {
        // The order counts: the tables are loaded before the player is spawned, and Instance is
        // read only after the spawn. The player must be complete before Menu loads the background
        // that shows it.
        foreach (var table in GameTables.All)
            table.Load("");
        Template.At("PlayerManager")!.Spawn();
        var player = PlayerManager.Instance;
        for (var i = 0; i < tiers.Length; i++)
            player.Battleships[i].UpgradeValue = tiers[i];
        player.InitUnlockFlag("Battleship_Dreadnought");
        player.SelectedBattleshipIndex = selected;
        return [LobbyStages.Background(), new("Menu") { Components = [new Menu("MainMenu")] }];
    }

    /// <summary>As battles show them.</summary>
    [Picture("Battleships")]
    private static IReadOnlyList<SceneObject> Battleships() =>
    [
        new("Camera") { At = new(0, 0, -1000), Components = [new Camera { Background = Color.Hex("#0B1A2B") }] },
        .. from ship in Enumerable.Range(0, 3)
           from tier in Enumerable.Range(1, 6)
           select new SceneObject("Ship")
           {
               // Six tiers run from x -750 to 750 and three ships from y 360 down to -340. Tiers 4
               // to 6 get twice the thrust of the others.
               At = new(tier * 300 - 1050, 360 - ship * 350, 0),
               Components = [new Thrust { Power = tier > 3 ? 2 : 1 }],
               Children = [Hulls.Battleship(Hulls.Battleships[ship], tier)],
           },
    ];

    [Picture("Lobby/Standard")]
    private static IReadOnlyList<SceneObject> Standards() => Tiers("Standard");

    [Picture("Lobby/Dreadnought")]
    private static IReadOnlyList<SceneObject> Dreadnoughts() => Tiers("Dreadnought");

    [Picture("Lobby/Nautilus")]
    private static IReadOnlyList<SceneObject> Nautiluses() => Tiers("Nautilus");

    /// <summary>
    /// Two rows of three: tiers 1 to 3 stand at z 70 and 4 to 6 at z -90, nearer to the camera at
    /// -500. Tier 5 gives column 1, so x 0.
    /// </summary>
    private static IReadOnlyList<SceneObject> Tiers(string ship) =>
    [
        Eye(new(0, 290, -500)),
        .. Enumerable.Range(1, 6).Select(tier => Ship($"{ship}_0{tier}", new((tier - 1) % 3 * 170 - 170, 0, tier > 3 ? -90 : 70), 130)),
    ];

    /// <summary>
    /// The camera is tilted down by 30 degrees, so its height and distance belong together: from
    /// 290 high it meets the floor about 502 ahead, close to z 0 when it stands at -500. Move both
    /// when changing one.
    /// </summary>
    private static SceneObject Eye(Vector3 at) => new("Camera")
    {
        Tag = Camera.MainTag,
        At = at,
        Turned = new(30, 0, 0),
        Components = [new Camera { Background = Color.Hex("#0B1A2B"), IsPerspective = true, FieldOfView = 31, Light = new(-0.35f, 0.9f, -0.15f) }],
    };

    /// <summary>
    /// Thrust sits on the node and the model below it, so the node sets place and heading while the
    /// template keeps its own transform.
    /// </summary>
    private static SceneObject Ship(string name, Vector3 at, float heading) => new("Node")
    {
        At = at,
        Turned = new(0, heading, 0),
        Components = [new Thrust()],
        Children = [Resources.Load<Template>("BattleshipModels/" + name)!.New()],
    };

    /// <summary>
    /// The ship reaches the stage through Holder, which spawns it only once the stage is enabled.
    /// </summary>
    internal static IReadOnlyList<SceneObject> HomeWith(string ship) =>
        [LobbyStages.Background(), LobbyStages.HomeShip(new(), new Holder(ship)), new("Menu") { Components = [new Menu("PrevMainMenu")] }];

    /// <summary>
    /// Needs a BackgroundManager when it is enabled, which is why the scenes list
    /// LobbyStages.Background() before the object with this component.
    /// </summary>
    private sealed class Menu(string name) : Component
    {
        protected override void OnEnabled()
        {
            // Load comes first, as Current is the background it has put up. Each cast gives null
            // for another kind of background, so only the call that fits is made, and a background
            // of neither kind is simply shown.
            BackgroundManager.Instance.Load("LobbyBackgrounds/" + name);
            (BackgroundManager.Instance.Current as MainBackground)?.Set();
            (BackgroundManager.Instance.Current as MissionBackground)?.Show(new() { ActiveThumbnailPath = "ChapterThumbnails/BroodReef", MissionIds = null! });
        }
    }

    private sealed class Holder(string ship) : Component
    {
        protected override void OnEnabled()
        {
            // Spawned below this object, so the model moves with the stage. The quarter turn is
            // added to the template's own rotation, and the layer is passed down to all its parts,
            // so that they are drawn with their holder.
            var model = Resources.Load<Template>("BattleshipModels/" + ship)!.Spawn(SceneObject);
            model.Transform.Turn(new(90, 0, 0));
            model.SetLayerRecursively(SceneObject.Layer);
        }
    }

    private sealed class Loader(string model) : Component
    {
        /// <summary>
        /// Runs when Switch activates the object, so the viewer loads its model only after the
        /// manager has started.
        /// </summary>
        protected override void OnEnabled() => Require<ModelViewer>().Load(model);
    }

    /// <summary>Menus open after the viewers' manager has started.</summary>
    private sealed class Switch(SceneObject menu) : Component
    {
        protected override void OnFrame(float seconds) => menu.Active = true;
    }
}
