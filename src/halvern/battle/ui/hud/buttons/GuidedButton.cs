using System.Collections;

namespace Halvern.Battle.UI;

using Engine;

/// <summary>A button of the HUD. It grows out of a small blinking square, and takes no clicks before it stands.</summary>
public abstract class GuidedButton : Component
{
    internal Image _buttonGuide = null!;
    internal Image _buttonGuideOutline = null!;
    internal SceneObject _blocker = null!;

    private protected ShowState _state;

    public void Show()
    {
        _state.RequireStarted();
        if (!_state.TryActivate())
            return;
        OnShow();
        this.StartTask(Open());
    }

    private protected virtual void OnShow() { }

    /// <summary>Brings the button itself, once the guide is gone.</summary>
    private protected abstract IEnumerator Appear();

    /// <summary>Hides the guide and waits to be shown.</summary>
    private protected void Prepare()
    {
        SetGuideActive(false);
        _state = ShowState.Inactive;
    }

    private IEnumerator Open()
    {
        // Not earlier: where no button is seen, the player steers.
        _blocker.Active = true;
        yield return OpenGuide();
        yield return Appear();
        _blocker.Active = false;
        _state = ShowState.Active;
    }

    private IEnumerator OpenGuide()
    {
        var (guide, outline) = (_buttonGuide.SceneObject.Rectangle, _buttonGuideOutline.SceneObject.Rectangle);
        var (guideSize, outlineSize) = (guide.SizeDelta, outline.SizeDelta);
        SetGuideActive(true);
        (guide.Size, outline.Size) = (new(6), new(14));
        yield return Flicker.In(SetGuideSeen);

        _buttonGuide.Enabled = false;
        yield return outline.GrowTo(outlineSize, 0.3f).Eased(Ease.ExpoInOut).OnRealTime();

        guide.SizeDelta = guideSize;
        yield return Reveal.OnRealTime.Blink(SetGuideSeen, count: 5);
        SetGuideActive(false);
    }

    private void SetGuideActive(bool isActive) => _buttonGuide.SceneObject.Active = _buttonGuideOutline.SceneObject.Active = isActive;

    private void SetGuideSeen(bool isSeen) => _buttonGuide.Enabled = _buttonGuideOutline.Enabled = isSeen;
}
