using Engine;

namespace Tarn;

/// <summary>The published xorshift128 generator: two of the same seed give the same draws.</summary>
public sealed class SimpleRandom : RandomBase
{
    private const uint Y = 362436069;
    private const uint Z = 521288629;
    private const uint W = 88675123;
    private const uint SeedMultiplier = 3575866506;
    private const double UIntMaxExclusiveReversed = 1.0 / (1L << 32);
    private const double UIntMaxInclusiveReversed = 1.0 / uint.MaxValue;

    private uint _x;
    private uint _y;
    private uint _z;
    private uint _w;

    public SimpleRandom()
        : this(Clock.DeviceMilliseconds)
    {
    }

    public SimpleRandom(int seed) => Seed = seed;

    /// <summary>How many numbers were drawn since the last seeding.</summary>
    public int CallCount { get; private set; }

    /// <summary>Setting it starts the draws afresh. What is read can't bring back a sequence that has begun.</summary>
    public override int Seed
    {
        get => (int)_x;
        set => (CallCount, _x, _y, _z, _w) = (0, (uint)value * SeedMultiplier, Y, Z, W);
    }

    public override double NextDouble() => Step() * UIntMaxExclusiveReversed;

    public override double NextDouble(double minInclusive, double maxInclusive) =>
        (maxInclusive - minInclusive) * (Step() * UIntMaxInclusiveReversed) + minInclusive;

    private uint Step()
    {
        CallCount++;
        var t = _x ^ _x << 11;
        t ^= t >> 8;
        (_x, _y, _z) = (_y, _z, _w);
        return _w ^= _w >> 19 ^ t;
    }
}
