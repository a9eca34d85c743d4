using System.Numerics;

namespace Halvern.Battle.Actors.Projectiles;

using Engine;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.ActorServices;
using Halvern.Battle.UI;

/// <summary>
/// A projectile with a drive and hit points of its own. Its kind steers it; the exploder beside it ends it when it is
/// detonated, exhausted or shot down.
/// </summary>
public abstract class Torpedo : Projectile
{
    private const int BarWidth = 60;

    public readonly IMessageRouter<Exhausted> OnExhausted = new MessageRouter<Exhausted>();

    internal TorpedoDetonator _detonator = null!;
    internal Transform _trailAnchor = null!;

    private Circle _collider = null!;
    private Effect? _trailEffect;

    public TorpedoDetonator Detonator => _detonator;

    public Health GetHealth { get; private set; } = null!;

    public Vector2 Center => _collider.Bounds.Center.AsVector2();

    protected Body Body { get; private set; } = null!;

    /// <summary>Its own speed and armour; <see cref="Projectile.Stat"/> is the shooter's.</summary>
    protected Stat OwnStat { get; private set; } = null!;

    protected bool IsPropulsion { get; private set; }

    public override void OnSpawn()
    {
        base.OnSpawn();
        DamageTextManager.Instance.RegisterTarget(this);
        IsPropulsion = false;
    }

    public override void OnDespawn()
    {
        ReleaseTrail();
        DamageTextManager.Instance.UnregisterTarget(this);
        base.OnDespawn();
    }

    /// <summary>Plays an effect at its centre, if the record names one.</summary>
    internal void PlayEffect(string effectId, float depth)
    {
        if (effectId != "")
            EffectManager.Instance.Play(effectId, new(Center, depth), Quaternion.Identity);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Body = Require<Body>();
        _collider = Require<Circle>();
        OwnStat = Require<Stat>();
        GetHealth = Require<Health>();
        GetHealth.OnDied.AddListener(OnDied);
    }

    protected override void OnInit()
    {
        OwnStat.Set(Data.Attributes);
        var hitPoint = (Data.LevelDurabilityRate * Stage.MissionLevel + 1) * OwnStat.Durability.Current;
        GetHealth.Set(hitPoint, hitPoint);
        HitPointBarManager.Instance.RegisterTarget(this, HitPointBarManager.TargetType.Normal, BarWidth, HitPointBarManager.TargetTraits.Nothing);
        if (Data.TrailFxId == "")
            return;

        _trailEffect = EffectManager.Instance.Spawn(Data.TrailFxId);
        _trailEffect.Binder = _trailAnchor;
        _trailEffect.BindingType = EffectBindingType.PosRot;
    }

    protected virtual void OnDied(Health.Died message) => PlayEffect(Data.DestructionFxId, Depths.TorpedoBlasts);

    protected void Ignite()
    {
        IsPropulsion = true;
        _trailEffect?.Play();
    }

    /// <summary>The drive is spent; the exploder may end the torpedo inside this call.</summary>
    protected void BurnOut()
    {
        IsPropulsion = false;
        OnExhausted.Route(new(this));
    }

    /// <summary>Lets the trail run out where it is.</summary>
    protected void ReleaseTrail()
    {
        EffectManager.Instance.Despawn(_trailEffect);
        _trailEffect = null;
    }

    /// <summary>Its speed after a step, in which only a burning drive changes it.</summary>
    protected float NextSpeed(float seconds) => RotationService.CalculateSpeed(
        Body.Velocity.Length(), OwnStat.MovementSpeed.Current, IsPropulsion ? OwnStat.MovementAcceleration.Current : 0, seconds);

    protected void Fly(float angularVelocity, float heading, float speed) =>
        Stage.SetVelocity(Body, angularVelocity, Maths.Direction(heading) * speed);

    public readonly record struct Exhausted(Torpedo Sender) : IMessage;
}
