/*
 * Shows and stores the player's settings and handles signing in to the game services. Show copies
 * the stored settings into the controls, and its promise finishes the work when the window closes.
 * The sound switches store at once, while a language is only previewed until SpeakChosenLanguage
 * stores it on closing, on leaving for the tutorial or in LoadData. A sign-in runs from the button
 * through Reset, which compares the account with the stored id and, if there is none yet, lets
 * Bind ask the server.
 */
using System;
using System.Collections;

namespace Halvern.LobbyNew;

using Engine;
using Tarn;
using static Halvern.StringTable;

/// <summary>
/// The player's choices: sound, language, sign-in, and a way back into the tutorial. All of them last over restarts; a
/// new language is spoken when the window closes.
/// </summary>
public sealed class OptionWindow : Component
{
    internal ModalWindow _modalWindow = null!;
    internal LoginAuthenticationWindow _popUPWindow = null!;
    internal Text _title = null!;
    internal Text _verText = null!;
    internal Button _gameServicesButton = null!;
    internal Image _gameServicesOff = null!;
    internal Image _gameServicesOn = null!;
    internal Text _gameServicesToggleText = null!;
    internal Toggle _bgmToggle = null!;
    internal Text _bgmToggleText = null!;
    internal Toggle _fxToggle = null!;
    internal Text _fxToggleText = null!;
    internal Button _tutorialButton = null!;
    internal Text _tutorialButtonText = null!;
    internal Button _languageLeftButton = null!;
    internal Button _languageRightButton = null!;
    internal Text _languageText = null!;

    /// <summary>One for each language; that of the chosen one shines.</summary>
    internal Image[] _languageDots = [];

    /// <summary>
    /// The dots follow the order of this array.
    /// </summary>
    private readonly Language[] _languages = Enum.GetValues<Language>();
    /// <summary>
    /// The language on display, which may differ from the stored one until SpeakChosenLanguage
    /// runs.
    /// </summary>
    private int _languageIndex;
    /// <summary>
    /// Up from Show until the window closes or is disabled. It refuses a second Show and keeps the
    /// switches and the sign-in button from acting outside that time.
    /// </summary>
    private bool _isPlaying;

    private static SocialHelper Account => SocialHelper.Instance;

    public void Init()
    {
        _title.Value = GetText("OptionWindow");
        _bgmToggleText.Value = GetText("OptionWindow_Bgm");
        _fxToggleText.Value = GetText("OptionWindow_Fx");
        _tutorialButtonText.Value = GetText("OptionWindow_Tutorial");
        _verText.Value = "ver " + Application.Version;
    }

    /// <summary>Opens the window; the promise is kept when it has closed. Fails while it is open.</summary>
    public Promise<NoValue> Show()
    {
        if (_isPlaying)
            return PopUps.Refuse(this);

        SetGameServicesToggle(Account.Authenticated);
        _bgmToggle.IsOn = Options.Instance.MusicEnabled;
        _fxToggle.IsOn = Options.Instance.SfxEnabled;
        _languageIndex = Array.IndexOf(_languages, Options.Instance.Language);
        ShowLanguage();

        // Raised only after the switches have their values; earlier, setting them would click and
        // store as if the player had done it.
        _isPlaying = true;
        // A new language reloads the lobby, because texts that are already written, such as those
        // from Init, don't change with the table.
        return _modalWindow.Show().Then(_ =>
        {
            // The window is hidden before the screen is covered: the fade screen goes on alone.
            if (SpeakChosenLanguage())
                FadeScreen.Instance.FadeOut().Done(_ => SceneChanger.Load(SceneType.Lobby));
            _isPlaying = false;
        });
    }

    public void OnClickClose() => PlayClick();

    /// <summary>
    /// Only changes what is shown; signing in or out and storing the result is left to the callers.
    /// </summary>
    public void SetGameServicesToggle(bool authenticated)
    {
        (_gameServicesOff.SceneObject.Active, _gameServicesOn.SceneObject.Active) = (!authenticated, authenticated);
        _gameServicesButton.IsSelected = authenticated;
        _gameServicesToggleText.Value = GetText(authenticated ? "OptionWindow_GameServicesOn" : "OptionWindow_GameServicesOff");
    }

    /// <summary>Takes the outcome of a sign-in.</summary>
    public void Reset(bool authenticated)
    {
        StoredAccount.IsConnectMarket = authenticated;
        SetGameServicesToggle(authenticated);
        if (!authenticated)
            return;

        // With no id stored, the account may be bound. If A is stored and the player signs in as
        // B, B is signed out and the button shows off again. If the ids match, the player simply
        // stays signed in.
        if (StoredAccount.MarketID == "")
        {
            Bind();
        }
        else if (StoredAccount.MarketID != Account.UserId)
        {
            Account.SignOut();
            SetGameServicesToggle(false);
        }
    }

