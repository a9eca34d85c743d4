namespace Halvern;

/// <summary>What the player has reached in one mission.</summary>
public sealed class MissionResult
{
    private int _serverId;
    private int _playCount;
    private int _clearCount;
    private int _rank;
    private float _bestTime = float.PositiveInfinity;

    /// <summary>What the game server calls it; 0 while the mission isn't open there.</summary>
    public int ServerId
    {
        get => _serverId;
        set => _serverId = Argument.NotNegative(value);
    }

    public int PlayCount
    {
        get => _playCount;
        set => _playCount = Argument.NotNegative(value);
    }

    public int ClearCount
    {
        get => _clearCount;
        set => _clearCount = Argument.NotNegative(value);
    }

    /// <summary>The best rank, from 1 to 3; 0 before the first success.</summary>
    public int Rank
    {
        get => _rank;
        set => _rank = Argument.InRange(value, 0, 3);
    }

    /// <summary>In seconds; infinite before the first success.</summary>
    public float BestTime
    {
        get => _bestTime;
        set => _bestTime = Argument.NotNegative(value);
    }

    public bool IsCleared => ClearCount > 0;

    // The setters let nothing else through.
    public bool IsValid => !float.IsNaN(BestTime);
}
