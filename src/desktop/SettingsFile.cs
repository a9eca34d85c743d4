using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using Engine;

namespace Desktop;

/// <summary>Stored settings as lines of key and value.</summary>
internal sealed class SettingsFile : ISettingsStore
{
    private readonly string _path;
    private readonly Dictionary<string, string> _values = [];
    private readonly bool _mayWrite;

    public SettingsFile(string path, bool mayWrite = true)
    {
        (_path, _mayWrite) = (path, mayWrite);
        try
        {
            if (File.Exists(path))
                Parse(File.ReadAllText(path, Encoding.UTF8));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // What couldn't be read is still good.
            _mayWrite = false;
            Log.Error($"Settings can't be read and will last only until the game ends: {error.Message}");
        }
    }

    public string? Read(string key) => _values.GetValueOrDefault(key);

    public void Write(string key, string? value)
    {
        if (_values.GetValueOrDefault(key) == value)
            return;
        if (value is null)
            _values.Remove(key);
        else
            _values[key] = value;
        Save();
    }

    private void Parse(string text)
    {
        // A file that was cut short keeps all lines that are whole.
        var lines = text.Split('\n');
        foreach (var line in lines[..^1])
        {
            if (line.Split('\t') is [var key, var value])
                _values[Unescape(key)] = Unescape(value);
            else
                Log.Warning($"'{_path}' has a broken line, which is left out: '{line}'");
        }
        if (lines[^1].Length > 0)
            Log.Warning($"'{_path}' was cut short; its last setting is lost.");
    }

    private void Save()
    {
        if (!_mayWrite)
            return;
        try
        {
            var lines = _values.Select(pair => $"{Escape(pair.Key)}\t{Escape(pair.Value)}\n");
            SafeFile.Write(_path, Encoding.UTF8.GetBytes(string.Concat(lines)));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Settings can't be saved to '{_path}': {error.Message}");
        }
    }

    private static string Escape(string text) => text.Replace("%", "%25").Replace("\t", "%09").Replace("\n", "%0A").Replace("\r", "%0D");

    private static string Unescape(string text) => text.Replace("%0D", "\r").Replace("%0A", "\n").Replace("%09", "\t").Replace("%25", "%");
}
