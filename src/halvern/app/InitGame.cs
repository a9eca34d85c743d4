/*
 * Takes the game from its first frame to the tutorial or the lobby. Run loads the shared data,
 * opens the game server and picks a login road by what StoredAccount holds. The roads lead to
 * IntoGame, which shows the title and hands over to SceneChanger; it reads the profile, as
 * LoadAchievements does, so a login has to come before both. OK and Cancel answer the account
 * window on which GameServicesOK waits: the first lets that road go on, the second stops it and
 * enters the game itself. Finish turns a failed promise into an exception.
 */
using System;
using System.Collections;
using System.IO;
using System.Runtime.ExceptionServices;

namespace Halvern;

using Engine;
using Tarn;

/// <summary>
/// Starts the game behind the title: loads what every scene needs, signs the player in, loads the profile and leads on.
/// Every restart comes back here.
/// </summary>
public sealed class InitGame : Component
{
    /// <summary>The stored setting that remembers that the player has seen or skipped the introduction.</summary>
    internal const string IntroductionSeen = "Intro.Seen";

    /// <summary>
    /// Static, so that it outlives this component: coming here again without a reset skips the
    /// title animation.
    /// </summary>
    private static bool _hasShownTitle;

    /// <summary>
    /// Nothing in this class assigns the screen, icon, animator or window, and they are used
    /// without a null check, so they must be set before the first frame.
    /// </summary>
    internal Image _blackScreen = null!;
    internal Image _loadingIcon = null!;
    internal Animator _animator = null!;
    internal float _animationDuration = 3;
    internal LoginAuthenticationWindow _popUPWindow = null!;

    /// <summary>
    /// Kept because Loading never ends by itself; IntoGame stops it.
    /// </summary>
    private FrameTask? _loading;
    /// <summary>
    /// Set only on the road that may show the account window, so that Cancel can stop it there.
    /// </summary>
    private FrameTask? _gameServicesOK;

    static InitGame() => Loop.Resetting += static () => _hasShownTitle = false;

    /// <summary>Takes the captain that belongs to the game-services account.</summary>
    public void OK() => this.StartTask(OkMyGameServicesIDData());

    /// <summary>Keeps the captain of this device.</summary>
    public void Cancel() => this.StartTask(CancelMyGameServicesIDData());

    protected override void OnFirstFrame() => this.StartTask(Run());

    private IEnumerator Run()
    {
        FitBackdrop();
        _loading = this.StartTask(Loading());
        // Holds the title animation back until IntoGame rebinds the animator and plays it.
        _animator.Stop();
        yield return null;
        while (!Application.HasFocus)
            yield return null;

        // Opened here but waited for only after the loading below, so neither has to be finished
        // before the other starts.
        var server = GameServers.Open();
        yield return Game.Instance.LoadAhead();
        yield return Finish(Game.Instance.Init(restartOnUnhandledException: true));
        yield return server;
        // A loop, because the reopened server may report damage again. The player closes a notice
        // each time before the next try.
        while (server.Error is DamagedProgressException damage)
        {
            var text = damage.HasCopy ? "StartFailure_SaveDamaged" : "StartFailure_SaveLost";
            yield return NoticeWindow.Instance.ShowNext("", StringTable.GetText(text), "warn");
            server = GameServers.Open();
            yield return server;
        }
        // Damage can't reach this point, as the loop ends only without it. Any other error ends
        // the start here, before a login is tried.
        if (server.Error is { } error)
        {
            StartFailure.Tell(TextOf(error), error.Message);
            yield break;
        }

        // The market connection is asked first, so a stored MarketID matters here only while that
        // is off: empty leads to the guest login, anything else to the sign-in.
        this.StartTask(StoredAccount.IsConnectMarket ? GameServicesAuthentication() : StoredAccount.MarketID == "" ? GuestLogin() : SignInLogin());
    }

    /// <summary>
    /// Subclasses of IOException, such as FileNotFoundException, get the folder text too; the last
    /// arm takes whatever is left, so no error goes without a text.
    /// </summary>
    private static string TextOf(Exception serverFailure) => serverFailure switch
    {
        AlreadyRunningException => "StartFailure_Running",
        IOException or UnauthorizedAccessException => "StartFailure_SaveFolder",
        _ => "StartFailure_GameServer",
    };

    /// <summary>The backdrop covers the whole screen and keeps its shape.</summary>
    private void FitBackdrop()
    {
        // The larger of the two factors wins, so the picture overflows on one axis instead of
        // leaving a gap. A 1000 x 1000 image on a 1920 x 1080 canvas has factors 1.92 and 1.08 and
        // becomes 1920 x 1920. Without a sprite the factor is 1 and the size is the canvas's own.
        var canvas = Canvas.Of(_blackScreen.SceneObject)!.SceneObject.Rectangle.Size;
        var image = _blackScreen.Sprite?.Size ?? canvas;
        _blackScreen.SceneObject.Rectangle.Size = image * MathF.Max(canvas.X / image.X, canvas.Y / image.Y);
    }

