/*
 * Animates the frame behind a result in a single run that starts only from the Inactive state.
 * Enabling the component sets that state and Show leaves it, so a second Show does nothing until
 * the component has been switched off and on again. Show puts the band and the lights at their
 * starting values; its task then fades in sky and title, opens the band and leaves the lights
 * pulsing.
 */
using System.Collections;

namespace Halvern.Battle.UI;

using Engine;
using Tarn;

/// <summary>The frame of a result: its sky and title fade in, then the band opens that holds the report.</summary>
public sealed class ResultWindowBackground : Component
{
    /// <summary>
    /// Height of the band at share 0. OpenWindow goes from here to the measured height: with a
    /// measured 223, a share of 0.5 gives 123.
    /// </summary>
    private const float WindowStart = 23;
    private const float OpenSeconds = 0.7f;
    private const float GlowSeconds = 1;

    internal bool _ignoreTimeScale;
    internal Graphic _background = null!;
    internal Graphic _title = null!;

    /// <summary>Flashes up with the title and dies away.</summary>
    internal Graphic _titleAdditive = null!;

    internal Rectangle _window = null!;
    internal Image _windowBackground = null!;
    internal Graphic _topLineLeft = null!;
    internal Graphic _topLineRight = null!;
    internal Graphic _bottomLineLeft = null!;
    internal Graphic _bottomLineRight = null!;
    internal Graphic _lightLeft = null!;
    internal Graphic _lightLeftAdditive = null!;
    internal Graphic _lightRight = null!;
    internal Graphic _lightRightAdditive = null!;

    /// <summary>One pulse of the additive lights.</summary>
    internal Curve _lightAlphaCurve = Curve.Linear(0, 1, 1, 1);

    private ShowState _state;
    private float? _windowEnd;

    /// <summary>Opens the frame, once each time it is switched on.</summary>
    public void Show()
    {
        if (_state != ShowState.Inactive)
            return;

        // Measured on the first Show only, because OpenWindow overwrites the height from then on.
        // It has to come before OpenWindow, which needs the value to be there.
        _windowEnd ??= _window.Height;
        OpenWindow(0);
        SetLights(0);
        _state = ShowState.Activating;
        this.StartTask(ShowFrameTask());
    }

    protected override void OnEnabled() => _state = ShowState.Inactive;

    protected override void OnDisabled() => _state = ShowState.NONE;

    private IEnumerator ShowFrameTask()
    {
        var reveal = new Reveal(_ignoreTimeScale);
        yield return reveal.To(alpha => _background.Alpha = _title.Alpha = _titleAdditive.Alpha = alpha);
        // Not yielded, so the flash dies away while the band is already opening.
        _titleAdditive.FadeTo(0, GlowSeconds).OnRealTime();
        yield return reveal.To(OpenWindow, OpenSeconds, EasingFunctionType.ExpoInOut);

        _state = ShowState.Active;
        yield return Reveal.OnRealTime.Repeat(SetLights, _lightAlphaCurve);
    }

    private void OpenWindow(float share)
    {
        _window.Height = float.Lerp(WindowStart, _windowEnd!.Value, share);
        _windowBackground.Alpha = _lightLeft.Alpha = _lightRight.Alpha = share;
        _topLineLeft.Alpha = _topLineRight.Alpha = _bottomLineLeft.Alpha = _bottomLineRight.Alpha = share;
    }

    private void SetLights(float alpha) => _lightLeftAdditive.Alpha = _lightRightAdditive.Alpha = alpha;
}
