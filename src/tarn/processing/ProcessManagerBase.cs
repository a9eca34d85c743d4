using System;
using System.Collections.Generic;
using Engine;

namespace Tarn.Processing;

/// <summary>
/// Runs processes once per frame, those of a lower order first. Processes may add and remove others, and
/// themselves, while they are stepped.
/// </summary>
public abstract class ProcessManagerBase<T>
    where T : class, IProcess
{
    private readonly Dictionary<T, LinkedListNode<T?>> _processes = [];
    private readonly LinkedList<(int Order, LinkedList<T?> Processes)> _processGroups = [];
    private readonly Stack<LinkedListNode<T?>> _freeNodes = [];

    // Stays linked until the walk has moved on, though its process may have left it.
    private LinkedListNode<T?>? _currentNode;
    private T? _currentProcess;

    /// <summary>
    /// Starts a process. Added during an update it is stepped in the same one if its turn is still to come; in the
    /// order being stepped that is right after the current process.
    /// </summary>
    public void AddProcess(T process, int order)
    {
        ArgumentNullException.ThrowIfNull(process);
        if (process.IsRunning)
            throw new InvalidOperationException("실행 중인 프로세스를 추가할 수 없습니다.");

        // It may have stopped and not been removed yet.
        _processes.Remove(process, out var oldNode);
        Link(process, FindGroup(order));
        if (oldNode is not null)
            Vacate(oldNode);

        process.Start();
        OnProcessAdded(process);
        if (process.IsFinished)
            process.Stop();
        if (!process.IsRunning)
            Remove(process);
    }

    /// <summary>Stops a process; one that removes itself leaves as soon as its step returns.</summary>
    public void RemoveProcess(T? process)
    {
        if (process is null || !_processes.TryGetValue(process, out var node))
            return;

        process.Stop();
        // Its last hook may have added it again.
        if (node != _currentNode && !process.IsRunning)
            Remove(process);
    }

    public void Update(float deltaTime)
    {
        try
        {
            for (var group = _processGroups.First; group is not null; group = group.Next)
                Update(group.Value.Processes, deltaTime);
        }
        finally
        {
            (_currentNode, _currentProcess) = (null, null);
        }
    }

    protected virtual void OnProcessAdded(T process)
    {
    }

    /// <summary>Called once the manager has let go of a process, so that it may be added again at once.</summary>
    protected virtual void OnProcessRemoved(T process)
    {
    }

    private void Update(LinkedList<T?> processes, float deltaTime)
    {
        _currentNode = processes.First;
        while (_currentNode is { } node)
        {
            _currentProcess = node.Value;
            if (node.Value is { IsRunning: true } running)
                Step(running, deltaTime);
            if (node.Value is { IsRunning: false } ended)
                Remove(ended);

            _currentNode = node.Next;
            if (node.Value is null)
                Free(node);
        }
    }

    private static void Step(T process, float deltaTime)
    {
        try
        {
            process.Update(deltaTime);
        }
        catch (Exception error)
        {
            Log.Exception(error, process);
            process.Stop();
        }

        if (process.IsFinished)
            process.Stop();
    }

    private LinkedList<T?> FindGroup(int order)
    {
        var next = _processGroups.First;
        while (next is not null && next.Value.Order < order)
            next = next.Next;
        if (next is not null && next.Value.Order == order)
            return next.Value.Processes;

        var processes = new LinkedList<T?>();
        if (next is null)
            _processGroups.AddLast((order, processes));
        else
            _processGroups.AddBefore(next, (order, processes));
        return processes;
    }

    private void Link(T process, LinkedList<T?> group)
    {
        if (!_freeNodes.TryPop(out var node))
            node = new(null);
        node.Value = process;
        _processes.Add(process, node);

        if (_currentNode?.List != group)
            group.AddLast(node);
        else if (process == _currentProcess)
            group.AddBefore(_currentNode, node); // It has had its step of this update.
        else
            group.AddAfter(_currentNode, node);
    }

    private void Remove(T process)
    {
        if (!_processes.Remove(process, out var node))
            return;

        Vacate(node);
        OnProcessRemoved(process);
    }

    private void Vacate(LinkedListNode<T?> node)
    {
        node.Value = null;
        if (node != _currentNode)
            Free(node);
    }

    private void Free(LinkedListNode<T?> node)
    {
        node.List!.Remove(node);
        _freeNodes.Push(node);
    }
}
