/*
 * Checks the escort ships that fly beside the flagship: arming, stations, hunting, dying and
 * growth. The constructor loads two warship rows, one armed and one not, then starts a battle with
 * matching templates and has the manager spawn an escort for each. The tests find them by place in
 * the shared list, first the armed one to the right, then the unarmed one to the left. Time moves
 * through the battle, and positions are measured from the flagship.
 */
using System;
using System.Linq;
using System.Numerics;
using Engine;
using Ferro.Util;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors.Warships;
using Tarn.Collections;
using Xunit;

namespace Tests;

public sealed class EscortTests : TableTest
{
    private const string Armed = "Warships/Armed";
    private const string Unarmed = "Warships/Unarmed";

    private readonly Battle _battle;
    private readonly WarshipManager _manager;
    private readonly VulcanWarship[] _escorts;

    public EscortTests()
    {
        Load(WarshipTable.Instance, "UniqueID|Template|IconPath|Weapon1|Weapon3", "0|Armed|x|Std_Vulcan|Std_LaserVulcan", "1|Unarmed|x||");
        Load(WarshipStatTable.Instance, "UniqueID|Durability|MovementSpeed|MovementAcceleration|RotationSpeed|RotationAcceleration",
            "0|300|400|800|240|900", "1|200|400|800|240|900");
        // All other tables are the game's own, under its own key.
        EncrypManager.Instance.SceneObject.Destroy();
        // Has to come after the two loads above and before the battle starts, which reads the
        // remaining tables.
        Resources.Reset(Platform.ContentFolder);

        _battle = Battle.Start(new() { Templates = [Armed, Unarmed], Enemies = ["Cre_Tutorial"] });
        _manager = _battle.Ship.Require<WarshipManager>();
        _manager.SpawnWarships();
        // Roots without an escort yield null, which OfType drops.
        _escorts = [.. Scenes.Current.Roots.Select(root => root.Find<VulcanWarship>()).OfType<VulcanWarship>()];
    }

    protected override Engine.Platform Platform => new() { DataFolder = Folder };

    [Fact]
    public void Escorts_come_armed_as_their_rows_say_and_keep_their_stations()
    {
        Assert.Equal([new(450, 0), new(-450, 0)], _escorts.Select(FromFlagship));
        Assert.Equal([300, 200], _escorts.Select(escort => escort.Require<Health>().HitPoint));
        // The row names no second weapon, so the middle base stays empty and the third weapon does
        // not move up.
        Assert.Equal(["Std_Vulcan", null, "Std_LaserVulcan"], _escorts[0].Require<TurretManagement>().Turrets.Select(turret => turret?.Data.UniqueId));

        _battle.Steer(new(1, -1));
        _battle.Play(8);
        // Stations are kept loosely: after a long turn an escort may be up to 220 off its own.
        Assert.All(_escorts, escort => Assert.InRange(Vector2.Distance(FromFlagship(escort), escort.RelativePos.AsVector2()), 0, 220));
    }

    [Fact]
    public void A_roaming_escort_hunts_to_the_end_of_its_leash_comes_back_and_hunts_again()
    {
        var escort = _escorts[1];
        _battle.Anchor();
        var enemy = _battle.Deploy("Cre_Tutorial", new(-2500, 0));
        _battle.Play(0.1f);
        _manager.ChangeWashipStance();
        _battle.PlayUntil(() => escort.CurrentTarget.Actor == enemy, limit: 1);

        // The leash of 800 is set in the template. At its end the escort turns to the flagship,
        // and it takes the enemy again only about 150 from it. That gap keeps it from switching
        // back and forth at the end of the leash.
        _battle.PlayUntil(() => escort.CurrentTarget.Actor == _battle.Ship, limit: 5);
        Assert.Equal(800, FromFlagship(escort).Length(), 20f);
        _battle.PlayUntil(() => escort.CurrentTarget.Actor == enemy, limit: 5);
        Assert.Equal(150, FromFlagship(escort).Length(), 20f);

        // The same call switches the stance back, and the flagship becomes the target again.
        _manager.ChangeWashipStance();
        _battle.Play();
        Assert.Same(_battle.Ship, escort.CurrentTarget.Actor);
    }

