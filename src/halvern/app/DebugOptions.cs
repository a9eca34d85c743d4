/*
 * Offers developer options whose values live in the stored Settings: each getter reads them anew,
 * so they outlast a restart and the object itself holds none. Each setter stores first and then
 * raises PropertyChanged, so a listener that reads the property back gets the new value. The
 * nested attributes carry labels, order, steps and ranges for a console to read.
 */
using System;
using System.ComponentModel;

namespace Halvern;

using Engine;
using Tarn.Logging;

public delegate void DebugOptionsPropertyChanged(object sender, string propertyName);

/// <summary>Switches and cheats for developers, as the debug console lists them.</summary>
public sealed class DebugOptions
{
    private const string SkipIntroKey = "DebugOptions.SkipIntro";
    /// <summary>
    /// The stored key is spelled unlike the property; changing it would lose what was saved.
    /// </summary>
    private const string SkipLevelUpPopUpKey = "DebugOptions.SkiplevelUpPopUp";
    private const string LogLevelKey = "DebugOptions.LogLevel";

    /// <summary>
    /// Keeps callers to Current, so listeners and setters share one event.
    /// </summary>
    private DebugOptions() { }

    public event DebugOptionsPropertyChanged? PropertyChanged;

    public static DebugOptions Current { get; } = new();

    /// <summary>
    /// Means the nested attribute below, which hides the one in System.ComponentModel.
    /// </summary>
    [DisplayName("Skip Intro")]
    public bool SkipIntro
    {
        // A flag is stored as 1 or 0; a missing one counts as off.
        get => Settings.Get(SkipIntroKey, 0) == 1;
        set
        {
            Settings.Set(SkipIntroKey, value ? 1 : 0);
            OnPropertyChanged(nameof(SkipIntro));
        }
    }

    [Category("Lobby")]
    [DisplayName("SkipLevelUpPopUp")]
    public bool SkipLevelUpPopUp
    {
        get => Settings.Get(SkipLevelUpPopUpKey, 0) == 1;
        set
        {
            Settings.Set(SkipLevelUpPopUpKey, value ? 1 : 0);
            OnPropertyChanged(nameof(SkipLevelUpPopUp));
        }
    }

    /// <summary>From which level on messages are written.</summary>
    [DisplayName("Log Level")]
    public LogLevel LogLevel
    {
        get
        {
            var name = Settings.Get(LogLevelKey, Application.IsDebugBuild ? nameof(LogLevel.Info) : nameof(LogLevel.Warn));
            // The position among the names serves as the value, which holds while the levels count
            // up from 0 without gaps. An unknown name gives -1 and so Warn.
            var level = Array.IndexOf(Enum.GetNames<LogLevel>(), name);
            return level < 0 ? LogLevel.Warn : (LogLevel)level;
        }
        set
        {
            Settings.Set(LogLevelKey, value.ToString());
            OnPropertyChanged(nameof(LogLevel));
        }
    }

    [Category("Battle")]
    [DisplayName("Toggle Game Speed")]
    public void ToggleGameSpeed()
    {
        // Switches 1 to 2, and whatever else back to 1. Without a TimeHelper nothing happens.
        if (TimeHelper.HasInstance)
            TimeHelper.Instance.TimeScale = TimeHelper.Instance.TimeScale == 1 ? 2 : 1;
    }

    public void OnPropertyChanged(string propertyName) => PropertyChanged?.Invoke(this, propertyName);

    /// <summary>The label in the console.</summary>
    [AttributeUsage(AttributeTargets.Method | AttributeTargets.Property)]
    public sealed class DisplayNameAttribute(string displayName) : System.Attribute
    {
        public string DisplayName { get; } = displayName;
    }

    /// <summary>Lower ones stand first; 0 is the rule.</summary>
    [AttributeUsage(AttributeTargets.Method | AttributeTargets.Property)]
    public sealed class SortAttribute(int priority) : System.Attribute
    {
        public int Priority { get; } = priority;
    }

    /// <summary>The step of a number.</summary>
    [AttributeUsage(AttributeTargets.Property)]
    public sealed class IncrementAttribute(double increment) : System.Attribute
    {
        public double Increment { get; } = increment;
    }

    [AttributeUsage(AttributeTargets.Property)]
    public sealed class NumberRangeAttribute(double min, double max) : System.Attribute
    {
        public double Min { get; } = min;

        public double Max { get; } = max;
    }
}
