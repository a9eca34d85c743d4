/*
 * Runs one turret of a chosen kind against practice targets and checks hits, shots, timers and
 * beams. Each test calls Install first: it stores the kind and muzzle count in static fields,
 * starts a battle whose template Make reads them, and puts the turret on base 0. Place then sets
 * targets relative to that turret, and playing the battle lets it fire. For turrets that launch
 * projectiles, a listener notes each shot in _shots, which the assertions compare with the
 * expected pattern.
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
using Halvern.Battle.Actors.Projectiles;
using Halvern.Battle.Actors.Turrets;
using Halvern.Templates;
using Xunit;

namespace Tests;

/// <summary>What each kind of turret does, with templates and rows of the test's own.</summary>
public sealed class TurretKindTests : BattleTest
{
    private const string Path = "Tests/Turret";

    /// <summary>
    /// Static because the template method Make is static and reads them; Install has to fill both
    /// before the battle starts.
    /// </summary>
    private static Func<Turret> _kind = null!;
    private static int _muzzleCount;

    /// <summary>
    /// Position relative to the turret, and heading, of each shot at the moment of its burst event.
    /// Install adds no listener for a BeamSaber or LaserCannon, so those tests count hits or bursts
    /// instead.
    /// </summary>
    private readonly List<(Vector2 At, float Heading)> _shots = [];
    private Battle _battle = null!;
    private Turret _turret = null!;

    private ProjectileLauncher Launcher => _turret.TurretProjectileLauncher;

    private TurretManagement Bases => _battle.Ship.Require<TurretManagement>();

    [Theory]
    [InlineData(false, new[] { 3, 3, 0, 0 })]
    [InlineData(true, new[] { 3, 3, 3, 0 })]
    public void A_fixed_beam_hits_its_line_or_its_band_for_one_cycle_a_pull(bool isBand, int[] hits)
    {
        Install(() => isBand ? new LaserCannonByAreacast() : new BeamSaber(), "Beam_Cannon", spread: 160);
        // The third target stands 80 to the side, half the spread of 160, so the band reaches it
        // and the line does not. The fourth, at 600, lies beyond both.
        PracticeTarget[] targets = [Place(0, 150), Place(0, 400), Place(80, 300), Place(0, 600)];
        Launcher.IsTriggered = true;
        // A cycle lasts about a second (0.2 to prepare, three bursts 0.1 apart, 0.5 to reload), so
        // three seconds have room for more. Exactly 3 hits therefore show that one pull gives one
        // cycle.
        _battle.Play(3);
        Assert.Equal(hits, targets.Select(target => target.Hits));

        var beams = PoolManager.Instance[Template.At("Projectiles/Beam_Cannon")!];
        // The beam stays out of its pool while the turret is installed, and must go back when the
        // turret does.
        Assert.Equal(1, beams.ActiveCount);
        Bases.Uninstall(0);
        Assert.Equal(0, beams.ActiveCount);
    }

    [Theory]
    [InlineData(0, 200, true)]
    [InlineData(-300, 250, true)]
    [InlineData(300, 60, false)]
    [InlineData(0, -200, false)]
    [InlineData(0, 40, false)]
    public void A_gun_with_a_fan_shaped_sight_ignores_what_is_beside_behind_or_too_near(float x, float y, bool isHit)
    {
        // The angle is measured from straight ahead: (-300, 250) lies about 50 degrees off and is
        // hit, (300, 60) about 79 and is ignored. The target at distance 40 falls inside the
        // minimum of 50.
        Install(() => new Gatling { _sightAngle = new(-60, 60), _minAimRadius = 50 }, "Vulcan_Tracer");
        var target = Place(x, y);
        _battle.Play(3);
        Assert.Equal(isHit, target.Hits > 0);
    }

    [Theory]
    [InlineData(false, null)]
    [InlineData(true, "Plasma_ShieldBreak")]
    public void Of_the_two_gatlings_only_the_laser_passes_its_status_effect_on(bool isLaser, string? carried)
    {
        Install(() => isLaser ? new LaserGatling() : new Gatling(), "Vulcan_Tracer");
        Place(0, 400);
        _battle.PlayUntil(() => _shots.Count > 0);
        // Both guns get the same status effect from Install, so the null of the plain Gatling
        // comes from its kind and not from its data.
        Assert.Equal(carried, LatestProjectile().SkillEffectData?.UniqueId);
        // The ship, not the turret, has to be named as the one who did the damage.
        Assert.Equal(_battle.Stage.ActorToHandle(_battle.Ship), LatestProjectile().InstigatorHandle);
    }

    [Fact]
    public void An_aimed_beam_keeps_the_reach_with_which_its_cycle_began()
    {
        Install(() => new LaserCannon(), "Beam_Cannon");
        var (near, far) = (Place(-200, 0), Place(-700, 0));
        _battle.PlayUntil(() => near.Hits == 1);
        // Comes after the first of three pulses, so the far target at 700 is within the new reach
        // while the cycle still runs.
        _turret.TurretStat.AddModifier(StatAttributeType.SightRange, AttributeModifierType.Base, 300);
        _battle.PlayUntil(() => near.Hits == 6);
        // Six hits on the near target are two whole cycles. Only the second may reach the far one,
        // giving 3; a reach read anew at each pulse would give 5.
        Assert.Equal(3, far.Hits);
    }

    [Fact]
    public void An_aimed_beam_rolls_its_status_effect_once_a_cycle_and_shows_a_success_in_its_colour()
    {
        Install(() => new LaserCannon(), "Beam_Cannon", status: "Scatter_Slow");
        var beam = Scenes.Find<Laser>()!;
        var isGolden = new List<bool>();
        // Records for each pulse whether the beam wears its success colour at that moment.
        Launcher.OnBursted.AddListener(_ => isGolden.Add(beam._spriteRenderer[0].Color == beam._spriteOneShootOneKillColor[0]));
        Place(-200, 0);
        _battle.PlayUntil(() => isGolden.Count == 20 * Launcher.BurstCount);

        // Cuts the pulses into cycles; Single fails if the colour changed within one, which would
        // mean more than one roll a cycle.
        var cycles = isGolden.Chunk(Launcher.BurstCount).Select(shots => Assert.Single(shots.Distinct())).ToArray();
        // The roll is left to chance, so the bounds are wide: they rule out an effect that nearly
        // always or hardly ever succeeds in 20 cycles.
        Assert.InRange(cycles.Count(isSuccess => isSuccess), 4, 16);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_howitzer_shells_the_place_where_its_target_was_and_rests_once_it_has_left(bool isRandom)
    {
        Install(() => new Howitzer { _isRandomShoot = isRandom }, "Plasma_Ball");
        var target = Place(300, 0);
        // The trigger shows that the target has been seen. Only then is it moved far away, so the
        // shells must use the remembered place.
        _battle.PlayUntil(() => Launcher.IsTriggered, limit: 2);
        target.Transform.Position += new Vector3(2000, 0, 0);
        _battle.Play(4);

        // Distances are taken from the target's old place, not from the turret. Four seconds would
        // allow further cycles, so just three values also show that the howitzer rests.
        var distances = _shots.Select(shot => MathF.Round(Vector2.Distance(shot.At, new(300, 0)))).ToArray();
        Assert.Equal(3, distances.Distinct().Count());
        if (isRandom)
            Assert.All(distances, distance => Assert.InRange(distance, 0, 200));
        else
            Assert.Equal([110, 20, 70], distances);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_target_that_comes_too_near_stops_the_fire_until_it_has_backed_off(bool isHowitzer)
    {
        Install(() => isHowitzer ? new Howitzer() : new MultiTorpedoLauncher { _targetRequired = true }, "Plasma_Ball");
        _battle.Play(2);
        Assert.Empty(_shots);

        var target = Place(299, 0);
        _battle.PlayUntil(() => _shots.Count > 0, limit: 2);
        // Puts the target, at 299, one unit too near while a burst is running. That burst is still
        // finished, hence 3 shots, and no other begins until the target stands at 301.
        _turret.MinFireRange = 300;
        _battle.Play(4);
        Assert.Equal(3, _shots.Count);

        target.Transform.Position += new Vector3(2, 0, 0);
        _battle.PlayUntil(() => _shots.Count > 3, limit: 2);
    }

    [Fact]
    public void A_multi_torpedo_launcher_needs_no_target_unless_it_is_told_so()
    {
        Install(() => new MultiTorpedoLauncher(), "Std_Torpedo", muzzles: 2);
        // Each muzzle notes its own shot: 2 muzzles times 3 bursts times 2 cycles make 12, without
        // any target placed.
        _battle.PlayUntil(() => _shots.Count == 12, limit: 3);
    }

    [Fact]
    public void A_waiting_turret_leaves_no_timer_behind()
    {
        Install(() => new Howitzer(), "Plasma_Ball");
        _battle.Play(0.5f);
        var timers = TimerManager.Instance.Count;
        Bases.Uninstall(0);
        // Uninstalling must take away exactly the one timer with which the turret was waiting; a
        // leftover would outlive it.
        Assert.Equal(timers - 1, TimerManager.Instance.Count);
    }

    [Fact]
    public void A_turning_pattern_moves_on_after_each_pass_and_begins_anew_with_the_next_life()
    {
        Install(() => new OwnerShootTurret { _isRotateOnBurst = true }, "Plasma_Ball", muzzles: 2);
        for (var life = 0; life < 2; life++)
        {
            _shots.Clear();
            (Launcher.SpreadRotation, Launcher.IsTriggered) = (10, true);
            _battle.Play(3);
            // Two opposite muzzles turn by 10 after each pass. Adding 360 before rounding and
            // taking the remainder brings negative headings into range: -170 becomes 190, and a
            // hair below 0 becomes 0.
            Assert.Equal([0, 180, 10, 190, 20, 200], _shots.Select(shot => Maths.Round(shot.Heading + 360) % 360));

            Bases.Uninstall(0);
            // The same object comes back, so the next round of the loop fails if its rotation goes
            // on from the last life instead of starting at 0.
            Assert.Same(_turret, Bases.Install(0, _turret.Data));
        }
    }

    [Fact]
    public void Meteors_appear_beyond_the_battleship_and_fall_towards_their_owner()
    {
        // Equal ends of the angle range leave nothing to chance, so the meteor's place can be
        // computed.
        Install(() => new MeteorLauncher { _sightRangeRate = 2, _spreadAngel = new(90, 90) }, "Plasma_Ball");
        var (owner, data) = (Place(0, -300), _turret.Data);
        // Gives the turret back so that the spawn below can reuse it: _turret is not assigned
        // again, and Launcher still reads from it.
        Bases.Uninstall(0);
        _battle.Stage.Spawn<Turret>(Path, _turret.Transform.Position, Quaternion.Identity).Init(data, owner);
        owner.Transform.Position = new(_battle.ShipPosition - new Vector2(0, 300), 0);
        Launcher.IsTriggered = true;
        _battle.PlayUntil(() => _shots.Count > 0);

        var meteor = LatestProjectile();
        // The meteor starts 1000 to the left of its owner and flies right at 800, straight back
        // towards it.
        Assert.True(Vector3.Distance(owner.Transform.Position + new Vector3(-1000, 0, 0), meteor.Transform.Position) < 0.1f);
        Assert.True(Vector2.Distance(new(800, 0), meteor.Require<Body>().Velocity) < 0.1f);
    }

    [Template(Path)]
    private static SceneObject Make()
    {
        var muzzles = Muzzles.Ring(_muzzleCount, radius: 10);
        return new Mount("Turret", Actor.OwnerType.Player) { Kind = _kind(), Launcher = Muzzles.Together(muzzles), Gun = muzzles }.Make();
    }

    /// <summary>
    /// Takes the last active root holding a Projectile, so it depends on the order of the scene's
    /// roots. It throws when there is none; wait for a shot before calling it.
    /// </summary>
    private static Projectile LatestProjectile() =>
        Scenes.Current.Roots.Where(root => root.Active).Select(root => root.Find<Projectile>()).OfType<Projectile>().Last();

    /// <summary>
    /// PracticeTarget.At counts from the ship, the tests from the turret, so the difference between
    /// the two is added. Needs Install to have run.
    /// </summary>
    private PracticeTarget Place(float x, float y) =>
        PracticeTarget.At(_battle, _turret.Transform.Position.AsVector2() - _battle.ShipPosition + new Vector2(x, y));

    private void Install(Func<Turret> kind, string projectileId, float spread = 0, int muzzles = 1, string status = "Plasma_ShieldBreak")
    {
        (_kind, _muzzleCount) = (kind, muzzles);
        _battle = Battle.Start(new() { Templates = [Path, PracticeTarget.Path] });
        _battle.Anchor();
        // Short times keep the tests brief, and a burst count of 3 underlies their expected
        // numbers. Attributes such as the sight range are borrowed from a real table row.
        _turret = Bases.Install(0, new TurretData
        {
            UniqueId = "Test",
            TemplatePath = Path,
            ModelPath = "",
            ImagePath = "",
            PortraitPath = "",
            ProjectileId = projectileId,
            Spread = spread,
            PrepareTime = 0.2f,
            BurstCount = 3,
            BurstInterval = 0.1f,
            ReloadTime = 0.5f,
            SkillEffect_ID = status,
            Attributes = TurretTable.Instance.GetTurretData("Dread_Vulcan", 1)!.Attributes,
        });

        // The turret has heard of the shot first.
        if (_turret is not (BeamSaber or LaserCannon))
            Launcher.OnBursted.AddListener(_ => Note(LatestProjectile().Transform));

        void Note(Transform shot) => _shots.Add(((shot.Position - _turret.Transform.Position).AsVector2(), shot.Heading));
    }
}
