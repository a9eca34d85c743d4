using System;
using System.Collections;

namespace Halvern;

using Engine;
using Tarn;

/// <summary>Windows whose objects are active only while they are open.</summary>
public static class PopUps
{
    /// <summary>A frame task that opens a window and waits until it has closed. However that ends, its object is hidden again.</summary>
    public static IEnumerator Play(Component window, Func<Promise<NoValue>> show)
    {
        window.SceneObject.Active = true;
        try
        {
            var shown = show();
            yield return shown;
            shown.ThrowIfRejected();
        }
        finally
        {
            window.SceneObject.Active = false;
        }
    }
}
