/*
 * Runs the opening and closing of the turret window as one sequence of frame tasks. HideParts puts
 * the window into its unseen state, then ShowFrameTask brings in the frame, the battleship, the
 * bases and the cards, waits for _isResumed, and fades everything out. Tasks that are only started
 * run beside the sequence; those that are yielded hold it up. HideParts has to come first, because
 * SlideLines and the two Open steps read the resting places it keeps in _ends. SetState marks the
 * phases, and with them when presses are accepted.
 */
using System;
using System.Collections;
using System.Numerics;

namespace Halvern.Battle.UI;

using Engine;
using Tarn;

// How the window comes and goes.
public sealed partial class TurretManagementWindow
{
    /// <summary>
    /// How far the three lines stand from their resting places when SlideLines begins.
    /// </summary>
    private const float LineWay = 50;
    private const float CardInterval = 0.06f;

    internal Group _uiGroup = null!;
    internal Group _background = null!;
    internal Rectangle _leftGrid = null!;
    internal Rectangle _rightGrid = null!;
    internal Group _topLine = null!;
    internal Image _topLineDeco = null!;

    // Around the two lists of cards.
    internal Group _turretGroupTopLine = null!;
    internal Group _turretGroupBottomLine = null!;
    internal Image _turretGroupDamagePropertyIcon = null!;
    internal Image _arrow1 = null!;
    internal Image _arrow2 = null!;
    internal Image _arrow3 = null!;

    // The button, its caption after and before the first turret, and the marks that announce it.
    internal SceneObject _resumeButton = null!;
    internal SceneObject _resumeButtonResumeText = null!;
    internal SceneObject _resumeButtonStartText = null!;
    internal Image _resumeButtonGuide = null!;
    internal Image _resumeButtonGuideOutline = null!;

    internal Image _titleBackground = null!;

    /// <summary>Holds the names of the battleships.</summary>
    internal Group _title = null!;

    internal Image _descriptionBackground = null!;
    internal Group _descriptionGroup = null!;
    internal Image _turretPortraitBackground = null!;

    /// <summary>Where the template put the parts that move; none before the first opening.</summary>
    private Ends? _ends;

    /// <summary>
    /// Made anew on each use, so a change of _ignoreTimeScale reaches the steps that are created
    /// after it.
    /// </summary>
    private Reveal Steps => new(_ignoreTimeScale);

    private void HideParts()
    {
        // Recorded only once: SlideLines overwrites these positions, so measuring again at a later
        // opening could take a displaced line for a resting one.
        _ends ??= new(
            _topLine.SceneObject.Rectangle.Y, _turretGroupTopLine.SceneObject.Rectangle.Y, _turretGroupBottomLine.SceneObject.Rectangle.Y,
            SizeOf(_titleBackground), SizeOf(_descriptionBackground));

        // The last closing left this group at 0, and nothing inside it would be seen without the
        // reset.
        _uiGroup.Alpha = 1;
        _background.Alpha = _title.Alpha = _descriptionGroup.Alpha = 0;
        foreach (var graphic in (Graphic[])
        [
            _topLineDeco, _turretGroupDamagePropertyIcon, _arrow1, _arrow2, _arrow3, _titleBackground, _battleshipNumber,
            _descriptionBackground, _turretPortraitBackground, _battleship,
        ])
            graphic.Alpha = 0;

        _turretButtons.ForEach(button => button.SceneObject.Active = false);
        _turretBaseButtons.ForEach(button => button.SceneObject.Active = false);
        _resumeButton.Active = false;
        // While the blocker is on, no turret stands yet and the button says start; otherwise it
        // says resume. The choice is made per opening, so the caption doesn't change while the
        // window is open.
        _resumeButtonStartText.Active = _resumeBlocker.SceneObject.Active;
        _resumeButtonResumeText.Active = !_resumeBlocker.SceneObject.Active;
        // Drops the selection of the last opening, and with it the info shown and the marks on the
        // bases.
        Select(null);
    }

    private IEnumerator ShowFrameTask()
    {
        // Runs beside the rest, so the button's arrival doesn't delay the battleship or the cards.
        this.StartTask(ShowResumeButtonFrameTask());
        this.StartTask(Steps.To(SlideLines, easing: EasingFunctionType.ExpoOut));
        yield return Steps.FadeIn(_background);

        this.StartTask(Steps.Blink(_topLineDeco));
        yield return Glitch.Blink(_battleship, _ignoreTimeScale);

        foreach (var button in _turretBaseButtons)
        {
            button.SceneObject.Active = true;
            button.Show();
        }
        yield return ShowTurretButtonsFrameTask();

        this.StartTask(ShowTitleFrameTask());
        this.StartTask(Steps.After(Reveal.Interval, ShowDescriptionFrameTask()));
        this.StartTask(Steps.After(2 * Reveal.Interval, Steps.Blink(_turretPortraitBackground)));
        // The title, description and portrait background are still on their way here: the player
        // may already select and install while they appear.
        SetState(ShowState.Active);
        yield return Wait.Until(() => _isResumed);

        // OnLateFrame doesn't look at the state, so a press left from the closing frame would
        // still install or select during the fade.
        _pressedButtons.Clear();
        SetState(ShowState.Inactivating);
        yield return Steps.To(share => _uiGroup.Alpha = 1 - share);

        // A pause window may have opened over it by now.
        BackButtonHandler.Remove(OnClickResume);
        // Only from here on does Show open the window again; an earlier call is answered at once.
        SetState(ShowState.Inactive);
    }

