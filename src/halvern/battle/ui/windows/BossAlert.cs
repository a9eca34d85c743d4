using System;
using System.Collections;
using System.Linq;
using System.Numerics;

namespace Halvern.Battle.UI;

using Engine;
using Tarn;

/// <summary>Warns of a boss while the battle goes on: the screen's edges pulse, and a banner opens from a dot.</summary>
public sealed class BossAlert : Component
{
    private const int ArrowsPerSide = 5;
    private const float ArrowStart = 216;
    private const float ArrowEnd = 144;
    private const float BlinkSeconds = 0.04f;
    private const float GrowSeconds = 0.2f;
    private const float TintSeconds = 1;
    private const int Waves = 3;

    // In a wave: from the first letter to the last, and from a letter's coming to its going.
    private const float WaveSpread = 0.3f;
    private const float LetterSeconds = 0.6f;
    private const float LetterFade = 0.1f;

    private static readonly Vector2 Dot = new(6);
    private static readonly Vector2 Banner = new(460, 58);

    /// <summary>The tint of the whole screen.</summary>
    internal Image _background = null!;

    /// <summary>The window through which the banner is seen.</summary>
    internal Rectangle _mask = null!;

    /// <summary>Fills that window until the letters begin.</summary>
    internal Image _maskImage = null!;

    internal Image _leftArrow = null!;
    internal Image _rightArrow = null!;

    /// <summary>Seconds of an arrow's way; the curves go from 0 to 1 meanwhile.</summary>
    internal float _arrowTime = 1;

    internal Curve _arrowPositionCurve = null!;
    internal Curve _arrowAlphaCurve = null!;

    /// <summary>The letters, at least two.</summary>
    internal Text[] _warningText = [];

    private Image[][] _arrows = [];
    private Tween? _pulse;

    /// <summary>Plays the alert on its active object.</summary>
    /// <param name="onComplete">Called when the banner has closed.</param>
    public void Show(Action onComplete)
    {
        ArgumentNullException.ThrowIfNull(onComplete);
        this.StopTasks();
        this.StartTask(ShowFrameTask(onComplete));
    }

    protected override void OnCreated()
    {
        _background.Enabled = false;
        _arrows = [WithCopies(_rightArrow), WithCopies(_leftArrow)];
    }

    private static Image[] WithCopies(Image arrow) => [arrow, .. Enumerable.Range(1, ArrowsPerSide - 1).Select(_ => CopyBehind(arrow))];

    private static Image CopyBehind(Image arrow)
    {
        var copy = arrow.SceneObject.Duplicate(keepWorldPlacement: false);
        copy.MoveToFront();
        return copy.Require<Image>();
    }

    private IEnumerator ShowFrameTask(Action onComplete)
    {
        UISoundManager.Instance.Play(UISounds.BossAlarm);
        Pulse();
        foreach (var (i, arrow) in _arrows.SelectMany(side => side.Index()))
            this.StartTask(ArrowLoopFrameTask(arrow, _arrowTime * i / ArrowsPerSide));

        _maskImage.Alpha = 1;
        Array.ForEach(_warningText, letter => letter.Alpha = 0);
        _mask.Size = Dot;
        yield return Reveal.OnGameTime.Blink(_mask.SceneObject, BlinkSeconds);
        yield return _mask.GrowTo(Banner with { Y = Dot.Y }, GrowSeconds);
        yield return _mask.GrowTo(Banner, GrowSeconds);
        yield return Reveal.OnGameTime.Blink(_mask.SceneObject, BlinkSeconds);

        _maskImage.Alpha = 0;
        for (var i = 0; i < Waves; i++)
            yield return Wave();
        yield return _mask.GrowTo(Banner with { Y = 0 }, GrowSeconds);
        onComplete();
    }

    private void Pulse()
    {
        _pulse?.Kill();
        (_background.Enabled, _background.Alpha) = (true, 0);
        _pulse = new Sequence(_background)
            .Append(_background.FadeTo(1, TintSeconds))
            .Append(_background.FadeTo(0, TintSeconds))
            .Append(_background.FadeTo(1, TintSeconds))
            .Append(_background.FadeTo(0, TintSeconds))
            .WhenDone(() => _background.Enabled = false);
    }

    /// <summary>The letters light up from the first to the last and go out in the same order, all in a second.</summary>
    private Sequence Wave()
    {
        var wave = new Sequence(this);
        foreach (var (i, letter) in _warningText.Index())
        {
            var start = WaveSpread * i / (_warningText.Length - 1);
            wave.Insert(start, letter.FadeTo(1, LetterFade)).Insert(start + LetterSeconds, letter.FadeTo(0, LetterFade));
        }
        return wave;
    }

    private IEnumerator ArrowLoopFrameTask(Image arrow, float startTime)
    {
        var place = arrow.SceneObject.Rectangle;
        var side = place.X >= 0 ? 1 : -1;
        for (var elapsed = startTime; ; elapsed = (elapsed + Clock.FrameSeconds) % _arrowTime)
        {
            var phase = elapsed / _arrowTime;
            place.X = side * float.Lerp(ArrowStart, ArrowEnd, Maths.Clamp01(_arrowPositionCurve.Evaluate(phase)));
            arrow.Alpha = _arrowAlphaCurve.Evaluate(phase);
            yield return null;
        }
    }
}
