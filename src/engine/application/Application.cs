using System;
using System.Globalization;
using System.Linq;

namespace Engine;

/// <summary>How long the screen stays on when nobody touches it: a number of seconds or one of the two names.</summary>
public static class SleepTimeout
{
    public const int Never = -1;
    public const int SystemSetting = -2;
}

/// <summary>The running program: focus, quitting, folders and what the system tells.</summary>
public static class Application
{
    private static Platform _platform = new();
    private static int _targetFrameRate;

    /// <summary>Gained with the first frame shown; the loop runs on without it.</summary>
    public static bool HasFocus { get; private set; }

    public static bool IsQuitting { get; private set; }

    public static int TargetFrameRate
    {
        get => _targetFrameRate;
        set => _platform.Window.TargetFrameRate = _targetFrameRate = value;
    }

    /// <summary>
    /// What the game would like. It is only kept: a desktop's screen stays on as long as somebody plays, and its other
    /// habits are the player's own affair.
    /// </summary>
    public static int ScreenSleepTimeout { get; set; } = SleepTimeout.SystemSetting;

    public static string SystemLanguage => _platform.Window.SystemLanguage;

    public static string PlatformName => _platform.Window.PlatformName;

    /// <summary>The player's own culture, for numbers shown to the player; everything else is invariant.</summary>
    public static CultureInfo PlayerCulture { get; set; } = CultureInfo.CurrentCulture;

    /// <summary>Where saves and settings lie.</summary>
    public static string DataFolder => _platform.DataFolder;

    public static string Version { get; } = typeof(Application).Assembly.GetName().Version?.ToString(3) ?? "0";

#if DEBUG
    public static bool IsDebugBuild => true;
#else
    public static bool IsDebugBuild => false;
#endif

    public static void OpenLink(string address) => _platform.Window.OpenLink(address);

    /// <summary>Ends the program after this frame.</summary>
    public static void Quit() => _platform.Window.Quit();

    internal static void Reset(Platform platform)
    {
        _platform = platform;
        _targetFrameRate = 60;
        HasFocus = false;
        IsQuitting = false;
        ScreenSleepTimeout = SleepTimeout.SystemSetting;
        Settings.Reset(platform.Settings);
    }

    internal static void Hear(InputFrame input)
    {
        if (input.HasFocus == HasFocus)
            return;
        HasFocus = input.HasFocus;
        TellAll(Component.Hooks.Focus);
    }

    internal static void AnnounceQuit()
    {
        IsQuitting = true;
        TellAll(Component.Hooks.ApplicationQuitting);
    }

    private static void TellAll(Action<Component> hook)
    {
        foreach (var component in Scenes.All.SelectMany(scene => scene.Roots).SelectMany(root => root.FindAll<Component>()).ToArray())
        {
            // Whoever was told earlier may have destroyed it.
            if (component._isCreated && component.Exists())
                Guard.Run(component, hook);
        }
    }
}
