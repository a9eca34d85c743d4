using System.Linq;
using System.Numerics;

namespace Engine;

/// <summary>What makes sound heard.</summary>
public interface ISoundOutput
{
    /// <summary>Draws all sound from the mixer from now on.</summary>
    /// <returns>False when the machine has nothing to hear it with.</returns>
    bool Open(VoiceMixer mixer);
}

public sealed class Silence : ISoundOutput
{
    public bool Open(VoiceMixer mixer) => false;
}

/// <summary>Gives voices to sources and keeps their volume up to date.</summary>
internal static class Sounds
{
    private static VoiceMixer _mixer = new();
    private static Camera? _camera;
    private static int _cameraFrame;

    static Sounds() => Resources.AddKind(SoundFile.Ending, AudioClip.Read);

    public static bool CanBeHeard { get; private set; }

    /// <summary>How many clips sound at this moment.</summary>
    public static int VoicesTaken => _mixer.Voices.Count(voice => voice.IsTaken);

    /// <summary>Where the player listens; none without a main camera.</summary>
    private static Vector2? Ear
    {
        get
        {
            if (_cameraFrame != Clock.Frame)
                (_camera, _cameraFrame) = (Camera.Main, Clock.Frame);
            return _camera.Exists() ? _camera.Transform.Position.AsVector2() : null;
        }
    }

    public static void Reset(ISoundOutput output)
    {
        (_mixer, _camera, _cameraFrame) = (new(), null, -1);
        AudioMixer.Main.Reset();
        CanBeHeard = output.Open(_mixer);
    }

    public static void Play(AudioSource source, AudioClip clip, bool loops, bool isOwnClip)
    {
        if (!CanBeHeard)
            return;
        clip.Load();
        foreach (var voice in _mixer.Voices)
        {
            if (voice.IsTaken)
                continue;
            voice.Take(source, clip, loops, isOwnClip, GainOf(source));
            return;
        }
    }

    /// <summary>Ends what a source plays: its own clip, and if wanted what it plays once over it.</summary>
    public static void Stop(AudioSource source, bool alsoOthers)
    {
        foreach (var voice in _mixer.Voices)
        {
            if (voice.Source == source && (voice.IsOwnClip || alsoOthers) && voice.IsTaken)
                voice.End();
        }
    }

    public static void Stop(AudioClip clip)
    {
        foreach (var voice in _mixer.Voices)
        {
            if (voice.Clip == clip && voice.IsTaken)
                voice.End();
        }
    }

    public static void Hold(AudioSource source, bool isHeld)
    {
        foreach (var voice in _mixer.Voices)
        {
            if (voice.Source == source && voice.IsOwnClip && voice.IsTaken)
                voice.IsHeld = isHeld;
        }
    }

    /// <summary>Follows volumes, places and the camera, and lets go of what is over: it would keep its whole scene in memory.</summary>
    public static void Run()
    {
        foreach (var voice in _mixer.Voices)
        {
            if (voice.IsTaken)
                voice.Gain = GainOf(voice.Source!);
            else
                voice.Forget();
        }
        if (_cameraFrame != Clock.Frame)
            _camera = null;
    }

    private static float GainOf(AudioSource source) => source.GainAt(source.IsInWorld ? Ear : null);
}
