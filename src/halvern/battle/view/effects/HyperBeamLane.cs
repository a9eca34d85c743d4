namespace Halvern.Battle.Effects;

using Engine;
using Halvern.Battle.Actors;
using Halvern.Battle.Looks;

/// <summary>While the hyper beam is cast, shows how far it will reach. Its effect is bound to the mount of the beam's turret.</summary>
public sealed class HyperBeamLane(float castSeconds) : Component, IPoolObject
{
    private const float FadeSeconds = 0.2f;

    private Effect _effect = null!;
    private WarningLane _lane = null!;
    private float _age;

    public void OnSpawn() => _age = 0;

    public void OnDespawn() => _lane.Show(reach: 0, share: 0, opacity: 0);

    protected override void OnCreated() => (_effect, _lane) = (SceneObject.FindUpwards<Effect>()!, Require<WarningLane>());

    protected override void OnLateFrame(float seconds)
    {
        _age += seconds;
        var reach = _effect.Binder?.SceneObject.FindBelow<Turret>()?.TurretStat.SightRange.Current ?? 0;
        var opacity = Maths.Clamp01(_age / FadeSeconds) * Maths.Clamp01(1 - (_age - castSeconds) / FadeSeconds);
        _lane.Show(reach, Maths.Clamp01(_age / castSeconds), opacity);
    }
}
