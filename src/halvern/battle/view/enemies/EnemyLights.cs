using System;

namespace Halvern.Battle.Looks;

using Engine;

/// <summary>An enemy's dots or slits and the glow around it: they pulse, flare before a blow, and sink in a stun.</summary>
[FrameOrder(1)]
public sealed class EnemyLights : EnemyLook
{
    private const float PulseSeconds = 2;
    private const float StunnedLevel = 0.3f;
    private const float StunFadeSeconds = 0.15f;

    internal ModelRenderer[] _renderers = [];

    /// <summary>The glow behind the hull.</summary>
    internal SpriteRenderer _halo = null!;

    /// <summary>The glow before it, seen only while it flares or is hot.</summary>
    internal SpriteRenderer _blaze = null!;

    /// <summary>How brightly the lamps shine at rest.</summary>
    internal float _restingGlow = 1;

    /// <summary>By how much they swell and sink. All that pulse do so in step.</summary>
    internal float _pulse;

    private Color _haloColor;
    private float _wakefulness;

    /// <summary>From 0 to 1: the lamps burn white and the halo blazes.</summary>
    public float Flare { get; set; }

    /// <summary>From 0 to 1: the plates themselves glow.</summary>
    public float Heat { get; set; }

    /// <summary>1 is alive, 0 is dark.</summary>
    public float Level { get; set; }

    public override void OnSpawn()
    {
        base.OnSpawn();
        (Flare, Heat, Level, _wakefulness) = (0, 0, 1, 1);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _haloColor = _halo.Color;
    }

    protected override void OnLateFrame(float seconds)
    {
        _wakefulness = Maths.Clamp01(_wakefulness + (Enemy.IsStunned ? -seconds : seconds) / StunFadeSeconds);
        var pulse = 1 + _pulse * MathF.Sin(Clock.SinceSceneLoad / PulseSeconds * MathF.Tau);
        var level = Level * Maths.Lerp(StunnedLevel, pulse, _wakefulness);

        var heat = Color.Lerp(_haloColor, Color.White, 0.7f).WithAlpha(0.4f * Heat);
        foreach (var renderer in _renderers)
            (renderer.Glow, renderer.Haze) = (_restingGlow * (level + 1.2f * Flare), heat);
        _halo.Color = _haloColor.WithAlpha(Maths.Lerp(_haloColor.A * level, 0.85f, Flare));
        _blaze.Color = _haloColor.WithAlpha(Maths.Clamp01(0.45f * Flare * Flare + 0.55f * Heat));
    }
}
