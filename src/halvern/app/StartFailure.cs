using System.Collections.Generic;

namespace Halvern;

using Engine;

/// <summary>Tells the player why the game can't start, and closes it.</summary>
internal static class StartFailure
{
    // For when the texts themselves can't be loaded.
    private static readonly Dictionary<Language, string> WithoutTexts = new()
    {
        [Language.English] = "Some game files are damaged. Please install the game again.",
        [Language.Korean] = "게임 파일이 손상되었습니다. 게임을 다시 설치해 주십시오.",
        [Language.Spanish] = "Hay archivos del juego dañados. Vuelva a instalar el juego.",
        [Language.Portuguese] = "Há arquivos do jogo danificados. Instale o jogo de novo.",
    };

    /// <param name="textId">What has happened and what the player can do.</param>
    /// <param name="reason">The error behind it, for whoever helps.</param>
    public static void Tell(string textId, string reason)
    {
        Log.Write(new(LogKind.Error, $"{textId}: {reason}"));
        var title = StringTable.Instance.IsLoaded ? StringTable.GetText(textId) : WithoutTexts[Options.Instance.Language];
        NoticeWindow.Instance.ShowNext(reason, title, "warn", "StartFailure_Quit").Then(_ => Application.Quit());
    }
}
