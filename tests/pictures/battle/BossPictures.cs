/*
 * Stages boss fights and takes pictures at chosen moments. Start opens a battle, Deploy puts a
 * boss to the left of the ship, and Studio.Follow picks what the view keeps to. Attack and Death
 * add a forced weapon or a killing blow, then hand their waits to After, while Every does the same
 * waiting and can pin the boss meanwhile. The pictures are taken with Studio.Snap while the battle
 * is played, so the lists returned are empty.
 */
using System.Collections.Generic;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle.Actors;
using Halvern.Battle.Actors.Enemies;

namespace Tests.Pictures;

/// <summary>The Matriarchs and the Tyrant at battle size: their phases, wind-ups, patterns and deaths.</summary>
internal static class BossPictures
{
    private const string Young = "Cre_YoungMatriarch", Grown = "Cre_GrownMatriarch", Reef = "Cre_ReefMatriarch", Elder = "Cre_ElderMatriarch";
    private const string Tyrant = "Fle_PrismTyrant";

    /// <summary>
    /// Relative to the ship, which Hold and Deploy keep at the origin.
    /// </summary>
    private static readonly Vector2 Left = new(-490, 0);

    /// <summary>Within the range at which the Tyrant fires its broadsides.</summary>
    private static readonly Vector2 NearLeft = new(-425, 0);

    /// <summary>A row for each boss; those without a fifth phase show their fourth twice.</summary>
    [Picture("Bosses/Phases", Crop = [640, 640], Columns = 5)]
    private static IReadOnlyList<SceneObject> Phases()
    {
        var battle = Start(Young, Grown, Reef, Elder, Tyrant);
        foreach (var id in (string[])[Young, Grown, Reef, Elder, Tyrant])
        {
            var boss = Deploy(battle, id);
            // Each pass waits out a phase change, takes one picture and then brings on the next
            // change, which makes five pictures and so one full row for each boss.
            for (var phase = 1; phase <= 5; phase++)
            {
                // Hold always returns true and stands here for its effect: as the first operand it
                // puts ship and boss back at every check, even during a change.
                battle.PlayUntil(() => Hold(boss) && !IsChanging(boss));
                Every(battle, 0.9f, frames: 1, boss);
                // Leaves one hit point, so the boss is worn down but not killed: 999 damage at
                // 1000 hit points, and 0 at 1.
                boss.GetHealth.ApplyDamage(boss.GetHealth.HitPoint - 1);
            }
            battle.Stage.DespawnImmediate(boss);
        }
        return [];
    }

    /// <summary>
    /// The waits are gaps between pictures, not times from the start. Here 0.3, 0.8 and 1.5 put the
    /// first three at 0.3, 1.1 and 2.6 seconds after the wind-up begins. Six waits fill three rows
    /// of two.
    /// </summary>
    [Picture("Bosses/Beam", Crop = [1500, 640], Columns = 2)]
    private static IReadOnlyList<SceneObject> Beam() => Attack(Reef, "Cre_Large_Beam", 0.3f, 0.8f, 1.5f, 0.35f, 1, 1.1f);

    [Picture("Bosses/Spread", Crop = [1300, 900], Columns = 3)]
    private static IReadOnlyList<SceneObject> Spread() => Attack(Grown, "Cre_Large_CircularSpread_Turret", 1.8f, 0.7f, 0.8f, 0.3f, 0.9f, 1.2f);

    [Picture("Bosses/Ball", Crop = [1300, 700], Columns = 3)]
    private static IReadOnlyList<SceneObject> Ball() => Attack(Young, "Cre_Large_EnergyBall_Turret", 0.1f, 1.7f, 0.7f, 0.7f, 0.3f, 1);

    /// <summary>Those with eggs add a fan of spores to every volley.</summary>
    [Picture("Bosses/Spores", Crop = [1300, 900], Columns = 2)]
    private static IReadOnlyList<SceneObject> Spores() => Attack(Reef, "Cre_Large_EnergyBall_Turret", 3.2f, 0.5f, 0.6f, 0.9f);

