/*
 * Plays whole battles to check how the player's ship steers, suffers stuns and pulls, passes
 * growth on to its turrets, and is set up again after death. Tests start a battle with the options
 * they need, act through the mouse, the skill system or the enhancements, then let time run and
 * read the body, stats and effects. Many checks compare with a value taken before the act, so the
 * order of reading and playing matters.
 */
using System;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.Battle.Looks;
using Xunit;

namespace Tests;

public sealed class BattleshipTests : BattleTest
{
    /// <summary>
    /// Heading 0 is up and grows counterclockwise, so right is -90 and down to the left is 135. The
    /// stick is let go after 0.2 seconds and reads zero, yet the turn goes on to its end, and the
    /// ship flies there at its base speed.
    /// </summary>
    [Theory]
    [InlineData(1, 0, -90)]
    [InlineData(-1, -1, 135)]
    public void It_turns_to_the_mouse_and_flies_on_when_that_is_let_go(float x, float y, float heading)
    {
        var battle = Battle.Start(new());
        battle.Steer(new(x, y));
        battle.Play(0.2f);
        battle.LetGo();
        Assert.Equal(Vector2.Zero, battle.Ship.Controller!.Direction);
        battle.Play(4);

        var body = battle.Ship.Require<Body>();
        Assert.Equal(heading, body.Heading, 0.1f);
        AssertNear(Maths.Direction(heading) * battle.Ship.Require<Stat>().MovementSpeed.Base, body.Velocity);
    }

    [Fact]
    public void A_drag_across_the_middle_turns_the_stick_round()
    {
        var battle = Battle.Start(new());
        battle.Steer(Vector2.UnitX);
        // The pointer rests on the exact middle without being let go, which gives no direction.
        // The next point lies at the same height, so the stick must read straight left.
        battle.Do(new(InputKind.PointerMove, Camera.ViewSize / 2));
        Assert.Equal(Vector2.Zero, battle.Ship.Controller!.Direction);
        battle.Do(new(InputKind.PointerMove, new(30, 540)));
        Assert.Equal(-Vector2.UnitX, battle.Ship.Controller.Direction);
    }

    [Fact]
    public void It_banks_into_a_turn_which_one_side_begins_and_the_other_brakes()
    {
        var battle = Battle.Start(new());
        var ship = battle.Ship;
        // All is true for an empty list, so this also makes sure that both sides do have
        // thrusters.
        Assert.Equal((false, false), Thrusters());

        battle.Steer(-Vector2.UnitX);
        battle.Play(0.6f);
        // A turn to the left is begun by the right side. The left side then fires to brake it, and
        // a second later both are out.
        Assert.Equal((false, true), Thrusters());
        Assert.True(ship._model.Right.Z < -0.03f, "The outer side rises.");

        battle.PlayUntil(() => Thrusters() == (true, false), limit: 2);
        battle.Play(1);
        Assert.Equal((false, false), Thrusters());

        (bool Left, bool Right) Thrusters() =>
            (ship._leftSideThrusters.All(thruster => thruster.Emits), ship._rightSideThrusters.All(thruster => thruster.Emits));
    }

    [Fact]
    public void A_pull_adds_to_its_flight_without_adding_up()
    {
        // The force acts as an extra velocity and not as an acceleration: after 2 seconds the ship
        // is faster by (90, 120), not by (180, 240). Once the force is zero, a single Play brings
        // the cruise velocity back. The controller is removed so that steering has no part in it.
        var battle = Battle.Start(new());
        var body = battle.Ship.Require<Body>();
        var cruise = body.Velocity;

        battle.Ship.Controller = null;
        battle.Ship.Force = new(90, 120);
        battle.Play(2);
        AssertNear(cruise + new Vector2(90, 120), body.Velocity);

        battle.Ship.Force = Vector2.Zero;
        battle.Play();
        AssertNear(cruise, body.Velocity);
    }