    /// <summary>Starts the game again with the captain that belongs to the account.</summary>
    public void LoadData()
    {
        StoredAccount.MarketID = Account.UserId;
        StoredAccount.IsConnectMarket = true;
        // The answer isn't needed, since the restart follows either way; the call is there to
        // store the choice.
        SpeakChosenLanguage();
        Game.Instance.Restart();
    }

    /// <summary>Keeps the present captain, without the account.</summary>
    public void CancelLoadData()
    {
        StoredAccount.IsConnectMarket = false;
        if (Account.Authenticated)
            this.StartTask(WaitSignOut());
    }

    public IEnumerator WaitSignOut()
    {
        Account.SignOut();
        yield return null;
        SetGameServicesToggle(false);
    }

    protected override void OnCreated()
    {
        _gameServicesButton.Clicked += OnClickGameServices;
        _bgmToggle.Changed += isOn => OnSwitched(() => Options.Instance.MusicEnabled = isOn);
        _fxToggle.Changed += isOn => OnSwitched(() => Options.Instance.SfxEnabled = isOn);
        _tutorialButton.Clicked += OnClickTutorial;
        _languageLeftButton.Clicked += () => ChangeLanguage(-1);
        _languageRightButton.Clicked += () => ChangeLanguage(1);
    }

    /// <summary>
    /// Without this, a window that is disabled before its promise is kept would refuse each later
    /// Show.
    /// </summary>
    protected override void OnDisabled() => _isPlaying = false;

    private void Bind()
    {
        // On any answer but these two no id is stored, so the next successful sign-in asks the
        // server again.
        switch (ServerManager.Instance.Authentication(Account.UserId))
        {
            case ServerManager.AuthenticationType.at_200:
                StoredAccount.MarketID = Account.UserId;
                break;
            case ServerManager.AuthenticationType.at_401:
                _popUPWindow.Init(Account.UserName);
                this.StartTask(PopUps.Play(_popUPWindow, _popUPWindow.Show));
                break;
        }
    }

    private void OnClickGameServices()
    {
        if (!_isPlaying)
            return;
        PlayClick();
        if (!Account.Authenticated)
        {
            Account.Authenticate().Done(_ => Reset(true), _ => Reset(false));
            return;
        }
        // The stored id stays, so a later sign-in is still checked against it.
        Account.SignOut();
        SetGameServicesToggle(false);
    }

    private void OnSwitched(Action store)
    {
        // While the window opens, its switches only take over the settings.
        if (!_isPlaying)
            return;
        PlayClick();
        store();
    }

    private void OnClickTutorial() => Departure.FadeOut().Done(_ =>
    {
        // This way out loads another scene without waiting for the window to close, so the
        // language has to be stored here.
        SpeakChosenLanguage();
        SceneChanger.Load(SceneType.Tutorial);
    });

    private void ChangeLanguage(int step)
    {
        PlayClick();
        // Adding the length keeps the sum from going negative, as % in C# keeps the sign. With 3
        // languages, a step left from 0 gives (0 - 1 + 3) % 3 = 2, and a step right from 2 gives 6
        // % 3 = 0.
        _languageIndex = (_languageIndex + step + _languages.Length) % _languages.Length;
        ShowLanguage();
    }

    private void ShowLanguage()
    {
        _languageText.Value = StringTable.Languages[_languages[_languageIndex]];
        for (var i = 0; i < _languageDots.Length; i++)
        {
            var isChosen = i == _languageIndex;
            _languageDots[i].Sprite = Resources.Load<Sprite>(isChosen ? "frames/diamond" : "frames/dot");
            _languageDots[i].Transform.LocalScale = new(isChosen ? 1.25f : 1);
        }
    }

    /// <summary>Answers whether it is a new one, which the next scene speaks.</summary>
    private bool SpeakChosenLanguage()
    {
        // An unchanged choice, even after stepping away and back, leaves the table loaded and
        // spares the lobby a reload.
        if (_languages[_languageIndex] == Options.Instance.Language)
            return false;

        Options.Instance.Language = _languages[_languageIndex];
        StringTable.Instance.Unload();
        StringTable.Instance.Load("");
        return true;
    }

    private static void PlayClick() => UISoundManager.Instance.Play(UISounds.Click);
}
