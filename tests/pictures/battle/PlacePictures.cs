using System.Collections.Generic;
using Engine;

namespace Tests.Pictures;

/// <summary>The ten places with a skirmish in front: only what can hurt or pay may be bright.</summary>
internal static class PlacePictures
{
    private const string Creature = "Cre_Destroyer";
    private const string Flenarret = "Fle_Destroyer";

    [Picture("PlaceHarbour")]
    private static IReadOnlyList<SceneObject> Harbour() => Skirmish("Harbour", Creature);

    [Picture("PlaceLanternRoad")]
    private static IReadOnlyList<SceneObject> LanternRoad() => Skirmish("LanternRoad", Creature);

    [Picture("PlaceWreck")]
    private static IReadOnlyList<SceneObject> Wreck() => Skirmish("Wreck", Creature);

    [Picture("PlaceOuterReef")]
    private static IReadOnlyList<SceneObject> OuterReef() => Skirmish("OuterReef", Creature);

    [Picture("PlaceInnerReef")]
    private static IReadOnlyList<SceneObject> InnerReef() => Skirmish("InnerReef", Creature);

    [Picture("PlaceShipyard")]
    private static IReadOnlyList<SceneObject> Shipyard() => Skirmish("Shipyard", Flenarret);

    [Picture("PlaceReefHeart")]
    private static IReadOnlyList<SceneObject> ReefHeart() => Skirmish("ReefHeart", Creature);

    [Picture("PlaceVaultRoad")]
    private static IReadOnlyList<SceneObject> VaultRoad() => Skirmish("VaultRoad", Flenarret);

    [Picture("PlaceVaultGate")]
    private static IReadOnlyList<SceneObject> VaultGate() => Skirmish("VaultGate", Flenarret);

    [Picture("PlacePrismVault")]
    private static IReadOnlyList<SceneObject> PrismVault() => Skirmish("PrismVault", Flenarret);

    private static IReadOnlyList<SceneObject> Skirmish(string place, string enemy)
    {
        var battle = Battle.Start(new()
        {
            Place = $"Background_{place}",
            Turrets = ["Std_LaserVulcan", "", "Std_Vulcan"],
            Enemies = [enemy],
            Seed = place.Length,
        });
        battle.Steer(new(1, 1.3f));
        battle.Deploy(enemy, new(900, 350));
        battle.Deploy(enemy, new(-200, 650));
        battle.Play(3);
        for (var size = 1; size <= 4; size++)
            ShipPictures.Drop(battle, size, new(-330, -150), force: 50);
        battle.Play(0.6f);
        return [];
    }
}
