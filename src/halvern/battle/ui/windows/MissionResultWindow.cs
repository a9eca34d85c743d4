using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;

namespace Halvern.Battle.UI;

using Engine;
using Halvern.Ads;
using Tarn;
using static StringTable;

/// <summary>The report of a mission: the medals that the hull earned, the time, the rewards and what was unlocked.</summary>
public sealed class MissionResultWindow : ResultWindow
{
    // The head of title and medals comes first, then the hit points, then item after item.
    private const float HeadSeconds = 0.4f;
    private const float HitPointLead = 0.06f;
    private const float ItemInterval = 0.15f;

    internal ResultWindowBackground _successBackground = null!;
    internal ResultWindowBackground _failBackground = null!;
    internal ResultWindowBackground _timeOverBackground = null!;
    internal Text _missionInfo = null!;

    // One of each for every rank: the empty slot, the medal, what it takes to earn it and its burst.
    internal Rectangle _clearRankIconGroup = null!;
    internal Group[] _clearRankIconBackgrounds = [];
    internal Group[] _clearRankIcons = [];
    internal Text[] _clearRankCaptions = [];
    internal ParticleSystem[] _clearRankEffects = [];

    internal Image _hitPointBackground = null!;
    internal Text _hitPointTitle = null!;

    /// <summary>The hull's icon.</summary>
    internal Graphic _hpTitle = null!;

    internal Text _hitPoint = null!;
    internal Graphic _divide = null!;
    internal Text _maxHitPoint = null!;
    internal Graphic _hitPointGaugeBackground = null!;
    internal Image _hitPointGauge = null!;
    internal Rectangle _clearRankRateMarkerStart = null!;
    internal Rectangle _clearRankRateMarkerEnd = null!;

    /// <summary>Where on the gauge the second rank begins, the third, and so on.</summary>
    internal Image[] _clearRankRateMarkers = [];

    internal Text _timeTitle = null!;
    internal Image _mineralBackground = null!;
    internal Text _mineralTitle = null!;
    internal Text _mineralReward = null!;
    internal Text _missionButtonText = null!;

    // The first is the filled one; after a defeat they trade their looks, the scan lines of glass and the Enter key.
    internal Button _missionButton = null!;
    internal Button _againButton = null!;
    internal SceneObject _glassLines = null!;

    internal UnlockWindow _unlockWindow = null!;
    internal RewardedAdButton _rewardButton = null!;

    private MissionData _missionData = null!;
    private float _bestTimeValue;
    private float _hitPointValue;
    private float _maxHitPointValue;
    private float _timeValue;
    private bool _isTimeOver;
    private IReadOnlyList<string> _unlockFlags = [];

    private protected override string CutScene => _hitPointValue > 0 ? _missionData.EndCutScene : "";

    private float HitPointRate => _hitPointValue / _maxHitPointValue;

    /// <summary>The parts of the hit-point item, in the order in which they fade in.</summary>
    private Graphic[] HitPointParts => [_hitPointGaugeBackground, _hpTitle, _hitPoint, _divide, _maxHitPoint, .. _clearRankRateMarkers];

    public static void SetTime(Text text, float time) => text.Value = TimeTexts.OfMission(time);

    /// <summary>For the mission that the player is at.</summary>
    public void Init(MissionInfo missionInfo, float maxHitPoint)
    {
        var missionIndex = missionInfo.MissionIndex;
        var ids = ChapterInfo.Find(missionInfo.Difficulty, missionInfo.ChapterNumber, missionInfo.IsExtra).MissionIds;
        var id = ids[Argument.InRange(missionIndex, 0, ids.Count - 1)];
        var missionData = MissionTable.Instance.GetMissionData(id)
            ?? throw new KeyNotFoundException($"uniqueId: {id}과 일치하는 Mission 테이블 레코드가 없습니다.");
        Init(missionData, maxHitPoint, missionInfo.BestTime);
    }

    /// <param name="missionData">What is played.</param>
    /// <param name="maxHitPoint">Of the battleship that plays it.</param>
    /// <param name="bestTime">That from before this play; a shorter time is a record.</param>
    public void Init(MissionData missionData, float maxHitPoint, float bestTime)
    {
        ArgumentNullException.ThrowIfNull(missionData);
        if (_state != ShowState.NONE)
            return;

        (_missionData, _maxHitPointValue, _bestTimeValue) = (missionData, maxHitPoint, bestTime);
        InitSharedTexts();
        _missionInfo.Value = missionData.Title;
        _hitPointTitle.Value = GetText("MissionResult_ReportTitle_Story_1");
        _timeTitle.Value = GetText("MissionResult_ReportTitle_Story_2");
        _mineralTitle.Value = GetText("MissionResult_ReportTitle_Story_3");
        _missionButtonText.Value = GetText("MissionResult_ReportButton_Story_1");
        InitRanks();
        _rewardButton.HideButton();
        _state = ShowState.Inactive;
    }

