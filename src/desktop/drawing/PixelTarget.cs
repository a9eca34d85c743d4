using System;
using Raylib_cs;

namespace Desktop.Drawing;

/// <summary>A picture in the graphics card's memory that can be drawn on, with its depth.</summary>
internal sealed class PixelTarget : IDisposable
{
    public PixelTarget(int width, int height)
    {
        (Width, Height) = (width, height);
        Framebuffer = Rlgl.LoadFramebuffer();
        unsafe
        {
            Colors = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        }
        Depths = Rlgl.LoadTextureDepth(width, height, false);
        Rlgl.TextureParameters(Colors, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(Colors, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(Colors, Rlgl.TEXTURE_WRAP_S, Rlgl.TEXTURE_WRAP_CLAMP);
        Rlgl.TextureParameters(Colors, Rlgl.TEXTURE_WRAP_T, Rlgl.TEXTURE_WRAP_CLAMP);
        Rlgl.FramebufferAttach(Framebuffer, Colors, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        Rlgl.FramebufferAttach(Framebuffer, Depths, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
        if (!Rlgl.FramebufferComplete(Framebuffer))
            throw new InvalidOperationException($"The graphics card can't draw on a picture of {width} x {height} pixels.");
    }

    public uint Framebuffer { get; }

    public uint Colors { get; }

    public uint Depths { get; }

    public int Width { get; }

    public int Height { get; }

    public void Dispose()
    {
        Rlgl.UnloadTexture(Colors);
        Rlgl.UnloadFramebuffer(Framebuffer);
    }
}