    private IEnumerator Loading()
    {
        while (true)
        {
            yield return new WaitForUnscaledSeconds(0.2f);
            _loadingIcon.Enabled = !_loadingIcon.Enabled;
        }
    }

    private IEnumerator GuestLogin()
    {
        yield return 0.1f;
        yield return Finish(PlayerManager.Instance.Login());
        yield return 1f;
        this.StartTask(IntoGame());
    }

    private IEnumerator SignInLogin()
    {
        yield return Finish(PlayerManager.Instance.SignIn());
        yield return 1f;
        this.StartTask(IntoGame());
    }

    private IEnumerator GameServicesAuthentication()
    {
        yield return null;
        // This routine ends once the callbacks are registered; whichever is called starts the next
        // road. Without a stored MarketID the device's captain logs in and may have to be bound,
        // otherwise the stored one signs in.
        SocialHelper.Instance.Authenticate().Then(
            _ =>
            {
                if (StoredAccount.MarketID == "")
                    _gameServicesOK = this.StartTask(GameServicesOK());
                else
                    this.StartTask(GameServicesOKSignIn());
            },
            _ =>
            {
                // Turned off before the fallback, so that Run, reading this setting, would no
                // longer choose the market road.
                StoredAccount.IsConnectMarket = false;
                this.StartTask(GuestLogin());
            });
    }

    /// <summary>Binds the user to the captain of this device, unless the user has another one already.</summary>
    private IEnumerator GameServicesOK()
    {
        yield return Finish(PlayerManager.Instance.Login());
        var answer = ServerManager.Instance.Authentication(SocialHelper.Instance.UserId);
        yield return null;
        // Only this answer opens the window. With any other the captain that has just logged in is
        // kept and the road goes straight on.
        if (answer == ServerManager.AuthenticationType.at_401)
        {
            _popUPWindow.SceneObject.Active = true;
            _popUPWindow.Init(SocialHelper.Instance.UserName);
            yield return _popUPWindow.Show();
        }
        yield return null;
        yield return LoadAchievements();
        this.StartTask(IntoGame());
    }

    private IEnumerator GameServicesOKSignIn()
    {
        yield return Finish(PlayerManager.Instance.SignIn());
        yield return LoadAchievements();
        this.StartTask(IntoGame());
    }

    /// <summary>The road that waits for the window goes on with the new captain.</summary>
    private IEnumerator OkMyGameServicesIDData()
    {
        StoredAccount.MarketID = SocialHelper.Instance.UserId;
        StoredAccount.IsConnectMarket = true;
        yield return Finish(PlayerManager.Instance.SignIn());
    }

    private IEnumerator CancelMyGameServicesIDData()
    {
        StoredAccount.IsConnectMarket = false;
        StoredAccount.MarketID = "";
        // Stopped before the game is entered below; otherwise the waiting road could go on as well
        // and start IntoGame a second time.
        _gameServicesOK?.Stop();
        yield return 1f;
        SocialHelper.Instance.SignOut();
        yield return null;
        this.StartTask(IntoGame());
    }

    private static IEnumerator LoadAchievements()
    {
        Log.Plain("Loading the achievements.");
        var achievements = SocialHelper.Instance.Achievements;
        var player = PlayerManager.Instance;
        // The steps come from the loaded profile and are set before the request below. After OK
        // they are read from the player as it is once the window's wait has ended.
        achievements.SurvivalCompleteCount.Steps = player.Survival.CompleteCount;
        achievements.SkillUseCount.Steps = player.Stats.SkillUseCount;
        achievements.EnhanceUseCount.Steps = player.Stats.EnhanceUseCount;
        yield return SocialHelper.Instance.LoadAchievements();
    }

    private IEnumerator IntoGame()
    {
        // The player reads why the game starts again.
        if (ServerManager.Instance.HasFailed)
            yield break;
        if (!ServerManager.Instance.IsLogin)
            throw new InvalidOperationException("Nobody enters the game without a captain.");

        // Stopped before the icon is hidden, as the blinking could switch it on again.
        _loading?.Stop();
        var target = PlayerManager.Instance.TutorialComplete ? SceneType.Lobby : SceneType.Tutorial;
        if (DebugOptions.Current.SkipIntro)
        {
            SceneChanger.Load(target);
            yield break;
        }

        if (!_hasShownTitle)
        {
            _hasShownTitle = true;
            _blackScreen.Enabled = false;
            _loadingIcon.Enabled = false;
            _animator.Rebind();
            _animator.Play("Logo Title");
            yield return _animationDuration;
        }
        yield return FadeScreen.Instance.FadeOut();
        // The setting is only read here; until it is stored as true, the cut scene plays before
        // the target. An empty name means none.
        SceneChanger.Load(Settings.Get(IntroductionSeen, false) ? "" : "decoscene01", target);
    }

    /// <summary>Waits for a promise and raises its error, which starts the game again.</summary>
    private static IEnumerator Finish(Promise<NoValue> promise)
    {
        yield return promise;
        // Waiting alone doesn't raise the error, so it is checked here. It is thrown with its
        // original stack trace.
        if (promise.Error is { } error)
            ExceptionDispatchInfo.Throw(error);
    }
}
