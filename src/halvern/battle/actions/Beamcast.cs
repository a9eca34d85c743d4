using System.Numerics;

namespace Halvern.Battle.ActorActions;

using Engine;
using Tarn.Processing;

/// <summary>A shot of light from one point to another, which arrives at once.</summary>
public abstract class Beamcast : InstantProcess, IAction
{
    private Attack _attack;
    private string _hitFxId = "";

    public Actor? Owner { get; set; }

    protected Vector2 StartPosition { get; private set; }

    protected Vector2 EndPosition { get; private set; }

    protected uint TargetLayerMask { get; private set; }

    /// <summary>Shows a hit. A shot without an effect of its own shows none on a shield either.</summary>
    public void PlayEffect(Vector2 position, float rotation, bool isShield)
    {
        if (!string.IsNullOrEmpty(_hitFxId))
            EffectManager.Instance.Play(isShield ? Attack.ShieldHitFxId : _hitFxId, new(position, Depths.BeamHits), Maths.FromEuler(new(0, 0, rotation)));
    }

    private protected void Aim(Attack attack, Vector2 startPosition, Vector2 endPosition, uint targetLayerMask, string hitFx) =>
        (_attack, StartPosition, EndPosition, TargetLayerMask, _hitFxId) = (attack, startPosition, endPosition, targetLayerMask, hitFx);

    /// <summary>A shield may belong to no actor: then the hit only shows. Anything else without one is an error, which names the blamed.</summary>
    protected void Strike(Collider collider, Vector2 point, float rotation, Component blamed)
    {
        var isShield = collider.SceneObject.Tag == BattleTags.Shield;
        var target = collider.SceneObject.FindUpwards<Actor>() ?? (isShield ? null : blamed.Demand<Actor>());
        PlayEffect(point, rotation, isShield);
        _attack.Strike(target, point);
    }

    protected override void OnStopped() => Aim(default, default, default, 0, "");
}
