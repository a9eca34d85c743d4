using System.Collections.Generic;
using Engine;

namespace Desktop;

/// <summary>Shows what the engine can do until the game's own first scene stands.</summary>
internal static class Demonstration
{
    [Scene("Demonstration")]
    private static IReadOnlyList<SceneObject> Scene() =>
    [
        new("Camera")
        {
            Tag = Camera.MainTag,
            At = new(0, 0, -1000),
            Components = [new Camera { Background = Color.Hex("#04080F"), HalfHeight = 110 }],
        },
        new("Hull")
        {
            Components = [new ModelRenderer { Model = Resources.Load<Model>("Models/hull_standard") }, new Turning()],
        },
    ];

    private sealed class Turning : Component
    {
        protected override void OnFrame(float seconds) => Transform.Turn(new(0, 40 * seconds, 0));
    }
}
