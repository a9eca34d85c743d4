/*
 * Derives integer, float and byte draws from the two abstract double methods, so a generator only
 * has to supply those and a seed. The int overloads narrow down to Next(min, max), which scales
 * NextDouble(); NextBytes is built on the int draws. Changing how many draws a method takes shifts
 * the later values of a seeded sequence.
 */
using System;
using System.Buffers.Binary;

namespace Tarn;

/// <summary>Makes every kind of draw out of two: a double below 1, and one between two bounds.</summary>
public abstract class RandomBase : IRandom
{
    private protected RandomBase()
    {
    }

    public abstract int Seed { get; set; }

    public virtual int Next() => Next(int.MaxValue);

    public virtual int Next(int maxExclusive) => Next(0, maxExclusive);

    /// <summary>
    /// The width is taken in long because int.MinValue to int.MaxValue spans 4294967295, too wide
    /// for an int. Next(5, 8) with a draw of 0.5 gives 3 * 0.5 = 1.5, cut to 1, so 6.
    /// </summary>
    public virtual int Next(int minInclusive, int maxExclusive) =>
        (int)(minInclusive + (long)(((long)maxExclusive - minInclusive) * NextDouble()));

    public virtual float NextSingle() => (float)NextDouble();

    public virtual float NextSingle(float maxInclusive) => NextSingle(0, maxInclusive);

    public virtual float NextSingle(float minInclusive, float maxInclusive) =>
        (float)NextDouble(minInclusive, maxInclusive);

    public abstract double NextDouble();

    public virtual double NextDouble(double maxInclusive) => NextDouble(0, maxInclusive);

    public abstract double NextDouble(double minInclusive, double maxInclusive);

    public void NextBytes(byte[] bytes)
    {
        ArgumentNullException.ThrowIfNull(bytes);
        var left = bytes.AsSpan();
        for (; left.Length >= 4; left = left[4..])
            BinaryPrimitives.WriteInt32LittleEndian(left, Next(int.MinValue, int.MaxValue));

        if (left.IsEmpty)
            return;
        // One to three bytes remain, so one more draw fills a scratch int and only its low bytes
        // are copied.
        Span<byte> last = stackalloc byte[4];
        BinaryPrimitives.WriteInt32LittleEndian(last, Next());
        last[..left.Length].CopyTo(left);
    }
}
