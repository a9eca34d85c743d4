/*
 * Follows a power stone through its life: thrown out, waiting, then collected, or blinking and
 * bursting when left alone. The constructor starts a battle with an anchored ship, and Drop places
 * a stone at a given distance to its right. Tests then let time pass with Play or PlayUntil, whose
 * result is the time that the wait took. Several tests depend on the stage's pool handing the same
 * stone out again, so state left over from an earlier life shows up in the next one.
 */
using System;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle.Actors;
using Xunit;
using State = Halvern.Battle.Actors.PowerStone.State;

namespace Tests;

public sealed class PowerStoneTests : BattleTest
{
    private const float OutOfReach = 700;

    private readonly Battle _battle;

    public PowerStoneTests()
    {
        _battle = Battle.Start(new());
        _battle.Anchor();
    }

    [Fact]
    public void A_stone_scatters_first_and_is_then_collected_only_within_the_sensors_range()
    {
        var range = _battle.Ship.EnhanceManagement.PowerStoneSensorRange;
        // The three are dropped in this order, and the list is later expected as thrown, far: the
        // last entry has taken the place of the collected first one. Comparing the list in another
        // order would fail.
        var (near, far, thrown) = (Drop(range - 1), Drop(range + 1), Drop(OutOfReach, force: 50));
        _battle.Play(0.4f);
        Assert.Equal((State.Dropping, 0), (near.CurrentState, _battle.Stones));

        _battle.Play(1);
        Assert.Equal(20, _battle.Stones);
        Assert.Equal([thrown, far], _battle.Stage.DeployedPowerstones);
        Assert.InRange(Vector2.Distance(thrown.PhysicsData.Position, _battle.ShipPosition + new Vector2(OutOfReach, 0)), 50, 130);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(0)]
    public void It_is_thrown_equally_far_in_a_fast_frame_and_in_one_that_pauses(float timeScale)
    {
        // The scale holds for a step of play and for Init, and returns to 1 before the flight. A
        // throw that depended on the length of its first frame would miss 83 at scale 0 or 2.
        TimeHelper.Instance.SetTimeScale(timeScale);
        _battle.Play();
        var stone = Drop(OutOfReach, force: 50);
        TimeHelper.Instance.SetTimeScale(1);
        _battle.Play(1.5f);
        Assert.Equal(83, Vector2.Distance(stone.PhysicsData.Position, _battle.ShipPosition + new Vector2(OutOfReach, 0)), 1f);
    }

    [Fact]
    public void Left_alone_it_blinks_and_bursts_unless_it_is_endless()
    {
        var (stone, endless) = (Drop(OutOfReach), Drop(OutOfReach, isInfinity: true));
        // Waiting lasts about 13.5 seconds and blinking about 2.25 more, so a stone is gone after
        // roughly 16.
        Assert.Equal(13.5f, _battle.PlayUntil(() => stone.CurrentState == State.Decay), 0.15f);
        _battle.PlayUntil(() => stone._Model.Material.Color.A < 0.5f, limit: 0.2f);
        Assert.Equal(2.25f, _battle.PlayUntil(() => !stone.SceneObject.Active), 0.2f);

        _battle.Play(6);
        Assert.Equal((State.WaitFollowing, 1, 0), (endless.CurrentState, endless._glow.Count, _battle.Stones));
    }

    [Fact]
    public void One_that_was_rescued_while_blinking_begins_its_next_life_like_its_first()
    {
        var stone = Drop(OutOfReach);
        var pose = stone._Model.Transform.LocalRotation;
        _battle.PlayUntil(() => stone.CurrentState == State.Decay);
        // Moves the ship 500 closer, which leaves the stone 200 away and within the sensor's
        // range.
        _battle.Ship.Transform.Position += new Vector3(OutOfReach - 200, 0, 0);
        _battle.PlayUntil(() => _battle.Stones == 20, limit: 1);

        Assert.Same(stone, Drop(OutOfReach, isInfinity: true));
        Assert.Equal(pose, stone._Model.Transform.LocalRotation);
        var place = stone.Transform.Position;
        // Longer than the blinking lasts, so a blink or movement left over from the first life
        // would change colour, place or state by now.
        _battle.Play(2.5f);
        Assert.Equal((place, Color.White, State.WaitFollowing), (stone.Transform.Position, stone._Model.Material.Color, stone.CurrentState));

        _battle.Stage.DespawnImmediate(stone);
        // The result is not kept because the pool is expected to return the same stone. Its
        // endless flag must be gone, or it would not decay within 14 seconds.
        Drop(OutOfReach);
        _battle.PlayUntil(() => stone.CurrentState == State.Decay, limit: 14);
    }

    [Fact]
    public void Without_a_battleship_stones_stop_and_stay()
    {
        var flying = Drop(OutOfReach, force: 80);
        _battle.Play(0.1f);
        _battle.Hull.ApplyDamage(_battle.Hull.MaxHitPoint);
        _battle.Play(0.1f);
        var (place, late) = (flying.Transform.Position, Drop(0));

        // Exceeds the 16 seconds or so that a stone lives beside a living ship, so a timer still
        // running would have ended both.
        _battle.Play(17);
        Assert.Equal((State.Idle, State.Idle, place), (flying.CurrentState, late.CurrentState, flying.Transform.Position));
    }

    [Fact]
    public void Collecting_makes_no_garbage_once_the_pools_are_warm()
    {
        Collect();
        Collect();
        // The baseline plays as long as Collect does but drops nothing, so whatever a frame
        // allocates anyway is not blamed on the stones.
        var idle = Garbage(() => _battle.Play(1.5f));
        // A list that grows or code that is compiled anew may still fall into a round, but not into each.
        Assert.InRange(Enumerable.Range(0, 3).Min(_ => Garbage(Collect)), 0, idle);

        void Collect()
        {
            Drop(200);
            _battle.Play(1.5f);
        }

        static long Garbage(Action play)
        {
            // This counter adds up the thread's allocations and does not fall when garbage is
            // collected, so the difference is exactly what play has allocated.
            var before = GC.GetAllocatedBytesForCurrentThread();
            play();
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }

    private PowerStone Drop(float distance, float force = 0, bool isInfinity = false)
    {
        var stone = _battle.Stage.SpawnPowerstone("PowerStones/PowerStone_3", new(_battle.ShipPosition + new Vector2(distance, 0), 0), Quaternion.Identity);
        stone.Init(20, force, isInfinity);
        return stone;
    }
}
