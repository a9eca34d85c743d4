using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Runtime.InteropServices;
using Engine;
using Raylib_cs;

namespace Desktop.Drawing;

/// <summary>What the graphics card holds for the game: textures, models and the pictures of cameras, by their keys.</summary>
internal sealed unsafe class CardMemory
{
    /// <summary>In bytes.</summary>
    private const long MuchAtOnce = 16 << 20;

    private readonly Dictionary<int, uint> _textures = [];
    private readonly Dictionary<int, PixelTarget> _targets = [];
    private readonly Dictionary<int, CardModel> _models = [];
    private readonly ConcurrentQueue<int> _forgotten = new();
    private long _handedOver;

    /// <summary>Whether textures get their smaller copies.</summary>
    public bool HasMipmaps { get; set; } = true;

    /// <summary>Any thread may let go; the card hears of it with the next frame.</summary>
    public void Forget(int key) => _forgotten.Enqueue(key);

    public void FreeForgotten()
    {
        while (_forgotten.TryDequeue(out var key))
        {
            if (_textures.Remove(key, out var texture))
                Rlgl.UnloadTexture(texture);
            if (_targets.Remove(key, out var target))
                target.Dispose();
            if (_models.Remove(key, out var model))
                model.Dispose();
        }
    }

    /// <summary>After a frame that gave the card many pictures, returns their memory: it was a long one anyway.</summary>
    public void TidyUp()
    {
        if (_handedOver > MuchAtOnce)
        {
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive);
            ReturnDriversMemory();
        }
        _handedOver = 0;
    }

    public uint TextureOf(Engine.Texture texture)
    {
        if (texture is RenderTexture picture)
            return _targets.TryGetValue(picture.Key, out var target) ? target.Colors : 0;
        if (_textures.TryGetValue(texture.Key, out var id))
            return id;

        id = Load(texture);
        _handedOver += 4L * texture.TexelWidth * texture.TexelHeight;
        texture.Pixels = null;
        _textures.Add(texture.Key, id);
        return id;
    }

    public CardModel ModelOf(Engine.Model model)
    {
        if (!_models.TryGetValue(model.Key, out var known))
            _models.Add(model.Key, known = new(model.Content));
        return known;
    }

    /// <summary>The real picture behind one that cameras draw; it is made anew when another size is wanted.</summary>
    public PixelTarget TargetOf(RenderTexture picture, int width, int height)
    {
        if (_targets.TryGetValue(picture.Key, out var target))
        {
            if (target.Width == width && target.Height == height)
                return target;
            target.Dispose();
        }
        picture.Discard();
        return _targets[picture.Key] = new(width, height);
    }

    /// <summary>An empty texture for letters, with brightness and opacity only.</summary>
    public Engine.Texture AddLetterPage(int size)
    {
        var page = new Engine.Texture(size, size, null) { Name = "Letters", HoldsLetters = true };
        fixed (byte* clear = new byte[size * size * 2])
            _textures.Add(page.Key, Rlgl.LoadTexture(clear, size, size, PixelFormat.UncompressedGrayAlpha, 1));
        SetParameters(_textures[page.Key], page, hasMipmaps: false);
        return page;
    }

    /// <summary>The usual C library of Linux keeps what the driver has freed, such as the pictures of the last scene, until it is asked.</summary>
    private static void ReturnDriversMemory()
    {
        if (NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "malloc_trim", out var trim))
            ((delegate* unmanaged<nuint, int>)trim)(0);
    }

    private uint Load(Engine.Texture texture)
    {
        uint id;
        // One whose pixels are gone shows nothing.
        fixed (byte* pixels = texture.ReadPixels() ?? new byte[texture.TexelWidth * texture.TexelHeight * 4])
            id = Rlgl.LoadTexture(pixels, texture.TexelWidth, texture.TexelHeight, PixelFormat.UncompressedR8G8B8A8, 1);

        int levels;
        var hasMipmaps = texture.HasMipmaps && HasMipmaps;
        if (hasMipmaps)
            Rlgl.GenTextureMipmaps(id, texture.TexelWidth, texture.TexelHeight, PixelFormat.UncompressedR8G8B8A8, &levels);
        SetParameters(id, texture, hasMipmaps);
        return id;
    }

    private static void SetParameters(uint id, Engine.Texture texture, bool hasMipmaps)
    {
        var far = !texture.Smooth ? Rlgl.TEXTURE_FILTER_NEAREST : hasMipmaps ? Rlgl.TEXTURE_FILTER_MIP_LINEAR : Rlgl.TEXTURE_FILTER_LINEAR;
        var wrap = texture.Repeats ? Rlgl.TEXTURE_WRAP_REPEAT : Rlgl.TEXTURE_WRAP_CLAMP;
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MIN_FILTER, far);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MAG_FILTER, texture.Smooth ? Rlgl.TEXTURE_FILTER_LINEAR : Rlgl.TEXTURE_FILTER_NEAREST);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_WRAP_S, wrap);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_WRAP_T, wrap);
    }
}
