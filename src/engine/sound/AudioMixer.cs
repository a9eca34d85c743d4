using System;
using System.Linq;

namespace Engine;

/// <summary>Sounds whose volume is set together.</summary>
public sealed class AudioGroup(string volumeName)
{
    /// <summary>What the mixer calls its volume.</summary>
    public string VolumeName { get; } = volumeName;

    /// <summary>0 leaves it as it is, -80 switches it off.</summary>
    public float Decibels { get; set; }

    internal float Gain => Decibels <= AudioMixer.Off ? 0 : MathF.Pow(10, Decibels / 20);
}

/// <summary>The groups that sources play into, with their volumes by name.</summary>
public sealed class AudioMixer
{
    /// <summary>The volume in decibels at which nothing is heard any more.</summary>
    public const float Off = -80;

    private readonly AudioGroup[] _groups;

    private AudioMixer() => _groups = [Music, Effects];

    public static AudioMixer Main { get; } = new();

    public AudioGroup Music { get; } = new("MusicVolume");

    public AudioGroup Effects { get; } = new("SfxVolume");

    /// <summary>A group's volume in decibels.</summary>
    public float this[string volumeName]
    {
        get => Find(volumeName).Decibels;
        set => Find(volumeName).Decibels = value;
    }

    internal void Reset()
    {
        foreach (var group in _groups)
            group.Decibels = 0;
    }

    private AudioGroup Find(string volumeName) => _groups.FirstOrDefault(group => group.VolumeName == volumeName)
        ?? throw new ArgumentException($"The mixer has no '{volumeName}', only {string.Join(" and ", _groups.Select(group => group.VolumeName))}.");
}
