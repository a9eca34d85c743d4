namespace Halvern.LobbyNew;

using Engine;

/// <summary>A small scene in which a model is shown to a camera of its own.</summary>
public sealed class ModelViewerStage : Component
{
    internal SceneObject _pivot = null!;
    internal Camera _camera = null!;

    /// <summary>Models are placed below it.</summary>
    public SceneObject Pivot => _pivot;

    public void OnActive(RenderTexture targetTexture, float aspectRatio)
    {
        _camera.Target = targetTexture;
        _camera.Aspect = aspectRatio;
    }

    public void OnDeactive() => _camera.Target = null;
}
