using System.Collections.Generic;
using System.Numerics;
using System.Threading;

namespace Engine;

/// <summary>The graphics card, or nothing.</summary>
public interface IGraphics
{
    /// <summary>Whether anybody sees this frame; for nobody, nothing is put into the draw list.</summary>
    bool IsWatched => true;

    /// <summary>Whether a batch may hold several textures; else each change of texture begins a new one.</summary>
    bool MixesTextures => true;

    int GlyphVersion { get; }

    Glyph FindGlyph(string font, int codePoint, float size);

    /// <summary>Lets go of a texture or model; called on any thread.</summary>
    void Forget(int key);

    /// <summary>Draws everything of one frame and shows it.</summary>
    void Draw(DrawList frame);
}

public sealed class HeadlessGraphics : IGraphics
{
    public bool IsWatched { get; set; }

    public int GlyphVersion => 0;

    public Glyph FindGlyph(string font, int codePoint, float size) =>
        new(Texture.White, new(0, -0.2f * size, 0.55f * size, size), new(0, 0, 1, 1));

    public void Forget(int key) { }

    public void Draw(DrawList frame) { }
}

/// <summary>Takes its turn in drawing the view: a camera, or a canvas that lies flat on the screen.</summary>
public interface IViewLayer
{
    /// <summary>Lower ones are drawn earlier; equal ones in the order in which they were added.</summary>
    int ViewOrder { get; }

    /// <summary>Fills the list. Places are reference pixels unless a camera says otherwise.</summary>
    void DrawView(DrawList list);
}

/// <summary>
/// Draws itself and every <see cref="IDrawn"/> below it that is on, in tree order, so that cameras don't look there: a canvas.
/// A canvas in the world is drawn as one thing of its camera's world; one that lies on the screen has no camera.
/// </summary>
public interface IDrawnTree : IDrawn
{
    Camera? WorldCamera { get; }
}

/// <summary>Whatever moves by itself just before each picture, with a window or without.</summary>
internal interface ISimulated
{
    void Simulate(float seconds);
}

/// <summary>Draws cameras and screen canvases by their order.</summary>
public static class Rendering
{
    private static readonly List<IViewLayer> Layers = [];
    private static int _lastKey;
    private static bool _isFrameBlack;

    /// <summary>Reference pixels, as canvases that lie on the screen use them.</summary>
    private static readonly DrawView Screen = new(Matrix4x4.CreateOrthographicOffCenter(0, Camera.ViewSize.X, 0, Camera.ViewSize.Y, -1000, 1000));

    static Rendering()
    {
        Resources.AddKind(TextureFile.Ending, Sprite.Read);
        Resources.AddKind(TextureFile.Ending, static (path, _) => Resources.Load<Sprite>(path)!.Texture);
        Resources.AddKind(MeshFile.Ending, static (path, file) => new Model(MeshFile.Read(file)) { Name = path });
    }

    /// <summary>Particles and trails that are switched on.</summary>
    internal static List<ISimulated> Simulated { get; } = [];

    /// <summary>What is drawn next.</summary>
    internal static DrawList Frame { get; } = new();

    internal static IGraphics Graphics { get; private set; } = new HeadlessGraphics();

    internal static bool IsWatched => Graphics.IsWatched;

    /// <summary>Lets a layer take its turn from now on; done when it is switched on.</summary>
    public static void Add(IViewLayer layer) => Layers.Add(layer);

    /// <summary>Done when the layer is switched off.</summary>
    public static void Remove(IViewLayer layer) => Layers.Remove(layer);

    /// <summary>Draws nothing in this frame.</summary>
    public static void LeaveFrameBlack() => _isFrameBlack = true;

    internal static void Reset(IGraphics graphics)
    {
        (Graphics, _isFrameBlack) = (graphics, false);
        Layers.Clear();
        Simulated.Clear();
        Frame.Clear();
        DebugDraw.Reset();
        ParticleSystem.Reset();
    }

    /// <summary>A number that names a texture or model to the graphics card and is never used twice.</summary>
    internal static int NewKey() => Interlocked.Increment(ref _lastKey);

    internal static void Run()
    {
        foreach (var simulated in Simulated)
            simulated.Simulate(Clock.FrameSeconds);
        SortLayers();
        Frame.MixesTextures = Graphics.MixesTextures;
        // Whoever hears of a camera's turn may switch others on or off.
        for (var i = 0; i < Layers.Count && !_isFrameBlack; i++)
        {
            Frame.BeginView(Screen);
            Guard.Run(Layers[i], Frame, static (layer, frame) => layer.DrawView(frame));
        }
        _isFrameBlack = false;
        Graphics.Draw(Frame);
        Frame.Clear();
        DebugDraw.Forget();
    }

    /// <summary>Orders may change at any time, but rarely do: one pass over a sorted list. Equal ones keep their places.</summary>
    private static void SortLayers()
    {
        for (var i = 1; i < Layers.Count; i++)
        {
            for (var j = i; j > 0 && Layers[j - 1].ViewOrder > Layers[j].ViewOrder; j--)
                (Layers[j - 1], Layers[j]) = (Layers[j], Layers[j - 1]);
        }
    }
}
