using System;

namespace Halvern.Battle.Looks;

using Engine;
using Halvern.Battle.ActorComponents;

/// <summary>Lets a hull that is nearly done for glow and smoke, until it is repaired.</summary>
internal sealed class HullWounds : Component
{
    private const float FadeSeconds = 0.4f;

    internal required SpriteRenderer[] _embers;
    internal required ParticleSystem[] _emitters;

    /// <summary>The share of the hit points below which it shows.</summary>
    internal float _share = 0.2f;

    private Health _health = null!;
    private float _heat;
    private float _age;

    protected override void OnCreated() => _health = SceneObject.FindUpwards<Health>()!;

    protected override void OnEnabled()
    {
        _heat = _age = 0;
        Show(isWounded: false);
    }

    protected override void OnFrame(float seconds)
    {
        var isWounded = _health.HitPoint < _health.MaxHitPoint * _share;
        _heat = Maths.Clamp01(_heat + (isWounded ? seconds : -seconds) / FadeSeconds);
        _age += seconds;
        Show(isWounded);
    }

    private void Show(bool isWounded)
    {
        foreach (var emitter in _emitters)
            emitter.Emits = isWounded;
        for (var i = 0; i < _embers.Length; i++)
            _embers[i].Color = _embers[i].Color.WithAlpha(_heat * (0.8f + 0.2f * MathF.Sin(_age * 5 + i * 2)));
    }
}
