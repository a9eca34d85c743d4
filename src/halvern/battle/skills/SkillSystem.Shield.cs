using System;
using System.Numerics;

namespace Halvern.Battle;

using Engine;

// One store of shield points serves the timed skill, the Nautilus's own shield and the enemies' hidden ones.
public sealed partial class SkillSystem
{
    /// <summary>Without one the actor's shield never takes a hit.</summary>
    internal Circle? _shieldCollider;

    private readonly Action _stopEnergyShield;
    private readonly EffectSlot _shieldEffect = new();
    private readonly EffectSlot[] _shieldHitEffects = [new(), new(), new()];
    private int _shieldEffectIndex;
    private Circle _bodyTopedoCollider = null!;
    private float _bodyColliderOriginRadius;
    private float _currentEnergyShieldPoint;
    private float _maxEnergyShieldPoint;
    private float _originMaxEnergyShieldPoint;
    private float _physicalshieldResistRate;
    private float _fleShieldEffectSize = 1;
    private bool _isAutoRegenerateOn;
    private TimerHandle _energyShieldTimerHandle;
    private TimerHandle _autoRegenerateShield;
    private SoundHandle _shieldUpSound;
    private SoundHandle _shieldSound;

    // What a hit lights up of a shield that is unseen otherwise; none for the skill's bubble.
    private string? _invisibleShieldEffect;

    /// <summary>The share of its points that the shield has left; 0 without one.</summary>
    public float NormalizedShieldPoint => _maxEnergyShieldPoint > 0 ? _currentEnergyShieldPoint / _maxEnergyShieldPoint : 0;

    /// <summary>Asking also switches the shield's collider to match.</summary>
    public bool IsEnergyShieldActive
    {
        get
        {
            var isActive = _shieldCollider is not null && _currentEnergyShieldPoint > 0;
            SetShieldCollider(isActive);
            return isActive;
        }
    }

    /// <summary>The skill's shield, which also keeps status effects off.</summary>
    private bool IsBubbleUp => _currentEnergyShieldPoint > 0 && _invisibleShieldEffect is null;

    /// <summary>Raises a shield that also keeps status effects off. Without a duration it stands until it breaks.</summary>
    public void StartEnergyShield(ActiveSkillData data)
    {
        RaiseShield(data);
        _timers.SetTimer(ref _energyShieldTimerHandle, _stopEnergyShield, data.DurationTime);
    }

    /// <summary>Raises a battleship's own shield.</summary>
    public void StartInvisibleShield(ActiveSkillData data)
    {
        _invisibleShieldEffect = "Nautilus_Shield";
        RaiseShield(data);
    }

    /// <summary>Raises an enemy's hidden shield: the rate is its share of the hit points, the range its scale.</summary>
    public void StartInvisibleShield(SkillEffectData skillData)
    {
        ArgumentNullException.ThrowIfNull(skillData);
        _invisibleShieldEffect = "Shield_Fle";
        // These outlast the shield.
        _lastingResistances |= Resistance.Shielded;
        _physicalshieldResistRate = skillData.Value;
        ResizeShield(skillData.Range);
        StartEnergyShield(ActiveSkillData.Shield(SkillIds.EnergyShield, _health.MaxHitPoint * skillData.Rate, effectUniqueId: ""));
    }

    /// <summary>A shield that regenerates is never dropped; it only runs empty.</summary>
    public void StopEnergyShield()
    {
        if (_isAutoRegenerateOn)
            return;

        _shieldEffect.Stop();
        SetShieldCollider(false);
        _sounds.Stop(_shieldSound);
        _timers.ClearTimer(_energyShieldTimerHandle);

        var prev = _currentEnergyShieldPoint;
        _currentEnergyShieldPoint = 0;
        RouteStopped(SkillIds.EnergyShield);
        RouteShieldPoint(prev);
    }

    /// <summary>Every hit costs at least one point.</summary>
    public void ApplyDamageToEnergyShield(float damage, float additionalRate)
    {
        var prev = _currentEnergyShieldPoint;
        _currentEnergyShieldPoint = MathF.Max(prev - MathF.Max(damage * additionalRate, 1), 0);
        RouteShieldPoint(prev);
        if (!IsEnergyShieldActive)
            StopEnergyShield();
    }

