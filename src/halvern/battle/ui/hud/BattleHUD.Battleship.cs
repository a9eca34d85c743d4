/*
 * Ties the HUD to a battleship and lets it go again. RegisterBattleship subscribes to its slot,
 * skill and stone events, builds the buttons and lends it the HUD's controller;
 * UnregisterBattleship takes back the subscriptions and the controller. In between, the events
 * drive the buttons, the booster gauge and the core energy bar. Presses travel the other way: a
 * button's callback carries its slot index into Click, which queues it.
 */
using System;
using System.Linq;

namespace Halvern.Battle.UI;

using Engine;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;

// The battleship whose slots become buttons, and what it tells them.
public sealed partial class BattleHUD
{
    private const string CoreShipId = "Nautilus";

    /// <summary>
    /// Suffixes added to a slot's icon path. Their order is a contract: MakeButtons cuts the
    /// sprites into groups of this length, and the Init calls take 0, 1 and 2 by position.
    /// </summary>
    private static readonly string[] IconKinds = ["Disabled", "Enable", "Pressed"];

    private Battleship? _battleship;
    /// <summary>
    /// Chooses between the core energy bar and the stone counter, here and in ShowPowerStone and
    /// SetPowerstone. It keeps its value after UnregisterBattleship.
    /// </summary>
    private bool _usesCore;
    private Atlas? _icons;

    /// <summary>Builds a button for each of its slots, hands it the joystick and follows it from now on.</summary>
    public void RegisterBattleship(Battleship battleship)
    {
        ArgumentNullException.ThrowIfNull(battleship);
        // Set before MakeButtons, which passes it to the buttons' Init.
        _usesCore = battleship.Data.UniqueId == CoreShipId;
        battleship.EnhanceManagement.OnSlotCountChanged.AddListener(OnEnhanceSlotCountChanged);
        battleship.Skillsystem.OnSkillStarted.AddListener(OnBattleshipSkillStarted);
        battleship.Skillsystem.OnSkillStoped.AddListener(OnBattleshipSkillEnded);
        battleship.Skillsystem.OnEffectSkillStart.AddListener(OnBattleshipEffectSkillStarted);
        battleship.Skillsystem.OnEffectSkillStop.AddListener(OnBattleshipEffectSkillEnded);

        MakeButtons([.. battleship.EnhanceManagement.Slots], [.. battleship.Require<BattleshipSkillManagement>().Slots]);

        battleship.PowerStoneManagement.OnPowerStoneModified.AddListener(OnPowerStoneModified);
        _battleship = battleship;
        battleship.Controller = _battleshipController;
        _coreEnergyBar.Init(battleship.Require<Stat>());
    }

    /// <summary>Lets go of the battleship; the buttons and the last count stay on the screen.</summary>
    public void UnregisterBattleship()
    {
        // Throws on a second call in a row, because the field is cleared at the end.
        var battleship = _battleship ?? throw new InvalidOperationException("No battleship is registered.");
        foreach (var button in _skillButtons)
            button.UnregisterBattleship();

        battleship.EnhanceManagement.OnSlotCountChanged.RemoveListener(OnEnhanceSlotCountChanged);
        battleship.Skillsystem.OnSkillStarted.RemoveListener(OnBattleshipSkillStarted);
        battleship.Skillsystem.OnSkillStoped.RemoveListener(OnBattleshipSkillEnded);
        battleship.Skillsystem.OnEffectSkillStart.RemoveListener(OnBattleshipEffectSkillStarted);
        battleship.Skillsystem.OnEffectSkillStop.RemoveListener(OnBattleshipEffectSkillEnded);
        battleship.PowerStoneManagement.OnPowerStoneModified.RemoveListener(OnPowerStoneModified);
        battleship.Controller = null;
        _battleship = null;
    }

    /// <summary>
    /// The buttons stay on screen with these sprites after UnregisterBattleship, so the atlas lives
    /// as long as the HUD. It is null if no battleship was registered.
    /// </summary>
    protected override void OnDestroyed() => _icons?.Texture.Dispose();

