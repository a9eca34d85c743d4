using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;

namespace Halvern.LobbyNew;

using Engine;
using R3;

/// <summary>
/// Where a chapter, a difficulty and a mission are chosen and the battle starts. The lobby has it twice: for the story, and
/// for the extra missions, of which it shows one chapter and no difficulties.
/// </summary>
public sealed partial class MissionMenu : Menu
{
    internal bool _isExtra;
    internal Text _menuTitle = null!;
    internal Rectangle _backButton = null!;
    internal Image _leftSideBar = null!;
    internal Image _rightSideBar = null!;

    /// <summary>Both move alike; their parents mirror each other.</summary>
    internal Image _leftSideBarArrow = null!, _rightSideBarArrow = null!;

    internal ToggleGroup _missionItemGroup = null!;

    /// <summary>As many as the longest chapter has missions, and four at least.</summary>
    internal MissionItem[] _missionItems = [];

    /// <summary>Each joins the item of its index to the next one.</summary>
    internal Image[] _missionItemConnectors = [];

    internal Image _difficultyLine = null!;
    internal ToggleGroup _difficultyItemGroup = null!;

    /// <summary>In the order of <see cref="DifficultyType"/>.</summary>
    internal DifficultyItem[] _difficultyItems = [];

    internal Rectangle _bottomArea = null!;
    internal Button _startButton = null!;
    internal Text _startButtonApText = null!;

    /// <summary>Holds the cost, with what stands around it.</summary>
    internal SceneObject _startButtonPrice = null!;

    internal SceneObject _blocker = null!;

    private ShowState _state;
    private int _selectedDifficulty;
    private int _selectedChapterIndex;
    private int _selectedMissionIndex;
    private int _price;

    private readonly record struct MissionSlot(bool IsLocked, bool IsCleared, int Rank, float BestTime)
    {
        public static MissionSlot Locked => new(IsLocked: true, IsCleared: false, Rank: 0, BestTime: 0);

        public static MissionSlot Open(MissionResult result) => new(IsLocked: false, result.IsCleared, result.Rank, result.BestTime);

        public void ShowOn(MissionItem item) => item.Set(IsLocked, IsCleared, Rank, BestTime);
    }

    private MissionInfo Cursor => _isExtra ? Player.ExtraMission : Player.Mission;

    public override void Init()
    {
        _menuTitle.Value = StringTable.GetText(SceneObject.Name);
        foreach (var (index, item) in _difficultyItems.Index())
        {
            item.Init();
            item.ValueStream().Where(isOn => isOn).Subscribe(_ => SelectDifficulty(index));
        }
        LoadChapters();
        foreach (var (index, item) in _missionItems.Index())
        {
            item.Init();
            item.ValueStream().Where(isOn => isOn).Subscribe(_ => SelectMission(index));
        }
        MeasureLayout();
        // The player may sit here and wait for the points that are missing.
        this.Watch(static _ => Player.ActPoint).Where(_ => _startButtonPrice.ActiveInScene && !_startButton.IsInteractable).Subscribe(_ => ShowPrice(_price));
    }

    public override void OnActive()
    {
        base.OnActive();
        // The server can know a mission of a difficulty that is still locked; it must not be offered.
        while (Player.Difficulty > 0 && _difficultyItems[Player.Difficulty].IsLocked)
            Player.Difficulty--;
        ReadCursor();
        FillWheel();
        HideForEntrance();

        foreach (var (slot, item) in BuildMissionResults(_centerChapter!.Index).Zip(_missionItems))
            slot.ShowOn(item);
        foreach (var item in _difficultyItems)
            item.PublicSet();
        _difficultyItems[_selectedDifficulty].IsOn = true;
        _missionItems[_selectedMissionIndex].IsOn = true;

        _startButton.SceneObject.Active = false;
        _blocker.Active = true;
        _state = ShowState.Inactive;
    }

    public override void Show()
    {
        if (_state.TryActivate())
            this.StartTask(ShowFrameTask());
    }

