using System;
using System.Collections.Generic;
using System.Numerics;

namespace Engine;

/// <summary>What a line met.</summary>
public readonly record struct LineHit(Collider Collider, Vector2 Point, Vector2 Normal, float Distance)
{
    public Body? Body => Collider.Body;
}

/// <summary>
/// A world of overlaps: nothing collides, nothing falls. Bodies move and contacts are told in physics steps;
/// queries see everything that is active at that moment. Spawning, moving and removing is allowed anywhere.
/// </summary>
public static class Physics
{
    private static readonly Roster<Collider> Colliders = new();
    private static readonly Roster<Body> Bodies = new();
    private static readonly Contacts Touching = new();
    private static int _stays;

    /// <summary>Changes when objects get other parents, so that colliders look for their body again.</summary>
    internal static int ParentsVersion { get; private set; }

    /// <summary>The first thing that a line meets on some layers; none when its way is free.</summary>
    public static LineHit? CastLine(Vector2 from, Vector2 to, uint layers)
    {
        LineHit? first = null;
        foreach (var collider in Colliders.Members)
        {
            if (Meets(collider, from, to, layers, out var hit) && (first is null || hit.Distance < first.Value.Distance))
                first = hit;
        }
        return first;
    }

    /// <summary>Everything that a line meets, nearest first, as far as the buffer holds; answers how many.</summary>
    public static int CastLine(Vector2 from, Vector2 to, uint layers, Span<LineHit> hits)
    {
        var count = 0;
        foreach (var collider in Colliders.Members)
        {
            if (!Meets(collider, from, to, layers, out var hit))
                continue;

            var place = count;
            while (place > 0 && hits[place - 1].Distance > hit.Distance)
                place--;
            if (place == hits.Length)
                continue;
            count = Math.Min(count + 1, hits.Length);
            hits[place..(count - 1)].CopyTo(hits[(place + 1)..]);
            hits[place] = hit;
        }
        return count;
    }

    /// <summary>Adds all colliders that overlap a circle, in the order in which they came to life.</summary>
    public static void FindInCircle(Vector2 center, float radius, uint layers, List<Collider> found)
    {
        var box = new Box2(center - new Vector2(radius), center + new Vector2(radius));
        foreach (var collider in Colliders.Members)
        {
            if (IsOn(collider, layers) && collider.Box.Overlaps(box) && collider.Distance(center) <= radius)
                found.Add(collider);
        }
    }

    /// <summary>Adds all colliders that overlap a box turned by some degrees, in the order in which they came to life.</summary>
    public static void FindInBox(Vector2 center, Vector2 size, float heading, uint layers, List<Collider> found)
    {
        var up = Maths.Direction(heading) * size.Y / 2;
        var right = Maths.Direction(heading - 90) * size.X / 2;
        Span<Vector2> corners = [center - right - up, center + right - up, center + right + up, center - right + up];
        var box = Box2.Around(corners);
        foreach (var collider in Colliders.Members)
        {
            if (!IsOn(collider, layers) || !collider.Box.Overlaps(box))
                continue;
            if (collider is Circle circle
                ? Shapes.Distance(corners, circle.WorldCenter) <= circle.WorldRadius
                : Shapes.Overlap(corners, collider.Corners))
                found.Add(collider);
        }
    }

    internal static void NoteNewParents() => ParentsVersion++;

    internal static int Add(Collider collider)
    {
        Colliders.Add(collider);
        return ++_stays;
    }

    internal static void Remove(Collider collider) => Colliders.Remove(collider);

    internal static void Add(Body body) => Bodies.Add(body);

    internal static void Remove(Body body) => Bodies.Remove(body);

    internal static void Reset()
    {
        Colliders.Clear();
        Bodies.Clear();
        Touching.Clear();
        _stays = 0;
    }

    internal static void Step(float seconds)
    {
        foreach (var body in Bodies.Members)
            body.Move(seconds);
        Touching.Update(Colliders.Members);
    }

    // A tree that is being switched off is gone at once, though its colliders hear of it one by one.
    private static bool IsOn(Collider collider, uint layers) =>
        collider.SceneObject.ActiveInScene && (layers & 1u << collider.SceneObject.Layer) != 0;

    private static bool Meets(Collider collider, Vector2 from, Vector2 to, uint layers, out LineHit hit)
    {
        hit = default;
        if (!IsOn(collider, layers) || !collider.Box.Overlaps(new(Vector2.Min(from, to), Vector2.Max(from, to)))
            || !Shapes.Cast(collider, from, to, out var share, out var normal))
            return false;
        hit = new(collider, Vector2.Lerp(from, to, share), normal, Vector2.Distance(from, to) * share);
        return true;
    }
}
