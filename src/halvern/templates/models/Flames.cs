using Engine;

namespace Halvern.Templates;

/// <summary>What burns behind engines.</summary>
internal static class Flames
{
    /// <summary>A blue cone with a white heart and a thin wake. It burns backwards, down the object's own axes.</summary>
    public static SceneObject Blue(Nozzle nozzle, float length = 68) => new("Flame")
    {
        At = nozzle.Position,
        Components = [new Flame()],
        Children =
        [
            Sprite("Cone", "Effects/flame", nozzle.Width * 2 / 20, length / 105, Color.White.WithAlpha(0.85f)),
            Sprite("Wake", "Effects/wake", nozzle.Width / 16, length * 2 / 230, Color.Hex("#6FC8FF").WithAlpha(0.5f)),
            Lights.Glow(nozzle.Width * 5, Color.Hex("#6FE6FF").WithAlpha(0.45f)),
        ],
    };

    private static SceneObject Sprite(string name, string sprite, float width, float length, Color color) => new(name)
    {
        Scaled = new(width, length, 1),
        Components = [Lights.Of(sprite, color, Facing.Upright)],
    };
}
