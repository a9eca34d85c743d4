using System;
using System.Numerics;

namespace Halvern;

using Engine;

/// <summary>
/// How frames come and go: a spark blinks, grows wide, then tall, and at last what the frame holds fades in. Closing is
/// the reverse, only faster.
/// </summary>
public sealed class Unfolding : Component
{
    // Where on the way each step has ended.
    private const float Blinked = 0.28f;
    private const float Widened = 0.64f;

    private const float SparkSize = 14;

    internal Rectangle _pane = null!;
    internal Group _content = null!;
    internal Graphic _spark = null!;

    private float _progress = 1;

    public Tween Open()
    {
        Tweens.Kill(this);
        Show(0);
        return Lead(1, 0.42f);
    }

    public Tween Close()
    {
        Tweens.Kill(this);
        return Lead(0, 0.2f);
    }

    private Tween Lead(float end, float seconds) =>
        this.Animate(() => _progress, Show, end, seconds).Eased(Ease.Linear).OnRealTime();

    private void Show(float progress)
    {
        _progress = progress;
        _spark.Enabled = progress < Blinked && (int)(progress / Blinked * 8) % 2 == 0;
        _pane.SceneObject.Active = progress >= Blinked;

        var size = SceneObject.Rectangle.Size;
        var start = Vector2.Min(new Vector2(SparkSize) / size, Vector2.One);
        var share = new Vector2(
            float.Lerp(start.X, 1, Ease.QuadOut(Part(progress, Blinked, Widened))),
            float.Lerp(start.Y, 1, Ease.QuadOut(Part(progress, Widened, 1))));
        _pane.AnchorMin = (Vector2.One - share) / 2;
        _pane.AnchorMax = (Vector2.One + share) / 2;
        _content.Alpha = Part(progress, 0.8f, 1);
    }

    private static float Part(float progress, float from, float to) => Math.Clamp((progress - from) / (to - from), 0, 1);
}
