using System;
using System.Collections.Generic;
using System.Linq;

namespace Content.Sounds;

/// <summary>
/// Speaks as someone at the far end of a bad line does: each letter has the tone of its sound, so a sentence keeps
/// its rhythm and its melody, but no words come through. That suits all languages alike.
/// </summary>
internal sealed class Speech : Unit
{
    // Three tones of the mouth, how strongly the voice and the breath sound, where the breath hisses, and the length.
    private static readonly Dictionary<char, Letter> Letters = new()
    {
        ['a'] = new(730, 1150, 2440, 1, 0, 0, 1.7),
        ['e'] = new(500, 1800, 2480, 0.9, 0, 0, 1.4),
        ['i'] = new(300, 2250, 3000, 0.8, 0, 0, 1.3),
        ['o'] = new(540, 880, 2410, 1, 0, 0, 1.7),
        ['u'] = new(330, 950, 2240, 0.9, 0, 0, 1.4),
        ['y'] = new(290, 2150, 2900, 0.7, 0, 0, 1),
        ['w'] = new(300, 650, 2200, 0.6, 0, 0, 0.8),
        ['l'] = new(360, 1250, 2700, 0.55, 0, 0, 0.8),
        ['r'] = new(370, 1150, 1600, 0.6, 0, 0, 0.8),
        ['m'] = new(250, 1000, 2200, 0.4, 0, 0, 0.9),
        ['n'] = new(250, 1550, 2500, 0.4, 0, 0, 0.8),
        ['v'] = new(260, 1100, 2300, 0.35, 0.1, 2600, 0.7),
        ['z'] = new(260, 1500, 2500, 0.3, 0.2, 4200, 0.7),
        ['s'] = new(300, 1500, 2500, 0, 0.35, 4800, 0.9),
        ['f'] = new(300, 1100, 2300, 0, 0.22, 3200, 0.8),
        ['h'] = new(500, 1500, 2500, 0.05, 0.18, 1500, 0.6),
        ['b'] = new(250, 900, 2200, 0.12, 0, 0, 0.6),
        ['d'] = new(250, 1700, 2600, 0.12, 0, 0, 0.6),
        ['g'] = new(250, 1900, 2300, 0.12, 0, 0, 0.6),
        ['p'] = new(300, 900, 2200, 0, 0.02, 900, 0.7),
        ['t'] = new(300, 1700, 2600, 0, 0.05, 3800, 0.7),
        ['k'] = new(300, 1900, 2300, 0, 0.04, 1900, 0.7),
        [' '] = new(450, 1500, 2500, 0, 0, 0, 0.8),
        [','] = new(450, 1500, 2500, 0, 0, 0, 2.5),
        ['.'] = new(450, 1500, 2500, 0, 0, 0, 5),
        ['/'] = new(450, 1500, 2500, 0, 0.35, 1900, 0.4),
    };

    private static readonly int[] Melody = [0, 3, -2, 2, 0, 5, -2, 0, 3, -4];

    private readonly Value _pitch;
    private readonly double _range;
    private readonly List<Spoken> _spoken = [];

    /// <param name="pitch">How high the voice lies.</param>
    /// <param name="pace">Letters a second.</param>
    /// <param name="range">How lively it is: 0 speaks on one tone, 1 moves by a few notes.</param>
    /// <param name="words">What it says; commas and points are pauses, "/" is the switch of the radio.</param>
    public Speech(Value pitch, double pace, double range, IEnumerable<string> words)
    {
        (_pitch, _range) = (pitch, range);
        var (time, syllable) = (0.0, 0);
        var last = '\0';
        foreach (var letter in Sounded(string.Join(' ', words) + '.'))
        {
            if (letter == last)
                continue;
            last = letter;
            var sound = Letters[letter];
            if (sound.Length >= 1.3 && sound.Voice > 0)
                syllable++;
            _spoken.Add(new(sound, time, Melody[syllable % Melody.Length]));
            time += sound.Length / pace;
        }
        Rings = time;
    }

    public override double Rings { get; }

    public override void Run(Span<float> sound, Take take)
    {
        var mouth = new[] { new Resonance(70), new Resonance(100), new Resonance(140) };
        var hiss = new Resonance(900);
        var (index, phase, step, tone) = (0, 0.0, 0.0, 0.0);
        var now = _spoken[0].Letter with { Voice = 0, Breath = 0 };
        for (var i = 0; i < sound.Length; i++)
        {
            if (i % Pace == 0)
            {
                var time = take.TimeOf(i);
                while (index + 1 < _spoken.Count && _spoken[index + 1].Time <= time)
                    index++;
                var wanted = _spoken[index];
                // The mouth needs a moment to get to the next letter.
                now = now.Towards(wanted.Letter, 1440.0 / take.Rate);
                tone += (wanted.Tone * _range - tone) * 0.02;
                step = take.At(_pitch, i) * Math.Pow(2, (tone - 3 * _range * time / Rings) / 12) / take.Rate;
                mouth[0].Tune(now.Low, take.Rate);
                mouth[1].Tune(now.Middle, take.Rate);
                mouth[2].Tune(now.High, take.Rate);
                hiss.Tune(Math.Max(now.Hiss, 800), take.Rate);
            }
            phase += step;
            phase -= Math.Floor(phase);
            // The cords open slowly and snap shut.
            var cords = phase < 0.6 ? phase * phase * (0.6 - phase) * 27 - 0.29 : -0.29;
            var breath = take.Noise(i);
            var voice = now.Voice * (cords + 0.06 * breath);
            sound[i] += (float)(mouth[0].Run(voice) + 0.6 * mouth[1].Run(voice) + 0.35 * mouth[2].Run(voice) + now.Breath * hiss.Run(breath));
        }
    }

    /// <summary>Writes letters that sound like others as those, and leaves out what has no sound.</summary>
    private static IEnumerable<char> Sounded(string text) => text.ToLowerInvariant()
        .Replace("th", "z").Replace("sh", "s").Replace("ch", "ts").Replace("ee", "i").Replace("oo", "u").Replace("ou", "au").Replace("igh", "ai")
        .Select(letter => letter switch { 'c' or 'q' or 'x' => 'k', 'j' => 'z', '?' or '!' or ':' => '.', _ => letter })
        .Where(Letters.ContainsKey);

    private sealed record Spoken(Letter Letter, double Time, int Tone);

    private readonly record struct Letter(double Low, double Middle, double High, double Voice, double Breath, double Hiss, double Length)
    {
        public Letter Towards(Letter next, double share) => next with
        {
            Low = Low + (next.Low - Low) * share,
            Middle = Middle + (next.Middle - Middle) * share,
            High = High + (next.High - High) * share,
            Voice = Voice + (next.Voice - Voice) * share * 1.5,
            Breath = Breath + (next.Breath - Breath) * share * 2,
            Hiss = next.Breath > 0 ? next.Hiss : Hiss,
        };
    }

    /// <summary>Rings at one pitch, as a part of the mouth does.</summary>
    private sealed class Resonance(double width)
    {
        private double _a;
        private double _b;
        private double _gain;
        private double _last;
        private double _before;

        public void Tune(double pitch, int rate)
        {
            var keep = Math.Exp(-Math.PI * width / rate);
            _a = 2 * keep * Math.Cos(2 * Math.PI * pitch / rate);
            _b = -keep * keep;
            _gain = (1 - keep * keep) * Math.Sin(2 * Math.PI * pitch / rate) * 4;
        }

        public double Run(double input)
        {
            var now = _gain * input + _a * _last + _b * _before;
            (_last, _before) = (now, _last);
            return now;
        }
    }
}
