using System;
using System.Collections.Generic;
using System.Numerics;

namespace Engine;

/// <summary>Runs all tweens, and makes the common ones.</summary>
public static class Tweens
{
    private static readonly List<Tween> Running = [];

    /// <summary>Leads any number of its owner; the owner's end ends the tween.</summary>
    public static Tween<float> Animate(this Component owner, Func<float> get, Action<float> set, float to, float seconds) =>
        new(owner, get, set, Maths.LerpUnclamped, to, seconds);

    /// <inheritdoc cref="Animate(Component, Func{float}, Action{float}, float, float)"/>
    public static Tween<Color> Animate(this Component owner, Func<Color> get, Action<Color> set, Color to, float seconds) =>
        new(owner, get, set, Mix, to, seconds);

    /// <summary>Moves to a place in the world.</summary>
    public static Tween<Vector3> MoveTo(this Transform transform, Vector3 position, float seconds) =>
        new(transform.SceneObject, () => transform.Position, value => transform.Position = value, Vector3.Lerp, position, seconds);

    public static Tween<Vector3> ScaleTo(this Transform transform, Vector3 scale, float seconds) =>
        new(transform.SceneObject, () => transform.LocalScale, value => transform.LocalScale = value, Vector3.Lerp, scale, seconds);

    /// <summary>Turns below its parent to Euler angles, each of them led by itself.</summary>
    public static Tween<Vector3> TurnTo(this Transform transform, Vector3 angles, float seconds) =>
        new(transform.SceneObject, () => transform.LocalAngles, value => transform.LocalAngles = value, Vector3.Lerp, angles, seconds);

    /// <summary>Turns below its parent the shortest way to a rotation.</summary>
    public static Tween<Quaternion> TurnTo(this Transform transform, Quaternion rotation, float seconds) =>
        new(transform.SceneObject, () => transform.LocalRotation, value => transform.LocalRotation = value, Quaternion.Slerp, rotation, seconds);

    /// <summary>Adds a turn about the world's axes to whatever else turns it.</summary>
    public static Tween<Vector3> TurnBy(this Transform transform, Vector3 angles, float seconds)
    {
        var turned = Vector3.Zero;
        return new Tween<Vector3>(transform.SceneObject, null, value =>
        {
            transform.Rotation = Quaternion.Normalize(Maths.FromEuler(value - turned) * transform.Rotation);
            turned = value;
        }, Vector3.Lerp, angles, seconds).From(Vector3.Zero);
    }

    /// <summary>Shakes the local place and lets it come to rest where it was.</summary>
    /// <param name="transform">What is shaken.</param>
    /// <param name="seconds">How long it lasts.</param>
    /// <param name="strength">How far it goes at first.</param>
    /// <param name="shakes">How often a second it changes direction.</param>
    /// <param name="randomness">How far, in degrees, a push may miss the way straight back.</param>
    public static Tween Shake(this Transform transform, float seconds, Vector3 strength, int shakes = 10, float randomness = 90)
    {
        var count = Math.Max(2, (int)(shakes * seconds));
        var pushes = new Vector3[count + 1];
        var heading = Chance.Between(0f, 360f);
        for (var i = 1; i < count; i++)
        {
            heading += 180 + Chance.Between(-randomness, randomness);
            var direction = Maths.Direction(heading);
            pushes[i] = new Vector3(direction, direction.X) * strength * (1 - i / (float)count);
        }

        var offset = Vector3.Zero;
        return new Tween<float>(transform.SceneObject, null, place =>
        {
            var index = Math.Min((int)place, count - 1);
            var next = Vector3.Lerp(pushes[index], pushes[index + 1], place - index);
            transform.LocalPosition += next - offset;
            offset = next;
        }, Maths.LerpUnclamped, count, seconds).From(0).Eased(Ease.Linear);
    }

    /// <summary>Ends all tweens of a target where they are, those in sequences too.</summary>
    public static void Kill(object target)
    {
        foreach (var tween in Running)
            tween.KillOn(target);
    }

    public static bool IsTweening(object target)
    {
        foreach (var tween in Running)
        {
            if (tween.IsOn(target))
                return true;
        }
        return false;
    }

    internal static void Add(Tween tween)
    {
        if (tween.IsListed)
            return;
        tween.IsListed = true;
        Running.Add(tween);
    }

    internal static void Reset() => Running.Clear();

    internal static void Run()
    {
        // Tweens made by the calls of others start with the next frame.
        var count = Running.Count;
        for (var i = 0; i < count; i++)
        {
            var tween = Running[i];
            if (!tween.IsPart)
                Guard.Run(tween, Step);
        }
        Running.RemoveAll(IsOver);
    }

    private static readonly Action<Tween> Step = static tween =>
        tween.Advance(tween.IgnoresTimeScale ? Clock.RealFrameSeconds : Clock.FrameSeconds);

    private static readonly Predicate<Tween> IsOver = static tween =>
    {
        if (!tween.IsPart && !tween.IsDone)
            return false;
        tween.IsListed = false;
        return true;
    };

    private static Color Mix(Color from, Color to, float share) =>
        Color.FromVector(from.ToVector() + (to.ToVector() - from.ToVector()) * share);
}
