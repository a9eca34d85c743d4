/*
 * Fills the survival menu and carries it from creation to the start of a run. Init sets the texts,
 * measures the template, and builds the decoration and the reward rows; each OnActive then hides
 * what the entrance will reveal, and Show starts that entrance. _state ties the steps together:
 * the entrance ends by making it Active, and the watch from Init offers the start button only in
 * that state. OnDeactive clears the state again.
 */
using System.Collections.Generic;
using System.Linq;

namespace Halvern.LobbyNew;

using Engine;
using R3;
using Tarn;
using static Halvern.StringTable;

/// <summary>Where a survival run starts: the best and the last time, the cost, and the ladder of rewards.</summary>
public sealed partial class SurvivalMenu : Menu
{
    internal Text _menuTitle = null!;
    internal Button _startButton = null!;
    internal Text _costText = null!;

    /// <summary>The act points that a run costs.</summary>
    internal int _survivalAP;

    internal Text _bestTimeTitle = null!;
    internal Text _bestTime = null!;
    internal Text _lastTimeTitle = null!;
    internal Text _lastTime = null!;
    internal Text _rewardTitle = null!;
    internal VerticalLayout _rewardGroup = null!;
    internal Template _rewardTemplate = null!;
    internal SceneObject _blocker = null!;

    /// <summary>A column of images, which show glyphs that mean nothing.</summary>
    internal SceneObject _decoTextGroup = null!;

    internal List<Sprite> _decoTextSprites = [];

    /// <summary>Fields of twinkling dots. Each comes with one, which is copied.</summary>
    internal SceneObject _decoDotGroup = null!, _bottomGuideLeftDecoDotGroup = null!, _bottomGuideRightDecoDotGroup = null!, _bottomDecoDotGroup = null!;

    private readonly ShuffleBag<Sprite> _decoTextBag = new();
    /// <summary>
    /// Empty until Init; then in order of level, with level 1 at index 0.
    /// </summary>
    private SurvivalReward[] _rewards = [];
    private ShowState _state;

    private bool CanPay => Player.ActPoint >= _survivalAP;

    public override void Init()
    {
        // The title's text id is the name of the scene object, so renaming the object changes the
        // title.
        _menuTitle.Value = GetText(SceneObject.Name);
        _bestTimeTitle.Value = GetText("SurvivalMenu_BestTime");
        _lastTimeTitle.Value = GetText("SurvivalMenu_LastTime");
        _rewardTitle.Value = GetText("SurvivalMenu_RewardTitle");
        _bestTime.Value = TimeTexts.OfSurvival(Player.Survival.BestTime);
        _lastTime.Value = TimeTexts.OfSurvival(Player.Survival.LastTime);
        _costText.Value = $"{_survivalAP}";

        MeasureLayout();
        HideRings();
        Decorate();
        // Levels count from 1: a MaxLevel of 3 gives rows 1, 2 and 3.
        _rewards = [.. Enumerable.Range(1, SurvivalRewardTable.Instance.MaxLevel).Select(AddReward)];
        // The player may sit here and wait for the points that are missing.
        this.Watch(static menu => menu.CanPay && menu._state == ShowState.Active).Where(isReady => isReady && !_startButton.IsInteractable).Subscribe(_ => OfferStart());
    }

    public override void OnActive()
    {
        base.OnActive();
        _startButton.IsInteractable = CanPay;
        HideForEntrance();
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
        HideRings();
        // Leaving Active makes the watched condition false, so points that arrive while the menu
        // is closed don't offer the start.
        _state = ShowState.NONE;
        base.OnDeactive();
    }

    public void OnClickStart()
    {
        // A click during a fade is dropped before points are taken.
        if (FadeScreen.Instance.IsFading)
            return;

        UISoundManager.Instance.Play(UISounds.PickMission);
        // The scene changes only once the payment has succeeded, while the sound plays either way.
        if (BattleStart.TryPay(Player.Survival, _survivalAP))
            LeaveFor(SceneType.Survival);
    }

    private void OfferStart()
    {
        // This also makes the filter in Init turn down further events until the button is disabled
        // again.
        _startButton.IsInteractable = true;
        this.StartTask(Steps.FadeIn(_enter));
    }

    private void Decorate()
    {
        // The bag must be filled before the first glyph is drawn from it below.
        _decoTextSprites.ForEach(_decoTextBag.Add);
        foreach (var glyph in _decoTextGroup.Children)
            glyph.Require<Image>().Sprite = _decoTextBag.Next();

        // The copies join the dot that is already there, so 91 make a field of 92.
        AddDots(_decoDotGroup, 91);
        AddDots(_bottomGuideLeftDecoDotGroup, 27);
        AddDots(_bottomGuideRightDecoDotGroup, 27);
        AddDots(_bottomDecoDotGroup, 71);
    }

    private static void AddDots(SceneObject field, int count)
    {
        // With values spread evenly from 0 to 1, about seven copies in ten start lit. The copied
        // dot keeps its own alpha.
        for (var i = 0; i < count; i++)
            field.Children[0].Duplicate(keepWorldPlacement: false).Require<Image>().Alpha = Dice.Looks.Value > 0.3f ? 1 : 0;
    }

    private SurvivalReward AddReward(int level)
    {
        var paid = Player.Survival.RewardLevel;
        // If 2 levels are paid, rows 1 and 2 are Received, 3 is Progress and the rest are Normal.
        // Once the top level is paid, no row is in Progress.
        var state = level <= paid ? SurvivalReward.State.Received
            : level == paid + 1 ? SurvivalReward.State.Progress
            : SurvivalReward.State.Normal;
        // The table must have an entry for each level up to MaxLevel, since the result is used
        // without a null check.
        var reward = SurvivalRewardTable.Instance.GetSurvivalRewardData(level)!;
        var row = _rewardTemplate.Spawn(_rewardGroup.SceneObject).Require<SurvivalReward>();
        row.Set(state, reward.Time, reward.PowerStone);
        return row;
    }
}
