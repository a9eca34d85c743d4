using System;
using System.Collections;

namespace Halvern.Battle.UI;

using Engine;
using Tarn;

/// <summary>Opens a chapter on a black cover: first its number and title, then its story, read by a voice.</summary>
public sealed class StoryScreen : Component
{
    private const float TitleRest = 0.5f;
    private const float StoryFadeIn = 1.5f;
    private const float StoryFadeOut = 1;
    private const float CoverFadeOut = 2;

    /// <summary>Seconds that the story stays after the voice has ended.</summary>
    private const float SilenceAfterVoice = 2;

    internal Text _chapterNumberText = null!;
    internal Text _chapterTitleText = null!;
    internal Text _chapterStoryText = null!;
    internal Image _blackScreen = null!;

    /// <summary>Shown while it can end the story.</summary>
    internal SceneObject _skipButton = null!;

    /// <summary>Seconds in which number and title come and go.</summary>
    internal float _titleTime = 5;

    /// <summary>Seconds that the story stays; a voice brings its own.</summary>
    internal float _storyTime = 10;

    private AudioSource _prologurAudioSource = null!;
    private bool _isPlaying;
    private bool _isOver;

    /// <summary>The promise is kept when the cover has gone, or at once while another show runs.</summary>
    /// <param name="chapterNumber">From 1.</param>
    public Promise<NoValue> Show(int chapterNumber)
    {
        if (_isPlaying)
            return Promise.Resolve<NoValue>(this, default);

        _isPlaying = true;
        // The numbers of the three chapters come first, then their titles, then their stories.
        _chapterNumberText.Value = StringTable.GetText($"Chapter_Story_0{chapterNumber}");
        _chapterTitleText.Value = StringTable.GetText($"Chapter_Story_0{chapterNumber + 3}");
        _chapterStoryText.Value = StringTable.GetText($"Chapter_Story_0{chapterNumber + 6}");
        _chapterNumberText.Alpha = _chapterTitleText.Alpha = _chapterStoryText.Alpha = 0;
        _blackScreen.Alpha = 1;
        _skipButton.Active = false;
        this.StartTask(PlayPeologueFrameTask(VoicePathOf(chapterNumber)));
        return Promise.CreateFromFrameTask(this, ShowFrameTask());
    }

    public void OnClickSkip()
    {
        UISoundManager.Instance.Play(UISounds.Click);
        _prologurAudioSource.Stop();
        _isOver = true;
    }

    internal static string VoicePathOf(int chapterNumber) => $"{Constants.VoiceRoot}Ch{chapterNumber}_Prologue";

    protected override void OnCreated() => _prologurAudioSource = Require<AudioSource>();

    protected override void OnDisabled()
    {
        _isPlaying = false;
        if (_prologurAudioSource.Clip is not { } voice)
            return;

        _prologurAudioSource.Clip = null;
        Resources.Release(voice);
    }

    private IEnumerator ShowFrameTask()
    {
        yield return Reveal.OnRealTime.Wait();
        yield return Fade(alpha => _chapterNumberText.Alpha = _chapterTitleText.Alpha = alpha, _titleTime / 2, from: 0, to: 1);
        yield return Reveal.OnRealTime.Wait(TitleRest);
        yield return Fade(alpha => _chapterNumberText.Alpha = _chapterTitleText.Alpha = alpha, _titleTime / 2, from: 1, to: 0);
        yield return Reveal.OnRealTime.Wait(TitleRest);

        var timer = this.StartTask(FrameTasks.Delay(() => _isOver = true, _storyTime, ignoreTimeScale: true));
        _prologurAudioSource.Play();
        yield return Fade(alpha => _chapterStoryText.Alpha = alpha, StoryFadeIn, from: 0, to: 1);

        (_isOver, _skipButton.Active) = (false, true);
        yield return Wait.Until(() => _isOver);
        timer.Stop();
        _skipButton.Active = false;

        yield return Fade(alpha => _chapterStoryText.Alpha = alpha, StoryFadeOut, from: 1, to: 0);
        yield return Fade(alpha => _blackScreen.Alpha = alpha, CoverFadeOut, from: 1, to: 0);
        _isPlaying = false;
    }

    /// <summary>Has the voice ready long before the story begins.</summary>
    private IEnumerator PlayPeologueFrameTask(string musicPath) => GameResources.RequireLater<AudioClip>(
        Argument.NotEmpty(musicPath), voice => (_prologurAudioSource.Clip, _storyTime) = (voice, voice.Seconds + SilenceAfterVoice));

    private static IEnumerator Fade(Action<float> setter, float seconds, float from, float to) =>
        FrameTasks.To(setter, seconds, from, to, EasingFunctionType.Linear, ignoreTimeScale: true);
}
