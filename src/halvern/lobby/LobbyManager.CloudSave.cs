/*
 * Copies the profile to the cloud save, or replaces it with the copy kept there.
 * ShowCloudSaveWindow offers both, AskAgain wants a second answer, and only then does SaveCloud or
 * LoadCloud run as a task. Both wait in HoldInput for the transfer and report the outcome through
 * Tell. A successful download ends by loading the lobby scene again.
 */
using System;
using System.Collections;

namespace Halvern.LobbyNew;

using Engine;
using Tarn;
using static Halvern.StringTable;

// The backup of the profile: every step is a window of its own.
public sealed partial class LobbyManager
{
    private const string CloudSaveName = "PlayerData.bin";

    public void ShowCloudSaveWindow()
    {
        // The window outlives scenes, and its answers need this lobby.
        if (FadeScreen.Instance.IsFading || _cloudSaveBlocker.Active)
            return;
        Ask(
            "Cloud_String", "cloud",
            ("Cloud_Button_Download", () => AskAgain("Cloud_Download_Check", "fetch", "Cloud_Button_Download", LoadCloud())),
            ("Cloud_Button_Upload", () => AskAgain("Cloud_Upload_Check", "send", "Cloud_Button_Upload", SaveCloud())));
    }

    /// <summary>
    /// The transfer is an iterator already made, but its body doesn't begin before StartTask, so
    /// cancelling sends and fetches nothing.
    /// </summary>
    private void AskAgain(string question, string icon, string answer, IEnumerator transfer) =>
        Ask(question, icon, ("Cloud_Button_Cancel", null), (answer, () => this.StartTask(transfer)));

    private static void Ask(string message, string icon, (string Text, Action? Action) left, (string Text, Action? Action) right) =>
        SelectWindow.Instance.Show(
            TitleOf(message), GetText(message), (GetText(left.Text), left.Action), (GetText(right.Text), right.Action), icon).Done();

    private IEnumerator SaveCloud()
    {
        var saved = CloudSaveHelper.Instance.Save(CloudSaveName, Player.GetBytes());
        yield return HoldInput(saved);
        yield return Tell(saved.Error, "Cloud_Upload");
    }

    private IEnumerator LoadCloud()
    {
        var loaded = CloudSaveHelper.Instance.Load(CloudSaveName);
        yield return HoldInput(loaded);
        // No error and no bytes means that there is no backup; leaving here keeps Restore from
        // touching the profile.
        if (loaded is { Error: null, Result: null or [] })
        {
            yield return Tell("Cloud_Download_None", "cloud");
            yield break;
        }

        // Restore runs only if the transfer brought no error, and its own failure is then reported
        // in the same way.
        var error = loaded.Error ?? Restore(loaded.Result!);
        // When the game server fails, it says so itself, and the game starts again.
        if (ServerManager.Instance.HasFailed)
            yield break;
        // What the lobby shows is stale now, until it has loaded again.
        _cloudSaveBlocker.Active = error is null;
        yield return Tell(error, "Cloud_Download");
        if (error is not null)
            yield break;
        yield return FadeScreen.Instance.FadeOut();
        SceneChanger.Load(SceneType.Lobby);
    }

    /// <summary>
    /// Gives the exception back instead of throwing it, so that LoadCloud can go on and show the
    /// failure.
    /// </summary>
    private static Exception? Restore(byte[] bytes)
    {
        try
        {
            Player.LoadFromBytes(bytes);
            Player.Save();
            return null;
        }
        catch (Exception error)
        {
            return error;
        }
    }

    /// <summary>
    /// Blocks the lobby and the back button until the transfer ends. Ignore is a named method so
    /// that Remove gets a delegate equal to the one pushed.
    /// </summary>
    private IEnumerator HoldInput(WaitObject transfer)
    {
        _cloudSaveBlocker.Active = true;
        BackButtonHandler.Instance.Push(Ignore);
        yield return transfer;
        BackButtonHandler.Remove(Ignore);
        _cloudSaveBlocker.Active = false;
    }

    /// <summary>
    /// The outcome completes the text id: "Cloud_Upload" without an error shows
    /// "Cloud_Upload_Success", under the title "Cloud_Upload_Success_Title".
    /// </summary>
    private Promise<NoValue> Tell(Exception? error, string texts)
    {
        if (error is not null)
            _logger.Error(error.Message);
        return error is null ? Tell(texts + "_Success", "check") : Tell(texts + "_Fail", "warn");
    }

    private static Promise<NoValue> Tell(string message, string icon) => NoticeWindow.Instance.Show(GetText(message), TitleOf(message), icon);

    private static string TitleOf(string message) => GetText(message + "_Title");

    private static void Ignore() { }
}
