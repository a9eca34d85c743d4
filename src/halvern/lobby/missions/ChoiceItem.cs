using System.Collections;

namespace Halvern.LobbyNew;

using Engine;
using R3;

/// <summary>One of a row of toggles. It keeps what it is told until it has been revealed; from then on every change fades in.</summary>
public abstract class ChoiceItem : Component
{
    internal Toggle _toggle = null!;

    /// <summary>Lies beside the toggle and covers it: as its child it would hand the click on.</summary>
    internal SceneObject _blocker = null!;

    private protected bool _isLocked;

    private ShowState _state;

    /// <summary>Setting it tells the listeners, as a touch does.</summary>
    public bool IsOn
    {
        get => _toggle.IsOn;
        set => _toggle.IsOn = value;
    }

    public Observable<bool> ValueStream() => _toggle.Values;

    public void Show()
    {
        if (!_state.TryActivate())
            return;
        _blocker.Active = true;
        this.StartTask(ShowFrameTask());
    }

    /// <summary>Draws it anew, once it has been revealed.</summary>
    public void Set()
    {
        if (_state != ShowState.Active)
            return;
        this.StopTasks();
        _blocker.Active = _isLocked || IsOn;
        Redraw();
    }

    protected override void OnCreated() => _toggle.Changed += _ => Set();

    protected override void OnEnabled() => _state = ShowState.Inactive;

    protected override void OnDisabled() => _state = ShowState.NONE;

    private protected abstract IEnumerator Entrance();

    private protected abstract void Redraw();

    private protected static void Hide(params Graphic[] graphics)
    {
        foreach (var graphic in graphics)
            graphic.Alpha = 0;
    }

    private protected void FadeIn(Graphic graphic, float alpha = 1) =>
        this.StartTask(FrameTasks.To(t => graphic.Alpha = alpha * t, Reveal.Interval));

    private IEnumerator ShowFrameTask()
    {
        yield return Entrance();
        _state = ShowState.Active;
        Set();
    }
}
