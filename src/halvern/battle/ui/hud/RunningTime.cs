namespace Halvern.Battle.UI;

using Engine;

/// <summary>A stretch of game time that a gauge shows running out. The default one is over.</summary>
internal readonly record struct RunningTime(float End, float Seconds)
{
    public float ShareLeft => Seconds > 0 ? Maths.Clamp01((End - Clock.SinceSceneLoad) / Seconds) : 0;

    public static RunningTime FromNow(float seconds) => new(Clock.SinceSceneLoad + seconds, seconds);
}
