using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Knows its place in a <see cref="Roster{T}"/>.</summary>
internal interface IEnrolled
{
    int Place { get; set; }
}

/// <summary>Members in the order in which they came. One that leaves only leaves a gap; all gaps close at the next look.</summary>
internal sealed class Roster<T> where T : class, IEnrolled
{
    private readonly List<T?> _members = [];
    private int _firstGap = int.MaxValue;

    /// <summary>Good until somebody comes or leaves.</summary>
    public ReadOnlySpan<T> Members
    {
        get
        {
            if (_firstGap < _members.Count)
                CloseGaps();
            return CollectionsMarshal.AsSpan(_members)!;
        }
    }

    public void Add(T member)
    {
        // Gaps are no reason to grow.
        if (_members.Count == _members.Capacity && _firstGap < _members.Count)
            CloseGaps();
        member.Place = _members.Count;
        _members.Add(member);
    }

    public void Remove(T member)
    {
        _members[member.Place] = null;
        _firstGap = Math.Min(_firstGap, member.Place);
    }

    public void Clear()
    {
        _members.Clear();
        _firstGap = int.MaxValue;
    }

    private void CloseGaps()
    {
        var count = _firstGap;
        for (var i = count + 1; i < _members.Count; i++)
        {
            if (_members[i] is not { } member)
                continue;
            member.Place = count;
            _members[count++] = member;
        }
        _members.RemoveRange(count, _members.Count - count);
        _firstGap = int.MaxValue;
    }
}
