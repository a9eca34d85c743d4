using System.Numerics;

namespace Engine;

/// <summary>
/// Plays a clip, and any number of others once over it. How far it has come follows the player's clock, whatever
/// the sound card does, so a game without one runs the same. It falls silent when it is switched off.
/// </summary>
public sealed class AudioSource : Component
{
    private AudioClip? _clip;
    private float _volume = 1;
    private State _state;
    private double _start;
    private float _heldAt;

    private enum State
    {
        Stopped,
        Playing,
        Paused,
    }

    /// <summary>What <see cref="Play"/> plays; another one ends the present one.</summary>
    public AudioClip? Clip
    {
        get => _clip;
        set
        {
            if (_clip == value)
                return;
            Stop();
            _clip = value;
        }
    }

    public bool Loop { get; set; }

    /// <summary>From 0 to 1.</summary>
    public float Volume
    {
        get => _volume;
        set => _volume = Maths.Clamp01(value);
    }

    public AudioGroup Group { get; set; } = AudioMixer.Main.Effects;

    /// <summary>Whether it sounds from its place, fainter the farther it is from the main camera.</summary>
    public bool IsInWorld { get; set; }

    /// <summary>Within this distance from the main camera it has its full volume; twice as far, half of it.</summary>
    public float MinDistance { get; set; } = 1;

    /// <summary>A paused source isn't playing, nor is one whose clip has ended.</summary>
    public bool IsPlaying => _state == State.Playing && Clip is { IsDisposed: false } clip && (Loop || Elapsed < clip.Seconds);

    /// <summary>How far the clip has come, in seconds.</summary>
    public float Time => _state == State.Paused ? _heldAt : IsPlaying ? (float)(Elapsed % Clip!.Seconds) : 0;

    /// <summary>Also while its object is just coming to life: a neighbour's creation hook may start it.</summary>
    private bool CanPlay => Enabled && SceneObject is { ActiveInScene: true };

    private double Elapsed => Clock.ExactRealNow - _start;

    /// <summary>Plays the clip from its beginning.</summary>
    public void Play()
    {
        Stop();
        if (Clip is not { IsDisposed: false, Seconds: > 0 } || !CanPlay)
            return;
        _start = Clock.ExactRealNow;
        _state = State.Playing;
        Sounds.Play(this, Clip, Loop, isOwnClip: true);
    }

    /// <summary>Plays a clip once, over everything that this source plays already.</summary>
    public void PlayOnce(AudioClip clip)
    {
        if (CanPlay)
            Sounds.Play(this, clip, loops: false, isOwnClip: false);
    }

    public void Stop()
    {
        _state = State.Stopped;
        Sounds.Stop(this, alsoOthers: false);
    }

    public void Pause()
    {
        if (!IsPlaying)
            return;
        _heldAt = Time;
        _state = State.Paused;
        Sounds.Hold(this, true);
    }

    /// <summary>Goes on where it was paused.</summary>
    public void Resume()
    {
        if (_state != State.Paused)
            return;
        _start = Clock.ExactRealNow - _heldAt;
        _state = State.Playing;
        Sounds.Hold(this, false);
    }

    protected override void OnDisabled()
    {
        _state = State.Stopped;
        Sounds.Stop(this, alsoOthers: true);
    }

    /// <summary>How loud it is for an ear at a place in the world.</summary>
    internal float GainAt(Vector2? ear)
    {
        var gain = Volume * Group.Gain;
        if (!IsInWorld || ear is not { } place)
            return gain;
        var distance = Vector2.Distance(Transform.Position.AsVector2(), place);
        return distance <= MinDistance ? gain : gain * MinDistance / distance;
    }
}
