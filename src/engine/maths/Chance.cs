using System.Numerics;

namespace Engine;

/// <summary>The dice of the game's rules: the same seed gives the same run. What only shows throws <see cref="Dice.Looks"/>.</summary>
public static class Chance
{
    private static Dice _dice = new(0);
    private static int _seed;

    /// <summary>Setting the seed starts the sequence anew.</summary>
    public static int Seed
    {
        get => _seed;
        set => (_seed, _dice) = (value, new(value));
    }

    /// <inheritdoc cref="Dice.Value"/>
    public static float Value => _dice.Value;

    /// <inheritdoc cref="Dice.Between(float, float)"/>
    public static float Between(float a, float b) => _dice.Between(a, b);

    /// <inheritdoc cref="Dice.Between(int, int)"/>
    public static int Between(int a, int b) => _dice.Between(a, b);

    /// <inheritdoc cref="Dice.InDisc"/>
    public static Vector2 InDisc() => _dice.InDisc();
}
