using System;
using System.Numerics;

namespace Halvern.Battle.Actors.Projectiles;

using Engine;
using Halvern.Battle.ActorActions;

/// <summary>Flies straight and ends at the first thing that it touches; its layer says what that can be.</summary>
public sealed class Bullet : Projectile
{
    /// <summary>The one shield that swallows bullets whole.</summary>
    private const string ForwardShield = "Fle_FowardShield";

    /// <summary>Where it strikes; none is its own place.</summary>
    internal Transform? _hitPoint;

    private readonly ActorTimer _lifeTimer;

    public Bullet() => _lifeTimer = AddTimer(Despawn);

    /// <summary>At least long enough to cross its weapon's sight.</summary>
    public float LifeTime => Data.MuzzleSpeed > 0 ? MathF.Max(Data.LifeTime, Stat.SightRange / Data.MuzzleSpeed) : Data.LifeTime;

    public void Despawn() => Stage.DespawnImmediate(this);

    protected override void OnInit() => _lifeTimer.Start(LifeTime);

    protected override void OnEnter(Collider other)
    {
        var struck = other.SceneObject;
        var point = (_hitPoint ?? Transform).Position.AsVector2();
        var showsHit = Data.HitFxId != "";
        var isShield = showsHit && struck.Tag == BattleTags.Shield;
        if (showsHit)
            EffectManager.Instance.Play(isShield ? Attack.ShieldHitFxId : Data.HitFxId, new(point, Depths.BulletHits), Maths.FromEuler(new(0, 0, Transform.Heading)));
        if (!(isShield && struck.Name.StartsWith(ForwardShield, StringComparison.Ordinal)))
            Attack.Strike(struck.FindUpwards<Actor>(), point);
        Despawn();
    }
}
