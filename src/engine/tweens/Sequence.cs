using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Tweens and calls on one time line.</summary>
public sealed class Sequence : Tween
{
    private readonly List<(float Start, Tween Part)> _parts = [];
    private float _length;
    private int _pass;

    /// <param name="target">Whose sequence it is; none lets it run until it ends.</param>
    public Sequence(object? target = null)
        : base(target, Ease.Linear) => Tweens.Add(this);

    private protected override float Length => _length;

    /// <summary>Adds a tween behind all others.</summary>
    public Sequence Append(Tween tween) => Insert(_length, tween);

    /// <summary>Adds a tween at a time after the start.</summary>
    public Sequence Insert(float at, Tween tween)
    {
        tween.IsPart = true;
        _parts.Insert(_parts.FindLastIndex(part => part.Start <= at) + 1, (at, tween));
        _length = MathF.Max(_length, at + tween.TotalLength);
        return this;
    }

    public Sequence Call(Action action) => Append(new Moment(action));

    internal override bool IsOn(object target) =>
        base.IsOn(target) || !IsDone && _parts.Exists(item => item.Part.IsOn(target));

    internal override void KillOn(object target)
    {
        base.KillOn(target);
        foreach (var (_, part) in _parts)
            part.KillOn(target);
    }

    internal override void Rewind()
    {
        base.Rewind();
        _pass = 0;
        RewindParts();
    }

    private protected override void ShowLeg(float share, int leg)
    {
        // A sequence is always played forwards, pass after pass.
        for (; _pass < leg; _pass++)
        {
            Show(1);
            RewindParts();
        }
        Show(share);
    }

    private protected override void Show(float share)
    {
        var time = share >= 1 ? float.PositiveInfinity : share * _length;
        foreach (var (start, part) in _parts)
        {
            // A part may have killed the whole.
            if (time >= start && !IsDone)
                part.MoveTo(time - start);
        }
    }

    private void RewindParts()
    {
        foreach (var (_, part) in _parts)
        {
            if (!part.IsKilled)
                part.Rewind();
        }
    }

    private sealed class Moment : Tween
    {
        public Moment(Action action)
            : base(null, Ease.Linear) => WhenDone(action);

        private protected override float Length => 0;

        private protected override void Show(float share) { }
    }
}
