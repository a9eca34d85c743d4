/*
 * Runs the chapter wheel on a small pool of slots that are reused for changing chapters. OnCreated
 * frees the slots, LoadChapters collects the chapter data, FillWheel lays out the first slots on
 * opening and EmptyWheel hands them back on closing. A turn runs in SpinChapterFrameTask:
 * ShiftChapters gives the slots new roles and takes one more from the pool, background and mission
 * items follow the new middle, and Dismiss returns the slot that left. _isSpinning keeps a second
 * turn out until the first is done.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;

namespace Halvern.LobbyNew;

using Engine;
using Tarn;

// The wheel of chapters. Turning it only shows other missions; a chapter is chosen with one of them.
public sealed partial class MissionMenu
{
    private const float SpinSeconds = 0.4f;
    private const float ArrowWay = 20;

    internal Rectangle _chapterGroup = null!;

    /// <summary>Three are seen, and one comes in during a turn.</summary>
    internal Chapter[] _chapters = [];

    /// <summary>Each is the child of its button.</summary>
    internal Image _chapterWheelUp = null!, _chapterWheelDown = null!;

    /// <summary>How far the neighbours stand from the middle.</summary>
    internal float _enactiveChapterPosY = 174;

    /// <summary>
    /// Keyed by difficulty from 0; the arrays are addressed by the chapter index, also from 0.
    /// </summary>
    private readonly Dictionary<int, ChapterInfo[]> _chapterInfos = [];
    /// <summary>
    /// A slot is either here or in _freeChapters; CreateChapter and ReleaseChapter move it between
    /// the two.
    /// </summary>
    private readonly List<Chapter> _activeChapters = [];
    private Stack<Chapter> _freeChapters = [];
    /// <summary>
    /// This and _bottomChapter stay null in the extra menu, which fills only the middle.
    /// </summary>
    private Chapter? _topChapter;
    /// <summary>
    /// Decides which missions the items show. _selectedChapterIndex may name another chapter, since
    /// a turn leaves it alone until a mission is picked. Null while the wheel is empty.
    /// </summary>
    internal Chapter? _centerChapter;
    private Chapter? _bottomChapter;
    private bool _isSpinning;
    private float _chapterGroupStart;
    private float _chapterGroupEnd;
    private float _chapterWheelEnd;

    public enum SpinDirection
    {
        /// <summary>The next chapter comes from below.</summary>
        Up,

        /// <summary>
        /// The previous chapter comes from above.
        /// </summary>
        Down,

        /// <summary>The chapter in the middle is replaced where it stands.</summary>
        None,
    }

    private static Pose Middle => new(Y: 0, Scale: 1, Inactive: 1, Active: 1);

    /// <summary>
    /// False during the entrance too, as ShowFrameTask sets Active last.
    /// </summary>
    private bool CanSpin => _state == ShowState.Active && !_isSpinning;

    public void OnClickChapterWheelUp() => Turn(SpinDirection.Up);

    public void OnClickChapterWheelDown() => Turn(SpinDirection.Down);

    /// <summary>Shows the chapter in the middle anew, in the chosen difficulty.</summary>
    public void RefreshMenu() => this.StartTask(SpinChapterFrameTask(SpinDirection.None));

    protected override void OnCreated()
    {
        foreach (var chapter in _chapters)
            chapter.Hide();
        _freeChapters = new(_chapters);
    }

    /// <summary>The side is 1 above the middle, and -1 below it.</summary>
    private Pose Neighbour(int side) => new(side * _enactiveChapterPosY, Scale: 0.89f, Inactive: 1, Active: 0);

    private static Pose OutOfSight(int side) => new(side * 389, Scale: 0.78f, Inactive: 0, Active: 0);

    private void LoadChapters()
    {
        var table = ChapterTable.Instance;
        // Both thumbnails of each chapter are loaded here, during Init, so a turn has no sprites
        // to load.
        for (var difficulty = 0; difficulty < table.MaxChapterDifficulty(_isExtra); difficulty++)
            _chapterInfos[difficulty] = [.. table.GetChapterList(difficulty, _isExtra).Select(InfoOf)];

        ChapterInfo InfoOf(ChapterData data) => new(
            _isExtra, data.Difficulty, data.Index, Resources.Load<Sprite>(data.InactiveThumbnailPath), Resources.Load<Sprite>(data.ActiveThumbnailPath));
    }

    /// <summary>
    /// Reads resting places, so it has to run before FillWheel moves the group. With a height of
    /// 600 and an X of 40 the group starts at -640 and ends at 40.
    /// </summary>
    private void MeasureWheel()
    {
        (_chapterGroupStart, _chapterGroupEnd) = (-(_chapterGroup.Height + _chapterGroup.X), _chapterGroup.X);
        _chapterWheelEnd = _chapterWheelUp.SceneObject.Rectangle.Y;
    }

    /// <summary>All three lie in one pile, which the entrance spreads.</summary>
    private void FillWheel()
    {
        _chapterGroup.X = _chapterGroupStart;
        if (!_isExtra)
        {
            // Side 0 gives the neighbours their smaller scale but puts them at Y 0, behind the
            // middle chapter.
            _topChapter = CreateChapter(GetChapterIndex(_selectedChapterIndex, -1), Neighbour(side: 0));
            _bottomChapter = CreateChapter(GetChapterIndex(_selectedChapterIndex, 1), Neighbour(side: 0));
        }
        _centerChapter = CreateChapter(_selectedChapterIndex, Middle);
        // CreateChapter lays each new slot beneath the others, so the middle one, made last, has
        // to be raised.
        _centerChapter.LayOnTop();
        ShowPlace();

        ShowArrows(alpha: 0);
        _chapterWheelUp.SceneObject.Parent!.Active = _chapterWheelDown.SceneObject.Parent!.Active = !_isExtra;
    }

    private void EmptyWheel()
    {
        // Walks a copy, because ReleaseChapter removes from the list.
        foreach (var chapter in _activeChapters.ToArray())
            ReleaseChapter(chapter);
        _topChapter = _centerChapter = _bottomChapter = null;
        // A turn cut short by closing would otherwise leave CanSpin false at the next opening.
        _isSpinning = false;
    }

    private int GetChapterIndex(int index, int distance)
    {
        var count = _chapterInfos[_selectedDifficulty].Length;
        // In C# the remainder of a negative number is negative, so the count is added before the
        // second one: with 5 chapters, index 0 and distance -1 give -1, then 4. The difficulty
        // must have at least one chapter.
        return ((index + distance) % count + count) % count;
    }

    /// <summary>Takes a free slot for a chapter of the chosen difficulty; it lies beneath the others.</summary>
    private Chapter CreateChapter(int index, Pose pose)
    {
        // Three slots are in use at rest and a turn needs a fourth, which is why turns must not
        // overlap.
        if (!_freeChapters.TryPop(out var chapter))
            throw new InvalidOperationException("_freeChapters.Count가 0보다 커야합니다.");

        _activeChapters.Add(chapter);
        chapter.Set(_chapterInfos[_selectedDifficulty][index]);
        chapter.Pose = pose;
        chapter.LayBeneath();
        return chapter;
    }

    private void ReleaseChapter(Chapter chapter)
    {
        ArgumentNullException.ThrowIfNull(chapter);
        // Both checks keep a slot from being given back twice, which would let two chapters share
        // it.
        if (!_activeChapters.Contains(chapter))
            throw new InvalidOperationException("_activeChapters에 없는 값일 수 없습니다.");
        if (_freeChapters.Contains(chapter))
            throw new InvalidOperationException("_freeChapters에 존재하는 값일 수 없습니다.");

        chapter.Hide();
        _activeChapters.Remove(chapter);
        _freeChapters.Push(chapter);
    }

    /// <summary>
    /// Reads the middle slot, so it must follow a change of _centerChapter. The slot's index starts
    /// at 0 and the table's chapter number at 1.
    /// </summary>
    private void ShowPlace() => ((MissionBackground)BackgroundManager.Instance.Current!).Show(
        ChapterTable.Instance.GetChapterData(_centerChapter!.Difficulty, _centerChapter.Index + 1, _isExtra)!);

    private IEnumerator ShowChapterWheelFrameTask()
    {
        yield return FrameTasks.To(x => _chapterGroup.X = x, 0.6f, _chapterGroupStart, _chapterGroupEnd, EasingFunctionType.ExpoOut);
        if (_isExtra)
            yield break;

        // Started without waiting, so that both neighbours spread at once.
        this.StartTask(_topChapter!.MoveTo(Neighbour(side: 1), Reveal.Interval, EasingFunctionType.ExpoOut));
        yield return _bottomChapter!.MoveTo(Neighbour(side: -1), Reveal.Interval, EasingFunctionType.ExpoOut);
        yield return PulseArrows();
    }

    /// <summary>They light up on their way outwards, and fade where they arrive.</summary>
    private IEnumerator PulseArrows()
    {
        const float Rise = 1, Fall = 0.5f;
        // One round lasts 1.5 seconds. The remainder carries the overshoot along: 1.49 plus a
        // frame of 0.02 goes on at 0.01.
        for (var elapsed = 0f; ; elapsed = (elapsed + Clock.FrameSeconds) % (Rise + Fall))
        {
            // During the fall this stays 1, so the arrows rest at their ends while only the alpha
            // drops; at 1.25 seconds it is down to 0.25.
            var risen = elapsed < Rise ? EasingFunctions.ExpoOut(elapsed, 0, 1, Rise) : 1;
            ShowArrows(elapsed < Rise ? risen : 1 - EasingFunctions.QuadOut(elapsed - Rise, 0, 1, Fall));
            var y = _chapterWheelEnd - ArrowWay * (1 - risen);
            (_chapterWheelUp.SceneObject.Rectangle.Y, _chapterWheelDown.SceneObject.Rectangle.Y) = (y, -y);
            yield return null;
        }
    }

    private void ShowArrows(float alpha) => _chapterWheelUp.Alpha = _chapterWheelDown.Alpha = alpha;

    private void Turn(SpinDirection direction)
    {
        // Checked before the sound, so a refused click stays silent. The task checks again because
        // RefreshMenu starts it directly.
        if (!CanSpin)
            return;
        UISoundManager.Instance.Play(UISounds.TurnWheel);
        this.StartTask(SpinChapterFrameTask(direction));
    }

    private IEnumerator SpinChapterFrameTask(SpinDirection direction)
    {
        if (!CanSpin)
            yield break;
        _blocker.Active = _isSpinning = true;

        // Must come first: ShowPlace and the refill both read the new _centerChapter.
        ShiftChapters(direction);
        ShowPlace();

        // Until the chosen mission is seen again, there is nothing to start.
        _startButton.IsInteractable = _startButtonPrice.Active = false;
        // Cleared before the refill, which switches the chosen mission on again if this chapter
        // holds it. That leads through SelectMission to ShowPrice, which brings the price back;
        // otherwise it stays hidden until a mission is picked.
        _missionItemGroup.SetAllOff();
        var refill = this.StartTask(SetMissionItemsFrameTask());

        // After 0.2 of the 0.4 seconds, midway through the move, the new middle chapter comes to
        // the front.
        this.StartTask(FrameTasks.Delay(_centerChapter!.LayOnTop, SpinSeconds / 2));
        this.StartTask(Spin(_topChapter!, Neighbour(side: 1)));
        this.StartTask(Spin(_centerChapter, Middle));
        // The spins all take the same time, so waiting for one is enough.
        yield return Spin(_bottomChapter!, Neighbour(side: -1));

        // An item that still shows the last chapter would let a locked mission be chosen.
        yield return refill;
        _blocker.Active = _isSpinning = false;
    }

    /// <summary>Sends one slot away and gives the others their new places, with a new one among them.</summary>
    private void ShiftChapters(SpinDirection direction)
    {
        // With five chapters and 2, 3, 4 on the wheel, Up sends 2 away, moves 3 and 4 up one place
        // and brings in 0 from below.
        var (top, center, bottom) = (_topChapter!, _centerChapter!, _bottomChapter!);
        switch (direction)
        {
            case SpinDirection.Up:
                this.StartTask(Dismiss(top, OutOfSight(side: 1)));
                (_topChapter, _centerChapter, _bottomChapter) = (center, bottom, CreateChapter(GetChapterIndex(bottom.Index, 1), OutOfSight(side: -1)));
                break;
            case SpinDirection.Down:
                this.StartTask(Dismiss(bottom, OutOfSight(side: -1)));
                (_topChapter, _centerChapter, _bottomChapter) = (CreateChapter(GetChapterIndex(top.Index, -1), OutOfSight(side: 1)), top, center);
                break;
            default:
                // The old chapter is sent to the pose it already has, so it stands still until the
                // new one has taken over.
                this.StartTask(Dismiss(center, center.Pose));
                // Distance 0 only wraps the index: 7 in a difficulty with 5 chapters becomes 2.
                _centerChapter = CreateChapter(GetChapterIndex(center.Index, 0), Middle with { Inactive = 0, Active = 0 });
                break;
        }
    }

    private IEnumerator Dismiss(Chapter chapter, Pose end)
    {
        yield return Spin(chapter, end);
        // Only after the move, since releasing hides the slot.
        ReleaseChapter(chapter);
    }

    private static IEnumerator Spin(Chapter chapter, Pose end) => chapter.MoveTo(end, SpinSeconds, EasingFunctionType.ExpoInOut);
}
