namespace Halvern.Battle;

/// <summary>The active skills that have code of their own, by their ids in the skill table.</summary>
public static class SkillIds
{
    public const string PlasmaFlare = nameof(PlasmaFlare);
    public const string EnergyShield = nameof(EnergyShield);
    public const string HyperBooster = nameof(HyperBooster);
    public const string HyperBeam = nameof(HyperBeam);
    public const string StaticField = nameof(StaticField);
    public const string AcceleratedShield = nameof(AcceleratedShield);
    public const string EmergencyRepairs = nameof(EmergencyRepairs);
    public const string Discharge = nameof(Discharge);
    public const string AMT = nameof(AMT);
    public const string EmergencyBooster = nameof(EmergencyBooster);
}
