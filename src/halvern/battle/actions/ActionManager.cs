using System;
using System.Collections.Generic;

namespace Halvern.Battle;

using Tarn.Processing;

/// <summary>Runs the actions of a battle in their stages, keeps those that have ended for the next use, and knows whose they are.</summary>
public sealed class ActionManager : ProcessManagerBase<IAction>
{
    private readonly Dictionary<Actor, HashSet<IAction>> _actors = [];
    private readonly Stack<HashSet<IAction>> _freeSets = [];
    private readonly Dictionary<Type, Stack<IAction>> _actionPool = [];
    private readonly HashSet<IAction> _autoReleasePool = [];

    /// <summary>An action that is started already; the caller sets its values at once.</summary>
    public T AddAction<T>(Actor? owner, int order) where T : class, IAction, new()
    {
        if (!_actionPool.TryGetValue(typeof(T), out var idle))
            _actionPool.Add(typeof(T), idle = []);
        var action = idle.TryPop(out var used) ? (T)used : new T();
        action.Owner = owner;
        _autoReleasePool.Add(action);
        AddProcess(action, order);
        return action;
    }

    public void RemoveAllActions(Actor? actor)
    {
        // Taken out first, so that the removals leave it alone while it is walked.
        if (actor is null || !_actors.Remove(actor, out var actions))
            return;

        foreach (var action in actions)
            RemoveProcess(action);
        actions.Clear();
        _freeSets.Push(actions);
    }

    protected override void OnProcessAdded(IAction process)
    {
        if (process.Owner is not { } owner)
            return;
        if (!owner.SceneObject.ActiveInScene)
            throw new ArgumentException("Owner는 활성화된 오브젝트여야 합니다.", nameof(process));

        if (!_actors.TryGetValue(owner, out var actions))
            _actors.Add(owner, actions = _freeSets.TryPop(out var free) ? free : []);
        actions.Add(process);
    }

    protected override void OnProcessRemoved(IAction process)
    {
        if (process.Owner is { } owner && _actors.TryGetValue(owner, out var actions))
            actions.Remove(process);
        if (!_autoReleasePool.Contains(process))
            return;

        process.Owner = null;
        _actionPool[process.GetType()].Push(process);
    }
}
