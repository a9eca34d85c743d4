/*
 * The contract of a bus on which an object registers, subscribes handlers by message type, and
 * drops them singly, by type or all together by unregistering.
 */
using System;

namespace Tarn.Messaging;

public interface IMessageRouter
{
    void RegisterListener(object listener);

    void UnregisterListener(object listener);

    void Subscribe<T>(object listener, Action<T> handler)
        where T : IMessage;

    void Unsubscribe<T>(object listener, Action<T> handler)
        where T : IMessage;

    void Unsubscribe<T>(object listener)
        where T : IMessage;

    void Route<T>(T message)
        where T : IMessage;

    void Clear();
}
