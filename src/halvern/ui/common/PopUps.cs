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

    /// <summary>What a window answers when it is asked to open while it is open.</summary>
    internal static Promise<NoValue> Refuse(Component window) =>
        Promise.Reject<NoValue>(window, new InvalidOperationException("열려있을 때 다시 호출할 수 없습니다."));
}
