/*
 * Measures, hides and reveals what surrounds the dial. MeasureLayout runs once, from Init, and
 * keeps the final places and sizes; HideForEntrance then puts the parts back to their starts at
 * each activation, and the dial's timeline sets off the coroutines that show them. Setters that
 * take a t serve both sides: hiding calls them with 0, and the reveal runs them up to 1. The
 * glyphs, the dots and the bottom ruler move in loops that have no end of their own.
 */
using System;
using System.Collections;

namespace Halvern.LobbyNew;

using Engine;
using Tarn;

// What boots up around the dial: the times on its left, the rewards on its right, and the ruler below.
public sealed partial class SurvivalMenu
{
    /// <summary>
    /// Where the guide starts, as a position; MeasureLayout turns it into an offset.
    /// </summary>
    private const float TimeInfoGuide1StartX = -960;
    private const float TimeInfoGuide1StartWidth = 704;

    /// <summary>Both where the lines of the rewards start and how long they are there.</summary>
    private const float RewardLineStart = 924;

    private const float RewardLineEndWidth = 201;

    internal Rectangle _backButton = null!;

    internal Image _timeInfoBackground = null!;
    internal Image _timeInfoGuide1 = null!;

    /// <summary>They flash once, as the guide arrives.</summary>
    internal Image _timeInfoGuide1Deco1 = null!, _timeInfoGuide1Deco2 = null!;

    internal Image _timeInfoGuide2 = null!;
    internal Image _decoLine = null!;

    internal Rectangle _rewardTitleLine = null!;
    internal Image _rewardTitleLineDeco = null!;
    internal Image _rewardTitleBackground = null!;
    internal Rectangle _rewardListLine = null!;
    internal Image _rewardListLineDeco = null!;
    internal Image _rewardListBackground = null!;

    internal Image _bottomLeftArrow = null!, _bottomCenterArrow = null!, _bottomRightArrow = null!;
    internal Rectangle _bottomLine = null!;
    internal Rectangle _bottomRuler = null!;
    internal Rectangle _bottomGuide = null!;

    /// <summary>
    /// Filled by MeasureLayout. MoveTo(0) puts a part at its start and MoveTo(1) at its resting
    /// place.
    /// </summary>
    private Slide _backButtonSlide, _timeInfoGuide1Slide, _timeInfoGuide2Slide, _bottomRulerSlide, _bottomGuideSlide;
    private Slide _bottomLeftArrowSlide, _bottomCenterArrowSlide, _bottomRightArrowSlide;
    /// <summary>
    /// Sizes from the template, kept because hiding overwrites them on the parts themselves.
    /// </summary>
    private float _timeInfoGuide1SizeEnd, _rewardListBackgroundEnd, _bottomLineEnd;

    /// <summary>The template holds everything where it ends.</summary>
    private void MeasureLayout()
    {
        // This must run before the first HideForEntrance, or the starting places would be measured
        // as the final ones.
        _backButtonSlide = Slide.FromLeft(_backButton);
        _circle3End = _circle3.Radius;

        var guide = _timeInfoGuide1.SceneObject.Rectangle;
        // The slide takes an offset from the resting place, so a guide that rests at -900 gets
        // -960 + 900 = -60.
        _timeInfoGuide1Slide = Slide.From(_timeInfoGuide1, new(TimeInfoGuide1StartX - guide.X, 0));
        _timeInfoGuide1SizeEnd = guide.Width;
        _timeInfoGuide2Slide = Slide.From(_timeInfoGuide2, new(-30, 0));
        _rewardListBackgroundEnd = _rewardListBackground.SceneObject.Rectangle.Height;

        _bottomLeftArrowSlide = Slide.From(_bottomLeftArrow, new(0, 30));
        _bottomCenterArrowSlide = Slide.From(_bottomCenterArrow, new(0, 30));
        _bottomRightArrowSlide = Slide.From(_bottomRightArrow, new(0, 30));
        _bottomRulerSlide = Slide.FromBelow(_bottomRuler);
        _bottomGuideSlide = Slide.FromBelow(_bottomGuide);
        _bottomLineEnd = _bottomLine.Width;
    }

    private void HideForEntrance()
    {
        _backButtonSlide.MoveTo(0);
        HideDial();
        HideTimeInfo();
        HideRewards();
        HideBottomArea();
    }

    private void HideTimeInfo()
    {
        // Each part is put out through the property by which its reveal brings it back: alpha for
        // a fade, Enabled for a flicker, Active for a blink.
        _timeInfoGuide2.Alpha = _bestTime.Alpha = _lastTime.Alpha = 0;
        SwitchOff(_timeInfoBackground, _timeInfoGuide1Deco1, _timeInfoGuide1Deco2, _bestTimeTitle, _lastTimeTitle, _decoLine);
        _decoTextGroup.Active = _decoDotGroup.Active = false;
        _timeInfoGuide1Slide.MoveTo(0);
        WidenTimeInfoGuide(0);
    }

