using System;

namespace Halvern.LobbyNew;

using Engine;

/// <summary>A small scene in which a model is shown to a camera of its own.</summary>
public sealed class ModelViewerStage : Component
{
    internal SceneObject _pivot = null!;
    internal Camera _camera = null!;

    /// <summary>The length of the longest model. Shorter ones are enlarged, yet still look a little smaller; 0 shows all as they are.</summary>
    internal float _longest;

    /// <summary>Models are placed below it.</summary>
    public SceneObject Pivot => _pivot;

    public void OnActive(RenderTexture targetTexture, float aspectRatio)
    {
        _camera.Target = targetTexture;
        _camera.Aspect = aspectRatio;
    }

    public void OnDeactive() => _camera.Target = null;

    internal void Fit(SceneObject model)
    {
        if (_longest > 0)
            _pivot.Transform.LocalScale = new(MathF.Pow(_longest / model.FindBelow<ModelRenderer>()!.Model!.Bounds.Size.Y, 0.6f));
    }
}
