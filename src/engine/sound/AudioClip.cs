using System;

namespace Engine;

/// <summary>A recorded sound, loaded by its path. Its samples come in beside the game, and only where they can be heard.</summary>
public sealed class AudioClip : IDisposable
{
    private volatile bool _isLoading;

    internal AudioClip(string name, float seconds, Func<SoundFile>? read = null)
    {
        (Name, Seconds, _isLoading) = (name, seconds, read is not null);
        if (read is not null)
            Workers.Run(read, Take);
    }

    /// <summary>The name of its file, without folder and ending.</summary>
    public string Name { get; }

    public float Seconds { get; }

    public bool IsLoading => _isLoading;

    public bool IsDisposed { get; private set; }

    /// <summary>None until they are loaded.</summary>
    internal SoundFile? Samples { get; private set; }

    /// <summary>Whoever plays it falls silent.</summary>
    public void Dispose()
    {
        IsDisposed = true;
        Sounds.Stop(this);
        Samples = null;
    }

    public override string ToString() => Name;

    internal static AudioClip Read(string path, string file) => new(
        path[(path.LastIndexOf('/') + 1)..],
        SoundFile.ReadSeconds(file),
        Sounds.CanBeHeard ? () => SoundFile.Read(file) : null);

    private void Take(Work<SoundFile> load)
    {
        if (load.Error is { } error)
            Log.Error($"'{Name}' stays silent: {error.Message}");
        else if (!IsDisposed)
            Samples = load.Result;
        _isLoading = false;
    }
}
