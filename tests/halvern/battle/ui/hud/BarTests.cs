/*
 * Tests the bars over enemies, the boss panels and the damage numbers. The constructor opens a
 * battle before each test, as xUnit creates a new instance for every one. Parked enemies are
 * registered with the bar manager already, and Promote registers them anew as bosses. The tests
 * then cause damage, casts and shield events, let time pass and look at which widgets are active
 * and how far they are filled. Much depends on the exact times played, which lie just before and
 * just after a widget should vanish.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.Battle.UI;
using Halvern.Templates;
using Xunit;
using static Halvern.Battle.UI.HitPointBarManager;

namespace Tests;

public sealed class BarTests : HudTest
{
    private const string Plain = "Cre_Destroyer";
    private const string Shielded = "Fle_Destroyer";

    private static HitPointBarManager Manager => HitPointBarManager.Instance;

    private static List<HitPointBar> Shown => Manager.SceneObject.FindAll<HitPointBar>(onlyActive: true);

    private static BossInformationWindow Panel => Manager._bossInformationWindow;

    private static List<Text> Numbers => DamageTextManager.Instance.SceneObject.FindAll<Text>(onlyActive: true);

    public BarTests() => Open(new() { Enemies = [Plain, Shielded] });

    [Fact]
    public void A_bar_floats_above_its_enemy_for_three_seconds_after_the_last_hit()
    {
        var enemy = Fight.Park(Plain, new(700, 100));
        var health = enemy.Require<Health>();
        Fight.Play();
        Assert.Empty(Shown);
        // Parking has already registered the enemy, and a second registration is refused.
        Assert.Throws<ArgumentException>(() => Manager.RegisterTarget(enemy));

        health.ApplyDamage(health.MaxHitPoint / 4);
        Fight.Play(2);
        health.ApplyDamage(health.MaxHitPoint / 4);
        // This is 4.9 seconds after the first hit but 2.9 after the second, so the bar is still
        // there only because the second hit restarted its three seconds. Another 0.2 takes it past
        // them.
        Fight.Play(2.9f);
        var bar = Assert.Single(Shown);
        var above = bar.Transform.Position - Camera.Main!.ToScreen(enemy.Require<Collider>().Bounds.Center);
        Assert.Equal(0.5f, bar.NormalizedHitPoint, 0.001f);
        Assert.Equal(0, above.X, 0.5f);
        Assert.InRange(above.Y, 10, 120);
        Fight.Play(0.2f);
        Assert.Empty(Shown);

        health.ApplyDamage(1);
        // Death hides the bar at once, without a frame being played.
        health.ApplyDamage(1e6f);
        Assert.Empty(Shown);
    }

    [Fact]
    public void A_cast_runs_down_and_keeps_the_bar_even_when_it_is_cut_short()
    {
        var skills = Fight.Park(Shielded, new(2000, 0)).Require<SkillSystem>();
        skills.SetCastHeal(4, 0.1f);
        Fight.Play(1);
        var bar = Assert.Single(Shown);
        // The fill is the share of the cast that is left: 3 of 4 seconds.
        Assert.Equal(0.75f, bar._fillCasting.Fill, 0.02f);

        skills.StopCastHeal();
        // The bar stays as long as if the cast had finished: 4 seconds plus the usual 3 make 7
        // from its start. This check comes at 6.8 seconds and the last one at 7.1.
        Fight.Play(5.8f);
        Assert.Equal((true, false), (bar.SceneObject.Active, IsSeen(bar._fillCasting)));
        Fight.Play(0.3f);
        Assert.Empty(Shown);
    }

    [Fact]
    public void A_bar_from_the_pool_shows_the_shield_of_its_new_owner()
    {
        var (bare, covered) = (Fight.Park(Shielded, new(2000, 0)), Fight.Park(Shielded, new(2000, 500)));
        // Breaks the shield, then stops the cast that would restore it, so this enemy stays
        // without one.
        bare.Require<SkillSystem>().ApplyDamageToEnergyShield(1e6f, 1);
        bare.Require<SkillSystem>().StopCastGenerateShield();
        // The covered enemy goes first so that the bar, once free again, has ten lit segments to
        // lose when it serves the bare one.
        foreach (var (enemy, segments) in ((Enemy, int)[])[(covered, 10), (bare, 0)])
        {
            Fight.PlayUntil(() => Shown.Count == 0);
            enemy.Require<Health>().ApplyDamage(1);
            Assert.Equal(segments, Assert.Single(Shown)._shieldPoints.Count(IsSeen));
        }

        // 0.05 of ten segments is half a segment, which is rounded up so that a remaining shield
        // stays visible.
        Shown[0].NormalizedShieldPoint = 0.05f;
        Assert.Equal(1, Shown[0]._shieldPoints.Count(IsSeen));
    }

    /// <summary>
    /// A shield without skills gets no row. With both traits the panel is 8 taller and the hull
    /// gauge sits 8 lower.
    /// </summary>
    [Theory]
    [InlineData(TargetTraits.Shield, 110, -68)]
    [InlineData(TargetTraits.Skill | TargetTraits.Shield, 118, -76)]
    public void The_boss_panel_has_a_shield_row_only_for_a_shield_with_skills(TargetTraits traits, float height, float hullY)
    {
        Promote(traits);
        Fight.Play(1.3f);
        Assert.Equal(new Vector2(451, height), Panel._background.SceneObject.Rectangle.Size);
        Assert.Equal((hullY, 1, height > 110), (Panel._hitPoint.SceneObject.Rectangle.Y, Panel._skillCasting.Alpha, IsSeen(Panel._shieldGauge)));
    }

    [Fact]
    public void The_boss_panel_follows_the_first_boss_and_closes_with_it()
    {
        var (boss, second) = (Promote(TargetTraits.Skill | TargetTraits.Shield), Promote(TargetTraits.Nothing));
        var (health, skills) = (boss.Require<Health>(), boss.Require<SkillSystem>());
        // The full gauge is 407 wide, and 0.501 of that is 203.9, shown as 204.
        health.ApplyDamage(health.MaxHitPoint * 0.499f);
        // Sends the event itself, so the panel sees 5 of 100 points while the boss's real shield
        // stays as it is.
        skills.OnShieldPointChanged.Route(new(skills, Prev: 100, CurrentShieldPoint: 5, MaxShieldPoint: 100));
        skills.SetCastHeal(2, 0.1f);
        // The death of a boss that the panel doesn't follow must leave it open.
        second.Require<Health>().ApplyDamage(1e6f);
        Fight.Play(1);
        Assert.Equal((204, 44), (WidthOf(Panel._hitPointGauge), WidthOf(Panel._shieldGauge)));
        // One of the cast's two seconds has passed, so half of 407 is left, give or take a few
        // frames.
        Assert.Equal(203.5f, WidthOf(Panel._skillCastingGauge), 7f);

        health.ApplyDamage(1e6f);
        Assert.Equal((false, null), (Panel.SceneObject.Active, Panel.Target));
        Promote(TargetTraits.Nothing);
        Fight.Play();
        // The panel's next boss must find a full hull gauge and nothing of the previous cast.
        Assert.Equal((407, 0), (WidthOf(Panel._hitPointGauge), WidthOf(Panel._skillCastingGauge)));

        static float WidthOf(Image gauge) => gauge.SceneObject.Rectangle.Width;
    }

    [Fact]
    public void The_plain_boss_gauge_follows_the_last_boss_that_it_was_given()
    {
        var gauge = BossPanels.Bar(Place.Center(451, 96)).AddToScene(Manager.SceneObject).Require<BossHitPointBar>();
        var (first, last) = (Fight.Park(Plain, new(2000, 0)), Fight.Park(Plain, new(2000, 500)));
        Assert.Throws<FileNotFoundException>(() => gauge.Set(first, "First", "icons/none"));
        gauge.Set(first, "First", "icons/warn");
        gauge.Set(last, "Last", "");
        last.Require<Health>().ApplyDamage(last.Require<Health>().MaxHitPoint / 2);
        // If the gauge still listened to the first boss, this hit would raise it from half to
        // nearly full.
        first.Require<Health>().ApplyDamage(1);
        Assert.Equal(("Last", 0, 0.5f), (gauge._name.Value, gauge._thumbnail.Alpha, gauge._hitPointBar.Fill));
    }

    [Fact]
    public void Each_attacker_has_one_growing_number_which_outlives_its_target()
    {
        var (target, other) = (Fight.Park(Plain, new(700, 0)), Fight.Park(Plain, new(2000, 0)));
        var (texts, hit) = (DamageTextManager.Instance, target.Transform.Position.AsVector2() + new Vector2(0, 30));
        texts.Add(target, Fight.Stage.ActorToHandle(Fight.Ship), hit, 10.2f, isCritical: false);
        texts.Add(target, Fight.Stage.ActorToHandle(other), hit, 5, isCritical: true);
        Fight.Play(0.6f);
        texts.Add(target, Fight.Stage.ActorToHandle(Fight.Ship), default, 10.2f, isCritical: false);
        // The ship's two hits add up to 20.4, which is rounded up to 21; rounding each hit first
        // would have given 22.
        Assert.Equal(["5", "21"], Numbers.Select(number => number.Value));

        Fight.Stage.DespawnImmediate(target);
        texts.Add(target, default, hit, 99, isCritical: false);
        Fight.Play(0.6f);
        var left = Assert.Single(Numbers);
        // Compares with the place of the hit in the world, since the target is gone and can't be
        // asked for its position.
        Assert.True(Vector2.Distance(Camera.Main!.ToScreen(new(hit, 0)).AsVector2(), left.Transform.Position.AsVector2()) < 1);

        DebugOptions.Current.ToggleDamageText();
        Assert.False(texts.Require<Canvas>().Enabled);
        // Numbers run out even while their canvas is switched off.
        Fight.Play(0.5f);
        Assert.Empty(Numbers);
    }

    /// <summary>
    /// Unregisters the enemy first, because parking registered it as an ordinary target and a
    /// second registration throws.
    /// </summary>
    private Enemy Promote(TargetTraits traits)
    {
        var boss = Fight.Park(Shielded, new(2000, 0));
        Manager.UnregisterTarget(boss);
        Manager.RegisterTarget(boss, "Boss", TargetType.Boss, 91, traits);
        return boss;
    }
}
