/*
 * Tests audio sources in two settings: without an output, where IsPlaying and Time follow the
 * player's clock, and with the test class itself as the output, where the samples are compared. In
 * the second, Open hands over the mixer and Listen draws 20 pairs from it, so sound moves on only
 * when a test asks for it, while Tick runs the frames of the game. Source writes a real file and
 * loads it, which takes a Tick to finish. Changes of volume also need a Tick before they can be
 * heard.
 */
using System;
using System.IO;
using System.Linq;
using Engine;
using Xunit;

namespace Tests;

/// <summary>Sources without a sound card: they run by the player's clock.</summary>
public sealed class SilentSoundTests : EngineTest
{
    private readonly AudioSource _source = Spawn(new AudioSource { Clip = new("Bell", 1) });

    [Fact]
    public void A_clip_plays_for_its_length_whatever_game_time_does()
    {
        // Game time stands still, yet 30 frames bring the clip of one second to 0.5. The next 31
        // go one frame beyond its end, so rounding cannot decide the result.
        Clock.Scale = 0;
        _source.Play();
        Assert.True(_source.IsPlaying);
        Tick(30);
        Assert.Equal(0.5f, _source.Time, 3);
        Tick(31);
        Assert.False(_source.IsPlaying);
        Assert.Equal(0, _source.Time);
    }

    [Fact]
    public void A_pause_keeps_the_place_and_a_loop_begins_again()
    {
        _source.Loop = true;
        _source.Play();
        // 75 frames are 1.25 seconds: one whole pass and a quarter of the next. The 60 frames
        // under the pause must add nothing to that.
        Tick(75);
        _source.Pause();
        Assert.False(_source.IsPlaying);
        Tick(60);
        Assert.Equal(0.25f, _source.Time, 3);
        _source.Resume();
        Tick(15);
        Assert.True(_source.IsPlaying);
        Assert.Equal(0.5f, _source.Time, 3);
    }

    [Fact]
    public void A_creation_hook_may_start_the_source_beside_it()
    {
        var source = new AudioSource { Clip = new("Bell", 1) };
        // Siren stands before the source in the list, so its hook may call Play before the source
        // has had its own turn.
        new SceneObject("Siren") { Components = [new Siren(), source] }.AddToScene();
        Assert.True(source.IsPlaying);
    }

    [Fact]
    public void Whatever_takes_the_clip_or_the_source_away_ends_the_sound()
    {
        // Each round undoes the one before: the object is switched on again at the start, and a
        // new clip is set at the end because two of the actions release it or take it away.
        foreach (var end in new Action[]
        {
            _source.Stop,
            () => _source.SceneObject.Active = false,
            () => Resources.Release(_source.Clip!),
            () => _source.Clip = null,
        })
        {
            _source.SceneObject.Active = true;
            _source.Play();
            Assert.True(_source.IsPlaying);
            end();
            Assert.False(_source.IsPlaying);
            _source.Clip = new("Bell", 1);
        }
    }
}

internal sealed class Siren : Component
{
    protected override void OnCreated() => Require<AudioSource>().Play();
}

/// <summary>What reaches the sound card.</summary>
public sealed class MixedSoundTests : EngineTest, ISoundOutput
{
    /// <summary>
    /// At 1000 samples a second, one piece of 20 pairs is 20 milliseconds, and a clip of 30 samples
    /// ends in the middle of the second piece.
    /// </summary>
    private const int Rate = 1000;

    private readonly float[] _heard = new float[2 * 20];
    private VoiceMixer? _mixer;

    protected override Platform Platform => new() { Sound = this, ContentFolder = Folder };

    /// <summary>
    /// Keeps the mixer for Listen and answers true in the same expression.
    /// </summary>
    bool ISoundOutput.Open(VoiceMixer mixer) => (_mixer = mixer) is not null;

