namespace Halvern.Battle.ActorActions;

using Halvern.Battle.ActorComponents;
using Tarn.Processing;

/// <summary>Lets an actor speed up and turn more briskly for a while.</summary>
public sealed class HyperBooster : InstantProcess, IAction
{
    private Stat _stat = null!;
    private float _rotationAcceleration;
    private float _movementAcceleration;
    private float _duration;

    public Actor? Owner { get; set; }

    /// <summary>With a duration of 0 or less the boost stays.</summary>
    public void Set(Stat stat, float duration, float rotationAccelerationAddtionalRate, float movementAccelerationAddtionalRate)
    {
        (_stat, _duration) = (stat, duration);
        (_rotationAcceleration, _movementAcceleration) = (rotationAccelerationAddtionalRate, movementAccelerationAddtionalRate);
    }

    public void BoosterStart()
    {
        // This action serves others long before the boost ends, so the timer gets values and a handle of its own.
        var stat = _stat;
        StatModifier[] boost =
        [
            new(StatAttributeType.MovementAcceleration, AttributeModifierType.Rate, _movementAcceleration),
            new(StatAttributeType.RotationAcceleration, AttributeModifierType.Rate, _rotationAcceleration),
        ];
        stat.AddModifiers(boost);
        var timer = TimerHandle.Null;
        TimerManager.Instance.SetTimer(ref timer, () => stat.RemoveModifiers(boost), _duration);
    }

    protected override void OnUpdate() => BoosterStart();
}
