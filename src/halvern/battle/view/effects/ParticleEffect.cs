/*
 * Runs its particle systems through the first one found, on one of two clocks. On game time the
 * engine moves them, and the effect ends once all have stopped. On real time OnPlay pauses the
 * first system and OnUpdate advances it by hand.
 */
using System.Linq;

namespace Halvern.Battle.Effects;

using Engine;

/// <summary>Plays the first particle system of its object, and with it those below.</summary>
public sealed class ParticleEffect : Effect
{
    /// <summary>Runs on the player's time, also while the game is paused.</summary>
    internal bool _ignoreTimeScale;

    private ParticleSystem[] _particleSystems = [];
    private float _duration;
    private float _elapsedTime;
    private int _playedFrameCount;

    public bool IsAlive
    {
        get
        {
            // Before the longest delay plus duration has passed, a count of 0 may only mean that
            // nothing has been emitted yet. With a delay of 0.5 and a duration of 1, it counts as
            // alive up to 1.5 seconds.
            if (_ignoreTimeScale && _elapsedTime <= _duration)
                return true;
            foreach (var system in _particleSystems)
            {
                if (_ignoreTimeScale ? system.Count > 0 : !system.IsStopped)
                    return true;
            }
            return false;
        }
    }

    private ParticleSystem First => _particleSystems[0];

    protected override void OnCreated()
    {
        _particleSystems = [.. SceneObject.FindAll<ParticleSystem>()];
        _duration = _particleSystems.Max(system => system.StartDelay + system.Duration);
    }

    protected override void OnPlay()
    {
        First.Play();
        if (!_ignoreTimeScale)
            return;

        _elapsedTime = 0;
        _playedFrameCount = Clock.Frame;
        First.Pause();
    }

    protected override bool OnUpdate()
    {
        // Skips the frame in which it was played, whose time had begun before it.
        if (_ignoreTimeScale && Clock.Frame > _playedFrameCount)
        {
            _elapsedTime += Clock.RealFrameSeconds;
            First.Advance(Clock.RealFrameSeconds);
        }
        return !IsAlive;
    }

    protected override void OnStopRequested() => First.Stop();

    protected override void OnStop() => First.StopAndClear();
}
