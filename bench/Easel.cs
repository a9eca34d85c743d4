/*
 * Stands in for the game's graphics during a flight and draws into an off-screen target. Draw
 * ignores frames until IsWatched is set; a watched one goes through Time three times: with smooth
 * edges, with rough ones, and as the list from Clouds. Time ends each measurement with
 * AwaitPicture, so the card's work is included. The results gather in a list, from which Medians
 * is worked out when asked.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Desktop.Drawing;
using Desktop.Window;
using Engine;
using Halvern;
using Halvern.Battle;
using Rlgl = Raylib_cs.Rlgl;

namespace Bench;

/// <summary>Draws the watched frames of a battle in a hidden window, and times each beside one with only its clouds.</summary>
internal sealed class Easel : IGraphics, IDisposable
{
    private const int Width = 1280, Height = 720;

    /// <summary>
    /// Field initializers run in textual order, so the window comes first: the graphics and targets
    /// below need its OpenGL context.
    /// </summary>
    private readonly GameWindow _window = new("Nimbrel", Width, Height, isHidden: true);
    private readonly Graphics _graphics = new(new Platform().ContentFolder);
    private readonly PixelTarget _film = new(Width, Height);
    private readonly PixelTarget _speck = new(1, 1);
    private readonly List<(double Smooth, double Rough, double Clouds)> _times = [];

    public Easel() => _graphics.Output = new(_film.Framebuffer, Width, Height);

    /// <summary>
    /// Linux counts as having a display only if DISPLAY is set and not empty; other systems are
    /// taken to have one.
    /// </summary>
    public static bool HasDisplay => !System.OperatingSystem.IsLinux() || Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 };

    public static bool IsSoftware => GameWindow.IsDrawnBySoftware;

    /// <summary>In milliseconds: a frame with smooth edges, with rough ones, and the clouds alone.</summary>
    public (double Smooth, double Rough, double Clouds) Medians =>
        (Measure.Median(_times.Select(time => time.Smooth)), Measure.Median(_times.Select(time => time.Rough)), Measure.Median(_times.Select(time => time.Clouds)));

    public int MostBatches { get; private set; }

    public bool IsWatched { get; set; }

    public bool MixesTextures => _graphics.MixesTextures;

    public int GlyphVersion => _graphics.GlyphVersion;

    /// <summary>
    /// Answered on unwatched frames too, since the game may ask for glyphs whether or not the frame
    /// is drawn.
    /// </summary>
    public Glyph FindGlyph(string font, int codePoint, float size) => _graphics.FindGlyph(font, codePoint, size);

    public void Forget(int key) => _graphics.Forget(key);

    public void Draw(DrawList frame)
    {
        if (!IsWatched)
            return;
        // Each Time draws four times, so one watched frame costs twelve drawings.
        _times.Add((Time(frame, hasSmoothEdges: true), Time(frame, hasSmoothEdges: false), Time(Clouds(), hasSmoothEdges: false)));
        MostBatches = Math.Max(MostBatches, frame.Batches.Length);
    }

    public void Dispose() => _window.Dispose();

    private static DrawList Clouds()
    {
        // First throws if no active backdrop is found, so this may run only while a battle's scene
        // is loaded.
        var backdrop = Scenes.All.SelectMany(scene => scene._roots).SelectMany(root => root.FindAll<FarBackground>()).First(far => far.SceneObject.ActiveInScene);
        var list = new DrawList();
        list.BeginView(new(Scenes.FindTagged(BackgroundLayer.CameraTag)!.Require<Camera>().ToView) { Background = Palette.Space });
        ((IDrawn)backdrop.Require<SpriteRenderer>()).Draw(list);
        return list;
    }

    /// <summary>
    /// The lowest of four drawings counts, which drops chance delays: 5, 4, 4.5 and 6 ms give 4.
    /// </summary>
    private double Time(DrawList frame, bool hasSmoothEdges)
    {
        _graphics.HasSmoothEdges = hasSmoothEdges;
        return Enumerable.Range(0, 4).Min(_ =>
        {
            var start = Measure.Worked;
            _graphics.Draw(frame);
            AwaitPicture();
            return Measure.Worked - start;
        });
    }

    /// <summary>The card works beside the program; whoever reads a pixel waits until it is done.</summary>
    private unsafe void AwaitPicture()
    {
        // Reading back from a target of one pixel moves just four bytes, so the transfer adds
        // little to the measured time.
        _speck.Copy(_film.Framebuffer, new(0, 0, 1, 1));
        // ReadTexturePixels returns native memory that the collector does not know, so it has to
        // be released by hand.
        Raylib_cs.Raylib.MemFree(Rlgl.ReadTexturePixels(_speck.Colors, 1, 1, Raylib_cs.PixelFormat.UncompressedR8G8B8A8));
    }
}
