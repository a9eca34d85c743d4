using System;

namespace Halvern;

/// <summary>The listeners of one kind of message, as a sender shows them to others.</summary>
public interface IMessageRouter<T>
{
    void AddListener(Action<T> listener);

    void RemoveListener(Action<T>? listener);

    bool HasListener(Action<T>? listener);

    void Route(T message);
}
