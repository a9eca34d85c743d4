namespace Engine;

/// <summary>The graphics card, or nothing.</summary>
public interface IGraphics;

public sealed class HeadlessGraphics : IGraphics;

/// <summary>Draws cameras and screen canvases by their order.</summary>
public static class Rendering
{
    internal static void Reset(IGraphics graphics) => _ = graphics;

    internal static void Run() { }

    internal static void Close() { }
}
