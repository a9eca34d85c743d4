/*
 * Plays the entrance of the mission menu and keeps the resting positions it works from.
 * MeasureLayout runs from Init; on each opening HideForEntrance puts the parts at their starting
 * points after FillWheel, and ShowFrameTask then brings them back in a chain of tasks. The state
 * becomes Active only at the very end, together with the removal of the blocker, so the wheel
 * cannot turn before that.
 */
using System;
using System.Collections;

namespace Halvern.LobbyNew;

using Engine;
using Tarn;

// How the menu comes in.
public sealed partial class MissionMenu
{
    private const float DifficultyLineWidth = 1806;
    private const float SideBarArrowWay = 4;

    private Slide _backButtonSlide;
    private Slide _bottomAreaSlide;
    private float _leftSideBarEnd;
    private float _rightSideBarEnd;
    private float _sideBarArrowEnd;

    /// <summary>The template holds everything where it ends.</summary>
    private void MeasureLayout()
    {
        _backButtonSlide = Slide.FromLeft(_backButton);
        _bottomAreaSlide = Slide.FromBelow(_bottomArea);
        // These must be read before HideForEntrance moves anything, or the starting points would
        // be stored as the ends.
        _leftSideBarEnd = _leftSideBar.SceneObject.Rectangle.X;
        _rightSideBarEnd = _rightSideBar.SceneObject.Rectangle.X;
        _sideBarArrowEnd = _leftSideBarArrow.SceneObject.Rectangle.X;
        MeasureWheel();
    }

    private void HideForEntrance()
    {
        _backButtonSlide.MoveTo(0);
        _bottomAreaSlide.MoveTo(0);
        ShowSideBars(false);
        SpreadSideBars(0);
        ShowSideBarArrows(0);
        _difficultyLine.Enabled = false;
        foreach (var connector in _missionItemConnectors)
            connector.Alpha = 0;
        foreach (var item in (ChoiceItem[])[.. _missionItems, .. _difficultyItems])
            item.SceneObject.Active = false;
    }

    private IEnumerator ShowFrameTask()
    {
        this.StartTask(FocusBackground(inner: (8, 2), outer: (18, 6)));
        yield return Reveal.Interval;

        this.StartTask(_backButtonSlide.Play());
        this.StartTask(_bottomAreaSlide.Play());
        this.StartTask(FrameTasks.Delay(() => _startButton.SceneObject.Active = true, Reveal.Interval));
        yield return Steps.Blink(ShowSideBars);

        this.StartTask(ShowDifficultyItemsFrameTask());
        // Not waited for: in the story menu this task ends in the endless pulse of the arrows, so
        // a yield on it would keep the menu blocked.
        this.StartTask(ShowChapterWheelFrameTask());
        var missions = this.StartTask(ShowMissionItemsFrameTask());
        yield return FrameTasks.To(SpreadSideBars, 0.6f, EasingFunctionType.ExpoOut);

        // Long frames stretch the many short waits between the items.
        yield return missions;
        this.StartTask(FrameTasks.To(ShowSideBarArrows, Reveal.Duration));
        yield return Reveal.Interval;

        _blocker.Active = false;
        _state = ShowState.Active;
    }

    private void ShowSideBars(bool areShown) => _leftSideBar.Alpha = _rightSideBar.Alpha = areShown ? 1 : 0;

    private void SpreadSideBars(float t)
    {
        // At 0 both bars stand at X 0, and at 1 where MeasureLayout found them.
        _leftSideBar.SceneObject.Rectangle.X = _leftSideBarEnd * t;
        _rightSideBar.SceneObject.Rectangle.X = _rightSideBarEnd * t;
    }

    private void ShowSideBarArrows(float t)
    {
        // The arrows start 4 units before their end; at t = 0.5 they are 2 units short and half
        // visible.
        _leftSideBarArrow.SceneObject.Rectangle.X = _rightSideBarArrow.SceneObject.Rectangle.X = _sideBarArrowEnd - SideBarArrowWay * (1 - t);
        _leftSideBarArrow.Alpha = _rightSideBarArrow.Alpha = t;
    }

    private IEnumerator ShowDifficultyItemsFrameTask()
    {
        _difficultyLine.Enabled = true;
        yield return FrameTasks.To(t => _difficultyLine.SceneObject.Rectangle.Width = DifficultyLineWidth * t, 0.2f);
        // The extra menu gets the line alone; its difficulty items stay inactive.
        if (!_isExtra)
            yield return RevealOutwards(_difficultyItems, center: 1, interval: 0.06f);
    }

    /// <summary>
    /// With seven items the order is 3, then 2 and 4, 1 and 5, 0 and 6. A connector fades in to
    /// half alpha as its gap is crossed, without holding up the next item.
    /// </summary>
    private IEnumerator ShowMissionItemsFrameTask() => RevealOutwards(_missionItems, center: 3, interval: Reveal.Tick, gap =>
        this.StartTask(FrameTasks.To(t => _missionItemConnectors[gap].Alpha = 0.5f * t, Reveal.Duration)));

    /// <summary>Reveals one item, then its neighbours pair by pair; each gap that is crossed is told by the index on its left.</summary>
    private static IEnumerator RevealOutwards(ChoiceItem[] items, int center, float interval, Action<int>? crossed = null)
    {
        // The center must be a valid index, so the callers need at least four missions and two
        // difficulties.
        Show(center);
        // Runs until both sides are used up, so the center may lie off the middle: four items with
        // center 3 come as 3, 2, 1, 0.
        for (var (left, right) = (center - 1, center + 1); left >= 0 || right < items.Length; left--, right++)
        {
            yield return interval;
            if (left >= 0)
            {
                Show(left);
                crossed?.Invoke(left);
            }
            if (right < items.Length)
            {
                Show(right);
                // Going right from 3 to 4 crosses gap 3, hence the index before this one.
                crossed?.Invoke(right - 1);
            }
        }

        void Show(int index)
        {
            items[index].SceneObject.Active = true;
            items[index].Show();
        }
    }
}