    private void SlideLines(float share)
    {
        var rest = 1 - share;
        _leftGrid.X = -_leftGrid.Width * rest;
        _rightGrid.X = _rightGrid.Width * rest;
        _topLine.SceneObject.Rectangle.Y = _ends!.TopLine - LineWay * rest;
        _turretGroupTopLine.SceneObject.Rectangle.Y = _ends.ListTopLine + LineWay * rest;
        _turretGroupBottomLine.SceneObject.Rectangle.Y = _ends.ListBottomLine - LineWay * rest;
        _topLine.Alpha = _turretGroupTopLine.Alpha = _turretGroupBottomLine.Alpha = share;
    }

    private IEnumerator ShowResumeButtonFrameTask()
    {
        yield return Steps.Announce(_resumeButtonGuide, _resumeButtonGuideOutline);
        _resumeButton.Active = true;
    }

    /// <summary>Both lists fill from the middle of the screen outwards.</summary>
    private IEnumerator ShowTurretButtonsFrameTask()
    {
        this.StartTask(Steps.FadeIn(_turretGroupDamagePropertyIcon));
        // The arrows loop without end, so they are started and not yielded. The delays of 1 and 2
        // match the one-second legs and keep the arrows a leg apart.
        this.StartTask(AnimateTurretGroupArrowFrameTask(_arrow1));
        this.StartTask(Steps.After(1, AnimateTurretGroupArrowFrameTask(_arrow2)));
        this.StartTask(Steps.After(2, AnimateTurretGroupArrowFrameTask(_arrow3)));

        // Physical cards are taken from the end of their list and optical ones from the start, so
        // the two cards with the same turn appear as a pair.
        for (var i = 0; i < _physicalTurretButtons.Count; i++)
            ShowCard(_physicalTurretButtons[^(i + 1)], i + 1);
        for (var i = 0; i < _opticalTurretButtons.Count; i++)
            ShowCard(_opticalTurretButtons[i], i + 1);
        // The longer list sets the wait. With 3 physical and 5 optical cards the last turn is 5,
        // which gives 5 * 0.06 = 0.3 plus Reveal.Duration. Without cards there is nothing to wait
        // for.
        if (Math.Max(_physicalTurretButtons.Count, _opticalTurretButtons.Count) is var most and > 0)
            yield return Steps.Wait(most * CardInterval + Reveal.Duration);
        // Marks what can be paid for only once the cards are in place.
        SetTurretButtons();
    }

    private static void ShowCard(TurretButton button, int turn)
    {
        button.SceneObject.Active = true;
        button.Show(turn * CardInterval);
    }

    /// <summary>
    /// One round takes three seconds: the width grows from 460 to 526 while the arrow fades in,
    /// stays, and fades out. It is invisible at both ends, so the jump back to 460 doesn't show.
    /// </summary>
    private IEnumerator AnimateTurretGroupArrowFrameTask(Image arrow)
    {
        while (true)
        {
            yield return Widen(width: (460, 478), alpha: (0, 1));
            yield return Widen(width: (478, 508), alpha: (1, 1));
            yield return Widen(width: (508, 526), alpha: (1, 0));
        }

        IEnumerator Widen((float From, float To) width, (float From, float To) alpha) => Steps.To(
            share =>
            {
                arrow.SceneObject.Rectangle.Width = float.Lerp(width.From, width.To, share);
                arrow.Alpha = float.Lerp(alpha.From, alpha.To, share);
            },
            seconds: 1, EasingFunctionType.Linear);
    }

    private IEnumerator ShowTitleFrameTask()
    {
        yield return Steps.Open(_titleBackground, _ends!.Title);
        yield return Steps.Wait();
        // One callback switches both, so the name and the number of the ship flicker together.
        yield return Steps.Blink(isShown => _title.Alpha = _battleshipNumber.Alpha = isShown ? 1 : 0);
    }

    private IEnumerator ShowDescriptionFrameTask()
    {
        yield return Steps.Open(_descriptionBackground, _ends!.Description);
        yield return Steps.Wait();
        yield return Steps.FadeIn(_descriptionGroup);
    }

    private static Vector2 SizeOf(Image image) => image.SceneObject.Rectangle.Size;

    private sealed record Ends(float TopLine, float ListTopLine, float ListBottomLine, Vector2 Title, Vector2 Description);
}
