/*
 * Plays a battle in short steps: Pilot.Fly calls Begin once, then Act until the fight is over or
 * the limit is reached. Each Act decides on a course and queues it, takes out what has come due,
 * and then either presses a button or steers, since one mouse does both. Skills are asked before
 * purchases. The queue, the time of the next press and the intended skill carry the pilot's delays
 * from one step to the next.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.Battle.Actors.Enemies;
using Halvern.Battle.UI;
using static Halvern.Battle.UI.BattleshipSkillButton;

namespace Tests.Pilots;

/// <summary>
/// Circles at its guns' range, turns away from warnings, collects stones, fills its bases, buys enhancements and uses
/// skills. It dodges no single shots, and its hand follows its eye after 0.3 s.
/// </summary>
public sealed class CarefulPilot : Pilot
{
    private const float ReactionSeconds = 0.3f;

    /// <summary>The room that it leaves beyond the reach of a warning.</summary>
    private const float Margin = 120;

    /// <summary>
    /// Due times rise from front to back, so only the front has to be checked.
    /// </summary>
    private readonly Queue<(float Due, Vector2 Course)> _courses = [];
    private float _nextPress;
    /// <summary>
    /// The skill that it means to press, and since when without a change of mind.
    /// </summary>
    private (IBattleshipSkillSlot? Slot, float Since) _intent;

    private Vector2 Heading => Maths.Direction(Battle.Ship.Transform.Heading);

    private float Hull => Battle.Hull.HitPoint / Battle.Hull.MaxHitPoint;

    private IEnumerable<Enemy> Living => Battle.Enemies.Where(enemy => !enemy.GetHealth.IsDead);

    /// <summary>
    /// The shortest range of the installed guns, so that at 0.8 of it all of them reach. Empty
    /// bases are passed over, but Min throws if there is no turret at all.
    /// </summary>
    private float GunRange => Installed.OfType<TurretData>().Min(turret => turret.Attributes[StatAttributeType.SightRange]);

    /// <summary>
    /// Slots and buttons are paired by position, so both must keep the same order. It also decides
    /// which skill goes first when several are due.
    /// </summary>
    private IEnumerable<(IBattleshipSkillSlot Slot, BattleshipSkillButton Button)> Skills =>
        Battle.Ship.Require<BattleshipSkillManagement>().Slots.Zip(Battle.Stage.HUD.SkillButtons)
            .Where(skill => PlayerManager.Instance.HasUnlockFlag(skill.First.Data.UnlockFlagId));

    /// <summary>
    /// A pilot can fly several battles, and courses or times left from the last one would act in
    /// the next.
    /// </summary>
    protected override void Begin()
    {
        _courses.Clear();
        _nextPress = 0;
        _intent = default;
    }

    protected override void Act()
    {
        // Half a frame comes off so that rounding in the clock can't delay the course by a step.
        // This new entry isn't due yet, so the loop below stops before the queue runs empty.
        _courses.Enqueue((Clock.Now + ReactionSeconds - Seat.FrameSeconds / 2, Course()));
        // Stays zero while nothing is due, as in the first moments, and then nothing is steered.
        // If several are due, the newest counts.
        var course = Vector2.Zero;
        while (_courses.Peek().Due <= Clock.Now)
            course = _courses.Dequeue().Course;

        // A press blocks the next one for 0.9 s; without a press, both are asked again in the next
        // step.
        if (Clock.Now >= _nextPress && (UseSkill() || Buy()))
            _nextPress = Clock.Now + 3 * ReactionSeconds;
        else if (course != Vector2.Zero)
            Steer(course);
        Battle.Play(2 * Seat.FrameSeconds);
    }

    private Vector2 Course()
    {
        // Escapes add up, weighted by their lengths: 3 for poison and flares, 2 for crossing a
        // beam or volley, at most 1.5 for a bomber.
        var escape = Living.Where(IsInView).Aggregate(Vector2.Zero, (sum, enemy) => sum + EscapeFrom(enemy));
        if (escape != Vector2.Zero)
            return escape;

        // Size divides the distance, so a large enemy (3) at 600 ranks level with a small one (1)
        // at 200.
        var foe = Living.MinBy(enemy => Distance(enemy) / (int)enemy.Size);
        if (foe is not null && Skills.Any(skill => skill.Slot.Data.UniqueId == SkillIds.HyperBeam && skill.Button.Phase is ButtonState.Cast or ButtonState.Duration))
            return OffsetOf(foe);

        // Stones within the sensor's reach come by themselves.
        var sensor = Battle.Ship.EnhanceManagement.PowerStoneSensorRange;
        // Turning costs too: a stone 100 away at an angle of 90 ranks like one 280 away straight
        // ahead.
        var stone = Battle.Stage.DeployedPowerstones.Where(stone => IsInView(stone) && Distance(stone) > sensor && IsSafeToFetch(stone))
            .MinBy(stone => Distance(stone) + 2 * Maths.Angle(Heading, OffsetOf(stone)));
        // With a bigger foe in view, only a stone less than 150 beyond the sensor's reach is worth
        // leaving the circle for.
        if (stone is not null && (foe is null || foe.Size == EnemySize.Small || !IsInView(foe) || Distance(stone) < sensor + 150))
            return OffsetOf(stone);
        if (foe is not null && !IsInView(foe))
            return OffsetOf(foe);
        // Small ones come by themselves, and are under the guns for longest when they must catch up.
        return foe is null || foe.Size == EnemySize.Small ? Heading : Circle(foe, 0.8f * GunRange);
    }

    private static bool IsWorthAField(Enemy enemy) => enemy.Size != EnemySize.Small && enemy.GetHealth.HitPoint > 0.31f * enemy.GetHealth.MaxHitPoint;

    private bool IsSafeToFetch(Actor stone) =>
        !Living.Any(enemy => enemy.IsBoss && Vector3.Distance(enemy.Transform.Position, stone.Transform.Position) < 300);

    /// <summary>Zero unless it warns of a blow that can reach the ship.</summary>
    private Vector2 EscapeFrom(Enemy enemy)
    {
        // The first case that applies decides alone, so a creature that changes phase isn't asked
        // about its flare or wind-up.
        var away = -Maths.Normalize(OffsetOf(enemy));
        if (enemy is CreatureLarge { IsChangingPhase: true } matriarch)
            return Distance(enemy) < matriarch.PoisonRadius + Margin ? 3 * away : Vector2.Zero;
        if (enemy.Require<SkillSystem>().PlasmaFlare is { } flare)
            return Distance(enemy) < flare.SightRange + Margin ? 3 * away : Vector2.Zero;
        if (enemy.WindUp is not { IsRunning: true, Reach: > 0 } windUp || Distance(enemy) > windUp.Reach + Margin)
            return Vector2.Zero;

        // A blast is left behind; a beam or a volley is crossed.
        return enemy is SuicideBomber ? away + Heading / 2 : 2 * Circle(enemy, 0.8f * GunRange);
    }

    /// <summary>Round it in the sense in which the ship goes already, closing in on the distance.</summary>
    private Vector2 Circle(Enemy enemy, float distance)
    {
        var towards = Maths.Normalize(OffsetOf(enemy));
        var across = new Vector2(towards.Y, -towards.X);
        // At the wanted distance the course is purely sideways. With 400 wanted and 640 measured,
        // the inward part is 240 / 120 = 2, twice the sideways part; when too close it turns
        // negative and leads outwards.
        return Maths.Normalize(across * Maths.Sign(Vector2.Dot(across, Heading)) + towards * Maths.Clamp((Distance(enemy) - distance) / 120, -1.5f, 4));
    }

    private bool UseSkill()
    {
        // The same skill must stay first choice for the reaction time before it is pressed.
        // Another choice, or none, starts the wait again.
        var (slot, button) = Skills.FirstOrDefault(skill => IsDue(skill.Slot, skill.Button));
        if (slot != _intent.Slot)
            _intent = (slot, Clock.Now);
        if (slot is null || Clock.Now < _intent.Since + ReactionSeconds - Seat.FrameSeconds / 2)
            return false;
        _intent = default;
        Press(button);
        return true;
    }

    private bool IsDue(IBattleshipSkillSlot slot, BattleshipSkillButton button)
    {
        var isOn = button.Phase == ButtonState.ToggleOn;
        // The price applies to both ready states, but not to switching off, which isOn covers.
        var isReady = button.Phase is ButtonState.Enable or ButtonState.ToggleOff && Funds >= slot.RequiredPowerStone;
        // As long as the ship is sound, empty bases come first.
        var isWanted = IsWanted(slot.Data) && (Hull < 0.6f || !Installed.Contains(null));
        // A press is due only if it changes something: on but unwanted, or ready and wanted.
        return (isOn || isReady) && isOn != isWanted;
    }

    /// <summary>
    /// Thresholds are in Menace points: two middle enemies make 3 + 3 = 6, a single large one 7. A
    /// skill without a case throws, so a new one needs its rule here.
    /// </summary>
    private bool IsWanted(ActiveSkillData skill) => skill.UniqueId switch
    {
        SkillIds.PlasmaFlare => Threat(skill.SightRange) >= 6,
        SkillIds.EnergyShield => Threat(500) >= 7 && Hull < 0.85f,
        SkillIds.HyperBooster => Living.Where(enemy => EscapeFrom(enemy) != Vector2.Zero).Sum(Menace) >= 3,
        SkillIds.EmergencyBooster => Threat(450) >= 7,
        SkillIds.AMT => Threat(600) >= 6,
        SkillIds.HyperBeam => Living.Any(enemy => enemy.Size != EnemySize.Small && Distance(enemy) < 800 && Maths.Angle(Heading, OffsetOf(enemy)) < 30),
        SkillIds.StaticField => Funds > 40 && Living.Any(enemy => IsWorthAField(enemy) && Distance(enemy) < skill.SightRange + 250),
        SkillIds.AcceleratedShield => Funds > 40 && Battle.Ship.Data.UpgradeValue > 3 && Battle.Ship.Skillsystem.NormalizedShieldPoint < 0.5f,
        SkillIds.EmergencyRepairs => Hull < 0.65f,
        _ => throw new ArgumentException($"The pilot doesn't know when to use '{skill.UniqueId}'.", nameof(skill)),
    };

    private bool Buy()
    {
        // While a base is empty, nothing is kept back for skills.
        var spare = Funds - (Installed.Contains(null) ? 0 : Reserve());
        var enhance = NextEnhancement();
        // A turret goes first if its base is empty, or no enhancement is on offer, or the
        // enhancement costs more. If it is too dear, the pilot saves for it and doesn't take the
        // enhancement instead.
        if (NextTurret() is var (turret, index) && (Installed.ElementAt(index) is null || enhance is not var (_, price) || price > turret.InstallCost))
        {
            if (turret.InstallCost > spare)
                return false;
            Press(Battle.Stage.HUD._turretManagementButton);
            if (!Battle.TurretWindow.SceneObject.Active)
                return false;
            Battle.PlayUntil(() => Battle.TurretWindow._state == ShowState.Active, limit: 5);
            FitTurrets();
            return true;
        }

        if (enhance is not var (button, cost) || cost > spare)
            return false;
        Press(button);
        return true;
    }

    /// <summary>What it keeps back for a skill.</summary>
    private int Reserve() => Skills.Select(skill => skill.Slot.RequiredPowerStone).DefaultIfEmpty().Min();

    /// <summary>The one that gives the most for its price.</summary>
    private (Component Button, int Cost)? NextEnhancement()
    {
        // A core limits what can ever be saved. Offers above that are dropped, or the pilot would
        // wait for them in vain.
        var capacity = MostFunds - Reserve();
        return Battle.Ship.EnhanceManagement.Slots.Zip(Battle.Stage.HUD.EnhanceButtons)
            .Where(offer => !offer.First.ReachedMaxCount && offer.First.RequiredPowerStone <= capacity && UseOf(offer.First.Data) > 0)
            .OrderBy(offer => offer.First.RequiredPowerStone / UseOf(offer.First.Data))
            .Select(offer => ((Component, int)?)(offer.Second, offer.First.RequiredPowerStone)).FirstOrDefault();
    }

    /// <summary>
    /// Lower price per use wins: at a price of 20, a damage bonus that suits half the bases gives
    /// 20 / 0.5 = 40 and beats the 44 of an enhancement rated 0.45.
    /// </summary>
    private float UseOf(BattleshipEnhanceData enhance) =>
        enhance.PhysicalDamage > 0 ? ShareOf(DamagePropertyType.Physical) : enhance.OpticalDamage > 0 ? ShareOf(DamagePropertyType.Optical) : 0.45f;

    /// <summary>
    /// Empty bases count in the total, and so lower the share.
    /// </summary>
    private float ShareOf(DamagePropertyType kind) => (float)Installed.Count(turret => turret?.DamageProperty == kind) / Installed.Count();

    private int Threat(float within) => Living.Where(enemy => Distance(enemy) < within).Sum(Menace);

    /// <summary>A small enemy counts 1, a middle one 3, a large one 7.</summary>
    private static int Menace(Enemy enemy) => (1 << (int)enemy.Size) - 1;

    private float Distance(Component thing) => OffsetOf(thing).Length();
}
