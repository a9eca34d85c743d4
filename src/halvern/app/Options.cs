using System;

namespace Halvern;

using Engine;
using Tarn;

/// <summary>What the player has chosen; it lasts over restarts.</summary>
public sealed class Options : ComponentSingleton<Options>
{
    private const string LanguageKey = "Options.Language";

    public override bool IsGlobal => true;

    /// <summary>The system's language until the player picks one; English for those that the game doesn't speak.</summary>
    public Language Language
    {
        get
        {
            var name = Settings.Get(LanguageKey, Application.SystemLanguage);
            return (Language)Math.Max(Array.IndexOf(Enum.GetNames<Language>(), name), (int)Language.English);
        }
        set => Settings.Set(LanguageKey, value.ToString());
    }
}
