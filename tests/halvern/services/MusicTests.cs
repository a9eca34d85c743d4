using System;
using System.Linq;
using Engine;
using Halvern;
using Xunit;

namespace Tests;

public sealed class MusicTests : EngineTest
{
    private readonly AudioClip _first = new("First", 60);
    private readonly AudioClip _second = new("Second", 60);
    private readonly AudioClip _third = new("Third", 60);

    private static MusicManager Music => MusicManager.Instance;

    [Fact]
    public void The_first_track_starts_loud_and_the_next_ones_fade_over()
    {
        Music.Play(_first);
        Assert.Equal(1, VolumeOf(_first));

        TimeHelper.Instance.Pause();
        Music.Play(_second);
        Assert.Equal(0, VolumeOf(_second));
        Tick(9);
        Assert.Equal(0.5f, VolumeOf(_first), 0.01f);
        Assert.Equal(0.5f, VolumeOf(_second), 0.01f);

        // Both sources are busy, so a third one joins; the second track goes down from where it is.
        Music.Play(_third);
        Tick(10);
        Assert.Equal([_third], Sources.Where(source => source.IsPlaying).Select(source => source.Clip));
        Assert.Equal(3, Sources.Length);
        Tick(10);
        Assert.Equal(1, VolumeOf(_third));
    }

    [Fact]
    public void A_track_that_comes_while_another_one_ends_starts_loud()
    {
        Music.Play(_first);
        Music.Stop(1);
        Tick(30);
        Music.Play(_second);
        Assert.Equal(1, VolumeOf(_second));
        Assert.Equal(0.5f, VolumeOf(_first), 0.01f);
        Music.Play(_third, fadeTime: 0);
        Assert.Equal([_third], Sources.Where(source => source.IsPlaying).Select(source => source.Clip));
    }

    [Fact]
    public void Sources_are_used_again_after_a_track_ends_or_is_stopped_in_a_pause()
    {
        Music.Play(new("Short", 0.1f), loop: false);
        Tick(8);
        Music.Play(_first);
        Music.Pause();
        Music.Resume();
        Music.Pause();
        Assert.DoesNotContain(Sources, source => source.IsPlaying);
        Music.Stop();
        Tick();
        Music.Play(_second);
        Music.Play(_third);
        Assert.Equal(2, Sources.Length);
        Assert.Throws<ArgumentNullException>("clip", () => Music.Play(null!));
    }

    private static AudioSource[] Sources => [.. Music.SceneObject.Components.OfType<AudioSource>()];

    private static float VolumeOf(AudioClip clip) => Sources.Single(source => source.Clip == clip).Volume;
}
