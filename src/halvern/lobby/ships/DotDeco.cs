using System.Collections;

namespace Halvern.LobbyNew;

using Engine;
using Tarn;

/// <summary>The turning rings around the dot of the shown battleship.</summary>
public sealed class DotDeco : Component
{
    private const float DegreesPerSecond = 100;

    internal Image _innerCircle = null!;
    internal Image _outCircle = null!;
    internal Image _outLineCircle = null!;

    public void Init()
    {
        Active();
        this.StartTask(FrameTasks.Rotate(_innerCircle.Transform, -DegreesPerSecond));
        this.StartTask(FrameTasks.Rotate(_outCircle.Transform, DegreesPerSecond));
    }

    /// <summary>Lets the outermost ring grow anew.</summary>
    public void Active() => this.StartTask(Show());

    private IEnumerator Show() => FrameTasks.To(scale => _outLineCircle.Transform.SetLocalScaleXY(scale), Reveal.Duration, 0.2f, 1);
}
