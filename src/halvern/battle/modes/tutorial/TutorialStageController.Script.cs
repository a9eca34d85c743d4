/*
 * Drives the tutorial as a chain of phases inside the stage machine's InProgress state:
 * BeginScript on entry, UpdateScript once per update, StopScript on exit. UpdateScript picks the
 * step for Phase; a step returns until its condition holds, then moves Phase on itself or leaves
 * that to a timer or coroutine. Where a timer changes Phase late, the blocker's Active flag keeps
 * the step from being done twice. Elapsed is shared between the steps and the wave deployment, so
 * a step that times itself depends on the value left there before it.
 */
using System;
using System.Collections;
using System.Linq;
using System.Numerics;

namespace Halvern.Battle.StageControllers;

using Engine;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.Battle.UI;
using Tarn;

// The lessons in their order: turrets, a first stone, collecting, enhancing, a skill. Each step runs in every frame of its
// phase, also in a pause, waits for something and then sets up the next.
public sealed partial class TutorialStageController
{
    // The tables' prices and drops are made for these.
    private const int TurretStones = 200;
    private const int TurretCount = 2;
    /// <summary>
    /// ToResourceUse tests for equality, so what the first enemy leaves must add up to exactly
    /// this, counted from the 0 set in ToResume.
    /// </summary>
    private const int FirstStones = 40;
    private const int EnhanceStones = 250;
    private const int EnhanceCount = 3;
    private const int SkillStones = 100;
    /// <summary>
    /// Index of the first wave that collecting leaves out. Wave 0 is the first enemy, so collecting
    /// goes 1, 2, then 0, 1, 2 over and over; wave 3 comes only in the Skill phase.
    /// </summary>
    private const int SwarmWave = 3;

    // What hangs below the HUD's buttons.
    private const float EnhanceTexts = 89;
    private const float SkillPrice = 23;

    /// <summary>By this time all of a wave is due.</summary>
    private const float WholeWave = 99;

    internal TurretManagementWindow _turretManagementWindow = null!;

    /// <summary>
    /// One event for the whole flight to the stone: ToResourceUse presses with it in each frame and
    /// lets go with the same object.
    /// </summary>
    private readonly PointerEvent _helm = new();

    /// <summary>Where the first enemy was last seen in the world: its stones lie there.</summary>
    private Vector3 _enemyPosition;

    /// <summary>
    /// Set by the first click on the stone and not cleared again; ToResourceGet polls it.
    /// </summary>
    private bool _isResourceTriggerOn;
    /// <summary>
    /// Set by the listener that Prepare adds, on the use of a skill, and not cleared again;
    /// RouteSkill waits for it.
    /// </summary>
    private bool _isSkillActive;
    /// <summary>
    /// True while a pause of the script's own is outstanding. It is a flag and no counter: after
    /// two calls of Pause, only one Resume reaches TimeHelper.
    /// </summary>
    private bool _holdsPause;

    public enum TutorialPhase
    {
        Start,
        Install_Turret,
        Select_Turret,
        Select_Base,
        Resume,
        Resource_Drop,
        Resource_Get,
        Resource_Use01,
        Resource_Use02,
        Resource_Collect,
        Enhance_Info01,
        Enhance_Info02,
        Enhance_Info03,
        Enhance_Levelup,
        Skill,
        End,
        None,
    }

    /// <summary>
    /// None at first, so UpdateScript does nothing in the second before BeginScript's timer enters
    /// Start.
    /// </summary>
    public TutorialPhase Phase { get; private set; } = TutorialPhase.None;

    /// <summary>The script ends with the ship.</summary>
    private Battleship Ship => Stage.Battleship!;

    private BattleHUD HUD => Stage.HUD;

    private int Stones
    {
        get => Ship.PowerStoneManagement.PowerStone;
        set => Ship.PowerStoneManagement.PowerStone = value;
    }

    /// <summary>The clock of the waves; between them the steps wait by it.</summary>
    private float Elapsed
    {
        get => _deployment.ElapsedTime;
        set => _deployment.ElapsedTime = value;
    }

