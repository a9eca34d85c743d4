/*
 * Lets code draw random numbers without knowing the generator; by the parameter names, integer
 * upper limits are excluded and floating-point ones included.
 */
namespace Tarn;

public interface IRandom
{
    int Next();

    int Next(int maxExclusive);

    int Next(int minInclusive, int maxExclusive);

    float NextSingle();

    float NextSingle(float maxInclusive);

    float NextSingle(float minInclusive, float maxInclusive);

    double NextDouble();

    double NextDouble(double maxInclusive);

    double NextDouble(double minInclusive, double maxInclusive);

    void NextBytes(byte[] bytes);

    int Seed { get; set; }
}
