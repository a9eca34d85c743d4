/*
 * Runs two area skills that share one strike routine. Each keeps the record it was started with in
 * a field, set for as long as the skill is on, and a timer whose callback calls StrikeAround with
 * its own damage method. The flare ends itself through StopPlasmaFlare after its one blast,
 * whereas the static field ticks until it is stopped. ForgetAreaSkills drops both without a
 * message or a refund.
 */
using System.Collections.Generic;
using System.Numerics;

namespace Halvern.Battle;

using Engine;
using Halvern.Battle.ActorActions;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.ActorServices;

// The skills that strike everything around the actor: the plasma flare once, the static field again and again.
public sealed partial class SkillSystem
{
    private readonly List<Collider> _struck = [];
    private readonly EffectSlot _plasmaFlareEffect = new();
    private readonly EffectSlot _staticFieldEffect = new();
    private ActiveSkillData? _plasmaFlare;
    private ActiveSkillData? _staticField;
    private SoundHandle _plasmaSound;
    private SoundHandle _staticFieldSoundHandle;
    private TimerHandle _staticFieldTimerHandle;

    // Emergency repairs are cast on this timer too, so whatever cancels a flare cancels them.
    private TimerHandle _plasmaFlareTimerHandle;

    /// <summary>
    /// Lets both skills share StrikeAround. What the amount means depends on the method passed: a
    /// fixed damage for the flare, a rate of health for the field.
    /// </summary>
    private delegate void Strike(Actor target, ActorHandle instigator, ActorHandle causer, float amount, Vector2 hitPoint, SkillEffectData? effect);

    /// <summary>The flare that is being cast, if any.</summary>
    public ActiveSkillData? PlasmaFlare => _plasmaFlare;

    /// <summary>The static field that is switched on, if any.</summary>
    public ActiveSkillData? StaticField => _staticField;

    public void StartPlasmaFlare(ActiveSkillData data)
    {
        _plasmaFlare = data;
        _plasmaFlareEffect.Hold(Show(data.EffectUniqueId));
        Sound(ref _plasmaSound, "Skill_PlasmaFlare", loop: false);
        _timers.SetTimer(ref _plasmaFlareTimerHandle, Blast, data.CastTime);

        void Blast()
        {
            // Strikes while the flare still counts as being cast; the stop that follows leaves its
            // sound and effect to play out and refunds nothing.
            StrikeAround(data, CombatService.ApplyFixedDamage, data.FixedDamage, "Expl_PlasmaFlare");
            StopPlasmaFlare(isCancel: false);
        }
    }

    /// <param name="isCancel">Whether the caster gets its stones back.</param>
    public void StopPlasmaFlare(bool isCancel)
    {
        // Comes before the check for a flare, because repairs on this timer must go even when no
        // flare is held.
        _timers.ClearTimer(_plasmaFlareTimerHandle);
        DropPendingRepairs();
        if (!Take(ref _plasmaFlare, out var data))
            return;

        OnSkillStoped.Route(new(SkillIds.PlasmaFlare, isCancel));
        if (!isCancel)
            return;

        _sounds.Stop(_plasmaSound);
        _plasmaFlareEffect.StopImmediate();
        // The refund may lift the purse above its maximum; an actor without a purse gets none.
        Find<PowerStoneManagement>()?.PowerStone += data.Cost;
    }

    public void StartStaticField(ActiveSkillData data)
    {
        // A field that is on keeps its first record; starting it again neither resets the timer
        // nor announces anything.
        if (_staticField is not null)
            return;

        _staticField = data;
        OnSkillStarted.Route(new(data));
        _staticFieldEffect.Hold(Show(data.EffectUniqueId));
        Sound(ref _staticFieldSoundHandle, "Skill_StaticField", loop: true);
        SetThrust(data, isOn: true);
        _timers.SetRepeatTimer(ref _staticFieldTimerHandle, Tick, data.ToggleTic);

        void Tick() => StrikeAround(data, CombatService.ApplyHealthRateDamage, data.PerDamage, "Hit_StaticField");
    }

    public void StopStaticField()
    {
        if (!Take(ref _staticField, out var data))
            return;

        _timers.ClearTimer(_staticFieldTimerHandle);
        // Needs the record the field was started with, to switch off the same thrust.
        SetThrust(data, isOn: false);
        _staticFieldEffect.Stop();
        _sounds.Stop(_staticFieldSoundHandle);
        RouteStopped(SkillIds.StaticField);
    }

    private void StrikeAround(ActiveSkillData data, Strike strike, float amount, string hitEffectId)
    {
        var stage = StageManager.Instance;
        var position = Transform.Position.AsVector2();
        var effect = SkillEffectTable.Instance.GetSkillEffectData(data.SkillEffectUniqueId);
        // One list serves both skills, so the targets of the last strike must go before the
        // search.
        _struck.Clear();
        Physics.FindInCircle(position, data.SightRange, CombatService.CreateTargetLayerMask(Owner, explosion: true), _struck);
        foreach (var collider in _struck)
        {
            // The effect and the damage share this point, on the target's edge towards the centre
            // of the strike.
            var hitPoint = Disc.Of(collider).EdgeTowards(position);
            var target = collider.Demand<Actor>();
            EffectManager.Instance.Play(hitEffectId, new(hitPoint, Depths.Explosions), Quaternion.Identity);
            strike(target, stage.ActorToHandle(Owner), stage.ActorToHandle(target), amount, hitPoint, effect);
        }
    }

    private void ForgetAreaSkills()
    {
        _plasmaFlare = _staticField = null;
        _timers.ClearTimer(_plasmaFlareTimerHandle);
        _timers.ClearTimer(_staticFieldTimerHandle);
        _sounds.Stop(_plasmaSound);
        _sounds.Stop(_staticFieldSoundHandle);
    }
}
