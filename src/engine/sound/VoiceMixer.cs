using System;
using System.Threading;

namespace Engine;

/// <summary>
/// Adds up everything that sounds. The game's thread hands voices over and the sound card's thread hands them back;
/// neither ever waits for the other.
/// </summary>
public sealed class VoiceMixer
{
    /// <summary>More than this at once is only noise.</summary>
    private const int VoiceCount = 64;

    /// <summary>The loudest sample that leaves the mixer; the card would cut off what is above 1.</summary>
    private const float Ceiling = 0.98f;

    /// <summary>Seconds in which the volume comes back after something too loud.</summary>
    private const float Recovery = 0.25f;

    private float _gain = 1;

    internal VoiceMixer()
    {
        for (var i = 0; i < VoiceCount; i++)
            Voices[i] = new();
    }

    internal Voice[] Voices { get; } = new Voice[VoiceCount];

    /// <summary>Fills the next piece of sound; called by the sound card, on its own thread.</summary>
    /// <param name="target">Left and right take turns.</param>
    /// <param name="rate">Pairs in a second.</param>
    public void Mix(Span<float> target, int rate)
    {
        target.Clear();
        foreach (var voice in Voices)
        {
            if (voice.IsTaken)
                voice.AddTo(target, rate);
        }
        Limit(target, rate);
    }

    /// <summary>Turns everything down as soon as it gets too loud, and slowly up again.</summary>
    private void Limit(Span<float> target, int rate)
    {
        var back = 1 / (Recovery * rate);
        for (var i = 0; i + 1 < target.Length; i += 2)
        {
            var peak = MathF.Max(MathF.Abs(target[i]), MathF.Abs(target[i + 1]));
            _gain = MathF.Min(1, _gain + back);
            if (peak * _gain > Ceiling)
                _gain = Ceiling / peak;
            target[i] *= _gain;
            target[i + 1] *= _gain;
        }
    }
}

/// <summary>
/// One clip that sounds. While it isn't taken it belongs to the game's thread, which fills it in and takes it;
/// from then on only the sound card's thread gives it back.
/// </summary>
internal sealed class Voice
{
    private bool _isTaken;
    private bool _isEnding;
    private bool _isHeld;
    private float _wantedGain;
    private SoundFile? _sound;
    private double _position;
    private float _gain;

    public AudioClip? Clip { get; private set; }

    public AudioSource? Source { get; private set; }

    /// <summary>Whether it sounds the source's own clip, not one played once over it.</summary>
    public bool IsOwnClip { get; private set; }

    private bool Loops { get; set; }

    public bool IsTaken => Volatile.Read(ref _isTaken);

    /// <summary>How loud it shall be from the next piece of sound on.</summary>
    public float Gain
    {
        set => Volatile.Write(ref _wantedGain, value);
    }

    public bool IsHeld
    {
        set => Volatile.Write(ref _isHeld, value);
    }

    public void Take(AudioSource source, AudioClip clip, bool loops, bool isOwnClip, float gain)
    {
        (Source, Clip, Loops, IsOwnClip) = (source, clip, loops, isOwnClip);
        (_isEnding, _isHeld, _wantedGain) = (false, false, gain);
        // A loop may begin in the middle of an echo; it comes up within the first piece of sound.
        (_sound, _position, _gain) = (null, 0, loops ? 0 : gain);
        Volatile.Write(ref _isTaken, true);
    }

    /// <summary>Lets go of what it sounded. Only while it isn't taken.</summary>
    public void Forget() => (Source, Clip) = (null, null);

    /// <summary>Fades out within the next piece of sound: a sudden end would click.</summary>
    public void End() => Volatile.Write(ref _isEnding, true);

    public void AddTo(Span<float> target, int rate)
    {
        // Asked in this order: the samples stand before the loading ends.
        var isLoading = Clip!.IsLoading;
        _sound ??= Clip.Samples;

        var isEnding = Volatile.Read(ref _isEnding);
        var isHeld = Volatile.Read(ref _isHeld);
        var isHeard = _position > 0 && _gain > 0;
        if (!isEnding && (isHeld && !isHeard || isLoading && _sound is null))
            return;

        var gain = isEnding || isHeld ? 0 : Volatile.Read(ref _wantedGain);
        var goesOn = _sound is not null && (isHeard || !isEnding) && Add(_sound, target, rate, gain);
        _gain = gain;
        if (!isEnding && goesOn)
            return;
        // Music is large; it must not stay in memory for an idle voice.
        _sound = null;
        Volatile.Write(ref _isTaken, false);
    }

    /// <returns>False when the clip is over.</returns>
    private bool Add(SoundFile sound, Span<float> target, int rate, float wantedGain)
    {
        var (samples, channels) = (sound.Samples, sound.Channels);
        var length = samples.Length / channels;
        var step = (double)sound.Rate / rate;
        var gain = _gain / 32768;
        var change = (wantedGain - _gain) / 32768 / (target.Length / 2);
        for (var i = 0; i + 1 < target.Length; i += 2, _position += step, gain += change)
        {
            if (_position >= length)
            {
                if (!Loops)
                    return false;
                _position %= length;
            }
            var index = (int)_position;
            var share = (float)(_position - index);
            var left = Read(samples, channels, length, index, share, 0) * gain;
            target[i] += left;
            target[i + 1] += channels == 1 ? left : Read(samples, channels, length, index, share, 1) * gain;
        }
        return true;
    }

    /// <summary>The curve through four neighbours, between the middle two.</summary>
    private float Read(short[] samples, int channels, int length, int index, float share, int channel)
    {
        float a, b, c, d;
        if (index > 0 && index < length - 2)
        {
            var first = (index - 1) * channels + channel;
            (a, b, c, d) = (samples[first], samples[first + channels], samples[first + 2 * channels], samples[first + 3 * channels]);
        }
        else
            (a, b, c, d) = (At(index - 1), At(index), At(index + 1), At(index + 2));

        return b + share / 2 * (c - a + share * (2 * a - 5 * b + 4 * c - d + share * (3 * (b - c) + d - a)));

        float At(int place) => Loops ? samples[(place + length) % length * channels + channel]
            : place >= 0 && place < length ? samples[place * channels + channel] : 0;
    }
}
