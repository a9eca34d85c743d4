/*
 * Plays one cut scene on timed tasks. The first frame hides what comes later, then starts the
 * curtain's task and, if time allows, two for the skip button. Meanwhile texts, images and sounds
 * are called for from outside, and each text or image fades in and out on a task of its own. The
 * curtain's end and the skip button both lead to Finish, which stores the seen setting before it
 * completes OnFinished.
 */
using System;
using System.Collections;
using System.Globalization;

namespace Halvern;

using Engine;
using R3;
using Tarn;

/// <summary>
/// Runs a cut scene: lifts and lowers its curtain, lets the player skip it and shows what its animation calls for.
/// </summary>
public sealed class CutSceneController : ComponentSingleton<CutSceneController>
{
    private const float ButtonRest = -10;
    private const float ButtonHidden = 170;
    private const float ButtonSeconds = 0.7f;

    internal Button _button = null!;
    internal float _buttonStartTime = 1;
    internal float _buttonEndTime = 1;
    internal Image _skipBlackScreen = null!;
    internal Image _blackScreen = null!;
    internal float _blackScreenStartFadeDuration = 1;
    internal float _blackScreenEndFadeDuration = 1;
    internal float _animationDuration;
    internal Text _text = null!;
    internal Text _centerText = null!;
    internal Image[] _images = [];
    internal AudioSource[] _sounds = [];

    /// <summary>The stored setting that remembers that it was played to its end or skipped; empty is none.</summary>
    internal string _seenSetting = "";

    private readonly Subject<NoValue> _subject = new();
    private int _sleepTimeout;

    public override bool IsGlobal => false;

    /// <summary>Completes, without a value, once the cut scene has ended or was skipped.</summary>
    public Observable<NoValue> OnFinished => _subject;

    /// <summary>Skips the rest.</summary>
    public void OnClick()
    {
        // Keeps a second click from starting another fade and another Finish.
        _button.IsInteractable = false;
        // Finish waits for the fade, so subscribers to OnFinished take over behind a black screen.
        _skipBlackScreen.FadeTo(1, 1).WhenDone(Finish);
    }

    public void PlaySound(int index)
    {
        // Without sounds the call does nothing; with some, an index outside the array throws.
        if (_sounds.Length > 0)
            _sounds[index].Play();
    }

    /// <param name="args">The image's index and its seconds, fades included.</param>
    public void ShowImage(string args)
    {
        var (index, seconds) = Split(args);
        Show(_images[int.Parse(index, CultureInfo.InvariantCulture)], seconds);
    }

    /// <param name="args">The id of the text and its seconds, fades included.</param>
    public void ShowTextCenter(string args) => Show(_centerText, args);

    /// <inheritdoc cref="ShowTextCenter"/>
    public void ShowText(string args) => Show(_text, args);

    protected override void OnCreated()
    {
        base.OnCreated();
        // ShowText and ShowTextCenter look their ids up in this table.
        if (!StringTable.Instance.IsLoaded)
            StringTable.Instance.Load("");
    }

    protected override void OnEnabled()
    {
        // Must be read before it is overwritten, as OnDisabled puts this value back.
        _sleepTimeout = Application.ScreenSleepTimeout;
        Application.ScreenSleepTimeout = SleepTimeout.Never;
    }

    protected override void OnDisabled() => Application.ScreenSleepTimeout = _sleepTimeout;

    protected override void OnFirstFrame()
    {
        _button.SceneObject.Active = false;
        // _blackScreen is left out on purpose of order: Play fades it away later.
        Graphic[] hidden = [_skipBlackScreen, _text, _centerText, .. _images];
        foreach (var graphic in hidden)
            graphic.Alpha = 0;
        foreach (var sound in _sounds)
            sound.Stop();

        // With both times at 1, a scene of 10 seconds shows the button from 1 to 9; one of 2
        // seconds gives 1 > 1 and never shows it.
        if (_animationDuration - _buttonEndTime > _buttonStartTime)
        {
            this.StartTask(ShowButton());
            this.StartTask(HideButton());
        }
        this.StartTask(Play());
    }

    private IEnumerator ShowButton()
    {
        yield return _buttonStartTime;
        _button.SceneObject.Active = true;
        _button.SceneObject.Rectangle.SlideToX(ButtonRest, ButtonSeconds).From(ButtonHidden).Eased(Ease.ExpoOut);
    }

    private IEnumerator HideButton()
    {
        yield return _animationDuration - _buttonEndTime;
        // Waits for the slide to end, or the button would vanish before it had moved.
        yield return _button.SceneObject.Rectangle.SlideToX(ButtonHidden, ButtonSeconds).Eased(Ease.ExpoOut);
        _button.SceneObject.Active = false;
    }

    private IEnumerator Play()
    {
        yield return _blackScreenStartFadeDuration;
        _blackScreen.FadeTo(0, 1);
        // The three waits add up to _animationDuration: 1 + 8 + 1 for 10 seconds. The two
        // durations set only the waits; the fades are given a fixed 1.
        yield return _animationDuration - (_blackScreenStartFadeDuration + _blackScreenEndFadeDuration);
        _blackScreen.FadeTo(1, 1);
        yield return _blackScreenEndFadeDuration;
        Finish();
    }

    private void Finish()
    {
        if (_seenSetting != "")
            Settings.Set(_seenSetting, true);
        _subject.OnCompleted();
    }

    private void Show(Text text, string args)
    {
        var (id, seconds) = Split(args);
        text.Value = StringTable.GetText(id);
        Show(text, seconds);
    }

    private void Show(Graphic graphic, float seconds) => this.StartTask(ShowFrameTask(graphic, seconds));

    private static IEnumerator ShowFrameTask(Graphic graphic, float seconds)
    {
        const float FadeSeconds = 1;
        for (var time = 0f; time < seconds; time += Clock.FrameSeconds)
        {
            // The nearer end sets the alpha: of 4 seconds, 0.5 gives 0.5, 2 gives 1 and 3.75 gives
            // 0.25. Below 2 seconds it never becomes opaque.
            graphic.Alpha = Maths.Clamp01(MathF.Min(time, seconds - time) / FadeSeconds);
            yield return null;
        }
        graphic.Alpha = 0;
    }

    private static (string What, float Seconds) Split(string args)
    {
        // "3, 2.5" gives "3" and 2.5. The comma separates, so decimals need a point, and an id
        // can't hold blanks. A missing second part throws.
        var parts = args.Split([',', ' '], StringSplitOptions.RemoveEmptyEntries);
        return (parts[0], float.Parse(parts[1], CultureInfo.InvariantCulture));
    }
}
