namespace Engine;

/// <summary>A transform whose place and size are laid out inside its parent's rectangle.</summary>
public class Rectangle : Transform;

/// <summary>Hears which objects were added, removed, moved, shown or hidden, so that layouts are done anew.</summary>
internal static class LayoutChanges
{
    public static void Mark(SceneObject changed) => _ = changed;
}