    /// <summary>
    /// Out means deployed, not destroyed; End looks for survivors itself.
    /// </summary>
    private bool AreAllWavesOut => _currentWaveIndex >= _waveInfos.Length;

    private bool IsTurretWindowOpen => _turretManagementWindow.SceneObject.Active;

    /// <summary>
    /// Projected anew at each call, so it stays right when the camera has moved.
    /// </summary>
    private Vector2 StoneOnScreen => Camera.Main!.ToScreen(_enemyPosition).AsVector2();

    /// <summary>The player has clicked on the first stone.</summary>
    public void OnResourceGet()
    {
        if (_isResourceTriggerOn)
            return;

        Resume();
        // Holding the engines stops only acceleration; speed kept from before would otherwise
        // carry into the flight to the stone.
        Ship.Require<Body>().Velocity = Vector2.Zero;
        HoldEngines(false);
        _effect.Init();
        _isResourceTriggerOn = true;
    }

    private void BeginScript()
    {
        _blocker.Active = true;
        _TurretBlind.SceneObject.Active = false;
        After(ref _blindTimerHandle, 1, () =>
        {
            Enter(TutorialPhase.Start, "Tutorial_Start");
            HoldEngines(true);
        });
    }

    /// <summary>
    /// A phase that the script enters needs a case here, if only an empty one; the default throws.
    /// </summary>
    private void UpdateScript()
    {
        switch (Phase)
        {
            case TutorialPhase.Start: ToTurretButton(delay: 4.5f); break;
            case TutorialPhase.Install_Turret: ToVulcanTurret(); break;
            case TutorialPhase.Select_Turret: ToTurretBase(); break;
            case TutorialPhase.Select_Base: ToResume(); break;
            case TutorialPhase.Resume: ToResourceDrop(); break;
            case TutorialPhase.Resource_Drop: ToResourceGet(delay: 2); break;
            case TutorialPhase.Resource_Get: ToResourceUse(); break;
            case TutorialPhase.Resource_Use02: ToResourceCollect(); break;
            case TutorialPhase.Resource_Collect: ToEnhanceInfo01(); break;
            case TutorialPhase.Enhance_Info03: ToLevelUp(); break;
            case TutorialPhase.Enhance_Levelup: ToSKill(); break;
            case TutorialPhase.Skill: ToEnd(); break;
            case TutorialPhase.End: End(); break;
            // Resource_Use01 is ended by the coroutine RouteResource_Use02, so there is nothing to
            // poll.
            case TutorialPhase.Resource_Use01 or TutorialPhase.None: break;
            default: throw new InvalidOperationException("올바르지 않은 튜토리얼 단계입니다.");
        }
    }

    /// <summary>Wherever the script stands: nothing of it goes on, and time runs, for the end waits on the game's clock.</summary>
    private void StopScript()
    {
        Phase = TutorialPhase.None;
        // A timer still pending is called off by StandDown, which takes over _blindTimerHandle.
        this.StopTasks();
        Resume();
        _effect.Stop();
        _effect1.Stop();
        _invisibleButton.SceneObject.Active = false;
    }

    /// <summary>
    /// With a delay of 4.5 the button is shown from 3.7 on, and again in each frame until the step
    /// is done, so showing it must bear repetition.
    /// </summary>
    private void ToTurretButton(float delay)
    {
        Elapsed += Clock.FrameSeconds;
        // The button has opened by the time it is spoken of.
        if (Elapsed >= delay - 0.8f)
            HUD.ShowTurretManagementButton();
        if (Elapsed < delay)
            return;

        Enter(TutorialPhase.Install_Turret, "Tutorial_Install_Turret");
        (Stones, Elapsed) = (TurretStones, 0);
        // Time stands from here until ToResourceDrop, so the steps between poll the player's
        // actions or wait in unscaled seconds.
        Pause();
        _blocker.Active = false;
        SetBlindAlpha(_blindOriginColor);
        Frame(Framing.TurretButton);
        Highlight(_effect, _turretButtonEffectPosition);
    }

    private void ToVulcanTurret()
    {
        if (!IsTurretWindowOpen)
            return;

        _effect.Init();
        if (_turretManagementWindow.TurretButtons[0].SceneObject.Active)
            this.StartTask(RouteVulcanButton());
    }