    [Fact]
    public void A_loop_joins_its_ends_and_a_single_clip_stops()
    {
        var ramp = Source("Ramp", [.. Enumerable.Range(0, 30).Select(i => (short)(i * 100))]);
        ramp.Loop = true;
        ramp.Play();
        Assert.Equal(0, Listen()[0]);
        // The second piece holds samples 20 to 29 and then 0 to 9, with no gap where the loop
        // closes.
        Assert.Equal(Enumerable.Range(20, 20).Select(i => i % 30 * 100), Listen());
        ramp.Stop();
        Listen();

        ramp.Loop = false;
        ramp.Play();
        Listen();
        // Index 9 of the second piece is sample 29, the last one with 2900; index 10 is already
        // silence.
        Assert.Equal([2900, 0], Listen()[9..11]);
        Assert.All(Listen(), sample => Assert.Equal(0, sample));
    }

    [Fact]
    public void A_clip_of_another_rate_keeps_its_pitch()
    {
        Source("Slow", [.. Enumerable.Range(0, 30).Select(i => (short)(i * 100))], Rate / 2).Play();

        // At half the rate each sample of the clip lasts for two of the output, with the value
        // between them filled in: the ramp climbs by 50 a step instead of 100. Played without
        // conversion it would sound an octave higher.
        Assert.Equal(Enumerable.Range(4, 10).Select(i => i * 50), Listen()[4..14]);
    }

    [Fact]
    public void Volumes_groups_and_distance_multiply()
    {
        new SceneObject("Camera") { Tag = Camera.MainTag, Components = [new Camera()] }.AddToScene();
        var hum = Source("Hum", [.. Enumerable.Repeat((short)8000, 30)]);
        (hum.Loop, hum.IsInWorld, hum.MinDistance) = (true, true, 100);
        hum.Play();
        Assert.Equal(8000, ListenLater());

        // Beyond MinDistance the volume is MinDistance / distance, here 100 / 200. The depth of
        // -300 must not count, or the distance would be about 361.
        hum.Transform.Position = new(200, 0, -300);
        Assert.Equal(4000, ListenLater());
        hum.Volume = 0.5f;
        Assert.Equal(2000, ListenLater());
        // The source belongs to the effects group, so silencing the music changes nothing.
        AudioMixer.Main["MusicVolume"] = AudioMixer.Off;
        Assert.Equal(2000, ListenLater());
        AudioMixer.Main["SfxVolume"] = AudioMixer.Off;
        Assert.Equal(0, ListenLater());
        Assert.Throws<ArgumentException>(() => AudioMixer.Main["Volume"]);
    }

    [Fact]
    public void Clips_played_once_overlap_and_never_leave_the_range()
    {
        var bang = Source("Bang", [.. Enumerable.Repeat((short)20000, 30)]);
        bang.PlayOnce(bang.Clip!);
        Assert.Equal(20000, Listen()[5]);
        for (var i = 0; i < 200; i++)
            bang.PlayOnce(bang.Clip!);

        // Two of these clips already add up to 40000, so the sum must be held at 32767, the
        // largest 16-bit sample. The lower bound shows that the crowd does not silence what is
        // playing.
        Assert.All(Listen(), sample => Assert.InRange(sample, 20000, 32767));
        Assert.False(bang.IsPlaying);
    }

    [Fact]
    public void A_clip_that_is_paused_at_once_is_heard_whole_after_it()
    {
        var click = Source("Click", [5000, 4000, 3000, 2000, 1000, 0]);
        click.Play();
        click.Pause();
        Assert.All(Listen(), sample => Assert.Equal(0, sample));
        click.Resume();
        Assert.Equal([5000, 4000, 3000], Listen()[..3]);
    }

    [Fact]
    public void A_scene_whose_sounds_are_over_leaves_the_memory()
    {
        var scene = Left();
        Tick(3);
        GC.Collect();
        Assert.DoesNotContain(scene, part => part.IsAlive);

        // A function of its own, so that no local variable of the test still holds the camera or
        // the source when the collector runs. Only weak references come out.
        WeakReference[] Left()
        {
            var camera = Spawn(new Camera());
            camera.SceneObject.Tag = Camera.MainTag;
            var click = Source("Click", [5000, 4000, 3000]);
            click.IsInWorld = true;
            click.Play();
            // The clip has three samples, so this one piece plays it to its end.
            Listen();
            camera.SceneObject.Destroy();
            click.SceneObject.Destroy();
            return [new(camera), new(click)];
        }
    }