    /// <param name="hitPoint">What is left of the hull.</param>
    /// <param name="time">Seconds that the mission took.</param>
    /// <param name="unlockFlags">What is announced; none when nothing is new.</param>
    public void SetSuccess(float hitPoint, float time, IReadOnlyList<string>? unlockFlags)
    {
        if (_state is ShowState.NONE or ShowState.Inactive)
            (_hitPointValue, _timeValue, _isTimeOver, _unlockFlags) = (Maths.Clamp(hitPoint, 0, _maxHitPointValue), time, false, unlockFlags ?? []);
    }

    public void SetFail(bool isTimeOver)
    {
        if (_state is ShowState.NONE or ShowState.Inactive)
            (_hitPointValue, _timeValue, _isTimeOver, _unlockFlags) = (0, 0, isTimeOver, []);
    }

    /// <param name="isShowReiview">Whether the callback is wanted.</param>
    /// <param name="showFn">Called when everything is shown and the buttons work.</param>
    public void Show(bool isShowReiview, Action? showFn)
    {
        if (_state != ShowState.Inactive)
            return;

        _missionInfo.Alpha = 0;
        HideRanks();
        HideHitPoints();
        HideItem(_timeBackground, _timeTitle, _time, TimeTexts.OfMission(0));
        HideItem(_mineralBackground, _mineralTitle, _mineralReward, "-");
        Begin(ShowFrameTask(isShowReiview ? showFn : null));
    }

    public void OnClickMission() => ReturnToMenu();

    /// <summary>The share of the hull from which a medal is earned; the first one takes any.</summary>
    private float RateOf(int medal) => medal == 0 ? 0 : _missionData.Rewards[medal - 1].DurabilityRate;

    private void InitRanks()
    {
        foreach (var (medal, caption) in _clearRankCaptions.Index())
            caption.Value = medal == 0 ? GetText("MissionResult_Medal_Clear") : GetText("MissionResult_Medal_Hull", MathF.Round(RateOf(medal) * 100));
        foreach (var (i, marker) in _clearRankRateMarkers.Index())
            marker.SceneObject.Rectangle.X = MathF.Floor(float.Lerp(_clearRankRateMarkerStart.X, _clearRankRateMarkerEnd.X, Maths.Clamp01(RateOf(i + 1))));
    }

    private void HideRanks()
    {
        for (var i = 0; i < _clearRankIcons.Length; i++)
        {
            _clearRankIconBackgrounds[i].Alpha = _clearRankIcons[i].Alpha = 0;
            _clearRankEffects[i].SceneObject.Active = false;
        }
    }

    private void HideHitPoints()
    {
        _hitPointBackground.Alpha = _hitPointTitle.Alpha = 0;
        Array.ForEach(HitPointParts, part => part.Alpha = 0);
        ShowHitPoints(0, rate: 0);
        _maxHitPoint.Value = Amount(MathF.Ceiling(_maxHitPointValue));
    }

    private IEnumerator ShowFrameTask(Action? shown)
    {
        var rank = _missionData.GetRank(HitPointRate);
        OpenFrame(rank > 0 ? _successBackground : _isTimeOver ? _timeOverBackground : _failBackground);
        if (rank == 0)
            TakeDefeatLook();
        yield return Steps.Wait(Reveal.Duration);

        yield return ShowItemsFrameTask();
        if (rank > 0)
            yield return CountAllFrameTask(rank);
        foreach (var flag in _unlockFlags)
            yield return PopUps.Play(_unlockWindow, () => _unlockWindow.Show(flag));
        yield return ShowButtonsFrameTask();
        shown?.Invoke();
    }

    private void OpenFrame(ResultWindowBackground frame)
    {
        foreach (var other in (ResultWindowBackground[])[_successBackground, _failBackground, _timeOverBackground])
            other.SceneObject.Active = other == frame;
        frame.Show();
    }

