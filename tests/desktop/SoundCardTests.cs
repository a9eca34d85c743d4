using System;
using System.IO;
using System.Runtime.InteropServices;
using System.Threading;
using Desktop.Sound;
using Engine;
using Xunit;

namespace Tests;

public sealed class SoundCardTests : FolderTest
{
    [Fact]
    public void The_game_plays_with_a_card_and_is_silent_without_one()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libasound.so.2", out _), "needs ALSA");
        File.WriteAllText(Path.Combine(Folder, "card"), "pcm.!default { type null }");
        File.WriteAllText(Path.Combine(Folder, "none"), "");
        using (var file = File.Create(Path.Combine(Folder, "Half.sound")))
            new SoundFile(48000, 2, new short[48000]).Write(file);

        // A sound server would be asked before any card.
        SetVariable("PULSE_SERVER", Folder, 1);
        Assert.False(IsHeardOn("none"));
        Assert.True(IsHeardOn("card"));
    }

    /// <summary>Plays half a second and looks whether the card takes it.</summary>
    private bool IsHeardOn(string configuration)
    {
        // The library asks the system, which doesn't see what .NET changes in the environment.
        SetVariable("ALSA_CONFIG_PATH", Path.Combine(Folder, configuration), 1);
        using var card = new SoundCard();
        Log.Output = _ => { };
        Loop.Start(new() { Sound = card, ContentFolder = Folder });
        try
        {
            var source = new AudioSource { Clip = Resources.Load<AudioClip>("Half") };
            new SceneObject("Radio") { Components = [source] }.AddToScene();
            source.Play();

            // The clip is there with the next frame, so no card can be done with it yet.
            var isTaken = Sounds.VoicesTaken > 0;
            Loop.Tick(0.01);
            return isTaken && SpinWait.SpinUntil(() => Sounds.VoicesTaken == 0, TimeSpan.FromMinutes(1));
        }
        finally
        {
            Loop.Stop();
        }
    }

    [DllImport("libc", EntryPoint = "setenv")]
    private static extern int SetVariable(string name, string value, int overwrite);
}
