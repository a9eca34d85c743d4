using Engine;

namespace Tarn;

/// <summary>Draws from the engine's one generator, like everything else that uses it.</summary>
public sealed class EngineRandom : RandomBase
{
    // The engine's draw includes 1, that of a random source doesn't.
    private const double DoubleUIntMax = 0.9999999997671694;

    private EngineRandom()
    {
    }

    public static EngineRandom Instance { get; } = new();

    public override int Seed
    {
        get => Chance.Seed;
        set => Chance.Seed = value;
    }

    public override int Next(int minInclusive, int maxExclusive) => Chance.Between(minInclusive, maxExclusive);

    public override float NextSingle(float minInclusive, float maxInclusive) =>
        Chance.Between(minInclusive, maxInclusive);

    public override double NextDouble() => Chance.Value * DoubleUIntMax;

    public override double NextDouble(double minInclusive, double maxInclusive) =>
        (maxInclusive - minInclusive) * Chance.Value + minInclusive;
}
