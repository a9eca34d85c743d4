/*
 * Plays the show for a new level inside a RewardWindow, which receives one coroutine for the full
 * show and one for the skipped one. Both run the same StartParts, the first waiting between the
 * parts and the second not, and both end in Settle, so they arrive at the same picture. Show must
 * come first: it hides what the last show left, fills in the texts and notes the width that
 * WidenLevelDeco needs. The flag _isPlaying keeps a second show from starting over a running one.
 */
using System.Collections;
using System.Collections.Generic;
using System.Linq;

namespace Halvern.LobbyNew;

using Engine;
using Tarn;

/// <summary>Celebrates a level that was just bought.</summary>
public sealed class LevelUpWindow : Component
{
    private const float FlashSeconds = 0.5f;

    internal RewardWindow _rewardWindow = null!;
    internal Image _titleEffect = null!;
    internal Image _titleEffectAdditive = null!;
    internal Graphic _title = null!;
    internal Image _titleGlow = null!;
    internal Graphic _titleAdditive = null!;
    internal Text _upgradeName = null!;
    internal Graphic _levelTitle = null!;
    internal Image _levelDeco = null!;
    internal Text _level = null!;

    internal Ring _innerCircle1 = null!;
    internal Ring _innerCircle2 = null!;
    internal Ring _innerCircle3 = null!;
    internal Ring _outerCircle1 = null!;
    internal Ring _outerCircle2 = null!;
    internal Ring _outerCircle3 = null!;
    internal Image _innerCircleGlow = null!;

    /// <summary>Must look the same after half a turn.</summary>
    internal Image _outerCircleRotator = null!;

    // Degrees a second.
    internal float _innerCircle1RotationSpeed = -10;
    internal float _outerCircle2RotationSpeed = -5;

    internal Curve _innerCircleGlowAlphaCurve = Curve.Linear(0, 1, 1, 1);

    /// <summary>A circle appears for as long as this one is.</summary>
    internal Curve _circleScaleCurve = Curve.Linear(0, 1, 0.3f, 1);

    internal Curve _circleAlphaCurve = Curve.Linear(0, 1, 0.3f, 1);
    internal Curve _circleAdditiveAlphaCurve = Curve.Linear(0, 1, 0.3f, 1);

    /// <summary>
    /// Set by Show, and cleared when the reward window's promise is kept or this component is
    /// disabled.
    /// </summary>
    private bool _isPlaying;
    /// <summary>
    /// Noted on the first show only, because WidenLevelDeco changes the same rectangle and a later
    /// reading could catch it half open.
    /// </summary>
    private float? _levelDecoEnd;

    private static Reveal Steps => Reveal.OnGameTime;

    /// <summary>
    /// The order is the order of appearance. StartParts waits for _outerCircle3 to finish, so that
    /// ring has to stay last.
    /// </summary>
    private Ring[] Rings => [_innerCircle1, _innerCircle2, _innerCircle3, _outerCircle1, _outerCircle2, _outerCircle3];

    /// <summary>Opens the window; the promise is kept when the player has closed it, or at once while it is busy.</summary>
    public Promise<NoValue> Show(string upgradeName, int level)
    {
        // A call while busy leaves the running show and its texts untouched.
        if (_isPlaying)
            return Promise.Resolve<NoValue>(this, default);

        _isPlaying = true;
        _levelDecoEnd ??= _levelDeco.SceneObject.Rectangle.Width;
        (_upgradeName.Value, _level.Value) = (upgradeName, $"{level}");
        Hide();
        return _rewardWindow.Show(OnShowFrameTask, OnSkipShowFrameTask).Then(_ => { _isPlaying = false; });
    }

    /// <summary>
    /// Without this, a show cut off before its promise is kept could leave the flag set, and later
    /// calls to Show would return at once.
    /// </summary>
    protected override void OnDisabled() => _isPlaying = false;

    private void Hide()
    {
        // A graphic that a part fades in belongs in this list, or it would be visible from the
        // start of the second show.
        Graphic[] graphics =
        [
            _titleEffect, _titleEffectAdditive, _title, _titleGlow, _titleAdditive,
            _upgradeName, _level, _levelDeco, _levelTitle, _innerCircleGlow, _outerCircleRotator,
        ];
        foreach (var graphic in graphics)
            graphic.Alpha = 0;
        foreach (var (circle, additive) in Rings)
        {
            circle.Alpha = additive.Alpha = 0;
            // The rotations leave the circles at some angle, so each show begins again from zero.
            circle.Transform.LocalAngles = default;
        }
    }

    private IEnumerator OnShowFrameTask()
    {
        foreach (var wait in StartParts())
            yield return wait;
        yield return Settle();
    }

