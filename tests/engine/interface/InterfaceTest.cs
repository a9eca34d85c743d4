/*
 * Gives interface tests a canvas that fills the screen, a way to put widgets on it, and touches
 * that go through the engine's own input by way of Do.
 */
using System.Numerics;
using Engine;

namespace Tests;

/// <summary>A headless screen and a hand that touches it.</summary>
public abstract class InterfaceTest : EngineTest
{
    protected InterfaceTest() => Screen = new SceneObject("Screen", Place.Screen(), new Canvas()).AddToScene();

    protected SceneObject Screen { get; }

    protected SceneObject Add(SceneObject widget) => widget.AddToScene(Screen);

    protected void Press(float x, float y, int pointer = 1) => Do(new(InputKind.PointerDown, new Vector2(x, y), pointer));

    protected void Move(float x, float y, int pointer = 1) => Do(new(InputKind.PointerMove, new Vector2(x, y), pointer));

    protected void Release(float x, float y, int pointer = 1) => Do(new(InputKind.PointerUp, new Vector2(x, y), pointer));

    protected void Tap(float x, float y)
    {
        // Both events carry the same default pointer, so the release belongs to the press.
        Press(x, y);
        Release(x, y);
    }
}
