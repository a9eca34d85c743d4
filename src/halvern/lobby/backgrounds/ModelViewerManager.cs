namespace Halvern.LobbyNew;

using Engine;

/// <summary>Hands one texture to whichever viewer was switched on last; the stages of all others rest.</summary>
public sealed class ModelViewerManager : Component
{
    internal ModelViewer[] _viewers = [];

    private RenderTexture _renderTexture = null!;
    private ModelViewer? _activeViewer;

    public void SetActiveViewer(ModelViewer? viewer)
    {
        ClearActiveViewer();
        if (!viewer.Exists())
            return;

        _activeViewer = viewer;
        _renderTexture.Discard();
        viewer.Image.Texture = _renderTexture;
        var size = viewer.SceneObject.Rectangle.Size;
        viewer.Stage.OnActive(_renderTexture, size.X / size.Y);
        viewer.Stage.SceneObject.Active = true;
    }

    public void ClearActiveViewer()
    {
        if (!_activeViewer.Exists())
            return;
        _activeViewer.Image.Texture = null;
        _activeViewer.Stage.OnDeactive();
        _activeViewer.Stage.SceneObject.Active = false;
        _activeViewer = null;
    }

    protected override void OnCreated() => _renderTexture = new(1024, 1024);

    protected override void OnFirstFrame()
    {
        foreach (var viewer in _viewers)
        {
            viewer.Stage.SceneObject.Active = false;
            Follow(viewer);
        }
    }

    protected override void OnDestroyed() => _renderTexture.Dispose();

    private void Follow(ModelViewer viewer)
    {
        viewer.TurnedOn += Show;
        viewer.TurnedOff += Hide;
        Gone += () =>
        {
            viewer.TurnedOn -= Show;
            viewer.TurnedOff -= Hide;
        };

        void Show() => SetActiveViewer(viewer);

        void Hide()
        {
            if (_activeViewer == viewer)
                ClearActiveViewer();
        }
    }
}
