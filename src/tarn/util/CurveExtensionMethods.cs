using Engine;

namespace Tarn;

public static class CurveExtensionMethods
{
    /// <summary>The time of the last key; 0 without keys.</summary>
    public static float GetTime(this Curve curve) => curve.Duration;
}
