/*
 * Draws a beam as two caps with a stretched line between them. Init supplies the muzzle and what
 * stops the beam, then Play or Burst picks a width curve and restarts the clock through Show. From
 * there OnLateFrame does the work: it moves to the muzzle, measures the length with Reach, scales
 * the parts with Set, and calls Hide once the curve has run out. Despawning drops the muzzle, so
 * each new use needs Init again before the beam will move.
 */
using System;
using System.Numerics;

namespace Halvern.Battle.Actors.Projectiles;

using Engine;
using Tarn;

/// <summary>What is seen of a beam: it follows its muzzle and ends on what stops it. The weapon does the harm itself.</summary>
public sealed class Laser : Actor
{
    internal float _width = 1;

    /// <summary>The share of the width, over the seconds since <see cref="Play"/>.</summary>
    internal Curve _prepareWidthCurve = Curve.Linear(0, 0, 1, 1);

    /// <summary>The share of the width, over the seconds since <see cref="Burst"/>.</summary>
    internal Curve _burstWidthCurve = Curve.Linear(0, 1, 1, 1);

    internal Transform _startPoint = null!;

    /// <summary>One unit long; it is stretched between the caps.</summary>
    internal Transform _line = null!;

    internal Transform _endPoint = null!;
    internal SpriteRenderer[] _spriteRenderer = [];

    /// <summary>The renderers' colours for a shot that kills at once, in their order.</summary>
    internal Color[] _spriteOneShootOneKillColor = [];

    private Color[] _spriteOriginColor = [];
    private float _initialLinePosition;
    /// <summary>
    /// While this is null, OnLateFrame leaves the beam where it is and does not advance its clock.
    /// </summary>
    private Transform? _muzzle;
    private bool _penetration;
    private uint _targetLayerMask;
    private float _maxLength;
    /// <summary>
    /// Null means that nothing is being shown; the beam still follows its muzzle.
    /// </summary>
    private Curve? _currentCurve;
    private float _elapsedTime;

    public void Init(Transform muzzle, bool penetration, uint targetLayerMask)
    {
        ArgumentNullException.ThrowIfNull(muzzle);
        _muzzle = muzzle;
        _penetration = penetration;
        _targetLayerMask = targetLayerMask;
    }

    /// <summary>Shows the warm-up.</summary>
    public void Play(float maxLength) => Show(_prepareWidthCurve, maxLength);

    /// <summary>Shows a shot.</summary>
    public void Burst(float maxLength, bool isSetOneShootOneKillColor)
    {
        SetBeamColor(isSetOneShootOneKillColor);
        Show(_burstWidthCurve, maxLength);
    }

    public void SetBeamColor(bool isSetCriticalColor)
    {
        var colors = isSetCriticalColor ? _spriteOneShootOneKillColor : _spriteOriginColor;
        // Colours are paired with renderers by index, so both colour arrays need an entry for each
        // renderer.
        for (var i = 0; i < _spriteRenderer.Length; i++)
            _spriteRenderer[i].Color = colors[i];
    }

    public void Set(float length, float width)
    {
        // The gap between the muzzle and the line grows with the width, as the caps do. With an
        // initial position of 0.5, width 2 and length 10, the line starts at 1 and is scaled to 9,
        // so it ends at 10, where the end cap sits.
        var start = _initialLinePosition * width;
        _line.SetLocalPositionY(start);
        _line.SetLocalScaleXY(width, length - start);
        _endPoint.SetLocalPositionY(length);
        _startPoint.SetLocalScaleXY(width);
        _endPoint.SetLocalScaleXY(width);
    }

    public override void OnSpawn()
    {
        base.OnSpawn();
        SetBeamColor(false);
        Hide();
    }

    public override void OnDespawn()
    {
        _muzzle = null;
        base.OnDespawn();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _initialLinePosition = _line.LocalPosition.Y;
        // Taken before a shot can recolour the renderers; OnSpawn paints a reused beam from it.
        _spriteOriginColor = Array.ConvertAll(_spriteRenderer, renderer => renderer.Color);
    }

    protected override void OnLateFrame(float seconds)
    {
        base.OnLateFrame(seconds);
        if (_muzzle is null)
            return;

        var (start, direction) = (_muzzle.Position.AsVector2(), Maths.Normalize(_muzzle.Up.AsVector2()));
        Transform.Position = new(start, 0);
        Transform.Angles = new(0, 0, Maths.Heading(direction));
        if (_currentCurve is null)
            return;
        if (_elapsedTime > _currentCurve.Duration)
        {
            Hide();
            return;
        }

        // The curve is read before the clock advances, so the first frame shows its value at 0.
        Set(Reach(start, direction), _currentCurve.Evaluate(_elapsedTime) * _width);
        _elapsedTime += seconds;
    }

    /// <summary>
    /// A penetrating beam skips the cast; otherwise a cast that hits nothing gives null and falls
    /// back to the full length.
    /// </summary>
    private float Reach(Vector2 start, Vector2 direction) =>
        _penetration ? _maxLength : Physics.CastLine(start, start + direction * _maxLength, _targetLayerMask)?.Distance ?? _maxLength;

    private void Show(Curve curve, float maxLength)
    {
        _maxLength = maxLength;
        _currentCurve = curve;
        _elapsedTime = 0;
        Set(maxLength, _width);
    }

    private void Hide()
    {
        _currentCurve = null;
        Set(0, 0);
    }
}
