/*
 * Shows the battleships' hulls, turns and states, and the life of the power stones, as strips of
 * pictures. Film is the common step: it plays one interval, snaps, and repeats. What a scene does
 * between two Film calls acts on the same running battle, so the order of the calls is the story
 * of the strip. Drop sets a stone beside the ship and serves PlacePictures too.
 */
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.Actors;

namespace Tests.Pictures;

/// <summary>The battleships in flight, and the stones that they collect.</summary>
internal static class ShipPictures
{
    private static readonly string[] Guns = ["Std_PlasmaCannon", "Std_LaserVulcan", "Std_Vulcan", "Std_Vulcan", "Std_TorpedoLauncher", "Std_TorpedoLauncher"];

    /// <summary>
    /// Three ships in rows and their six tiers in columns, 18 hulls in one picture.
    /// </summary>
    [Picture("ShipHulls")]
    private static IReadOnlyList<SceneObject> Hulls()
    {
        string[] ships = ["Standard", "Dreadnought", "Nautilus"];
        // Names the templates of all 18 hulls in the plan, since the loop below spawns ships other
        // than the battle's own.
        var battle = Battle.Start(new()
        {
            ShowsConsole = false,
            Templates = [.. from ship in ships from tier in Enumerable.Range(1, 6) select $"Battleships/{ship}_0{tier}"],
        });
        // The battle's own ship stands in the midst of the grid, so its model is hidden; the ship
        // itself stays, as the grid is laid out from its position.
        battle.Ship._model.SceneObject.Active = false;
        // The quotient picks ship and row, the remainder the column and, plus one, the tier. So i
        // = 8 is the Dreadnought of tier 3, at (-150, 40) from the ship.
        for (var i = 0; i < 18; i++)
        {
            var data = BattleshipTable.Instance.GetBattleshipData(ships[i / 6], i % 6 + 1)!;
            var place = battle.ShipPosition + new Vector2(i % 6 * 300 - 750, 380 - i / 6 * 340);
            battle.Stage.Spawn<Battleship>(data.TemplatePath, new(place, 0), Quaternion.Identity)
                .Init(data, [PlayerManager.Instance.Battleship.Modules[0].Data!], [], []);
        }
        battle.Play(0.7f);
        return [];
    }

    /// <summary>A row for each ship: straight, into a turn, in it, braking, out of it.</summary>
    [Picture("ShipTurns", Crop = [380, 380], Columns = 5)]
    private static IReadOnlyList<SceneObject> Turns()
    {
        // Each ship has its own interval, from 0.46 to 0.78 seconds, so that a column shows the
        // same phase of the turn for all three.
        foreach (var (ship, gun, seconds) in new[] { ("Standard", "Std_Vulcan", 0.55f), ("Dreadnought", "Dread_Vulcan", 0.78f), ("Nautilus", "Nau_BeamCannon", 0.46f) })
        {
            var battle = Battle.Start(new() { Ship = ship, Tier = 4, Turrets = [gun, gun, gun, gun, gun], ShowsConsole = false });
            // Taken before steering, this is the straight view; with the four from Film it fills
            // the row of five.
            Studio.Snap();
            battle.Steer(new(1, -0.35f));
            Film(battle, frames: 4, every: seconds);
        }
        return [];
    }

    /// <summary>Hit, nearly done for, boosted, stunned.</summary>
    [Picture("ShipStates", Crop = [380, 380], Columns = 5)]
    private static IReadOnlyList<SceneObject> States()
    {
        var battle = Battle.Start(new() { Turrets = Guns, ShowsConsole = false });
        battle.Steer(new(1, 1.2f));
        battle.Play(2);
        battle.Hull.ApplyDamage(battle.Hull.MaxHitPoint * 0.85f);
        // Two single frames catch the hit itself, and three at half a second show the damage that
        // stays: together one row of five. The booster and the stun fill the next row in the same
        // way.
        Film(battle, frames: 2, every: Battle.FrameSeconds);
        Film(battle, frames: 3, every: 0.5f);

        // Heals fully, so that the damage does not show beneath the booster; the booster is
        // likewise stopped before the stun.
        battle.Hull.ApplyPercentHeal(1);
        battle.Ship.Skillsystem.StartActSkill(ActiveSkillTable.Instance.GetActiveSkillData(SkillIds.HyperBooster, 1)!);
        Film(battle, frames: 2, every: 0.8f);
        battle.Ship.Skillsystem.StopBooster();
        battle.Ship.Skillsystem.StartStun(SkillEffectTable.Instance.GetSkillEffectData("Discharge_Stun")!);
        Film(battle, frames: 3, every: 1.15f);
        return [];
    }

    /// <summary>The six sizes: they come, turn, blink and burst.</summary>
    [Picture("StoneLife", Crop = [1260, 490, 480, 100], Zoom = 2, Columns = 2)]
    private static IReadOnlyList<SceneObject> StoneLife()
    {
        var battle = Battle.Start(new() { ShowsConsole = false });
        battle.Anchor();
        for (var size = 1; size <= 6; size++)
            Drop(battle, size, new(270 + size * 75, 0), force: 0);
        // The pictures lie close together at the start, up to 0.2 seconds, at the blink, 13.6 and
        // 13.8, and at the burst, from 15.73 on. The long steps of 3.3 seconds bridge the quiet
        // time between.
        Film(battle, frames: 2, every: 0.1f);
        Film(battle, frames: 4, every: 3.3f);
        Film(battle, frames: 2, every: 0.2f);
        battle.Play(1.8f);
        Film(battle, frames: 4, every: 0.13f);
        return [];
    }

    [Picture("StonesStreamIn", Crop = [640, 0, 640, 720], Columns = 3)]
    private static IReadOnlyList<SceneObject> StonesStreamIn()
    {
        var battle = Battle.Start(new());
        // Runs through the six sizes twice, even turns on the left and odd ones on the right, with
        // a force that grows from 20 to 75.
        for (var i = 0; i < 12; i++)
            Drop(battle, i % 6 + 1, new(i % 2 == 0 ? -130 : 150, 280), force: 20 + 5 * i);
        battle.Play(0.5f);
        Film(battle, frames: 6, every: 2 * Battle.FrameSeconds);
        return [];
    }

    /// <summary>
    /// Adds the offset to the ship's position at the time of the call, so callers give no world
    /// position. The size becomes part of the template's name and has to match an existing one; the
    /// scenes here use 1 to 6.
    /// </summary>
    internal static void Drop(Battle battle, int size, Vector2 at, float force) => battle.Stage
        .SpawnPowerstone($"PowerStones/PowerStone_{size}", new(battle.ShipPosition + at, 0), Quaternion.Identity)
        .Init(value: 5, force, isInfinity: false);

    private static void Film(Battle battle, int frames, float every)
    {
        for (var frame = 0; frame < frames; frame++)
        {
            battle.Play(every);
            Studio.Snap();
        }
    }
}
