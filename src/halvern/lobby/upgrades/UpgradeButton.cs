using System.Collections;
using System.Numerics;

namespace Halvern.LobbyNew;

using Engine;
using Tarn;

/// <summary>The button that buys a level. A frame is drawn first, and the button takes its place.</summary>
public sealed class UpgradeButton : Component
{
    private static readonly Vector2 GuideStart = new(6);

    internal Button _button = null!;
    internal Image _guide = null!;
    internal Image _outline = null!;
    internal SceneObject _blocker = null!;

    private bool _isShown;
    private (Vector2 Outline, Vector2 Guide)? _sizes;

    private static Reveal Steps => Reveal.OnGameTime;

    public void Set(bool interactable) => _button.IsInteractable = interactable;

    /// <summary>Plays the entrance, once each time the button is switched on.</summary>
    public void Show()
    {
        if (_isShown || !SceneObject.ActiveInScene)
            return;

        _isShown = true;
        var (outline, guide) = _sizes ??= (_outline.SceneObject.Rectangle.Size, _guide.SceneObject.Rectangle.Size);
        this.StartTask(ShowFrameTask(outline, guide));
    }

    protected override void OnDisabled() => _isShown = false;

    private IEnumerator ShowFrameTask(Vector2 outlineEnd, Vector2 guideEnd)
    {
        (_button.SceneObject.Active, _blocker.Active) = (false, true);
        var outlineStart = _outline.SceneObject.Rectangle.Size = _outline.Sprite!.GetBorderSize();
        _guide.SceneObject.Rectangle.Size = GuideStart;
        yield return Steps.Blink(ShowFrame);

        _guide.Enabled = false;
        yield return Steps.Grow(_outline, outlineStart, outlineEnd);
        _guide.SceneObject.Rectangle.Size = guideEnd;
        yield return Steps.Blink(ShowFrame);

        ShowFrame(false);
        (_button.SceneObject.Active, _blocker.Active) = (true, false);
    }

    private void ShowFrame(bool isShown) => _outline.Enabled = _guide.Enabled = isShown;
}
