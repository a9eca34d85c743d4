using System;
using System.Collections.Generic;
using System.IO;
using System.Numerics;
using Desktop.Window;
using Engine;
using Raylib_cs;

namespace Desktop.Drawing;

/// <summary>Where the picture goes: a framebuffer (0 is the window's own) and its real size.</summary>
internal readonly record struct Output(uint Framebuffer, int Width, int Height)
{
    /// <summary>The largest 16:9 rectangle in the middle; bars fill the rest.</summary>
    public Area View
    {
        get
        {
            var width = Math.Min(Width, Height * 16 / 9);
            var height = Math.Min(Height, (Width * 9 + 15) / 16);
            return new((Width - width) / 2, (Height - height) / 2, width, height);
        }
    }
}

/// <summary>A rectangle of real pixels, from the lower left corner.</summary>
internal readonly record struct Area(int X, int Y, int Width, int Height)
{
    public static readonly Area None = default;

    public Area Overlap(Area other)
    {
        var (x, y) = (Math.Max(X, other.X), Math.Max(Y, other.Y));
        return new(x, y, Math.Max(0, Math.Min(X + Width, other.X + other.Width) - x), Math.Max(0, Math.Min(Y + Height, other.Y + other.Height) - y));
    }
}

/// <summary>Draws frames on the graphics card, with premultiplied colours throughout.</summary>
internal sealed class Graphics : IGraphics
{
    private readonly string _shaderFolder;
    private readonly CardMemory _memory = new();
    private readonly GlyphAtlas _glyphs;
    private readonly SolidModels _models;
    private readonly Shader _flat;
    private readonly Shader _mixed;
    private readonly Dictionary<string, Shader> _effects = [];
    private readonly HashSet<int> _usedNumbers = [];
    private readonly CornerBuffer[] _corners = [new(), new(), new()];
    private Output _output;
    private int _frame;

    // The view that is being drawn.
    private DrawView _view;
    private Area _area;
    private Vector2 _reference;
    private Matrix4x4 _toView;
    private bool _isUpsideDown;
    private uint _framebuffer;

    public Graphics(string contentFolder)
    {
        _shaderFolder = Path.Combine(contentFolder, "Shaders");
        _glyphs = new(_memory, contentFolder);
        _models = new(_memory, _shaderFolder);
        _flat = Shader.Load(_shaderFolder, "flat.vert", "flat.frag");
        _mixed = Shader.Load(_shaderFolder, "flat.vert", "mixed.frag");
        _mixed.Use();
        _mixed.SetSlots("textures", 0, 1, 2, 3, 4, 5, 6, 7);
        Rlgl.DisableBackfaceCulling();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
    }

    public Output Output
    {
        get => _output;
        set
        {
            _output = value;
            if (IsWatched)
                _glyphs.Scale = value.View.Height / Camera.ViewSize.Y;
        }
    }

    public bool IsWatched => Output.Height > 0;

    /// <summary>Whether nobody looks closely: models then have rough edges and shrunk textures flicker, which saves most of the time where software draws.</summary>
    public bool IsDraft
    {
        set => HasSmoothEdges = _memory.HasMipmaps = !value;
    }

    /// <summary>Whether models are drawn at twice the size and scaled down.</summary>
    public bool HasSmoothEdges
    {
        set => _models.AreSmooth = value;
    }

    /// <summary>
    /// Not where software draws: it looks up all textures of a batch for each pixel, and stops for a tenth of a second to
    /// compile the shader anew whenever their kinds come in a new order.
    /// </summary>
    public bool MixesTextures { get; set; } = !GameWindow.IsDrawnBySoftware;

    public int GlyphVersion => _glyphs.Version;

    public Glyph FindGlyph(string font, int codePoint, float size) => _glyphs.Find(font, codePoint, size);

    public void Forget(int key) => _memory.Forget(key);

    public void Draw(DrawList frame)
    {
        _memory.FreeForgotten();
        if (!IsWatched)
            return;
        ClearWindow();
        var corners = _corners[_frame++ % _corners.Length];
        corners.Fill(frame.Vertices, frame.Indices);

        var commands = frame.Commands;
        for (var i = 0; i < commands.Length; i++)
        {
            switch (commands[i].Kind)
            {
                case DrawKind.View:
                    BeginView(frame.Views[commands[i].Index]);
                    break;
                case DrawKind.Batch:
                    Draw(corners, frame.Batches[commands[i].Index]);
                    break;
                case DrawKind.Model:
                    var first = i;
                    while (i + 1 < commands.Length && commands[i + 1].Kind == DrawKind.Model)
                        i++;
                    Draw(frame.Models.Slice(commands[first].Index, i - first + 1));
                    break;
            }
        }
        Rlgl.DisableScissorTest();
        Rlgl.EnableFramebuffer(Output.Framebuffer);
        _memory.TidyUp();
        _glyphs.TidyUp();
    }

    private void ClearWindow()
    {
        Rlgl.EnableFramebuffer(Output.Framebuffer);
        Rlgl.Viewport(0, 0, Output.Width, Output.Height);
        Rlgl.DisableScissorTest();
        Rlgl.ClearColor(0, 0, 0, 255);
        Rlgl.ClearScreenBuffers();
    }

