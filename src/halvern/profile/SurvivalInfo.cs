namespace Halvern;

/// <summary>The player's survival record; times are in seconds.</summary>
public sealed class SurvivalInfo
{
    /// <summary>The act points that a run costs.</summary>
    public const int Ap = 10;

    private int _playCount;
    private int _completeCount;
    private float _lastTime;
    private float _bestTime;
    private int _rewardLevel;

    public int PlayCount
    {
        get => _playCount;
        set => _playCount = Argument.NotNegative(value);
    }

    public int CompleteCount
    {
        get => _completeCount;
        set => _completeCount = Argument.NotNegative(value);
    }

    public float LastTime
    {
        get => _lastTime;
        set => _lastTime = Argument.NotNegative(value);
    }

    public float BestTime
    {
        get => _bestTime;
        set => _bestTime = Argument.NotNegative(value);
    }

    /// <summary>The highest reward already paid; 0 for none.</summary>
    public int RewardLevel
    {
        get => _rewardLevel;
        set => _rewardLevel = Argument.NotNegative(value);
    }

    public bool IsValid => _lastTime >= 0 && _bestTime >= 0 && _rewardLevel >= 0;
}

/// <summary>What the player did over a lifetime.</summary>
public sealed class Statistics
{
    private int _skillUseCount;
    private int _enhanceUseCount;

    public int SkillUseCount
    {
        get => _skillUseCount;
        set => _skillUseCount = Argument.NotNegative(value);
    }

    public int EnhanceUseCount
    {
        get => _enhanceUseCount;
        set => _enhanceUseCount = Argument.NotNegative(value);
    }
}
