/*
 * Checks that translated texts fit the notice, choice, account and dialogue windows. For each
 * language the string table is loaded anew, then each helper fills a window and hands it to Check,
 * which measures it with Layout.AssertTextsFit. The windows are opened one after the other, so
 * each has to be closed before the next text is shown.
 */
using System;
using Engine;
using Halvern;
using Halvern.Templates;
using Xunit;

namespace Tests;

/// <summary>The game's own texts in the windows that every scene shares.</summary>
public sealed class TranslationTests : InterfaceTest
{
    /// <summary>
    /// The message below the failure titles. It is the same in every language, so each title is
    /// measured above the same four lines.
    /// </summary>
    private const string Details = "실패 : PUT_StartMission\n에러 코드 : 409\n인터널 코드 : 4\n예외 메세지 : not enough action points";

    private static string Text(string id) => StringTable.GetText(id);

    [Theory]
    [InlineData(Language.English)]
    [InlineData(Language.Korean)]
    [InlineData(Language.Spanish)]
    [InlineData(Language.Portuguese)]
    public void All_texts_fit_their_windows(Language language)
    {
        // The language has to be set before the table is unloaded and loaded, so that the texts
        // read afterwards are in that language.
        Options.Instance.Language = language;
        StringTable.Instance.Unload();
        Assert.True(StringTable.Instance.Load(""));
        NoticeWindow.Init();
        SelectWindow.Init();

        foreach (var id in new[] { "ServerFailure_NoAnswer", "ServerFailure_Refused", "StartFailure_GameServer", "StartFailure_Repeated", "StartFailure_SaveFolder", "StartFailure_SaveDamaged", "StartFailure_SaveLost", "StartFailure_Running" })
            CheckNotice(Details, Text(id));
        CheckNotice(Text("DuplicateAccountNoticeWindow_Description"), Text("DuplicateAccountNoticeWindow_Title"));
        foreach (var id in new[] { "Cloud_Upload_Success", "Cloud_Upload_Fail", "Cloud_Download_Success", "Cloud_Download_Fail", "Cloud_Download_None" })
            CheckNotice(Text(id), Text(id + "_Title"));

        CheckChoice("Cloud_String", "Cloud_Button_Upload", "Cloud_Button_Download", Text("Cloud_String_Title"));
        CheckChoice("Cloud_Upload_Check", "Cloud_Button_Cancel", "Cloud_Button_Upload", Text("Cloud_Upload_Check_Title"));
        CheckChoice("Cloud_Download_Check", "Cloud_Button_Cancel", "Cloud_Button_Download", Text("Cloud_Download_Check_Title"));
        CheckChoice("Review_Question", "Review_Button_Not_Really", "Review_Button_Yes");
        CheckChoice("Review_Negative_Question", "Review_Button_No_Thanks", "Review_Button_OK_Sure");

        CheckAccount();
        CheckDialogue();
    }

    private static void CheckNotice(string message, string title)
    {
        var window = NoticeWindow.Instance;
        window.Show(message, title);
        // Title and message together name the case in a failure. The window is left by the back
        // key, because a notice refuses another Show while it is open.
        Check(window.SceneObject, title + message, () => window._modalWindow.OnBack());
    }

    /// <summary>
    /// The message and both buttons are given as ids and looked up here, but the title is a
    /// finished text. An id passed as title would be measured as it stands.
    /// </summary>
    private static void CheckChoice(string message, string left, string right, string title = "")
    {
        var window = SelectWindow.Instance;
        window.Show(title, Text(message), (Text(left), null), (Text(right), null));
        Check(window.SceneObject, message, () => window._modalWindow.OnBack());
    }

    private void CheckAccount()
    {
        var dialog = Add(CommonWindows.LoginAuthentication(() => { }, () => { }));
        dialog.Active = true;
        dialog.Require<LoginAuthenticationWindow>().Init("Captain Skylark");
        dialog.Require<LoginAuthenticationWindow>().Show();
        Check(dialog, "Account", () => dialog.Active = false);
    }

    /// <summary>
    /// Writes straight into the box's fields without playing a dialogue, so one open box serves for
    /// all the names and there is nothing to close between them.
    /// </summary>
    private static void CheckDialogue()
    {
        var box = Conversations.Box().AddToScene();
        box.Active = true;
        var player = box.Require<DialoguePlayer>();
        // Empty texts are skipped when measuring, so a short line keeps this field in the check.
        player._text.Value = "Hm.";
        foreach (var (who, name) in new[]
        {
            ("James", "Speaker_James"), ("Marion", "Speaker_Marion"), ("Fred", "Speaker_Fred"),
            ("Creature", "Enemy_Cre_YoungMatriarch"), ("Creature", "Enemy_Cre_ReefMatriarch"), ("Creature", "Enemy_Cre_GrownMatriarch"),
            ("Creature", "Enemy_Cre_ElderMatriarch"), ("Flenarret", "Enemy_Fle_PrismHerald"), ("Flenarret", "Enemy_Fle_PrismTyrant"),
        })
        {
            (player._rank.Value, player._name.Value) = (Text($"Rank_{who}"), Text(name));
            Check(box, name, () => { });
        }
    }

    /// <summary>
    /// Half a second passes before measuring, as only active texts are looked at and their places
    /// must be final. Another half lets the window close before the next one.
    /// </summary>
    private static void Check(SceneObject screen, string where, Action close)
    {
        Tick(30);
        Layout.AssertTextsFit(screen, where);
        close();
        Tick(30);
    }
}
