using System;
using System.Numerics;

namespace Halvern;

using Engine;

/// <summary>Plays one sound in the battle, at a place or along with something that moves.</summary>
public sealed class SoundSource : Component, IPoolObject
{
    private AudioSource _audioSource = null!;

    public bool IsPlaying => !IsPaused && _audioSource.IsPlaying;

    public bool IsPaused { get; private set; }

    /// <summary>Seconds from the beginning of the clip.</summary>
    public float Time => _audioSource.Time;

    public Vector2 Position
    {
        get => Transform.Position.AsVector2();
        set => Transform.Position = new(value, 0);
    }

    public AudioGroup MixerGroup
    {
        get => _audioSource.Group;
        set => _audioSource.Group = value;
    }

    /// <summary>What it follows; when that is gone, it stays where it is.</summary>
    public Transform? Binder { get; set; }

    public void Play(AudioClip clip, bool loop)
    {
        ArgumentNullException.ThrowIfNull(clip);
        (_audioSource.Clip, _audioSource.Loop) = (clip, loop);
        _audioSource.Play();
    }

    public void Pause()
    {
        if (!IsPlaying)
            return;
        _audioSource.Pause();
        IsPaused = true;
    }

    public void Resume()
    {
        if (!IsPaused)
            return;
        _audioSource.Resume();
        IsPaused = false;
    }

    public void Stop()
    {
        _audioSource.Stop();
        IsPaused = false;
    }

    public void OnSpawn() => IsPaused = false;

    public void OnDespawn()
    {
        _audioSource.Clip = null;
        Binder = null;
    }

    protected override void OnCreated() => _audioSource = Require<AudioSource>();

    protected override void OnLateFrame(float seconds)
    {
        if (Binder is { } binder && binder.SceneObject.Exists())
            Position = binder.Position.AsVector2();
    }
}