    private IEnumerator ShowTimeInfoFrameTask()
    {
        // The guide speeds up into its place and then slows down as it widens, so the two steps
        // pass for one motion.
        yield return Steps.To(_timeInfoGuide1Slide.MoveTo, easing: EasingFunctionType.ExpoIn);
        this.StartTask(Flash(_timeInfoGuide1Deco1));
        this.StartTask(Flash(_timeInfoGuide1Deco2));
        yield return Steps.To(WidenTimeInfoGuide, easing: EasingFunctionType.ExpoOut);
        yield return Flicker(_timeInfoBackground);

        // The assignment passes its value on, so a single t both fades the guide in and moves it.
        this.StartTask(Steps.To(t => _timeInfoGuide2Slide.MoveTo(_timeInfoGuide2.Alpha = t), easing: EasingFunctionType.ExpoOut));
        this.StartTask(Flicker(_bestTimeTitle));
        // The first title is not waited for, so the second starts 0.06 seconds behind it.
        yield return 0.06f;
        yield return Flicker(_lastTimeTitle);

        this.StartTask(Steps.FadeIn(_bestTime));
        yield return Reveal.Interval;
        this.StartTask(Steps.FadeIn(_lastTime));
        this.StartTask(Steps.Blink(_decoTextGroup));
        yield return Reveal.Interval;
        this.StartTask(Steps.Blink(_decoDotGroup));
        yield return Reveal.Interval;

        this.StartTask(AnimateDotGroupFrameTask(_decoDotGroup, pause: new(0.06f, 0.3f)));
        this.StartTask(Flicker(_decoLine));
        // The roll doesn't return, so a step placed after it would not be reached.
        yield return RollGlyphs();
    }

    /// <summary>
    /// Goes from 704 at t = 0 to the measured width at t = 1.
    /// </summary>
    private void WidenTimeInfoGuide(float t) => _timeInfoGuide1.SceneObject.Rectangle.Width = float.Lerp(TimeInfoGuide1StartWidth, _timeInfoGuide1SizeEnd, t);

    private IEnumerator RollGlyphs()
    {
        while (true)
        {
            yield return Dice.Looks.Between(0.06f, 0.3f);
            // No image is created: the first child takes a new glyph and goes to the back, which
            // makes the one behind it the next to change.
            var first = _decoTextGroup.Children[0];
            first.Require<Image>().Sprite = _decoTextBag.Next();
            first.MoveToBack();
        }
    }

    private void HideRewards()
    {
        SwitchOff(_rewardTitleLineDeco, _rewardTitleBackground, _rewardTitle, _rewardListLineDeco, _rewardListBackground);
        // The rows come from Init, which therefore has to run before the first activation.
        SetActive(false, _rewards);
        _rewardTitleLine.X = _rewardListLine.X = _rewardTitleLine.Width = _rewardListLine.Width = RewardLineStart;
        OpenRewardList(0);
    }

    private IEnumerator ShowRewardTitleFrameTasks()
    {
        yield return DrawRewardLine(_rewardTitleLine, _rewardTitleLineDeco);
        yield return Flicker(_rewardTitleBackground);
        yield return Flicker(_rewardTitle);
    }

    private IEnumerator ShowRewardListFrameTasks()
    {
        yield return DrawRewardLine(_rewardListLine, _rewardListLineDeco);
        // The background flickers in while it is still no higher than its borders, and opens after
        // that.
        yield return Flicker(_rewardListBackground);
        yield return Sweep(OpenRewardList);
        foreach (var row in _rewards)
        {
            row.SceneObject.Active = true;
            row.Show();
            // Show starts a task and returns at once, so the rows follow each other by a tick and
            // their animations may overlap.
            yield return Reveal.Tick;
        }
    }

    /// <summary>It shoots in from the right, strikes the dial, and draws in its tail.</summary>
    private IEnumerator DrawRewardLine(Rectangle line, Image deco)
    {
        // The width stays at 924 while X runs from 924 to 0; then X rests and the width shrinks
        // from 924 to 201.
        yield return FrameTasks.To(x => line.X = x, Reveal.Duration, RewardLineStart, 0, EasingFunctionType.ExpoIn);
        this.StartTask(Flash(deco));
        yield return FrameTasks.To(width => line.Width = width, Reveal.Duration, RewardLineStart, RewardLineEndWidth, EasingFunctionType.ExpoOut);
    }

    /// <summary>
    /// With a border size of 40 and a measured height of 400, t = 0.5 gives 220. The background
    /// must have a sprite, as its borders set the lower end.
    /// </summary>
    private void OpenRewardList(float t) =>
        _rewardListBackground.SceneObject.Rectangle.Height = float.Lerp(_rewardListBackground.Sprite!.GetBorderSize().Y, _rewardListBackgroundEnd, t);

