namespace Halvern.LobbyNew;

using Engine;

/// <summary>Turns its object about the vertical axis under the player's hand; left alone, it drifts slowly back.</summary>
public sealed class Turntable : Component
{
    /// <summary>Degrees for each pixel of a drag.</summary>
    internal float _speed = 0.4f;

    internal float _smoothTime = 0.25f;

    /// <summary>Seconds after the last touch until it goes back.</summary>
    internal float _patience = 3;

    internal float _returnTime = 2.5f;

    private float _home;
    private float _angle;
    private float _target;
    private float _velocity;
    private float _leftAlone;

    /// <summary>Turns it by a movement of the pointer, in pixels.</summary>
    public void Drag(float distance)
    {
        _target -= distance * _speed;
        _leftAlone = 0;
    }

    protected override void OnCreated() => _home = _angle = _target = Transform.LocalAngles.Y;

    protected override void OnLateFrame(float seconds)
    {
        _leftAlone += seconds;
        var isReturning = _leftAlone > _patience;
        if (isReturning)
            _target = _angle + Maths.DeltaAngle(_angle, _home);
        _angle = Maths.SmoothDamp(_angle, _target, ref _velocity, isReturning ? _returnTime : _smoothTime, seconds);
        Transform.LocalAngles = Transform.LocalAngles with { Y = _angle };
    }
}

/// <summary>Free space that hands the player's drags to a turntable.</summary>
public sealed class TurntableHandle : Component, IPointerDrag
{
    internal Turntable _turntable = null!;

    public void OnDrag(PointerEvent pointer) => _turntable.Drag(pointer.Delta.X);
}