    [Fact]
    public void A_stun_puts_out_engines_and_guns_until_it_ends()
    {
        var battle = Battle.Start(new() { Turrets = ["Std_Vulcan"] });
        var (ship, body) = (battle.Ship, battle.Ship.Require<Body>());
        var cruise = body.Velocity.Length();
        battle.Steer(Vector2.UnitX);
        battle.Play(0.3f);

        ship.Skillsystem.StartStun(SkillEffectTable.Instance.GetSkillEffectData("Discharge_Stun")!);
        // Read after the stun began and compared exactly later, so the ship may not turn at all
        // while stunned. Its speed does fall, below a fifth of cruise, but not to a standstill.
        var heading = body.Heading;
        battle.Play(2);
        Assert.Equal(heading, body.Heading);
        Assert.InRange(body.Velocity.Length(), 1, cruise / 5);
        // A turret installed in the middle of the stun must be silenced too, so both launchers are
        // expected to be disabled.
        battle.Install(1, "Std_Vulcan");
        Assert.Equal([true, true], Silenced());
        Assert.All(ship.SceneObject.FindAll<Thrust>(), thrust => Assert.Equal(0, thrust.Power));
        Assert.DoesNotContain(ship._leftSideThrusters.Concat(ship._rightSideThrusters), thruster => thruster.Emits);

        // The mouse was never let go, so when the stun is over the ship takes up the turn to the
        // right by itself.
        battle.Play(8);
        AssertNear(Vector2.UnitX * cruise, body.Velocity);
        Assert.Equal([false, false], Silenced());
        Assert.All(ship.SceneObject.FindAll<Thrust>(), thrust => Assert.Equal(1, thrust.Power, 0.01f));

        bool[] Silenced() => [.. ship.SceneObject.FindAll<ProjectileLauncher>().Select(launcher => launcher.IsDisableAttack)];
    }

    [Fact]
    public void A_root_puts_out_the_engines_but_not_the_guns()
    {
        var battle = Battle.Start(new() { Turrets = ["Std_Vulcan"] });
        var (ship, body) = (battle.Ship, battle.Ship.Require<Body>());
        battle.Steer(Vector2.UnitX);
        battle.Play(0.3f);

        ship.Skillsystem.StartDisableMove(SkillEffectTable.Instance.GetSkillEffectData("Fle_Herald_Root")!);
        // Checked before any time is played: the root stops the turn at once, which was under way
        // after 0.3 seconds of steering.
        Assert.Equal(0, body.AngularVelocity);
        battle.Play(1);
        Assert.False(ship.Require<TurretManagement>().Turrets[0]!.TurretProjectileLauncher.IsDisableAttack);
        Assert.All(ship.SceneObject.FindAll<Thrust>(), thrust => Assert.Equal(0, thrust.Power));

        // By now the root has ended, and the ship has finished the turn it was held in.
        battle.Play(3);
        Assert.Equal(-90, body.Heading, 0.1f);
        Assert.All(ship.SceneObject.FindAll<Thrust>(), thrust => Assert.Equal(1, thrust.Power, 0.01f));
    }

    [Fact]
    public void The_hyper_booster_doubles_the_flames_while_it_runs()
    {
        var battle = Battle.Start(new());
        var thrust = battle.Ship.SceneObject.FindBelow<Thrust>()!;
        // The flames follow the booster within one Play, both when it starts and when it is
        // stopped.
        battle.Ship.Skillsystem.StartActSkill(ActiveSkillTable.Instance.GetActiveSkillData(SkillIds.HyperBooster, 1)!);
        battle.Play();
        Assert.Equal(2, thrust.Power);

        battle.Ship.Skillsystem.StopBooster();
        battle.Play();
        Assert.Equal(1, thrust.Power, 0.001f);
    }

