/*
 * Sets up a battle for each picture and plays it until a launcher enters its Fire state; the
 * attribute on each method holds the timing and framing of the pictures. The methods differ only
 * in the ship and turrets they hand to Fire, which arms the ship, places a practice target and
 * does the waiting. WeaponAttribute carries the settings that the single-weapon pictures share.
 */
using System.Collections.Generic;
using System.Numerics;
using Engine;
using Halvern.Battle.ActorComponents;

namespace Tests.Pictures;

/// <summary>Each of the player's turrets, from the moment in which it begins to prepare.</summary>
internal static class WeaponPictures
{
    [Weapon("Vulcan", Every = 0.1f)]
    private static IReadOnlyList<SceneObject> Vulcan() => Fire("Standard", "Std_Vulcan");

    [Weapon("LaserVulcan", Every = 0.1f)]
    private static IReadOnlyList<SceneObject> LaserVulcan() => Fire("Nautilus", "Nau_LaserVulcan");

    [Weapon("PlasmaCannon", Every = 2 / 15f)]
    private static IReadOnlyList<SceneObject> PlasmaCannon() => Fire("Standard", "Std_PlasmaCannon");

    [Weapon("BeamCannon", Every = 0.2f)]
    private static IReadOnlyList<SceneObject> BeamCannon() => Fire("Nautilus", "Nau_BeamCannon");

    [Weapon("ScatterCannon", After = 1 / 3f, Every = 1 / 30f)]
    private static IReadOnlyList<SceneObject> ScatterCannon() => Fire("Dreadnought", "Dread_ScatterCannon");

    [Weapon("TorpedoLauncher", Every = 0.2f)]
    private static IReadOnlyList<SceneObject> TorpedoLauncher() => Fire("Standard", "Std_TorpedoLauncher");

    /// <summary>
    /// The plasma cannon is named first, so its launcher sets the starting moment; the other three
    /// are caught in whatever state they are by then.
    /// </summary>
    [Picture("Weapons/Near", FrameRate = 30, After = 0.3f, Count = 8, Every = 0.1f, Crop = [160, 200], Zoom = 3, Columns = 4)]
    private static IReadOnlyList<SceneObject> Near() => Fire("Standard", "Std_PlasmaCannon", "Std_LaserVulcan", "Std_Vulcan", "Std_TorpedoLauncher");

    private static IReadOnlyList<SceneObject> Fire(string ship, params string[] turrets)
    {
        var battle = Battle.Start(new() { Ship = ship, Turrets = turrets, Stones = 400, Templates = [PracticeTarget.Path], ShowsConsole = false });
        battle.Anchor();
        PracticeTarget.At(battle, new Vector2(310, 70));
        // Only the turret on the first base is waited for, so that base must not be empty.
        var launcher = battle.Ship.Require<TurretManagement>().Turrets[0]!.TurretProjectileLauncher;
        battle.PlayUntil(() => launcher.CurrentState == ProjectileLauncherState.Fire);
        return [];
    }

    private sealed class WeaponAttribute : PictureAttribute
    {
        /// <summary>
        /// Named arguments on a method are applied after this constructor, so they can still
        /// replace these values.
        /// </summary>
        public WeaponAttribute(string turret) : base("Weapons/" + turret) => (FrameRate, Count, Crop, Columns) = (30, 12, [890, 360, 470, 280], 4);
    }
}
