/*
 * Sets the same small fight before each battle background, to compare how well ships, shots and
 * stones stand out. The place methods only pair a background with an enemy type and hand both to
 * Skirmish, while their Flight attribute gives them the same series. SmallCreatures instead starts
 * a battle for each place in turn and snaps once in it. The seed is the length of the place's
 * name, so it stays the same from run to run, and names of equal length share one.
 */
using System.Collections.Generic;
using Engine;

namespace Tests.Pictures;

/// <summary>The ten places with a skirmish in front: only what can hurt or pay may be bright.</summary>
internal static class PlacePictures
{
    private const string Creature = "Cre_Destroyer";
    private const string Flenarret = "Fle_Destroyer";

    [Flight("Harbour")]
    private static IReadOnlyList<SceneObject> Harbour() => Skirmish("Harbour", Creature);

    [Flight("LanternRoad")]
    private static IReadOnlyList<SceneObject> LanternRoad() => Skirmish("LanternRoad", Creature);

    [Flight("Wreck")]
    private static IReadOnlyList<SceneObject> Wreck() => Skirmish("Wreck", Creature);

    [Flight("OuterReef")]
    private static IReadOnlyList<SceneObject> OuterReef() => Skirmish("OuterReef", Creature);

    [Flight("InnerReef")]
    private static IReadOnlyList<SceneObject> InnerReef() => Skirmish("InnerReef", Creature);

    [Flight("Shipyard")]
    private static IReadOnlyList<SceneObject> Shipyard() => Skirmish("Shipyard", Flenarret);

    [Flight("ReefHeart")]
    private static IReadOnlyList<SceneObject> ReefHeart() => Skirmish("ReefHeart", Creature);

    [Flight("VaultRoad")]
    private static IReadOnlyList<SceneObject> VaultRoad() => Skirmish("VaultRoad", Flenarret);

    [Flight("VaultGate")]
    private static IReadOnlyList<SceneObject> VaultGate() => Skirmish("VaultGate", Flenarret);

    [Flight("PrismVault")]
    private static IReadOnlyList<SceneObject> PrismVault() => Skirmish("PrismVault", Flenarret);

    /// <summary>The small Creatures beside power stones: they must be found at a glance everywhere.</summary>
    [Picture("Places/Small Creatures", FrameRate = 30, Crop = [480, 440], Columns = 4)]
    private static IReadOnlyList<SceneObject> SmallCreatures()
    {
        string[] enemies = ["Cre_Bomber_A", "Cre_Bomber_B", "Cre_Bomber_C", "Cre_Bomber_D", "Cre_Interceptor"];
        string[] places = ["Harbour", "LanternRoad", "Wreck", "OuterReef", "InnerReef", "Shipyard", "ReefHeart", "VaultRoad", "VaultGate", "PrismVault"];
        foreach (var place in places)
        {
            // The background belongs to the plan, so each place needs a battle of its own.
            var battle = Battle.Start(new() { Place = $"Background_{place}", Enemies = enemies, ShowsConsole = false, Seed = place.Length });
            battle.Anchor();
            // The remainder picks type and height, and the first five stand on the left. So i = 7
            // parks Cre_Bomber_C at (100, 0) with heading 490.
            for (var i = 0; i < 10; i++)
                battle.Park(enemies[i % 5], new(i < 5 ? -100 : 100, 80 * (i % 5 - 2))).Transform.Heading = 70 * i;
            // Odd sizes lie on the right and even ones on the left, from height -60 for size 1 to
            // 60 for size 4; force 0 drops them without a push.
            for (var size = 1; size <= 4; size++)
                ShipPictures.Drop(battle, size, new(size % 2 == 0 ? -180 : 180, 40 * size - 100), force: 0);
            battle.Play(0.6f);
            Studio.Snap();
        }
        return [];
    }

    private static IReadOnlyList<SceneObject> Skirmish(string place, string enemy)
    {
        var battle = Battle.Start(new()
        {
            Place = $"Background_{place}",
            Turrets = ["Std_LaserVulcan", "", "Std_Vulcan"],
            Enemies = [enemy],
            Seed = place.Length,
        });
        // The ship gets under way first, so that the background moves during the fight and the
        // series.
        battle.Steer(new(1, 1.3f));
        battle.Deploy(enemy, new(900, 350));
        battle.Deploy(enemy, new(-200, 650));
        battle.Play(3);
        // All four stones start at one point; the force of 50 and the 0.6 seconds after it move
        // them before the series begins.
        for (var size = 1; size <= 4; size++)
            ShipPictures.Drop(battle, size, new(-330, -150), force: 50);
        battle.Play(0.6f);
        return [];
    }

    /// <summary>Far enough apart to see each layer pass at its own speed.</summary>
    private sealed class FlightAttribute : PictureAttribute
    {
        /// <summary>
        /// Sets the whole series here, so that each place gives only its name: four pictures, 1.5
        /// seconds apart, span 4.5 seconds in two columns.
        /// </summary>
        public FlightAttribute(string place) : base("Places/" + place) => (FrameRate, Count, Every, Columns) = (30, 4, 1.5f, 2);
    }
}
