/*
 * Shows a line of text whose background opens first and whose text then slides in from the right.
 * Set may be called at any time: before the entrance is over it only stores the text, and
 * afterwards it also restarts the slide. Show runs the entrance, which sets the state to Active
 * and hands over to Scroll.
 */
using System.Collections;
using System.Numerics;

namespace Halvern.LobbyNew;

using Engine;
using Tarn;

/// <summary>One line about the next level. It slides in, and runs round and round if it is too long.</summary>
public sealed class UpgradeDescription : Component
{
    private const float SlideSeconds = 0.7f;
    private const float SecondsBeforeScrolling = 1;

    internal Image _background = null!;
    internal Graphic _heading = null!;
    internal Rectangle _textArea = null!;
    internal HorizontalLayout _textGroup = null!;
    internal Text _text1 = null!;

    /// <summary>Follows the first one, so that the loop has no seam.</summary>
    internal Text _text2 = null!;

    internal float _scrollSpeed = 30;

    private ShowState _state;
    private Vector2? _backgroundEnd;

    private static Reveal Steps => Reveal.OnGameTime;

    public void Set(string text)
    {
        _text1.Value = _text2.Value = text;
        // The copy is needed only for text wider than its area, and ScrollFrameTask takes its
        // activity as the sign to keep running.
        _text2.SceneObject.Active = _text1.PreferredWidth > _textArea.Width;
        Scroll();
    }

    public void Show()
    {
        if (!_state.TryActivate())
            return;

        // Noted once, since the entrance resizes this same background.
        _backgroundEnd ??= _background.SceneObject.Rectangle.Size;
        this.StartTask(ShowFrameTask(_backgroundEnd.Value));
    }

    /// <summary>Lets the text slide in anew, once the line is shown.</summary>
    public void Scroll()
    {
        if (_state != ShowState.Active)
            return;

        // Two scroll tasks would both move the same rectangle, so the old one is stopped first.
        this.StopTasks();
        this.StartTask(ScrollFrameTask(_textGroup.SceneObject.Rectangle));
    }

    protected override void OnEnabled() => _state = ShowState.Inactive;

    protected override void OnDisabled() => _state = ShowState.NONE;

    private IEnumerator ShowFrameTask(Vector2 size)
    {
        _heading.Alpha = 0;
        _textGroup.SceneObject.Active = false;
        yield return Steps.Open(_background, size);
        yield return Steps.Wait();
        yield return Steps.Blink(_heading);

        _textGroup.SceneObject.Active = true;
        // Scroll does nothing until the state is Active. It also stops this component's tasks, so
        // it has to be the last step here.
        _state = ShowState.Active;
        Scroll();
    }

    private IEnumerator ScrollFrameTask(Rectangle texts)
    {
        yield return FrameTasks.To(x => texts.X = x, SlideSeconds, _textArea.Width, 0, EasingFunctionType.ExpoOut);
        if (!_text2.SceneObject.Active)
            yield break;

        yield return Steps.Wait(SecondsBeforeScrolling);
        // After one round the copy stands where the first text began. With a width of 300 and a
        // spacing of 40, a round is 340, and -341 wraps to -1 without a visible jump.
        var round = _text1.PreferredWidth + _textGroup.Spacing;
        while (true)
        {
            texts.X = (texts.X - _scrollSpeed * Steps.FrameSeconds) % round;
            yield return null;
        }
    }
}
