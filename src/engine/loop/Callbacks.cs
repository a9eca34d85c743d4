using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Who gets called in which phase. Components stay listed from their creation to their end, in that order,
/// and are passed over while they are off: switching pooled objects on and off costs nothing here.
/// </summary>
internal static class Callbacks
{
    private static readonly CallbackList Steps = new(Component.Hooks.Step);
    private static readonly CallbackList Frames = new(Component.Hooks.Frame);
    private static readonly CallbackList Animators = new(static (animator, seconds) => ((Animator)animator).Advance(seconds));
    private static readonly CallbackList LateFrames = new(Component.Hooks.LateFrame);
    private static readonly List<Component> Starting = [];

    /// <summary>The number of the running phase: a component that was switched on in it joins the next one.</summary>
    public static uint Phase { get; private set; }

    public static void Reset()
    {
        Steps.Clear();
        Frames.Clear();
        Animators.Clear();
        LateFrames.Clear();
        Starting.Clear();
        Phase = 0;
    }

    public static void Register(Component component)
    {
        var kind = component._kind;
        if (kind.HasStep)
            Steps.Add(component, kind.StepOrder);
        if (kind.HasFrame)
            Frames.Add(component, kind.FrameOrder);
        if (component is Animator)
            Animators.Add(component, kind.FrameOrder);
        if (kind.HasLateFrame)
            LateFrames.Add(component, kind.FrameOrder);
        component._isStarted = !kind.HasFirstFrame;
    }

    public static void AwaitStart(Component component)
    {
        if (!component._isStarted)
            Starting.Add(component);
    }

    public static void NextPhase() => Phase++;

    public static void RunFirstFrames()
    {
        // Whoever is switched on by these hooks starts in the next frame.
        var count = Starting.Count;
        for (var i = 0; i < count; i++)
        {
            var component = Starting[i];
            if (component._isStarted || !component._isOn)
                continue;
            component._isStarted = true;
            Guard.Run(component, Component.Hooks.FirstFrame);
        }
        Starting.RemoveRange(0, count);
    }

    public static void RunSteps(float seconds) => Steps.Run(seconds);

    public static void RunFrames(float seconds) => Frames.Run(seconds);

    public static void RunAnimators(float seconds) => Animators.Run(seconds);

    public static void RunLateFrames(float seconds) => LateFrames.Run(seconds);
}

/// <summary>The components of one phase, by order number and then by creation.</summary>
internal sealed class CallbackList(Action<Component, float> call)
{
    private readonly SortedList<int, List<Component>> _groups = [];

    public void Add(Component component, int order)
    {
        if (!_groups.TryGetValue(order, out var group))
            _groups.Add(order, group = []);
        group.Add(component);
    }

    public void Clear() => _groups.Clear();

    public void Run(float seconds)
    {
        for (var i = 0; i < _groups.Count; i++)
        {
            var order = _groups.Keys[i];
            Run(_groups.Values[i], seconds);
            // Somebody may have brought a lower number meanwhile, which moves this group up.
            i = _groups.IndexOfKey(order);
        }
    }

    private void Run(List<Component> group, float seconds)
    {
        var phase = Callbacks.Phase;
        var gone = 0;
        for (var i = 0; i < group.Count; i++)
        {
            var component = group[i];
            if (component._isOn && component._isStarted && component._onSince != phase)
                Guard.Run(component, seconds, call);
            else if (!component._isOn && component.SceneObject._isDestroyed)
                gone++;
        }

        // However few they are: each of them may hold on to a whole scene.
        if (gone > group.Count / 8)
            group.RemoveAll(static c => c.SceneObject._isDestroyed);
    }
}
