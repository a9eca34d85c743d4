/*
 * Holds a player's survival record and lifetime counters. The setters in both classes pass through
 * Statistics.NotNegative, which returns the value or throws, so a refused value leaves the old one
 * in place.
 */
using System;
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Halvern;

/// <summary>The player's survival record; times are in seconds.</summary>
public sealed class SurvivalInfo
{
    private int _playCount;
    private int _completeCount;
    private float _lastTime;
    private float _bestTime;
    private int _rewardLevel;

    public int PlayCount
    {
        get => _playCount;
        set => _playCount = Statistics.NotNegative(value);
    }

    public int CompleteCount
    {
        get => _completeCount;
        set => _completeCount = Statistics.NotNegative(value);
    }

    public float LastTime
    {
        get => _lastTime;
        set => _lastTime = Statistics.NotNegative(value);
    }

    public float BestTime
    {
        get => _bestTime;
        set => _bestTime = Statistics.NotNegative(value);
    }

    /// <summary>The highest reward already paid; 0 for none.</summary>
    public int RewardLevel
    {
        get => _rewardLevel;
        set => _rewardLevel = Statistics.NotNegative(value);
    }

    /// <summary>
    /// The setters refuse negative numbers, but NaN passes them, as it compares false with
    /// everything; for the same reason a NaN time makes this false.
    /// </summary>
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
        set => _skillUseCount = NotNegative(value);
    }

    public int EnhanceUseCount
    {
        get => _enhanceUseCount;
        set => _enhanceUseCount = NotNegative(value);
    }

    /// <summary>
    /// The compiler fills in name with the text of the caller's argument, so an error from a setter
    /// names "value". The generic type lets int and float share the check.
    /// </summary>
    internal static TNumber NotNegative<TNumber>(TNumber value, [CallerArgumentExpression(nameof(value))] string name = "")
        where TNumber : INumber<TNumber> =>
        value < TNumber.Zero ? throw new ArgumentOutOfRangeException(name, value, "0보다 작을 수 없습니다.") : value;
}
