using System;
using System.Collections;

namespace Halvern.Battle.UI;

using Engine;
using Halvern.LobbyNew;
using Tarn;

/// <summary>
/// The report that ends a battle: items open, numbers count up, and three buttons lead out of the scene. It only shows
/// what has been credited already, and it is shown once.
/// </summary>
public abstract class ResultWindow : Component
{
    private protected const float CountSeconds = 1.5f;

    private const float ShortestTick = 0.06f;

    /// <summary>The ticks end this much before their count does.</summary>
    private const float TickLead = 0.13f;

    private const float RecordFlashSeconds = 0.7f;

    internal bool _ignoreTimeScale;
    internal Image _timeBackground = null!;
    internal Text _time = null!;

    /// <summary>The flash of the record mark; it fades away.</summary>
    internal Group _newRecord = null!;

    /// <summary>The record mark that stays.</summary>
    internal Group _newRecordAdditive = null!;

    internal Image _rewardBackground = null!;
    internal Text _rewardTitle = null!;
    internal Text _reward = null!;
    internal Group _buttonGroup = null!;
    internal Text _mainButtonText = null!;
    internal Text _againButtonText = null!;
    internal RestartWindow _restartWindow = null!;
    internal ShowState _state;

    private protected Reveal Steps => new(_ignoreTimeScale);

    /// <summary>What plays on the way to the lobby; empty for nothing.</summary>
    private protected virtual string CutScene => "";

    /// <summary>The first half of leaving; the promise is kept when the screen is covered.</summary>
    public Promise<NoValue> OnClick() => Departure.FadeOut();

    public void OnClickMain() => OnClick().Done(_ =>
    {
        LobbyManager.MenuType = LobbyMenuType.PrevMainMenu;
        SceneChanger.Load(CutScene, SceneType.Lobby);
    });

    public void OnClickAgain()
    {
        UISoundManager.Instance.Play(UISounds.Click);
        this.StartTask(_restartWindow.Play());
    }

    /// <summary>The lobby opens with the menu that the battle was started from.</summary>
    private protected void ReturnToMenu() => OnClick().Done(_ => SceneChanger.Load(CutScene, SceneType.Lobby));

    private protected void InitSharedTexts()
    {
        _rewardTitle.Value = StringTable.GetText("MissionResult_ReportTitle_All_2");
        _mainButtonText.Value = StringTable.GetText("MissionResult_ReportButton_All_1");
        _againButtonText.Value = StringTable.GetText("MissionResult_ReportButton_All_2");
    }

    /// <summary>Hides the parts that all results have, and starts the sequence that brings them.</summary>
    private protected void Begin(IEnumerator sequence)
    {
        // The back key does nothing from here on: the scene ends by a button.
        BackButtonHandler.Instance.Push(static () => { });
        _newRecord.Alpha = _newRecordAdditive.Alpha = _buttonGroup.Alpha = 0;
        _buttonGroup.IsInteractable = false;
        HideItem(_rewardBackground, _rewardTitle, _reward, "-");
        _state = ShowState.Activating;
        this.StartTask(sequence);
    }

    private protected static void HideItem(Image background, Text? title, Text contents, string text)
    {
        background.Alpha = contents.Alpha = 0;
        title?.SceneObject.Parent!.Active = false;
        contents.Value = text;
    }

    /// <summary>The usual item: its title stands in an object with its icon, and its contents are one text.</summary>
    private protected IEnumerator ShowItemFrameTask(Image background, Text title, Text contents) =>
        ShowItemFrameTask(background, isShown => title.SceneObject.Parent!.Active = isShown, alpha => contents.Alpha = alpha);

    /// <summary>The frame grows out of its corners, the title blinks in, the contents fade in.</summary>
    private protected IEnumerator ShowItemFrameTask(Image background, Action<bool>? titleSetter, Action<float>? contentsSetter)
    {
        yield return Steps.Open(background, background.SceneObject.Rectangle.Size);
        yield return Steps.Wait();
        if (titleSetter is not null)
            yield return Steps.Blink(titleSetter);
        if (contentsSetter is not null)
            yield return Steps.To(contentsSetter, easing: EasingFunctionType.Linear);
    }

    private protected IEnumerator CountFrameTask(Text amount, int value) => CountFrameTask(counted => amount.Value = Amount(counted), value);

    /// <summary>Counts up from 0, ticking; it takes the same time whatever the value.</summary>
    private protected IEnumerator CountFrameTask(Action<float> setter, float value)
    {
        if (value <= 0)
        {
            setter(value);
            UISoundManager.Instance.Play(UISounds.Count);
            yield return Steps.Wait(CountSeconds);
            yield break;
        }

        this.StartTask(PlayCountSoundFrameTask(CountSeconds, 1 / value));
        yield return Steps.To(share => setter(share * value), CountSeconds, EasingFunctionType.Linear);
    }

    private protected IEnumerator PlayCountSoundFrameTask(float duration, float interval)
    {
        UISoundManager.Instance.Play(UISounds.Count);
        var (spacing, elapsed) = (MathF.Max(interval, ShortestTick), 0f);
        for (var passes = MathF.Ceiling((duration - TickLead) / spacing); passes > 0; passes--)
        {
            for (; elapsed < spacing; elapsed += Steps.FrameSeconds)
                yield return null;
            for (; elapsed >= spacing; elapsed -= spacing)
                UISoundManager.Instance.Play(UISounds.Count);
        }
    }

    private protected IEnumerator ShowNewRecordFrameTask()
    {
        yield return Steps.To(alpha => _newRecord.Alpha = _newRecordAdditive.Alpha = alpha);
        yield return Steps.To(share => _newRecord.Alpha = 1 - share, RecordFlashSeconds);
    }

    private protected IEnumerator ShowButtonsFrameTask()
    {
        yield return SlideIn(_buttonGroup.SceneObject.Rectangle, from: -10, alpha => _buttonGroup.Alpha = alpha);
        _buttonGroup.IsInteractable = true;
        _state = ShowState.Active;
    }

    /// <summary>Brings a part to its place from a little above or below, while it fades in.</summary>
    private protected IEnumerator SlideIn(Rectangle part, float from, Action<float> alphaSetter)
    {
        var end = part.Y;
        return Steps.To(share =>
        {
            part.Y = end + from * (1 - share);
            alphaSetter(share);
        });
    }

    private protected static string Amount(float value) => value.ToString(NumberTexts.Grouped, Application.PlayerCulture);
}
