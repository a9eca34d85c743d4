using System.Linq;
using Engine;

namespace Bench;

/// <summary>What a frame costs the processor until the graphics card takes over.</summary>
internal static class DrawingBench
{
    private const int Sprites = 20_000;

    public static void Run()
    {
        Loop.Start(new());
        var pictures = Enumerable.Range(0, 4).Select(i => Sprite.Of(Texture.Of(8, 8, new Color32[64]))).ToArray();
        new SceneObject("Camera") { Components = [new Camera { Near = -10 }] }.AddToScene();
        for (var i = 0; i < Sprites; i++)
        {
            new SceneObject("Sprite")
            {
                At = new(i % 200 * 9 - 900, i / 200 * 10 - 500, 0),
                Components = [new SpriteRenderer { Sprite = pictures[i % 4] }],
            }.AddToScene();
        }
        Measure.Print($"{Sprites:N0} sprites of 4 textures batched", Measure.Time(Rendering.Run, rounds: 500));
        Loop.Stop();
    }
}
