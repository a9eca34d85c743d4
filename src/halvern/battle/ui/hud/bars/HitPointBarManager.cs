using System;
using System.Collections.Generic;
using System.Numerics;

namespace Halvern.Battle.UI;

using Engine;
using Halvern.Battle.ActorComponents;
using Tarn;

/// <summary>Shows a bar above an actor for a few seconds after something has happened to its hull, its shield or its cast.</summary>
[FrameOrder(CameraRig.Order + 1)]
public sealed class HitPointBarManager : ComponentSingleton<HitPointBarManager>
{
    private const int DefaultWidth = 60;

    // Bars made before the battle.
    private const int Stock = 48;

    internal Template _normalTemplate = null!;
    internal Template _bossTemplate = null!;

    /// <summary>How long a bar stays after the last event.</summary>
    internal float _time = 3;

    /// <summary>How far above the middle of the collider a bar floats, in halves of the collider's height.</summary>
    internal float _heightRate = 0.8f;

    internal BossInformationWindow _bossInformationWindow = null!;

    private readonly Dictionary<Actor, TargetInfo> _targets = new(256);
    private readonly Dictionary<Actor, Entry> _entries = new(Stock);
    private readonly TargetListeners _listeners;
    private PoolManager _pools = null!;
    private Camera _camera = null!;

    public HitPointBarManager() => _listeners = new()
    {
        HitPointChanged = msg => CreateHitPointBar(msg.Sender.Owner)?.NormalizedHitPoint = msg.CurrentNormalized,
        ShieldPointChanged = msg => CreateHitPointBar(msg.Sender.Owner)?.NormalizedShieldPoint = msg.CurrentNormalized,
        CastingStarted = msg => CreateHitPointBar(msg.SenderSkillsystem.Owner, msg.CastingTime + _time)?.StartSkillCasting(msg.CastingTime),
        CastEnded = msg => CreateHitPointBar(msg.SenderSkillsystem.Owner)?.StopSkillCasting(),
        Died = msg => UnregisterTarget(msg.Sender.Owner),
        Despawned = msg => UnregisterTarget(msg.Sender),
    };

    public enum TargetType
    {
        Normal,

        /// <summary>Also opens the boss panel.</summary>
        Boss,
    }

    /// <summary>What is followed besides the hit points.</summary>
    [Flags]
    public enum TargetTraits
    {
        Nothing = 0,
        Skill = 1,

        /// <summary>Counts only together with <see cref="Skill"/>.</summary>
        Shield = 2,
    }

    public enum TargetSize
    {
        Small,
        Middle,
        Large,
    }

    public override bool IsGlobal => false;

    public void RegisterTarget(Actor target) => RegisterTarget(target, TargetType.Normal, DefaultWidth, TargetTraits.Nothing);

    public void RegisterTarget(Actor target, TargetType type, int width, TargetTraits traits) => RegisterTarget(target, "", type, width, traits);

    /// <summary>Follows an actor until it dies or is despawned. Its bar comes with the first event.</summary>
    public void RegisterTarget(Actor target, string name, TargetType type, int width, TargetTraits traits)
    {
        ArgumentNullException.ThrowIfNull(target);
        if (_targets.ContainsKey(target))
            throw new ArgumentException("등록된 액터를 다시 등록할 수 없습니다.", nameof(target));

        _listeners.AddTo(target, traits);
        _targets.Add(target, new(type == TargetType.Normal ? _normalTemplate : _bossTemplate, width, traits));
        if (type != TargetType.Boss)
            return;
        _bossInformationWindow.SceneObject.Active = true;
        _bossInformationWindow.Show(target, name, traits);
    }

    /// <summary>Whoever isn't registered is ignored.</summary>
    public void UnregisterTarget(Actor? target)
    {
        if (target is null || !_targets.Remove(target))
            return;
        _listeners.RemoveFrom(target);
        RemoveBar(target);
        if (_bossInformationWindow.Target == target)
            _bossInformationWindow.SceneObject.Active = false;
    }

    public HitPointBar? CreateHitPointBar(Actor target) => CreateHitPointBar(target, _time);

    /// <summary>Shows an actor's bar for at least so many seconds, above all others. The dead get no new one.</summary>
    public HitPointBar? CreateHitPointBar(Actor target, float duration)
    {
        if (!_entries.TryGetValue(target, out var entry))
        {
            if (target.Require<Health>().IsDead)
                return null;
            entry = NewEntry(target);
        }
        _entries[target] = entry with { EndTime = MathF.Max(Clock.SinceSceneLoad + duration, entry.EndTime) };
        entry.Widget.SceneObject.MoveToBack();
        return entry.Widget;
    }

    protected override void OnFirstFrame()
    {
        (_pools, _camera) = (PoolManager.Instance, Camera.Main!);
        _pools.CreatePool(_normalTemplate).Allocate(Stock);
        _pools.CreatePool(_bossTemplate);
        _bossInformationWindow.SceneObject.Active = false;
    }

    protected override void OnLateFrame(float seconds)
    {
        var area = SceneObject.Rectangle;
        foreach (var (target, entry) in _entries)
        {
            if (entry.EndTime <= Clock.SinceSceneLoad)
                RemoveBar(target);
            else
                entry.Widget.SceneObject.Rectangle.AnchoredPosition = area.PointOver(entry.Position, _camera);
        }
    }

    private Entry NewEntry(Actor target)
    {
        var (template, width, traits) = _targets[target];
        var (health, collider) = (target.Require<Health>(), target.Require<Collider>());
        var hasShield = TargetListeners.HasShield(traits);
        var bar = _pools.Spawn<HitPointBar>(template, SceneObject, keepWorldPlacement: false);
        bar.Init(width, hasShield);
        bar.SetSide(isFriend: target.PhysicsData._ownerType == Actor.OwnerType.Player);
        bar.NormalizedHitPoint = health.HitPoint / health.MaxHitPoint;
        if (hasShield)
            bar.NormalizedShieldPoint = target.Require<SkillSystem>().NormalizedShieldPoint;
        return new(EndTime: 0, collider, new(0, collider.Bounds.Extents.Y * _heightRate), bar);
    }

    private void RemoveBar(Actor target)
    {
        if (_entries.Remove(target, out var entry))
            _pools.Despawn(entry.Widget);
    }

    private readonly record struct TargetInfo(Template Template, int Width, TargetTraits Traits);

    /// <summary>A bar on the screen, with its place from the middle of the collider.</summary>
    private readonly record struct Entry(float EndTime, Collider Collider, Vector2 LocalPosition, HitPointBar Widget)
    {
        public Vector2 Position => Collider.Bounds.Center.AsVector2() + LocalPosition;
    }
}
