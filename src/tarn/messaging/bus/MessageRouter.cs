/*
 * Keeps each handler in two places that share one linked-list node: the router's list for its
 * message type, which Route walks in order of subscription, and the Subscription of the listener
 * that owns it. The node lets a listener drop a handler without a search of the shared list.
 * Subscribe needs a registered listener, while both Unsubscribe methods and UnregisterListener
 * ignore an unknown one. A change to one place must be made in the other too.
 */
using System;
using System.Collections.Generic;

namespace Tarn.Messaging;

using Tarn.ExtensionMethods;

/// <summary>
/// One bus for messages of many types. Listener objects register first, then subscribe handlers by message
/// type, and lose them all at once when they unregister.
/// </summary>
public sealed class MessageRouter : IMessageRouter
{
    /// <summary>
    /// Listeners are told apart by the dictionary's default equality, so two objects that are equal
    /// count as one.
    /// </summary>
    private readonly Dictionary<object, Subscription> _subscriptions = [];
    private readonly Dictionary<Type, LinkedList<Delegate>> _handlers = [];

    public void RegisterListener(object listener)
    {
        ArgumentNullException.ThrowIfNull(listener);
        if (!_subscriptions.TryAdd(listener, new Subscription(this)))
            throw new InvalidOperationException("같은 리스너를 다시 등록할 수 없습니다.");
    }

    public void UnregisterListener(object listener)
    {
        if (_subscriptions.Remove(listener, out var subscription))
            subscription.Unsubscribe();
    }

    public void Subscribe<T>(object listener, Action<T> handler)
        where T : IMessage
    {
        if (!_subscriptions.TryGetValue(listener, out var subscription))
            throw new KeyNotFoundException("등록된 리스너만 메세지를 구독할 수 있습니다.");

        subscription.Subscribe(handler);
    }

    public void Unsubscribe<T>(object listener, Action<T> handler)
        where T : IMessage
    {
        if (_subscriptions.TryGetValue(listener, out var subscription))
            subscription.Unsubscribe(handler);
    }

    public void Unsubscribe<T>(object listener)
        where T : IMessage
    {
        if (_subscriptions.TryGetValue(listener, out var subscription))
            subscription.Unsubscribe<T>();
    }

    public void Route<T>(T message)
        where T : IMessage
    {
        // The key is the type argument, not the runtime type: a message passed as IMessage reaches
        // only handlers subscribed for IMessage itself.
        if (!_handlers.TryGetValue(typeof(T), out var handlers))
            return;

        // The successor is read after the call: a handler may add or remove others.
        for (var node = handlers.First; node is not null; node = node.Next)
            ((Action<T>)node.Value)(message);
    }

    /// <summary>
    /// Forgets the registrations too, so a listener must register again before its next Subscribe.
    /// </summary>
    public void Clear()
    {
        _subscriptions.Clear();
        _handlers.Clear();
    }

    /// <summary>The handlers of one registered listener.</summary>
    public sealed class Subscription
    {
        private readonly MessageRouter _router;
        private readonly Dictionary<Type, Dictionary<Delegate, LinkedListNode<Delegate>>> _handlers = [];

        internal Subscription(MessageRouter router)
        {
            ArgumentNullException.ThrowIfNull(router);
            _router = router;
        }

        public void Subscribe<T>(Action<T> handler)
            where T : IMessage
        {
            ArgumentNullException.ThrowIfNull(handler);
            // The list for T stays in place after its last handler has gone; Route then finds it
            // empty.
            var all = _router._handlers.GetOrAdd(typeof(T), () => []);
            var own = _handlers.GetOrAdd(typeof(T), () => []);
            // Checked per listener: two listeners may subscribe equal handlers, and each gets its
            // own node and its own call. The check comes before AddLast, or a refused handler
            // would stay in the shared list.
            if (own.ContainsKey(handler))
                throw new InvalidOperationException("같은 메세지에 대해 동일한 핸들러를 추가할 수 없습니다.");

            own.Add(handler, all.AddLast(handler));
        }

        public void Unsubscribe<T>(Action<T> handler)
            where T : IMessage
        {
            // A handler found in own still has its node linked, because both are removed together;
            // hence List is not null here.
            if (_handlers.TryGetValue(typeof(T), out var own) && own.Remove(handler, out var node))
                node.List!.Remove(node);
        }

        public void Unsubscribe<T>()
            where T : IMessage
        {
            if (_handlers.TryGetValue(typeof(T), out var own))
                Unlink(own);
        }

        public void Unsubscribe()
        {
            foreach (var own in _handlers.Values)
                Unlink(own);
            _handlers.Clear();
        }

        private static void Unlink(Dictionary<Delegate, LinkedListNode<Delegate>> own)
        {
            foreach (var node in own.Values)
                node.List!.Remove(node);
            // Without this, a later Unsubscribe would find nodes that belong to no list any more.
            own.Clear();
        }
    }
}
