using System;
using System.Linq;

namespace Content.Sounds;

/// <summary>
/// A number that may change while a sound goes on: "400>90" slides, "400>90:0.1>60" gets to 90 after 0.1 seconds,
/// "440~8@5" swings by 8 to both sides 5 times a second, and "x2" is twice the pitch of the note.
/// </summary>
internal sealed class Value
{
    private readonly (double Time, double Number)[] _points;
    private readonly double _swing;
    private readonly double _swingRate;
    private readonly bool _isPitch;
    private readonly bool _isOfNote;

    public Value(double number) : this([(0, number)], 0, 0, false, false)
    {
    }

    private Value((double Time, double Number)[] points, double swing, double swingRate, bool isPitch, bool isOfNote)
    {
        (_points, _swing, _swingRate, _isPitch, _isOfNote) = (points, swing, swingRate, isPitch, isOfNote);
        if (points.Length == 1 && swing == 0 && !isPitch)
            SteadyGain = Gain(points[0].Number);
    }

    /// <summary>What it makes of a sample as decibels; none while it changes.</summary>
    public float? SteadyGain { get; }

    public static float Gain(double decibels) => (float)Math.Pow(10, decibels / 20);

    public static Value Read(string text, Line line, bool isPitch)
    {
        var (swing, swingRate) = (0.0, 0.0);
        if (text.Split('~') is [var steady, var swinging])
        {
            if (swinging.Split('@') is not [var depth, var rate])
                throw line.Broken($"'{text}' doesn't say how often it swings, as in '440~8@5'");
            (text, swing, swingRate) = (steady, line.Read(depth), line.Read(rate));
        }

        var isOfNote = isPitch && text.StartsWith('x');
        var points = text.Split('>').Select(point => ReadPoint(point, line, isPitch, isOfNote)).ToArray();
        if (double.IsNaN(points[0].Time))
            points[0].Time = 0;
        if (isPitch && points.Any(point => point.Number <= 0))
            throw line.Broken($"'{text}' is no pitch: it must be above 0");
        return new(points, swing, swingRate, isPitch, isOfNote);
    }

    /// <summary>What it is at a time within a sound that lasts so long.</summary>
    public double At(double time, double length, Take take)
    {
        var number = Slide(time, length);
        if (_swing != 0)
            number += _swing * Math.Sin(2 * Math.PI * take.Fit(_swingRate) * time);
        return _isOfNote ? number * take.Pitch : number;
    }

    /// <summary>As <see cref="At"/>, for a sound that is repeated: whole waves fit into it.</summary>
    public double PitchAt(double time, double length, Take take) =>
        _points.Length == 1 && _swing == 0 ? take.Fit(At(time, length, take)) : At(time, length, take);

    private double Slide(double time, double length)
    {
        var from = _points[0];
        if (time <= from.Time)
            return from.Number;
        for (var i = 1; i < _points.Length; i++)
        {
            var to = _points[i];
            // Points without a time share what is left.
            if (double.IsNaN(to.Time))
                to.Time = from.Time + (length - from.Time) / (_points.Length - i);
            if (time < to.Time)
            {
                var share = (time - from.Time) / (to.Time - from.Time);
                return _isPitch ? from.Number * Math.Pow(to.Number / from.Number, share) : from.Number + (to.Number - from.Number) * share;
            }
            from = to;
        }
        return from.Number;
    }

    private static (double Time, double Number) ReadPoint(string text, Line line, bool isPitch, bool isOfNote)
    {
        var parts = text.Split(':');
        var number = parts[0].TrimStart('x');
        return (
            parts.Length > 1 ? line.Read(parts[1]) : double.NaN,
            isPitch && !isOfNote && NoteName.Read(number) is { } pitch ? pitch : line.Read(number));
    }
}
