using System;
using System.Numerics;

namespace Halvern.Battle.Looks;

using Engine;
using Halvern.Battle.ActorComponents;

/// <summary>How strongly a hull shows a hit.</summary>
/// <param name="White">How far it flashes, 0 to 1.</param>
/// <param name="Distance">How far it is knocked back.</param>
/// <param name="Swell">The size of its white shape at the kill.</param>
public readonly record struct Jolt(float White, float Distance, float Swell);

/// <summary>Flashes and jolts its actor's hull when that loses hit points, and shows it all white at the kill.</summary>
public sealed class HitFlash : ActorComponent
{
    public static readonly Jolt Small = new(White: 0.8f, Distance: 5, Swell: 1.25f);
    public static readonly Jolt Middle = new(White: 0.5f, Distance: 2, Swell: 1.12f);
    public static readonly Jolt Boss = new(White: 0.14f, Distance: 0, Swell: 1.04f);
    public static readonly Jolt Battleship = new(White: 0.55f, Distance: 4, Swell: 1.12f);

    private const float FlashSeconds = 0.08f;

    /// <summary>Under steady fire the hull keeps its colours between the flashes.</summary>
    private const float LeastInterval = 0.12f;

    private const float JoltSeconds = 0.2f;

    /// <summary>Holds the models. It is moved: nobody else may do so, and no muzzle or collider may hang below it.</summary>
    internal Transform _hull = null!;
    internal Jolt _jolt = Small;

    /// <summary>Played where the dead actor leaves, for one that lingers; empty is none.</summary>
    internal string _lastBurstId = "";

    private ModelRenderer[] _models = [];
    private Health _health = null!;
    private Vector3 _rest;
    private Vector3 _away;
    private float? _struckAt;

    public override void OnDespawn()
    {
        Rest();
        if (_health.IsDead && _lastBurstId != "")
            EffectManager.Instance.Play(_lastBurstId, Transform.Position with { Z = Depths.BomberBlasts }, Quaternion.Identity);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _models = [.. _hull.SceneObject.FindAll<ModelRenderer>()];
        _rest = _hull.LocalPosition;
        _health = Require<Health>();
        _health.OnHitPointChanged.AddListener(OnHitPointChanged);
        _health.OnDied.AddListener(_ => Afterimages.Instance.Leave(_models, Transform.Position, _jolt.Swell));
    }

    protected override void OnLateFrame(float seconds)
    {
        if (Clock.Now - _struckAt is not { } age)
            return;

        var back = 1 - age / JoltSeconds;
        if (back > 0)
            Show(_jolt.White * MathF.Max(0, 1 - age / FlashSeconds), _away * (_jolt.Distance * back * (2 - back)));
        else
            Rest();
    }

    private void OnHitPointChanged(Health.HitPointChanged message)
    {
        if (message.CurrentHitPoint >= message.PrevHitPoint || Clock.Now - _struckAt < LeastInterval)
            return;
        _struckAt = Clock.Now;
        _away = _hull.Parent!.DirectionToLocal(Maths.Normalize((Transform.Position - _health.HitPosition) with { Z = 0 }));
    }

    private void Rest()
    {
        _struckAt = null;
        Show(white: 0, offset: default);
    }

    private void Show(float white, Vector3 offset)
    {
        _hull.LocalPosition = _rest + offset;
        foreach (var model in _models)
            model.Flash = white;
    }
}
