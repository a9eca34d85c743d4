using System;
using System.Collections;
using System.Runtime.ExceptionServices;
using Engine;

namespace Tarn;

/// <summary>
/// The result of work that spans frames, settled once with a value or an error. Its continuations run as frame
/// tasks of its owner, a frame later at the earliest, and end with it. A frame task can wait for a promise.
/// </summary>
public sealed class Promise<T> : WaitObject
{
    private readonly Component _owner;
    private PromiseState _state;
    private T _value = default!;
    private Exception? _error;

    /// <param name="owner">Whose frame tasks the continuations are.</param>
    /// <param name="fn">Called at once with the two ways to settle the promise; its own error rejects it.</param>
    public Promise(Component owner, Action<Action<T>, Action<Exception>> fn)
        : this(owner)
    {
        ArgumentNullException.ThrowIfNull(fn);
        try
        {
            fn(Resolve, Reject);
        }
        catch (Exception error)
        {
            Reject(error);
        }
    }

    private Promise(Component owner)
    {
        if (!owner.Exists())
            throw new ArgumentNullException(nameof(owner));
        _owner = owner;
    }

    public Component Owner => _owner;

    public PromiseState State => _state;

    public bool HasValue => _state is PromiseState.Fulfilled;

    public bool HasError => _state is PromiseState.Rejected;

    /// <summary>The value; the type's default until there is one.</summary>
    public T Result => _value;

    public Exception? Error => _error;

    public override bool KeepWaiting => _state is PromiseState.Pending;

    /// <summary>For a frame task that has waited for it: its error becomes the task's own.</summary>
    public void ThrowIfRejected()
    {
        if (_error is not null)
            ExceptionDispatchInfo.Throw(_error);
    }

    public Promise<NoValue> Then(Action<T>? onFulfilled, Action<Exception>? onRejected = null) =>
        Continue(ToFunction<T, NoValue>(onFulfilled), ToFunction<Exception, NoValue>(onRejected));

    /// <summary>Goes on with what the callback makes of the value; after a handled error, with the type's default.</summary>
    public Promise<TResult> Then<TResult>(Func<T, TResult>? onFulfilled, Action<Exception>? onRejected = null) =>
        Continue(onFulfilled, ToFunction<Exception, TResult>(onRejected));

    /// <summary>Goes on with what the callbacks make of the value or the error.</summary>
    public Promise<TResult> Then<TResult>(Func<T, TResult>? onFulfilled, Func<Exception, TResult>? onRejected) =>
        Continue(onFulfilled, onRejected);

    /// <summary>Goes on with the outcome of the promise that the callback gives; errors of both promises are handled.</summary>
    public Promise<TResult> ThenPromise<TResult>(
        Func<T, Promise<TResult>> onFulfilled, Action<Exception>? onRejected = null) =>
        ThenPromise(onFulfilled, ToFunction<Exception, TResult>(onRejected));

    /// <inheritdoc cref="ThenPromise{TResult}(Func{T, Promise{TResult}}, Action{Exception})"/>
    public Promise<TResult> ThenPromise<TResult>(
        Func<T, Promise<TResult>> onFulfilled, Func<Exception, TResult>? onRejected)
    {
        var next = new Promise<TResult>(_owner);
        _owner.StartTask(next.WaitNestedPromiseFrameTask(this, onFulfilled, onRejected));
        return next;
    }

    public Promise<T> Catch(Action<Exception>? onRejected) => Then(Functional.Identity, onRejected);

    public Promise<T> Catch(Func<Exception, T>? onRejected) => Then(Functional.Identity, onRejected);

    /// <summary>Ends a chain: an error that nobody handled goes to the log.</summary>
    public void Done(Action<T>? onFulfilled = null, Action<Exception>? onRejected = null) =>
        Then(onFulfilled, onRejected).Catch(error => { _owner.StartTask(Throw(error)); });

    private static Func<TArgument, TResult>? ToFunction<TArgument, TResult>(Action<TArgument>? action) =>
        action is null ? null : argument =>
        {
            action(argument);
            return default!;
        };

    private static IEnumerator Throw(Exception error)
    {
        yield return null;
        ExceptionDispatchInfo.Throw(error);
    }

    private Promise<TResult> Continue<TResult>(Func<T, TResult>? onFulfilled, Func<Exception, TResult>? onRejected)
    {
        var next = new Promise<TResult>(_owner);
        _owner.StartTask(next.WaitPromiseFrameTask(this, onFulfilled, onRejected));
        return next;
    }

    private IEnumerator WaitPromiseFrameTask<TSource>(
        Promise<TSource> prev, Func<TSource, T>? onFulfilled, Func<Exception, T>? onRejected)
    {
        // Also when the source is settled already: no callback runs inside the call that registers it.
        yield return null;
        yield return prev;
        if (prev.HasError)
            Recover(prev._error!, onRejected);
        else
            Settle(onFulfilled ?? (_ => default!), prev._value);
    }

    private IEnumerator WaitNestedPromiseFrameTask<TSource>(
        Promise<TSource> prev, Func<TSource, Promise<T>> onFulfilled, Func<Exception, T>? onRejected)
    {
        ArgumentNullException.ThrowIfNull(onFulfilled);
        yield return null;
        yield return prev;
        if (prev.HasError)
        {
            Recover(prev._error!, onRejected);
            yield break;
        }

        Promise<T> nested;
        try
        {
            nested = onFulfilled(prev._value) ?? throw new InvalidOperationException(
                "프로미스를 반환하는 onFulfilled 함수에서 null을 반환해서는 안 됩니다.");
        }
        catch (Exception error)
        {
            Reject(error);
            yield break;
        }

        yield return nested;
        if (nested.HasError)
            Recover(nested._error!, onRejected);
        else
            Resolve(nested._value);
    }

    private void Recover(Exception error, Func<Exception, T>? onRejected)
    {
        if (onRejected is null)
            Reject(error);
        else
            Settle(onRejected, error);
    }

    /// <summary>Takes what a callback gives, its error too.</summary>
    private void Settle<TArgument>(Func<TArgument, T> callback, TArgument argument)
    {
        try
        {
            Resolve(callback(argument));
        }
        catch (Exception error)
        {
            Reject(error);
        }
    }

    private void Resolve(T value)
    {
        if (_state is not PromiseState.Pending)
            throw new InvalidOperationException("상태가 확정된 프로미스에 resolve를 호출할 수 없습니다.");

        _value = value;
        _state = PromiseState.Fulfilled;
    }

    private void Reject(Exception error)
    {
        if (_state is not PromiseState.Pending)
            throw new InvalidOperationException("상태가 확정된 프로미스에 reject를 호출할 수 없습니다.");

        _error = error;
        _state = PromiseState.Rejected;
    }
}
