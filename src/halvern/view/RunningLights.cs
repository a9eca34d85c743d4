using Engine;

namespace Halvern;

/// <summary>Blinks lamps together, so that a pilot reads them as a single signal.</summary>
public sealed class RunningLights : Component
{
    internal SpriteRenderer[] _lamps = [];
    internal float _period = 1.6f;

    private float _age;

    protected override void OnFrame(float seconds)
    {
        _age += seconds;
        // Two short flashes, then a pause.
        var phase = _age % _period;
        var isLit = phase < 0.09f || phase is > 0.2f and < 0.29f;
        foreach (var lamp in _lamps)
            lamp.Enabled = isLit;
    }
}
