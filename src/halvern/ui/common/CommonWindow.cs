using System;

namespace Halvern;

using Engine;
using Tarn;

/// <summary>A dialog that exists once in the whole run of the game, outlives scenes and is hidden while it isn't needed.</summary>
public abstract class CommonWindow<T> : ComponentSingleton<T>
    where T : CommonWindow<T>, new()
{
    private static bool _isInitialized;

    internal ModalWindow _modalWindow = null!;
    internal Text _title = null!;
    internal Text _message = null!;
    internal Sign _sign = null!;
    internal bool _isPlaying;

    static CommonWindow() => Loop.Resetting += static () => _isInitialized = false;

    public override bool IsGlobal => true;

    /// <summary>Makes the window of its template, unless it is there already.</summary>
    public static void Init()
    {
        if (_isInitialized)
            return;

        _isInitialized = true;
        GameTemplates.Make(typeof(T).Name).Require<T>()._modalWindow.SceneObject.Active = false;
    }

    protected override void OnCreated()
    {
        if (!_isInitialized)
            throw new InvalidOperationException("Init을 호출하여 생성해야 합니다.");
        base.OnCreated();
    }

    /// <summary>Shows a message until the player has closed it.</summary>
    /// <param name="message">What is said.</param>
    /// <param name="title">What it is about, or nothing.</param>
    /// <param name="icon">The name of its icon.</param>
    /// <param name="closed">Called when the window is hidden again.</param>
    private protected Promise<NoValue> Play(string message, string title, string icon, Action? closed = null)
    {
        (_title.Value, _message.Value, _sign.Name) = (title, message, icon);
        _isPlaying = true;
        return Promise.CreateFromFrameTask(this, PopUps.Play(_modalWindow, _modalWindow.Show)).Then(_ =>
        {
            _isPlaying = false;
            closed?.Invoke();
        });
    }
}
