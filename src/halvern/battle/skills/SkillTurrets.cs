namespace Halvern.Battle;

using Halvern.Battle.Actors;

internal static class SkillTurrets
{
    /// <summary>A skill's own turret has one level only; the skill's level adds damage and range to it.</summary>
    public static void AddSkillBonus(this Turret turret, ActiveSkillData skill)
    {
        turret.TurretStat.AddModifier(StatAttributeType.OpticalDamage, AttributeModifierType.Base, skill.OpticalDamage);
        turret.TurretStat.AddModifier(StatAttributeType.SightRange, AttributeModifierType.Base, skill.SightRange);
    }
}
