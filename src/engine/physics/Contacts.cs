/*
 * Turns the colliders of a physics step into Enter and Leave calls. Update puts them into one
 * lineup per layer, sweeps the lineups from left to right for overlapping boxes, and lets Examine
 * test those pairs exactly. Each pair found is stamped with the step number in a table kept
 * between steps, so a new key is a beginning and an old stamp an end. Hooks run only once the
 * search is done.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Knows who touches whom, and tells both when that begins and ends.</summary>
internal sealed class Contacts
{
    /// <summary>
    /// Keyed by the two stays, the smaller one first.
    /// </summary>
    private readonly Dictionary<(int, int), Contact> _touching = [];
    private readonly List<Contact> _entered = [];
    private readonly List<Contact> _left = [];
    private readonly Lineup[] _layers = [.. Enumerable.Range(0, Layers.Count).Select(static _ => new Lineup())];
    private int _step;

    public void Clear()
    {
        _touching.Clear();
        foreach (var layer in _layers)
            layer.Clear();
    }

    /// <summary>Compares what overlaps now with what did in the last step. Ends are told before beginnings.</summary>
    public void Update(ReadOnlySpan<Collider> colliders)
    {
        _step++;
        _entered.Clear();
        _left.Clear();
        FindPairs(colliders);

        foreach (var (key, contact) in _touching)
        {
            if (contact.Step == _step)
                continue;
            _left.Add(contact);
            // .NET lets a loop over a dictionary remove entries; adding one would make it throw.
            _touching.Remove(key);
        }
        _left.Sort(InOrder);
        _entered.Sort(InOrder);

        foreach (var contact in _left)
            contact.TellEnd();
        foreach (var contact in _entered)
        {
            // An earlier hook may have switched one of the two off. Neither heard of a beginning
            // then, so no end may follow.
            if (!contact.TellBeginning())
                _touching.Remove((contact.FirstStay, contact.SecondStay));
        }
    }

    /// <summary>Layers come first: most neighbours are shots among shots, or enemies among enemies, and never touch.</summary>
    private void FindPairs(ReadOnlySpan<Collider> colliders)
    {
        foreach (var layer in _layers)
            layer.Clear();
        foreach (var collider in colliders)
            _layers[collider.SceneObject.Layer].Add(collider);

        for (var a = 0; a < Layers.Count; a++)
        {
            for (var b = a; b < Layers.Count && !_layers[a].IsEmpty; b++)
            {
                if (_layers[b].IsEmpty || !Layers.MayTouch(a, b))
                    continue;
                if (a == b)
                    SweepWithin(_layers[a]);
                else
                    SweepBetween(_layers[a], _layers[b]);
            }
        }
    }

    private void SweepWithin(Lineup layer)
    {
        for (var i = 0; i < layer.Boxes.Length; i++)
            LookAhead(layer, i, layer, i + 1);
    }

    /// <summary>Of two boxes, the one that begins further left finds the other.</summary>
    private void SweepBetween(Lineup a, Lineup b)
    {
        var boxesA = a.Boxes;
        var boxesB = b.Boxes;
        // On equal left edges a goes first and moves on, so a pair is found once. When one side
        // runs out, its boxes have already looked at what is left of the other.
        for (var (i, j) = (0, 0); i < boxesA.Length && j < boxesB.Length;)
        {
            if (boxesA[i].Min.X <= boxesB[j].Min.X)
                LookAhead(a, i++, b, j);
            else
                LookAhead(b, j++, a, i);
        }
    }

    private void LookAhead(Lineup own, int place, Lineup others, int first)
    {
        var box = own.Boxes[place];
        var boxes = others.Boxes;
        // Boxes from first on begin no further left than this one, so the first that begins beyond
        // its right edge ends the search. A box from x 0 to 2 looks at those beginning at 1 and 2
        // and stops at 3.
        for (var i = first; i < boxes.Length && boxes[i].Min.X <= box.Max.X; i++)
        {
            // Either half alone is a toss-up, and a branch on it costs more than the other half.
            if (box.Min.Y <= boxes[i].Max.Y & boxes[i].Min.Y <= box.Max.Y)
                Examine(own[place], others[i]);
        }
    }

    private void Examine(Collider a, Collider b)
    {
        // Leaves out two parts of one body, and also two colliders without a body, as null equals
        // null.
        if (a.Body == b.Body)
            return;

        // The sweep may meet the two either way round. Without a fixed order, a swap of their left
        // edges would look like an end and a new beginning.
        var (first, second) = a.Stay < b.Stay ? (a, b) : (b, a);
        var when = FirstTouch(first, second);
        if (when > 1)
            return;

        // This adds an entry for an unknown key, so it must come after the checks that turn a pair
        // down.
        ref var contact = ref CollectionsMarshal.GetValueRefOrAddDefault(_touching, (first.Stay, second.Stay), out var isKnown);
        contact = new(first, second, first.Stay, second.Stay, when, _step);
        if (!isKnown)
            _entered.Add(contact);
    }

    /// <summary>
    /// Answers the share of the step at which they touch, or infinity. An overlap seen only where
    /// the step ends counts as 1, so a swept touch at 0.25 is told before it.
    /// </summary>
    private static float FirstTouch(Collider a, Collider b)
    {
        var (sweepA, sweepB) = (a.Sweep, b.Sweep);
        // As seen from the other one, which may come towards it.
        var when = sweepA != default ? Shapes.FirstTouch(a, sweepA - sweepB, b)
            : sweepB != default ? Shapes.FirstTouch(b, sweepB, a)
            : float.PositiveInfinity;
        return when <= 1 ? when : Shapes.Overlap(a, b) ? 1 : float.PositiveInfinity;
    }

    /// <summary>
    /// No two contacts in a list share both stays, so no ties remain for the unstable List.Sort to
    /// shuffle.
    /// </summary>
    private static readonly Comparison<Contact> InOrder = static (a, b) =>
    {
        var order = a.When.CompareTo(b.When);
        if (order == 0)
            order = a.FirstStay.CompareTo(b.FirstStay);
        return order != 0 ? order : a.SecondStay.CompareTo(b.SecondStay);
    };

    /// <summary>The colliders of one layer in the order of their left edges, so that only neighbours need a look.</summary>
    private sealed class Lineup
    {
        private readonly List<Collider> _colliders = [];
        private float[] _edges = [];
        private int[] _order = [];
        private Box2[] _unsorted = [];
        private Box2[] _boxes = [];
        private bool _isSorted;

        public bool IsEmpty => _colliders.Count == 0;

        public ReadOnlySpan<Box2> Boxes
        {
            get
            {
                if (!_isSorted)
                    Sort();
                return _boxes.AsSpan(0, _colliders.Count);
            }
        }

        public Collider this[int place] => _colliders[_order[place]];

        /// <summary>
        /// Adding must come between Clear and the first read of Boxes, which sorts; a later
        /// collider would have no place in the order. The indexer needs that read too.
        /// </summary>
        public void Add(Collider collider) => _colliders.Add(collider);

        public void Clear()
        {
            _colliders.Clear();
            _isSorted = false;
        }

        private void Sort()
        {
            var count = _colliders.Count;
            if (_order.Length < count)
                (_edges, _order, _unsorted, _boxes) = (new float[count * 2], new int[count * 2], new Box2[count * 2], new Box2[count * 2]);

            for (var i = 0; i < count; i++)
            {
                _unsorted[i] = _colliders[i].StepBox;
                (_edges[i], _order[i]) = (_unsorted[i].Min.X, i);
            }
            // The indices move along with their edges: left edges 5, 1, 3 give the order 1, 2, 0.
            _edges.AsSpan(0, count).Sort(_order.AsSpan(0, count));
            for (var i = 0; i < count; i++)
                _boxes[i] = _unsorted[_order[i]];
            _isSorted = true;
        }
    }

    private readonly record struct Contact(Collider First, Collider Second, int FirstStay, int SecondStay, float When, int Step)
    {
        /// <summary>Answers whether someone will have to hear of the end too.</summary>
        public bool TellBeginning()
        {
            if (First.Stay != FirstStay || Second.Stay != SecondStay)
                return false;
            Tell(First, FirstStay, Second, Component.Hooks.Enter);
            Tell(Second, SecondStay, First, Component.Hooks.Enter);
            // True even if the first one's hook has just switched the second off: the first heard
            // of the beginning and must hear of the end.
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
            // Count and stay are read anew each time, as a hook may change the components or
            // switch this collider off.
            for (var i = 0; i < components.Count && collider.Stay == stay; i++)
            {
                var component = components[i];
                if (component._kind.HasContacts && component._isOn)
                    Guard.Run(component, other, call);
            }
        }
    }
}