    /// <summary>
    /// StartParts is lazy, so calling it alone would start nothing; Count runs it to its end.
    /// </summary>
    private IEnumerator OnSkipShowFrameTask()
    {
        // Going through them starts them all; nobody waits.
        _ = StartParts().Count();
        yield return Settle();
    }

    /// <summary>Starts one part after the other, and gives what the full show waits for between them.</summary>
    private IEnumerable<object> StartParts()
    {
        FlashTitle();
        yield return Reveal.Interval;
        this.StartTask(Steps.FadeIn(_upgradeName));
        yield return Reveal.Interval;
        this.StartTask(Steps.To(WidenLevelDeco, easing: EasingFunctionType.ExpoInOut));
        yield return Reveal.Interval;
        this.StartTask(Steps.FadeIn(_levelTitle));
        yield return Reveal.Interval;

        this.StartTask(Steps.To(alpha => _level.Alpha = alpha, 0.1f, EasingFunctionType.ExpoOut));
        // The number grows from 1.5 to 3 in 0.1 seconds, then drops to 1 in 0.2. When skipped,
        // both run at once, and the longer second one leaves the scale at 1.
        yield return ScaleLevel(1.5f, 3, 0.1f, EasingFunctionType.ExpoOut);
        yield return ScaleLevel(3, 1, 0.2f, EasingFunctionType.ExpoIn);

        UISoundManager.Instance.Play(UISounds.LevelUp);
        this.StartTask(FrameTasks.Rotate(_innerCircle1.Circle.Transform, _innerCircle1RotationSpeed));
        foreach (var ring in Rings)
        {
            var appearance = this.StartTask(ShowCircleFrameTask(ring.Circle, ring.Additive));
            if (ring == _outerCircle2)
                this.StartTask(FrameTasks.Rotate(ring.Circle.Transform, _outerCircle2RotationSpeed));
            // Rings follow each other by a tick, but the last is waited for until it has fully
            // appeared, so that Settle does not begin too early in the full show.
            yield return ring == _outerCircle3 ? appearance : Reveal.Tick;
        }
    }

    private IEnumerator Settle()
    {
        yield return Steps.Wait();
        // Hide sets the glow's alpha to 0 and nothing before this line raises it, so the glow
        // first shows here.
        this.StartTask(Steps.Repeat(alpha => _innerCircleGlow.Alpha = alpha, _innerCircleGlowAlphaCurve));
        this.StartTask(Steps.TurnInQuarters(_outerCircleRotator));
    }

    private void FlashTitle()
    {
        UISoundManager.Instance.Play(UISounds.NewLevel);
        _title.Alpha = _titleGlow.Alpha = 1;
        // The share runs from 0 to 1 while the copies fade out and grow. At 0.5 their alpha is
        // 0.5, the effect is 2.5 times as wide and the title copy 1.1 times as large.
        this.StartTask(Steps.To(
            share =>
            {
                _titleEffect.Alpha = _titleEffectAdditive.Alpha = _titleAdditive.Alpha = 1 - share;
                _titleEffectAdditive.Transform.SetLocalScaleX(float.Lerp(1, 4, share));
                _titleAdditive.Transform.SetLocalScaleXY(float.Lerp(1, 1.2f, share));
            },
            FlashSeconds, EasingFunctionType.ExpoOut));
    }

    private void WidenLevelDeco(float share)
    {
        _levelDeco.Alpha = share;
        // Opens from the width of the sprite's borders to the noted width: with 40 and 240, a
        // share of 0.5 gives 140.
        _levelDeco.SceneObject.Rectangle.Width = float.Lerp(_levelDeco.Sprite!.GetBorderSize().X, _levelDecoEnd!.Value, share);
    }

    private FrameTask ScaleLevel(float from, float to, float seconds, EasingFunctionType easing) =>
        this.StartTask(FrameTasks.To(scale => _level.Transform.SetLocalScaleXY(scale), seconds, from, to, easing));

    /// <summary>
    /// Linear easing leaves the shape of the movement to the three curves. Only the circle is
    /// scaled; its additive copy just changes alpha.
    /// </summary>
    private IEnumerator ShowCircleFrameTask(Image circle, Image circleAdditive) => Steps.To(
        share =>
        {
            circle.Alpha = At(_circleAlphaCurve, share);
            circleAdditive.Alpha = At(_circleAdditiveAlphaCurve, share);
            circle.Transform.SetLocalScaleXY(At(_circleScaleCurve, share));
        },
        _circleScaleCurve.Duration, EasingFunctionType.Linear);

    /// <summary>
    /// Stretches a curve over the whole appearance whatever its own length: for a duration of 0.3,
    /// a share of 0.5 reads it at 0.15.
    /// </summary>
    private static float At(Curve curve, float share) => curve.Evaluate(share * curve.Duration);

    /// <summary>A circle, and the copy that flashes where it appears.</summary>
    internal sealed record Ring(Image Circle, Image Additive);
}
