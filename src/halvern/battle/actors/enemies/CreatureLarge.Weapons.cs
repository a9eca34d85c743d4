/*
 * Picks a weapon for the large creature and takes it through its attack. SelectWeapon draws a row
 * of the present phase and fills _currentLauncher, on which all later steps work. PrepareAttack
 * opens the attack; BeginAttack then fires the beam or charges a volley, which FireVolley
 * releases, and Attack watches over it until it ends. CeaseFire brings everything back to rest
 * from any of these steps, also when a phase change breaks in, so whatever a step starts must be
 * stopped there too.
 */
using System;
using System.Collections.Generic;

namespace Halvern.Battle.Actors.Enemies;

using Engine;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.ActorServices;

// Which weapon she takes, and how each is announced and fired.
public sealed partial class CreatureLarge
{
    public const float BeamPrepareSeconds = 2.8f;

    // A spread or a ball is first prepared, then charged.
    public const float VolleyPrepareSeconds = 2;
    public const float SpreadChargeSeconds = 1.45f;
    public const float BallChargeSeconds = 1.3f;

    private const int SporeBase = 5;

    /// <summary>
    /// Maps a turret's id to its kind and to the places where it sits. Kind alone doesn't tell the
    /// place: a circular spread can be on 2, 4, 6 or 7.
    /// </summary>
    private static readonly Dictionary<string, (Weapon Kind, int[] Bases)> Arsenal = new()
    {
        ["Cre_Large_Beam"] = (Weapon.Beam, [0, 1]),
        ["Cre_Large_CircularSpread_Turret"] = (Weapon.CircularSpread, [2]),
        ["Cre_Large_EnergyBall_Turret"] = (Weapon.EnergyBall, [3]),
        ["Cre_Large_EnergyBall_B_Turret"] = (Weapon.EnergyBall, [3]),
        ["Cre_Large_CircularSpread_B_Turret"] = (Weapon.CircularSpread, [4]),
        ["Cre_Large_CircularSpread_C_Turret"] = (Weapon.CircularSpread, [6]),
        ["Cre_Large_CircularSpread_D_Turret"] = (Weapon.CircularSpread, [7]),
    };

    internal float _beamTime = 2;
    internal float _attackAngularAccelerationRate = 0.25f;

    // Those of the chosen weapon: two for the beam, else one.
    private readonly List<ProjectileLauncher> _currentLauncher = [];

    private readonly ActorTimer _prepareAttackTimer;
    private readonly ActorTimer _attackTimer;
    private readonly ActorTimer _beamTimer;

    // The rows of the present phase, once it has asked for them.
    private List<BossPhaseModifierData>? _weaponChoices;

    private float _currentWeaponSightRange;
    private SoundHandle _beamSound;

    public enum Weapon
    {
        Beam,
        CircularSpread,
        EnergyBall,
    }

    public Weapon CurrentWeapon { get; private set; }

    /// <summary>
    /// Throws while the list is empty, so SelectWeapon must have run before anything that uses it.
    /// </summary>
    private ProjectileLauncher MainLauncher => _currentLauncher[0];

    /// <param name="choices">Rows whose rates are percentages; what they lack of 100 goes to the first.</param>
    /// <param name="roll">From 1 to 100.</param>
    internal static BossPhaseModifierData Pick(List<BossPhaseModifierData> choices, int roll)
    {
        var sum = 0f;
        foreach (var choice in choices)
        {
            sum += choice.Rate;
            // Rates of 50 and 30 give the first row for rolls 1 to 50 and the second for 51 to 80;
            // 81 to 100 fall through to the first, which so has 70 in all.
            if (sum >= roll)
                return choice;
        }
        return choices[0];
    }

    /// <summary>A 0 in the row leaves what the launcher last had.</summary>
    private static void Tune(ProjectileLauncher launcher, BossPhaseModifierData choice)
    {
        if (choice.BurstCount > 0)
            launcher.BurstCount = choice.BurstCount;
        if (choice.BurstInterval > 0)
            launcher.BurstInterval = choice.BurstInterval;
        if (choice.SpreadAngle > 0)
            launcher.SpreadRotation = choice.SpreadAngle;
    }

    private void SelectWeapon()
    {
        // Rows are fetched once per phase; BeginPhaseChange sets the field to null, and the next
        // choice reads those of the new phase.
        _weaponChoices ??= FindWeaponChoices();
        var choice = Pick(_weaponChoices, CombatService.RollPercent());
        if (!Arsenal.TryGetValue(choice.Weapon, out var weapon))
            throw new InvalidOperationException("CreatureLrage에 없는 터렛입니다.");

        CurrentWeapon = weapon.Kind;
        // Taken from the first place only, also for the beam with its two; Charge passes it on to
        // the wind-up.
        _currentWeaponSightRange = TurretOn(weapon.Bases[0]).Data.Attributes[StatAttributeType.SightRange];
        // TriggerWeapon reaches only launchers in this list, so the old ones must have been
        // released before they are dropped from it.
        _currentLauncher.Clear();
        foreach (var turretBase in weapon.Bases)
            _currentLauncher.Add(LauncherOn(turretBase));
        foreach (var launcher in _currentLauncher)
            Tune(launcher, choice);
    }

    private List<BossPhaseModifierData> FindWeaponChoices()
    {
        var variant = _type switch { Type.TypeA => "A", Type.TypeB => "B", _ => "" };
        // Type A as an extra boss in phase 3 asks for "AX3"; a creature without a type in phase 1
        // asks for "1".
        return BossPhaseModifierTable.Instance.GetBossPhaseModifierDataDataList($"{variant}{(_isExtraBoss ? "X" : "")}{CurrentPhase}")
            ?? throw new KeyNotFoundException("BossPhaseModifier에 없는 Phase 입니다.");
    }

