/*
 * Keeps the player's sound and language choices in Settings and passes the sound switches on to
 * the mixer. The sound setters change the mixer first and then store the value; OnFirstFrame
 * applies the stored values once, since the mixer doesn't read them itself.
 */
using System;

namespace Halvern;

using Engine;
using Tarn;

/// <summary>What the player has chosen; it lasts over restarts.</summary>
public sealed class Options : ComponentSingleton<Options>
{
    private const string MusicKey = "Options.MusicEnabled";
    private const string SfxKey = "Options.SfxEnabled";
    private const string LanguageKey = "Options.Language";

    internal AudioMixer _audioMixer = AudioMixer.Main;

    public override bool IsGlobal => true;

    public bool MusicEnabled
    {
        // Stored as 1 or 0; with nothing stored the music is on.
        get => Settings.Get(MusicKey, 1) != 0;
        set
        {
            SetMusicEnabled(value);
            Settings.Set(MusicKey, value ? 1 : 0);
        }
    }

    public bool SfxEnabled
    {
        get => Settings.Get(SfxKey, 1) != 0;
        set
        {
            SetSfxEnabled(value);
            Settings.Set(SfxKey, value ? 1 : 0);
        }
    }

    /// <summary>The system's language until the player picks one; English for those that the game doesn't speak.</summary>
    public Language Language
    {
        get
        {
            var name = Settings.Get(LanguageKey, Application.SystemLanguage);
            // An unknown name gives index -1, which Math.Max raises to English. The index serves
            // as the enum's value, so the members must count up from 0 without gaps.
            return (Language)Math.Max(Array.IndexOf(Enum.GetNames<Language>(), name), (int)Language.English);
        }
        set => Settings.Set(LanguageKey, value.ToString());
    }

    protected override void OnFirstFrame()
    {
        SetMusicEnabled(MusicEnabled);
        SetSfxEnabled(SfxEnabled);
    }

    private void SetMusicEnabled(bool value) => _audioMixer["MusicVolume"] = value ? 0 : AudioMixer.Off;

    private void SetSfxEnabled(bool value) => _audioMixer["SfxVolume"] = value ? 0 : AudioMixer.Off;
}
