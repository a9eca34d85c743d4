namespace Halvern;

/// <summary>What a collider's object says of itself, beyond its layer.</summary>
public static class BattleTags
{
    public const string Shield = "Shield";
    public const string Torpedo = "Torpedo";
}
