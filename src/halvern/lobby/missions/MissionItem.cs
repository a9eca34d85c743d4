using System.Collections;

namespace Halvern.LobbyNew;

using Engine;
using Tarn;

/// <summary>The button of a mission: locked, chosen, cleared or open, whichever applies first.</summary>
public sealed class MissionItem : ChoiceItem
{
    private const float RingDegreesPerSecond = -36;

    private static readonly Color HalfWhite = Color.White.WithAlpha(0.5f);

    internal Text _missionNumber = null!;
    internal Image _playIcon = null!;
    internal Image _lockIcon = null!;

    /// <summary>The outer ring of all but cleared missions; that of the chosen one turns.</summary>
    internal Image _circleDecoType1 = null!;

    /// <summary>The outer ring of a cleared mission.</summary>
    internal Image _circleDecoType2 = null!;

    internal Image _arrow = null!;

    /// <summary>Its colour tells how the mission stands.</summary>
    internal Image _outline1 = null!;

    internal Image _outline2 = null!;
    internal MissionResultItem _resultItem = null!;

    private bool _isCleared;

    public void Init() => _resultItem.Init();

    public void Set(bool isLocked, bool isCleared, int rank, float bestTime)
    {
        (_isLocked, _isCleared) = (isLocked, isCleared);
        _resultItem.Set(isCleared, rank, bestTime);
        Set();
    }

    private protected override IEnumerator Entrance()
    {
        HideMarks();
        _resultItem.Show();
        yield return FrameTasks.To(CloseIn, Reveal.Duration, EasingFunctionType.ExpoOut);
    }

    private protected override void Redraw()
    {
        HideMarks();
        _circleDecoType1.Transform.LocalAngles = default;
        if (_isLocked)
        {
            FadeIn(_lockIcon, ring: _circleDecoType1, HalfWhite, outline: HalfWhite);
        }
        else if (IsOn)
        {
            FadeIn(_playIcon, ring: _circleDecoType1, Palette.Holo, outline: Color.White);
            this.StartTask(FrameTasks.Rotate(_circleDecoType1.Transform, RingDegreesPerSecond));
        }
        else if (_isCleared)
        {
            FadeIn(_missionNumber, ring: _circleDecoType2, Palette.Line, outline: Palette.Line);
        }
        else
        {
            FadeIn(_missionNumber, ring: _circleDecoType1, HalfWhite, outline: HalfWhite);
        }
    }

    private void HideMarks() => Hide(_missionNumber, _playIcon, _lockIcon, _circleDecoType1, _circleDecoType2);

    private void CloseIn(float t)
    {
        _arrow.Alpha = t;
        _arrow.SceneObject.Rectangle.Height = float.Lerp(152, 102, t);
        _outline1.Alpha = 0.5f * t;
        _outline1.SceneObject.Rectangle.Width = float.Lerp(152, 112, t);
        _outline2.Alpha = t;
        _outline2.Transform.LocalScale = new(float.Lerp(1.5f, 1, t));
    }

    private void FadeIn(Graphic mark, Image ring, Color ringColor, Color outline)
    {
        ring.Color = ringColor;
        FadeIn(mark);
        FadeIn(ring, ringColor.A);
        this.StartTask(FrameTasks.To(color => _outline1.Color = color, Reveal.Interval, _outline1.Color, outline));
    }
}
