namespace Halvern.LobbyNew;

using Engine;

/// <summary>The scene behind a menu. Its camera films it only when it is asked to.</summary>
public class Background : Component
{
    internal Camera _camera = null!;

    /// <summary>Lets the camera film into a texture that is shown at a width by height.</summary>
    public void OnActive(RenderTexture targetTexture, float aspect)
    {
        _camera.Target = targetTexture;
        _camera.Aspect = aspect;
    }

    public void OnDeactive() => _camera.Target = null;

    public void Render() => _camera.Draw();

    protected override void OnCreated() => _camera.Enabled = false;
}
