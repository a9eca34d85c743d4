using System.Collections;

namespace Halvern.Battle.UI;

using Engine;
using Tarn;

/// <summary>Asks whether to play the same battle again, and pays for it.</summary>
public sealed class RestartWindow : Component
{
    private static readonly Color Gray = new(0.5f, 0.5f, 0.5f);

    internal ModalWindow _modalWindow = null!;
    internal Text _title = null!;
    internal Text _playButtonText = null!;
    internal Text _quitButtonText = null!;
    internal Button _restartButton = null!;
    internal Image _restartimage = null!;
    internal bool _isSurvival;
    internal int tempSurvivalAP = SurvivalInfo.Ap;

    /// <summary>A developer's start: it begins again for nothing, and leaves profile and server alone.</summary>
    internal bool _isTest;

    // A first clear moves the player on to the next mission before this window can open.
    private (int Difficulty, int ChapterNumber, int MissionIndex) _played;

    /// <summary>The act points that a restart costs.</summary>
    public int AP { get; private set; }

    private static PlayerManager Player => PlayerManager.Instance;

    /// <summary>Notes which battle is played; to be called before it begins.</summary>
    public void Init()
    {
        if (!_isTest)
            AP = _isSurvival ? tempSurvivalAP : NoteMission().Ap;
        _title.Value = StringTable.GetText("Confirm_Retry", AP);
        _quitButtonText.Value = StringTable.GetText("PauseWindow_Quit");
        _playButtonText.Value = StringTable.GetText("PauseWindow_Restart");
    }

    /// <summary>Opens the window; the promise is kept when it has closed. Fails while it is open.</summary>
    public Promise<NoValue> Show()
    {
        Offer();
        return _modalWindow.Show();
    }

    public void OnClickRestart()
    {
        if (FadeScreen.Instance.IsFading)
            return;

        // The scene changer didn't bring a test, and doesn't know its scene.
        if (_isTest)
            Departure.FadeOut().Done(_ => Scenes.Load(Scenes.Current.Name));
        else if (_isSurvival ? BattleStart.TryPay(Player.Survival, AP) : StartMission())
            Departure.FadeOut().Done(_ => SceneChanger.Load(SceneChanger.CurrentScene));
    }

    public void OnClickQuit() => UISoundManager.Instance.Play(UISounds.Click);

    /// <summary>A frame task that opens the window and hides it again when it has closed.</summary>
    internal IEnumerator Play() => PopUps.Play(this, Show);

    protected override void OnFrame(float seconds)
    {
        if (!_restartButton.IsInteractable)
            Offer();
    }

    private void Offer()
    {
        // Nobody has counted the points that have grown since the battle began.
        if (Player.ActPoint < AP && Player.APRemaindCoolTime == 0)
            ServerManager.Instance.GetCaptain();

        var canPay = Player.ActPoint >= AP;
        _restartButton.IsInteractable = canPay;
        _restartimage.Color = canPay ? Color.White : Gray;
    }

    private MissionData NoteMission()
    {
        var mission = Player.CurrentMission;
        _played = (mission.Difficulty, mission.ChapterNumber, mission.MissionIndex);
        return mission.Data!;
    }

    private bool StartMission()
    {
        var mission = Player.CurrentMission;
        mission.Set(_played.Difficulty, _played.ChapterNumber, _played.MissionIndex);
        return BattleStart.TryPay(mission);
    }
}
