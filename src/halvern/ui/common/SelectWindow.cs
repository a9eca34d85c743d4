using System;

namespace Halvern;

using Engine;
using Tarn;

/// <summary>Lets the player choose between two things, or neither.</summary>
public sealed class SelectWindow : CommonWindow<SelectWindow>
{
    internal Text _button1Title = null!;
    internal Text _button2Title = null!;

    /// <summary>Below 0 while nothing is chosen.</summary>
    internal int _selectedButtonIndex = -1;

    /// <summary>
    /// Opens the window; the promise is kept when it has closed and the chosen button's action has run. Fails while it is open.
    /// </summary>
    /// <param name="title">What it is about, or nothing.</param>
    /// <param name="message">What is asked.</param>
    /// <param name="button1">The label of the left button, and what it does.</param>
    /// <param name="button2">The same for the right, bright one.</param>
    /// <param name="icon">The name of the window's icon.</param>
    public Promise<NoValue> Show(
        string title, string message, (string Text, Action? Action) button1, (string Text, Action? Action) button2, string icon = "info")
    {
        if (_isPlaying)
            return PopUps.Refuse(this);

        (_button1Title.Value, _button2Title.Value) = (button1.Text, button2.Text);
        _selectedButtonIndex = -1;
        return Play(message, title, icon, () =>
        {
            var action = _selectedButtonIndex switch
            {
                0 => button1.Action,
                1 => button2.Action,
                _ => null,
            };
            action?.Invoke();
        });
    }

    /// <summary>Closes the window at once, and no action runs. Whoever has asked waits on.</summary>
    public void Cancel()
    {
        this.StopTasks();
        _isPlaying = false;
    }

    public void OnClickButton1() => Select(0);

    public void OnClickButton2() => Select(1);

    public void OnClickClose() => UISoundManager.Instance.Play(UISounds.Click);

    private void Select(int index)
    {
        if (_selectedButtonIndex >= 0)
            return;
        UISoundManager.Instance.Play(UISounds.Click);
        _selectedButtonIndex = index;
    }
}
