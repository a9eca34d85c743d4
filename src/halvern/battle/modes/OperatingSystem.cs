using System;
using System.Collections.Generic;
using System.Globalization;

namespace Halvern.Battle;

using Engine;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.Battle.StageControllers;

/// <summary>The operator on duty, who remarks on waves, the hull and purchases. This file decides what is said, and in which order.</summary>
public sealed partial class OperatingSystem : Component
{
    private static readonly (MessageType Type, float Share)[] DurabilityMessages =
    [
        (MessageType.BattleShipDurability80, 0.8f),
        (MessageType.BattleShipDurability60, 0.6f),
        (MessageType.BattleShipDurability40, 0.4f),
        (MessageType.BattleShipDurability20, 0.2f),
    ];

    /// <summary>Rising; a mission names the sum of those who may be on duty.</summary>
    internal int[] _operatorNumber = [];

    internal string[] _operatorName = [];

    /// <summary>Whether lines wait their turn; else each new one drops all others.</summary>
    internal bool _isStack = true;

    private readonly List<Line> _messageQueue = [];
    private Dictionary<string, List<OperatingStringData>> _operatingDict = [];
    private MissionStageController? _missionStageController;
    private TutorialStageController? _tutorialStageController;
    private Battleship? _battleship;

    /// <summary>The kinds of lines; the lower ones go first.</summary>
    public enum PriorityType
    {
        Wave = 1,
        Durability = 2,
        Enhance_Physical = 3,
        Enhance_Optical = 4,
        Enhance_ForceField = 5,
        Enhance_CoreTech = 6,
        Tutorial = 7,
    }

    public enum MessageType
    {
        NONE,
        BattleShipDurability20,
        BattleShipDurability40,
        BattleShipDurability60,
        BattleShipDurability80,
    }

    public enum WaveMessageType
    {
        NONE,
        ParticularWaveStart,
        ParticularWaveEnd,
    }

    public void Init(StageManager stageManager, MissionStageController missionStageController, Battleship battleship)
    {
        ArgumentNullException.ThrowIfNull(stageManager);
        ArgumentNullException.ThrowIfNull(missionStageController);
        GoOnDuty(missionStageController.Data, battleship);
        _missionStageController = missionStageController;
        missionStageController.OnWaveStarted.AddListener(OnWaveStarted);
        missionStageController.OnWaveEnded.AddListener(OnWaveEnded);
        battleship.EnhanceManagement.OnSlotCountChanged.AddListener(OnEnhance);
    }

    /// <summary>Here the operator speaks the script's lines, and else only of the hull.</summary>
    public void InitForTutorial(StageManager stageManager, TutorialStageController tutorialStageController, Battleship battleship)
    {
        ArgumentNullException.ThrowIfNull(stageManager);
        ArgumentNullException.ThrowIfNull(tutorialStageController);
        GoOnDuty(tutorialStageController.Data, battleship);
        (_tutorialStageController, _operatorPanelLifeTime) = (tutorialStageController, 0);
        tutorialStageController.OnOperateString.AddListener(OnOperateString);
    }

    /// <summary>Closes the panel, forgets what was still to be said, and listens no more.</summary>
    public void Clear()
    {
        _missionStageController?.OnWaveStarted.RemoveListener(OnWaveStarted);
        _missionStageController?.OnWaveEnded.RemoveListener(OnWaveEnded);
        _tutorialStageController?.OnOperateString.RemoveListener(OnOperateString);
        _battleship?.Require<Health>().OnHitPointChanged.RemoveListener(OnBattleshipHitPointChanged);
        _battleship?.EnhanceManagement.OnSlotCountChanged.RemoveListener(OnEnhance);
        (_missionStageController, _tutorialStageController, _battleship) = (null, null, null);
        FallSilent();
    }

    public void AddMessage(PriorityType priority, string text, string voice)
    {
        if (!_isStack)
        {
            _messageQueue.Clear();
            _isOperatingStringShow = false;
        }

        var line = new Line(priority, text, voice);
        var outdated = line.ReplacesItsLike ? _messageQueue.FindIndex(queued => queued.Priority == priority) : -1;
        var next = line.IsEnhance ? -1 : _messageQueue.FindIndex(queued => queued.Priority > priority);
        if (outdated >= 0)
            _messageQueue[outdated] = line;
        else if (next >= 0)
            _messageQueue.Insert(next, line);
        else
            _messageQueue.Add(line);
    }

    public void AddMessage(MessageType type) => Say(PriorityType.Durability, type switch
    {
        MessageType.BattleShipDurability20 => "durability20",
        MessageType.BattleShipDurability40 => "durability40",
        MessageType.BattleShipDurability60 => "durability60",
        MessageType.BattleShipDurability80 => "durability80",
        _ => throw new ArgumentException("유효한 MessageType 값이 아닙니다.", nameof(type)),
    });

    /// <summary>Most waves have no line.</summary>
    public void AddMessage(WaveMessageType type, string missionId, string waveId)
    {
        var key = type switch
        {
            WaveMessageType.ParticularWaveStart => $"ws_{missionId}_{waveId}",
            WaveMessageType.ParticularWaveEnd => $"we_{missionId}_{waveId}",
            _ => throw new ArgumentException("유효한 WaveMessageType 값이 아닙니다.", nameof(type)),
        };
        if (_operatingDict.ContainsKey(key))
            Say(PriorityType.Wave, key);
    }

