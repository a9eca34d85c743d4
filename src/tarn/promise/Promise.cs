using System;
using System.Collections;
using Engine;

namespace Tarn;

using Tarn.ExtensionMethods;

/// <summary>Makes promises of callbacks, frame tasks, loads and other promises.</summary>
public static class Promise
{
    /// <summary>A promise that the callback settles, at once or later, through the two functions it gets.</summary>
    public static Promise<T> Create<T>(Component owner, Action<Action<T>, Action<Exception>> fn) => new(owner, fn);

    public static Promise<T> Resolve<T>(Component owner, T arg) => new(owner, (resolve, _) => resolve(arg));

    public static Promise<T> Reject<T>(Component owner, Exception error) => new(owner, (_, reject) => reject(error));

    /// <summary>Runs a frame task on the owner and is settled by its end or its error.</summary>
    public static Promise<NoValue> CreateFromFrameTask(Component owner, IEnumerator frameTask) =>
        new(owner, (resolve, reject) => owner.StartTask(WrapEnumerator(frameTask, () => resolve(default), reject)));

    /// <summary>Gives the operation itself once it has completed.</summary>
    public static Promise<T> CreateFromAsyncOperation<T>(Component owner, T asyncOperation)
        where T : WaitObject =>
        new(owner, (resolve, reject) =>
            owner.StartTask(WrapEnumerator(WaitAsyncOperation(asyncOperation), () => resolve(asyncOperation), reject)));

    /// <summary>Gives all values in the order of the promises, or the first error found.</summary>
    public static Promise<T[]> All<T>(Component owner, params Promise<T>[] promises) =>
        new(owner, (resolve, reject) => owner.StartTask(AllPromiseFrameTask(promises, resolve, reject)));

    /// <summary>Runs a routine and reports its end or its error; an error in a routine that it waits for is its own.</summary>
    private static IEnumerator WrapEnumerator(IEnumerator inner, Action resolve, Action<Exception> reject)
    {
        using var disposal = inner as IDisposable;
        Exception? failure = null;
        while (failure is null)
        {
            try
            {
                if (!inner.MoveNext())
                    break;
            }
            catch (Exception error)
            {
                failure = error;
                break;
            }
            yield return inner.Current is IEnumerator nested ? WrapEnumerator(nested, () => { }, error => failure = error) : inner.Current;
        }

        if (failure is null)
            resolve();
        else
            reject(failure);
    }

    private static IEnumerator WaitAsyncOperation(WaitObject asyncOperation)
    {
        ArgumentNullException.ThrowIfNull(asyncOperation);
        yield return asyncOperation;
    }

    private static IEnumerator AllPromiseFrameTask<T>(
        Promise<T>[] promises, Action<T[]> onFulfilled, Action<Exception> onRejected)
    {
        if (promises is null || Functional.Any(promises, promise => promise is null))
            throw new ArgumentNullException(nameof(promises));

        var pending = Functional.ToList(Functional.Map(promises, (promise, index) => (index, promise)));
        var results = new T[promises.Length];
        while (true)
        {
            for (var i = 0; i < pending.Count;)
            {
                var (index, promise) = pending[i];
                if (promise.HasError)
                {
                    onRejected(promise.Error!);
                    yield break;
                }

                if (!promise.HasValue)
                {
                    i++;
                    continue;
                }
                results[index] = promise.Result;
                pending.RemoveAtSwap(i);
            }

            if (pending.Count == 0)
                break;
            yield return null;
        }
        onFulfilled(results);
    }
}
