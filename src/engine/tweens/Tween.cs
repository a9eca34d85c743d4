using System;

namespace Engine;

/// <summary>
/// Something that changes over time by itself. It starts with the next tween phase, can be waited for in a
/// frame task, and is dropped without a word when its target is destroyed.
/// </summary>
public abstract class Tween : WaitObject
{
    private Func<float, float> _ease;
    private Action? _completed;
    private float _delay;
    private float _elapsed = -1;
    private int _legs = 1;
    private bool _isKept;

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
    internal float TotalLength => _delay + (_legs < 0 ? float.PositiveInfinity : Length * _legs);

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

    public Tween Eased(Curve curve) => Eased(curve.Evaluate);

    public Tween Delayed(float seconds)
    {
        _delay = seconds;
        return this;
    }

    /// <summary>Goes there and back as many legs as given, under one ease; a negative number never ends.</summary>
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

    /// <summary>Stays with its owner after it has ended, to be started again.</summary>
    public Tween Kept()
    {
        _isKept = true;
        return this;
    }

    /// <summary>Ends it where it is, without a call.</summary>
    public void Kill()
    {
        IsKilled = IsDone = true;
    }

    /// <summary>Begins again, delay included.</summary>
    public void Restart()
    {
        Rewind();
        Tweens.Add(this);
    }

    /// <summary>Goes on by some time; answers whether it still runs.</summary>
    internal bool Advance(float seconds)
    {
        if (IsDone || IsTargetGone())
        {
            IsDone = true;
            return false;
        }

        // The first step only shows the start: a long frame before it doesn't count.
        _elapsed = _elapsed < 0 ? 0 : _elapsed + seconds;
        return MoveTo(_elapsed);
    }

    /// <summary>Shows the state at a time after the start; answers whether that lies before the end.</summary>
    internal bool MoveTo(float time)
    {
        if (IsDone || time < _delay)
            return !IsDone;

        var whole = Length * Math.Abs(_legs);
        var share = whole <= 0 ? 1 : (time - _delay) / whole;
        if (_legs < 0)
        {
            ShowLeg(_ease(share - MathF.Floor(share)), (int)share);
            return true;
        }

        if (share < 1)
        {
            var way = _ease(share) * _legs;
            var leg = Math.Clamp((int)way, 0, _legs - 1);
            ShowLeg(way - leg, leg);
            return true;
        }

        ShowLeg(1, _legs - 1);
        IsDone = true;
        Guard.Run(_completed);
        return !IsDone;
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

    private bool IsTargetGone() => !_isKept && Target is not null && !Existence.Exists(Target);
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
