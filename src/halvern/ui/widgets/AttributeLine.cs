using System.Collections;

namespace Halvern;

using Engine;

/// <summary>A line of an attribute panel; it plays its own entrance.</summary>
public abstract class AttributeLine : Component
{
    public abstract void Show();

    /// <summary>A frame task that lets lines appear one after the other.</summary>
    internal static IEnumerator ShowInTurn(AttributeLine[] lines, Reveal reveal)
    {
        foreach (var line in lines)
            line.SceneObject.Active = false;
        foreach (var line in lines)
        {
            if (line != lines[0])
                yield return reveal.Wait(Reveal.Tick);
            line.SceneObject.Active = true;
            line.Show();
        }
    }
}
