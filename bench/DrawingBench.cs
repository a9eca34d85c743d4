/*
 * Compares the engine's batching of many sprites with a plain loop that fills arrays of the same
 * size. Run builds a scene of sprites on headless graphics, times Rendering.Run on it, stops the
 * loop and then times Write. PlaceOf gives both sides the same positions, so the printed ratio
 * compares equal amounts of geometry.
 */
using System;
using System.Linq;
using System.Numerics;
using Engine;

namespace Bench;

/// <summary>What a frame costs the processor until the graphics card takes over, against merely writing the same corners.</summary>
internal static class DrawingBench
{
    private const int Sprites = 20_000;

    public static void Run()
    {
        Loop.Start(new() { Graphics = new HeadlessGraphics { IsWatched = true } });
        // Four separate textures, dealt out by i % 4, so neighbouring sprites differ in texture.
        var pictures = Enumerable.Range(0, 4).Select(i => Sprite.Of(Texture.Of(8, 8, new Color32[64]))).ToArray();
        new SceneObject("Camera") { Components = [new Camera { Near = -10 }] }.AddToScene();
        for (var i = 0; i < Sprites; i++)
        {
            new SceneObject("Sprite")
            {
                At = PlaceOf(i),
                Components = [new SpriteRenderer { Sprite = pictures[i % 4] }],
            }.AddToScene();
        }
        var batched = Measure.Time(Rendering.Run, rounds: 500);
        Loop.Stop();

        var places = Enumerable.Range(0, Sprites).Select(PlaceOf).ToArray();
        var (corners, triangles) = (new BatchVertex[Sprites * 4], new ushort[Sprites * 6]);
        var written = Measure.Time(() => Write(places, corners, triangles), rounds: 500);
        // With 6 ms against 2 ms this reads "3.0 times as long as", and the line printed next
        // completes the sentence.
        Measure.Print($"{Sprites:N0} sprites of 4 textures batched", batched, FormattableString.Invariant($"{batched.Milliseconds / written.Milliseconds:0.0} times as long as"));
        Measure.Print("writing their corners", written);
    }

    /// <summary>
    /// Rows of 200: sprite 201 is in column 1 of row 1, at (-891, -490). Steps of 9 and 10 leave
    /// gaps between squares of side 8.
    /// </summary>
    private static Vector3 PlaceOf(int i) => new(i % 200 * 9 - 900, i / 200 * 10 - 500, 0);

    private static void Write(Vector3[] places, BatchVertex[] corners, ushort[] triangles)
    {
        // The corners go round the square, and quad relies on that order: its two triangles share
        // the diagonal from corner 0 to corner 2.
        ReadOnlySpan<Vector2> sides = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)];
        ReadOnlySpan<ushort> quad = [0, 1, 2, 0, 2, 3];
        for (var i = 0; i < places.Length; i++)
        {
            for (var corner = 0; corner < 4; corner++)
                corners[i * 4 + corner].Set(places[i] + new Vector3(sides[corner] * 8, 0), sides[corner], uint.MaxValue, (uint)i % 4);
            for (var corner = 0; corner < 6; corner++)
                triangles[i * 6 + corner] = (ushort)(i * 4 + quad[corner]);
        }
    }
}
