using System.Collections;

namespace Halvern.Battle.UI;

using Engine;
using Tarn;

/// <summary>Offers to go on with the battle, to begin it again or to leave it.</summary>
public sealed class PauseWindow : Component
{
    internal RestartWindow _restartWindow = null!;
    internal ModalWindow _modalWindow = null!;
    internal Text _title = null!;
    internal Text _playButtonText = null!;
    internal Text _restartButtonText = null!;
    internal Text _quitButtonText = null!;

    /// <summary>Whether the player has left the game since the click that went on with it.</summary>
    public bool WasLeft { get; private set; }

    public void Init()
    {
        _title.Value = StringTable.GetText("PauseWindow");
        _playButtonText.Value = StringTable.GetText("PauseWindow_Play");
        _restartButtonText.Value = StringTable.GetText("PauseWindow_Restart");
        _quitButtonText.Value = StringTable.GetText("PauseWindow_Quit");
    }

    /// <summary>Opens the window; the promise is kept when it has closed. Fails while it is open.</summary>
    public Promise<NoValue> Show() => _modalWindow.Show();

    public void OnClickPlay()
    {
        WasLeft = false;
        UISoundManager.Instance.Play(UISounds.Click);
    }

    public void OnClickRestart()
    {
        UISoundManager.Instance.Play(UISounds.Click);
        this.StartTask(AskToRestart());
    }

    /// <summary>The lobby opens with the menu that the battle was started from.</summary>
    public void OnClickQuit() => Departure.FadeOut().Done(_ => SceneChanger.Load(SceneType.Lobby));

    protected override void OnFocus(bool focused) => WasLeft |= !focused;

    /// <summary>The pause window steps back meanwhile: it is the taller one, and would look out on both sides.</summary>
    private IEnumerator AskToRestart()
    {
        var group = _modalWindow._windowGroup;
        this.StartTask(Reveal.OnRealTime.To(share => group.Alpha = 1 - share, Reveal.Interval));
        yield return _restartWindow.Play();
        yield return Reveal.OnRealTime.FadeIn(group, Reveal.Interval);
    }
}
