/*
 * Plays the report of a run from three calls: Init, Set and Show. Init writes the fixed labels and
 * moves the state from NONE to Inactive, without which Show does nothing; Set stores the figures.
 * Show puts placeholders into the rows and begins one task that goes through frame, rows,
 * counting, reward cards and buttons in turn. The state, the counting tasks and the buttons come
 * from ResultWindow.
 */
using System;
using System.Collections;
using System.Collections.Generic;

namespace Halvern.Battle.UI;

using Engine;

/// <summary>The report of a survival run: its time, waves and power stones, and a card for each reward that it reached.</summary>
public sealed class SurvivalResultWindow : ResultWindow
{
    private const float FrameSeconds = 0.7f;
    private const float ItemInterval = 0.06f;

    internal ResultWindowBackground _background = null!;
    internal Image _waveBackground = null!;
    internal Text _waveTitle = null!;
    internal Text _wave = null!;
    internal Image _bestTimeBackground = null!;
    internal Text _bestTimeTitle = null!;
    internal Text _bestTime = null!;
    internal Text _survivalButtonText = null!;
    internal SpecialRewardWindow _rewardWindow = null!;

    private float _bestTimeValue;
    private float _timeValue;
    private int _waveCountValue;
    private int _rewardValue;
    private List<SurvivalRewardData> _specialRewards = [];

    public static void SetTime(Text text, float time) => text.Value = TimeTexts.OfSurvival(time);

    /// <param name="bestTime">That from before this run; 0 for none.</param>
    public void Init(float bestTime)
    {
        // A repeated call is ignored as a whole, so its best time isn't taken over either.
        if (_state != ShowState.NONE)
            return;

        _bestTimeValue = bestTime;
        InitSharedTexts();
        _waveTitle.Value = StringTable.GetText("MissionResult_ReportTitle_Survival_1");
        _bestTimeTitle.Value = StringTable.GetText("MissionResult_ReportTitle_All_1");
        _survivalButtonText.Value = StringTable.GetText("MissionResult_ReportButton_Survival_1");
        _state = ShowState.Inactive;
    }

    /// <param name="specialRewards">The window takes each one out when it shows its card.</param>
    public void Set(float time, int waveCount, int reward, List<SurvivalRewardData> specialRewards)
    {
        // The list is the caller's own, not a copy, so the caller sees it shrink as the cards
        // play.
        ArgumentNullException.ThrowIfNull(specialRewards);
        (_timeValue, _waveCountValue, _rewardValue, _specialRewards) = (time, waveCount, reward, specialRewards);
    }

    public void Show()
    {
        if (_state != ShowState.Inactive)
            return;

        // Time and waves start from placeholders that the counting replaces. The best time shows
        // the old record at once, since it changes only if this run beats it.
        HideItem(_timeBackground, title: null, _time, TimeTexts.OfSurvival(0));
        HideItem(_waveBackground, _waveTitle, _wave, "-");
        HideItem(_bestTimeBackground, _bestTimeTitle, _bestTime, TimeTexts.OfSurvival(_bestTimeValue));
        Begin(ShowFrameTask());
    }

    public void OnClickSurvival() => ReturnToMenu();

    private IEnumerator ShowFrameTask()
    {
        _background.Show();
        // The frame's Show returns at once and reports no end, so this fixed wait decides when the
        // rows begin. Check it when the frame's timing changes.
        yield return Steps.Wait(FrameSeconds);
        yield return ShowItemsFrameTask();
        yield return CountAllFrameTask();
        // Looks at the front of the list anew on each turn and ends when none is left; an empty
        // list shows no card. Removing the reward is what moves the loop on.
        while (_specialRewards is [var reward, ..])
        {
            _specialRewards.RemoveAt(0);
            yield return PopUps.Play(_rewardWindow, () => _rewardWindow.Show(reward.Time, reward.PowerStone));
        }
        yield return ShowButtonsFrameTask();
    }

    private IEnumerator ShowItemsFrameTask()
    {
        // The first three rows are started without being waited for, so the four begin at about 0,
        // 0.06, 0.12 and 0.18 seconds. The last is yielded, which keeps the counting from starting
        // before it is through.
        this.StartTask(ShowItemFrameTask(_timeBackground, isShown => _time.Alpha = isShown ? 1 : 0, contentsSetter: null));
        yield return Steps.Wait(ItemInterval);
        this.StartTask(ShowItemFrameTask(_waveBackground, _waveTitle, _wave));
        yield return Steps.Wait(ItemInterval);
        this.StartTask(ShowItemFrameTask(_bestTimeBackground, _bestTimeTitle, _bestTime));
        yield return Steps.Wait(ItemInterval);
        yield return ShowItemFrameTask(_rewardBackground, _rewardTitle, _reward);
        yield return Steps.Wait(Reveal.Duration);
    }

    private IEnumerator CountAllFrameTask()
    {
        yield return CountFrameTask(time => SetTime(_time, time), _timeValue);
        // Only a longer time is a record: with a best of 120, a run of 120 leaves it and 121
        // replaces it. As 0 stands for no earlier time, a first run above 0 counts as one.
        if (_timeValue > _bestTimeValue)
        {
            yield return Steps.Wait();
            SetTime(_bestTime, _timeValue);
            yield return ShowNewRecordFrameTask();
        }
        yield return Steps.Wait(Reveal.Duration);
        yield return CountFrameTask(_wave, _waveCountValue);
        yield return Steps.Wait(Reveal.Duration);
        yield return CountFrameTask(_reward, _rewardValue);
        yield return Steps.Wait(Reveal.Duration);
    }
}