    [Fact]
    public void Mixing_allocates_nothing()
    {
        var hum = Source("Hum", new short[30]);
        hum.Loop = true;
        hum.Play();
        // The first call may compile code or set up buffers, so it stays outside the measurement.
        _mixer!.Mix(_heard, Rate);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            _mixer.Mix(_heard, Rate);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void An_unloaded_clip_comes_in_again_when_it_is_played()
    {
        var click = Source("Click", [5000, 4000, 3000]);
        click.Clip!.Unload();
        // Play starts the loading again. The piece before the Tick is silent, and the clip must
        // then begin at its first sample rather than skip the time spent waiting.
        click.Play();
        Assert.Equal(0, Listen()[0]);
        Tick();
        Assert.Equal([5000, 4000, 3000], Listen()[..3]);
    }

    [Fact]
    public void A_damaged_clip_is_silent_and_says_so_once()
    {
        var file = Write("Torn", new short[30]);
        // Cutting off the last four bytes leaves a file with less sound than was written to it.
        using (var stream = File.OpenWrite(file))
            stream.SetLength(stream.Length - 4);
        var source = Spawn(new AudioSource { Clip = Resources.Load<AudioClip>("Torn") });
        for (var i = 0; i < 2; i++)
        {
            source.Play();
            Tick();
            Assert.All(Listen(), sample => Assert.Equal(0, sample));
        }
        Assert.Contains("Torn", Assert.Single(Entries).Text);
    }

    [Fact]
    public void A_file_that_is_no_sound_is_told_from_a_missing_one()
    {
        File.WriteAllText(Path.Combine(Folder, "Noise" + SoundFile.Ending), "noise");
        var (noise, missing) = (Resources.LoadLater<AudioClip>("Noise"), Resources.LoadLater<AudioClip>("Missing"));
        Tick();
        // A missing file gives null, while one that cannot be read as sound throws when its asset
        // is asked for.
        Assert.Null(missing.Asset);
        Assert.Contains("Noise.sound", Assert.Throws<InvalidOperationException>(() => noise.Asset).Message);
    }

    /// <summary>
    /// The file has to exist before Load. The clip is still loading right after that call and ready
    /// one Tick later, so the tests can play it at once.
    /// </summary>
    private AudioSource Source(string name, short[] samples, int rate = Rate)
    {
        Write(name, samples, rate);
        var source = Spawn(new AudioSource { Clip = Resources.Load<AudioClip>(name) });
        Assert.True(source.Clip!.IsLoading);
        Tick();
        Assert.False(source.Clip.IsLoading);
        return source;
    }

    private string Write(string name, short[] samples, int rate = Rate)
    {
        var path = Path.Combine(Folder, name + SoundFile.Ending);
        // Closed when the method returns, so callers can open the file again.
        using var stream = File.Create(path);
        new SoundFile(rate, 1, samples).Write(stream);
        return path;
    }

    /// <summary>The left side of the next 20 pairs, as a sound file writes them.</summary>
    private int[] Listen()
    {
        // Left and right take turns in the buffer, so the left side is at the even places.
        // Multiplying by 32768 turns the mixer's fractions back into 16-bit values.
        _mixer!.Mix(_heard, Rate);
        return [.. Enumerable.Range(0, 20).Select(i => (int)MathF.Round(_heard[i * 2] * 32768))];
    }

    /// <summary>The last sample after a frame of the game: volumes change within a piece of sound.</summary>
    private int ListenLater()
    {
        // The Tick passes the new volume on, the first piece moves towards it, and the end of the
        // second has reached it.
        Tick();
        Listen();
        return Listen()[^1];
    }
}
