/*
 * Drives particle systems and a trail through known spans of time and counts what is alive or
 * drawn. Tick moves the whole engine by frames of a sixtieth of a second, while Advance moves one
 * system by hand, in seconds. A system plays while it may still emit, and it is stopped once it no
 * longer plays and its last particle is gone.
 */
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Xunit;

namespace Tests.Drawing;

public sealed class ParticleTests : EngineTest
{
    [Fact]
    public void A_burst_lives_its_time_and_then_the_system_is_stopped()
    {
        var spark = Spawn(new ParticleSystem { StartDelay = 0.5f, Duration = 0.1f, Loops = false, Bursts = [(0, 8)], StartLifetime = 1 });
        // After 29 frames the delay of 0.5 s is not quite over. Emission ends at 0.6 s, so after
        // 39 frames the system no longer plays, yet it is not stopped until its particles die at
        // about 1.5 s.
        Tick(29);
        Assert.Equal((0, true, false), (spark.Count, spark.IsPlaying, spark.IsStopped));
        Tick(10);
        Assert.Equal((8, false, false), (spark.Count, spark.IsPlaying, spark.IsStopped));
        Tick(60);
        Assert.Equal((0, true), (spark.Count, spark.IsStopped));
    }

    [Fact]
    public void Commands_reach_the_systems_below()
    {
        var flame = new ParticleSystem { Rate = 60, StartLifetime = 0.5f };
        var smoke = new ParticleSystem { Rate = 30, StartLifetime = 1, PlaysAtOnce = false };
        new SceneObject("engine") { Components = [flame], Children = [new("smoke") { Components = [smoke] }] }.AddToScene();
        flame.Play();
        Tick(60);
        // The steady count is rate times lifetime: 60 * 0.5 and 30 * 1 are both 30.
        Assert.InRange(flame.Count, 28, 31);
        Assert.InRange(smoke.Count, 28, 31);

        flame.Stop();
        // In 0.75 s the flame's particles of 0.5 s die out, while some of the smoke's live on for
        // 1 s.
        Tick(45);
        Assert.Equal((true, false), (flame.IsStopped, smoke.IsStopped));
        flame.StopAndClear();
        Assert.True(smoke.IsStopped);
    }

    [Fact]
    public void Systems_that_are_off_are_not_played()
    {
        ParticleSystem[] systems = [new(), new(), new() { Enabled = false }];
        new SceneObject("effect") { Components = [systems[0], systems[2]], Children = [new("off") { Active = false, Components = [systems[1]] }] }.AddToScene();
        systems[0].Play();
        Assert.Equal([false, true, true], systems.Select(system => system.IsStopped));
    }

    [Fact]
    public void Inward_particles_fall_faster_and_faster_and_arrive_as_they_die()
    {
        var spark = Spawn(new ParticleSystem { Sprite = Sprite.Of(Texture.White), RunsInward = true, Radius = 100, Bursts = [(0, 1)], Loops = false });
        // This step only gives birth to the particle; its age counts from the next one.
        spark.Advance(0.01f);
        // The way fallen grows with the square of the age: 100 * (1 - 0.25 * 0.25) = 93.75, then
        // 75 and 43.75.
        foreach (var distance in new[] { 93.75f, 75, 43.75f })
        {
            spark.Advance(0.25f);
            var list = new DrawList();
            list.BeginView(new(Matrix4x4.Identity));
            spark.Draw(list);
            // Vertices 0 and 2 are opposite corners, so half their sum is the quad's centre.
            Assert.Equal(distance, (list.Vertices[0].Position + list.Vertices[2].Position).Length() / 2, 0.01f);
        }
    }

    [Fact]
    public void Flames_and_sparks_leave_the_dice_of_the_rules_alone()
    {
        Chance.Seed = 5;
        Spawn(new Flame());
        Spawn(new ParticleSystem { Rate = 100 });
        Tick(5);
        // A single number drawn from Chance by an effect would shift the sequence and break this
        // equality.
        Assert.Equal(new Dice(5).Value, Chance.Value);
    }

    [Fact]
    public void A_paused_system_moves_by_hand_only()
    {
        var glow = Spawn(new ParticleSystem { Rate = 100, StartLifetime = 10, Loops = false, Duration = 0.5f });
        glow.Pause();
        Tick(30);
        Assert.Equal(0, glow.Count);
        glow.Advance(0.25f);
        Tick(30);
        Assert.Equal(25, glow.Count);
        // Emission ends after 0.5 s, so 100 * 0.5 = 50 is the total, and a lifetime of 10 s keeps
        // them all alive.
        glow.Advance(5);
        Assert.Equal(50, glow.Count);
    }

    [Fact]
    public void Effects_from_a_pool_play_again()
    {
        var burst = Spawn(new ParticleSystem { PlaysAtOnce = false, Loops = false, Duration = 0.1f, Bursts = [(0, 5)], StartLifetime = 0.5f, StaysBehind = true });
        for (var life = 0; life < 2; life++)
        {
            burst.Play();
            burst.Pause();
            burst.Advance(0.2f);
            Assert.Equal(5, burst.Count);
            burst.Advance(0.5f);
            Assert.True(burst.IsStopped);
        }

        var flame = Spawn(new ParticleSystem { Rate = 60, StaysBehind = true });
        Tick(30);
        flame.SceneObject.Active = false;
        flame.SceneObject.Active = true;
        Assert.Equal((0, true), (flame.Count, flame.IsPlaying));
    }

    [Fact]
    public void A_trail_is_as_long_as_its_points_live()
    {
        var trail = Spawn(new Trail { Lifetime = 0.5f, Spacing = 1 });
        var list = new DrawList();
        // Each step of 10 exceeds the spacing, so a frame lays one point of two vertices, and 0.5
        // s holds about 30 points.
        for (var i = 0; i < 60; i++)
        {
            trail.Transform.Position = new(i * 10, 0, 0);
            Tick();
        }
        list.BeginView(new(Matrix4x4.Identity));
        trail.Draw(list);
        Assert.InRange(list.Vertices.Length, 2 * 29, 2 * 31);

        trail.Clear();
        list.Clear();
        trail.Draw(list);
        Assert.Equal(0, list.Vertices.Length);
    }
}
