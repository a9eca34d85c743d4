/*
 * Deploys enemies in a battle and pictures them at rest, stunned, arriving, laying eggs and
 * winding up to strike. All and Stunned only arrange the Parade and leave the pictures to their
 * Picture settings, while the others call Studio.Snap themselves through Every and Film. WindUps
 * films several kinds in turn and clears the stage between them. Film waits on the enemy's own
 * wind-up rather than on fixed times, so kinds with long and short wind-ups fill their rows alike.
 */
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.Battle.Actors.Enemies;

namespace Tests.Pictures;

/// <summary>The enemies at battle size, and what each does before it strikes.</summary>
internal static class EnemyPictures
{
    /// <summary>
    /// The ids also go to Start, so an enemy added here is both announced to the battle and
    /// deployed. Places are relative to the centre of the picture.
    /// </summary>
    private static readonly (string Id, Vector2 At)[] Parade =
    [
        ("Cre_Bomber_A", new(-800, 380)), ("Cre_Bomber_B", new(-680, 380)), ("Cre_Bomber_C", new(-560, 380)), ("Cre_Bomber_D", new(-440, 380)),
        ("Cre_Interceptor", new(-320, 380)), ("Cre_Tutorial", new(-200, 380)), ("Fle_Bomber", new(-80, 380)), ("Fle_Interceptor", new(40, 380)),
        ("Cre_Summoner", new(-760, 60)), ("Cre_Summoner_Dash", new(-540, 60)), ("Cre_Destroyer", new(-300, 60)),
        ("Fle_Summoner", new(280, 60)), ("Fle_Destroyer", new(510, 60)), ("Fle_Destroyer_Strafe", new(760, 60)), ("Fle_PrismHerald", new(500, -320)),
    ];

    [Picture("Enemies/All", Count = 8, Every = 0.18f, FrameRate = 30, Crop = [60, 100, 740, 560], Columns = 4)]
    private static IReadOnlyList<SceneObject> All()
    {
        var battle = Start([.. Parade.Select(each => each.Id)]);
        foreach (var (id, at) in Parade)
        {
            // Switching the enemy off and clearing its velocity keeps it on its spot in the
            // parade, and heading 0 turns them all the same way.
            var enemy = battle.Deploy(id, at);
            (enemy.Enabled, enemy.GetPhysicsBody.Velocity, enemy.Transform.Heading) = (false, default, 0);
            // Launchers are components of their own, so they are told separately not to fire.
            foreach (var launcher in enemy.SceneObject.FindAll<ProjectileLauncher>())
                launcher.IsDisableAttack = true;
        }
        battle.Play(2);
        return [];
    }

    [Picture("Enemies/Stunned")]
    private static IReadOnlyList<SceneObject> Stunned()
    {
        var battle = Start([.. Parade.Select(each => each.Id)]);
        // The enemies stay enabled here, unlike in All; the stun is what holds them.
        foreach (var (id, at) in Parade)
            battle.Deploy(id, at).Require<SkillSystem>().StartStun(SkillEffectTable.Instance.GetSkillEffectData("Discharge_Stun")!);
        battle.Play(0.4f);
        return [];
    }

    [Picture("Enemies/Arrival", Crop = [300, 420], Columns = 6)]
    private static IReadOnlyList<SceneObject> Arrival()
    {
        var battle = Start("Cre_Tutorial", "Fle_Summoner");
        battle.Deploy("Cre_Tutorial", new(820, 140));
        battle.Deploy("Fle_Summoner", new(820, -90));
        Studio.Follow(new SceneObject("Between") { At = new(800, 0, 0) });
        return Every(battle, seconds: 0.066f, frames: 6);
    }

    [Picture("Enemies/Interceptors", Crop = [200, 200], Zoom = 2, Columns = 5)]
    private static IReadOnlyList<SceneObject> Interceptors() => WindUps(frames: 5, after: 1, "Cre_Interceptor", "Fle_Interceptor", "Cre_Bomber_A");

    [Picture("Enemies/Bombers", Crop = [380, 380], Columns = 6)]
    private static IReadOnlyList<SceneObject> Bombers() => WindUps(frames: 6, after: 1, "Cre_Bomber_B", "Cre_Bomber_C", "Cre_Bomber_D", "Fle_Bomber");

    [Picture("Enemies/Summoners", Crop = [300, 380], Columns = 7)]
    private static IReadOnlyList<SceneObject> Summoners() => WindUps(frames: 7, after: 4, "Cre_Summoner", "Cre_Summoner_Dash", "Fle_Summoner");

    [Picture("Enemies/Herald", Crop = [560, 560], Columns = 3)]
    private static IReadOnlyList<SceneObject> Herald() => WindUps(frames: 6, after: 2, "Fle_PrismHerald");

