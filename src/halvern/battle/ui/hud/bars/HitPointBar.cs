using System;

namespace Halvern.Battle.UI;

using Engine;

/// <summary>The small bar above an actor: its hull, its shield in segments, and the cast that it is busy with.</summary>
public sealed class HitPointBar : Component
{
    internal Rectangle _sizeHandleRect = null!;
    internal Image _fillHP = null!;
    internal SceneObject _shieldBar = null!;
    internal SceneObject _castingBar = null!;
    internal Image _fillCasting = null!;
    internal Image[] _shieldPoints = [];
    internal Color _friendColor = Palette.Hull;
    internal Color _enemyColor = Palette.Danger;

    private RunningTime _cast;

    public float NormalizedHitPoint
    {
        get => _fillHP.Fill;
        set => _fillHP.Fill = value;
    }

    /// <summary>Whatever is left of a segment lights all of it.</summary>
    public float NormalizedShieldPoint
    {
        get;
        set
        {
            field = Maths.Clamp01(value);
            var lit = MathF.Ceiling(field * _shieldPoints.Length);
            for (var i = 0; i < _shieldPoints.Length; i++)
                _shieldPoints[i].Enabled = i < lit;
        }
    }

    public void Init(int width, bool hasShield)
    {
        StopSkillCasting();
        NormalizedShieldPoint = 0;
        SetWidth(width);
        _shieldBar.Active = hasShield;
    }

    public void SetSide(bool isFriend) => _fillHP.Color = isFriend ? _friendColor : _enemyColor;

    /// <summary>An odd width becomes the next even one, so that both ends fall on pixels.</summary>
    public void SetWidth(int value) => _sizeHandleRect.Width = value + value % 2;

    public void StartSkillCasting(float duration)
    {
        _cast = RunningTime.FromNow(duration);
        _fillCasting.Fill = 1;
        _castingBar.Active = true;
    }

    public void StopSkillCasting() => _castingBar.Active = false;

    protected override void OnFrame(float seconds)
    {
        if (_castingBar.Active)
            _fillCasting.Fill = _cast.ShareLeft;
    }
}