    /// <summary>
    /// Phase has to change before the first wait: ToVulcanTurret polls, and would start this again
    /// in each frame of the wait.
    /// </summary>
    private IEnumerator RouteVulcanButton()
    {
        Enter(TutorialPhase.Select_Turret, "Tutorial_Select_Turret");
        Frame(Framing.TurretList);
        yield return new WaitForUnscaledSeconds(0.4f);

        // A quick player may have pressed the turret within the 0.4 seconds; the frame would then
        // appear after ToTurretBase had cleared it.
        if (Phase == TutorialPhase.Select_Turret)
            Highlight(_effect, _turretManagementWindow.TurretButtons[0]);
    }

    private void ToTurretBase()
    {
        if (!_turretManagementWindow.IsPressedButton(0))
            return;

        Enter(TutorialPhase.Select_Base, "Tutorial_Select_Base");
        _TurretBlind.SceneObject.Active = true;
        Frame(Framing.TurretBases);
        _effect.Init();
    }

    private void ToResume()
    {
        // Empty places in the list are null, so its length says nothing about how many turrets
        // stand.
        if (Ship.Require<TurretManagement>().Turrets.Count(turret => turret is not null) < TurretCount)
            return;

        Enter(TutorialPhase.Resume, "Tutorial_Resume");
        // Stones left over from the turrets would upset the exact count that ToResourceUse waits
        // for.
        Stones = 0;
        _TurretBlind.SceneObject.Active = false;
        Frame(Framing.ResumeButton);
        Highlight(_effect, _resumeButtonEffectPosition);
    }

    private void ToResourceDrop()
    {
        // Phase stays Resume until the timer below fires, 2.5 seconds on. The blocker, switched on
        // below, marks the step as done meanwhile.
        if (IsTurretWindowOpen || _blocker.Active)
            return;

        Say("Tutorial_Resource_Drop");
        Resume();
        _blocker.Active = true;
        SetBlindAlpha(Color.Clear);
        Frame(Framing.BattleArea);
        _effect.Init();
        After(ref _blindTimerHandle, 2.5f, () =>
        {
            (Phase, Elapsed) = (TutorialPhase.Resource_Drop, WholeWave);
            // The clock is set far ahead first, so the whole first wave comes out in this one
            // call. ToResourceGet takes an empty list of enemies for a kill, so the wave must be
            // there before it runs.
            DeployEnemies();
        });
    }

    /// <summary>Waits for the first kill, points at what it left, and waits for the click on that.</summary>
    private void ToResourceGet(float delay)
    {
        // Counts while the enemy lives too, so the delay does not start at the kill: after a long
        // fight the stone is pointed at without further waiting.
        Elapsed += Clock.RealFrameSeconds;
        if (Stage.DeployedEnemies is [var enemy, ..])
        {
            // Kept in each frame, because after the kill there is no enemy left to ask.
            _enemyPosition = enemy.Transform.Position;
            return;
        }
        if (Elapsed < delay)
            return;

        // The blocker tells the two halves of this phase apart: on, the stone is still to be
        // shown; off, the click is awaited.
        if (_blocker.Active)
        {
            PointAtStone();
        }
        else if (_isResourceTriggerOn)
        {
            Phase = TutorialPhase.Resource_Get;
            _invisibleButton.SceneObject.Active = false;
            _blocker.Active = true;
        }
    }

    private void PointAtStone()
    {
        Say("Tutorial_Resource_Get");
        // Starts the delay afresh, so even an immediate click moves the phase on only after 2 more
        // real seconds.
        Elapsed = 0;
        _blocker.Active = false;
        HUD.ShowPowerStoneRangeGuide();
        After(ref _blindTimerHandle, 0.3f, () =>
        {
            Pause();
            _invisibleButton.SceneObject.Active = true;
            _invisibleButton.Transform.Position = new(StoneOnScreen, 0);
            Highlight(_effect, _invisibleButton);
        });
    }

