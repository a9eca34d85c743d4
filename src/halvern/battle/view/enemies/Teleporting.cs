/*
 * Polls the enemy's wind-up in each late frame and turns its last 0.3 seconds into a fold share,
 * which rises to 1 and sinks again afterwards. That share scales hull and prism together and, with
 * the wind-up's progress, heats the lights.
 */
using System.Numerics;

namespace Halvern.Battle.Looks;

using Engine;

/// <summary>The Tyrant's leave: its prism snaps shut, it glows, folds to a slit as its wind-up ends, and unfolds elsewhere.</summary>
public sealed class Teleporting : EnemyLook
{
    public const float FoldSeconds = 0.3f;

    private const float SlitWidth = 0.04f;
    private const float SlitLength = 1.25f;

    internal Transform _hull = null!;
    internal Transform _prism = null!;
    internal EnemyLights _lights = null!;
    internal ParticleSystem _closing = null!;
    internal ParticleSystem _slit = null!;

    private bool _wasWaiting;
    private float _folded;

    public override void OnSpawn()
    {
        base.OnSpawn();
        (_wasWaiting, _folded) = (false, 0);
        _closing.StopAndClear();
        _slit.StopAndClear();
    }

    protected override void OnLateFrame(float seconds)
    {
        var windUp = Enemy.WindUp;
        if (windUp.IsRunning && !_wasWaiting)
            _closing.Play();
        _wasWaiting = windUp.IsRunning;

        var isFolding = windUp.IsRunning && windUp.Seconds - windUp.Elapsed < FoldSeconds;
        // Only a fully open hull starts the slit and the sound, so they come once per fold; a fold
        // that begins while the last is still opening has neither.
        if (isFolding && _folded == 0)
        {
            _slit.Play();
            SoundManager.Instance.Play("Fle_Teleport", Transform.Position.AsVector2());
        }
        _folded = Maths.Clamp01(_folded + (isFolding ? seconds : -seconds) / FoldSeconds);

        // The width runs ahead of the length: half folded, it is already down to 0.28, while the
        // length has reached 1.125.
        _hull.LocalScale = _prism.LocalScale = new(Maths.Lerp(1, SlitWidth, _folded * (2 - _folded)), Maths.Lerp(1, SlitLength, _folded), 1);
        _lights.Heat = 0.45f * windUp.Progress * windUp.Progress + _folded;
    }
}
