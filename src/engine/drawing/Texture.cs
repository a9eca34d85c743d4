namespace Engine;

/// <summary>A picture on the graphics card. Sizes that code reads are reference pixels.</summary>
public class Texture
{
    public string Name { get; init; } = "";

    public float Width { get; init; }

    public float Height { get; init; }
}

public sealed class Material
{
    /// <summary>Plain textured triangles, alpha-blended.</summary>
    public static readonly Material Default = new();
}
