using System;
using System.Collections.Concurrent;

namespace Engine;

public enum LogKind
{
    Plain,
    Warning,
    Error,
    Assertion,
    Exception,
}

/// <summary>One line of the log; the context is the object that it is about, if any.</summary>
public sealed record LogEntry(LogKind Kind, string Text, string Stack = "", object? Context = null)
{
    public override string ToString()
    {
        var line = Kind == LogKind.Plain ? Text : $"{Kind}: {Text}";
        if (Context is not null)
            line += $" ({Context})";
        return Stack.Length == 0 ? line : $"{line}\n{Stack}";
    }
}

/// <summary>
/// Where everything that goes wrong ends up. Entries from other threads are written at once and
/// handed to the subscribers on the main thread with the next frame.
/// </summary>
public static class Log
{
    private static readonly ConcurrentQueue<LogEntry> HandedOver = new();
    private static int _mainThread;

    /// <summary>Hears every entry, on the main thread.</summary>
    public static event Action<LogEntry>? Written;

    /// <summary>Where the lines go; the console unless someone says otherwise.</summary>
    public static Action<string> Output { get; set; } = Console.Error.WriteLine;

    /// <summary>Whether plain lines are left out of the output, as only developers care for them. Subscribers still hear them.</summary>
    public static bool IsQuiet { get; set; }

    public static void Plain(string text, object? context = null) => Write(new(LogKind.Plain, text, "", context));

    public static void Warning(string text, object? context = null) => Write(new(LogKind.Warning, text, "", context));

    public static void Error(string text, object? context = null) => Write(new(LogKind.Error, text, Environment.StackTrace, context));

    /// <summary>Writes an assertion entry when a condition doesn't hold.</summary>
    public static void Assert(bool condition, string text, object? context = null)
    {
        if (!condition)
            Write(new(LogKind.Assertion, text, Environment.StackTrace, context));
    }

    public static void Exception(Exception error, object? context = null) =>
        Write(new(LogKind.Exception, $"{error.GetType().Name}: {error.Message}", error.StackTrace ?? "", context));

    public static void Write(LogEntry entry)
    {
        if (!IsQuiet || entry.Kind != LogKind.Plain)
            Output(entry.ToString());
        if (Environment.CurrentManagedThreadId == _mainThread)
            Announce(entry);
        else
            HandedOver.Enqueue(entry);
    }

    internal static void Reset()
    {
        _mainThread = Environment.CurrentManagedThreadId;
        HandedOver.Clear();
        Written = null;
        IsQuiet = false;
    }

    internal static void DeliverHandedOver()
    {
        while (HandedOver.TryDequeue(out var entry))
            Announce(entry);
    }

    private static void Announce(LogEntry entry)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(Written))
        {
            try
            {
                listener(entry);
            }
            catch (Exception error)
            {
                // Only written, not announced again: the listener would fail over its own failure.
                Output(new LogEntry(LogKind.Exception, error.Message, error.StackTrace ?? "").ToString());
            }
        }
    }
}
