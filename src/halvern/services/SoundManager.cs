using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;

namespace Halvern;

using Engine;
using Tarn;
using Tarn.ExtensionMethods;
using Tarn.Logging;

/// <summary>
/// Plays the battle's sounds by their id in the sound table: single ones at a place, which end by themselves, and
/// those that follow something until they are stopped.
/// </summary>
public sealed class SoundManager : ComponentSingleton<SoundManager>
{
    internal Template _soundSource = GameTemplates.Require(nameof(SoundSource));
    internal AudioGroup _managedGroup = AudioMixer.Main.Effects;
    internal AudioGroup _unmanagedGroup = AudioMixer.Main.Effects;

    private readonly Dictionary<AudioClip, List<SoundSource>> _managedSounds = [];
    private readonly Dictionary<SoundHandle, SoundSource> _unmanagedSounds = [];
    private Dictionary<string, (SoundData Data, AudioClip Clip)> _clips = [];
    private ILogger _logger = null!;
    private float _minDistance;
    private bool _isInitialized;
    private bool _isPaused;

    public override bool IsGlobal => false;

    private IEnumerable<SoundSource> AllSources => _managedSounds.Values.SelectMany(sources => sources).Concat(_unmanagedSounds.Values);

    /// <summary>Loads all clips of the sound table; nothing can be played before.</summary>
    public Promise<NoValue> Init()
    {
        if (_isInitialized)
            throw new InvalidOperationException("초기화된 상태에서 다시 호출할 수 없습니다.");
        return Promise.CreateFromFrameTask(this, LoadClips());
    }

    /// <summary>Plays a sound once. It is left out where the same one has only just begun.</summary>
    public void Play(string id, Vector2 position)
    {
        if (Find(id) is not var (data, clip))
            return;
        if (!_managedSounds.TryGetValue(clip, out var sources))
            _managedSounds.Add(clip, sources = []);
        foreach (var other in sources)
        {
            // The first hits after a pause come while all sounds are still held.
            if ((other.IsPlaying || other.IsPaused) && other.Time < data.PreemptiveTime && Vector2.Distance(other.Position, position) <= _minDistance)
                return;
        }

        var source = Spawn(_managedGroup);
        source.Position = position;
        Start(source, clip, loop: false);
        sources.Add(source);
    }

    /// <summary>Plays a sound that follows something; it keeps its source until it is stopped, also when it has ended.</summary>
    public SoundHandle Play(string id, bool loop, Transform binder)
    {
        ArgumentNullException.ThrowIfNull(binder);
        var handle = SoundHandle.Null;
        if (Find(id) is not var (_, clip))
            return handle;

        var source = Spawn(_unmanagedGroup);
        source.Binder = binder;
        Start(source, clip, loop);
        SoundHandle.Assign(ref handle);
        _unmanagedSounds.Add(handle, source);
        return handle;
    }

    public void Stop(SoundHandle handle)
    {
        if (!_unmanagedSounds.Remove(handle, out var source))
            return;
        source.Stop();
        PoolManager.Instance.Despawn(source);
    }

    public void Pause()
    {
        _isPaused = true;
        foreach (var source in AllSources)
            source.Pause();
    }

    public void Resume()
    {
        _isPaused = false;
        foreach (var source in AllSources)
            source.Resume();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _logger = LogManager.Instance.GetLogger(GetType());
        _minDistance = _soundSource.Sample.Require<AudioSource>().MinDistance;
    }

    protected override void OnLateFrame(float seconds)
    {
        foreach (var sources in _managedSounds.Values)
        {
            for (var i = sources.Count - 1; i >= 0; i--)
            {
                if (sources[i].IsPlaying || sources[i].IsPaused)
                    continue;
                PoolManager.Instance.Despawn(sources[i]);
                sources.RemoveAtSwap(i);
            }
        }
    }

    private IEnumerator LoadClips()
    {
        PoolManager.Instance.CreatePool(_soundSource);
        // All load beside each other; in their order it shows which one is missing.
        var loads = SoundTable.Instance.Select(data => (Data: data, Request: Resources.LoadLater<AudioClip>(data.ResourcePath))).ToArray();
        var clips = new Dictionary<string, (SoundData, AudioClip)>();
        foreach (var (data, request) in loads)
        {
            yield return request;
            if (request.Asset is not { } clip)
                throw GameResources.Missing(data.ResourcePath);
            clips.Add(data.UniqueId, (data, clip));
        }
        _clips = clips;
        _isInitialized = true;
    }

    private (SoundData Data, AudioClip Clip)? Find(string id)
    {
        if (string.IsNullOrEmpty(id))
            return null;
        if (_clips.TryGetValue(id, out var found))
            return found;
        _logger.Error($"{id}는 Sound 테이블에 존재하는 아이디가 아닙니다.");
        return null;
    }

    private SoundSource Spawn(AudioGroup group)
    {
        var source = PoolManager.Instance.Spawn<SoundSource>(_soundSource);
        source.MixerGroup = group;
        return source;
    }

    private void Start(SoundSource source, AudioClip clip, bool loop)
    {
        source.Play(clip, loop);
        if (_isPaused)
            source.Pause();
    }
}
