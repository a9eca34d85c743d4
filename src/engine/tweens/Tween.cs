using System;

namespace Engine;

/// <summary>
/// Something that changes over time by itself. It starts with the next tween phase, can be waited for in a
/// frame task, and is dropped without a word when its target is destroyed. While its target is only switched off it
/// goes on: objects of a pool kill theirs when they go back.
/// </summary>
public abstract class Tween : WaitObject
{
    private Func<float, float> _ease;
    private Action? _completed;
    private float _delay;
    private float _elapsed = -1;
    private int _legs = 1;

    private protected Tween(object? target, Func<float, float> ease)
    {
        Target = target;
        _ease = ease;
    }

    /// <summary>Whose tween it is: by this it is found and killed.</summary>
    public object? Target { get; }

    public bool IsDone { get; private set; }

    public override bool KeepWaiting => !IsDone;

    internal bool IgnoresTimeScale { get; private set; }

    /// <summary>Part of a sequence, which drives it from then on.</summary>
    internal bool IsPart { get; set; }

    internal bool IsKilled { get; private set; }

    internal bool IsListed { get; set; }

    /// <summary>The length of one leg.</summary>
    private protected abstract float Length { get; }

    /// <summary>From the start to the end, all legs and the delay included.</summary>
    internal float TotalLength => _delay + Length * _legs;

    /// <summary>Runs on the player's time instead of the game's.</summary>
    public Tween OnRealTime(bool really = true)
    {
        IgnoresTimeScale = really;
        return this;
    }

    public Tween Eased(Func<float, float> ease)
    {
        _ease = ease;
        return this;
    }

    public Tween Delayed(float seconds)
    {
        _delay = seconds;
        return this;
    }

    /// <summary>Goes there and back as many legs as given, under one ease.</summary>
    public Tween Repeated(int legs)
    {
        _legs = legs;
        return this;
    }

    public Tween WhenDone(Action completed)
    {
        _completed += completed;
        return this;
    }

    /// <summary>Ends it where it is, without a call.</summary>
    public void Kill() => IsKilled = IsDone = true;

    /// <summary>Begins again, delay included; also after it has ended.</summary>
    public void Restart()
    {
        Rewind();
        Tweens.Add(this);
    }

    internal void Advance(float seconds)
    {
        // The first step only shows the start: a long frame before it doesn't count.
        _elapsed = _elapsed < 0 ? 0 : _elapsed + seconds;
        MoveTo(_elapsed);
    }

    /// <summary>Shows the state at a time after the start, and ends it if that is over.</summary>
    internal void MoveTo(float time)
    {
        IsDone |= Target is not null && !Existence.Exists(Target);
        if (IsDone || time < _delay)
            return;

        var whole = Length * _legs;
        var share = whole <= 0 ? 1 : (time - _delay) / whole;
        var way = EaseAt(MathF.Min(share, 1)) * _legs;
        var leg = Math.Clamp((int)way, 0, _legs - 1);
        ShowLeg(way - leg, leg);
        // What it showed may have killed it.
        if (share < 1 || IsDone)
            return;
        IsDone = true;
        Guard.Run(_completed);
    }

    internal virtual bool IsOn(object target) => !IsDone && Target == target;

    internal virtual void KillOn(object target)
    {
        if (Target == target)
            Kill();
    }

    internal virtual void Rewind()
    {
        _elapsed = -1;
        IsDone = IsKilled = false;
    }

    /// <summary>Shows a place on the way; the eased share may lie outside 0 to 1.</summary>
    private protected abstract void Show(float share);

    /// <summary>Plays a leg; every second one goes back.</summary>
    private protected virtual void ShowLeg(float share, int leg) => Show(leg % 2 == 0 ? share : 1 - share);

    /// <summary>A curve may end where it likes, but no ease misses its end by a hair.</summary>
    private float EaseAt(float share)
    {
        var eased = _ease(share);
        return share == 1 && MathF.Abs(eased - 1) < 1e-4f ? 1 : eased;
    }
}

/// <summary>Leads one value from where it is, or from a given start, exactly to its end.</summary>
public sealed class Tween<T> : Tween
{
    private readonly Func<T>? _get;
    private readonly Action<T> _set;
    private readonly Func<T, T, float, T> _between;
    private readonly float _seconds;
    private T _from = default!;
    private T _to;
    private bool _hasStart;

    internal Tween(object? target, Func<T>? get, Action<T> set, Func<T, T, float, T> between, T to, float seconds)
        : base(target, Ease.QuadOut)
    {
        (_get, _set, _between, _to, _seconds) = (get, set, between, to, seconds);
        Tweens.Add(this);
    }

    private protected override float Length => _seconds;

    public Tween<T> From(T start)
    {
        _from = start;
        _hasStart = true;
        return this;
    }

    /// <summary>Begins again on another way.</summary>
    public void Restart(T from, T to)
    {
        _to = to;
        From(from).Restart();
    }

    private protected override void Show(float share)
    {
        if (!_hasStart)
            From(_get!());
        _set(share == 1 ? _to : share == 0 ? _from : _between(_from, _to, share));
    }
}
