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
        _buttonGuide.Enabled = _buttonGuideOutline.Enabled = false;
        _state = ShowState.Inactive;
    }

    private IEnumerator Open()
    {
        // Not earlier: where no button is seen, the player steers.
        _blocker.Active = true;
        yield return Reveal.OnRealTime.Announce(_buttonGuide, _buttonGuideOutline);
        yield return Appear();
        _blocker.Active = false;
        _state = ShowState.Active;
    }
}
