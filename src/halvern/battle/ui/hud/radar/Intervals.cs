namespace Halvern.Battle.UI;

using Engine;

internal static class Intervals
{
    /// <summary>Counts this frame's game time; answers whether an interval is over, and keeps the rest for the next one.</summary>
    public static bool Pass(ref float elapsed, float interval)
    {
        elapsed += Clock.FrameSeconds;
        if (elapsed < interval)
            return false;
        elapsed -= interval;
        return true;
    }
}
