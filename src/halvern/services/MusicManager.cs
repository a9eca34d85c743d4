/*
 * Plays music through a few reused audio sources, so that one track can fade out while the next
 * fades in. Play stops what sounds, then moves a source from the free list to the active one and
 * starts it. Stopping only changes a source's state; OnLateFrame advances the fades and moves
 * sources that are over back to the free list. A source is in one list at a time, and those in the
 * free list are stopped.
 */
using System;
using System.Collections.Generic;

namespace Halvern;

using Engine;
using Tarn;

/// <summary>Plays the music, one track fading into the next. It goes on during a pause and over scene changes.</summary>
public sealed class MusicManager : ComponentSingleton<MusicManager>
{
    public const float DefaultFadeTime = 0.3f;

    internal AudioGroup _musicGroup = AudioMixer.Main.Music;

    private readonly List<MusicSource> _freeMusicSources = [];
    private readonly List<MusicSource> _activeMusicSources = [];

    public override bool IsGlobal => true;

    public void Play(AudioClip clip) => Play(clip, loop: true, DefaultFadeTime);

    public void Play(AudioClip clip, bool loop) => Play(clip, loop, DefaultFadeTime);

    public void Play(AudioClip clip, float fadeTime) => Play(clip, loop: true, fadeTime);

    /// <summary>Starts a track, at full volume unless it takes over from another one.</summary>
    public void Play(AudioClip clip, bool loop, float fadeTime)
    {
        ArgumentNullException.ThrowIfNull(clip);
        // Asked before Stop, which would make it false. Sources already fading out don't count:
        // the new track starts at full volume over their end, unless a fadeTime of 0 or less cuts
        // them off.
        var takesOver = _activeMusicSources.Exists(source => source.IsPlaying);
        if (takesOver || fadeTime <= 0)
            Stop(fadeTime);

        // Both first sources are busy when a third track comes during a fade, say 0.1 s into one
        // of 0.3 s.
        if (_freeMusicSources.Count == 0)
            AddMusicSource();
        var free = _freeMusicSources[^1];
        _freeMusicSources.Remove(free);
        _activeMusicSources.Add(free);
        free.Play(clip, loop, takesOver ? fadeTime : 0);
    }

    public void Stop() => Stop(DefaultFadeTime);

    public void Stop(float fadeTime) => _activeMusicSources.ForEach(source => source.Stop(fadeTime));

    public void Pause() => _activeMusicSources.ForEach(source => source.Pause());

    public void Resume() => _activeMusicSources.ForEach(source => source.Resume());

    protected override void OnCreated()
    {
        base.OnCreated();
        AddMusicSource();
        AddMusicSource();
    }

    protected override void OnLateFrame(float seconds)
    {
        // Retire takes the source out and the next one slides to the same index, so i moves on
        // only when nothing was removed.
        for (var i = 0; i < _activeMusicSources.Count;)
        {
            var source = _activeMusicSources[i];
            if (source.Update(Clock.RealFrameSeconds))
                Retire(source);
            else
                i++;
        }
    }

    [ApplicationLoad]
    private static void Create() => GameTemplates.Make(nameof(MusicManager));

    private void Retire(MusicSource source)
    {
        // Removed first, so that the search below finds only other users of the clip: a track
        // restarted over itself keeps its clip loaded.
        _activeMusicSources.Remove(source);
        _freeMusicSources.Add(source);
        // A track takes as much memory as all sounds together.
        if (source.Clip is { } clip && !_activeMusicSources.Exists(other => other.Clip == clip))
            clip.Unload();
    }

    private void AddMusicSource() =>
        _freeMusicSources.Add(new((AudioSource)SceneObject.Add(new AudioSource { Group = _musicGroup })));

    /// <summary>One track and its fades, which follow the player's clock.</summary>
    internal sealed class MusicSource(AudioSource source)
    {
        private State _state;
        private bool _isPaused;
        private float _fadeSpeed;

        private enum State
        {
            Stopped,
            Playing,
            FadeIn,
            FadeOut,
        }

        /// <summary>
        /// Stays true during a pause, so Play after Pause still fades the new track in.
        /// </summary>
        public bool IsPlaying => _state is State.Playing or State.FadeIn;

        public AudioClip? Clip => source.Clip;

        public void Play(AudioClip clip, bool loop, float fadeTime)
        {
            if (_state != State.Stopped)
                throw new InvalidOperationException("이미 재생 중인 MusicSource에 Play를 호출할 수 없습니다.");

            (source.Clip, source.Loop) = (clip, loop);
            (source.Volume, _state) = fadeTime > 0 ? (0, State.FadeIn) : (1, State.Playing);
            // Volume per second: 0.3 s gives about 3.3, so a frame of 0.03 s adds 0.1. A fadeTime
            // of 0 gives infinity, which goes unused because the state is then Playing.
            _fadeSpeed = 1 / fadeTime;
            source.Play();
        }

        public void Stop(float fadeTime)
        {
            if (_state == State.Stopped)
                return;
            // A paused source ends at once, because Update doesn't move its fade. A fade-out under
            // way keeps its speed. Fades start from the current volume: from 0.5, one of 0.3 s
            // takes 0.15 s.
            if (_isPaused || fadeTime <= 0)
                End();
            else if (_state != State.FadeOut)
                (_state, _fadeSpeed) = (State.FadeOut, 1 / fadeTime);
        }

        public void Pause()
        {
            if (_isPaused)
                return;
            source.Pause();
            _isPaused = true;
        }

        public void Resume()
        {
            if (!_isPaused)
                return;
            source.Resume();
            _isPaused = false;
        }

        /// <summary>Goes on with its fade; answers whether the track is over.</summary>
        public bool Update(float seconds)
        {
            if (_isPaused)
                return false;

            if (_state == State.FadeIn)
            {
                source.Volume += _fadeSpeed * seconds;
                if (source.Volume >= 1)
                    _state = State.Playing;
            }
            else if (_state == State.FadeOut)
            {
                source.Volume -= _fadeSpeed * seconds;
                if (source.Volume <= 0)
                    End();
            }
            else if (_state == State.Playing && source.Clip is not { IsLoading: true } && !source.IsPlaying)
            {
                // The clip has run out. A clip still loading doesn't sound either, so the
                // condition leaves it out; else the track would be retired before it began.
                _state = State.Stopped;
            }
            return _state == State.Stopped;
        }

        private void End()
        {
            source.Stop();
            (_state, _isPaused) = (State.Stopped, false);
        }
    }
}
