using System;
using System.Numerics;

namespace Halvern.Battle;

using Engine;
using Tarn;

public enum EffectState
{
    Stopped,
    Playing,

    /// <summary>It was asked to stop and is running out.</summary>
    WaitingStop,
}

/// <summary>What an effect takes over from the transform that it follows.</summary>
public enum EffectBindingType
{
    Pos,
    PosRot,
}

/// <summary>The root of an effect's template: its state, what it follows, and its sound. The kinds say how it is seen.</summary>
public class Effect : Component, IPoolObject
{
    public readonly IMessageRouter<Stopped> OnStopped = new MessageRouter<Stopped>();

    private readonly Action _playSound;
    private TimerHandle _soundDelayTimer;

    public Effect() => _playSound = PlaySound;

    public EffectData Data { get; private set; } = null!;

    public EffectState State { get; private set; }

    public bool IsPlaying => State != EffectState.Stopped;

    /// <summary>What it follows until it has stopped.</summary>
    public Transform? Binder { get; set; }

    public EffectBindingType BindingType { get; set; }

    public void Init(EffectData data)
    {
        ArgumentNullException.ThrowIfNull(data);
        Data = data;
    }

    /// <summary>Starts it, unless it is playing; one that is running out starts again.</summary>
    public void Play()
    {
        if (State == EffectState.Playing)
            return;

        State = EffectState.Playing;
        Bind();
        OnPlay();
        if (Data.SoundDelay > 0)
            TimerManager.Instance.SetTimer(ref _soundDelayTimer, _playSound, Data.SoundDelay);
        else
            PlaySound();
    }

    public void PlaySound()
    {
        if (Data.SoundId != "")
            SoundManager.Instance.Play(Data.SoundId, SoundPosition);
    }

    /// <summary>Lets it run out.</summary>
    public void Stop()
    {
        if (State != EffectState.Playing)
            return;

        State = EffectState.WaitingStop;
        OnStopRequested();
    }

    public void StopImmediate()
    {
        if (State == EffectState.Stopped)
            return;

        State = EffectState.Stopped;
        TimerManager.Instance.ClearTimer(_soundDelayTimer);
        OnStop();
        OnStopped.Route(new(this));
    }

    public virtual void OnSpawn()
    {
    }

    public virtual void OnDespawn() => StopImmediate();

    /// <summary>Where its sound comes from.</summary>
    protected virtual Vector2 SoundPosition => Transform.Position.ToXY();

    protected virtual void OnPlay()
    {
    }

    /// <returns>Whether it has finished.</returns>
    protected virtual bool OnUpdate() => true;

    protected virtual void OnStopRequested()
    {
    }

    protected virtual void OnStop()
    {
    }

    protected sealed override void OnLateFrame(float seconds)
    {
        if (State == EffectState.Stopped)
            return;

        Bind();
        if (OnUpdate())
            StopImmediate();
    }

    protected sealed override void OnDestroyed()
    {
        if (TimerManager.HasInstance)
            TimerManager.Instance.ClearAllTimersFromTarget(this);
    }

    private void Bind()
    {
        if (Binder is not { } binder)
            return;

        Transform.Position = binder.Position with { Z = Depths.Explosions };
        if (BindingType == EffectBindingType.PosRot)
            Transform.Rotation = binder.Rotation;
    }

    public readonly record struct Stopped(Effect Sender) : IMessage;
}
