/*
 * Hides the dial and runs the timeline of the whole entrance. In ShowFrameTask a yielded step
 * holds the timeline up, while StartTask and StartAfter let a step run beside it. The hiding
 * methods must have run first, because the steps here only bring back what was put out. Near its
 * end the timeline lowers the blocker and sets the state to Active, on which the offer to start a
 * run depends.
 */
using System;
using System.Collections;

namespace Halvern.LobbyNew;

using Engine;
using Halvern.Battle.UI;

// The rings around the start button. They wake from the inside out, and set off all other parts of the entrance.
public sealed partial class SurvivalMenu
{
    /// <summary>The light of the start button; it stays out when a run can't be paid.</summary>
    internal Image _enter = null!;

    internal SceneObject _circle1 = null!;
    internal Image _circle1Glow = null!;

    /// <summary>The glow's alpha, over and over.</summary>
    internal Curve _circle1GlowCurve = Curve.Linear(0, 1, 1, 1);

    internal Image _circle1Rotator = null!;
    internal SceneObject _circle2 = null!;
    internal RadarOutline _circle3 = null!;
    internal ArcGauge _circle3Guide = null!;
    internal ArcGauge _circle4 = null!;
    internal ArcGauge _circle4LeftGuide1 = null!, _circle4LeftGuide2 = null!, _circle4RightGuide = null!;
    internal Image _ruler1 = null!;
    internal Image _ruler2 = null!;
    internal RadarRuler _ruler3 = null!;

    /// <summary>Degrees per second.</summary>
    internal float _ruler1RotationSpeed = -5, _ruler2RotationSpeed = -10, _ruler3RotationSpeed = -20;

    internal ArcGauge _ruler3LeftGuide = null!, _ruler3RightGuide = null!;
    internal SceneObject _ruler3GuideArrowGroup = null!;

    /// <summary>
    /// The radius of _circle3 in the template, read by MeasureLayout before a sweep first changes
    /// it.
    /// </summary>
    private float _circle3End;

    private ArcGauge[] CircleGuides => [_circle3Guide, _circle4LeftGuide1, _circle4LeftGuide2, _circle4RightGuide];

    /// <summary>
    /// Runs from Init and OnDeactive, not from HideForEntrance, so these parts are already off when
    /// the menu is next activated.
    /// </summary>
    private void HideRings() => SetActive(false, [_circle3, _circle4, .. CircleGuides, _ruler3, _ruler3LeftGuide, _ruler3RightGuide]);

    private void HideDial()
    {
        // The rulers are put out by Enabled instead, as Flicker drives that and leaves alpha
        // alone.
        _enter.Alpha = _circle1Glow.Alpha = _circle1Rotator.Alpha = 0;
        _ruler1.Enabled = _ruler2.Enabled = false;
        _circle1.Active = _circle2.Active = _ruler3GuideArrowGroup.Active = false;
    }

    private IEnumerator ShowFrameTask()
    {
        this.StartTask(FocusBackground(inner: (4, 1), outer: (18, 6)));
        yield return Reveal.Interval;

        this.StartTask(_backButtonSlide.Play());
        StartAfter(Reveal.Interval, ShowBottomAreaFrameTask());
        StartAfter(Reveal.Interval, Steps.Blink(_circle2));
        yield return Steps.Blink(_circle1);

        this.StartTask(Steps.Repeat(alpha => _circle1Glow.Alpha = alpha, _circle1GlowCurve));
        this.StartTask(Steps.TurnInQuarters(_circle1Rotator));
        SetActive(true, _circle3, _circle4);
        // Both grow from one t: at 0.5 the third circle has half its measured radius and the
        // fourth a length of 0.5.
        yield return Sweep(t => (_circle3.Radius, _circle4.Length) = (_circle3End * t, t));

        ShowGuidesAndRulers();
        this.StartTask(ShowTimeInfoFrameTask());
        StartAfter(Reveal.Interval, ShowRewardTitleFrameTasks());
        StartAfter(2 * Reveal.Interval, ShowRewardListFrameTasks());
        // If the points are missing the light stays out, and OfferStart fades it in once they
        // arrive.
        if (CanPay)
            yield return Steps.FadeIn(_enter);
        yield return Reveal.Interval;

        _blocker.Active = false;
        // The watch set up in Init needs this state, so OfferStart can't start its own fade before
        // the one above is over.
        _state = ShowState.Active;
        SetActive(true, _ruler3LeftGuide, _ruler3RightGuide);
        yield return Sweep(RaiseRuler3Guides);
        StartAfter(Reveal.Interval, Steps.Blink(_ruler3GuideArrowGroup));
    }

    private void ShowGuidesAndRulers()
    {
        SetActive(true, [.. CircleGuides, _ruler3]);
        foreach (var guide in CircleGuides)
            this.StartTask(Sweep(t => guide.Length = t));

        // The rulers turn from here on, though the first two stay unseen until their flickers
        // begin, one and two intervals later.
        this.StartTask(FrameTasks.Rotate(_ruler1.Transform, _ruler1RotationSpeed));
        this.StartTask(FrameTasks.Rotate(_ruler2.Transform, _ruler2RotationSpeed));
        this.StartTask(FrameTasks.Rotate(_ruler3.Transform, _ruler3RotationSpeed));
        this.StartTask(Steps.Blink(_ruler3.Renderer));
        StartAfter(Reveal.Interval, Flicker(_ruler1));
        StartAfter(2 * Reveal.Interval, Flicker(_ruler2));
    }

    private void RaiseRuler3Guides(float t)
    {
        // The guides mirror each other: half way they stand at 157.5 and 22.5 degrees.
        TurnTo(_ruler3LeftGuide, float.Lerp(180, 135, t));
        TurnTo(_ruler3RightGuide, float.Lerp(0, 45, t));
        _ruler3LeftGuide.Length = _ruler3RightGuide.Length = t;
    }

    private static void TurnTo(Component part, float degrees) => part.Transform.LocalAngles = new(0, 0, degrees);

    /// <summary>
    /// Acts on the scene object that holds the part, where SwitchOff acts on the graphic alone.
    /// </summary>
    private static void SetActive(bool isActive, params ReadOnlySpan<Component> parts)
    {
        foreach (var part in parts)
            part.SceneObject.Active = isActive;
    }
}
