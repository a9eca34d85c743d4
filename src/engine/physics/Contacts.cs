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
    private float[] _edges = [];
    private int[] _order = [];
    private Box2[] _boxes = [];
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
        FindPairs(colliders);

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

    /// <summary>Takes the colliders in the order of their left edges, so that only neighbours need a look.</summary>
    private void Sort(List<Collider> colliders)
    {
        _count = colliders.Count;
        if (_order.Length < _count)
        {
            _edges = new float[_count * 2];
            _order = new int[_count * 2];
            _boxes = new Box2[_count * 2];
        }

        for (var i = 0; i < _count; i++)
        {
            _order[i] = i;
            _edges[i] = colliders[i].StepBox.Min.X;
        }
        _edges.AsSpan(0, _count).Sort(_order.AsSpan(0, _count));
        for (var i = 0; i < _count; i++)
            _boxes[i] = colliders[_order[i]].StepBox;
    }

    private void FindPairs(List<Collider> colliders)
    {
        var boxes = _boxes.AsSpan(0, _count);
        for (var i = 0; i < boxes.Length; i++)
        {
            var box = boxes[i];
            for (var j = i + 1; j < boxes.Length && boxes[j].Min.X <= box.Max.X; j++)
            {
                if (box.Min.Y <= boxes[j].Max.Y && boxes[j].Min.Y <= box.Max.Y)
                    Examine(colliders[_order[i]], colliders[_order[j]]);
            }
        }
    }

    private void Examine(Collider a, Collider b)
    {
        if (a.Body == b.Body || !Layers.MayTouch(a.SceneObject.Layer, b.SceneObject.Layer))
            return;

        var when = FirstTouch(a, b);
        if (when > 1)
            return;

        var (first, second) = a.Stay < b.Stay ? (a, b) : (b, a);
        ref var contact = ref CollectionsMarshal.GetValueRefOrAddDefault(_touching, (first.Stay, second.Stay), out var isKnown);
        contact = new(first, second, first.Stay, second.Stay, when, _step);
        if (!isKnown)
            _entered.Add(contact);
    }

    private static float FirstTouch(Collider a, Collider b)
    {
        var (sweepA, sweepB) = (a.Sweep, b.Sweep);
        // As seen from the other one, which may come towards it.
        var when = sweepA != default ? Shapes.FirstTouch(a, sweepA - sweepB, b)
            : sweepB != default ? Shapes.FirstTouch(b, sweepB, a)
            : float.PositiveInfinity;
        return when <= 1 ? when : Shapes.Overlap(a, b) ? 1 : float.PositiveInfinity;
    }

    private static readonly Comparison<Contact> InOrder = static (a, b) =>
    {
        var order = a.When.CompareTo(b.When);
        if (order == 0)
            order = a.FirstStay.CompareTo(b.FirstStay);
        return order != 0 ? order : a.SecondStay.CompareTo(b.SecondStay);
    };

    private readonly record struct Contact(Collider First, Collider Second, int FirstStay, int SecondStay, float When, int Step)
    {
        /// <summary>Answers whether someone will have to hear of the end too.</summary>
        public bool TellBeginning()
        {
            if (First.Stay != FirstStay || Second.Stay != SecondStay)
                return false;
            Tell(First, FirstStay, Second, Component.Hooks.Enter);
            Tell(Second, SecondStay, First, Component.Hooks.Enter);
            return true;
        }

        public void TellEnd()
        {
            Tell(First, FirstStay, Second, Component.Hooks.Leave);
            Tell(Second, SecondStay, First, Component.Hooks.Leave);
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
