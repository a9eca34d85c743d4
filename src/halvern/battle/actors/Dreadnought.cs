namespace Halvern.Battle.Actors;

using Halvern.Battle.ActorComponents;
using Halvern.Battle.StageControllers;

/// <summary>Mends its hull whenever a wave begins.</summary>
public sealed class Dreadnought : HullPassive
{
    /// <summary>A share of the maximum hit points.</summary>
    public const float HealRate = 0.3f;

    private Health _health = null!;

    public override void ActivePassive()
    {
        if (Tier >= BonusTier && StageManager.Instance.Controller is WaveStageController waves)
            waves.OnWaveStarted.AddListener(OnWaveStarted);
    }

    protected override void OnCreated() => _health = Require<Health>();

    private void OnWaveStarted(WaveStageController.WaveStarted message) => _health.ApplyPercentHeal(HealRate);
}
