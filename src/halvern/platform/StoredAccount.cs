namespace Halvern;

using Engine;

/// <summary>What the game remembers of the player's game-services account; it lasts over restarts.</summary>
internal static class StoredAccount
{
    /// <summary>The user whose captain is played; empty for the captain of this device.</summary>
    public static string MarketID
    {
        get => Settings.Get("MarketID", "");
        set => Settings.Set("MarketID", value);
    }

    /// <summary>Whether the next start signs the user in.</summary>
    public static bool IsConnectMarket
    {
        get => Settings.Get("IsConnectMarket", false);
        set => Settings.Set("IsConnectMarket", value);
    }
}
