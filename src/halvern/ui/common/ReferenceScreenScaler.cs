namespace Halvern;

using Engine;

/// <summary>Has its canvas measure as wide as the interface is drawn for.</summary>
public sealed class ReferenceScreenScaler : Component
{
    protected override void OnFirstFrame()
    {
        var scaler = Require<CanvasScaler>();
        scaler.ReferenceResolution = Constants.CanvasReferenceResolution;
        scaler.Match = 0;
    }
}
