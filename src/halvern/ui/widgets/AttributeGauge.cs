/*
 * Plays the entrance of a stat's bar and then keeps the place about which its end may swing.
 * OnEnabled arms the gauge; Show then blanks the graphics and starts ShowFrameTask, which opens
 * the boxes and the outline, blinks the background and counts the bar up. The share of value to
 * maximum travels through that task into _fillAmount, from which OnPulsate works.
 */
using System;
using System.Collections;
using System.Numerics;

namespace Halvern.LobbyNew;

using Engine;
using Tarn;

/// <summary>A bar that shows how near a stat is to the most that it can be.</summary>
public sealed class AttributeGauge : Component
{
    private const float BoxStart = 20;
    private const float BoxEnd = 98;
    private const float BoxDelay = 0.1f;
    private const float PulseShare = 0.05f;

    internal Image _titleBackground = null!;
    internal Text _title = null!;
    internal Image _gaugeBackground = null!;
    internal Image _gauge = null!;
    internal Text _percent = null!;

    /// <summary>Takes the place of the percentage when the bar is full.</summary>
    internal Graphic _max = null!;

    internal Image _outline = null!;
    internal Image _valueBackground = null!;
    internal Text _value = null!;

    private ShowState _state;
    private Vector2? _outlineEnd;
    /// <summary>
    /// The share capped at 1: with 0.5 here, a pulse of 1 puts the fill at 0.55.
    /// </summary>
    private float _fillAmount;

    private static Reveal Steps => Reveal.OnGameTime;

    public void Init(string title) => _title.Value = title;

    /// <summary>Plays the entrance, once each time the gauge is switched on.</summary>
    public void Show(float value, float maxValue)
    {
        if (_state != ShowState.Inactive)
            return;

        // Not capped yet: 150 of 100 gives 1.5, which fills the bar to 1 and still counts as full.
        var share = value / Argument.Positive(maxValue);
        // Measured only once, because the entrance animates the outline and a later showing could
        // catch it midway.
        _outlineEnd ??= _outline.SceneObject.Rectangle.Size;
        foreach (var graphic in (Graphic[])[_titleBackground, _title, _gaugeBackground, _gauge, _percent, _outline, _valueBackground, _value])
            graphic.Alpha = 0;
        _gauge.Fill = 0;
        ShowMax(false);
        _value.Value = value.ToString("0", Application.PlayerCulture);
        _state = ShowState.Activating;
        this.StartTask(ShowFrameTask(share));
    }

    /// <summary>Lets the end of the bar swing about its place.</summary>
    public void OnPulsate(float value) => _gauge.Fill = value * PulseShare + _fillAmount;

    protected override void OnEnabled() => _state = ShowState.Inactive;

    protected override void OnDisabled() => _state = ShowState.NONE;

    private IEnumerator ShowFrameTask(float share)
    {
        // Neither box is waited for, so both open while the outline does.
        this.StartTask(OpenBox(_titleBackground, _title));
        this.StartTask(OpenBox(_valueBackground, _value));
        yield return Steps.Open(_outline, _outlineEnd!.Value);
        yield return Steps.Blink(_gaugeBackground);

        // A whole bar takes a second.
        _gauge.Alpha = _percent.Alpha = 1;
        _fillAmount = MathF.Min(share, 1);
        // Share and seconds are the same number here: a bar of 0.4 is done after 0.4 seconds.
        for (var elapsed = 0f; elapsed < _fillAmount; elapsed += Steps.FrameSeconds)
        {
            Fill(elapsed);
            yield return null;
        }
        // The loop stops short of the amount, so the exact end is set here; for a share of 0 this
        // is the only fill.
        Fill(_fillAmount);
        if (share >= 1)
        {
            ShowMax(true);
            this.StartTask(Steps.Blink(_max));
        }
        _state = ShowState.Active;
    }

    private static IEnumerator OpenBox(Image box, Text text)
    {
        yield return Steps.Wait(BoxDelay);
        yield return Steps.To(
            share =>
            {
                box.Alpha = share;
                // An eased share of 0.5 makes the box 59 wide.
                box.SceneObject.Rectangle.Width = float.Lerp(BoxStart, BoxEnd, share);
            },
            easing: EasingFunctionType.ExpoInOut);
        yield return Steps.FadeIn(text);
    }

    private void Fill(float share)
    {
        _gauge.Fill = share;
        _percent.Value = (share * 100).ToString("00", Application.PlayerCulture);
    }

    private void ShowMax(bool isShown) => (_max.SceneObject.Active, _percent.SceneObject.Active) = (isShown, !isShown);
}
