/*
 * Plays the announcement of one reward inside a RewardWindow, whose promise marks the end of the
 * show. Show sets the texts, makes the parts transparent and hands over OnShowFrameTask, which
 * starts one tween after another through Begin and spaces them with WaitForNext. The tweens
 * overwrite widths and positions, so the resting values are measured once, before the first of
 * them runs. While _isPlaying is set, a further Show changes nothing.
 */
using System;
using System.Collections;

namespace Halvern.Battle.UI;

using Engine;
using Tarn;

/// <summary>Announces a reward for surviving long enough.</summary>
public sealed class SpecialRewardWindow : Component
{
    private const float Duration = 0.3f;
    /// <summary>
    /// Shorter than Duration, so a part of that length has 0.18 seconds left when the next one
    /// starts. With seven parts, the last begins after about 0.72 seconds.
    /// </summary>
    private const float Interval = 0.12f;
    private const float Rise = 5;

    internal RewardWindow _rewardWindow = null!;
    internal Group _title = null!;

    // The emblem with its ribbon, and the flashes over it.
    internal Group _complete = null!;
    internal Image _completeEffect = null!;
    internal Image _completeEffectAdditive = null!;
    internal Image _completeGlow = null!;
    internal Image _completeAdditive = null!;

    internal Image _topLine = null!;
    internal Rectangle _timeGroup = null!;
    internal Image _timeIcon = null!;
    internal Text _time = null!;
    internal Image _centerLine = null!;
    internal Rectangle _rewardGroup = null!;
    internal Image _rewardIcon = null!;
    internal Text _reward = null!;
    internal Image _bottomLine = null!;

    private bool _isPlaying;
    private bool _isFirst = true;
    private (float Start, float End) _topLineWidth;
    private (float Start, float End) _centerLineWidth;
    private float _timeGroupEnd;
    private float _rewardGroupEnd;

    /// <summary>Opens the window; the promise is kept when the player has closed it, or at once while it is busy.</summary>
    /// <param name="time">The seconds that earned the reward.</param>
    /// <param name="reward">Power stones.</param>
    public Promise<NoValue> Show(float time, int reward)
    {
        if (_isPlaying)
            return Promise.Resolve<NoValue>(this, default);

        _isPlaying = true;
        // Later shows must not measure again: one that was cut short can leave a line half widened
        // or a group off its place, and that would become the new resting value.
        if (_isFirst)
            Measure();
        _time.Value = TimeTexts.OfSurvival(time);
        // 1500 becomes +1,500 where the player's culture groups digits with commas; 0 gives +0.
        _reward.Value = reward.ToString("+#,0", Application.PlayerCulture);
        Hide();
        return _rewardWindow.Show(OnShowFrameTask).Then(_ => { _isPlaying = false; });
    }

    /// <summary>
    /// Frees the guard too, so that the next Show doesn't depend on the promise of one that was cut
    /// off.
    /// </summary>
    protected override void OnDisabled() => _isPlaying = false;

    private void Measure()
    {
        _isFirst = false;
        _topLineWidth = WidthOf(_topLine);
        _centerLineWidth = WidthOf(_centerLine);
        (_timeGroupEnd, _rewardGroupEnd) = (_timeGroup.Y, _rewardGroup.Y);
    }

    /// <summary>
    /// A line grows from the X of its sprite's border size to the width it has when measured. It
    /// must have a sprite by then.
    /// </summary>
    private static (float, float) WidthOf(Image line) => (line.Sprite!.GetBorderSize().X, line.SceneObject.Rectangle.Width);

    private void Hide()
    {
        _title.Alpha = _complete.Alpha = 0;
        // Widths, positions and scales can keep their last values here, because each tween sets
        // them again from its start when its part reappears.
        foreach (var graphic in new Graphic[]
        {
            _completeEffect, _completeEffectAdditive, _completeGlow, _completeAdditive,
            _topLine, _timeIcon, _time, _centerLine, _rewardIcon, _reward, _bottomLine,
        })
            graphic.Alpha = 0;
    }

    /// <summary>Every part starts while the last one still moves.</summary>
    private IEnumerator OnShowFrameTask()
    {
        Begin(alpha => _title.Alpha = alpha);
        yield return WaitForNext();
        FlashEmblem();
        yield return WaitForNext();
        Widen(_topLine, _topLineWidth);
        yield return WaitForNext();
        Widen(_centerLine, _centerLineWidth);
        yield return WaitForNext();
        Raise(_timeGroup, _timeGroupEnd, _timeIcon, _time);
        yield return WaitForNext();
        // The bottom line isn't measured itself; it takes the span of the top line.
        Widen(_bottomLine, _topLineWidth);
        yield return WaitForNext();
        Raise(_rewardGroup, _rewardGroupEnd, _rewardIcon, _reward);
        yield return WaitForNext();
    }

    private void FlashEmblem()
    {
        // Hide has cleared both, and the tween below touches neither, so group and glow stay at
        // full alpha after the flash.
        _complete.Alpha = _completeGlow.Alpha = 1;
        Begin(
            share =>
            {
                // At share 0.5 the three flashes are at half alpha, one stretched to 2.5 times its
                // width and another grown to 1.1 times its size.
                _completeEffect.Alpha = _completeEffectAdditive.Alpha = _completeAdditive.Alpha = 1 - share;
                _completeEffectAdditive.Transform.SetLocalScaleX(1 + 3 * share);
                _completeAdditive.Transform.SetLocalScaleXY(1 + 0.2f * share);
            },
            1, EasingFunctionType.ExpoOut);
    }

    private void Widen(Image line, (float Start, float End) width) => Begin(
        share =>
        {
            line.Alpha = share;
            line.SceneObject.Rectangle.Width = float.Lerp(width.Start, width.End, share);
        },
        Duration, EasingFunctionType.ExpoInOut);

    private void Raise(Rectangle group, float end, Image icon, Text text) => Begin(share =>
    {
        // Starts 5 short of the resting Y and ends on it: with an end of 40 it runs from 35 to 40.
        group.Y = end - Rise * (1 - share);
        icon.Alpha = text.Alpha = share;
    });

    /// <summary>
    /// Returns without waiting for the tween. The clock setting is the reward window's, as in
    /// WaitForNext, so that tweens and pauses stay in step when game time is slowed.
    /// </summary>
    private void Begin(Action<float> setter, float duration = Duration, EasingFunctionType easing = EasingFunctionType.QuadOut) =>
        this.StartTask(FrameTasks.To(setter, duration, easing, _rewardWindow.IgnoreTimeScale));

    private IEnumerator WaitForNext() => FrameTasks.Wait(Interval, _rewardWindow.IgnoreTimeScale);
}
