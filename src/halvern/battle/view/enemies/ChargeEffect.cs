using System;

namespace Halvern.Battle.Looks;

using Halvern.Battle.Actors;
using Halvern.Battle.Actors.Enemies;

/// <summary>
/// A weapon that charges. It shows the wind-up of the enemy that it is bound to and ends with it; bound to none that
/// winds up, it runs a course of its own.
/// </summary>
/// <param name="show">Bound by the template to its own parts.</param>
public sealed class ChargeEffect(Action<WindUp> show) : Effect
{
    private const float OwnSeconds = 2.5f;
    private const float OwnReach = 750;

    private readonly WindUp _own = new();
    private WindUp _windUp = null!;

    protected override void OnPlay()
    {
        _own.Begin(OwnSeconds, OwnReach);
        _windUp = Binder?.SceneObject.FindUpwards<Enemy>()?.WindUp is { IsRunning: true } windUp ? windUp : _own;
        show(_windUp);
    }

    protected override bool OnUpdate()
    {
        show(_windUp);
        return State == EffectState.WaitingStop || !_windUp.IsRunning || _windUp == _own && _own.Progress >= 1;
    }

    /// <summary>Cut off by its enemy's despawn, it would come back half charged.</summary>
    protected override void OnStop()
    {
        _own.End();
        show(_own);
    }
}