    /// <summary>
    /// Flies the ship for the player: the blocker takes real clicks while a made-up touch on the
    /// stone is repeated in each frame, until the stock is right.
    /// </summary>
    private void ToResourceUse()
    {
        if (Stones != FirstStones)
        {
            // The ship may be anywhere by now, so the helm follows the stone.
            _helm.Position = StoneOnScreen;
            Ship.Controller!.OnTouchDown(_helm);
            return;
        }

        Ship.Controller!.OnTouchUp(_helm);
        Enter(TutorialPhase.Resource_Use01, "Tutorial_Resource_Use01");
        Pause();
        HUD.ShowPowerStone();
        SetBlindAlpha(_blindOriginColor);
        Frame(Framing.StoneCounter);
        Highlight(_effect1, _powerStoneIndicatorEffectPosition);
        this.StartTask(RouteResource_Use02());
    }

    private IEnumerator RouteResource_Use02()
    {
        yield return new WaitForUnscaledSeconds(2.1f);
        Enter(TutorialPhase.Resource_Use02, "Tutorial_Resource_Use02");
    }

    private void ToResourceCollect()
    {
        // Set before the wait, so that RouteCollect is started once. ToEnhanceInfo01 already runs
        // during its 4.2 seconds, but the blocker holds it back until Release.
        Phase = TutorialPhase.Resource_Collect;
        this.StartTask(RouteCollect());
    }

    private IEnumerator RouteCollect()
    {
        yield return new WaitForUnscaledSeconds(4.2f);
        Say("Tutorial_Resource_Collect");
        // The wave clock starts below zero: an enemy due at 0 comes half a game second after the
        // release.
        Elapsed = -0.5f;
        Release();
        _effect1.Init();
    }

    private void ToEnhanceInfo01()
    {
        Elapsed += Clock.FrameSeconds;
        DeployEnemies();
        // The blocker also bars a second pass, as Phase changes only when the timer fires a second
        // later. Waves keep coming until then.
        if (Stones < EnhanceStones || _blocker.Active || IsTurretWindowOpen)
            return;

        // A click of this very frame would open the turret window below the blocker, where nobody could close it.
        HUD.ButtonStates.Clear();
        HUD.ShowEnhanceButtons();
        _blocker.Active = _blind.Active = true;
        After(ref _blindTimerHandle, 1, () =>
        {
            // Phases and lines do not run in step here: Enhance_Info03 speaks the line Info01,
            // Enhance_Levelup the line Info02, then Info03.
            Enter(TutorialPhase.Enhance_Info03, "Tutorial_Enhance_Info01");
            Elapsed = 0;
            Pause();
            Frame(Framing.EnhanceText);
            Highlight(_effect1, HUD.EnhanceButtons[0], below: EnhanceTexts);
        });
    }

    private void ToLevelUp()
    {
        // Real seconds, since the game is paused and its own clock would not reach 5.
        Elapsed += Clock.RealFrameSeconds;
        if (Elapsed < 5)
            return;

        Enter(TutorialPhase.Enhance_Levelup, "Tutorial_Enhance_Info02");
        Elapsed = 0;
        _blocker.Active = false;
        Frame(Framing.EnhanceButton);
        _effect1.Init();
        Highlight(_effect, HUD.EnhanceButtons[0], below: EnhanceTexts);
    }

    private void ToSKill()
    {
        if (Ship.EnhanceManagement.Slots[0].Count < EnhanceCount)
            return;

        // A frame still playing marks the first pass after the third enhancement, so the line is
        // spoken once. Elapsed, 0 since ToLevelUp, counts only from here.
        if (_effect.IsPlaying)
        {
            Say("Tutorial_Enhance_Info03", showTime: 3);
            _effect.Init();
        }
        Elapsed += Clock.RealFrameSeconds;
        if (Elapsed < 1)
            return;

        (Phase, _currentWaveIndex) = (TutorialPhase.Skill, 0);
        // Makes all of wave 0 due at once. Outside Resource_Collect the index no longer wraps, so
        // DeployEnemies now runs on to the last wave.
        _deployment.Rewind(WholeWave);
        Release();
    }

