using System;
using System.IO;

namespace Engine;

/// <summary>A recorded sound, loaded by its path. Its samples come in beside the game, and only where they can be heard.</summary>
public sealed class AudioClip : IDisposable
{
    private Func<SoundFile>? _read;
    private volatile bool _isLoading;

    internal AudioClip(string name, float seconds, Func<SoundFile>? read = null)
    {
        (Name, Seconds, _read) = (name, seconds, read);
        Load();
    }

    /// <summary>The name of its file, without folder and ending.</summary>
    public string Name { get; }

    public float Seconds { get; }

    public bool IsLoading => _isLoading;

    public bool IsDisposed { get; private set; }

    /// <summary>None until they are loaded.</summary>
    internal SoundFile? Samples { get; private set; }

    /// <summary>Lets go of the samples until it is played again, for long clips that nobody plays.</summary>
    public void Unload() => Samples = null;

    /// <summary>Whoever plays it falls silent.</summary>
    public void Dispose()
    {
        IsDisposed = true;
        Sounds.Stop(this);
        Samples = null;
    }

    public override string ToString() => Name;

    internal static AudioClip Read(string path, string file) => new(
        Path.GetFileName(path),
        SoundFile.ReadSeconds(file),
        Sounds.CanBeHeard ? () => SoundFile.Read(file) : null);

    /// <summary>Brings the samples in, unless they are there already.</summary>
    internal void Load()
    {
        if (_read is null || _isLoading || IsDisposed || Samples is not null)
            return;
        _isLoading = true;
        Workers.Run(_read, Take);
    }

    private void Take(Work<SoundFile> load)
    {
        if (load.Error is { } error)
        {
            Log.Error($"'{Name}' stays silent: {error.Message}");
            _read = null;
        }
        else if (!IsDisposed)
            Samples = load.Result;
        _isLoading = false;
    }
}
