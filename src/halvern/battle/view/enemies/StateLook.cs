using System;

namespace Halvern.Battle.Looks;

using Engine;

/// <summary>Shows a state of an enemy as a share that rises to 1 while it holds and sinks to 0 when it doesn't.</summary>
/// <param name="holds">Asked in each frame.</param>
/// <param name="fadeSeconds">From one end to the other.</param>
/// <param name="show">Bound by the template to its own parts.</param>
public sealed class StateLook(Func<bool> holds, float fadeSeconds, Action<float> show) : EnemyLook
{
    private float _share;

    public override void OnSpawn()
    {
        base.OnSpawn();
        show(_share = 0);
    }

    protected override void OnLateFrame(float seconds) =>
        show(_share = Maths.Clamp01(_share + (holds() ? seconds : -seconds) / fadeSeconds));
}
