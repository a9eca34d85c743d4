/*
 * Drives R3 streams from the engine's loop, so that frames and time move for them only when Sample
 * is called. Sample first moves LoopTime to the clock's time, which rings the timers that are due,
 * and then lets LoopFrames step its work items once. Both providers are shared static state and
 * become R3's defaults in the static constructor. The extension methods tie streams, subjects and
 * subscriptions to a component through its Gone event. Errors from timers and frame items are
 * logged, and the loop goes on.
 */
using System;
using System.Collections.Generic;
using System.Threading;
using R3;

namespace Engine;

/// <summary>Ties streams to the loop and to the life of components.</summary>
public static class Streams
{
    private static readonly LoopFrames Frames = new();
    private static readonly LoopTime GameTime = new();

    static Streams()
    {
        ObservableSystem.DefaultFrameProvider = Frames;
        ObservableSystem.DefaultTimeProvider = GameTime;
        ObservableSystem.RegisterUnhandledExceptionHandler(static error => Log.Exception(error));
    }

    /// <summary>The present value at once, then each change, looked at once a frame while the owner lives.</summary>
    public static Observable<T> Watch<TOwner, T>(this TOwner owner, Func<TOwner, T> value) where TOwner : Component =>
        Observable.EveryValueChanged(owner, value, Frames).TakeUntil(owner.WhenGone());

    /// <summary>Once, when the component is destroyed.</summary>
    public static Observable<Unit> WhenGone(this Component owner) =>
        Observable.FromEvent(add => owner.Gone += add, remove => owner.Gone -= remove).Take(1);

    /// <summary>A subject that a component makes on first request; it completes when the component is destroyed.</summary>
    public static Subject<T> SubjectOf<T>(this Component owner, ref Subject<T>? subject)
    {
        if (subject is not null)
            return subject;
        // The lambda needs a local, as it can't capture a ref parameter. Later calls return the
        // stored subject, so Gone gets one handler for it.
        var made = subject = new Subject<T>();
        owner.Gone += () => made.OnCompleted();
        return made;
    }

    /// <summary>Ends a subscription when a component is destroyed.</summary>
    public static T EndWith<T>(this T subscription, Component owner) where T : IDisposable
    {
        // The handler stays on Gone even if the caller disposes earlier, so Dispose must bear a
        // second call.
        owner.Gone += subscription.Dispose;
        return subscription;
    }

    /// <summary>Lets a frame task wait for the first value or the completion of a stream.</summary>
    public static WaitObject ToWait<T>(this Observable<T> stream) => new StreamWait<T>(stream);

    internal static void Reset()
    {
        // Work items and timers are dropped without a last call; their streams don't complete
        // through this.
        Frames.Reset();
        GameTime.Reset();
    }

    /// <summary>Looks at watched values and lets time pass for all streams.</summary>
    internal static void Sample()
    {
        // Time goes first, so frame items that read the time in this pass see the new one.
        GameTime.MoveTo(Clock.ExactNow);
        Frames.Run();
    }

    private sealed class StreamWait<T> : WaitObject
    {
        private bool _isOver;

        /// <summary>
        /// It subscribes at once, so a value that comes before the task starts waiting counts too.
        /// The completion handler is needed for streams that end without a value.
        /// </summary>
        public StreamWait(Observable<T> stream) =>
            stream.Take(1).Subscribe(this, static (_, wait) => wait._isOver = true, static (_, wait) => wait._isOver = true);

        public override bool KeepWaiting => !_isOver;
    }
}

/// <summary>Counts frames for streams.</summary>
internal sealed class LoopFrames : FrameProvider
{
    private readonly List<IFrameRunnerWorkItem> _items = [];

    public override long GetFrameCount() => Clock.Frame;

    public override void Register(IFrameRunnerWorkItem callback) => _items.Add(callback);

    public void Reset() => _items.Clear();

    public void Run()
    {
        // Closes gaps in place. If B of A, B, C ends while D is registered, the list becomes A, C,
        // C, D, and RemoveRange(2, 1) leaves A, C, D.
        var kept = 0;
        // Items registered during the pass lie behind this count and have their first step in the
        // next one.
        var count = _items.Count;
        for (var i = 0; i < count; i++)
        {
            if (GoesOn(_items[i]))
                _items[kept++] = _items[i];
        }
        _items.RemoveRange(kept, count - kept);
    }

    private static bool GoesOn(IFrameRunnerWorkItem item)
    {
        try
        {
            return item.MoveNext(Clock.Frame);
        }
        catch (Exception error)
        {
            Log.Exception(error);
            return false;
        }
    }
}

/// <summary>A clock for streams that moves only when the loop moves it.</summary>
internal sealed class LoopTime : TimeProvider
{
    private static readonly DateTimeOffset Start = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    private readonly List<Alarm> _alarms = [];
    private TimeSpan _now;

    /// <summary>
    /// Must fit GetTimestamp, which counts in ticks.
    /// </summary>
    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp() => _now.Ticks;

    public override DateTimeOffset GetUtcNow() => Start + _now;

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var alarm = new Alarm(this, callback, state);
        alarm.Change(dueTime, period);
        _alarms.Add(alarm);
        return alarm;
    }

    public void Reset()
    {
        _alarms.Clear();
        _now = TimeSpan.Zero;
    }

    public void MoveTo(double seconds)
    {
        _now = TimeSpan.FromSeconds(seconds);
        // Count is read anew each round, since callbacks may add alarms. Disposed ones are only
        // marked until the loop is over, so the indices hold.
        for (var i = 0; i < _alarms.Count; i++)
            _alarms[i].Ring();
        _alarms.RemoveAll(static alarm => alarm.IsDisposed);
    }

    private sealed class Alarm(LoopTime clock, TimerCallback callback, object? state) : ITimer
    {
        /// <summary>
        /// Null while nothing is planned: after an infinite due time, or once a single ring is
        /// done.
        /// </summary>
        private TimeSpan? _due;
        private TimeSpan _period;

        public bool IsDisposed { get; private set; }

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            _due = dueTime == Timeout.InfiniteTimeSpan ? null : clock._now + dueTime;
            _period = period;
            return !IsDisposed;
        }

        public void Ring()
        {
            // Makes up for missed periods: due at 1 s with a period of 0.5 s and now at 2.1 s, it
            // rings three times and is next due at 2.5 s.
            while (!IsDisposed && _due is { } due && due <= clock._now)
            {
                // Set before the callback, so that a Change made inside it isn't overwritten.
                _due = _period > TimeSpan.Zero ? due + _period : null;
                try
                {
                    callback(state);
                }
                catch (Exception error)
                {
                    Log.Exception(error);
                }
            }
        }

        public void Dispose() => IsDisposed = true;

        public System.Threading.Tasks.ValueTask DisposeAsync()
        {
            Dispose();
            return default;
        }
    }
}
