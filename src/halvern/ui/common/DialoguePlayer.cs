using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;

namespace Halvern;

using Engine;
using Tarn;
using Tarn.Collections;

/// <summary>
/// The dialogue box: shows who speaks, types what is said and waits for a touch after each line. Lines that don't fit
/// scroll up.
/// </summary>
public sealed class DialoguePlayer : Component
{
    /// <summary>Disturbs the portrait; no other picture may share it.</summary>
    internal Material _noise = null!;

    /// <summary>Shows the portrait as an old recording.</summary>
    internal Material _lobbyBackground = null!;

    internal Image _portrait = null!;
    internal Text _rank = null!;
    internal Text _name = null!;
    internal Text _text = null!;
    internal int _charsPerSec = 30;

    /// <summary>Seconds after the typing in which touches don't count yet.</summary>
    internal float _typingCompleteDelay = 0.3f;

    internal Image[] _volumeUnitMeterDots = [];

    /// <summary>Moves the dots; it is active while somebody speaks.</summary>
    internal SceneObject? _volumeUnitMeter;

    private readonly HashSet<Sprite> _loadedSprites = [];
    private Action? _onClose;
    private bool _isClicked;
    private FrameTask? _disturbance;

    /// <summary>Plays a dialogue from its first line.</summary>
    /// <param name="records">The lines.</param>
    /// <param name="onClose">Called once, after the last line or when the player skips the rest.</param>
    public void Show(IReadOnlyList<DialogueRecord> records, Action? onClose)
    {
        this.StopTasks();
        Clear();
        _onClose = onClose;
        this.StartTask(Loop(records));
    }

    public void OnClick()
    {
        if (IsShown)
            _isClicked = true;
    }

    public void OnClickSkip()
    {
        if (!IsShown)
            return;
        var onClose = _onClose;
        this.StopTasks();
        Clear();
        UISoundManager.Instance.Play(UISounds.Back);
        onClose?.Invoke();
    }

    /// <summary>Empties the box and forgets whom to call.</summary>
    public void Clear()
    {
        _portrait.Sprite = null;
        _rank.Value = _name.Value = _text.Value = "";
        _onClose = null;
        _isClicked = false;
        SetSpeaking(false);
        foreach (var sprite in _loadedSprites)
            Resources.Release(sprite);
        _loadedSprites.Clear();
    }

    /// <param name="value">How loud the voice is, from 0 to 1.</param>
    public void OnVolumeUnitMeterValueChanged(float value)
    {
        var lit = (int)MathF.Ceiling(value * _volumeUnitMeterDots.Length);
        for (var i = 0; i < _volumeUnitMeterDots.Length; i++)
            _volumeUnitMeterDots[i].Alpha = i < lit - 1 ? 1 : i == lit - 1 ? 0.5f : 0;
    }

    protected override void OnDisabled() => Clear();

    private bool IsShown => Enabled && SceneObject.ActiveInScene;

    private IEnumerator Loop(IReadOnlyList<DialogueRecord> records)
    {
        foreach (var record in records)
        {
            ShowSpeaker(record);
            if (record._soundPlayPosition == DialogueRecord.SoundPlayPosition.Front)
                UISoundManager.Instance.Play(record.SoundUniqueId);
            SetSpeaking(true);
            yield return Typewrite(record.Text);
            SetSpeaking(false);
            if (record._soundPlayPosition == DialogueRecord.SoundPlayPosition.Rear)
                UISoundManager.Instance.Play(record.SoundUniqueId);

            // Whoever has cut the typing short has looked at the line already.
            if (!_isClicked)
                yield return new WaitForUnscaledSeconds(_typingCompleteDelay);
            _isClicked = false;
            yield return Wait.Until(() => _isClicked);

            _disturbance?.Stop();
            _isClicked = false;
        }

        var onClose = _onClose;
        _onClose = null;
        onClose?.Invoke();
    }