    /// <summary>
    /// Packs the icons of both kinds of slots into one atlas, enhancements first, three sprites to
    /// a slot. With 2 enhancements and 3 skills there are 15 sprites in 5 groups, and skill 0 takes
    /// group 2 + 0. The paths and the two loops must keep the same order.
    /// </summary>
    private void MakeButtons(IBattleshipEnhanceSlot[] enhances, IBattleshipSkillSlot[] skills)
    {
        var basePaths = enhances.Select(slot => slot.Data.ThumbnailPath).Concat(skills.Select(slot => slot.Data.IconPath));
        _icons = GameResources.Pack(basePaths.SelectMany(_ => IconKinds, (basePath, kind) => basePath + kind));
        var icons = _icons.Sprites.Chunk(IconKinds.Length).ToArray();
        foreach (var (index, slot) in enhances.Index())
            _enhanceButtons.Add(MakeEnhanceButton(index, slot, icons[index]));
        foreach (var (index, slot) in skills.Index())
            _skillButtons.Add(MakeSkillButton(index, slot, icons[enhances.Length + index]));
    }

    private BattleshipEnhanceButton MakeEnhanceButton(int index, IBattleshipEnhanceSlot slot, Sprite[] icons)
    {
        var button = _enhanceButtonTemplate.Spawn(_enhanceButtonGroup.SceneObject).Require<BattleshipEnhanceButton>();
        // The column grows upwards.
        button.SceneObject.MoveToFront();
        button.Init(slot, icons[0], icons[1], icons[2], () => Click(UISounds.Spend, BattleHUDButtonType.Enhance, index), _usesCore);
        return button;
    }

    /// <summary>
    /// A toggle reports on and off as two press types, so that the reader of the queue needs no
    /// button state; a plain skill has one type.
    /// </summary>
    private BattleshipSkillButton MakeSkillButton(int index, IBattleshipSkillSlot slot, Sprite[] icons)
    {
        var template = slot.Data.IsToggle ? _skillToggleButtonTemplate : _skillButtonTemplate;
        var button = template.Spawn(_skillButtonGroup.SceneObject).Require<BattleshipSkillButton>();
        button.Init(slot, icons[0], icons[1], icons[2], _usesCore);
        if (button is BattleshipSKillToggleButton toggle)
            toggle.InitButtonAction(isOn => Click(UISounds.Spend, isOn ? BattleHUDButtonType.ToggleSkillOn : BattleHUDButtonType.ToggleSkillOff, index));
        else
            button.InitButtonAction(() => Click(UISounds.Spend, BattleHUDButtonType.Skill, index));
        return button;
    }

    /// <summary>
    /// Caches the range for the guides' loop. It is read when the guides are shown and again after
    /// a slot count changes; without a battleship the last range stays.
    /// </summary>
    private void ReadPowerStoneRange()
    {
        if (_battleship is not null)
            _powerStoneRange = _battleship.EnhanceManagement.PowerStoneSensorRange;
    }

    private void OnPowerStoneModified(PowerStoneManagement.PowerStoneModified msg)
    {
        SetPowerstone(msg.CurrentPowerStone);
        foreach (var button in _enhanceButtons)
            button.OnPowerStoneModified(msg.CurrentPowerStone);
        foreach (var button in _skillButtons)
            button.OnPowerStoneModified(msg.CurrentPowerStone);
    }

    private void OnEnhanceSlotCountChanged(BattleshipEnhanceManagement.SlotCountChanged msg)
    {
        // Looked up by the slot itself, not by index; a slot without a button is passed over.
        _enhanceButtons.Find(button => button.Slot == msg.Slot)?.OnSlotCountChanged();
        ReadPowerStoneRange();
    }

    private void OnBattleshipSkillStarted(SkillSystem.SkillStart msg)
    {
        if (msg.Data.UniqueId != SkillIds.HyperBooster)
            return;
        _boosterGagueBackground.SceneObject.Active = true;
        // A tween left from an earlier start would go on writing Fill against the new one.
        Tweens.Kill(_boosterGague);
        _boosterGague.Fill = 1;
        // Linear, so the gauge reads as time: with a DurationTime of 8, half of it is left after
        // 4.
        _boosterGague.FillTo(0, msg.Data.DurationTime).Eased(Ease.Linear);
    }

    private void OnBattleshipSkillEnded(SkillSystem.SkillStoped msg)
    {
        if (msg.SkillUniqueId != SkillIds.HyperBooster)
            return;
        // The skill can stop before its duration is over, with the tween still running.
        Tweens.Kill(_boosterGague);
        _boosterGagueBackground.SceneObject.Active = false;
    }

    private void OnBattleshipEffectSkillStarted(SkillSystem.EffectSkillStart msg)
    {
        if (_usesCore)
            _coreEnergyBar.DisCharge();
    }

    private void OnBattleshipEffectSkillEnded(SkillSystem.EffectSkillStop msg)
    {
        if (_usesCore)
            _coreEnergyBar.DisChargeEnd();
    }
}