    [Fact]
    public void Turrets_get_the_growth_of_their_ship_and_each_enhancement_of_their_kind_once()
    {
        var battle = Battle.Start(new() { Tier = 2, Level = 5, Turrets = ["Std_Vulcan", "Std_LaserVulcan"] });
        var data = battle.Ship.Data;
        var step = BattleshipEnhanceTable.Instance.GetBattleshipEnhanceData("Battleship_PhysicalTurret", 1)!;
        // The enhancement comes while turrets 0 and 1 stand and before turret 2 does. Turret 2
        // must match turret 0, so a late one gets it as well and not twice. The laser turret in
        // slot 1 keeps the growth of the ship alone.
        battle.Ship.EnhanceManagement.Add(step);
        battle.Install(2, "Std_Vulcan");

        var turrets = battle.Ship.Require<TurretManagement>().Turrets;
        Assert.Equal(OfShip(StatAttributeType.PhysicalDamage) + step.PhysicalDamage, Rate(0, StatAttributeType.PhysicalDamage), 1e-4f);
        Assert.Equal(OfShip(StatAttributeType.OpticalDamage), Rate(1, StatAttributeType.OpticalDamage), 1e-4f);
        Assert.Equal(Rate(0, StatAttributeType.PhysicalDamage), Rate(2, StatAttributeType.PhysicalDamage), 1e-4f);
        // Attack speed goes into the base modifier, while the damage above goes into the rate.
        Assert.Equal(step.PhysicalAttackSpeed, turrets[2]!.TurretStat.AttackSpeed.GetModifierValue(AttributeModifierType.Base));

        battle.Ship.EnhanceManagement.Remove(step);
        Assert.Equal(OfShip(StatAttributeType.PhysicalDamage), Rate(0, StatAttributeType.PhysicalDamage), 1e-4f);

        float Rate(int index, StatAttributeType damage) => turrets[index]!.TurretStat[damage].GetModifierValue(AttributeModifierType.Rate);

        // Growth counts (tier + 1) x (level - 1) times.
        float OfShip(StatAttributeType damage) => data.BaseStat!.TurretAttributes[damage] + data.GetTurretTierStat(damage) * 3 * 4;
    }

    [Fact]
    public void A_turret_grants_its_enhancement_for_as_long_as_it_stands()
    {
        var battle = Battle.Start(new());
        var turrets = battle.Ship.Require<TurretManagement>();
        var vulcan = TurretTable.Instance.GetTurretData("Std_Vulcan", 1)!;
        // No row grants one.
        typeof(TurretData).GetProperty(nameof(TurretData.BattleshipEnhanceId))!.SetValue(vulcan, "Battleship_PhysicalTurret");
        typeof(TurretData).GetProperty(nameof(TurretData.BattleshipEnhanceLevel))!.SetValue(vulcan, 1);

        turrets.Install(0, vulcan);
        Assert.True(battle.Ship.EnhanceManagement.PhysicalDamage > 0);
        turrets.Uninstall(0);
        Assert.Equal(0, battle.Ship.EnhanceManagement.PhysicalDamage);
    }

    [Fact]
    public void Core_technology_enlarges_the_core()
    {
        var battle = Battle.Start(new() { Ship = "Nautilus" });
        var stat = battle.Ship.Require<Stat>();
        var step = BattleshipEnhanceTable.Instance.GetBattleshipEnhanceData("Battleship_CoreTech", 1)!;
        battle.Ship.EnhanceManagement.Add(step);

        // The two values grow in different ways: the maximum is raised by a rate of its base, the
        // generation by a flat amount.
        Assert.Equal(stat.MaxCoreEnergy.Base * (1 + step.MaxCoreEnergy), stat.MaxCoreEnergy.Current, 0.01f);
        Assert.Equal(stat.GenerateCoreValue.Base + step.GenerateCoreValue, stat.GenerateCoreValue.Current);
    }

    [Fact]
    public void It_smokes_below_a_fifth_of_its_hit_points_and_leaves_when_it_dies()
    {
        var battle = Battle.Start(new());
        var smoke = battle.Ship.SceneObject.FindBelow<HullWounds>()!._emitters[0];
        // Damage adds up from call to call: 0.79 leaves 21 percent and no smoke, another 0.02
        // leaves 19 percent and smoke. The heal lifts the hull over a fifth again, which puts the
        // smoke out. The steps cannot change places.
        Assert.False(SmokesAfter(damage: 0.79f));
        Assert.True(SmokesAfter(damage: 0.02f));
        battle.Hull.ApplyPercentHeal(0.1f);
        Assert.False(SmokesAfter(damage: 0));

        SmokesAfter(damage: 1);
        Assert.False(battle.Ship.SceneObject.Active);

        bool SmokesAfter(float damage)
        {
            battle.Hull.ApplyDamage(battle.Hull.MaxHitPoint * damage);
            battle.Play();
            return smoke.Emits;
        }
    }

