using System;
using System.Collections;

namespace Halvern;

using Engine;
using Tarn;

/// <summary>
/// The frame of every dialog: it opens over a dimmed screen, waits for one of its buttons and closes again. The back
/// key presses its main button. All of it goes on while the game is paused.
/// </summary>
public sealed class ModalWindow : Component
{
    private const float Duration = 0.3f;

    internal Image _background = null!;
    internal Group _windowGroup = null!;
    internal Rectangle _window = null!;
    internal Button _button = null!;
    internal Button[] _additionalButtons = [];
    internal bool _processBackButton = true;
    internal Image[] _dotDecos = [];
    internal float _dotDecoInterval = 0.3f;
    internal Image? _lightDeco;
    internal float _lightDecoInterval = 1;

    /// <summary>Keeps touches away while the window moves.</summary>
    internal SceneObject _blocker = null!;

    /// <summary>How the window's frame comes and goes; none just fades.</summary>
    internal Unfolding? _unfolding;

    internal ShowState _state;

    private FrameTask? _dots;
    private FrameTask? _light;
    private bool _isClicked;

    /// <summary>Opens the window; the promise is kept when it has closed again.</summary>
    public Promise<NoValue> Show()
    {
        if (_state != ShowState.Inactive)
            return Promise.Reject<NoValue>(this, new InvalidOperationException("열려있을 때 호출할 수 없습니다."));

        StartDecorations();
        if (_processBackButton)
            BackButtonHandler.Instance.Push(OnBack);
        _background.Alpha = _windowGroup.Alpha = _window.Y = 0;
        _blocker.Active = true;
        _state = ShowState.Activating;
        return Promise.CreateFromFrameTask(this, Run());
    }

    /// <summary>The back key presses the main button, once the window is open.</summary>
    public void OnBack()
    {
        if (_state == ShowState.Active)
            _button.Click();
    }

    protected override void OnCreated()
    {
        _button.Clicked += OnClicked;
        foreach (var button in _additionalButtons)
            button.Clicked += OnClicked;
    }

    protected override void OnEnabled() => _state = ShowState.Inactive;

    protected override void OnDisabled()
    {
        _state = ShowState.NONE;
        _blocker.Active = false;
        BackButtonHandler.Remove(OnBack);
    }

    private IEnumerator Run()
    {
        _unfolding?.Open();
        yield return Slide(1, 10);

        _blocker.Active = false;
        _state = ShowState.Active;
        _isClicked = false;
        yield return Wait.Until(() => _isClicked);

        _blocker.Active = true;
        _state = ShowState.Inactivating;
        _unfolding?.Close();
        yield return Slide(0, 0);

        BackButtonHandler.Remove(OnBack);
        _blocker.Active = false;
        _state = ShowState.Inactive;
    }

    private Tween Slide(float alpha, float y)
    {
        _background.FadeTo(alpha, Duration).OnRealTime();
        _windowGroup.FadeTo(alpha, Duration).Eased(Ease.ExpoOut).OnRealTime();
        return _window.SlideToY(y, Duration).Eased(Ease.ExpoOut).OnRealTime();
    }

    private void OnClicked() => _isClicked = true;

    private void StartDecorations()
    {
        _dots?.Stop();
        _light?.Stop();
        _dots = this.StartTask(RunDots());
        _light = this.StartTask(BlinkLight());
    }

    /// <summary>Lights one dot after the other.</summary>
    private IEnumerator RunDots()
    {
        foreach (var dot in _dotDecos)
            dot.Alpha = 0;
        for (var lit = 0; _dotDecos.Length > 0; lit = (lit + 1) % _dotDecos.Length)
        {
            _dotDecos[lit].Alpha = 1;
            yield return new WaitForUnscaledSeconds(_dotDecoInterval);
            _dotDecos[lit].Alpha = 0;
        }
    }

    private IEnumerator BlinkLight()
    {
        for (var isLit = true; _lightDeco is not null; isLit = !isLit)
        {
            _lightDeco.Alpha = isLit ? 1 : 0;
            yield return new WaitForUnscaledSeconds(_lightDecoInterval);
        }
    }
}
