/*
 * Works out a stat from a base value and two running sums, one of flat modifiers and one of rates.
 * Attribute changes the sums as modifiers come and go and computes Current afresh on each read.
 * NullAttribute answers the same interface with zeros, so readers needn't check for null.
 */
using System;

namespace Halvern;

/// <summary>The read side of one stat.</summary>
public interface IAttribute
{
    /// <summary>The sum of the modifiers of one kind.</summary>
    float GetModifierValue(AttributeModifierType modifierType);

    float Base { get; }

    /// <summary>The value with all modifiers; never below 0.</summary>
    float Current { get; }
}

/// <summary>One stat. Modifiers are kept as sums: taking one away means subtracting the same value again.</summary>
public sealed class Attribute : IAttribute
{
    private float _baseValue;
    private float _baseModifier;
    private float _rateModifier;

    public Attribute()
    {
    }

    public Attribute(float baseValue) => _baseValue = baseValue;

    /// <summary>
    /// Copies the numbers, so later changes to either stat don't reach the other.
    /// </summary>
    public Attribute(IAttribute other)
    {
        ArgumentNullException.ThrowIfNull(other);
        _baseValue = other.Base;
        _baseModifier = other.GetModifierValue(AttributeModifierType.Base);
        _rateModifier = other.GetModifierValue(AttributeModifierType.Rate);
    }

    public float Base
    {
        get => _baseValue;
        set => _baseValue = Argument.NotNegative(value);
    }

    public float Current
    {
        get
        {
            // Rates are added up, not compounded: base 100, flat 20 and rates 0.1 and 0.25 give
            // 120 * 1.35 = 162.
            var value = (_baseValue + _baseModifier) * (1 + _rateModifier);
            // Only the result is cut off at 0. The sums keep their negative values, so taking a
            // penalty away restores the stat exactly as far as it had lowered it.
            return value > 0 ? value : 0;
        }
    }

    public float GetModifierValue(AttributeModifierType modifierType) => modifierType switch
    {
        AttributeModifierType.Base => _baseModifier,
        AttributeModifierType.Rate => _rateModifier,
        _ => throw Undefined(modifierType),
    };

    public void AddModifier(AttributeModifierType modifierType, float value)
    {
        if (modifierType == AttributeModifierType.Rate)
            _rateModifier += value;
        else if (modifierType == AttributeModifierType.Base)
            _baseModifier += value;
        else
            throw new ArgumentOutOfRangeException("modifyType", "유효한 AttributeModifyType 값이 아닙니다.");
    }

    public void RemoveModifier(AttributeModifierType modifierType, float value) => AddModifier(modifierType, -value);

    /// <summary>
    /// Leaves the base value alone. It also clears any rounding remainder that repeated adding and
    /// subtracting of floats can leave.
    /// </summary>
    public void RemoveAllModifiers() => _baseModifier = _rateModifier = 0;

    internal static ArgumentOutOfRangeException Undefined(AttributeModifierType modifierType) =>
        new(nameof(modifierType), modifierType, "유효한 AttributeModifierType 값이 아닙니다.");
}

/// <summary>Stands in where no stat applies.</summary>
public sealed class NullAttribute : IAttribute
{
    private NullAttribute()
    {
    }

    public static NullAttribute Instance { get; } = new();

    public float Base => 0;

    public float Current => 0;

    /// <summary>
    /// An undefined kind throws here too, so such a mistake shows even where no stat applies.
    /// </summary>
    public float GetModifierValue(AttributeModifierType modifierType) =>
        modifierType is AttributeModifierType.Base or AttributeModifierType.Rate ? 0 : throw Attribute.Undefined(modifierType);
}