    /// <summary>Each of them just before its first shot, and in full flight.</summary>
    [Picture("Bosses/Patterns", Crop = [1400, 1080], Columns = 3)]
    private static IReadOnlyList<SceneObject> Patterns()
    {
        var battle = Start(Elder);
        // The moment is the outer loop and the pattern the inner one, so each column of the sheet
        // keeps to one pattern and each row to one moment.
        foreach (var seconds in (float[])[3.3f, 5.6f])
        {
            foreach (var pattern in "BCD")
            {
                var boss = Prepare(battle, Elder, $"Cre_Large_CircularSpread_{pattern}_Turret");
                Every(battle, seconds, frames: 1);
                battle.Stage.DespawnImmediate(boss);
                // Four seconds without a boss give shots still in flight time to go before the
                // next one is deployed.
                battle.Play(4);
            }
        }
        return [];
    }

    [Picture("Bosses/Poison", Crop = [1400, 1080], Columns = 3)]
    private static IReadOnlyList<SceneObject> Poison()
    {
        var battle = Start(Reef);
        var boss = Deploy(battle, Reef);
        battle.Play(1);
        // The blow takes 30 percent of full health, and the six pictures follow what it sets off.
        // The view is moved to the point between boss and ship, since Deploy had aimed it at the
        // boss.
        boss.GetHealth.ApplyDamage(boss.GetHealth.MaxHitPoint * 0.3f);
        Studio.Follow(Between());
        return After(battle, 0.1f, 1.3f, 0.8f, 1, 1.3f, 0.7f);
    }

    [Picture("Bosses/Death of a Matriarch", Crop = [860, 760], Columns = 4)]
    private static IReadOnlyList<SceneObject> DeathOfMatriarch() => Death(Reef, 0.03f, 0.6f, 1.2f, 1.3f, 0.97f, 0.2f, 0.3f, 0.5f);

    [Picture("Bosses/Death of the Tyrant", Crop = [860, 760], Columns = 3)]
    private static IReadOnlyList<SceneObject> DeathOfTyrant() => Death(Tyrant, 0.03f, 0.1f, 0.15f, 0.2f, 0.3f, 0.4f);

    [Picture("Bosses/Teleport", Crop = [860, 960], Columns = 4)]
    private static IReadOnlyList<SceneObject> Teleport()
    {
        var battle = Start(Tyrant);
        var boss = Deploy(battle, Tyrant);
        boss.GetHealth.ApplyDamage(boss.GetHealth.MaxHitPoint * 0.25f);
        // A marker at the boss's present position keeps the view there when the boss itself jumps
        // away.
        Studio.Follow(new SceneObject("There") { At = boss.Transform.Position });
        return After(battle, 0.1f, 1, 3.5f, 0.2f, 0.1f, 0.1f, 0.15f, 0.3f);
    }

    /// <summary>Torpedoes in the first phase, the flare, and one and two broadsides.</summary>
    [Picture("Bosses/Tyrant's guns", Crop = [1500, 1080], Columns = 3)]
    private static IReadOnlyList<SceneObject> TyrantsGuns()
    {
        var battle = Start(Tyrant);
        var boss = Deploy(battle, Tyrant);
        Studio.Follow(Between());
        Every(battle, 1.7f, frames: 1, boss);
        // Every has held the boss at NearLeft until now. It is moved a little closer here, and
        // After does not pin it, so it is free to move during the next two pictures.
        boss.GetPhysicsBody.Position = new(-400, 0);
        After(battle, 1.1f, 0.5f);
        for (var phase = 2; phase <= 4; phase++)
        {
            boss.GetHealth.ApplyDamage(boss.GetHealth.HitPoint - 1);
            // Unlike in Phases, the change is tested first, so the boss is put back only once the
            // change is over.
            battle.PlayUntil(() => !IsChanging(boss) && Hold(boss));
            // Phase 2 passes without a picture, phase 3 gets one and phase 4 two. With the three
            // taken before the loop that makes six, or two rows of three.
            if (phase > 2)
                Every(battle, phase == 3 ? 1.1f : 0.4f, frames: phase == 3 ? 1 : 2, boss);
        }
        return [];
    }

