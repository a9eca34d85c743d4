using Engine;

namespace Halvern;

/// <summary>Gives back all pictures of a folder when its scene ends: they are large and seen once.</summary>
internal sealed class FolderLoan(string folder) : Component
{
    protected override void OnDestroyed() => Resources.ReleaseAll(folder);
}
