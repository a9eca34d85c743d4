using System.Collections;

namespace Halvern;

using Engine;
using Tarn;

/// <summary>Tells the player something; one button closes it.</summary>
public sealed class NoticeWindow : CommonWindow<NoticeWindow>
{
    internal Text _confirm = null!;

    /// <summary>Whether it is seen; then it lies over everything.</summary>
    public static bool IsOpen => HasInstance && Instance._isPlaying;

    /// <summary>Opens the window; the promise is kept when it has closed. Fails while it is open.</summary>
    /// <param name="message">What is said; more than three lines are set small.</param>
    /// <param name="title">What happened, or nothing.</param>
    /// <param name="icon">The name of its icon; "warn" is red.</param>
    /// <param name="confirm">The id of the button's label.</param>
    public Promise<NoValue> Show(string message, string title = "", string icon = "info", string confirm = "NoticeWindow_Confirm")
    {
        if (_isPlaying)
            return PopUps.Refuse(this);
        _confirm.Value = StringTable.Instance.IsLoaded ? StringTable.GetText(confirm) : "OK";
        return Play(message, title, icon);
    }

    /// <summary>As <see cref="Show"/>, but waits until a notice that is open has closed.</summary>
    public Promise<NoValue> ShowNext(string message, string title = "", string icon = "info", string confirm = "NoticeWindow_Confirm") =>
        Promise.CreateFromFrameTask(this, WaitAndShow(message, title, icon, confirm));

    public void OnClickClose() => UISoundManager.Instance.Play(UISounds.Click);

    protected override void OnFrame(float seconds)
    {
        // Scenes and other windows may have come below it meanwhile, with handlers of their own.
        if (_isPlaying && Input.WasPressed(Key.Back))
            _modalWindow.OnBack();
    }

    private IEnumerator WaitAndShow(string message, string title, string icon, string confirm)
    {
        while (_isPlaying)
            yield return null;
        yield return Show(message, title, icon, confirm);
    }
}
