using System;

namespace Engine;

/// <summary>What the game needs of the machine. Every part has a headless form, so that tests play whole battles.</summary>
public sealed record Platform
{
    public IGraphics Graphics { get; init; } = new HeadlessGraphics();

    public ISoundOutput Sound { get; init; } = new Silence();

    public IWindow Window { get; init; } = new HeadlessWindow();

    public ISettingsStore Settings { get; init; } = new MemorySettings();

    /// <summary>Where the built content lies.</summary>
    public string ContentFolder { get; init; } = System.IO.Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>Where the player's own files lie.</summary>
    public string DataFolder { get; init; } = System.IO.Path.GetTempPath();

    public int Seed { get; init; } = 1;

    public int StartMilliseconds { get; init; }

    /// <summary>Whether work for other threads is done inside the call, so that a run repeats exactly.</summary>
    public bool WorkInline { get; init; } = true;
}

/// <summary>The window and the system around it.</summary>
public interface IWindow
{
    int TargetFrameRate { set; }

    /// <summary>The system's language by its English name, such as "Korean".</summary>
    string SystemLanguage { get; }

    string PlatformName { get; }

    void OpenLink(string address);

    /// <summary>Closes the program after this frame.</summary>
    void Quit();
}

public sealed class HeadlessWindow : IWindow
{
    public int TargetFrameRate { get; set; }

    public string SystemLanguage => "English";

    public string PlatformName => "Headless";

    public bool HasQuit { get; private set; }

    public void OpenLink(string address) { }

    public void Quit() => HasQuit = true;
}
