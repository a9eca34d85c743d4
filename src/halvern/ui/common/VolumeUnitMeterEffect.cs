using System;
using System.Collections;

namespace Halvern;

using Engine;

/// <summary>Moves a level between 0 and 1 as if somebody spoke: it jumps to random peaks and falls evenly.</summary>
public sealed class VolumeUnitMeterEffect : Component
{
    public const float DefaultHz = 30;

    /// <summary>The most peaks per second.</summary>
    internal float _hz = DefaultHz;

    /// <summary>How much it falls per second.</summary>
    internal float _decrementSpeed = 1;

    /// <summary>Gets every new level.</summary>
    public event Action<float>? OnValueChanged;

    protected override void OnEnabled() => this.StartTask(Pulsate());

    private IEnumerator Pulsate()
    {
        var (elapsed, level) = (0f, Chance.Value);
        OnValueChanged?.Invoke(level);
        while (true)
        {
            var period = 1 / (_hz > 0 ? _hz : DefaultHz);
            if (elapsed >= period)
            {
                elapsed -= period;
                var peak = Chance.Value;
                if (peak > level)
                    OnValueChanged?.Invoke(level = peak);
            }
            yield return null;

            elapsed += Clock.RealFrameSeconds;
            level = MathF.Max(level - Clock.RealFrameSeconds * _decrementSpeed, 0);
            OnValueChanged?.Invoke(level);
        }
    }
}
