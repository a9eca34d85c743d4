using System;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Desktop.Drawing;

/// <summary>A picture in the graphics card's memory that can be drawn on, with its depth.</summary>
internal sealed class PixelTarget : IDisposable
{
    private const uint ReadFrom = 0x8CA8, DrawOn = 0x8CA9;
    private const int ColorsOnly = 0x4000;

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

    /// <summary>Takes over a part of another picture, of its own size. The upper row comes first, as in textures.</summary>
    public void Copy(uint framebuffer, Area area)
    {
        Rlgl.DisableScissorTest();
        Rlgl.BindFramebuffer(ReadFrom, framebuffer);
        Rlgl.BindFramebuffer(DrawOn, Framebuffer);
        BlitFramebuffer(area.X, area.Y, area.X + area.Width, area.Y + area.Height, 0, Height, Width, 0, ColorsOnly);
    }

    public void Dispose()
    {
        Rlgl.UnloadTexture(Colors);
        Rlgl.UnloadFramebuffer(Framebuffer);
    }

    // The library's own binding leaves out the parameters: two corners there, two here.
    [DllImport(Rlgl.NativeLibName, EntryPoint = "rlBlitFramebuffer", CallingConvention = CallingConvention.Cdecl)]
    private static extern void BlitFramebuffer(int fromX, int fromY, int fromEndX, int fromEndY, int x, int y, int endX, int endY, int content);
}
