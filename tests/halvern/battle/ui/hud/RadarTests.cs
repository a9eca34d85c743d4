/*
 * Checks the radar and the arcs for hull and shield around the ship. Each test opens a battle,
 * parks enemies or damages something, lets time pass with Fight.Play and then reads sizes, angles
 * and the objects on the radar. Several waits end in the middle of an animation on purpose, so
 * their lengths belong to the test. All counts just the active objects below the radar.
 */
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.UI;
using Xunit;

namespace Tests;

public sealed class RadarTests : HudTest
{
    private const string Foe = "Cre_Interceptor";

    private Radar Radar => Fight.Stage.Radar;

    private HitPointIndicator Arcs => Fight.Stage.HitPointIndicator;

    [Fact]
    public void A_blip_points_at_its_enemy_flashes_three_times_at_a_hit_and_leaves_a_mark_at_its_death()
    {
        Open(new() { Enemies = [Foe] });
        var enemy = Fight.Park(Foe, new(-1200, 1600));
        // Parked enemies reach the radar without this call, as the next test relies on. It is
        // therefore a second registration of the same enemy, and there must still be a single
        // ping.
        Radar.AddUnit(enemy, RadarUnitType.Large);
        Assert.Single(All<RadarPing>());
        Fight.Play(1);
        var blip = Assert.Single(All<RadarUnit>());
        var place = blip.Transform.LocalPosition.AsVector2();
        // The radar draws at one fifth: -1200 / 5 = -240 and 1600 / 5 = 320. That is 400 from the
        // centre, just the radius of the open ring.
        Assert.True(Vector2.Distance(new(-240, 320), place) < 5, $"It stands at {place}.");
        Assert.Equal(enemy.Require<Body>().Heading, blip._guide.Transform.Heading, 0.1f);
        Assert.Empty(All<RadarPing>());

        enemy.Require<Health>().ApplyDamage(2);
        Assert.Equal(3, Flashes());
        enemy.Require<Health>().ApplyHeal(1);
        Assert.Equal(0, Flashes());

        // Read again right before the kill, because the blip vanishes with its enemy and the mark
        // must stand where the blip was last.
        place = blip.Transform.LocalPosition.AsVector2();
        enemy.Require<Health>().ApplyDamage(1e6f);
        Assert.Empty(All<RadarUnit>());
        Fight.Play(1);
        Assert.True(Vector2.Distance(place, Assert.Single(All<RadarDestroy>()).Transform.LocalPosition.AsVector2()) < 1);
        Fight.Play(0.2f);
        Assert.Empty(All<RadarDestroy>());

        // Counts the changes from normal to white over 30 frames, so a flash that lasts several
        // frames counts once: normal, white, white, normal, white gives 2. The first look comes
        // before a frame has passed.
        int Flashes()
        {
            var (count, wasWhite) = (0, false);
            for (var frame = 0; frame < 30; frame++, Fight.Play())
            {
                var isWhite = blip._guide.Sprite == Radar._smallGuideDamage;
                count += isWhite && !wasWhite ? 1 : 0;
                wasWhite = isWhite;
            }
            return count;
        }
    }

    [Fact]
    public void Whoever_leaves_alive_leaves_no_mark_and_a_hidden_radar_forgets_everything()
    {
        Open(new() { Enemies = [Foe] });
        var enemies = Enumerable.Range(1, 3).Select(i => Fight.Park(Foe, new(900, 300 * i))).ToArray();
        // Of three enemies one is removed alive, one is killed and one stays. That leaves one
        // blip, and one mark for the killed enemy.
        Fight.Stage.DespawnImmediate(enemies[0]);
        enemies[1].Require<Health>().ApplyDamage(1e6f);
        Assert.Equal((1, 1), (All<RadarUnit>().Count, All<RadarDestroy>().Count));

        // Hiding clears blips and marks. The third enemy dies afterwards, and a radar that still
        // listened to it would add a mark.
        Radar.HideImmediate();
        enemies[2].Require<Health>().ApplyDamage(1e6f);
        Assert.Equal((0, 0), (All<RadarUnit>().Count, All<RadarDestroy>().Count));
    }