    private void ToEnd()
    {
        Elapsed += Clock.FrameSeconds;
        DeployEnemies();
        if (!AreAllWavesOut)
            return;

        Phase = TutorialPhase.End;
        this.StartTask(RouteSkill());
    }

    /// <summary>
    /// Runs during the End phase, beside the polling of End. Its waits are unscaled because most of
    /// it plays in a pause.
    /// </summary>
    private IEnumerator RouteSkill()
    {
        Say("Tutorial_Enhance_Levelup");
        yield return new WaitForUnscaledSeconds(2);
        // Below the blind, nobody could close it.
        while (IsTurretWindowOpen)
            yield return null;

        Pause();
        _blind.Active = true;
        Frame(Framing.Closed);
        yield return new WaitForUnscaledSeconds(1.8f);

        Say("Tutorial_End");
        // Keeps the skill from being used while it is still being explained; input returns with
        // the line that asks for it.
        HUD.EnableInput = false;
        HUD.ShowSkillButtons();
        Frame(Framing.SkillButton);
        yield return new WaitForUnscaledSeconds(4.1f);

        Say("Tutorial_Skill_Time");
        // Tops up without taking anything: 30 becomes 100, 140 stays 140.
        Stones = Math.Max(Stones, SkillStones);
        Highlight(_effect1, HUD.SkillButtons[0], below: SkillPrice);
        yield return new WaitForUnscaledSeconds(3.8f);

        Say("Tutorial_Skill_Ready");
        HUD.EnableInput = true;
        _effect1.Init();
        Highlight(_effect, HUD.SkillButtons[0], below: SkillPrice);
        yield return Wait.Until(() => _isSkillActive);

        Resume();
        SetBlindAlpha(Color.Clear);
        _effect.Init();
        yield return new WaitForUnscaledSeconds(0.85f);

        // The flare has just burst; those beyond its reach go up with the rest.
        foreach (var enemy in Stage.DeployedEnemies.Cast<Enemy>())
        {
            EffectManager.Instance.Play(enemy.Data.DestructionFxId, enemy.Transform.Position with { Z = Depths.Explosions }, Quaternion.Identity);
            Stage.Despawn(enemy);
        }
    }

    /// <summary>
    /// Ends the battle as soon as no enemy is left, as a rule when RouteSkill has removed the last.
    /// If the player is quicker, the event leads to StopScript, which cuts RouteSkill short.
    /// </summary>
    private void End()
    {
        if (Stage.DeployedEnemies.Count > 0)
            return;

        // The line stays for 3 seconds, and StandDown waits 3.5 before the fade begins.
        Say("Tutorial_Finish", showTime: 3);
        _blocker.Active = _blind.Active = true;
        _stageFsm.Event(StageEvent.EndTutorial);
    }

    private void Enter(TutorialPhase phase, string line)
    {
        Phase = phase;
        Say(line);
    }

    private void Say(string line, float showTime = 0) => OnOperateString.Route(new(line, showTime));

    /// <summary>While they are held, the ship neither gains speed nor turns.</summary>
    private void HoldEngines(bool areHeld)
    {
        // A rate of -1 takes away the whole acceleration. Release passes the same type, kind and
        // value as the hold, so the two calls must stay in pairs.
        var stat = Ship.Require<Stat>();
        foreach (var type in (ReadOnlySpan<StatAttributeType>)[StatAttributeType.MovementAcceleration, StatAttributeType.RotationAcceleration])
        {
            if (areHeld)
                stat.AddModifier(type, AttributeModifierType.Rate, -1);
            else
                stat.RemoveModifier(type, AttributeModifierType.Rate, -1);
        }
    }

    /// <summary>Hands the battle to the player.</summary>
    private void Release()
    {
        Resume();
        _blind.Active = _blocker.Active = false;
    }

    private void Pause()
    {
        _holdsPause = true;
        TimeHelper.Instance.Pause();
    }

    private void Resume()
    {
        // Callers such as StopScript do not know whether the script has paused; a pause that is
        // not its own is left alone.
        if (_holdsPause)
            TimeHelper.Instance.Resume();
        _holdsPause = false;
    }
}
