using System.Numerics;

namespace Halvern.Battle.Actors;

using Engine;

/// <summary>The joystick: the whole screen is its pad, and its middle is where the camera keeps the ship.</summary>
public sealed class BattleshipController : Component, IPointerPress, IPointerDrag
{
    private Canvas _canvas = null!;

    /// <summary>From the middle towards the pointer, of length 1; zero while nothing is held.</summary>
    public Vector2 Direction { get; private set; }

    public void OnTouchDown(PointerEvent pointer) => OnTouchDrag(pointer);

    public void OnTouchUp(PointerEvent pointer) => Direction = Vector2.Zero;

    public void OnTouchDrag(PointerEvent pointer) => Direction = Maths.Normalize(pointer.Position - _canvas.PixelRect.Size / 2);

    void IPointerPress.OnPointerDown(PointerEvent pointer) => OnTouchDown(pointer);

    void IPointerPress.OnPointerUp(PointerEvent pointer) => OnTouchUp(pointer);

    void IPointerDrag.OnDrag(PointerEvent pointer) => OnTouchDrag(pointer);

    protected override void OnCreated() => _canvas = Canvas.Of(SceneObject)!;
}