    /// <param name="amount">Points to add.</param>
    /// <param name="changeMaxRate">How far an excess may raise the maximum, as a multiple of the one it was raised with.</param>
    public void RegenerateShield(float amount, float changeMaxRate)
    {
        var prev = _currentEnergyShieldPoint;
        if (prev + amount > _maxEnergyShieldPoint)
            _maxEnergyShieldPoint = MathF.Min(prev + amount, _originMaxEnergyShieldPoint * changeMaxRate);
        _currentEnergyShieldPoint = Math.Clamp(prev + amount, 0, _maxEnergyShieldPoint);
        RouteShieldPoint(prev);
    }

    /// <summary>Reads its period now. Does nothing unless a shield was raised in this life.</summary>
    public void StartAutoRegenerateShield()
    {
        if (_originMaxEnergyShieldPoint <= 0)
            return;

        _isAutoRegenerateOn = true;
        _timers.SetRepeatTimer(ref _autoRegenerateShield, AutoRegenerate, _stat.ShieldRegenTic.Current);
    }

    /// <summary>Only a pause: the shield still can't be dropped.</summary>
    public void StopAutoRegenerateShield() => _timers.ClearTimer(_autoRegenerateShield);

    /// <summary>The body's own circle grows along, so that blasts and sensors meet the shield too.</summary>
    public void SetShieldCollider(bool isShieldEnable)
    {
        if (_shieldCollider is null)
            return;

        _shieldCollider.Enabled = isShieldEnable;
        _bodyTopedoCollider.Radius = isShieldEnable ? _shieldCollider.Radius * _fleShieldEffectSize : _bodyColliderOriginRadius;
    }

    private void RaiseShield(ActiveSkillData data)
    {
        if (!string.IsNullOrEmpty(data.EffectUniqueId))
        {
            _shieldEffect.Hold(Show(data.EffectUniqueId));
            Sound(ref _shieldUpSound, "Skill_EnergyShield_Up", loop: false);
            Sound(ref _shieldSound, "Skill_EnergyShield_On", loop: true);
        }
        SetShieldCollider(true);

        var prev = _currentEnergyShieldPoint;
        _currentEnergyShieldPoint = _maxEnergyShieldPoint = _originMaxEnergyShieldPoint = data.ShieldDurability;
        OnSkillStarted.Route(new(data));
        RouteShieldPoint(prev);
    }

    private void ResizeShield(float size)
    {
        _fleShieldEffectSize = size;
        _shieldCollider?.Transform.LocalScale = new(size);
    }

    /// <summary>A shield knows no defence and no critical hit.</summary>
    private void Absorb(in StatCopy stat, Vector2 hitPoint, float multiple)
    {
        if (_invisibleShieldEffect is { } effectId)
            ShowShieldHit(effectId, hitPoint);
        ApplyDamageToEnergyShield(stat.OpticalDamage + stat.PhysicalDamage * MathF.Max(1 - _physicalshieldResistRate, 0), multiple);
    }

    private void ShowShieldHit(string effectId, Vector2 hitPoint)
    {
        var slot = _shieldHitEffects[_shieldEffectIndex];
        _shieldEffectIndex = (_shieldEffectIndex + 1) % _shieldHitEffects.Length;
        slot.StopImmediate();

        var effect = _effectManagement.Play(effectId, Transform, EffectBindingType.Pos, _fleShieldEffectSize);
        effect.Transform.Heading = Maths.Heading(hitPoint - Transform.Position.AsVector2());
        slot.Hold(effect);
    }

    private void AutoRegenerate()
    {
        Show("AutoRegenerateShield");
        RegenerateShield(_stat.ShieldRegen.Current, changeMaxRate: 1);
        SetShieldCollider(true);
    }

    private void RouteShieldPoint(float prev) =>
        OnShieldPointChanged.Route(new(this, prev, _currentEnergyShieldPoint, _maxEnergyShieldPoint));

    private void ForgetShield()
    {
        _timers.ClearTimer(_energyShieldTimerHandle);
        StopAutoRegenerateShield();
        _sounds.Stop(_shieldUpSound);
        _sounds.Stop(_shieldSound);
        _currentEnergyShieldPoint = _maxEnergyShieldPoint = _originMaxEnergyShieldPoint = 0;
        _physicalshieldResistRate = 0;
        _shieldEffectIndex = 0;
        _invisibleShieldEffect = null;
        _isAutoRegenerateOn = false;
        ResizeShield(1);
        SetShieldCollider(false);
    }
}
