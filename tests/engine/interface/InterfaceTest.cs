using System.Numerics;
using Engine;

namespace Tests;

/// <summary>A headless screen and a hand that touches it.</summary>
public abstract class InterfaceTest : EngineTest
{
    private readonly InputFrame _input = new();

    protected InterfaceTest() => Screen = new SceneObject("Screen", Place.Screen(), new Canvas()).AddToScene();

    protected SceneObject Screen { get; }

    protected SceneObject Add(SceneObject widget) => widget.AddToScene(Screen);

    protected void Press(float x, float y, int pointer = 1) => Do(InputKind.PointerDown, x, y, pointer);

    protected void Move(float x, float y, int pointer = 1) => Do(InputKind.PointerMove, x, y, pointer);

    protected void Release(float x, float y, int pointer = 1) => Do(InputKind.PointerUp, x, y, pointer);

    protected void Tap(float x, float y)
    {
        Press(x, y);
        Release(x, y);
    }

    /// <summary>Each action has a frame of its own.</summary>
    private void Do(InputKind kind, float x, float y, int pointer)
    {
        _input.Events.Clear();
        _input.Events.Add(new(kind, new Vector2(x, y), pointer));
        Loop.Tick(1.0 / 60, _input);
    }
}
