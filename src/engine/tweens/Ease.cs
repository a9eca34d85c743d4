using System;

namespace Engine;

/// <summary>How a tween spends its time; any function or curve from (0, 0) to (1, 1) serves as well.</summary>
public static class Ease
{
    public static readonly Func<float, float> Linear = static t => t;
    public static readonly Func<float, float> QuadOut = static t => t * (2 - t);
    public static readonly Func<float, float> QuartOut = static t => 1 - MathF.Pow(1 - t, 4);
    public static readonly Func<float, float> ExpoOut = static t => t >= 1 ? 1 : 1 - MathF.Pow(2, -10 * t);

    public static readonly Func<float, float> ExpoInOut = static t => t switch
    {
        <= 0 => 0,
        >= 1 => 1,
        < 0.5f => MathF.Pow(2, 20 * t - 10) / 2,
        _ => 1 - MathF.Pow(2, 10 - 20 * t) / 2,
    };
}
