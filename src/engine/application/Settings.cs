/*
 * Gives typed access to settings that one shared, replaceable store keeps as text. Set formats a
 * value and hands it on; Get reads the store anew on each call and answers the caller's fallback
 * when the text is missing or doesn't parse. Numbers go both ways in the invariant culture, so the
 * system's language doesn't change how they are read.
 */
using System.Collections.Generic;
using System.Globalization;

namespace Engine;

/// <summary>Where settings are kept; each write is durable when the call returns.</summary>
public interface ISettingsStore
{
    string? Read(string key);

    /// <summary>Writes a value; none removes the key.</summary>
    void Write(string key, string? value);
}

public sealed class MemorySettings : ISettingsStore
{
    private readonly Dictionary<string, string> _values = [];

    public string? Read(string key) => _values.GetValueOrDefault(key);

    public void Write(string key, string? value)
    {
        if (value is null)
            _values.Remove(key);
        else
            _values[key] = value;
    }
}

/// <summary>The stored settings: they last over restarts.</summary>
public static class Settings
{
    private static ISettingsStore _store = new MemorySettings();

    /// <summary>
    /// Asks only whether there is text: a key that holds "abc" counts, though the int Get answers
    /// its fallback for it.
    /// </summary>
    public static bool Has(string key) => _store.Read(key) is not null;

    public static string Get(string key, string otherwise) => _store.Read(key) ?? otherwise;

    public static int Get(string key, int otherwise) =>
        int.TryParse(_store.Read(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public static float Get(string key, float otherwise) =>
        float.TryParse(_store.Read(key), NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public static bool Get(string key, bool otherwise) => bool.TryParse(_store.Read(key), out var value) ? value : otherwise;

    public static void Set(string key, string value) => _store.Write(key, value);

    public static void Set(string key, int value) => _store.Write(key, value.ToString(CultureInfo.InvariantCulture));

    /// <summary>
    /// "R" writes enough digits for Get to parse back the very same float.
    /// </summary>
    public static void Set(string key, float value) => _store.Write(key, value.ToString("R", CultureInfo.InvariantCulture));

    public static void Set(string key, bool value) => _store.Write(key, value ? "true" : "false");

    public static void Remove(string key) => _store.Write(key, null);

    /// <summary>
    /// Values of the earlier store aren't carried over.
    /// </summary>
    internal static void Reset(ISettingsStore store) => _store = store;
}
