/*
 * Plays explosion, hit and muzzle effects next to one another in front of a plain camera, with no
 * battle running. Each picture method passes a spacing and a list of effect names to Row, which
 * adds the camera and has Playing make, place and start each effect. All of them start while the
 * scene is built, so one picture shows them at the same age.
 */
using System.Collections.Generic;
using System.Linq;
using Engine;
using Halvern;
using Halvern.Battle;

namespace Tests.Pictures;

/// <summary>Hits and explosions side by side; each row of a sheet is a later moment.</summary>
internal static class EffectPictures
{
    /// <summary>
    /// Ten effects 96 apart take up 960, the width of the crop. A longer list needs a smaller
    /// spacing or a wider crop.
    /// </summary>
    [Picture("Hits", After = 0.01f, Count = 7, Every = 0.035f, Crop = [960, 120], Zoom = 2)]
    private static IReadOnlyList<SceneObject> Hits() => Row(
        spacing: 96, "Hit_Physical", "Hit_Optical", "Hit_Plasma", "Hit_Beam", "Hit_Creature", "Hit_Creature_Large", "Hit_Flenarret",
        "Hit_Cre_PlasmaFlare", "Cre_BeamTorpedo_Trust", "Fle_BeamTorpedo_Trust");

    [Picture("MuzzleFlashes", After = 0.01f, Count = 4, Every = 0.05f, Crop = [960, 140], Zoom = 2)]
    private static IReadOnlyList<SceneObject> MuzzleFlashes() => Row(
        spacing: 96, "Muzzle_Vulcan", "Muzzle_Scatter", "Muzzle_Torpedo", "Muzzle_Laser", "Muzzle_Plasma", "Muzzle_Beam", "Muzzle_HyperBeam",
        "Muzzle_Creature", "Muzzle_Creature_Large", "Muzzle_Flenarret");

    [Picture("SmallBursts", After = 0.01f, Count = 7, Every = 0.066f, Crop = [960, 170], Zoom = 2)]
    private static IReadOnlyList<SceneObject> SmallBursts() =>
        Row(spacing: 190, "Expl_Creature_Small", "Expl_Flenarret_Small", "Expl_Torpedo", "Expl_Torpedo_Shot", "Expl_Scatter");

    /// <summary>
    /// Six effects at 315 take up 1890 of the 1920 in the crop.
    /// </summary>
    [Picture("MiddleBursts", After = 0.01f, Count = 6, Every = 0.116f, Crop = [1920, 320])]
    private static IReadOnlyList<SceneObject> MiddleBursts() => Row(
        spacing: 315, "Expl_Creature_Middle", "Expl_Flenarret_Middle", "Expl_Creature_Boss", "Expl_Bomber_Creature_140", "Expl_Bomber_Flenarret",
        "Expl_Fle_Torpedo_100");

    [Picture("GreatBursts", After = 0.01f, Count = 8, Every = 0.15f, Columns = 2)]
    private static IReadOnlyList<SceneObject> GreatBursts() => Row(spacing: 640, "Expl_Creature_Last", "Expl_Flenarret_Boss", "Expl_Battleship");

    /// <summary>
    /// Centres the row on x = 0. Three names at 640 stand at -640, 0 and 640; ten at 96 run from
    /// -432 to 432. Dividing by 2f keeps the half step that an even count needs.
    /// </summary>
    private static IReadOnlyList<SceneObject> Row(float spacing, params string[] names) =>
    [
        new("Eye") { At = new(0, 0, Depths.Camera), Components = [new Camera { Background = Color.Hex("#0D2038") }] },
        .. names.Select((name, i) => Playing(name, x: (i - (names.Length - 1) / 2f) * spacing)),
    ];

    private static SceneObject Playing(string name, float x)
    {
        // The effect is placed and initialised before Play, so it never starts at the template's
        // own position.
        var effect = GameTemplates.Make($"Effects/{name}").Require<Effect>();
        effect.Transform.Position = new(x, 0, Depths.Explosions);
        effect.Init(new(name, "", SoundId: "", SoundDelay: 0));
        effect.Play();
        return effect.SceneObject;
    }
}