    [Fact]
    public void Hiding_stops_the_opening_and_the_next_one_brings_the_ring_back_also_in_a_pause()
    {
        Open(new() { ShowsConsole = false, Enemies = [Foe] });
        var alpha = Radar._outline.Alpha;
        Radar.Show();
        Fight.Play(0.3f);
        Fight.Park(Foe, new(900, 0));
        // The opening has run for 0.3 seconds here. The second that follows would let it draw the
        // ring again if hiding did not stop it.
        Radar.HideImmediate();
        Fight.Play(1);
        Assert.Equal((0, false), (Radar._outline.Radius, IsSeen(Radar._outerRuler.Renderer)));

        TimeHelper.Instance.Pause();
        Radar.Show();
        Fight.Play(1.1f);
        Assert.Equal((400, alpha, true), (Radar._outline.Radius, Radar._outline.Alpha, IsSeen(Radar._outerRuler.Renderer)));
        // The enemy parked during the first opening is still alive, but the radar dropped it when
        // it was hidden and does not find it again by itself.
        Assert.Empty(All<RadarUnit>());
    }

    [Fact]
    public void Radar_and_arcs_keep_their_size_when_the_camera_zooms_and_the_outer_ruler_lags()
    {
        Open(new());
        // The camera rig is switched off so that it cannot overwrite the half-height set next.
        Fight.Stage._cameraRig.Enabled = false;
        Camera.Main!.HalfHeight = 1080;
        Fight.Ship.Transform.Heading = -90;
        Fight.Play(1);
        // To look the same size, radar and arcs must grow with the camera's view. A half-height of
        // 1080 gives a scale of 2, which puts scale 1 at 540.
        Assert.Equal(2, Radar.Transform.LocalScale.X, 0.001f);
        Assert.Equal(2, Arcs.Transform.LocalScale.Y, 0.001f);
        // One second after the ship's turn to -90 both rulers are still on their way, the outer
        // one further behind. The ranges do not overlap, so equal speeds would fail.
        Assert.InRange(Maths.WrapAngle(Radar._innerRuler2.Transform.Heading), -70, -40);
        Assert.InRange(Maths.WrapAngle(Radar._outerRuler.Transform.Heading), -35, -10);
    }

    [Fact]
    public void The_hull_arc_shows_what_happened_while_it_opened()
    {
        Open(new() { ShowsConsole = false });
        Arcs.ShowShieldGauge();
        Arcs.Show();
        // The damage falls while the arc is still opening, so the arc has to end at the present
        // 0.75 and not at the full hull it started with.
        Fight.Hull.ApplyDamage(Fight.Hull.MaxHitPoint / 4);
        Fight.Play(1.7f);
        Assert.Equal((0.75f, 0), (Arcs._hitPointGauge.Length, Arcs._shieldGaugeBackground.Length));

        // A value above 1 is cut to a full arc.
        Arcs.HitPointValue = 1.3f;
        Assert.Equal(1, Arcs._hitPointGauge.Length);
        Arcs.HideImmediate();
        Assert.DoesNotContain(Arcs.SceneObject.FindAll<Renderer>(), IsSeen);
    }

    [Fact]
    public void The_shield_arc_opens_to_what_is_left_follows_the_shield_and_folds_away()
    {
        Open(new() { Stones = 100 });
        var (gauge, skills) = (Arcs._shieldGauge, Fight.Ship.Skillsystem);
        Fight.Press(BattleHUDButtonType.Skill, 1);
        // 70 points leave 0.8 of the shield, so it holds 350. The 105 points below bring it to
        // 175, which is 0.5.
        skills.ApplyDamageToEnergyShield(70, 1);
        Fight.Play(0.9f);
        Assert.Equal((0.8f, true), (gauge.Length, IsSeen(gauge.Renderer)));
        Assert.Equal(-45, Maths.WrapAngle(gauge.Transform.Heading), 0.01f);

        skills.ApplyDamageToEnergyShield(105, 1);
        Assert.Equal(0.5f, gauge.Length);
        skills.StopEnergyShield();
        // 0.15 seconds catch the arc while it folds: shorter than 0.5, but not yet gone.
        Fight.Play(0.15f);
        Assert.InRange(gauge.Length, 0.01f, 0.49f);
        Fight.Play(0.2f);
        Assert.Equal((0, false), (Arcs._shieldGaugeBackground.Length, IsSeen(gauge.Renderer)));
    }

    private List<T> All<T>() where T : class => Radar.SceneObject.FindAll<T>(onlyActive: true);
}
