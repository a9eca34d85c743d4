using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.IO;
using System.Runtime.ExceptionServices;
using System.Threading;
using Desktop.Drawing;
using Desktop.Window;
using Engine;
using Halvern;
using Raylib_cs;

namespace Tests.Pictures;

/// <summary>
/// Takes pictures of the game with a real graphics card, or software that stands in for one. The window stays hidden
/// and open for the whole run; everything happens on its own thread, to which the card is bound.
/// </summary>
internal static class Studio
{
    private const double FrameSeconds = 1.0 / 60;

    private static readonly (int Width, int Height) Tiny = (320, 180);
    private static readonly (int Width, int Height)[] Sizes = [(1280, 720), (1920, 1080)];
    private static readonly BlockingCollection<Action> Work = [];
    private static readonly Dictionary<(int, int), PixelTarget> Films = [];
    private static GameWindow? _window;
    private static Graphics? _graphics;

    static Studio() => new Thread(Run) { IsBackground = true, Name = "Studio" }.Start();

    /// <summary>Draws a picture in each size, or in a tiny one when nobody looks at it.</summary>
    /// <param name="picture">What to draw.</param>
    /// <param name="folder">Where the PNG files go; none writes none.</param>
    /// <returns>Whether there is more on each than one colour.</returns>
    public static bool Take(Picture picture, string? folder)
    {
        var showsSomething = true;
        Do(() =>
        {
            var graphics = Open();
            graphics.IsDraft = folder is null;
            var shutter = new Shutter(graphics);
            using var errors = new ErrorWatch();
            Loop.Start(new() { Graphics = shutter }, typeof(GameAssembly).Assembly, typeof(Studio).Assembly);
            try
            {
                if (picture.Mark.HasTexts)
                    Speak(picture.Language);
                foreach (var root in picture.Make())
                    root.AddToScene();
                Pass(picture.Mark.After);
                foreach (var size in folder is null ? [Tiny] : Sizes)
                    showsSomething &= Take(shutter, size, folder is null ? null : Path.Combine(folder, $"{picture.Name}-{size.Height}.png"));
                for (var number = 1; number < picture.Mark.Count && folder is not null; number++)
                {
                    Pass(picture.Mark.Every);
                    Take(shutter, Sizes[0], Path.Combine(folder, $"{picture.Name}-{Sizes[0].Height}-{number:00}.png"));
                }
            }
            finally
            {
                Loop.Stop();
                foreach (var table in GameTables.All)
                    table.Unload();
            }
        });
        return showsSomething;
    }

    /// <summary>Lends the graphics card itself.</summary>
    public static void Lend(Action<Graphics> use) => Do(() => use(Open()));

    private static Graphics Open()
    {
        _window ??= new("Nimbrel", 640, 360, isHidden: true);
        return _graphics ??= new(new Platform().ContentFolder);
    }

    private static void Speak(Language language)
    {
        Options.Instance.Language = language;
        StringTable.Instance.Unload();
        StringTable.Instance.Load("");
    }

    private static void Pass(float seconds)
    {
        for (var passed = 0.0; passed < seconds; passed += FrameSeconds)
            Loop.Tick(FrameSeconds);
    }

    private static bool Take(Shutter shutter, (int Width, int Height) size, string? path)
    {
        if (!Films.TryGetValue(size, out var film))
            Films.Add(size, film = new(size.Width, size.Height));
        _graphics!.Output = new(film.Framebuffer, film.Width, film.Height);

        // Letters are drawn anew for another size: the first frame asks for them.
        Loop.Tick(0);
        shutter.IsOpen = true;
        Loop.Tick(0);
        shutter.IsOpen = false;
        return Develop(size, path);
    }

    private static unsafe bool Develop((int Width, int Height) size, string? path)
    {
        var pixels = Rlgl.ReadScreenPixels(size.Width, size.Height);
        if (path is not null)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            Raylib.ExportImage(new() { Data = pixels, Width = size.Width, Height = size.Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 }, path);
        }

        var showsSomething = new ReadOnlySpan<uint>(pixels, size.Width * size.Height).ContainsAnyExcept(*(uint*)pixels);
        Raylib.MemFree(pixels);
        return showsSomething;
    }

    private static void Do(Action action)
    {
        using var done = new ManualResetEventSlim();
        Exception? failure = null;
        Work.Add(() =>
        {
            try
            {
                action();
            }
            catch (Exception error)
            {
                failure = error;
            }
            done.Set();
        });
        done.Wait();
        if (failure is not null)
            ExceptionDispatchInfo.Throw(failure);
    }

    private static void Run()
    {
        foreach (var action in Work.GetConsumingEnumerable())
            action();
    }

    /// <summary>Lets only the frames through that are wanted: the others would be drawn for nobody.</summary>
    private sealed class Shutter(IGraphics graphics) : IGraphics
    {
        public bool IsOpen { get; set; }

        public int GlyphVersion => graphics.GlyphVersion;

        public Glyph FindGlyph(string font, int codePoint, float size) => graphics.FindGlyph(font, codePoint, size);

        public void Forget(int key) => graphics.Forget(key);

        public void Draw(DrawList frame)
        {
            if (IsOpen)
                graphics.Draw(frame);
        }
    }
}
