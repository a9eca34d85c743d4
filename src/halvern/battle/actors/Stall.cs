namespace Halvern.Battle.Actors;

using Halvern.Battle.ActorComponents;

/// <summary>Holds both accelerations of a stunned hull at 0: it coasts, and can't turn.</summary>
internal static class Stall
{
    // So far beyond every bonus that the stat rests on its floor.
    private const float Modifier = 9999;

    public static void Begin(Stat stat, AttributeModifierType type = AttributeModifierType.Rate) => Add(stat, type, -Modifier);

    public static void End(Stat stat, AttributeModifierType type = AttributeModifierType.Rate) => Add(stat, type, Modifier);

    private static void Add(Stat stat, AttributeModifierType type, float value)
    {
        stat.AddModifier(StatAttributeType.MovementAcceleration, type, value);
        stat.AddModifier(StatAttributeType.RotationAcceleration, type, value);
    }
}
