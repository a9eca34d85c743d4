using System;
using System.Linq;
using System.Numerics;

namespace Halvern;

using Engine;
using Tarn;
using Tarn.Collections;

/// <summary>One enemy of a wave's schedule.</summary>
/// <param name="TimeStamp">Seconds after the start of the wave.</param>
/// <param name="EnemyId">Its kind.</param>
/// <param name="RelativePosition">From the battleship.</param>
public readonly record struct WaveEnemyInfo(float TimeStamp, string EnemyId, Vector2 RelativePosition)
{
    /// <summary>Draws every place of a wave and puts its enemies in the order of their time. Any thread may call it.</summary>
    /// <param name="spawnGroups">What the wave is made of.</param>
    /// <param name="delay">Seconds by which all of it comes later.</param>
    /// <param name="random">A new generator when left out. Two that are made within a frame draw alike, so waves of one battle share theirs.</param>
    public static WaveEnemyInfo[] Build(IReadOnlyList<WaveSpawnGroupData> spawnGroups, float delay, IRandom? random = null)
    {
        if (spawnGroups is null)
            throw new ArgumentNullException("spawns");
        Argument.NotNegative(delay);

        random ??= new SimpleRandom();
        var schedule = new System.Collections.Generic.List<WaveEnemyInfo>();
        // A list that is set by hand may have a gap.
        foreach (var group in spawnGroups.OfType<WaveSpawnGroupData>())
            foreach (var enemy in group.Enemies)
                for (var k = 1; k <= enemy.Count; k++)
                {
                    var position = GetRelativePosition(group.Angle, group.Distance, random);
                    schedule.Add(new(group.StartTime + k * enemy.SpawnDelay + delay, enemy.EnemyId, position));
                }

        schedule.Sort((x, y) => x.TimeStamp.CompareTo(y.TimeStamp));
        return [.. schedule];
    }

    /// <param name="angle">Degrees, counter-clockwise from the right.</param>
    /// <param name="distance">From the battleship.</param>
    /// <param name="random">The engine's generator when left out; then only the main thread may call.</param>
    public static Vector2 GetRelativePosition(IRange angle, IRange distance, IRandom? random = null)
    {
        var (sin, cos) = MathF.SinCos(angle.GetRandomValue(random) * Maths.ToRadians);
        return new Vector2(cos, sin) * distance.GetRandomValue(random);
    }
}
