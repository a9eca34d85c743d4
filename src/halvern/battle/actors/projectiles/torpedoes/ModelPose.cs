using System.Numerics;

namespace Halvern.Battle.Actors.Projectiles.Torpedos;

using Engine;

/// <summary>How a model stood in its template, so that no tween of one flight reaches into the next.</summary>
internal readonly record struct ModelPose(Transform? Model, Quaternion Rotation)
{
    public static ModelPose Of(Transform? model) => new(model, model?.LocalRotation ?? Quaternion.Identity);

    public void Restore()
    {
        if (Model is null)
            return;
        Tweens.Kill(Model.SceneObject);
        Model.LocalRotation = Rotation;
    }
}
