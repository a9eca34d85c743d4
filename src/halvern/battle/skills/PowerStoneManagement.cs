using System;

namespace Halvern.Battle.ActorComponents;

/// <summary>
/// The battleship's purse. On a ship that runs on a core the same number is core energy: it has a maximum, refills
/// by itself, and stones are converted into it.
/// </summary>
public sealed class PowerStoneManagement : ActorComponent
{
    public readonly IMessageRouter<PowerStoneModified> OnPowerStoneModified = new MessageRouter<PowerStoneModified>();

    private Stat _stat = null!;
    private BattleshipEnhanceManagement _enhanceManagement = null!;
    private int _powerStone;
    private bool _isUseCore;
    private float _generateCounter;

    public readonly record struct PowerStoneModified(int PrevPowerStone, int CurrentPowerStone) : IMessage
    {
        public int Modified => CurrentPowerStone - PrevPowerStone;
    }

    /// <summary>Set to pay and to refund. That knows no maximum, and is announced even when nothing changed.</summary>
    public int PowerStone
    {
        get => _powerStone;
        set
        {
            var prev = _powerStone;
            _powerStone = Argument.NotNegative(value);
            OnPowerStoneModified.Route(new(prev, value));
        }
    }

    public bool IsMaxCoreEnergy => _stat.MaxCoreEnergy.Current <= _powerStone;

    public void InitPowerStone(int value, bool isUseCore)
    {
        Argument.NotNegative(value);
        _isUseCore = isUseCore;
        _generateCounter = _stat.GenerateCoreTic.Current;
        _powerStone = 0;
        if (isUseCore)
            CoreEnergyCharge(value);
        else
            PowerStone = value;
    }

    public void CollectPowerStone(int powerStoneValue)
    {
        Argument.NotNegative(powerStoneValue, "value");
        var stones = (int)MathF.Ceiling(powerStoneValue * _enhanceManagement.PowerStoneMultiple);
        if (_isUseCore)
            CoreEnergyCharge(stones * _stat.CorePowerStoneRate.Current);
        else
            PowerStone += stones;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _stat = Require<Stat>();
        _enhanceManagement = Require<BattleshipEnhanceManagement>();
    }

    protected override void OnFrame(float seconds)
    {
        if (!_isUseCore || IsMaxCoreEnergy)
            return;

        _generateCounter -= seconds;
        if (_generateCounter > 0)
            return;

        _generateCounter = _stat.GenerateCoreTic.Current;
        CoreEnergyCharge(_stat.GenerateCoreValue.Current * _enhanceManagement.PowerStoneMultiple);
    }

    /// <summary>Fractions are lost.</summary>
    private void CoreEnergyCharge(float coreEnergy) => PowerStone = (int)Math.Clamp(_powerStone + coreEnergy, 0, _stat.MaxCoreEnergy.Current);
}
