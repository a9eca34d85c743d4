using System.Collections;
using System.Collections.Generic;
using System.Linq;
using System.Text.RegularExpressions;

namespace Halvern.LobbyNew;

using Engine;

// What the lower panel says about the chosen mission.
public sealed partial class MissionMenu
{
    private static readonly Regex _colorTagRegex = new(@"(?<startTag><color=#([0-9A-Fa-f]{6}|[0-9A-Fa-f]{8})>)(?<value>[\s\S]*?)(?<endTag></color>)");

    internal Image _missionDescriptionPortrait = null!;
    internal Text _missionTitle = null!;
    internal Text _missionDescription = null!;
    internal int _charsPerSec = 30;
    internal Image _missionTipIcon = null!;
    internal Text _missionTip = null!;
    internal Sprite _missionTipPhysicalIcon = null!;
    internal Sprite _missionTipOpticalIcon = null!;

    private FrameTask? _typewriteFrameTask;
    private FrameTask? _blinkTipIconFrameTask;

    /// <summary>A text as it stands after each letter. Colour tags take no time and are closed at every step.</summary>
    internal static IEnumerable<string> TypingStages(string text)
    {
        var typed = 0;
        foreach (Match run in _colorTagRegex.Matches(text))
        {
            while (typed < run.Index)
                yield return text[..++typed];

            var letters = run.Groups["value"];
            for (var count = 1; count <= letters.Length; count++)
                yield return text[..(letters.Index + count)] + run.Groups["endTag"].Value;
            typed = run.Index + run.Length;
        }
        while (typed < text.Length)
            yield return text[..++typed];
    }

    internal void Describe(MissionData mission, bool isCleared, bool isAnimated)
    {
        _typewriteFrameTask?.Stop();
        _blinkTipIconFrameTask?.Stop();

        _missionTitle.Value = mission.Title;
        ShowPortrait(isCleared ? mission.ClearDescriptionPortraitPath : mission.DescriptionPortraitPath);
        ShowTip(mission.TipIcon);
        var description = isCleared ? mission.ClearDescription : mission.Description;
        if (!isAnimated)
        {
            _missionDescription.Value = description;
            return;
        }

        _typewriteFrameTask = this.StartTask(TypewriteDescriptionFrameTask(description));
        _blinkTipIconFrameTask = this.StartTask(Steps.Blink(_missionTipIcon));
    }

    private void ShowPortrait(string path)
    {
        if (_missionDescriptionPortrait.Sprite is { } last)
            Resources.Release(last);
        _missionDescriptionPortrait.Sprite = path == "" ? null : Resources.Load<Sprite>(path);
        _missionDescriptionPortrait.Alpha = path == "" ? 0 : 1;
    }

    private void ShowTip(DamagePropertyType damage)
    {
        if (damage is not (DamagePropertyType.Physical or DamagePropertyType.Optical))
            return;

        _missionTip.Value = StringTable.GetText($"MissionMenu_Tip_{damage}");
        (_missionTipIcon.Sprite, _missionTipIcon.Color, _missionTip.Color) = damage == DamagePropertyType.Optical
            ? (_missionTipOpticalIcon, Palette.Optical, Palette.OpticalText)
            : (_missionTipPhysicalIcon, Palette.Physical, Palette.PhysicalText);
    }

    private IEnumerator TypewriteDescriptionFrameTask(string text)
    {
        var (step, elapsed) = (1f / _charsPerSec, 0f);
        foreach (var stage in TypingStages(WithLineBreaks(text)))
        {
            _missionDescription.Value = stage;
            for (; elapsed < step; elapsed += Clock.FrameSeconds)
                yield return null;
            elapsed -= step;
        }
    }

    /// <summary>Ends the lines where they will end, so that no word jumps to the next one while it is typed.</summary>
    internal string WithLineBreaks(string text) =>
        _missionDescription.LinesOf(text).Skip(1).Reverse().Aggregate(text, (broken, line) => broken.Insert(line.First, "\n"));
}
