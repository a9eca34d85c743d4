/*
 * Fills a battle with every kind of enemy and turret, and checks what must hold for all of them
 * together: repeatable results, clean reuse from pools, few draw batches and no garbage. Most
 * tests go through the local Start, which equips the ship and deploys the enemies, and then
 * through Brawl, which steers and presses buttons by a fixed pattern. BatchCounter stands in for
 * the graphics and keeps the highest batch count of a frame. The pool test compares used and new
 * objects with Differences, once by RulesOf and once by LooksOf.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.Battle.Looks;
using Halvern.Battle.UI;
using Xunit;

namespace Tests;

/// <summary>What must hold for the battle as a whole, tried where everybody fights at once.</summary>
public sealed class BrawlTests : BattleTest
{
    /// <summary>
    /// Being set by an initializer, it exists before any base constructor runs that might ask for
    /// Platform.
    /// </summary>
    private readonly BatchCounter _graphics = new();

    protected override Platform Platform => base.Platform with { Graphics = _graphics };

    [Fact]
    public void The_same_seed_and_input_give_the_same_battle_whatever_the_looks_throw()
    {
        // The 77 extra throws move only the dice of the looks. If a rule drew from those dice, the
        // two battles would part.
        Assert.Equal(Run(seed: 1), Run(seed: 1, lookThrows: 77));
        Assert.NotEqual(Run(seed: 1), Run(seed: 2));

        string Run(int seed, int lookThrows = 0)
        {
            // Each run gets a fresh engine, so nothing of the battle before it can tip the
            // comparison.
            Loop.Stop();
            Loop.Start(Platform, typeof(GameAssembly).Assembly, typeof(BattleTest).Assembly);
            for (var i = 0; i < lookThrows; i++)
                _ = Dice.Looks.Value;
            var battle = Start("Standard", seed);
            Brawl(battle, seconds: 6);
            // The position goes in unrounded, since the battle's own text rounds hull and
            // distances to whole numbers.
            return $"{battle.ShipPosition} {battle.Stones} {battle}";
        }
    }

    [Theory]
    [InlineData("Standard")]
    [InlineData("Dreadnought")]
    [InlineData("Nautilus")]
    public void Whatever_comes_back_from_a_pool_begins_like_new(string ship)
    {
        var battle = Start(ship);
        Brawl(battle, seconds: 15);
        // With the ship and all enemies dead, the time that follows lets actors and effects return
        // to their pools.
        battle.Hull.ApplyDamage(float.MaxValue);
        battle.KillAll();
        battle.Play(8);

        var pools = PoolManager.Instance;
        // One idle object stands for each pool, and its Origin is the template to spawn from.
        var templates = pools.SceneObject.Children.SelectMany(pool => pool.Children.Take(1))
            .Where(idle => idle.Find<Actor>() is not null || idle.Find<Effect>() is not null).Select(idle => idle.Origin!).ToArray();
        var pairs = templates.Select(template =>
        {
            // The used one must be taken out before the pool gets a new one, so that the pair is
            // in this order. ToArray matters as well: the pairs are gone through several times,
            // and each pass would otherwise spawn again.
            var used = pools.Spawn(template);
            pools[template].Allocate(1);
            return (Used: used, New: pools.Spawn(template));
        }).ToArray();

        // Rules can't run without a record; the looks get a frame to pose themselves.
        var differences = pairs.SelectMany(pair => Differences(pair.Used, pair.New, RulesOf)).ToList();
        // Only an EnemyLook, or a component of none of the listed kinds, keeps running; one that
        // was off stays off. The rules were compared before this, because RulesOf reads Enabled.
        foreach (var component in pairs.SelectMany(pair => pair.Used.FindAll<Component>().Concat(pair.New.FindAll<Component>())))
            component.Enabled &= component is EnemyLook or not (Actor or ActorComponent or Effect or Collider or ShotLook);
        // The pause lets the frame pose the looks without moving the battle on.
        TimeHelper.Instance.Pause();
        battle.Play();
        differences.AddRange(pairs.SelectMany(pair => Differences(pair.Used, pair.New, LooksOf)));
        // Without this the test would also pass if hardly anything had been pooled.
        Assert.True(templates.Length > 50);
        Assert.True(differences.Count == 0, string.Join('\n', differences));
    }

    [Fact]
    public void The_busiest_battle_is_drawn_in_few_batches()
    {
        var battle = Start("Standard");
        _graphics.IsWatched = true;
        Brawl(battle, seconds: 12);
        // The lower bound shows that frames really were counted.
        Assert.InRange(_graphics.Most, 10, 99);
    }

    [Fact]
    public void Ninety_shots_and_bursts_a_second_of_all_kinds_take_under_a_hundred_batches()
    {
        var battle = Battle.Start(new() { Place = "Background_ReefHeart" });
        // The part before the first underscore decides, so an id like "Hit_A" counts and
        // "Prepare_A" doesn't.
        var bursts = EffectTable.Instance.Where(row => row.UniqueId.Split('_')[0] is "Hit" or "Expl").ToArray();
        var shots = ProjectileTable.Instance.Where(row => row.MuzzleSpeed > 0).ToArray();
        var dice = new Dice(1);
        _graphics.IsWatched = true;
        for (var i = 0; i < 180; i++)
        {
            // Both lists start over when they run out, so every kind comes as long as neither has
            // more than 180 rows.
            var (burst, shot) = (bursts[i % bursts.Length], shots[i % shots.Length]);
            EffectManager.Instance.Play(burst.UniqueId, new(dice.InDisc() * 500, i % 2 == 0 ? Depths.Explosions : Depths.BulletHits), Quaternion.Identity);
            Turret.SpawnProjectile(shot, new(300, 200, 0), dice.Between(-150f, 0f)).Init(shot, default, default, default, null);
            // A frame passes after every third pair: 180 pairs in 60 frames.
            if (i % 3 == 2)
                battle.Play();
        }
        Assert.InRange(_graphics.Most, 1, 99);
    }

    [Fact]
    public void No_effect_leaves_garbage_while_it_is_drawn()
    {
        var battle = Battle.Start(new());
        var effects = battle.Ship.Require<EffectManagement>();
        _graphics.IsWatched = true;

        // Wind-ups need an enemy to hold them, and the stones' gains a canvas.
        var ids = EffectTable.Instance.Select(row => row.UniqueId).Where(id => !id.StartsWith("Prepare_") && !id.StartsWith("PowerStoneGain")).ToArray();
        var played = new Effect[ids.Length];
        // Two rounds fill pools and caches first; the third, measured one may then allocate
        // nothing on this thread.
        PlayAll();
        PlayAll();
        var before = GC.GetAllocatedBytesForCurrentThread();
        PlayAll();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void PlayAll()
        {
            for (var i = 0; i < ids.Length; i++)
                played[i] = effects.Play(ids[i], battle.Ship.Transform, EffectBindingType.PosRot);
            battle.Play(2);
            foreach (var effect in played)
                effect.Stop();
            battle.Play(2);
        }
    }

    /// <summary>A ship with every kind of its turrets and all the hull that it needs, against one of every enemy.</summary>
    private static Battle Start(string ship, int seed = 1)
    {
        // The enemy table is read before Battle.Start would initialize the game, so that has to
        // happen here.
        Game.Instance.Init(restartOnUnhandledException: false);
        string[] enemies = [.. EnemyTable.Instance.Select(enemy => enemy.UniqueId)];
        var battle = Battle.Start(new() { Ship = ship, Tier = 6, Level = 10, GearLevel = 5, Enemies = enemies, Stones = 100_000, Seed = seed, Place = "Background_InnerReef" });
        var turrets = PlayerManager.Instance.Turrets;
        // With more bases than kinds of turret, the kinds start over.
        for (var i = 0; i < battle.Ship.Require<TurretManagement>().Turrets.Count; i++)
            battle.Install(i, turrets[i % turrets.Length].UniqueId);
        battle.Hull.Set(1e7f, 1e7f);
        // Each enemy stands 137 further round the circle than the one before, which spreads
        // neighbours in the table apart.
        foreach (var (index, id) in enemies.Index())
            battle.Deploy(id, Maths.Direction(index * 137) * 700);
        return battle;
    }

    /// <summary>Circles, and presses one button after the other.</summary>
    private static void Brawl(Battle battle, int seconds)
    {
        for (var second = 0; second < seconds; second++)
        {
            battle.Steer(Maths.Direction(second * 50));
            // The slot changes every third second: 0 at second 0, 1 at 3, 2 at 6, and 0 again at
            // 9. Enhancements change every second.
            var skill = battle.Ship.Require<BattleshipSkillManagement>().Slots[second / 3 % 3];
            if (second % 3 == 0)
                battle.Press(skill.Data.IsToggle ? BattleHUDButtonType.ToggleSkillOn : BattleHUDButtonType.Skill, second / 3 % 3);
            battle.Press(BattleHUDButtonType.Enhance, second % 3);
            battle.Play(1);
            battle.LetGo();
        }
    }

    private static IEnumerable<string> Differences(SceneObject used, SceneObject fresh, Func<Component, object?> describe)
    {
        // An object that is on in only one of the pair counts as a difference of looks alone; its
        // parts are not compared. Where both are off, nothing below is compared either.
        if (used.Active != fresh.Active)
            return describe == LooksOf ? [$"{used.FindUpwards<IPoolObject>()}: {used} is {(used.Active ? "on" : "off")}"] : [];
        var own = used.Components.Zip(fresh.Components).Where(pair => used.Active && !Equals(describe(pair.First), describe(pair.Second)))
            .Select(pair => $"{used.FindUpwards<IPoolObject>()}: {pair.First} has {describe(pair.First)}, not {describe(pair.Second)}");
        return own.Concat(used.Children.Zip(fresh.Children).Where(_ => used.Active).SelectMany(pair => Differences(pair.First, pair.Second, describe)));
    }

    /// <summary>
    /// The first match wins, so Stat and ProjectileLauncher must stand before ActorComponent. A
    /// null on both sides is equal, which leaves other components out. For stats the distance from
    /// the base is compared, which shows modifiers that were left behind.
    /// </summary>
    private static object? RulesOf(Component component) => component switch
    {
        Body body => (body.Enabled, body.Velocity, body.AngularVelocity),
        Collider collider => collider.Enabled,
        Actor actor => (actor.Enabled, actor.Force),
        Stat stat => string.Join(' ', Stat.StatAttributeTypes.Select(type => stat[type].Current - stat[type].Base)),
        ProjectileLauncher launcher => (launcher.Enabled, launcher.CurrentState, launcher.IsTriggered, launcher.IsLock, launcher.IsDisableAttack),
        ActorComponent => component.Enabled,
        ParticleSystem system => system.Count,
        _ => null,
    };

    /// <summary>
    /// Rounding hides tiny differences in the pose, and the replacement makes a rounded -0 equal to
    /// 0.
    /// </summary>
    private static object? LooksOf(Component component) => component is ModelRenderer model
        ? $"{model.Enabled} {model.Flash} {model.Material.Color} {model.Transform.Position:0} {model.Transform.LocalScale:0.00}".Replace("-0", "0")
        : null;
}
