/*
 * Translates the three ordinary enemy sizes into radar blips of the same name; any other value
 * throws, so a new size needs its own arm here.
 */
using System;

namespace Halvern.Battle;

using Halvern.Battle.Actors;
using Halvern.Battle.UI;

public static class RadarUnitSizeExtensionMethods
{
    /// <summary>The blip of an enemy that is no boss.</summary>
    public static RadarUnitType GetRadarUnitSize(this EnemySize size) => size switch
    {
        EnemySize.Small => RadarUnitType.Small,
        EnemySize.Middle => RadarUnitType.Middle,
        EnemySize.Large => RadarUnitType.Large,
        _ => throw new ArgumentOutOfRangeException(nameof(size), size, "유효한 RadarUnitSize 값이 아닙니다."),
    };
}
