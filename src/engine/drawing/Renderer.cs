namespace Engine;

/// <summary>
/// Something that is seen. In the world its camera draws it; below a canvas it takes its place among the widgets,
/// in tree order.
/// </summary>
public abstract class Renderer : Component, IDrawn
{
    /// <summary>May be shared; give it a copy to change it alone.</summary>
    public Material Material { get; set; } = Material.Default;

    public abstract void Draw(DrawList list);
}