    private static Battle Start(params string[] bosses)
    {
        // The first id alone decides the background, so a mixed list such as that of Phases is
        // shown in the Matriarchs' place.
        var battle = Battle.Start(new() { Enemies = bosses, ShowsConsole = false, Place = bosses[0] == Tyrant ? "Background_PrismVault" : "Background_ReefHeart" });
        battle.Anchor();
        // A hull this large lets the ship outlast the long stretches under fire.
        battle.Hull.Set(100_000, 100_000);
        return battle;
    }

    private static SceneObject Between() => new("Between") { At = new(-260, 0, 0) };

    /// <summary>
    /// Aims the view at the new boss, so a caller who wants another target must call Studio.Follow
    /// afterwards. The boss is created at Left, and Hold then moves the Tyrant to NearLeft.
    /// </summary>
    private static Enemy Deploy(Battle battle, string id)
    {
        battle.Ship.Require<Body>().Position = default;
        var boss = battle.Deploy(id, Left);
        Hold(boss);
        Studio.Follow(boss.SceneObject);
        return boss;
    }

    /// <summary>Keeps a boss to the left of the ship, nose up.</summary>
    private static bool Hold(Enemy boss)
    {
        // Needs a running battle with a ship. Both bodies are reset, because the distance between
        // them decides how the boss behaves.
        Halvern.Battle.StageManager.Instance.Battleship!.Require<Body>().Position = default;
        (boss.GetPhysicsBody.Position, boss.GetPhysicsBody.Heading) = (boss is FlenarretLarge ? NearLeft : Left, 0);
        return true;
    }

    private static bool IsChanging(Enemy boss) => boss is CreatureLarge { IsChangingPhase: true } or FlenarretLarge { IsChangingPhase: true };

    /// <summary>A Matriarch who knows one weapon only, as she begins to prepare it.</summary>
    private static CreatureLarge Prepare(Battle battle, string id, string weapon)
    {
        // The first choice in each of these lists is replaced in the shared table itself. This
        // must happen before Deploy, and it stays in force until the next Prepare overwrites it.
        foreach (var key in (string[])["A1", "B1", "AX1", "BX1"])
        {
            var choices = BossPhaseModifierTable.Instance.GetBossPhaseModifierDataDataList(key)!;
            choices[0] = choices[0] with { Weapon = weapon, Rate = 100, SpreadAngle = 15 };
        }
        var boss = (CreatureLarge)Deploy(battle, id);
        // Has to follow Deploy, which sets the heading to 0.
        boss.GetPhysicsBody.Heading = -90;
        Studio.Follow(Between());
        // The waits that callers pass count from this moment, not from the arrival.
        battle.PlayUntil(() => boss.CurrentState == CreatureLarge.State.AttackPreParing);
        return boss;
    }

    private static IReadOnlyList<SceneObject> Attack(string id, string weapon, params float[] waits)
    {
        var battle = Start(id);
        Prepare(battle, id, weapon);
        return After(battle, waits);
    }

    private static IReadOnlyList<SceneObject> Death(string id, params float[] waits)
    {
        var battle = Start(id);
        var boss = Deploy(battle, id);
        battle.Play(0.3f);
        // The marker gives the view a target that outlives the boss.
        Studio.Follow(new SceneObject("There") { At = boss.Transform.Position });
        // Damage equal to full health kills whatever the boss has lost before.
        boss.GetHealth.ApplyDamage(boss.GetHealth.MaxHitPoint);
        return After(battle, waits);
    }

    private static IReadOnlyList<SceneObject> After(Battle battle, params float[] waits)
    {
        foreach (var seconds in waits)
        {
            battle.Play(seconds);
            Studio.Snap();
        }
        return [];
    }

    /// <summary>
    /// Takes pictures at equal gaps. With a boss given, it is put back at each check while time
    /// passes; without one this only waits. The end is worked out anew from the clock for each
    /// picture.
    /// </summary>
    private static void Every(Battle battle, float seconds, int frames, Enemy? held = null)
    {
        for (var frame = 0; frame < frames; frame++)
        {
            var end = Clock.Now + seconds;
            battle.PlayUntil(() => (held is null || Hold(held)) && Clock.Now >= end);
            Studio.Snap();
        }
    }
}
