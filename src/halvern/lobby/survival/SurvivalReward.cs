/*
 * Fills one row of the reward ladder and animates its entry. Set chooses sprites and texts by
 * state and must come before Show, because the fade depends on the stored state. Show puts the
 * contents at their start, then lets the background grow in height while they slide and fade in.
 */
using System.Collections;

namespace Halvern.LobbyNew;

using Engine;
using Tarn;

/// <summary>A rung of the survival ladder: a time to last, and the power stones that it pays.</summary>
public sealed class SurvivalReward : Component
{
    internal Sprite _backgroundSprite = null!;
    internal Sprite _receivedBackgroundSprite = null!;
    internal Sprite _iconSprite = null!;
    internal Sprite _progressIconSprite = null!;
    internal Sprite _receivedIconSprite = null!;
    internal Sprite _powerStoneSprite = null!;
    internal Sprite _receivedPowerStoneSprite = null!;
    internal Image _background = null!;

    /// <summary>Lights the next one to reach.</summary>
    internal SceneObject _highlight = null!;

    internal Image _icon = null!;
    internal Text _time = null!;
    internal Image _arrow = null!;
    internal Text _value = null!;
    internal Image _powerStone = null!;

    /// <summary>
    /// Built in OnCreated, while the parts still stand in their resting places.
    /// </summary>
    private Slide[] _slides = [];
    private State _state;

    public enum State
    {
        Received,

        /// <summary>The next one to reach.</summary>
        Progress,

        Normal,
    }

    public void Set(State state, float time, int value)
    {
        (_background.Sprite, _icon.Sprite, _powerStone.Sprite) = state switch
        {
            State.Received => (_receivedBackgroundSprite, _receivedIconSprite, _receivedPowerStoneSprite),
            State.Progress => (_backgroundSprite, _progressIconSprite, _powerStoneSprite),
            _ => (_backgroundSprite, _iconSprite, _powerStoneSprite),
        };
        _highlight.Active = state == State.Progress;
        _time.Value = TimeTexts.OfSurvival(time);
        _value.ShowNumber(value, NumberTexts.Grouped);
        _state = state;
    }

    public void Show()
    {
        // An animation still under way would go on setting the same scale and alphas as the new
        // one.
        this.StopTasks();
        // The contents are hidden at once, because the task doesn't touch them until an interval
        // has passed.
        ShowContent(0);
        this.StartTask(ShowFrameTask());
    }

    /// <summary>
    /// The icon and the time come in from the left, the value and the power stone from the right,
    /// the outer parts from further away.
    /// </summary>
    protected override void OnCreated() => _slides =
    [
        Slide.From(_icon, new(-10, 0)),
        Slide.From(_time, new(-5, 0)),
        Slide.From(_value, new(5, 0)),
        Slide.From(_powerStone, new(10, 0)),
    ];

    private IEnumerator ShowFrameTask()
    {
        // This is not waited for, so the contents start while the background may still be growing.
        this.StartTask(FrameTasks.To(t => _background.Transform.LocalScale = new(1, t, 1), Reveal.Duration, EasingFunctionType.ExpoInOut));
        yield return Reveal.Interval;
        yield return FrameTasks.To(ShowContent, Reveal.Duration, EasingFunctionType.ExpoOut);
    }

    private void ShowContent(float t)
    {
        foreach (var slide in _slides)
            slide.MoveTo(t);
        _icon.Alpha = _powerStone.Alpha = t;
        // The texts and the arrow of a received row stop at half strength: t = 0.5 gives 0.25 and
        // t = 1 gives 0.5. Its icon and power stone reach full alpha, as they have sprites of
        // their own for that state.
        _time.Alpha = _arrow.Alpha = _value.Alpha = _state == State.Received ? 0.5f * t : t;
    }
}
