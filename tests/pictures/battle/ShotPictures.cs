/*
 * Fires projectiles and beams in a battle without its console and pictures them at uneven steps,
 * short where things change fast. Start gives an anchored battle, Fire spawns a projectile at an
 * offset from the ship, and Series plays each step and snaps after it. The two kill scenes share
 * ShootDown, which hits a pinned enemy once lightly and once fatally. Series returns the empty
 * list, so a scene can end with its call.
 */
using System.Collections.Generic;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.Battle.Actors.Projectiles;

namespace Tests.Pictures;

/// <summary>Whatever flies, and what it does to a hull.</summary>
internal static class ShotPictures
{
    /// <summary>As they leave, in flight, and as they fade.</summary>
    [Picture("Bullets", Crop = [0, 30, 960, 400], Zoom = 2)]
    private static IReadOnlyList<SceneObject> Bullets()
    {
        var battle = Start(place: "Background_ReefHeart");
        string[] ids = ["Vulcan_Tracer", "Laser_Bolt", "Plasma_Ball", "Cre_Orb", "Cre_Spore", "Cre_EnergyBall", "Cre_Meteor", "Fle_Diamond", "Fle_Plasma"];
        for (var i = 0; i < ids.Length; i++)
        {
            var row = Row(ids[i]);
            // A new object with a set speed and life, so that the table's own row stays unchanged.
            // Only the properties named here carry over from it.
            var slow = new ProjectileData { UniqueId = row.UniqueId, TemplatePath = row.TemplatePath, LifeTime = 0.6f, MuzzleSpeed = 500, Attributes = row.Attributes, ExplosionRadius = row.ExplosionRadius };
            Fire(battle, slow, from: new(-900 + 100 * i, 150), heading: 0);
        }
        return Series(battle, 0.07f, 0.3f, 0.2f);
    }

    /// <summary>Warming up, firing, between two shots, closing. The second one kills outright.</summary>
    [Picture("Beams", Crop = [0, 30, 960, 440])]
    private static IReadOnlyList<SceneObject> Beams()
    {
        var battle = Start(place: "Background_ReefHeart");
        // Beam_Cannon stands here twice, so that its usual colour can be seen beside the kill
        // colour that Burst gives to index 1.
        string[] ids = ["Beam_Cannon", "Beam_Cannon", "AMT_Beam", "Hyper_Beam", "Cre_Beam", "Cre_Large_Beam"];
        var beams = new Laser[ids.Length];
        for (var i = 0; i < ids.Length; i++)
        {
            var muzzle = new SceneObject("Muzzle") { At = new(battle.ShipPosition + new Vector2(-900 + 145 * i, 120), 0), Turned = new(0, 0, -12) };
            beams[i] = battle.Stage.Spawn<Laser>(Row(ids[i]).TemplatePath);
            // Each beam is tied to the transform of its own muzzle, which joins the scene first. A
            // mask of 0 names no layer, so the beams are given nothing to hit.
            beams[i].Init(muzzle.AddToScene().Transform, penetration: true, targetLayerMask: 0);
            beams[i].Play(260);
        }
        // Shows the beams after Play and before Burst; the returned list is not needed here.
        Series(battle, 0.2f);
        for (var i = 0; i < ids.Length; i++)
            beams[i].Burst(260, isSetOneShootOneKillColor: i == 1);
        return Series(battle, 0.03f, 0.1f, 0.06f);
    }

    [Picture("Torpedoes", Crop = [1100, 600], Columns = 2)]
    private static IReadOnlyList<SceneObject> Torpedoes()
    {
        var battle = Start(place: "Background_PrismVault", "Cre_Tutorial");
        // Pinned, so that the target holds its place through the 1.95 seconds of the six steps.
        Pin(battle.Deploy("Cre_Tutorial", new(420, 120)));
        Fire(battle, Row("Std_Torpedo"), from: new(0, 20), heading: 0);
        Fire(battle, Row("Std_Torpedo"), from: new(0, -20), heading: -150);
        Fire(battle, Row("Fle_Torpedo"), from: new(-480, -150), heading: -40);
        return Series(battle, 0.3f, 0.5f, 0.35f, 0.3f, 0.25f, 0.25f);
    }

