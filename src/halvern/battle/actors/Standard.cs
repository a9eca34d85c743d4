namespace Halvern.Battle.Actors;

/// <summary>Its skills cool down sooner; the skill slots see to that.</summary>
public sealed class Standard : HullPassive
{
    /// <summary>The share taken off the cool-down of every skill that is no toggle.</summary>
    public const float CoolTimeDcreaseRate = 0.3f;
}
