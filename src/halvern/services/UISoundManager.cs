using System.Collections.Generic;
using System.Linq;

namespace Halvern;

using Engine;
using Tarn;
using Tarn.Logging;

/// <summary>Plays the interface's sounds by the names of their clips.</summary>
public sealed class UISoundManager : ComponentSingleton<UISoundManager>
{
    private ILogger _logger = null!;
    private AudioSource _audioSource = null!;
    private Dictionary<string, AudioClip> _clips = [];

    public override bool IsGlobal => true;

    /// <summary>Plays a clip once, over those that sound already.</summary>
    public void Play(string name)
    {
        if (Find(name) is { } clip)
            _audioSource.PlayOnce(clip);
    }

    /// <summary>Plays a clip again and again on the game's clock, first after its own length, until the scene ends.</summary>
    public TimerHandle PlayLoop(string name)
    {
        var handle = TimerHandle.Null;
        if (Find(name) is { } clip)
            TimerManager.Instance.SetRepeatTimer(ref handle, () => _audioSource.PlayOnce(clip), clip.Seconds);
        return handle;
    }

    public void StopLoopSound(TimerHandle handle)
    {
        if (TimerManager.HasInstance)
            TimerManager.Instance.ClearTimer(handle);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _logger = LogManager.Instance.GetLogger(GetType());
        _audioSource = Require<AudioSource>();
        _clips = Resources.LoadAll<AudioClip>("UISounds").ToDictionary(clip => clip.Name);
    }

    [ApplicationLoad]
    private static void Create() => GameTemplates.Make(nameof(UISoundManager));

    private AudioClip? Find(string name)
    {
        if (_clips.TryGetValue(name, out var clip))
            return clip;
        _logger.Warn($"{name}에 대한 사운드가 UISounds 폴더에 없습니다.");
        return null;
    }
}
