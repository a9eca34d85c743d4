/*
 * Mounts turrets on real ships in a running battle and checks aiming, hitting, stuns, exchange,
 * sound and memory use. A test begins with Start, which fills the battle field that Bases and the
 * other helpers read, then places practice targets relative to the ship and plays until something
 * is hit or a time has passed. Count has to be called before the shots it should see, because it
 * collects them from an event. Turrets come from a pool, so some tests take one off and install it
 * again to look for leftovers.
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
using Halvern.Battle.Actors.Turrets;
using Xunit;

namespace Tests;

/// <summary>The turrets that the player can buy, on the ships that carry them.</summary>
public sealed class PlayerTurretTests : BattleTest
{
    private Battle _battle = null!;

    private TurretManagement Bases => _battle.Ship.Require<TurretManagement>();

    private static SkillEffectData Stun => SkillEffectTable.Instance.GetSkillEffectData("Discharge_Stun")!;

    [Theory]
    [InlineData("Standard")]
    [InlineData("Dreadnought")]
    [InlineData("Nautilus")]
    public void Each_turret_of_a_ship_fights_is_stunned_and_fights_again(string ship)
    {
        Start(ship);
        // Switched on so that the drawing code of the turrets runs along with them.
        DebugDraw.Enabled = true;
        foreach (var info in PlayerManager.Instance.Turrets)
        {
            var turret = Bases.Install(0, info.Data!);
            var target = PracticeTarget.At(_battle, new(-200, -120));
            _battle.PlayUntil(() => target.Hits > 0, limit: 8, $"hit by {info.Data!.UniqueId}");

            // The copy lasts 4 seconds and leaves the table's own row as it is.
            _battle.Ship.Skillsystem.StartStun(Stun with { Duration = 4 });
            _battle.Play(1);
            // One second into the stun, so a burst that was already running isn't counted.
            var (heading, shots) = (HeadingOf(turret), Count(turret));
            _battle.Stage.DespawnImmediate(target);
            // On the opposite side, so that a turret that could still turn would give itself away.
            // The look comes after 1 + 2.5 = 3.5 seconds, before the stun ends.
            target = PracticeTarget.At(_battle, new(200, 120));
            _battle.Play(2.5f);
            Assert.Equal(heading, HeadingOf(turret), 0.1f);
            Assert.Empty(shots);

            _battle.PlayUntil(() => shots.Count > 0 && target.Hits > 0, limit: 10, $"hit by {info.Data!.UniqueId} after a stun");
            _battle.Stage.DespawnImmediate(target);
            Bases.Uninstall(0);
            // Lets shots still in the air run out before the next turret is tried.
            _battle.Play(5);
        }

        // The ship dies while stunned, and its bases must be empty afterwards.
        Bases.Install(0, PlayerManager.Instance.Turrets[^1].Data!);
        _battle.Ship.Skillsystem.StartStun(Stun);
        _battle.Hull.ApplyDamage(1e6f);
        _battle.Play(5);
        Assert.All(Bases.Turrets, Assert.Null);
    }

    [Theory]
    [InlineData("Standard", "Std_Vulcan")]
    [InlineData("Standard", "Std_LaserVulcan")]
    [InlineData("Standard", "Std_PlasmaCannon")]
    [InlineData("Dreadnought", "Dread_BeamCannon")]
    public void A_whole_burst_hits_a_target_that_crosses_the_line_of_fire(string ship, string turretId)
    {
        var turret = Start(ship, turretId);
        var shots = Count(turret);
        // It needs 120 / 110, about 1.1 seconds, to cross straight ahead, so hitting it with the
        // whole burst takes a lead.
        var target = PracticeTarget.At(_battle, new(120, 340), velocity: new(-110, 0));
        _battle.PlayUntil(() => turret.TurretProjectileLauncher.CurrentState == ProjectileLauncherState.Reload);
        // Reloading begins with the last shot, which still has to arrive.
        _battle.Play(0.6f);

        Assert.Equal(turret.Data.BurstCount, shots.Count);
        Assert.Equal(turret.Data.BurstCount, target.Hits);
    }

    [Fact]
    public void A_gun_takes_the_nearest_waits_where_it_lost_it_and_goes_to_rest()
    {
        var turret = (SingleTargetTurret)Start("Standard", "Std_Vulcan");
        // The far target is placed first, so being first in line can't be what decides.
        var far = PracticeTarget.At(_battle, new(400, 0));
        var near = PracticeTarget.At(_battle, new(-200, 0));
        _battle.PlayUntil(() => near.Hits > 0, limit: 3);
        Assert.Equal(0, far.Hits);

        _battle.Stage.DespawnImmediate(near);
        _battle.PlayUntil(() => far.Hits > 0, limit: 5);
        // Now 700 away and out of reach. The gun keeps its heading for the first 2.8 seconds and
        // is back at 0 after 4.
        far.Transform.Position += new Vector3(300, 0, 0);
        var heading = HeadingOf(turret);
        _battle.Play(2.8f);
        Assert.Null(turret.CurrentTarget);
        Assert.Equal(heading, HeadingOf(turret), 0.1f);
        _battle.Play(1.2f);
        Assert.Equal(0, HeadingOf(turret), 0.1f);
    }

    /// <summary>
    /// Level one ignores a torpedo that approaches, and level four ignores one that stands still.
    /// </summary>
    [Theory]
    [InlineData(1, -100, false)]
    [InlineData(4, -100, true)]
    [InlineData(4, 0, false)]
    public void From_level_four_the_vulcan_turns_on_torpedoes_that_can_arrive(int level, float speed, bool isChosen)
    {
        Start("Standard");
        var turret = (SingleTargetTurret)Bases.Install(0, "Std_Vulcan", level);
        var torpedo = PracticeTarget.At(_battle, new(300, 0), new(speed, 0));
        // Tagged before the battle moves on, so the turret first meets it as a torpedo.
        torpedo.SceneObject.Tag = BattleTags.Torpedo;
        _battle.Play(1.2f);
        Assert.Equal(isChosen, turret.CurrentTarget is not null);
    }

    [Fact]
    public void The_scatter_cannon_hits_its_whole_cone_even_when_it_is_gone_by_then()
    {
        var turret = Start("Dreadnought", "Dread_ScatterCannon");
        var mount = turret.Transform.Position.AsVector2() - _battle.ShipPosition;
        // Measured from the turret, not the ship's centre, so that headings and distances match
        // the cone. The fourth lies outside its angle and the fifth beyond its reach.
        PracticeTarget[] targets = [Place(0, 150), Place(18, 300), Place(-18, 300), Place(35, 300), Place(0, 380)];
        var shots = Count(turret);
        _battle.PlayUntil(() => shots.Count > 0);
        // Taken off right at the shot: the hits still to come must not depend on the turret.
        Bases.Uninstall(0);
        _battle.Play(0.5f);
        Assert.Equal([1, 1, 1, 0, 0], targets.Select(target => target.Hits));

        PracticeTarget Place(float heading, float distance) => PracticeTarget.At(_battle, mount + Maths.Direction(heading) * distance);
    }

    [Fact]
    public void A_new_turret_replaces_the_old_one_unless_it_cannot_be_had()
    {
        var old = Start("Standard", "Std_Vulcan");
        var heard = new List<string>();
        Bases.OnTurretUninstalled.AddListener(message => heard.Add($"off {message.Turret.Data.UniqueId} {message.Turret.SceneObject.Active}"));
        Bases.OnTurretInstalled.AddListener(message => heard.Add($"on {message.Turret.Data.UniqueId}"));

        // A level or base that doesn't exist throws before anything changes, and clearing an empty
        // base is silent: none of the three calls may appear in the list below.
        Assert.Throws<KeyNotFoundException>(() => Bases.Install(0, "Std_Vulcan", 11));
        Assert.Throws<IndexOutOfRangeException>(() => Bases.Install(99, "Std_Vulcan", 1));
        Bases.Uninstall(1);
        Bases.Install(0, "Std_LaserVulcan", 1);
        // The old turret is announced first and is still active at that moment, so listeners can
        // use it; it is switched off afterwards.
        Assert.Equal(["off Std_Vulcan True", "on Std_LaserVulcan"], heard);
        Assert.False(old.SceneObject.Active);
    }

    [Fact]
    public void A_turret_taken_off_while_jammed_and_locked_begins_its_next_life_free()
    {
        var turret = Start("Standard", "Std_Vulcan");
        var launcher = turret.TurretProjectileLauncher;
        // Jammed for 2 seconds and locked, then taken off with both still in force.
        launcher.DisableFire(2);
        launcher.IsLock = true;
        Bases.Uninstall(0);

        // Its lightning is back in the pool, and another's by now.
        var lightning = _battle.Ship.Require<EffectManagement>().Play("LightningEffect", _battle.Ship.Transform, EffectBindingType.Pos, 1);
        Assert.Same(turret, Bases.Install(0, "Std_Vulcan", 1));
        var target = PracticeTarget.At(_battle, new(-200, 0));
        // Zero means without a time limit. If the 2-second timer of the former life still ran, it
        // would end this jam within the 2.5 seconds played.
        launcher.DisableFire(0);
        _battle.Play(2.5f);
        Assert.True(launcher.IsDisableAttack);

        // Ending the jam must stop the turret's own lightning, not the effect it held in its
        // former life, which the ship is using now.
        launcher.EnableFire();
        Assert.Equal(EffectState.Playing, lightning.State);
        launcher.DisableFire(0);
        Bases.Uninstall(0);
        Bases.Install(0, "Std_Vulcan", 1);
        // Neither the open-ended jam nor the lock may outlast the removal.
        _battle.PlayUntil(() => target.Hits > 0, limit: 3);
    }

    [Fact]
    public void A_shot_is_heard_although_the_last_one_still_flashes()
    {
        var turret = Start("Standard", "Std_PlasmaCannon");
        // Short enough for the second shot to fall while the first is still sounding, and both
        // must be heard.
        turret.TurretProjectileLauncher.BurstInterval = 0.1f;
        var shots = Count(turret);
        PracticeTarget.At(_battle, new(0, 400));
        _battle.PlayUntil(() => shots.Count == 2);
        Assert.Equal(2, Scenes.Current.Roots.Count(root => root.Find<AudioSource>() is { IsPlaying: true, Clip.Name: "Shot_Plasma" }));
    }

    [Fact]
    public void Barrels_spin_up_before_the_first_shot_and_run_down_after_the_last()
    {
        var gatling = (Gatling)Start("Standard", "Std_Vulcan");
        var target = PracticeTarget.At(_battle, new(0, 400));
        Assert.Equal(0, TurnInAFrame(), 0.1f);
        _battle.PlayUntil(() => target.Hits > 3);
        // The turn is measured as a chord, which reads a little low: 50 degrees come out as about
        // 48.4.
        Assert.InRange(TurnInAFrame(), 45, 50.1f);
        // However fast they spin, the barrels keep pointing ahead.
        Assert.Equal(1, gatling._barrels[0].Forward.Y, 0.001f);

        _battle.Stage.DespawnImmediate(target);
        _battle.Play(2);
        Assert.InRange(TurnInAFrame(), 0, 1);

        // Plays one frame as it measures. The unit vector's shift is taken for an angle in
        // radians, close enough for these limits.
        float TurnInAFrame()
        {
            var before = gatling._barrels[0].Right;
            _battle.Play();
            return Vector3.Distance(before, gatling._barrels[0].Right) * Maths.ToDegrees;
        }
    }

    [Fact]
    public void Guns_stay_level_while_the_hull_banks()
    {
        var turret = Start("Standard", "Std_Vulcan");
        _battle.Steer(new(1, -1));
        _battle.Play(1.5f);
        // Makes sure that the hull does bank, since the check after it would otherwise pass for
        // nothing.
        Assert.True(MathF.Abs(_battle.Ship.SceneObject.Descendant("Model")!.Transform.LocalAngles.Y) > 5);
        Assert.Equal(1, turret.Transform.Forward.Z, 0.001f);
    }

    [Theory]
    [InlineData("Standard", "Std_Vulcan Std_LaserVulcan Std_TorpedoLauncher Std_PlasmaCannon")]
    [InlineData("Dreadnought", "Dread_ScatterCannon Dread_BeamCannon")]
    public void Shots_allocate_nothing_once_the_pools_are_warm(string ship, string turretIds)
    {
        Start(ship, turretIds.Split(' '));
        var target = PracticeTarget.At(_battle, new(-150, 200));
        // A minute of firing fills the pools, so the six seconds that follow should need no new
        // memory.
        _battle.Play(60);

        var (hits, before) = (target.Hits, GC.GetAllocatedBytesForCurrentThread());
        _battle.Play(6);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        // More than ten hits in that time show that the zero isn't due to silent guns.
        Assert.True(target.Hits > hits + 10);
    }

    private static float HeadingOf(Turret turret) => Maths.Heading(turret.TurretProjectileLauncher.MuzzleGroups[0].Muzzles[0].Up.AsVector2());

    private static List<ProjectileLauncher.Bursted> Count(Turret turret)
    {
        var shots = new List<ProjectileLauncher.Bursted>();
        turret.TurretProjectileLauncher.OnBursted.AddListener(shots.Add);
        return shots;
    }

    /// <returns>The turret on the first base.</returns>
    private Turret Start(string ship, params string[] turrets)
    {
        _battle = Battle.Start(new() { Ship = ship, Turrets = turrets, Stones = 100, Templates = [PracticeTarget.Path] });
        _battle.Anchor();
        return Bases.Turrets[0]!;
    }
}
