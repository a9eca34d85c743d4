using System;

namespace Engine;

/// <summary>Runs the game's callbacks one by one, so that an error in one is logged and the rest of the frame goes on.</summary>
public static class Guard
{
    public static void Run<T>(T target, Action<T> callback)
    {
        try
        {
            callback(target);
        }
        catch (Exception error)
        {
            Log.Exception(error, target);
        }
    }

    public static void Run<T, TArgument>(T target, TArgument argument, Action<T, TArgument> callback)
    {
        try
        {
            callback(target, argument);
        }
        catch (Exception error)
        {
            Log.Exception(error, target);
        }
    }

    /// <summary>Calls every listener of an event, whatever the others do.</summary>
    public static void Run(Action? callbacks)
    {
        if (callbacks is null)
            return;
        foreach (var callback in Delegate.EnumerateInvocationList(callbacks))
        {
            try
            {
                callback();
            }
            catch (Exception error)
            {
                Log.Exception(error, callback.Target);
            }
        }
    }

    /// <inheritdoc cref="Run(Action)"/>
    public static void Run<T>(Action<T>? callbacks, T argument)
    {
        if (callbacks is null)
            return;
        foreach (var callback in Delegate.EnumerateInvocationList(callbacks))
        {
            try
            {
                callback(argument);
            }
            catch (Exception error)
            {
                Log.Exception(error, callback.Target);
            }
        }
    }
}
