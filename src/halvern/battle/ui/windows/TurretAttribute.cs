/*
 * Shows one attribute as name and value, with the same sprite on both halves of its ground; Show
 * unfolds the ground vertically while the inherited SlideIn runs beside it.
 */
namespace Halvern.Battle.UI;

using Engine;
using Tarn;

/// <summary>A row of the turret window's panel; every other one has a lighter ground.</summary>
public sealed class TurretAttribute : AttributeRow
{
    internal bool _ignoreTimeScale;
    internal Sprite _backgroundSprite = null!;
    internal Sprite _highlightedBackgroundSprite = null!;
    internal Rectangle _background = null!;
    internal Image _leftBackground = null!;
    internal Image _rightBackground = null!;

    public void Set(string name, string value, bool isHighlighted)
    {
        (_name.Value, _value.Value) = (name, value);
        _leftBackground.Sprite = _rightBackground.Sprite = isHighlighted ? _highlightedBackgroundSprite : _backgroundSprite;
    }

    public override void Show()
    {
        var reveal = new Reveal(_ignoreTimeScale);
        // Ends a showing that is still under way, or two tweens would set the same scale.
        this.StopTasks();
        this.StartTask(reveal.To(_background.SetLocalScaleY, easing: EasingFunctionType.ExpoInOut));
        this.StartTask(SlideIn(reveal));
    }
}
