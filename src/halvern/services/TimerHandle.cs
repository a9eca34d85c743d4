using System.Globalization;

namespace Halvern;

/// <summary>Names a timer. A number is never used twice, so one that is over names nothing.</summary>
public record struct TimerHandle
{
    public static readonly TimerHandle Null = default;

    private static uint _lastAssignedHandle;

    private uint _handle;

    public readonly bool IsValid => _handle != 0;

    public static void Assign(ref TimerHandle handle) => handle._handle = ++_lastAssignedHandle;

    public void Invalidate() => _handle = 0;

    public override readonly string ToString() => _handle.ToString(CultureInfo.InvariantCulture);
}
