/*
 * Plays the boss FlenarretLarge through a simulated battle and checks its course, its guns by
 * phase, its shield, its flare and its answer to a stun. The constructor starts the battle,
 * deploys the boss 1500 away and lets its shots collect, with the number of their gun base, in one
 * list that tests and helpers share. Tests that need a later phase hurt the boss past a threshold
 * and wait for the change to end. Hold then pins it beside the ship, so that side and distance
 * decide which guns can fire.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors.Enemies;
using Xunit;
using State = Halvern.Battle.Actors.Enemies.FlenarretLarge.State;

namespace Tests;

public sealed class TyrantTests : BossTest
{
    private readonly FlenarretLarge _boss;
    private readonly SkillSystem _skills;
    private readonly List<(int Base, ProjectileLauncher.Bursted Shot)> _shots;

    public TyrantTests()
    {
        Start(Tyrant);
        _boss = Deploy<FlenarretLarge>(Tyrant, 1500);
        _skills = _boss.Require<SkillSystem>();
        _shots = Watch(_boss);
    }

    [Fact]
    public void It_comes_in_on_a_tangent_and_circles_the_ship_side_on()
    {
        Battle.PlayUntil(() => DistanceOf(_boss) < 440, limit: 20);

        // Around a ship that lies still it would never quite reach its circle.
        Put(_boss, 0.95f * (PlaceOf(_boss) - Battle.ShipPosition));
        // Twenty samples, a second apart. Side on means about 90 degrees between the nose and the
        // bearing to the ship, and the absolute value accepts circling either way round.
        for (var second = 0; second < 20; second++)
        {
            Battle.Play(1);
            Assert.Equal(State.Attack, _boss.CurrentState);
            Assert.InRange(MathF.Abs(Maths.DeltaAngle(_boss.Transform.Heading, Maths.Heading(Battle.ShipPosition - PlaceOf(_boss)))), 50, 115);
        }
    }

    [Fact]
    public void Each_phase_has_its_guns_and_the_next_life_begins_with_the_first_ones()
    {
        // One row for each of the five phases, with the ship 420 to the right. The third swaps
        // bases 2 and 3 for 7, and the fourth adds 9.
        int[][] gunsToTheRight = [[0, 1, 2, 3, 4, 5], [0, 1, 2, 3, 4, 5], [0, 1, 4, 5, 7], [0, 1, 4, 5, 7, 9], [0, 1, 4, 5, 7, 9]];
        foreach (var guns in gunsToTheRight)
        {
            Assert.Equal(guns, GunsThatFire(shipAt: new(420, 0)));
            // Four blows of 0.201 pass the four thresholds; in the fifth phase none is left to
            // pass, so nothing is taken off.
            Hurt(_boss, _boss.CurrentPhase < 5 ? 0.201f : 0);
            AwaitChange(_boss);
        }
        // Still the fifth phase, but the ship is on the left: 6 and 8 take over from 7 and 9.
        Assert.Equal([0, 1, 4, 5, 6, 8], GunsThatFire(shipAt: new(-420, 0)));

        // The pool hands the same object back, so anything the fifth phase left switched on would
        // show up as extra guns here.
        Battle.Stage.DespawnImmediate(_boss);
        Assert.Same(_boss, Deploy<FlenarretLarge>(Tyrant, 1500));
        var again = Watch(_boss);
        Hold(shipAt: new(420, 0), seconds: 6);
        Assert.Equal(gunsToTheRight[0], again.Select(shot => shot.Base).Distinct().Order());
    }

    [Fact]
    public void From_the_second_phase_on_it_holds_its_torpedoes_while_the_ship_is_near()
    {
        Hurt(_boss, 0.21f);
        AwaitChange(_boss);
        Hold(shipAt: new(200, 0), seconds: 11);
        // At 420 the second phase also fires bases 2 and 3, so those two are the ones held back at
        // 200.
        Assert.Equal([0, 1, 4, 5], GunsThatFire(shipAt: new(200, 0)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void After_a_change_it_has_more_shield_and_comes_back_from_far_away(bool teleports)
    {
        _boss._teleportWhenPhaseChangeFinish = teleports;
        Hold(shipAt: new(420, 0), seconds: 0.1f);
        // The shield is emptied first, so the 0.4 found below (0.1 / 0.25) has to come from the
        // phase change.
        _skills.ApplyDamageToEnergyShield(1e6f, 1);
        Hurt(_boss, 0.21f);
        Assert.True(_boss._shieldEffect.Active);
        AwaitChange(_boss);

        Assert.False(_boss._shieldEffect.Active);
        Assert.Equal(0.1f / 0.25f, _skills.NormalizedShieldPoint, tolerance: 0.001f);
        Assert.Equal(teleports ? 1500 : 450, DistanceOf(_boss), tolerance: 40);
        Battle.PlayUntil(() => DistanceOf(_boss) < 440, limit: 20);
    }

    [Fact]
    public void It_flares_at_a_ship_within_reach_once_in_twenty_seconds()
    {
        var flares = 0;
        _skills.OnSkillStoped.AddListener(stop => flares += stop.SkillUniqueId == SkillIds.PlasmaFlare ? 1 : 0);
        // The expected counts are running totals: none at 440, one during 20 seconds at 400, and
        // the second within the next two seconds.
        foreach (var (distance, seconds, expected) in new[] { (440, 3, 0), (400, 20, 1), (400, 2, 2) })
        {
            Hold(new(distance, 0), seconds);
            Assert.Equal(expected, flares);
        }
    }

    [Fact]
    public void At_fighting_range_a_battleship_fits_through_a_broadside()
    {
        // Two changes lead to the third phase, the first in which base 7 fires.
        foreach (var share in (float[])[0.7f, 0.5f])
        {
            HurtTo(_boss, share);
            AwaitChange(_boss);
        }
        Hold(shipAt: new(420, 0), seconds: 0.6f);
        var volley = _shots.Where(each => each.Base == 7).Select(each => each.Shot).Take(6);
        // The gap must leave 5 on either side of the widest ship.
        Assert.InRange(NarrowestGap(volley, PlaceOf(_boss), range: 430), WidestShip + 2 * 5, 200);
    }

    [Fact]
    public void A_stun_silences_guns_and_boosters_and_its_end_frees_all_but_the_locked()
    {
        Hold(shipAt: new(420, 0), seconds: 1);
        Stun(_boss);
        // Shots from the first half second of the stun are not counted.
        Battle.Play(0.5f);
        _shots.Clear();
        Battle.Play(2.3f);
        Assert.Empty(_shots);
        Assert.DoesNotContain(_boss._boosters, booster => booster.IsPlaying);

        // The six guns of the first phase return, while those of later phases stay locked.
        Assert.Equal([0, 1, 2, 3, 4, 5], GunsThatFire(shipAt: new(420, 0)));
        Assert.All(_boss._boosters, booster => Assert.True(booster.IsPlaying));
    }

    [Fact]
    public void A_fifth_threshold_is_an_error()
    {
        // One blow of 0.11 already lies below all five thresholds, yet each blow brings on one
        // change. Exactly one error may be logged, so the first four changes have to pass without
        // any.
        _boss._phaseChageDurabilityRate = [0.9f, 0.9f, 0.9f, 0.9f, 0.9f];
        _boss.Require<Halvern.Battle.Looks.PhaseLook>().Enabled = false;
        for (var change = 0; change < 5; change++)
        {
            Hurt(_boss, 0.11f);
            Battle.Play(5.2f);
        }
        Assert.Contains("초과된 페이즈 넘버입니다.", Assert.Single(TakeErrors()).ToString());
    }

    /// <summary>Keeps it nose up beside the ship.</summary>
    private void Hold(Vector2 shipAt, float seconds)
    {
        // The boss steers itself, so place, heading and speed are set again before each frame.
        // With the nose up, a positive x in shipAt is its right-hand side.
        for (var time = 0f; time < seconds; time += Battle.FrameSeconds)
        {
            Put(_boss, -shipAt);
            (_boss.GetPhysicsBody.Heading, _boss.GetPhysicsBody.Velocity) = (0, default);
            Battle.Play();
        }
    }

    /// <summary>
    /// Two seconds pass before the list is cleared, so shots from an earlier place or phase don't
    /// count; the next 11 give slow guns time to fire.
    /// </summary>
    private IEnumerable<int> GunsThatFire(Vector2 shipAt)
    {
        Hold(shipAt, seconds: 2);
        _shots.Clear();
        Hold(shipAt, seconds: 11);
        return _shots.Select(shot => shot.Base).Distinct().Order();
    }
}