    private void TakeDefeatLook()
    {
        (_againButton.Looks, _missionButton.Looks) = (_missionButton.Looks, _againButton.Looks);
        _glassLines.AddToScene(_missionButton.SceneObject).MoveToFront();
        (_againButton.Require<EnterKey>().Enabled, _missionButton.Require<EnterKey>().Enabled) = (true, false);
        _hpTitle.SetColorRGB(Palette.Danger);
        _hitPoint.SetColorRGB(Palette.Danger);
        foreach (var unearned in (Text[])[_time, _mineralReward, _reward])
            unearned.SetColorRGB(Palette.Off);
    }

    private IEnumerator ShowItemsFrameTask()
    {
        this.StartTask(SlideIn(_missionInfo.SceneObject.Rectangle, from: 10, alpha => _missionInfo.Alpha = alpha));
        this.StartTask(Steps.After(
            Reveal.Interval, SlideIn(_clearRankIconGroup, from: 5, alpha => Array.ForEach(_clearRankIconBackgrounds, slot => slot.Alpha = alpha))));
        yield return Steps.Wait(HeadSeconds);

        this.StartTask(ShowHitPointItemFrameTask());
        yield return Steps.Wait(HitPointLead);
        this.StartTask(ShowItemFrameTask(_timeBackground, _timeTitle, _time));
        yield return Steps.Wait(ItemInterval);
        this.StartTask(ShowItemFrameTask(_mineralBackground, _mineralTitle, _mineralReward));
        yield return Steps.Wait(ItemInterval);
        yield return ShowItemFrameTask(_rewardBackground, _rewardTitle, _reward);
        yield return Steps.Wait(ItemInterval);
    }

    private IEnumerator ShowHitPointItemFrameTask()
    {
        yield return ShowItemFrameTask(_hitPointBackground, isShown => _hitPointTitle.Alpha = isShown ? 1 : 0, contentsSetter: null);
        foreach (var part in HitPointParts)
        {
            this.StartTask(Steps.FadeIn(part));
            yield return Steps.Wait(Reveal.Tick);
        }
    }

    private IEnumerator CountAllFrameTask(int rank)
    {
        yield return CountHitPointsFrameTask();
        yield return Steps.Wait(Reveal.Duration);

        yield return CountFrameTask(time => SetTime(_time, time), _timeValue);
        if (_bestTimeValue > _timeValue)
            yield return ShowNewRecordFrameTask();
        yield return Steps.Wait(Reveal.Duration);

        yield return CountFrameTask(_mineralReward, _missionData.GetMineralReward(rank));
        yield return Steps.Wait(Reveal.Duration);

        // The stones are paid twice; the mark beside them says so.
        yield return CountFrameTask(_reward, _missionData.GetReward(rank));
        _rewardButton.SetMultipleImages(true);
        yield return Steps.Wait(Reveal.Duration);
    }

    /// <summary>The gauge fills at an even pace, and each medal lights as its marker is passed.</summary>
    private IEnumerator CountHitPointsFrameTask()
    {
        this.StartTask(PlayCountSoundFrameTask(HitPointRate * CountSeconds, CountSeconds / _hitPointValue));
        var lit = 0;
        for (var rate = 0f; rate <= HitPointRate; rate += Clock.RealFrameSeconds / CountSeconds)
        {
            LightMedals(rate);
            ShowHitPoints(MathF.Ceiling(rate * _maxHitPointValue), rate);
            yield return null;
        }
        LightMedals(HitPointRate);
        // Rounded up as the maximum is, or a whole hull could read one less.
        ShowHitPoints(MathF.Ceiling(_hitPointValue), HitPointRate);

        void LightMedals(float rate)
        {
            for (; lit < _clearRankIcons.Length && rate >= RateOf(lit); lit++)
                this.StartTask(RankIconFrameTask(lit));
        }
    }

    private void ShowHitPoints(float hitPoint, float rate) => (_hitPoint.Value, _hitPointGauge.Fill) = (Amount(hitPoint), rate);

    private IEnumerator RankIconFrameTask(int medal)
    {
        this.StartTask(Steps.FadeIn(_clearRankIcons[medal], Reveal.Interval));
        UISoundManager.Instance.Play(UISounds.Medal);
        _clearRankCaptions[medal].SetColorRGB(Palette.RewardText);
        _clearRankRateMarkers.ElementAtOrDefault(medal - 1)?.SetColorRGB(Palette.Reward);

        // Particles stand still with the game, so the burst is moved by hand.
        var burst = _clearRankEffects[medal];
        burst.SceneObject.Active = true;
        burst.Pause();
        var systems = burst.SceneObject.FindAll<ParticleSystem>();
        while (!systems.TrueForAll(static system => system.IsStopped))
        {
            yield return null;
            burst.Advance(Clock.RealFrameSeconds);
        }
    }
}
