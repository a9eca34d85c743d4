using Engine;

namespace Halvern;

/// <summary>Lets all layers of a picture fade with the one at their back.</summary>
internal sealed class FadeTogether : Component
{
    protected override void OnLateFrame(float seconds) => Require<Group>().Alpha = SceneObject.Parent!.Require<Graphic>().Alpha;
}