    [Picture("Enemies/Destroyer", Crop = [900, 300], Columns = 2)]
    private static IReadOnlyList<SceneObject> Destroyer()
    {
        var battle = Start("Cre_Destroyer");
        var destroyer = battle.Deploy("Cre_Destroyer", new(-640, 0));
        Studio.Follow(new SceneObject("Between") { At = new(-270, 0, 0) });
        Film(battle, destroyer, frames: 5, after: 1);
        // Half of full health brings on the second phase, and the next line waits until it has
        // begun. One picture then shows the change, between five of the first phase and four of
        // the second: ten in all, or five rows of two.
        destroyer.GetHealth.ApplyDamage(destroyer.GetHealth.MaxHitPoint / 2);
        battle.PlayUntil(() => ((CreatureMiddleDestoryer)destroyer).CurrentPhase == 2);
        battle.Play(0.6f);
        Studio.Snap();
        Film(battle, destroyer, frames: 4, after: 1);
        return [];
    }

    [Picture("Enemies/Gunships", Crop = [900, 360], Columns = 2)]
    private static IReadOnlyList<SceneObject> Gunships()
    {
        var battle = Start("Fle_Destroyer", "Fle_Destroyer_Strafe");
        battle.Deploy("Fle_Destroyer", new(-640, 80));
        battle.Deploy("Fle_Destroyer_Strafe", new(-470, -100));
        Studio.Follow(new SceneObject("Between") { At = new(-310, 0, 0) });
        return Every(battle, seconds: 0.2f, frames: 8);
    }

    [Picture("Enemies/Egg", Crop = [140, 140], Zoom = 2, Columns = 7)]
    private static IReadOnlyList<SceneObject> Egg()
    {
        var battle = Start("Cre_Summoner", "Fle_Summoner");
        foreach (var id in new[] { "Cre_Summoner", "Fle_Summoner" })
        {
            var summoner = battle.Deploy(id, new(-450, 100));
            // An egg is an ordinary enemy with IsEgg set, and the flag falls when it hatches. The
            // same object can therefore be followed through both stages.
            battle.PlayUntil(() => battle.Enemies.Any(enemy => enemy.IsEgg));
            var egg = battle.Enemies.First(enemy => enemy.IsEgg);
            Studio.Follow(egg.SceneObject);
            // Three pictures of the egg and four after hatching fill one row of seven.
            Every(battle, seconds: id == "Cre_Summoner" ? 0.17f : 0.1f, frames: 3);
            battle.PlayUntil(() => !egg.IsEgg);
            Every(battle, seconds: 0.066f, frames: 4);
            // Without this the second round would find enemies of the first when it looks for an
            // egg.
            Clear(battle);
        }
        return [];
    }

    private static Battle Start(params string[] enemies)
    {
        var battle = Battle.Start(new() { Enemies = enemies, ShowsConsole = false });
        battle.Anchor();
        // Keeps the ship alive however long an enemy takes to wind up.
        battle.Hull.Set(100_000, 100_000);
        return battle;
    }

    /// <summary>A row for each kind.</summary>
    private static IReadOnlyList<SceneObject> WindUps(int frames, int after, params string[] kinds)
    {
        var battle = Start(kinds);
        foreach (var id in kinds)
        {
            // Clearing comes first in each round, so every kind is filmed alone; in the first
            // round it only lets a second pass.
            Clear(battle);
            // Summoners, told by their id, start closer to the ship than the rest.
            var enemy = battle.Deploy(id, id.Contains("Summoner") ? new(-500, -150) : new(-760, -120));
            Studio.Follow(enemy.SceneObject);
            Film(battle, enemy, frames, after);
        }
        return [];
    }

    /// <summary>Some frames of a wind-up, and the last few of what follows it.</summary>
    private static void Film(Battle battle, Enemy enemy, int frames, int after)
    {
        battle.PlayUntil(() => enemy.WindUp.IsRunning);
        // At least two pictures must fall in the wind-up, because the spacing below divides by one
        // less than this number.
        var during = frames - after;
        for (var frame = 0; frame < during; frame++)
        {
            // Spreads the pictures from 0 to 0.9 of the progress: four of them wait for 0, 0.3,
            // 0.6 and 0.9. The first test ends the wait if the wind-up stops early, so the number
            // of pictures stays the same.
            battle.PlayUntil(() => !enemy.WindUp.IsRunning || enemy.WindUp.Progress >= 0.9f * frame / (during - 1));
            Studio.Snap();
        }
        // Lets the rest of the wind-up run out, so that the remaining pictures show only what
        // follows it.
        battle.PlayUntil(() => !enemy.WindUp.IsRunning);
        Every(battle, seconds: enemy is CreatureMiddleDestoryer ? 0.5f : 0.13f, after);
    }

    /// <summary>
    /// Plays before each picture, so the first one comes a full gap after the call.
    /// </summary>
    private static IReadOnlyList<SceneObject> Every(Battle battle, float seconds, int frames)
    {
        for (var frame = 0; frame < frames; frame++)
        {
            battle.Play(seconds);
            Studio.Snap();
        }
        return [];
    }

    private static void Clear(Battle battle)
    {
        foreach (var enemy in battle.Enemies)
            battle.Stage.Despawn(enemy);
        // The second of play lets the despawned enemies leave before the caller deploys or looks
        // for others.
        battle.Play(1);
    }
}
