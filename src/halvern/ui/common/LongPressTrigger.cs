using R3;

namespace Halvern;

using Engine;
using Tarn;

/// <summary>Tells when its widget has been held down for a while, once for each press.</summary>
public sealed class LongPressTrigger : Component, IPointerPress
{
    /// <summary>The player's seconds that a press must last.</summary>
    internal float _intervalSecond = 1;

    private float? _raiseTime;
    private Subject<NoValue>? _longPress;

    public Observable<NoValue> OnLongPress => this.SubjectOf(ref _longPress);

    public void OnPointerDown(PointerEvent pointer) => _raiseTime = Clock.RealNow + _intervalSecond;

    public void OnPointerUp(PointerEvent pointer) => _raiseTime = null;

    protected override void OnFrame(float seconds)
    {
        if (_raiseTime is not { } time || Clock.RealNow < time)
            return;
        _raiseTime = null;
        _longPress?.OnNext(default);
    }
}