    /// <summary>The highest threshold that the hull has just fallen through.</summary>
    private static bool TryGetBattleshipDurabilityMessage(float currentNormalized, float prevNormalized, out MessageType type)
    {
        foreach (var (message, share) in DurabilityMessages)
        {
            type = message;
            if (currentNormalized <= share && prevNormalized > share)
                return true;
        }
        type = MessageType.NONE;
        return false;
    }

    private void GoOnDuty(MissionData mission, Battleship battleship)
    {
        ArgumentNullException.ThrowIfNull(battleship);
        SetOperator(mission.OperatorNumber);
        _battleship = battleship;
        battleship.Require<Health>().OnHitPointChanged.AddListener(OnBattleshipHitPointChanged);
        HidePanel();
    }

    private void SetOperator(int operatorNumber)
    {
        if (_operatorNumber.Length != _operatorName.Length)
            throw new InvalidOperationException("오퍼레이터 넘버와 오퍼레이터 이름의 개수가 다릅니다.");

        var candidates = new List<string>();
        for (int i = _operatorNumber.Length - 1, left = operatorNumber; i >= 0; i--)
        {
            if (left < _operatorNumber[i])
                continue;
            left -= _operatorNumber[i];
            candidates.Add(_operatorName[i]);
        }
        if (candidates.Count == 0)
            throw new ArgumentException($"The number {operatorNumber} names no operator; it must be a sum of {string.Join(", ", _operatorNumber)}.", nameof(operatorNumber));

        _operator = Speaker.Named(candidates[Chance.Between(0, 99999) % candidates.Count]);
        _operatingDict = OperatingStringTable.Instance.GetOperatingData(_operator.Name) ?? [];
    }

    /// <summary>Queues one of the operator's lines for a situation, with values filled in.</summary>
    private void Say(PriorityType priority, string key, params ReadOnlySpan<object?> values)
    {
        if (!_operatingDict.TryGetValue(key, out var lines))
            throw new ArgumentException($"{key}와 일치하는 Situation 값이 없습니다.", nameof(key));

        var line = lines[Chance.Between(0, lines.Count)];
        AddMessage(priority, values.IsEmpty ? line.OperatingString : string.Format(Application.PlayerCulture, line.OperatingString, values), line.Voice);
    }

    private void FallSilent()
    {
        _messageQueue.Clear();
        HidePanel();
    }

    private void OnWaveStarted(WaveStageController.WaveStarted msg) => Remark(WaveMessageType.ParticularWaveStart, msg.WaveIndex);

    private void OnWaveEnded(WaveStageController.WaveEnded msg) => Remark(WaveMessageType.ParticularWaveEnd, msg.WaveIndex);

    private void Remark(WaveMessageType type, int waveIndex) =>
        AddMessage(type, _missionStageController!.Data.UniqueId, _missionStageController.Data.Waves[waveIndex]);

    private void OnOperateString(TutorialStageController.OperateString msg)
    {
        // What has waited behind the last instruction would take the place of this one, and stay.
        if (_operatorPanelLifeTime == 0)
            FallSilent();
        _operatorPanelLifeTime = msg.ShowTime;
        Say(PriorityType.Tutorial, msg.OperStringID);
    }

    private void OnBattleshipHitPointChanged(Health.HitPointChanged msg)
    {
        if (!msg.Sender.IsDead && TryGetBattleshipDurabilityMessage(msg.CurrentNormalized, msg.PrevNormalized, out var type))
            AddMessage(type);
    }

    private void OnEnhance(BattleshipEnhanceManagement.SlotCountChanged msg)
    {
        var (data, level) = (msg.Slot.Data, msg.Slot.Count);
        var (priority, first, second) = data.UniqueId switch
        {
            "Battleship_PhysicalTurret" => (PriorityType.Enhance_Physical, data.PhysicalDamage * 100, data.PhysicalAttackSpeed * 100),
            "Battleship_OpticalTurret" or "Battleship_CoreTech_OpticalTurret" => (PriorityType.Enhance_Optical, data.OpticalDamage * 100, data.OpticalAttackSpeed * 100),
            "Battleship_PowerStone" or "Battleship_CoreTech_PowerStone" => (PriorityType.Enhance_ForceField, data.PowerStoneSensorRange, 0),
            "Battleship_CoreTech" => (PriorityType.Enhance_CoreTech, data.MaxCoreEnergy * 100, data.GenerateCoreValue),
            _ => throw new InvalidOperationException("이름이 없는 인헨스 입니다."),
        };
        var levelText = level < msg.Slot.MaxCount ? level.ToString(CultureInfo.InvariantCulture) : "Max";
        Say(priority, priority.ToString(), levelText, MathF.Round(first * level, 2), MathF.Round(second * level, 2));
    }

    private readonly record struct Line(PriorityType Priority, string Text, string Voice)
    {
        public bool IsEnhance => Priority is >= PriorityType.Enhance_Physical and <= PriorityType.Enhance_CoreTech;

        /// <summary>Of these only the latest is worth telling: an older one names numbers that are no longer true.</summary>
        public bool ReplacesItsLike => IsEnhance || Priority == PriorityType.Durability;
    }
}
