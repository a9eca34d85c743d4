using System;
using System.Collections;

namespace Halvern.Battle;

using Engine;

// How a line is shown and spoken.
public sealed partial class OperatingSystem
{
    /// <summary>What the panel has above and below its text.</summary>
    private const float TextMargins = 53;

    // The portrait flashes, the panel grows, and meanwhile name and line are typed.
    private const float FlashSeconds = 0.08f;
    private const float TypingStart = 0.2f;

    internal SceneObject _panel = null!;
    internal Image _portrait = null!;
    internal Text _name = null!;
    internal Text _string = null!;

    /// <summary>Game seconds for which a line stays; with 0 it stays until it is hidden.</summary>
    internal float _operatorPanelLifeTime = 3;

    internal Color _physicalColor = Palette.Physical;
    internal Color _opticalColor = Palette.Optical;
    internal Color _forceFieldColor = Palette.Stone;
    internal Color _coreTechColor = Palette.Core;
    internal Color _operatorColor = Color.Hex("#7882E6");

    private AudioSource _operatingAudioSource = null!;
    private Speaker _operator;
    private TimerHandle _panelLifeTimerHandle;
    private Tween? _opening;
    private float _originPanelWidth;
    private bool _isOperatingStringShow;

    protected override void OnCreated()
    {
        _operatingAudioSource = Require<AudioSource>();
        _originPanelWidth = _panel.Rectangle.Width;
        _panel.Active = false;
        // Read now, so that a line in mid-fight finds its portrait.
        Resources.LoadAll<Sprite>("OperatingPortraits");
    }

    protected override void OnLateFrame(float seconds)
    {
        if (_messageQueue.Count == 0 || _isOperatingStringShow)
            return;

        var line = _messageQueue[0];
        _messageQueue.RemoveAt(0);
        ShowPanel(line);
    }

    private void ShowPanel(Line line)
    {
        _isOperatingStringShow = true;
        UISoundManager.Instance.Play(UISounds.OperatorNotice);
        var (name, portrait, color) = line.Priority switch
        {
            PriorityType.Enhance_Physical => (Heading(line), "oper_mod_physical", _physicalColor),
            PriorityType.Enhance_CoreTech => (Heading(line), "oper_mod_core", _coreTechColor),
            PriorityType.Enhance_Optical => (Heading(line), "oper_mod_optical", _opticalColor),
            PriorityType.Enhance_ForceField => (Heading(line), "oper_mod_f_field", _forceFieldColor),
            _ => (StringTable.GetText($"Speaker_{_operator.Name}"), _operator.Portrait, _operatorColor),
        };
        (_portrait.Sprite, _name.Color) = (Resources.Load<Sprite>($"OperatingPortraits/{portrait}"), color);
        Open(name, line.Text);
        Speak(line);
        if (line.Priority == PriorityType.Durability)
            _panel.Transform.Shake(seconds: 1.5f, new(12, 12, 0), shakes: 23, randomness: 10).Eased(Ease.ExpoOut);
        TimerManager.Instance.SetTimer(ref _panelLifeTimerHandle, HidePanel, _operatorPanelLifeTime);

        static string Heading(Line line) => StringTable.GetText(line.Priority.ToString());
    }

    private void Open(string name, string text)
    {
        _opening?.Kill();
        _string.Value = text;
        var height = MathF.Max(_string.PreferredHeight + TextMargins, _portrait.SceneObject.Rectangle.Height);
        _panel.Rectangle.SizeDelta = default;
        _panel.Active = true;
        _opening = new Sequence(_panel)
            .Append(_portrait.ColorTo(Color.Black, FlashSeconds))
            .Append(_portrait.ColorTo(Color.White, FlashSeconds))
            .Append(_panel.Rectangle.GrowTo(new(_originPanelWidth, height), Reveal.Duration))
            .Insert(TypingStart, _name.Type(name, seconds: 0.2f))
            .Insert(TypingStart, _string.Type(text, seconds: 0.7f))
            .OnRealTime();
    }

    private void HidePanel()
    {
        TimerManager.Instance.ClearTimer(_panelLifeTimerHandle);
        _opening?.Kill();
        _panel.Active = _isOperatingStringShow = false;
    }

    private void Speak(Line line)
    {
        var voice = line.Priority switch
        {
            PriorityType.Durability => _operator.Voice(1),
            PriorityType.Wave => _operator.Voice(2 + Chance.Between(0, 10000) % 2),
            PriorityType.Tutorial => line.Voice,
            _ => null,
        };
        if (voice is null)
            return;
        this.StopTasks();
        this.StartTask(PlayVoiceFrameTask(voice));
    }

    private IEnumerator PlayVoiceFrameTask(string voicePath)
    {
        if (_operatingAudioSource.Clip is { } spoken)
            Resources.Release(spoken);
        _operatingAudioSource.Clip = null;

        var path = Constants.VoiceRoot + Argument.NotEmpty(voicePath, "VoicePath");
        yield return GameResources.RequireLater<AudioClip>(path, voice => _operatingAudioSource.Clip = voice);
        _operatingAudioSource.Play();
    }

    private readonly record struct Speaker(string Name, string Portrait, string VoiceName)
    {
        public static Speaker Named(string name) => name switch
        {
            "James" => new(name, "oper_cha_james", "James"),
            "Marion" => new(name, "oper_cha_marion", "Marion"),
            // Fred has no voice of his own: he borrows the captain's.
            "Fred" => new(name, "oper_cha_frederick", "James"),
            _ => throw new ArgumentException("오퍼레이터 포트레이트가 없는 이름입니다. 확인해 주세요.", nameof(name)),
        };

        public string Voice(int number) => $"Operator_{VoiceName}_{number}";
    }
}
