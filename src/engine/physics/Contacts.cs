using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Knows who touches whom, and tells both when that begins and ends.</summary>
internal sealed class Contacts
{
    private readonly Dictionary<(int, int), Contact> _touching = [];
    private readonly List<Contact> _entered = [];
    private readonly List<Contact> _left = [];
    private Entry[] _sorted = [];
    private int _count;
    private int _step;

    public void Clear()
    {
        _touching.Clear();
        _count = 0;
    }

    /// <summary>Compares what overlaps now with what did in the last step. Ends are told before beginnings.</summary>
    public void Update(List<Collider> colliders)
    {
        _step++;
        _entered.Clear();
        _left.Clear();
        Sort(colliders);
        FindPairs();

        foreach (var (key, contact) in _touching)
        {
            if (contact.Step == _step)
                continue;
            _left.Add(contact);
            _touching.Remove(key);
        }
        _left.Sort(InOrder);
        _entered.Sort(InOrder);

        foreach (var contact in _left)
            contact.TellEnd();
        foreach (var contact in _entered)
        {
            if (!contact.TellBeginning())
                _touching.Remove((contact.FirstStay, contact.SecondStay));
        }
    }

    /// <summary>Takes the colliders in the order of their left edges, which hardly changes from step to step.</summary>
    private void Sort(List<Collider> colliders)
    {
        if (_sorted.Length < colliders.Count)
            Array.Resize(ref _sorted, Math.Max(64, colliders.Count * 2));

        _count = colliders.Count;
        for (var i = 0; i < _count; i++)
            _sorted[i] = new(colliders[i]);
        _sorted.AsSpan(0, _count).Sort(static (a, b) => a.Box.Min.X.CompareTo(b.Box.Min.X));
    }

    private void FindPairs()
    {
        var entries = _sorted.AsSpan(0, _count);
        for (var i = 0; i < entries.Length; i++)
        {
            ref readonly var a = ref entries[i];
            for (var j = i + 1; j < entries.Length && entries[j].Box.Min.X <= a.Box.Max.X; j++)
            {
                ref readonly var b = ref entries[j];
                if (a.Box.Min.Y <= b.Box.Max.Y && b.Box.Min.Y <= a.Box.Max.Y && Layers.MayTouch(a.Layer, b.Layer))
                    Examine(a, b);
            }
        }
    }

    private void Examine(in Entry a, in Entry b)
    {
        if (a.Body is null && b.Body is null || a.Body == b.Body)
            return;

        var when = FirstTouch(a, b);
        if (when > 1)
            return;

        var (first, second) = a.Collider.Stay < b.Collider.Stay ? (a.Collider, b.Collider) : (b.Collider, a.Collider);
        ref var contact = ref CollectionsMarshal.GetValueRefOrAddDefault(_touching, (first.Stay, second.Stay), out var isKnown);
        contact = new(first, second, first.Stay, second.Stay, when, _step);
        if (!isKnown)
            _entered.Add(contact);
    }

    private static float FirstTouch(in Entry a, in Entry b)
    {
        if (a.IsSwept)
            return Shapes.FirstTouch(a.Collider, a.Body!.LastMove, b.Collider);
        if (b.IsSwept)
            return Shapes.FirstTouch(b.Collider, b.Body!.LastMove, a.Collider);
        return Shapes.Overlap(a.Collider, b.Collider) ? 1 : float.PositiveInfinity;
    }

    private static readonly Comparison<Contact> InOrder = static (a, b) =>
    {
        var order = a.When.CompareTo(b.When);
        if (order == 0)
            order = a.FirstStay.CompareTo(b.FirstStay);
        return order != 0 ? order : a.SecondStay.CompareTo(b.SecondStay);
    };

    private readonly struct Entry
    {
        public readonly Collider Collider;
        public readonly Body? Body;
        public readonly Box2 Box;
        public readonly int Layer;
        public readonly bool IsSwept;

        public Entry(Collider collider)
        {
            Collider = collider;
            Body = collider.Body;
            Box = collider.Box;
            Layer = collider.SceneObject.Layer;
            IsSwept = Body is { IsSwept: true } && Body.LastMove != default;
            if (IsSwept)
                Box = Box.GrownBy(-Body!.LastMove);
        }
    }

    private readonly record struct Contact(Collider First, Collider Second, int FirstStay, int SecondStay, float When, int Step)
    {
        /// <summary>Answers whether someone will have to hear of the end too.</summary>
        public bool TellBeginning()
        {
            if (First.Stay != FirstStay || Second.Stay != SecondStay)
                return false;
            Tell(First, FirstStay, Second, Component.Enter);
            if (First.Stay != FirstStay)
                return false;
            if (Second.Stay == SecondStay)
                Tell(Second, SecondStay, First, Component.Enter);
            return true;
        }

        public void TellEnd()
        {
            Tell(First, FirstStay, Second, Component.Leave);
            Tell(Second, SecondStay, First, Component.Leave);
        }

        // A collider that has been off since the contact began is another one now and isn't told of the old one's affairs.
        private static void Tell(Collider collider, int stay, Collider other, Action<Component, Collider> call)
        {
            var components = collider.SceneObject.Components;
            for (var i = 0; i < components.Count && collider.Stay == stay; i++)
            {
                var component = components[i];
                if (component._kind.HasContacts && component._isOn)
                    Guard.Run(component, other, call);
            }
        }
    }
}