    [Fact]
    public void A_ship_that_died_boosted_and_stunned_comes_back_like_new()
    {
        var battle = Battle.Start(new() { Turrets = ["Std_Vulcan"] });
        var (ship, data, stat) = (battle.Ship, battle.Ship.Data, battle.Ship.Require<Stat>());
        // Taken before the booster starts, as the size to which the exhaust has to return.
        var exhaust = ship._boosters[0].StartSize;
        ship.Skillsystem.StartActSkill(ActiveSkillTable.Instance.GetActiveSkillData(SkillIds.HyperBooster, 1)!);
        ship.Skillsystem.StartStun(SkillEffectTable.Instance.GetSkillEffectData("Discharge_Stun")!);
        battle.Hull.ApplyDamage(battle.Hull.MaxHitPoint);
        battle.Play();

        // The stage hands out the same object again, so whatever Init does not reset would pass
        // from the dead ship to the new one. Acceleration, exhaust size and running boosters are
        // checked for such leftovers.
        Assert.Same(ship, battle.Stage.Spawn<Battleship>(data.TemplatePath));
        ship.Init(data, [PlayerManager.Instance.Battleship.Modules[0].Data!], [], []);
        Assert.Equal(stat.MovementAcceleration.Base, stat.MovementAcceleration.Current);
        Assert.Equal(exhaust, ship._boosters[0].StartSize, 0.001f);
        Assert.True(ship._boosters[0].IsPlaying);
    }

    [Fact]
    public void Every_hull_flies_with_the_bases_of_its_record_and_an_outline_inside_its_shield()
    {
        var paths = (from ship in (string[])["Standard", "Dreadnought", "Nautilus"] from tier in Enumerable.Range(1, 6) select (ship, tier)).ToArray();
        // Three ships of six tiers make 18 templates, named up front so that the loop can spawn
        // them by the path in their record.
        var battle = Battle.Start(new() { Templates = [.. paths.Select(hull => $"Battleships/{hull.ship}_0{hull.tier}")] });
        foreach (var (name, tier) in paths)
        {
            var data = BattleshipTable.Instance.GetBattleshipData(name, tier)!;
            var ship = battle.Stage.Spawn<Battleship>(data.TemplatePath);
            ship.Init(data, [PlayerManager.Instance.Battleship.Modules[0].Data!], [], []);
            battle.Play(0.2f);

            Assert.Equal(name, ship.BattleshipHandle.GetType().Name);
            Assert.Equal(data.TurretCount, ship.Require<TurretManagement>().Turrets.Count);
            // A new ship flies up from the origin at full base speed, so after 0.2 seconds it
            // stands at a fifth of that speed.
            Assert.Equal(ship.Require<Stat>().MovementSpeed.Base * 0.2f, ship.Transform.Position.Y, 5f);
            var outline = ship.SceneObject.FindBelow<Polygon>()!.Points.ToArray();
            // The farthest corner of the outline must lie within the shield's radius, or shots
            // could meet the hull outside its shield.
            Assert.InRange(outline.Max(point => point.Length()), 70, ship.Skillsystem._shieldCollider!.Radius);
            battle.Stage.DespawnImmediate(ship);
        }
    }

    [Fact]
    public void Missing_records_are_named()
    {
        var ship = Battle.Start(new()).Ship;
        BattleshipModuleData[] modules = [PlayerManager.Instance.Battleship.Modules[0].Data!];
        // The name is checked along with the type, and the type has to match exactly: an empty
        // list of modules must give a plain ArgumentException, not the one for null. A null inside
        // the enhancements is reported under the name of the list.
        Assert.Throws<ArgumentNullException>("battleshipData", () => ship.Init(null!, modules, [], []));
        Assert.Throws<ArgumentException>("modules", () => ship.Init(ship.Data, [], [], []));
        Assert.Throws<ArgumentNullException>("enhances", () => ship.Init(ship.Data, modules, [null!], []));
        Assert.Throws<ArgumentNullException>("skills", () => ship.Init(ship.Data, modules, [], null!));
    }

    /// <summary>
    /// Allows a distance of less than 1, as the simulated velocity only comes close to the computed
    /// one.
    /// </summary>
    private static void AssertNear(Vector2 expected, Vector2 actual) =>
        Assert.True(Vector2.Distance(expected, actual) < 1, $"{actual} is not {expected}.");
}
