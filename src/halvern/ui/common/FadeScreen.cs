using System.Collections;

namespace Halvern;

using Engine;
using Tarn;

/// <summary>Covers a scene before it is left and uncovers it when it has started. Each scene that fades holds one.</summary>
public sealed class FadeScreen : ComponentSingleton<FadeScreen>
{
    /// <summary>Seconds of a whole fade.</summary>
    public const float Duration = 0.12f;

    /// <summary>Whether the scene starts covered.</summary>
    internal bool _enableOnStart;

    private Image _image = null!;

    // 0 is clear, the duration fully covered.
    private float _elapsedTime;

    private enum Direction
    {
        In = -1,
        Out = 1,
    }

    public override bool IsGlobal => false;

    /// <summary>Whether anything of the cover is seen, also while it stands still.</summary>
    public bool IsFading => _image.Enabled;

    /// <summary>Covers the screen. A fade in progress turns round; its promise is never kept.</summary>
    public Promise<NoValue> FadeOut() => Start(Direction.Out, from: 0);

    /// <summary>Uncovers the screen; a clear one is covered first.</summary>
    public Promise<NoValue> FadeIn() => Start(Direction.In, from: Duration);

    protected override void OnCreated()
    {
        base.OnCreated();
        _image = Require<Image>();
        _image.Enabled = _enableOnStart;
        if (_enableOnStart)
            MoveTo(Duration);
    }

    private Promise<NoValue> Start(Direction direction, float from)
    {
        this.StopTasks();
        if (!_image.Enabled)
        {
            _image.Enabled = true;
            MoveTo(from);
        }
        return Promise.CreateFromFrameTask(this, Run(direction));
    }

    private IEnumerator Run(Direction direction)
    {
        var end = direction == Direction.Out ? Duration : 0;
        do
        {
            MoveTo(_elapsedTime);
            yield return null;
            _elapsedTime += (int)direction * Clock.RealFrameSeconds;
        }
        while ((end - _elapsedTime) * (int)direction > 0);

        MoveTo(end);
        yield return null;
        _image.Enabled = direction == Direction.Out;
    }

    private void MoveTo(float time)
    {
        _elapsedTime = time;
        _image.Alpha = time / Duration;
    }
}