    private void HideBottomArea()
    {
        SwitchOff(_bottomLeftArrow, _bottomCenterArrow, _bottomRightArrow);
        MoveBottomCenter(0);
        MoveBottomSides(0);
        // Zero is the start here, since the reveal multiplies the measured width by t.
        _bottomLine.Width = 0;
    }

    private IEnumerator ShowBottomAreaFrameTask()
    {
        // The loops start before their parts have slid in, so these are already moving when they
        // arrive.
        this.StartTask(AnimateBottomRulerFrameTask());
        this.StartTask(AnimateDotGroupFrameTask(_bottomGuideLeftDecoDotGroup, pause: new(0.5f, 1)));
        this.StartTask(AnimateDotGroupFrameTask(_bottomGuideRightDecoDotGroup, pause: new(0.5f, 1)));
        this.StartTask(AnimateDotGroupFrameTask(_bottomDecoDotGroup, pause: new(0.15f, 0.6f)));
        yield return Flicker(_bottomCenterArrow);

        this.StartTask(Sweep(MoveBottomCenter));
        // This runs beside the steps below and doesn't hold them up.
        StartAfter(Reveal.Duration, Steps.To(t => _bottomLine.Width = _bottomLineEnd * t, 0.24f, EasingFunctionType.ExpoInOut));
        yield return Reveal.Interval;

        // Both side arrows flicker together; waiting for the right one is enough to time the
        // sweep.
        this.StartTask(Flicker(_bottomLeftArrow));
        yield return Flicker(_bottomRightArrow);
        yield return Sweep(MoveBottomSides);
    }

    private void MoveBottomCenter(float t)
    {
        _bottomCenterArrowSlide.MoveTo(t);
        _bottomRulerSlide.MoveTo(t);
    }

    private void MoveBottomSides(float t)
    {
        _bottomLeftArrowSlide.MoveTo(t);
        _bottomRightArrowSlide.MoveTo(t);
        _bottomGuideSlide.MoveTo(t);
    }

    /// <summary>Each end runs out by one tile of its ticks, so that the jump back isn't seen.</summary>
    private IEnumerator AnimateBottomRulerFrameTask()
    {
        const float Seconds = 0.5f;
        // The remainder carries over at the wrap, which keeps the pace even: 0.49 + 0.02 goes on
        // at 0.01, a width of about 1860.56.
        for (var elapsed = 0f; ; elapsed = (elapsed + Clock.FrameSeconds) % Seconds)
        {
            _bottomRuler.Width = float.Lerp(1860, 1888, elapsed / Seconds);
            yield return null;
        }
    }

    /// <summary>After each pause a few dots, less than a tenth of a large field, flicker into their other state.</summary>
    private IEnumerator AnimateDotGroupFrameTask(SceneObject field, Range pause)
    {
        // The dots are gathered once, so AddDots must have filled the field before this starts.
        var dots = new ShuffleBag<Image>();
        foreach (var dot in field.Children)
            dots.Add(dot.Require<Image>());

        while (true)
        {
            yield return pause.Lerp(Dice.Looks.Value);
            // The upper bound is a tenth of the field but at least 2, which keeps it above the
            // lower one: 92 dots give 9, while 5 dots give 0, raised to 2.
            for (var count = Dice.Looks.Between(1, Math.Max(dots.Count / 10, 2)); count > 0; count--)
            {
                var dot = dots.Next();
                // The dot's present alpha tells the blink where to begin, so lit and dark dots
                // change in opposite directions.
                this.StartTask(FrameTasks.Blink(isLit => dot.Alpha = isLit ? 1 : 0, Reveal.Tick, count: 3, startState: dot.Alpha >= 1));
            }
        }
    }

    /// <summary>
    /// Returns at once; the wait takes place inside the started task.
    /// </summary>
    private void StartAfter(float seconds, IEnumerator step) => this.StartTask(Steps.After(seconds, step));

    /// <summary>
    /// Builds the step without starting it, so the caller has to yield it or hand it to StartTask.
    /// </summary>
    private static IEnumerator Sweep(Action<float> setter) => Steps.To(setter, easing: EasingFunctionType.ExpoInOut);

    /// <summary>Blinks by being switched on and off; it keeps its alpha.</summary>
    private static IEnumerator Flicker(Graphic part) => Steps.Blink(isShown => part.Enabled = isShown);

    /// <summary>A flicker that ends hidden.</summary>
    private static IEnumerator Flash(Image deco) => Steps.Blink(isShown => deco.Enabled = isShown, count: 3);

    private static void SwitchOff(params ReadOnlySpan<Graphic> graphics)
    {
        foreach (var graphic in graphics)
            graphic.Enabled = false;
    }
}
