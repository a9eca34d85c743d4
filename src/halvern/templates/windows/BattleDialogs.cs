/*
 * Builds the pause dialog and the restart question of a battle as inactive screens. Both take the
 * same path: texts and buttons are made empty, wrapped in a modal dialog, and handed to a window
 * component that keeps their texts; then the clicks are tied to that window and Screen puts it on
 * a canvas. The pause window refers to a RestartWindow, so the caller must build the restart
 * screen first and pass its component in.
 */
using Engine;
using Halvern.Battle.UI;

namespace Halvern.Templates;

/// <summary>The two dialogs of a battle; each is inactive until it is needed.</summary>
internal static class BattleDialogs
{
    public static SceneObject Pause(RestartWindow restartWindow)
    {
        var title = Texts.Heading("", Place.TopLeft(32, 30, 440, 40));
        // The buttons are 64 high and start at 104, 182 and 260, so 14 lies between them; the last
        // ends at 324, which leaves 32 below it in the frame of 356.
        var play = Buttons.Primary("", Place.Top(0, 104, 528, 64), icon: "play");
        var restart = Buttons.Glass("", Place.Top(0, 182, 528, 64), icon: "retry");
        var quit = Buttons.Glass("", Place.Top(0, 260, 528, 64), icon: "exit");
        var frame = Frames.Window(Place.Center(592, 356), title, Icons.Of("pause", Place.TopRight(32, 33, 36, 36), Palette.Holo), play, restart, quit);
        var dialog = Dialogs.Modal(frame, main: play);
        var window = new PauseWindow
        {
            _restartWindow = restartWindow,
            _modalWindow = dialog.Require<ModalWindow>(),
            _title = title.Require<Text>(),
            _playButtonText = Buttons.LabelOf(play),
            _restartButtonText = Buttons.LabelOf(restart),
            _quitButtonText = Buttons.LabelOf(quit),
        };
        play.Require<Button>().Clicked += window.OnClickPlay;
        restart.Require<Button>().Clicked += window.OnClickRestart;
        quit.Require<Button>().Clicked += window.OnClickQuit;
        return Screen(window, ScreenOrder.Pause, dialog);
    }

    /// <summary>One in a scene serves its pause window and its result.</summary>
    public static SceneObject Restart(bool isSurvival = false, bool isTest = false)
    {
        var title = Dialogs.MessageText();
        var cancel = Buttons.Glass("", Dialogs.LeftButton());
        var restart = Buttons.Primary("", Dialogs.RightButton());
        // Both "with" expressions copy, so the change stays with this button. The look must have a
        // Disabled part, or the inner copy throws.
        var restartButton = restart.Require<Button>();
        // The window greys it further, and ink would no longer show.
        restartButton.Looks = restartButton.Looks with { Disabled = restartButton.Looks.Disabled! with { ContentTint = Palette.Faint } };
        var dialog = Dialogs.Modal(Dialogs.Message(Dialogs.MessageSign("retry"), title, Dialogs.MessageText(), cancel, restart), main: cancel);
        // The fields are named by another pair of words: "play" holds the label of the restart
        // button and "quit" that of the cancel button.
        var window = new RestartWindow
        {
            _modalWindow = dialog.Require<ModalWindow>(),
            _title = title.Require<Text>(),
            _playButtonText = Buttons.LabelOf(restart),
            _quitButtonText = Buttons.LabelOf(cancel),
            _restartButton = restartButton,
            _restartimage = restart.Require<Image>(),
            _isSurvival = isSurvival,
            _isTest = isTest,
        };
        cancel.Require<Button>().Clicked += window.OnClickQuit;
        restartButton.Clicked += window.OnClickRestart;
        // At 65 it lies above the pause window at 60 and the result at 50, both of which can lead
        // to it.
        return Screen(window, ScreenOrder.Restart, dialog);
    }

    private static SceneObject Screen(Component window, int order, SceneObject dialog) =>
        new(window.GetType().Name, Place.Screen(), new Canvas(order), window) { Active = false, Children = [dialog] };
}
