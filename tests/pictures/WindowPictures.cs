/*
 * Sets up the shared windows so that each can be pictured. A method marked Picture opens its
 * window first and then returns the scene objects that stand behind it. Notices go through
 * ShowNotice, while the selection and account windows run their own steps and end in the same
 * Behind screen. Opening and Closing reuse Titled, so they show one and the same notice at other
 * moments. Loading returns only its cover.
 */
using System;
using System.Collections.Generic;
using Engine;
using Halvern;
using Halvern.Templates;

namespace Tests.Pictures;

/// <summary>The windows that every scene shares.</summary>
internal static class WindowPictures
{
    /// <summary>
    /// Passed to the window as it stands, while the other messages are looked up by id through
    /// Text. Its three line breaks make it a four-line message.
    /// </summary>
    private const string Failure = "실패 : PUT_StartMission\n에러 코드 : 409\n인터널 코드 : 4\n예외 메세지 : not enough action points";

    [Picture("Windows/Notice", After = 1, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Notice() => ShowNotice(Text("Cloud_Upload_Success"), Text("Cloud_Upload_Success_Title"), "check");

    [Picture("Windows/No backup", After = 1, HasTexts = true)]
    private static IReadOnlyList<SceneObject> NoBackup() => ShowNotice(Text("Cloud_Download_None"), Text("Cloud_Download_None_Title"), "cloud");

    [Picture("Windows/Titled", After = 1, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Titled() =>
        ShowNotice(Text("DuplicateAccountNoticeWindow_Description"), Text("DuplicateAccountNoticeWindow_Title"), "link");

    [Picture("Windows/Failure", After = 1, HasTexts = true)]
    private static IReadOnlyList<SceneObject> ServerFailure() => ShowNotice(Failure, Text("ServerFailure_NoAnswer"), "warn");

    [Picture("Windows/Select", After = 1, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Select()
    {
        SelectWindow.Init();
        SelectWindow.Instance.Show("", Text("Review_Question"), (Text("Review_Button_Not_Really"), null), (Text("Review_Button_Yes"), null), "star");
        return Behind();
    }

    [Picture("Windows/Account", After = 1, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Account()
    {
        var dialog = CommonWindows.LoginAuthentication(() => { }, () => { });
        new SceneObject("Account", Place.Screen(), new Canvas(1)) { Children = [dialog] }.AddToScene();
        dialog.Active = true;
        dialog.Require<LoginAuthenticationWindow>().Init("Skylark");
        dialog.Require<LoginAuthenticationWindow>().Show();
        return Behind();
    }

    [Picture("Windows/Opening", Count = 14, Every = 0.033f, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Opening() => Titled();

    /// <summary>
    /// The first picture is due at 0.95 and the window is told to close at 0.96, so the sheet
    /// starts with the notice still open. Change the two numbers together.
    /// </summary>
    [Picture("Windows/Closing", After = 0.95f, Count = 12, Every = 0.033f, HasTexts = true)]
    private static IReadOnlyList<SceneObject> Closing()
    {
        // The window is looked up only when the timer runs out, which is why the closer can be
        // added before Titled has opened the notice.
        new SceneObject("Closer") { Components = [new Later(0.96f, () => NoticeWindow.Instance._modalWindow.OnBack())] }.AddToScene();
        return Titled();
    }

    [Picture("Windows/Loading", After = 0.55f, Count = 12, Every = 0.1f)]
    private static IReadOnlyList<SceneObject> Loading() => [Covers.Loading()];

    private static IReadOnlyList<SceneObject> ShowNotice(string message, string title, string icon)
    {
        NoticeWindow.Init();
        NoticeWindow.Instance.Show(message, title, icon);
        return Behind();
    }

    private static string Text(string id) => StringTable.GetText(id);

    /// <summary>A screen that windows dim.</summary>
    private static IReadOnlyList<SceneObject> Behind() =>
    [
        new("Behind", Place.Screen(), new Canvas())
        {
            Children = [new("Space", Place.Fill(), new Image("Space/Lobby")), Frames.Glass(Place.TopLeft(48, 128, 400, 760), 18, Texts.Heading("Behind", Place.TopLeft(24, 24, 300, 40)))],
        },
    ];

    /// <summary>
    /// Runs an action once, on the first frame that brings the time left to zero or below. With
    /// 0.05 left and frames of 0.033 it goes to 0.017, then to -0.016 and acts; after that the
    /// first test fails for good. A start of zero or less never acts.
    /// </summary>
    private sealed class Later(float seconds, Action act) : Component
    {
        private float _left = seconds;

        /// <summary>
        /// The parameter is the length of the frame and hides the constructor's parameter of the
        /// same name, which only gives _left its first value.
        /// </summary>
        protected override void OnFrame(float seconds)
        {
            if (_left > 0 && (_left -= seconds) <= 0)
                act();
        }
    }
}