    [Picture("HitAndKill", Crop = [240, 200], Zoom = 2)]
    private static IReadOnlyList<SceneObject> HitAndKill() => ShootDown("Cre_Interceptor", 0.03f, 0.07f, 0.07f, 0.07f, 0.07f, 0.1f, 0.1f);

    [Picture("FlenarretKill", Crop = [480, 400])]
    private static IReadOnlyList<SceneObject> FlenarretKill() => ShootDown("Fle_Summoner", 0.03f, 0.07f, 0.1f, 0.1f, 0.13f, 0.17f, 0.2f);

    /// <summary>
    /// The waits in afterKill count from the picture of the fatal hit. With seven of them, as in
    /// HitAndKill, there are twelve snaps: one hit, three after it, the kill and seven more.
    /// </summary>
    private static IReadOnlyList<SceneObject> ShootDown(string enemyId, params float[] afterKill)
    {
        var battle = Start(place: "Background_Harbour", enemyId);
        var enemy = battle.Deploy(enemyId, new(500, 0));
        var health = enemy.Require<Health>();
        Pin(enemy);
        // With the shield down the shots reach the hit points, whose fall Shoot waits for.
        enemy.Require<SkillSystem>().StopEnergyShield();
        Studio.Follow(enemy.SceneObject);
        battle.Play(0.4f);
        Shoot(damage: 10);
        Series(battle, 0.03f, 0.07f, 0.13f);
        Shoot(damage: 1e6f);
        return Series(battle, afterKill);

        void Shoot(float damage)
        {
            var before = health.HitPoint;
            // Fire expects an offset from the ship, so the ship's position is taken off the
            // enemy's. The shot starts 150 to the left of the enemy, and heading -90 sends it to
            // the right.
            Fire(battle, Row("Vulcan_Tracer"), enemy.Transform.Position.AsVector2() - battle.ShipPosition - new Vector2(150, 0), heading: -90, damage);
            // Stops as soon as the hit points fall below their value before the shot, so the snap
            // shows the moment of impact; the limit ends the wait if the shot misses.
            battle.PlayUntil(() => health.HitPoint < before, limit: 1);
            Studio.Snap();
        }
    }

    private static Battle Start(string place, params string[] enemies)
    {
        var battle = Battle.Start(new() { Place = place, Enemies = enemies, ShowsConsole = false });
        battle.Anchor();
        return battle;
    }

    /// <summary>It neither flies nor fights.</summary>
    private static void Pin(Enemy enemy) => (enemy.Enabled, enemy.Require<Body>().Enabled) = (false, false);

    /// <summary>
    /// The ! only quiets the compiler; an id that is not in the table is not caught here.
    /// </summary>
    private static ProjectileData Row(string id) => ProjectileTable.Instance.GetProjectileData(id)!;

    /// <summary>
    /// Takes the start as an offset from the ship. Sight range is 0 for a row whose TrailFxId is
    /// the empty string and 900 for any other.
    /// </summary>
    private static void Fire(Battle battle, ProjectileData row, Vector2 from, float heading, float damage = 1) =>
        Turret.SpawnProjectile(row, new(battle.ShipPosition + from, 0), heading)
            .Init(row, default, default, new() { PhysicalDamage = damage, SightRange = row.TrailFxId == "" ? 0 : 900 }, null);

    /// <summary>
    /// The steps are waits, not times: 0.07, 0.3 and 0.2 give pictures at 0.07, 0.37 and 0.57
    /// seconds.
    /// </summary>
    private static IReadOnlyList<SceneObject> Series(Battle battle, params float[] steps)
    {
        foreach (var seconds in steps)
        {
            battle.Play(seconds);
            Studio.Snap();
        }
        return [];
    }
}