    private void BeginView(in DrawView view)
    {
        _view = view;
        if (view.Target is { } picture)
            AimAt(picture);
        else
            (_framebuffer, _area, _reference, _isUpsideDown) = (Output.Framebuffer, Output.View, Camera.ViewSize, false);

        // Textures begin with their upper row, pictures drawn by the card with the lower one.
        _toView = _isUpsideDown ? view.ToView * Matrix4x4.CreateScale(1, -1, 1) : view.ToView;
        Rlgl.EnableFramebuffer(_framebuffer);
        Rlgl.Viewport(_area.X, _area.Y, _area.Width, _area.Height);
        Rlgl.DisableDepthTest();
        if (view.Background is { } background)
            Clear(background);
    }

    private void AimAt(RenderTexture picture)
    {
        var (view, share) = (Output.View, picture.ShownSize / Camera.ViewSize);
        var target = _memory.TargetOf(picture, RealSize(view.Width, share.X), RealSize(view.Height, share.Y));
        (_framebuffer, _area, _reference, _isUpsideDown) = (target.Framebuffer, new(0, 0, target.Width, target.Height), picture.Size, true);
        if (!picture.IsDiscarded)
            return;
        Rlgl.EnableFramebuffer(_framebuffer);
        Clear(Engine.Color.Clear);
        picture.IsDiscarded = false;
    }

    /// <summary>The view's size or a half or a quarter of it, so that a widget that grows doesn't ask for a new picture each frame.</summary>
    private static int RealSize(int view, float share) => Math.Max(1, share is > 0 and <= 0.25f ? view / 4 : share is > 0 and <= 0.5f ? view / 2 : view);

    private void Clear(Color32 color)
    {
        Cut(_area);
        Rlgl.ClearColor((byte)(color.R * color.A / 255), (byte)(color.G * color.A / 255), (byte)(color.B * color.A / 255), color.A);
        Rlgl.ClearScreenBuffers();
    }

    private void Draw(CornerBuffer corners, in DrawBatch batch)
    {
        for (var slot = 0; slot < batch.TextureCount; slot++)
        {
            if (batch.TextureAt(slot) == RenderTexture.Behind)
                CopyView();
        }

        Cut(batch.Clip is { } clip ? ToPixels(clip) : _area);
        var shader = batch.Effect is { } effect ? UseEffect(effect) : batch.TextureCount == 1 ? _flat : _mixed;
        shader.Use();
        shader.Set("toView", _toView);
        shader.Set("rows", _area.Height);

        for (var slot = 0; slot < batch.TextureCount; slot++)
            Bind(slot, batch.TextureAt(slot));
        Rlgl.EnableColorBlend();
        Rlgl.DisableDepthMask();
        corners.Draw(batch);
        Rlgl.EnableDepthMask();
    }

    private void CopyView()
    {
        _memory.TargetOf(RenderTexture.Behind, _area.Width, _area.Height).Copy(_framebuffer, _area);
        Rlgl.EnableFramebuffer(_framebuffer);
    }

    private void Draw(ReadOnlySpan<DrawModel> models)
    {
        // What follows hides behind the models.
        if (_models.Draw(models, _view, _toView, _framebuffer, _area))
            Rlgl.EnableDepthTest();
    }

    /// <summary>Hands an effect its properties; it declares those that it uses under their names.</summary>
    private Shader UseEffect(Engine.Material material)
    {
        if (!_effects.TryGetValue(material.Effect, out var shader))
            _effects.Add(material.Effect, shader = LoadEffect(material.Effect));

        shader.Use();
        // What this material leaves out must not keep the value that another one gave it.
        foreach (var number in _usedNumbers)
            shader.Set(Engine.Material.NameOf(number), 0f);
        foreach (var (number, value) in material.Floats)
        {
            _usedNumbers.Add(number);
            shader.Set(Engine.Material.NameOf(number), value);
        }
        foreach (var (number, value) in material.Colors)
            shader.Set(Engine.Material.NameOf(number), value);
        var slot = 1;
        foreach (var (number, texture) in material.Textures)
        {
            shader.SetSlots(Engine.Material.NameOf(number), slot);
            Bind(slot++, texture ?? Engine.Texture.White);
        }
        return shader;
    }

    /// <summary>Without its effect a picture is still worth showing.</summary>
    private Shader LoadEffect(string name)
    {
        try
        {
            return Shader.Load(_shaderFolder, "flat.vert", $"effects/{name}.frag");
        }
        catch (Exception error) when (error is IOException or InvalidDataException)
        {
            Log.Error($"The effect '{name}' is left out: {error.Message}");
            return _flat;
        }
    }

    private void Bind(int slot, Engine.Texture texture)
    {
        // A texture that is new to the card passes through the active slot and leaves it empty.
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(_memory.TextureOf(texture));
    }

    /// <summary>Nothing is drawn outside, not even by clearing.</summary>
    private static void Cut(Area area)
    {
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(area.X, area.Y, area.Width, area.Height);
    }

    private Area ToPixels(Rect reference)
    {
        var scale = new Vector2(_area.Width, _area.Height) / _reference;
        var (min, max) = (reference.Min * scale, reference.Max * scale);
        if (_isUpsideDown)
            (min.Y, max.Y) = (_area.Height - max.Y, _area.Height - min.Y);
        var (x, y) = ((int)MathF.Round(min.X), (int)MathF.Round(min.Y));
        return new Area(_area.X + x, _area.Y + y, (int)MathF.Round(max.X) - x, (int)MathF.Round(max.Y) - y).Overlap(_area);
    }
}
