using System.Numerics;

namespace Halvern;

using Engine;

/// <summary>Presses the button beside it when Enter goes down, unless something lies over the button.</summary>
internal sealed class EnterKey : Component
{
    protected override void OnFrame(float seconds)
    {
        if (!Input.WasPressed(Key.Enter))
            return;
        var center = SceneObject.Rectangle.PointToWorld(new(SceneObject.Rectangle.Rect.Center, 0));
        if (Interface.FindAt(center.AsVector2()) == SceneObject)
            Require<Button>().Click();
    }
}
