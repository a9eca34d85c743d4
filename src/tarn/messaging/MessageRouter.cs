using System;
using System.Collections.Generic;

namespace Halvern;

/// <summary>
/// Calls the listeners of one kind of message in the order in which they were added. A listener is its
/// receiver and its method, so a method group given again is the same listener; a capturing lambda is not.
/// </summary>
public sealed class MessageRouter<T> : IMessageRouter<T>
    where T : IMessage
{
    private readonly LinkedList<Action<T>> _listeners = [];
    private readonly Dictionary<Action<T>, LinkedListNode<Action<T>>> _dict = [];
    private readonly Stack<LinkedListNode<Action<T>>> _freeNodes = [];

    // Shared by all passes, so that removing a listener can move a running pass off its node.
    private LinkedListNode<Action<T>>? _nextNode;

    public void AddListener(Action<T> listener)
    {
        ArgumentNullException.ThrowIfNull(listener);
        if (_dict.ContainsKey(listener))
            throw new InvalidOperationException("이미 등록된 리스너를 다시 추가할 수 없습니다.");

        if (!_freeNodes.TryPop(out var node))
            node = new(listener);
        node.Value = listener;
        _listeners.AddLast(node);
        _dict.Add(listener, node);
    }

    public void RemoveListener(Action<T>? listener)
    {
        if (listener is null || !_dict.Remove(listener, out var node))
            return;

        if (_nextNode == node)
            _nextNode = node.Next;
        _listeners.Remove(node);
        _freeNodes.Push(node);
    }

    public bool HasListener(Action<T>? listener) => listener is not null && _dict.ContainsKey(listener);

    public void RemoveAllListeners()
    {
        _listeners.Clear();
        _dict.Clear();
        _nextNode = null;
    }

    /// <summary>Within a listener of the same router it ends the outer call: those that come later hear only this message.</summary>
    public void Route(T message)
    {
        for (var node = _listeners.First; node is not null; node = _nextNode)
        {
            _nextNode = node.Next;
            node.Value(message);
        }
    }
}