    public override void OnDeactive()
    {
        EmptyWheel();
        _difficultyItemGroup.SetAllOff();
        _missionItemGroup.SetAllOff();
        _state = ShowState.NONE;
        base.OnDeactive();
    }

    public void OnClickStart()
    {
        if (FadeScreen.Instance.IsFading)
            return;

        UISoundManager.Instance.Play(UISounds.Confirm);
        Player.IsPlayerExtra = _isExtra;
        Cursor.Set(_selectedDifficulty, _selectedChapterIndex + 1, _selectedMissionIndex);
        if (Player.ActPoint >= Cursor.Data!.Ap && BattleStart.TryPay(Cursor))
            LeaveFor(SceneType.Mission);
    }

    private void ReadCursor() =>
        (_selectedDifficulty, _selectedChapterIndex, _selectedMissionIndex) = (Cursor.Difficulty, Cursor.ChapterNumber - 1, Cursor.MissionIndex);

    private MissionResult[] ResultsOf(int chapterIndex) => Player.CurrentChapters(_isExtra)[chapterIndex].MissionResults;

    /// <summary>One for each item. Everything is open up to the mission after the last cleared one.</summary>
    private List<MissionSlot> BuildMissionResults(int chapterIndex)
    {
        var results = ResultsOf(chapterIndex);
        var lastOpen = Math.Min(Array.FindLastIndex(results, result => result.IsCleared) + 1, results.Length - 1);
        return [.. _missionItems.Select((_, index) => index <= lastOpen ? MissionSlot.Open(results[index]) : MissionSlot.Locked)];
    }

    private void SelectDifficulty(int difficulty)
    {
        if (difficulty == _selectedDifficulty)
            return;

        UISoundManager.Instance.Play(UISounds.TurnWheel);
        _difficultyItems[_selectedDifficulty].PublicSet();
        _difficultyItems[difficulty].PublicSet();

        // The profile keeps a place of its own for each difficulty.
        if (_isExtra)
            Player.ExtraDifficulty = difficulty;
        else
            Player.Difficulty = difficulty;
        ReadCursor();
        RefreshMenu();
    }

    private void SelectMission(int index)
    {
        var isSame = (_selectedChapterIndex, _selectedMissionIndex) == (_centerChapter!.Index, index);
        if (!isSame)
            UISoundManager.Instance.Play(UISounds.PickMission);
        (_selectedChapterIndex, _selectedMissionIndex) = (_centerChapter.Index, index);

        var chapter = ChapterTable.Instance.GetChapterData(_selectedDifficulty, _selectedChapterIndex + 1, _isExtra)!;
        var mission = MissionTable.Instance.GetMissionData(chapter.MissionIds[index])!;
        ShowPrice(mission.Ap);
        Describe(mission, ResultsOf(_selectedChapterIndex)[index].IsCleared, isAnimated: !isSame && _state == ShowState.Active);
    }

    private void ShowPrice(int ap)
    {
        _price = ap;
        var canPay = ap <= Player.ActPoint;
        _startButton.IsInteractable = canPay;
        _startButtonPrice.Active = true;
        _startButtonApText.Value = $"{ap}";
        _startButtonApText.Color = canPay ? Color.White : Palette.Quiet;
    }

    /// <summary>Gives the items the missions of the chapter in the middle of the wheel, one after the other.</summary>
    private IEnumerator SetMissionItemsFrameTask()
    {
        var chapter = _centerChapter!;
        var slots = chapter.IsClearedOrProgressing ? BuildMissionResults(chapter.Index) : [.. _missionItems.Select(_ => MissionSlot.Locked)];
        foreach (var (index, slot) in slots.Index())
        {
            slot.ShowOn(_missionItems[index]);
            if (!slot.IsLocked && (_selectedChapterIndex, _selectedMissionIndex) == (chapter.Index, index))
                _missionItems[index].IsOn = true;
            yield return Reveal.Tick;
        }
    }
}
