using System;
using System.Collections.Generic;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Halvern.Battle.UI;

using Engine;
using Tarn;

/// <summary>Numbers that float with an actor and fade: one for each attacker, growing with every hit.</summary>
[FrameOrder(CameraRig.Order + 1)]
public sealed class DamageTextManager : ComponentSingleton<DamageTextManager>
{
    // Actors that can be registered without anything being made.
    private const int Stock = 256;

    internal Template _textTemplate = null!;

    /// <summary>Over the seconds since the last hit, as is the alpha.</summary>
    internal Curve _scaleCurve = Curve.Linear(0, 1, 1, 1);

    internal Curve _alphaCurve = Curve.Linear(0, 1, 1, 0);

    // In every list the entries stand by their age, the oldest first.
    private readonly Dictionary<Transform, List<Entry>> _targets = new(Stock);
    private readonly Stack<List<Entry>> _freeEntriesList = new(Stock);
    private readonly List<Entry> _unregisteredEntries = [];
    private PoolManager _pools = null!;
    private Camera _camera = null!;

    public override bool IsGlobal => false;

    public void RegisterTarget(Actor target)
    {
        ArgumentNullException.ThrowIfNull(target);
        _targets.Add(target.Transform, _freeEntriesList.TryPop(out var entries) ? entries : []);
    }

    /// <summary>Its numbers stay where they are until they have faded.</summary>
    public void UnregisterTarget(Actor? target)
    {
        if (target is null || !_targets.Remove(target.Transform, out var entries))
            return;
        _unregisteredEntries.AddRange(entries);
        _unregisteredEntries.Sort(static (a, b) => a.CreationTime.CompareTo(b.CreationTime));
        entries.Clear();
        _freeEntriesList.Push(entries);
    }

    /// <summary>Adds damage to the attacker's number on a registered target. A critical hit looks like any other.</summary>
    public void Add(Actor target, ActorHandle instigatorHandle, Vector2 position, float damage, bool isCritical)
    {
        if (!_targets.TryGetValue(target.Transform, out var entries))
            return;

        var entry = TakeEntryOf(instigatorHandle, entries) ?? new(
            instigatorHandle, position - target.Transform.Position.AsVector2(),
            _pools.Spawn<Text>(_textTemplate, SceneObject, keepWorldPlacement: false));
        entry.CreationTime = Clock.Now;
        entry.Value += damage;
        entry.Widget.ShowNumber((int)MathF.Ceiling(entry.Value));
        entry.Widget.SceneObject.MoveToBack();
        Place(ref entry, target.Transform);
        entries.Add(entry);
    }

    protected override void OnFirstFrame()
    {
        (_pools, _camera) = (PoolManager.Instance, Camera.Main!);
        _pools.CreatePool(_textTemplate);
        while (_freeEntriesList.Count < Stock)
            _freeEntriesList.Push([]);
    }

    protected override void OnLateFrame(float seconds)
    {
        foreach (var (target, entries) in _targets)
            Update(entries, target);
        Update(_unregisteredEntries, target: null);
    }

    private static Entry? TakeEntryOf(ActorHandle instigator, List<Entry> entries)
    {
        for (var i = 0; i < entries.Count; i++)
        {
            var entry = entries[i];
            if (entry.Instigator != instigator)
                continue;
            entries.RemoveAt(i);
            return entry;
        }
        return null;
    }

    private void Update(List<Entry> entries, Transform? target)
    {
        var life = MathF.Max(_scaleCurve.Duration, _alphaCurve.Duration);
        while (entries.Count > 0 && Clock.Now > entries[0].CreationTime + life)
        {
            _pools.Despawn(entries[0].Widget);
            entries.RemoveAt(0);
        }
        foreach (ref var entry in CollectionsMarshal.AsSpan(entries))
            Place(ref entry, target);
    }

    private void Place(ref Entry entry, Transform? target)
    {
        if (target is not null)
            entry.Position = target.Position.AsVector2() + entry.LocalPosition;
        var age = Clock.Now - entry.CreationTime;
        entry.Widget.SceneObject.Rectangle.AnchoredPosition = SceneObject.Rectangle.PointOver(entry.Position, _camera);
        entry.Widget.Alpha = _alphaCurve.Evaluate(age);
        entry.Widget.Transform.SetLocalScaleXY(_scaleCurve.Evaluate(age));
    }

    private record struct Entry(ActorHandle Instigator, Vector2 LocalPosition, Text Widget)
    {
        /// <summary>The game time of the last hit.</summary>
        public float CreationTime { get; set; }

        /// <summary>Where it stood last, in the world.</summary>
        public Vector2 Position { get; set; }

        public float Value { get; set; }
    }
}
