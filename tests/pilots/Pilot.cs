using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.Battle.ActorComponents;
using Halvern.Battle.Actors;
using Halvern.Battle.StageControllers;
using Halvern.Battle.UI;

namespace Tests.Pilots;

/// <summary>How a battle went; times are game seconds.</summary>
public sealed class Flight
{
    private float _emptySeconds;
    private float _foeSeconds;
    private float _bossInViewSeconds;
    private float _lull;

    public bool IsWon { get; internal set; }

    /// <summary>The share that was left.</summary>
    public float Hull { get; internal set; } = 1;

    public float Seconds { get; private set; }

    public float BossSeconds { get; private set; }

    /// <summary>The longest time with no enemy in view and nothing to collect.</summary>
    public float LongestLull { get; private set; }

    /// <summary>The share of the time with no enemy in view.</summary>
    public float Emptiness => _emptySeconds / Seconds;

    /// <summary>How many enemies were in view on average.</summary>
    public float Foes => _foeSeconds / Seconds;

    /// <summary>The share of the boss's time in which its centre was in view.</summary>
    public float BossInView => BossSeconds > 0 ? _bossInViewSeconds / BossSeconds : 0;

    internal void Note(float seconds, int foesInView, bool hasStonesInView, bool? isBossInView)
    {
        Seconds += seconds;
        _foeSeconds += foesInView * seconds;
        _emptySeconds += foesInView > 0 ? 0 : seconds;
        _lull = foesInView > 0 || hasStonesInView ? 0 : _lull + seconds;
        LongestLull = MathF.Max(LongestLull, _lull);
        BossSeconds += isBossInView is null ? 0 : seconds;
        _bossInViewSeconds += isBossInView is true ? seconds : 0;
    }
}

/// <summary>Somebody who plays a battle with the mouse, knowing only what the screen shows.</summary>
public abstract class Pilot
{
    /// <summary>How much better a turret seems whose kind of damage the mission's tip names.</summary>
    private const float TipWeight = 1.4f;

    private bool _isSteering;

    protected Battle Battle { get; private set; } = null!;

    /// <summary>What may be spent: a core has to stay above its alarm.</summary>
    protected int Funds => Battle.Stones - CoreAlarm;

    /// <summary>The most that <see cref="Funds"/> can come to.</summary>
    protected float MostFunds => Battle.Ship.Find<Nautilus>() is null ? float.MaxValue : MaxCore - CoreAlarm;

    protected IEnumerable<TurretData?> Installed => Battle.Ship.Require<TurretManagement>().Turrets.Select(turret => turret?.Data);

    /// <summary>Those on the turret window's cards that have no padlock.</summary>
    protected IEnumerable<TurretData> Offered => Battle.TurretWindow.TurretButtons.Where(card => !card.IsLocked).Select(card => card.Data!);

    private float MaxCore => Battle.Ship.Require<Stat>().MaxCoreEnergy.Current;

    private int CoreAlarm => Battle.Ship.Find<Nautilus>() is { } core ? (int)(core._dischargeRate * MaxCore) + 1 : 0;

    /// <summary>Plays a mission or a survival run from its first moment until the fight is over, or for so many seconds of it.</summary>
    public Flight Fly(Battle battle, float limit)
    {
        (Battle, _isSteering) = (battle, false);
        battle.SkipToTurrets();
        FitTurrets();
        Begin();

        var (controller, flight) = ((WaveStageController)battle.Stage.Controller, new Flight());
        // The console takes no more input once the fight is over.
        while (battle.Stage.HUD.EnableInput && flight.Seconds < limit)
        {
            var before = Clock.Now;
            if (float.IsFinite(battle.Hull.HitPoint))
                flight.Hull = battle.Hull.HitPoint / battle.Hull.MaxHitPoint;
            Act();
            flight.Note(
                Clock.Now - before,
                battle.Stage.DeployedEnemies.Count(IsInView),
                battle.Stage.DeployedPowerstones.Any(IsInView),
                controller.Boss is { } boss ? IsInView(boss) : null);
        }
        LetGo();
        if (battle.Hull.IsDead)
            flight.Hull = 0;
        flight.IsWon = !battle.Stage.HUD.EnableInput && !battle.Hull.IsDead && controller.Boss?.GetHealth.IsDead != false;
        return flight;
    }

    /// <summary>Forgets the last battle.</summary>
    protected virtual void Begin()
    {
    }

    /// <summary>Lets a moment pass, in which the pilot does whatever pilots of its kind do.</summary>
    protected abstract void Act();

    protected Vector2 OffsetOf(Component thing) => thing.Transform.Position.AsVector2() - Battle.ShipPosition;

    protected bool IsInView(Component thing) => Vector2.Abs(OffsetOf(thing)) is var offset && offset.X < Camera.ViewSize.X / 2 && offset.Y < Camera.ViewSize.Y / 2;

    /// <summary>What a turret does in a second, as its card tells it; reach counts too.</summary>
    protected float WorthOf(TurretData turret)
    {
        var tip = (Battle.Stage.Controller as MissionStageController)?.Data.TipIcon;
        var damage = turret.Attributes[turret.DamageProperty.GetStatDamageType()] * turret.AttackSpeed / 60;
        return damage * MathF.Sqrt(turret.Attributes[StatAttributeType.SightRange]) * (turret.DamageProperty == tip ? TipWeight : 1);
    }

    /// <summary>The next turret worth buying and its base: empty bases first, then the weakest for a much better one.</summary>
    protected (TurretData Turret, int Base)? NextTurret()
    {
        var installed = Installed.ToList();
        var empty = installed.Count(turret => turret is null);
        if (empty > 0)
        {
            // What is there has to do for a few bases.
            var budget = Math.Max(Funds / Math.Min(empty, 3), Offered.Min(turret => turret.InstallCost));
            return (Offered.Where(turret => turret.InstallCost <= budget).MaxBy(WorthOf)!, installed.IndexOf(null));
        }

        var (weakest, best) = (installed.MinBy(turret => WorthOf(turret!))!, Offered.MaxBy(WorthOf)!);
        return WorthOf(best) > 1.4f * WorthOf(weakest) ? (best, installed.IndexOf(weakest)) : null;
    }

    /// <summary>Buys what it can in the open turret window, and closes it.</summary>
    protected void FitTurrets()
    {
        var window = Battle.TurretWindow;
        var bases = window.SceneObject.FindAll<TurretBaseButton>();
        for (var bought = 0; bought < bases.Count && NextTurret() is var (turret, index) && turret.InstallCost <= Funds; bought++)
        {
            Battle.Click(window.TurretButtons.First(card => card.Data == turret));
            Battle.Click(bases[index]);
        }
        Battle.Resume();
    }

    protected void Steer(Vector2 direction)
    {
        Battle.Do(new(_isSteering ? InputKind.PointerMove : InputKind.PointerDown, Camera.ViewSize / 2 + Maths.Normalize(direction) * 250));
        _isSteering = true;
    }

    /// <summary>There is only one mouse: whoever presses a button doesn't steer.</summary>
    protected void Press(Component button)
    {
        LetGo();
        Battle.Click(button.SceneObject.FindBelow<Control>()!);
    }

    private void LetGo()
    {
        if (_isSteering)
            Battle.LetGo();
        _isSteering = false;
    }
}

/// <summary>Installs the first turrets, then does nothing.</summary>
public sealed class IdlePilot : Pilot
{
    protected override void Act() => Battle.Play(0.1f);
}
