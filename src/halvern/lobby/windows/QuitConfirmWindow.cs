namespace Halvern.LobbyNew;

using Engine;
using Tarn;

/// <summary>Asks whether to leave the game.</summary>
public sealed class QuitConfirmWindow : Component
{
    internal ModalWindow _modalWindow = null!;
    internal Text _title = null!;
    internal Text _quitButtonText = null!;
    internal Text _resumeButtonText = null!;

    private bool _isPlaying;

    public void Init()
    {
        _title.Value = StringTable.GetText("QuitConfirmWindow");
        _quitButtonText.Value = StringTable.GetText("QuitConfirmWindow_Quit");
        _resumeButtonText.Value = StringTable.GetText("QuitConfirmWindow_Resume");
    }

    /// <summary>Opens the window; the promise is kept when it has closed. Fails while it is open.</summary>
    public Promise<NoValue> Show()
    {
        if (_isPlaying)
            return PopUps.Refuse(this);
        _isPlaying = true;
        return _modalWindow.Show().Then(_ => { _isPlaying = false; });
    }

    public void OnClickQuit() => Departure.FadeOut().Done(_ => Application.Quit());

    public void OnClickResume() => UISoundManager.Instance.Play(UISounds.Click);

    protected override void OnDisabled() => _isPlaying = false;
}
