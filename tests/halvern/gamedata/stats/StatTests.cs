/*
 * Checks how an Attribute works out its current value from a base and two kinds of modifier, and
 * that refused input leaves it as it was.
 */
using System;
using Halvern;
using Xunit;

namespace Tests;

using Attribute = Halvern.Attribute;

public sealed class StatTests
{
    /// <summary>
    /// The result is (base + added) * (1 + rate), with a floor of 0 applied last: (100 + 20) * 1.3
    /// = 156. Since only the product is floored, (10 - 20) * (1 - 2) gives 10.
    /// </summary>
    [Theory]
    [InlineData(100, 20, 0.3f, 156)]
    [InlineData(10, 0, -2, 0)]
    [InlineData(10, -20, -2, 10)]
    [InlineData(-5, 0, 0, 0)]
    [InlineData(100, 0, -1, 0)]
    public void Modifiers_add_to_the_base_and_then_to_the_factor(float baseValue, float added, float rate, float expected)
    {
        var stat = new Attribute(baseValue);
        stat.AddModifier(AttributeModifierType.Base, added);
        stat.AddModifier(AttributeModifierType.Rate, rate);

        Assert.Equal(expected, stat.Current);
        // A copy has to take over the modifiers, not just the base.
        Assert.Equal(expected, new Attribute(stat).Current);

        stat.RemoveModifier(AttributeModifierType.Base, added);
        stat.RemoveModifier(AttributeModifierType.Rate, rate);
        Assert.Equal(Math.Max(baseValue, 0), stat.Current);
    }

    [Fact]
    public void A_refused_value_changes_nothing()
    {
        var stat = new Attribute(100);
        stat.AddModifier(AttributeModifierType.Rate, 0.5f);

        // The setter refuses a negative base, although the constructor takes -5 above.
        Assert.Throws<ArgumentOutOfRangeException>(() => stat.Base = -1);
        Assert.Throws<ArgumentOutOfRangeException>(() => stat.AddModifier((AttributeModifierType)2, 1));
        Assert.Throws<ArgumentOutOfRangeException>(() => stat.GetModifierValue((AttributeModifierType)2));
        Assert.Throws<ArgumentOutOfRangeException>(() => NullAttribute.Instance.GetModifierValue((AttributeModifierType)2));
        Assert.Throws<ArgumentOutOfRangeException>(() => ((DamagePropertyType)2).GetStatDamageType());
        Assert.Equal(150, stat.Current);
    }
}