    private void SetSpeaking(bool isSpeaking)
    {
        if (_volumeUnitMeter is not null)
            _volumeUnitMeter.Active = isSpeaking;
        if (!isSpeaking)
            OnVolumeUnitMeterValueChanged(0);
    }

    private void ShowSpeaker(DialogueRecord record)
    {
        (_rank.Value, _name.Value, _text.Value) = (record.Rank, record.Name, "");
        _portrait.Sprite = record.PortraitPath == "" ? null : Resources.Load<Sprite>(record.PortraitPath);
        _portrait.Enabled = _portrait.Sprite is not null;
        if (_portrait.Sprite is null)
            return;

        _loadedSprites.Add(_portrait.Sprite);
        _portrait.Material = record._portraitEffect switch
        {
            DialogueRecord.PortraitEffect.Noise => _noise,
            DialogueRecord.PortraitEffect.Gray => _lobbyBackground,
            _ => Material.Default,
        };
        if (record._portraitEffect == DialogueRecord.PortraitEffect.Noise)
            _disturbance = this.StartTask(Noise());
    }

    /// <summary>Types a text; each line's first letter comes at once. A touch shows its end and stays pending.</summary>
    private IEnumerator Typewrite(string text)
    {
        var lines = Break(text);
        var letterTime = 1f / _charsPerSec;
        var (clock, top) = (0f, 0);
        for (var current = 0; current < lines.Length; current++)
        {
            while (top < current && !Fits(lines[top..(current + 1)]))
                top++;
            var above = string.Concat(lines[top..current].Select(line => line.Text + "\n"));
            var line = lines[current].Text;
            for (var typed = 1; typed <= line.Length; typed++)
            {
                _text.Value = above + line[..typed];
                for (; typed < line.Length && clock < letterTime; clock += Clock.RealFrameSeconds)
                {
                    yield return null;
                    if (!_isClicked)
                        continue;
                    ShowEnd(lines);
                    yield break;
                }
                if (typed < line.Length)
                    clock -= letterTime;
            }
        }
        _isClicked = false;
    }

    /// <summary>Shows as many of the last lines as fit.</summary>
    private void ShowEnd(Line[] lines)
    {
        var top = Math.Max(lines.Length - 1, 0);
        while (top > 0 && Fits(lines[(top - 1)..]))
            top--;
        _text.Value = string.Join('\n', lines[top..].Select(line => line.Text));
    }

    private Line[] Break(string text)
    {
        var lines = _text.LinesOf(text);
        return [.. lines.Select((line, i) => new Line(
            text[line.First..(i + 1 < lines.Count ? lines[i + 1].First : text.Length)].Replace("\n", "", StringComparison.Ordinal),
            line.Height))];
    }

    private bool Fits(Line[] lines) => lines.Sum(line => line.Height) <= _text.SceneObject.Rectangle.Height;

    /// <summary>Disturbs the portrait in bursts, with quiet pauses between them.</summary>
    private IEnumerator Noise()
    {
        var noiseWidth = _noise.GetTexture("_NoiseTex")?.Width ?? 1;
        var offset = 0f;
        _noise.SetFloat("_Scale", 1.5f);
        for (var burst = 4; !_isClicked; burst = Chance.Between(3, 6))
        {
            for (; burst > 0 && !_isClicked; burst--)
            {
                Glitch.Disturb(
                    _noise,
                    new((0.5f + Chance.Between(0, (int)noiseWidth)) / noiseWidth, offset),
                    Chance.Between(5f, 10f) / _portrait.SceneObject.Rectangle.Width,
                    Chance.Between(0.02f, 0.05f));
                offset += 0.05f;
                yield return new WaitForUnscaledSeconds(Chance.Between(0.02f, 0.04f));
            }
            Glitch.Calm(_noise);
            yield return new WaitForUnscaledSeconds(Chance.Between(0.2f, 0.4f));
        }
    }

    private readonly record struct Line(string Text, float Height);
}
