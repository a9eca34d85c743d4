using System.Numerics;

namespace Halvern.Battle.Looks;

using Engine;

/// <summary>Lets the tutorial's blind fade in while the battle stands still and out while it runs, and blurs the edge of its gap.</summary>
internal sealed class SoftBlind : Component
{
    private const float FadeSeconds = 0.3f;

    /// <summary>Left of the gap, above it, below it and right of it.</summary>
    internal required Rectangle[] _panels;

    /// <summary>Lies in the gap: clear in its middle, and as dark as the panels where it meets them.</summary>
    internal required Image _edge;

    private Group _group = null!;

    protected override void OnCreated() => _group = Require<Group>();

    protected override void OnEnabled() => _group.Alpha = 0;

    protected override void OnLateFrame(float seconds)
    {
        _group.Alpha = Maths.Clamp01(_group.Alpha + (TimeHelper.Instance.IsPaused ? 1 : -1) * Clock.RealFrameSeconds / FadeSeconds);

        var (left, above, below, right) = (_panels[0], _panels[1], _panels[2], _panels[3]);
        var gap = _edge.SceneObject.Rectangle;
        gap.OffsetMin = new Vector2(left.OffsetMax.X, below.OffsetMax.Y) + Camera.ViewSize;
        gap.OffsetMax = new Vector2(right.OffsetMin.X, above.OffsetMin.Y) - Camera.ViewSize;
        _edge.Color = left.SceneObject.Require<Image>().Color;
    }
}
