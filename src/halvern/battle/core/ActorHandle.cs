using System.Globalization;

namespace Halvern.Battle;

/// <summary>Names one life of one actor. A reference to the actor doesn't: its object is used again.</summary>
public record struct ActorHandle
{
    public static readonly ActorHandle Null;

    private static uint _lastAssignedHandle;

    private uint _handle;

    public readonly bool IsValid => _handle != 0;

    public static implicit operator ActorHandle(uint number) => new() { _handle = number };

    /// <summary>Gives a handle a number that none has had before.</summary>
    public static void Assign(ref ActorHandle handle) => handle._handle = ++_lastAssignedHandle;

    public void Invalidate() => _handle = 0;

    public override readonly string ToString() => _handle.ToString(CultureInfo.InvariantCulture);
}
