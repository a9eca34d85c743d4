using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.IO;
using System.Numerics;
using System.Runtime.ExceptionServices;
using System.Threading;
using Desktop.Drawing;
using Desktop.Window;
using Engine;
using Halvern;
using Raylib_cs;
using Photo = Raylib_cs.Image;

namespace Tests.Pictures;

/// <summary>
/// Takes pictures of the game with a real graphics card, or software that stands in for one. The window stays hidden
/// and open for the whole run; everything happens on its own thread, to which the card is bound.
/// </summary>
internal static class Studio
{
    private static readonly (int Width, int Height) Tiny = (320, 180);
    private static readonly (int Width, int Height)[] Sizes = [(1280, 720), (1920, 1080)];
    private static readonly BlockingCollection<Action> Work = [];
    private static readonly Dictionary<(int, int), PixelTarget> Films = [];
    private static GameWindow? _window;
    private static Graphics? _graphics;

    // Of the picture that is being taken.
    private static Shutter _shutter = null!;
    private static Sheet? _sheet;
    private static SceneObject? _followed;

    static Studio() => new Thread(Run) { IsBackground = true, Name = "Studio" }.Start();

    /// <summary>Draws a picture in each size and its sheet of frames, or only a tiny one when nobody looks at it.</summary>
    /// <param name="picture">What to draw.</param>
    /// <param name="folder">Where the PNG files go; none writes none.</param>
    /// <returns>Whether there is more on each than one colour.</returns>
    public static bool Take(Picture picture, string? folder)
    {
        var showsSomething = false;
        Do(() =>
        {
            var graphics = Open();
            graphics.IsDraft = folder is null;
            using var errors = new ErrorWatch();
            using var sheet = folder is null ? null : new Sheet(picture.Mark);
            (_shutter, _sheet, _followed) = (new(graphics), sheet, null);
            Loop.Start(picture.Mark.Platform with { Graphics = _shutter }, typeof(GameAssembly).Assembly, typeof(Studio).Assembly);
            try
            {
                Arrange(picture);
                showsSomething = folder is null ? TakeStill(Tiny, null) : TakeAll(picture.Mark, Path.Combine(folder, picture.Name));
            }
            finally
            {
                _sheet = null;
                Loop.Stop();
                foreach (var table in GameTables.All)
                    table.Unload();
            }
        });
        return showsSomething;
    }

    /// <summary>Puts this moment on the sheet, for a picture whose method lets the time pass itself.</summary>
    public static void Snap()
    {
        if (_sheet is not null)
            AddToSheet(Photograph(_sheet.Film));
    }

    /// <summary>Keeps something that the main camera sees in the middle of the sheet's cropped frames.</summary>
    public static void Follow(SceneObject subject) => _followed = subject;

    /// <summary>Lends the graphics card itself.</summary>
    public static void Lend(Action<Graphics> use) => Do(() => use(Open()));

    /// <summary>Lends the window, which is on the screen for as long.</summary>
    public static void Show(Action<GameWindow> use) => Do(() =>
    {
        Open();
        Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
        try
        {
            use(_window!);
        }
        finally
        {
            Raylib.SetWindowState(ConfigFlags.HiddenWindow);
        }
    });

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

    private static void Arrange(Picture picture)
    {
        if (picture.Mark.HasTexts)
            Speak(picture.Language);
        foreach (var root in picture.Make())
            root.AddToScene();
        for (var passed = 0.0; passed < picture.Mark.After; passed += 1.0 / picture.Mark.FrameRate)
            Loop.Tick(1.0 / picture.Mark.FrameRate);
    }

    private static bool TakeAll(PictureAttribute mark, string name)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(name)!);
        var showsSomething = true;
        foreach (var size in Sizes)
            showsSomething &= TakeStill(size, $"{name}-{size.Height}.png");
        if (mark.Count > 1)
            TakeSeries(mark);
        if (!_sheet!.IsEmpty)
            _sheet.Write($"{name}-sheet.png");
        return showsSomething;
    }

    private static void TakeSeries(PictureAttribute mark)
    {
        Snap();
        var frames = Math.Max(1, (int)MathF.Round(mark.Every * mark.FrameRate));
        for (var number = 1; number < mark.Count; number++)
        {
            for (var frame = 1; frame < frames; frame++)
                Loop.Tick(1.0 / mark.FrameRate);
            AddToSheet(Expose(1.0 / mark.FrameRate));
        }
    }

    private static unsafe bool TakeStill((int Width, int Height) size, string? path)
    {
        var photo = Photograph(size);
        if (path is not null)
            Raylib.ExportImage(photo, path);
        var showsSomething = new ReadOnlySpan<uint>(photo.Data, size.Width * size.Height).ContainsAnyExcept(*(uint*)photo.Data);
        Raylib.UnloadImage(photo);
        return showsSomething;
    }

    private static void AddToSheet(Photo photo)
    {
        var middle = _followed is not null && Camera.Main is { } camera ? camera.ToScreen(_followed.Transform.Position).AsVector2() : Camera.ViewSize / 2;
        _sheet!.Add(photo, middle, Clock.RealNow);
        Raylib.UnloadImage(photo);
    }

    private static Photo Photograph((int Width, int Height) size)
    {
        if (!Films.TryGetValue(size, out var film))
            Films.Add(size, film = new(size.Width, size.Height));
        _graphics!.Output = new(film.Framebuffer, film.Width, film.Height);

        // What is laid out or fitted to a camera needs a frame to settle.
        Loop.Tick(0);
        return Expose(0);
    }

    /// <summary>Lets one frame pass, and draws it on the film that is in.</summary>
    private static unsafe Photo Expose(double seconds)
    {
        _shutter.IsWatched = true;
        Loop.Tick(seconds);
        _shutter.IsWatched = false;
        var (_, width, height) = _graphics!.Output;
        return new() { Data = Rlgl.ReadScreenPixels(width, height), Width = width, Height = height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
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
        public bool IsWatched { get; set; }

        public bool MixesTextures => graphics.MixesTextures;

        public int GlyphVersion => graphics.GlyphVersion;

        public Glyph FindGlyph(string font, int codePoint, float size) => graphics.FindGlyph(font, codePoint, size);

        public void Forget(int key) => graphics.Forget(key);

        public void Draw(DrawList frame)
        {
            if (IsWatched)
                graphics.Draw(frame);
        }
    }
}
