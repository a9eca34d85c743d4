namespace Halvern.Battle.Actors;

using Engine;
using Halvern.Battle.ActorComponents;

/// <summary>What a kind of hull can do by itself.</summary>
public interface IBattleshipHandle
{
    void Init(Stat stat, SkillSystem skillSystem, TurretManagement turretManagement, BattleshipData data);

    /// <summary>Once in a mission, when its waves begin.</summary>
    void ActivePassive();

    /// <summary>Once in a survival run, when it begins.</summary>
    void ActivePassiveSurvival();

    void OnDespawn();
}

/// <summary>What the three passives share. Their bonuses are constants, so that the lobby names the battle's own numbers.</summary>
public abstract class HullPassive : Component, IBattleshipHandle, IPoolObject
{
    /// <summary>From this tier on a hull has its bonus.</summary>
    public const int BonusTier = 6;

    protected int Tier { get; private set; }

    public virtual void Init(Stat stat, SkillSystem skillSystem, TurretManagement turretManagement, BattleshipData data) => Tier = data.UpgradeValue;

    public virtual void ActivePassive() { }

    public void ActivePassiveSurvival() => ActivePassive();

    public void OnSpawn() { }

    public virtual void OnDespawn() { }
}
