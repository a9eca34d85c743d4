using System;
using System.Collections.Generic;
using System.Numerics;

namespace Halvern.Battle.Actors.Enemies;

using Engine;
using Halvern.Battle.ActorServices;

// When her phases change, and the poison that she spreads meanwhile.
public sealed partial class CreatureLarge
{
    private const int LastPhase = 5;
    private const int LeftMeteorBase = 8;
    private const int RightMeteorBase = 9;
    private const float MeteorSeconds = 4;

    // The speed at which type A draws her target in.
    private const float ForcePower = 80;

    // How far inside a victim's rim the poison strikes.
    private const float PoisonBiteDepth = 20;

    // The shares of her hit points at which the phases begin.
    internal float _secondPhaseDurabilityRate = 0.75f;
    internal float _thirdPhaseDurabilityRate = 0.5f;
    internal float _fourthPhaseDurabilityRate = 0.25f;
    internal float _fifthPhaseDurabilityRate = 0.2f;

    /// <summary>The damage that she gains with the fifth phase.</summary>
    internal float _additionalPowerRate = 0.5f;

    /// <summary>Seconds from the start of a change, and of its guide, to the poison.</summary>
    internal float _phaseChangePrepareTime = 2;

    internal float _phaseChangeDamageTic = 0.5f;
    internal ParticleSystem _poisonFieldGuide = null!;

    /// <summary>The poison hurts for as long as this plays.</summary>
    internal ParticleSystem _poisonFieldEffect = null!;

    private readonly ActorTimer _phaseChangeTimer;
    private readonly ActorTimer _meteorTimer;
    private readonly List<Collider> _poisoned = [];
    private Actor? _pulled;
    private float _phaseChangeElipsedTime;

    /// <summary>The same at every level.</summary>
    public float PoisonRadius => Data.Attributes[StatAttributeType.SightRange];

    protected override void CheckPhase(float durabilityRate)
    {
        var isDue = CurrentPhase switch
        {
            1 => durabilityRate <= _secondPhaseDurabilityRate,
            2 => durabilityRate <= _thirdPhaseDurabilityRate,
            3 => durabilityRate <= _fourthPhaseDurabilityRate,
            4 => durabilityRate <= _fifthPhaseDurabilityRate && _type != Type.TypeB,
            LastPhase => false,
            _ => throw new InvalidOperationException("잘 못 된 페이즈 번호 입니다."),
        };
        if (isDue)
            Raise(Event.ChangePhase);
    }

    private void BeginPhaseChange()
    {
        EnterNextPhase();
        if (CurrentPhase == LastPhase)
            AddDamageRate(_additionalPowerRate);
        CeaseFire();
        SetThrottles(forward: 0, turning: 0);
        (_weaponChoices, _phaseChangeElipsedTime) = (null, 0);
        _animator.Set("IsPhaseChange", true);
        _poisonFieldGuide.Play();
        _phaseChangeTimer.Start(_phaseChangeTime);

        _pulled = _type == Type.TypeA ? _target.Actor : null;
        TriggerMeteors(true);
        _meteorTimer.Start(MeteorSeconds);
    }

    private void ChangePhase()
    {
        _pulled?.Force = Maths.Normalize(Position - _target.Position) * ForcePower;
        _phaseChangeElipsedTime += StepSeconds;
        if (_poisonFieldEffect.IsPlaying)
        {
            if (_phaseChangeElipsedTime < _phaseChangeDamageTic)
                return;
            _phaseChangeElipsedTime = 0;
            Explosion();
        }
        else if (_phaseChangeElipsedTime >= _phaseChangePrepareTime)
        {
            _animator.Set("PhaseChaging", true);
            _poisonFieldEffect.Play();
        }
    }

    /// <summary>Also when a death, hers or her target's, or a despawn cuts the change short.</summary>
    private void EndPhaseChange()
    {
        LeavePhaseChange();
        _phaseChangeTimer.Clear();
        _animator.Set("IsPhaseChange", false);
        _animator.Set("PhaseChaging", false);
        _poisonFieldEffect.Stop();
        _poisonFieldGuide.Stop();

        _pulled?.Force = Vector2.Zero;
        _pulled = null;
        TriggerMeteors(false);
    }

    private void TriggerMeteors(bool isTriggered)
    {
        TriggerExtra(LeftMeteorBase, isTriggered);
        TriggerExtra(RightMeteorBase, isTriggered);
    }

    /// <summary>One bite of the poison at everybody within its reach.</summary>
    private void Explosion()
    {
        var slowdown = _type == Type.TypeB ? SkillEffectTable.Instance.GetSkillEffectData("Cre_Boss_Slowdown") : null;
        _poisoned.Clear();
        Physics.FindInCircle(Position, PoisonRadius, CombatService.CreateTargetLayerMask(this, explosion: true), _poisoned);
        foreach (var collider in _poisoned)
        {
            var center = collider.Bounds.Center.AsVector2();
            var hitPoint = center + Maths.Normalize(Position - center) * (collider.Bounds.Extents.X - PoisonBiteDepth);
            var victim = collider.Demand<Actor>();
            EffectManager.Instance.Play("Hit_Cre_PlasmaFlare", new(hitPoint, Depths.Hits), Quaternion.Identity);
            if (_type != Type.None)
                CombatService.ApplyDamage(victim, Stage.ActorToHandle(this), Stage.ActorToHandle(victim), StatCopy.Create(_stat), hitPoint, slowdown);
        }
    }
}
