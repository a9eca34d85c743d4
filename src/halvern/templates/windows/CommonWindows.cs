/*
 * Builds the sign-in question and the notice and selection windows. The sign-in question is
 * returned as a bare dialog, with its window component added to the dialog itself and the actions
 * given by the caller. The other two are templates that share Common, which makes the dialog,
 * fills the window's fields and puts it on a canvas of its own. They create the window first,
 * because their buttons call its methods, and adjust its modal window after Common has set it.
 */
using System;
using Engine;

namespace Halvern.Templates;

/// <summary>The dialogs that every scene shares.</summary>
internal static class CommonWindows
{
    /// <summary>Asks for a sign-in; the window is inactive until it is needed.</summary>
    public static SceneObject LoginAuthentication(Action ok, Action cancel)
    {
        var (title, description) = (Dialogs.MessageText(), Dialogs.MessageText());
        var cancelButton = Buttons.Glass("", Dialogs.LeftButton(), cancel);
        var okButton = Buttons.Primary("", Dialogs.RightButton(), ok);
        var dialog = Dialogs.Modal(
            Dialogs.Message(Dialogs.MessageSign("link"), title, description, cancelButton, okButton),
            main: cancelButton, okButton);
        // The window is added last because it takes the texts and labels of parts that must exist
        // by then.
        dialog.Add(new LoginAuthenticationWindow
        {
            _title = title.Require<Text>(),
            _description = description.Require<Text>(),
            _okText = Buttons.LabelOf(okButton),
            _cancelText = Buttons.LabelOf(cancelButton),
        });
        dialog.Active = false;
        return dialog;
    }

    [Template("NoticeWindow")]
    private static SceneObject Notice()
    {
        var window = new NoticeWindow();
        var confirm = Buttons.Primary("", Dialogs.RightButton(), window.OnClickClose);
        window._confirm = Buttons.LabelOf(confirm);
        var screen = Common(window, ScreenOrder.Notice, main: confirm, confirm);
        // This has to follow Common, which assigns _modalWindow; before that there is nothing to
        // set the flag on.
        window._modalWindow._processBackButton = false;
        return screen;
    }

    [Template("SelectWindow")]
    private static SceneObject Select()
    {
        var window = new SelectWindow();
        var left = Buttons.Glass("", Dialogs.LeftButton(), window.OnClickButton1);
        var right = Buttons.Primary("", Dialogs.RightButton(), window.OnClickButton2);
        (window._button1Title, window._button2Title) = (Buttons.LabelOf(left), Buttons.LabelOf(right));

        // Neither answer is the main one, so null is passed, and the modal window's own button is
        // tied to closing below.
        var screen = Common(window, ScreenOrder.Select, main: null, left, right);
        window._modalWindow._button.Clicked += window.OnClickClose;
        return screen;
    }

    /// <summary>
    /// T is the window's own type, so the screen takes its name from it, such as "NoticeWindow".
    /// The button labels are left to the callers, since their number differs.
    /// </summary>
    private static SceneObject Common<T>(CommonWindow<T> window, int order, SceneObject? main, params SceneObject[] buttons)
        where T : CommonWindow<T>, new()
    {
        var (sign, title, message) = (Dialogs.MessageSign("info"), Dialogs.MessageText(), Dialogs.MessageText());
        var dialog = Dialogs.Modal(Dialogs.Message(sign, title, message, buttons), main, buttons);
        window._modalWindow = dialog.Require<ModalWindow>();
        (window._title, window._message, window._sign) = (title.Require<Text>(), message.Require<Text>(), sign.Require<Sign>());
        return new(typeof(T).Name, Place.Screen(), new Canvas(order), window) { Children = [dialog] };
    }
}
