using System;
using System.Collections;
using System.Numerics;

namespace Halvern;

using Engine;
using Tarn;

/// <summary>
/// The frame in which rewards, unlocks and new levels are presented: it zooms in, lets its owner fill it and closes on
/// a touch, Enter or the back key. Hiding it afterwards is its owner's part.
/// </summary>
public sealed class RewardWindow : Component
{
    private const float PromptSeconds = 0.1f;

    internal bool _ignoreTimeScale;
    internal Group _canvasGroup = null!;
    internal Button _button = null!;
    internal Image _background = null!;
    internal Image _window = null!;
    internal Image _windowDeco = null!;
    internal Image _touchTextOutline = null!;
    internal Text _touchText = null!;

    /// <summary>Keeps touches away while the window moves.</summary>
    internal SceneObject _blocker = null!;

    internal ShowState _state;

    private bool _isFirst = true;
    private Vector2 _windowStart;
    private Vector2 _windowEnd;
    private Vector2 _windowDecoStart;
    private Vector2 _windowDecoEnd;
    private Vector2 _touchTextOutlineStart;
    private Vector2 _touchTextOutlineEnd;
    private bool _isClicked;

    /// <summary>Whether it follows the player's clock, as its owner's animations then must too.</summary>
    public bool IgnoreTimeScale => _ignoreTimeScale;

    private Reveal Steps => new(_ignoreTimeScale);

    /// <summary>Opens the window; the promise is kept when the player has closed it, or at once if it isn't free.</summary>
    /// <param name="onShow">Makes the frame task that fills the window.</param>
    /// <param name="onSkipShow">The same for those who have shortened the show; none takes the first.</param>
    public Promise<NoValue> Show(Func<IEnumerator> onShow, Func<IEnumerator>? onSkipShow = null)
    {
        ArgumentNullException.ThrowIfNull(onShow);
        if (_state != ShowState.Inactive)
            return Promise.Resolve<NoValue>(this, default);

        if (_isFirst)
            Measure();
        _touchText.Value = StringTable.GetText("RewardWindow_TouchScreen");
        _canvasGroup.Alpha = 1;
        _windowDeco.Alpha = _touchTextOutline.Alpha = _touchText.Alpha = 0;
        _windowDeco.SceneObject.Rectangle.Size = _windowDecoStart;
        _touchTextOutline.SceneObject.Rectangle.Size = _touchTextOutlineStart;
        _blocker.Active = true;
        _state = ShowState.Activating;
        BackButtonHandler.Instance.Push(OnBack);
        var isShort = DebugOptions.Current.SkipLevelUpPopUp;
        return Promise.CreateFromFrameTask(this, Run(isShort ? onSkipShow ?? onShow : onShow, isShort));
    }

    protected override void OnCreated() => _button.Clicked += OnClicked;

    protected override void OnEnabled() => _state = ShowState.Inactive;

    protected override void OnDisabled()
    {
        _state = ShowState.NONE;
        BackButtonHandler.Remove(OnBack);
    }

    private void OnClicked() => _isClicked = true;

    private void OnBack()
    {
        if (_state == ShowState.Active)
            _button.Click();
    }

    private void Measure()
    {
        _isFirst = false;
        _windowEnd = _window.SceneObject.Rectangle.Size;
        _windowStart = _windowEnd / 2;
        (_windowDecoStart, _windowDecoEnd) = (_windowDeco.Sprite!.GetBorderSize(), _windowDeco.SceneObject.Rectangle.Size);
        (_touchTextOutlineStart, _touchTextOutlineEnd) = (_touchTextOutline.Sprite!.GetBorderSize(), _touchTextOutline.SceneObject.Rectangle.Size);
    }

    private IEnumerator Run(Func<IEnumerator> onShow, bool isShort)
    {
        try
        {
            UISoundManager.Instance.Play(UISounds.Gift);
            this.StartTask(Steps.To(alpha => _background.Alpha = alpha, easing: EasingFunctionType.Linear));
            yield return Play(isShort, ZoomIn(), Steps.Blink(_windowDeco), Steps.Grow(_windowDeco, _windowDecoStart, _windowDecoEnd));
            yield return onShow();
            yield return Play(
                isShort,
                Steps.Blink(_touchTextOutline),
                Steps.Grow(_touchTextOutline, _touchTextOutlineStart, _touchTextOutlineEnd, PromptSeconds),
                Steps.FadeIn(_touchText, PromptSeconds));
            yield return WaitForTouch();
            yield return FadeOut();
        }
        finally
        {
            // Also after an error in what the owner shows.
            _blocker.Active = false;
        }
    }

    /// <summary>Plays one step after the other, or all at once without waiting for them.</summary>
    private IEnumerator Play(bool isShort, params IEnumerator[] steps)
    {
        foreach (var step in steps)
        {
            if (isShort)
                this.StartTask(step);
            else
                yield return step;
        }
    }

    private IEnumerator WaitForTouch()
    {
        _blocker.Active = false;
        _state = ShowState.Active;
        _isClicked = false;
        yield return Wait.Until(() => _isClicked);
    }

    private IEnumerator FadeOut()
    {
        _blocker.Active = true;
        _state = ShowState.Inactivating;
        UISoundManager.Instance.Play(UISounds.GiftClosed);
        yield return Steps.To(share => _canvasGroup.Alpha = 1 - share);
        BackButtonHandler.Remove(OnBack);
        _state = ShowState.Inactive;
    }

    private IEnumerator ZoomIn() => Steps.To(
        share => (_window.Alpha, _window.SceneObject.Rectangle.Size) = (share, Vector2.Lerp(_windowStart, _windowEnd, share)),
        easing: EasingFunctionType.ExpoInOut);
}
