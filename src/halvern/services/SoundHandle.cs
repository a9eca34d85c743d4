using System.Globalization;

namespace Halvern;

/// <summary>Names a sound that goes on until it is stopped. A number is never used twice.</summary>
public record struct SoundHandle
{
    public static readonly SoundHandle Null = default;

    private static uint _lastAssignedHandle;

    private uint _handle;

    public readonly bool IsValid => _handle != 0;

    public static implicit operator SoundHandle(uint handle) => new() { _handle = handle };

    public static void Assign(ref SoundHandle handle) => handle._handle = ++_lastAssignedHandle;

    public void Invalidate() => _handle = 0;

    public override readonly string ToString() => _handle.ToString(CultureInfo.InvariantCulture);
}
