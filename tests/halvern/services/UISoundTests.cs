using System.Linq;
using Engine;
using Halvern;
using Xunit;

namespace Tests;

public sealed class UISoundTests : EngineTest, ISoundOutput
{
    private VoiceMixer _mixer = null!;

    private static UISoundManager Sounds => UISoundManager.Instance;

    protected override Platform Platform
    {
        get
        {
            TestClips.Write(Folder, "UISounds/Click", 0.5f);
            return new() { Sound = this, ContentFolder = Folder };
        }
    }

    bool ISoundOutput.Open(VoiceMixer mixer) => (_mixer = mixer) is not null;

    [Fact]
    public void A_loop_sounds_on_the_games_clock_until_it_is_stopped()
    {
        var handle = Sounds.PlayLoop("Click");
        Assert.Equal(0, CountVoices());
        Tick(62);
        Assert.Equal(2, CountVoices());

        TimeHelper.Instance.Pause();
        Tick(60);
        Assert.Equal(2, CountVoices());

        TimeHelper.Instance.Resume();
        Sounds.StopLoopSound(handle);
        Tick(60);
        Assert.Equal(2, CountVoices());
    }

    [Fact]
    public void An_unknown_sound_is_logged()
    {
        Sounds.Play("Click");
        Assert.Equal(1, CountVoices());
        Sounds.Play("Clack");
        Assert.False(Sounds.PlayLoop("Clack").IsValid);
        Assert.Equal(1, CountVoices());
        Assert.All(Entries, entry => Assert.Equal("Clack에 대한 사운드가 UISounds 폴더에 없습니다.", entry.Text));
        Assert.Equal(2, Entries.Count);
    }

    // Nobody listens, so no voice ever ends.
    private int CountVoices() => _mixer.Voices.Count(voice => voice.IsTaken);
}
