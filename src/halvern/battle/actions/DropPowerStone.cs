using System;
using System.Linq;
using System.Numerics;

namespace Halvern.Battle.ActorActions;

using Engine;
using Tarn.Processing;

/// <summary>Scatters what an enemy leaves behind, in stones of the six sizes.</summary>
public sealed class DropPowerStone : InstantProcess, IAction
{
    /// <summary>In place of an amount: stones that never decay.</summary>
    public const int Everlasting = 999;

    /// <summary>What every amount becomes that is no multiple of 5.</summary>
    private const int UsualAmount = 40;

    private Vector2 _position;
    private int _powerStoneAmount;
    private float _radius_Min;
    private float _radius_Max;
    private bool _isDropOne;

    /// <summary>The stones' templates, from the smallest up.</summary>
    public static string[] TemplatePaths { get; } = [.. Enumerable.Range(1, 6).Select(size => $"PowerStones/PowerStone_{size}")];

    public Actor? Owner { get; set; }

    /// <param name="position">Where the stones appear.</param>
    /// <param name="radius_Min">The weakest push that a stone gets.</param>
    /// <param name="radius_Max">The strongest.</param>
    /// <param name="powerStoneAmount">What they are worth together.</param>
    /// <param name="dropOne">Whether a single stone carries all of it.</param>
    public void Set(Vector2 position, float radius_Min, float radius_Max, int powerStoneAmount, bool dropOne)
    {
        if (radius_Min < 0 || radius_Max < 0)
            throw new ArgumentOutOfRangeException("radius_min", "radius_max", "0보다 작으면 안됩니다.");
        (_position, _radius_Min, _radius_Max) = (position, radius_Min, radius_Max);
        (_powerStoneAmount, _isDropOne) = (powerStoneAmount, dropOne);
    }

    public void CalculateStoneNumber()
    {
        var values = PowerStoneTable.Instance.GetValueArry();
        var amount = _powerStoneAmount % 5 == 0 ? _powerStoneAmount : UsualAmount;
        if (_isDropOne)
        {
            DropLikeExplosion(NearestSize(values, amount), 1, amount);
            return;
        }

        // An amount that one stone could pay comes in smaller ones: more to collect.
        var size = values.Length - 1;
        while (size > 0 && values[size] >= amount)
            size--;
        for (; size >= 0; size--)
        {
            DropLikeExplosion(size, amount / values[size], values[size]);
            amount %= values[size];
        }
    }

    public void DropLikeExplosion(int size, int number, int value)
    {
        if (number >= 1 && (size < 0 || size >= TemplatePaths.Length))
            throw new ArgumentException("size 값의 범위가 유효하지 않습니다.", nameof(size));

        for (var i = 0; i < number; i++)
        {
            var stone = StageManager.Instance.SpawnPowerstone(TemplatePaths[size], new(_position, 0), Quaternion.Identity);
            stone.Init(value, Chance.Between(_radius_Min, _radius_Max), _powerStoneAmount == Everlasting);
        }
    }

    protected override void OnUpdate() => CalculateStoneNumber();

    private static int NearestSize(int[] values, int amount)
    {
        var nearest = 0;
        for (var size = 1; size < values.Length; size++)
        {
            if (Math.Abs(values[size] - amount) < Math.Abs(values[nearest] - amount))
                nearest = size;
        }
        return nearest;
    }
}
