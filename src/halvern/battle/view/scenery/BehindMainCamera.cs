using System.Numerics;

namespace Halvern.Battle.Looks;

using Engine;
using Tarn;

/// <summary>Keeps a background's camera with the main one, for a background that no rig has taken along.</summary>
[FrameOrder(CameraRig.Order + 1)]
internal sealed class BehindMainCamera : Component
{
    private Camera? _main;

    protected override void OnFirstFrame() => _main = Camera.Main;

    protected override void OnFrame(float seconds)
    {
        if (_main is not null)
            Transform.SetPositionXY(_main.Transform.Position.AsVector2());
    }
}
