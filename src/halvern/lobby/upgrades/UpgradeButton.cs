using System.Collections;
using System.Numerics;

namespace Halvern.LobbyNew;

using Engine;
using Tarn;

/// <summary>The button that buys a level. A frame is drawn first, and the button takes its place.</summary>
public sealed class UpgradeButton : Component
{
    internal Button _button = null!;
    internal Image _guide = null!;
    internal Image _outline = null!;
    internal SceneObject _blocker = null!;

    private ShowState _state;
    private (Vector2 Outline, Vector2 Guide)? _sizes;

    public void Set(bool interactable) => _button.IsInteractable = interactable;

    /// <summary>Plays the entrance, once each time the button is switched on.</summary>
    public void Show()
    {
        if (_state.TryActivate())
            this.StartTask(ShowFrameTask(_outline.SceneObject.Rectangle, _guide.SceneObject.Rectangle));
    }

    protected override void OnEnabled() => _state = ShowState.Inactive;

    protected override void OnDisabled() => _state = ShowState.NONE;

    private IEnumerator ShowFrameTask(Rectangle outline, Rectangle guide)
    {
        // An entrance that was cut short has left both too small.
        (outline.Size, guide.Size) = _sizes ??= (outline.Size, guide.Size);
        (_button.SceneObject.Active, _blocker.Active) = (false, true);
        yield return Reveal.OnGameTime.Announce(_guide, _outline, _outline.Sprite!.GetBorderSize());
        (_button.SceneObject.Active, _blocker.Active) = (true, false);
    }
}