    [Fact]
    public void Escorts_may_die_before_or_after_their_flagship_and_drift_without_it()
    {
        var (first, last) = (_escorts[0], _escorts[1]);
        _battle.Play(0.5f);
        Kill(first);
        Kill(_battle.Ship);
        // Without a flagship nothing steers or slows the escort, so its velocity must stay exactly
        // the same.
        var velocity = last.WarshipRigidbody.Velocity;
        _battle.Play(0.5f);
        Assert.Equal(velocity, last.WarshipRigidbody.Velocity);

        Kill(last);
        Assert.All(_escorts, escort => Assert.False(escort.SceneObject.Active));
    }

    [Fact]
    public void Moved_by_force_it_has_only_the_thrust_of_two_steps()
    {
        var escort = _escorts[1];
        Kill(_battle.Ship);
        // The row's 800 and the added 400 make 1200, which is 20 per step at sixty steps a second.
        // Speed stops at 40, the thrust of two steps, far below the movement speed of 400.
        escort.WarshipStat.AddModifier(StatAttributeType.MovementAcceleration, AttributeModifierType.Base, 400);
        var speeds = new float[3];
        for (var i = 0; i < speeds.Length; i++)
        {
            escort.MoveByForce();
            _battle.Play();
            speeds[i] = MathF.Round(escort.WarshipRigidbody.Velocity.Length());
        }
        Assert.Equal([20, 40, 40], speeds);
    }

    [Fact]
    public void A_level_adds_durability_flat_and_all_else_as_a_rate()
    {
        var stat = _escorts[0].WarshipStat;
        var growth = new ReadOnlyList<(StatAttributeType, float)>([(StatAttributeType.Durability, 10), (StatAttributeType.MovementSpeed, 0.25f)]);
        // No growth must change nothing. With it, level 3 gives 300 + 3 x 10 = 330 durability and
        // 400 x (1 + 3 x 0.25) = 700 speed.
        SubBattleship.ApplyBaseAttributeModifiers(stat, null, level: 3);
        SubBattleship.ApplyBaseAttributeModifiers(stat, growth, level: 3);
        Assert.Equal((330, 700), (stat.Durability.Current, stat.MovementSpeed.Current));
    }

    /// <summary>
    /// The row with weapons is given to the escort whose template has no turret bases.
    /// </summary>
    [Fact]
    public void Weapons_need_a_hull_with_bases() =>
        Assert.Throws<ArgumentException>("warshipData", () => _escorts[1].Init(WarshipTable.Instance.GetWarshipData("0")!, 1));

    [Template(Armed)]
    private static SceneObject ArmedEscort()
    {
        // The three mounts serve both as bases of the turrets and as children of the escort, so
        // turrets move with the hull.
        SceneObject[] bases = [new("Base"), new("Base"), new("Base")];
        return Escort([new TurretManagement { _bases = [.. bases.Select(mount => mount.Transform)] }], bases);
    }

    [Template(Unarmed)]
    private static SceneObject UnarmedEscort() => Escort([], []);

    private static SceneObject Escort(Component[] more, SceneObject[] bases)
    {
        // The object and its physics data share this one transform.
        var root = new Transform();
        return new("Escort", BattleLayers.Friend)
        {
            Transform = root,
            Components =
            [
                new VulcanWarship { _MaxDitanceFromFlagShip = 800, _myPhysicsData = new() { _centerTransform = root } },
                new Body(), new Circle(30), new Health(), new Stat(), new Target(), .. more,
            ],
            Children = [new("Tracker", BattleLayers.FriendTracker) { Components = [new Circle(4000), new TargetTracker()] }, .. bases],
        };
    }

    private Vector2 FromFlagship(VulcanWarship escort) => escort.WarshipRigidbody.Position - _battle.ShipPosition;

    private void Kill(Actor actor)
    {
        // The damage is far above the 300 of the strongest escort. The short play after it lets
        // the death take effect before the test goes on.
        actor.Require<Health>().ApplyDamage(1e6f);
        _battle.Play(0.1f);
    }
}
