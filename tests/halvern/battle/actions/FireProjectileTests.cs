/*
 * Drives a FireProjectile action by hand against a launcher with two muzzles and checks the order
 * and timing of its messages. Start builds the launcher, hooks listeners that write to the shared
 * story, holds the trigger and hands the launcher to the action. Run then calls the action's
 * Update in fixed steps, while Tick moves the engine for the test of timed jams. Muzzle a heads 0
 * and muzzle b heads 30, which the spread test relies on.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern.Battle.ActorActions;
using Halvern.Battle.ActorComponents;
using Halvern.Templates;
using Xunit;
using Attribute = Halvern.Attribute;

namespace Tests;

/// <summary>The firing cycle, in steps of a quarter second: its story names each message with the step in which it came.</summary>
public sealed class FireProjectileTests : EngineTest
{
    private const float Step = 0.25f;

    private readonly FireProjectile _action = new();
    private readonly Attribute _attackSpeed = new();
    private readonly List<string> _story = [];
    private readonly SceneObject[] _muzzles = [Muzzles.At(new(-5, 10, 0)), Muzzles.At(new(5, 10, 0), heading: 30)];
    private int _step;

    private string Story => string.Join(' ', _story);

    /// <summary>
    /// In the story P is preparing, F firing, a and b a shot from either muzzle, R reloading and D
    /// reloaded. Row one: 0.5 s of preparing is 2 steps, two bursts stand 2 steps apart, a last
    /// interval runs to R6, and 1 s of reload ends at D10. In turn, two bursts make four single
    /// shots. An attack speed of 1 halves the waits, so F comes at 1. With an interval of 0.375 s
    /// shots fall due at steps 2, 3.5, 5 and 6.5, and come at 2, 4, 5 and 7.
    /// </summary>
    [Theory]
    [InlineData(false, 0.5f, 0, 13, "P0 F2 a2 b2 a4 b4 R6 D10 P10 F12 a12 b12")]
    [InlineData(true, 0.5f, 0, 17, "P0 F2 a2 b4 a6 b8 R10 D14 P14 F16 a16")]
    [InlineData(false, 0, 0, 3, "P0 F2 a2 b2 a2 b2 R2")]
    [InlineData(false, 0.5f, 1, 6, "P0 F1 a1 b1 a2 b2 R3 D5 P5")]
    // What is left over from one wait shortens the next.
    [InlineData(true, 0.375f, 0, 9, "P0 F2 a2 b4 a5 b7 R8")]
    public void A_held_trigger_prepares_fires_and_reloads_over_and_over(bool inTurn, float interval, float attackSpeed, int steps, string story)
    {
        // Interval and attack speed change after Start but before the first Update, and still
        // govern the first preparation, as F1 in the fourth row shows.
        var launcher = Start(inTurn);
        (launcher.BurstInterval, _attackSpeed.Base) = (interval, attackSpeed);
        Run(steps);
        Assert.Equal(story, Story);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_released_or_jammed_trigger_cuts_the_burst_short_and_rests_after_the_reload(bool isJammed)
    {
        var launcher = Start(inTurn: true);
        Run(3);
        Assert.Equal(ProjectileLauncherState.Fire, launcher.CurrentState);
        if (isJammed)
            launcher.DisableFire(0);
        else
            launcher.IsTriggered = false;

        // The wait after a2 still runs out at step 4, but leads to the reload instead of b4. After
        // D8 no new P follows, because the trigger is no longer held.
        Run(3);
        Assert.Equal(ProjectileLauncherState.Reload, launcher.CurrentState);
        Run(20);
        Assert.Equal("P0 F2 a2 R4 D8", Story);
        Assert.Equal(ProjectileLauncherState.Idle, launcher.CurrentState);
    }

    [Fact]
    public void A_listener_may_end_the_action_in_the_middle_of_a_shot()
    {
        // Both muzzles fire in step 2, so a missing b2 shows that the stop takes hold between two
        // shots of one burst.
        Start().OnBursted.AddListener(_ => _action.Stop());
        Run(3);
        Assert.Equal("P0 F2 a2", Story);
        Assert.False(_action.IsRunning);
    }

    [Fact]
    public void A_timed_jam_ends_by_itself_unless_the_launcher_is_locked()
    {
        var launcher = Start();
        // The later jam replaces the longer one: the trigger comes back between 58 and 62 ticks,
        // about one second, and not after five.
        launcher.DisableFire(5);
        launcher.DisableFire(1);
        Tick(58);
        Assert.False(launcher.IsTriggered);
        Tick(4);
        Assert.True(launcher.IsTriggered);
        Assert.Equal("P0", Story);

        // While locked, neither the end of the jam nor a call to EnableFire gives the trigger
        // back.
        launcher.IsLock = true;
        launcher.DisableFire(1);
        Tick(70);
        launcher.EnableFire();
        Assert.False(launcher.IsTriggered);
    }

    [Fact]
    public void Shots_stray_by_half_the_spread_to_each_side_of_their_muzzle()
    {
        var launcher = Start();
        Assert.Equal(new Vector3(0, 10, 0), launcher.SightPosition);
        Assert.Equal(30, new ProjectileLauncher.Bursted(launcher, 0, 1).Rotation, 3);

        launcher.Spread = 10;
        // A spread of 10 round the muzzle's 30 gives headings from 25 to 35. With an even spread,
        // 200 draws all miss the lowest tenth with a chance of 0.9 to the power of 200, so the
        // check is not left to luck.
        var headings = Enumerable.Range(0, 200).Select(_ => new ProjectileLauncher.Bursted(launcher, 0, 1).Rotation).ToArray();
        Assert.InRange(headings.Min(), 24.99f, 26);
        Assert.InRange(headings.Max(), 34, 35.01f);
        Assert.Throws<ArgumentOutOfRangeException>(() => launcher.Spread = -1);
        Assert.Throws<ArgumentOutOfRangeException>(() => launcher.BurstCount = 0);
    }

    private ProjectileLauncher Start(bool inTurn = false)
    {
        var launcher = inTurn ? Muzzles.InTurn(_muzzles) : Muzzles.Together(_muzzles);
        new SceneObject("Gun") { Components = [launcher], Children = _muzzles }.AddToScene();
        (launcher.PrepareTime, launcher.BurstCount, launcher.BurstInterval, launcher.ReloadTime) = (0.5f, 2, 0.5f, 1);
        // The listeners and the trigger are set before the action starts, or the P of step 0 would
        // be lost.
        launcher.OnPreparing.AddListener(_ => Tell('P'));
        launcher.OnFiring.AddListener(_ => Tell('F'));
        launcher.OnBursted.AddListener(shot => Tell(shot.Muzzle == _muzzles[0].Transform ? 'a' : 'b'));
        launcher.OnReloading.AddListener(_ => Tell('R'));
        launcher.OnReloaded.AddListener(_ => Tell('D'));
        launcher.IsTriggered = true;
        _action.Start();
        _action.Set(launcher, _attackSpeed);
        return launcher;
    }

    private void Tell(char what) => _story.Add($"{what}{_step}");

    private void Run(int steps)
    {
        // The step is counted up after Update, so messages carry the number of the step that
        // raised them, and a later Run carries on from there.
        for (var end = _step + steps; _step < end; _step++)
            _action.Update(Step);
    }
}