    private void PrepareAttack()
    {
        Body.AngularVelocity = 0;
        SetThrottles(forward: 0, turning: 0);
        // CeaseFire sets this trigger after volleys as well; one still pending could cut the new
        // beam's animation short.
        _animator.ResetTrigger("BeamEnd");
        if (CurrentWeapon == Weapon.Beam)
        {
            _animator.Trigger("BeamFire");
            SoundBeam("CreLargeBeamReady");
            Charge("Prepare_Cre_Beam", BeamPrepareSeconds, _prepareAttackTimer);
        }
        else
        {
            _animator.Trigger("AttackReadyTrigger");
            // No wind-up is announced yet, unlike for the beam. ChargeVolley does that later, so a
            // spread takes 2 + 1.45 = 3.45 seconds over both steps.
            _prepareAttackTimer.Start(VolleyPrepareSeconds);
        }
    }

    private void BeginAttack()
    {
        if (CurrentWeapon == Weapon.Beam)
            FireBeam();
        else
            ChargeVolley();
    }

    private void FireBeam()
    {
        WindUp.End();
        // She may still turn during the beam, at a quarter of the throttle, because Attack keeps
        // her facing the target.
        SetThrottles(forward: 0, turning: _attackAngularAccelerationRate);
        BackStepActive(time: 0.7f, accelerationRate: 130, drag: 26, isBeamFire: true);
        SoundBeam("CreLargeBeamFire");
        TriggerWeapon(true);
        _beamTimer.Start(_beamTime);
    }

    private void ChargeVolley()
    {
        Halt();
        SetThrottles(forward: 0, turning: 0);
        _animator.Trigger("AttackTrigger");
        if (CurrentWeapon == Weapon.CircularSpread)
            Charge("Prepare_Cre_CircularSpread", SpreadChargeSeconds, _attackTimer);
        else
            Charge("Prepare_Cre_EnergyBall", BallChargeSeconds, _attackTimer);
    }

    private void Charge(string effectId, float seconds, ActorTimer timer)
    {
        // Wind-up and timer get the same number of seconds, so the announcement lasts exactly as
        // long as the wait.
        WindUp.Begin(seconds, _currentWeaponSightRange);
        foreach (var launcher in _currentLauncher)
            _effectManagement.Play(effectId, launcher.Transform, EffectBindingType.PosRot);
        timer.Start(seconds);
    }

    private void FireVolley()
    {
        WindUp.End();
        TriggerExtra(SporeBase, true);
        TriggerWeapon(true);
    }

    private void Attack()
    {
        // The beam has no end here, as _beamTimer measures it; a volley is over once its first
        // launcher reloads.
        if (CurrentWeapon == Weapon.Beam)
        {
            RotateToTarget();
        }
        else if (MainLauncher.CurrentState == ProjectileLauncherState.Reload)
        {
            Finish();
            return;
        }

        // A back-step during the attack needs the flag, no dodge under way and a target within the
        // minimum distance; it breaks off the attack only if _attackCancelOnBackStep is set.
        if (!_backstepActive || _isAvoid || IsOverDistance(Position, _target.Position, _minContectDistance))
            return;
        BackStepActive(time: 0.8f, accelerationRate: 10, drag: 8, isBeamFire: false);
        if (_attackCancelOnBackStep)
            Finish();
    }

    private void FinishAttack()
    {
        // Launchers and timers are stopped before Finish, so that nothing of this attack runs on
        // into the next state.
        CeaseFire();
        SetThrottles(forward: 0, turning: 0.3f);
        Finish();
    }

    /// <summary>Ends an attack wherever it stands, and lets her relax.</summary>
    private void CeaseFire()
    {
        InterruptAttack();
        TriggerWeapon(false);
        TriggerExtra(SporeBase, false);
        // Withdraws a volley animation that was asked for but may not have begun.
        _animator.ResetTrigger("AttackTrigger");
        _animator.Trigger("BeamEnd");
    }

    /// <summary>The state stays, but nothing that it was waiting for comes any more.</summary>
    private void InterruptAttack()
    {
        // Clears the timers of all stages, as a caller can interrupt at any of them; one left over
        // would go off in a later attack.
        _weaponSelectTimer.Clear();
        _prepareAttackTimer.Clear();
        _attackTimer.Clear();
        _beamTimer.Clear();
        WindUp.End();
        SoundManager.Instance.Stop(_beamSound);
    }

    private void TriggerWeapon(bool isTriggered)
    {
        foreach (var launcher in _currentLauncher)
            launcher.IsTriggered = isTriggered;
    }

    /// <summary>For the turrets that only type A carries.</summary>
    private void TriggerExtra(int baseIndex, bool isTriggered)
    {
        // The check comes before the lookup, so other types are never asked for a launcher at a
        // place they don't have.
        if (_type == Type.TypeA)
            LauncherOn(baseIndex).IsTriggered = isTriggered;
    }

    private void SoundBeam(string soundId)
    {
        // There is one handle for both beam sounds: the first is stopped before its handle is
        // overwritten, or nothing could stop it later.
        SoundManager.Instance.Stop(_beamSound);
        _beamSound = SoundManager.Instance.Play(soundId, loop: false, MainLauncher.Transform);
    }
}
