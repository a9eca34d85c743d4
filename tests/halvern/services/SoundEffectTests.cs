using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Tarn;
using Xunit;

namespace Tests;

public sealed class SoundEffectTests : TableTest
{
    private readonly SoundManager _sounds;

    public SoundEffectTests()
    {
        _sounds = Spawn(new SoundManager());
        Load(SoundTable.Instance, "UniqueID|Resource|PreemptiveTime", "Hit|Hit|0.1", "Hum|Hum|0");
        TestClips.Write(Folder, "Sounds/Hit", 0.5f);
        TestClips.Write(Folder, "Sounds/Hum", 0.5f);
    }

    private static IEnumerable<SoundSource> Playing => Scenes.Current.Roots.Select(root => root.Find<SoundSource>()!).Where(source => source is { SceneObject.Active: true });

    [Fact]
    public void Only_a_sound_that_has_just_begun_nearby_is_left_out()
    {
        Init();
        _sounds.Play("Hit", Vector2.Zero);
        _sounds.Play("Hit", new(400, 0));
        Assert.Single(Playing);
        _sounds.Play("Hit", new(401, 0));
        Assert.Equal(2, Playing.Count());
        Tick(7);
        _sounds.Play("Hit", Vector2.Zero);
        _sounds.Play("Hum", Vector2.Zero);
        _sounds.Play("Hum", Vector2.Zero);
        Assert.Equal(5, Playing.Count());

        Tick(32);
        Assert.Empty(Playing);
    }

    [Fact]
    public void A_bound_sound_follows_until_it_is_stopped()
    {
        Init();
        var ship = new SceneObject("Ship") { At = new(5, 6, 7) }.AddToScene();
        var handle = _sounds.Play("Hum", loop: true, ship.Transform);
        Tick(100);
        Assert.Equal(new Vector2(5, 6), Assert.Single(Playing).Position);

        ship.Transform.Position = new(8, 9, 0);
        Tick();
        ship.Destroy();
        Tick();
        Assert.Equal(new Vector2(8, 9), Assert.Single(Playing).Position);

        _sounds.Stop(handle);
        _sounds.Stop(handle);
        Assert.Empty(Playing);
        Assert.Empty(Entries);
    }

    [Fact]
    public void A_pause_holds_all_sounds_and_those_that_come_during_it()
    {
        Init();
        _sounds.Play("Hum", Vector2.Zero);
        _sounds.Pause();
        _sounds.Play("Hit", Vector2.Zero);
        _sounds.Play("Hit", Vector2.Zero);
        Tick(60);
        Assert.All(Playing, source => Assert.True(source.IsPaused));
        Assert.Equal(2, Playing.Count());

        _sounds.Resume();
        Assert.All(Playing, source => Assert.True(source.IsPlaying));
        Tick(32);
        Assert.Empty(Playing);
    }

    [Fact]
    public void Unknown_sounds_are_logged_and_missing_files_fail_the_start()
    {
        Init();
        _sounds.Play("", Vector2.Zero);
        Assert.False(_sounds.Play("Nothing", loop: false, _sounds.Transform).IsValid);
        Assert.Equal("Nothing는 Sound 테이블에 존재하는 아이디가 아닙니다.", Assert.Single(Entries).Text);
        Assert.Empty(Playing);

        Load(SoundTable.Instance, "UniqueID|Resource|PreemptiveTime", "Gone|Gone|0");
        _sounds.SceneObject.Destroy();
        var start = Spawn(new SoundManager()).Init();
        Tick(3);
        Assert.Equal("Sounds/Gone 파일을 찾을 수 없습니다.", Assert.IsType<FileNotFoundException>(start.Error).Message);
    }

    private void Init()
    {
        var start = _sounds.Init();
        Tick(5);
        Assert.Equal(PromiseState.Fulfilled, start.State);
    }
}

/// <summary>The sounds that the game ships with.</summary>
public sealed class ShippedSoundTests : EngineTest
{
    [Fact]
    public void All_of_them_load_before_a_battle()
    {
        Assert.True(SoundTable.Instance.Load(""));
        var start = Spawn(new SoundManager()).Init();
        Tick(SoundTable.Instance.Count() + 2);
        Assert.Null(start.Error);
        Assert.True(start.HasValue);
    }
}
