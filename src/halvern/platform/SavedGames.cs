using System;
using System.IO;

namespace Halvern;

using Engine;

public enum SavedGameRequestStatus
{
    Success,

    /// <summary>The service can't read or write.</summary>
    InternalError,

    BadInputError,
}

public enum SavedGameSource
{
    CacheOrNetwork,
    NetworkOnly,
}

/// <summary>Which of two versions of a saved game stays.</summary>
public enum SavedGameConflictRule
{
    LongestPlayTime,
    MostRecent,
}

/// <summary>A saved game that has been opened.</summary>
public sealed record SavedGameMetadata(string Filename);

/// <summary>What a commit changes beside the data; what is left out stays. Files keep none of it.</summary>
public readonly record struct SavedGameMetadataUpdate(string? Description = null, TimeSpan? PlayTime = null);

/// <summary>The saved games of the game services. Every answer comes on the main thread, with a value only on success.</summary>
public interface ISavedGameClient
{
    void Open(string filename, SavedGameSource source, SavedGameConflictRule rule, Action<SavedGameRequestStatus, SavedGameMetadata?> answer);

    /// <summary>A saved game that was never written has no bytes.</summary>
    void Read(SavedGameMetadata game, Action<SavedGameRequestStatus, byte[]?> answer);

    void Commit(SavedGameMetadata game, SavedGameMetadataUpdate update, byte[] bytes, Action<SavedGameRequestStatus, SavedGameMetadata?> answer);
}

/// <summary>Saved games as files on this computer, where there is one version of each and so never a conflict.</summary>
public sealed class FileSavedGameClient(string folder) : ISavedGameClient
{
    public void Open(string filename, SavedGameSource source, SavedGameConflictRule rule, Action<SavedGameRequestStatus, SavedGameMetadata?> answer) =>
        Serve(IsPlainName(filename), () => new SavedGameMetadata(filename), answer);

    public void Read(SavedGameMetadata game, Action<SavedGameRequestStatus, byte[]?> answer) =>
        Serve(IsPlainName(game.Filename), () => File.Exists(PathOf(game)) ? File.ReadAllBytes(PathOf(game)) : [], answer);

    public void Commit(SavedGameMetadata game, SavedGameMetadataUpdate update, byte[] bytes, Action<SavedGameRequestStatus, SavedGameMetadata?> answer) =>
        Serve(IsPlainName(game.Filename) && bytes is not null, () =>
        {
            SafeFile.Write(PathOf(game), bytes);
            return game;
        }, answer);

    /// <summary>Any other would lead out of the folder.</summary>
    internal static bool IsPlainName(string? filename) =>
        filename is not (null or "" or "." or "..") && filename.IndexOfAny(['/', '\\', ':', '\0']) < 0;

    private static void Serve<T>(bool isWellFormed, Func<T> work, Action<SavedGameRequestStatus, T?> answer) where T : class
    {
        var (status, value) = (SavedGameRequestStatus.BadInputError, default(T));
        try
        {
            if (isWellFormed)
                (status, value) = (SavedGameRequestStatus.Success, work());
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning(error.Message);
            status = SavedGameRequestStatus.InternalError;
        }
        answer(status, value);
    }

    private string PathOf(SavedGameMetadata game) => Path.Combine(folder, game.Filename);
}
