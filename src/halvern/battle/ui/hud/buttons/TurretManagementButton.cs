/*
 * Hides its button in the first frame and shows it at once, without a fade, when the base class
 * has played the guide.
 */
using System.Collections;

namespace Halvern.Battle.UI;

using Engine;

/// <summary>Opens the turret window.</summary>
public sealed class TurretManagementButton : GuidedButton
{
    internal Button _button = null!;

    protected override void OnFirstFrame()
    {
        _button.SceneObject.Active = false;
        Prepare();
    }

    private protected override IEnumerator Appear()
    {
        _button.SceneObject.Active = true;
        yield break;
    }
}
