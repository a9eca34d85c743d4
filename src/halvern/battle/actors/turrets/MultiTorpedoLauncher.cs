namespace Halvern.Battle.Actors.Turrets;

/// <summary>Fires salvo after salvo from fixed tubes; the torpedoes find their targets themselves.</summary>
public sealed class MultiTorpedoLauncher : FixedTurret
{
    internal bool _targetRequired = false;

    protected override bool IsTargetRequired => _targetRequired;

    protected override void OnCreated()
    {
        base.OnCreated();
        TurretProjectileLauncher.OnBursted.AddListener(shot => Shoot(shot));
    }
}
