using Engine;

namespace Halvern;

/// <summary>Stands behind the last letter of the text above it; it blinks once nothing more is typed.</summary>
internal sealed class Caret : Component
{
    private const float BlinkSeconds = 0.5f;

    private Text _text = null!;
    private Image _image = null!;
    private string _seen = "";
    private float _rest;

    /// <summary>A caret for a text that is placed from its upper left corner.</summary>
    public static SceneObject Of(float width, float height)
    {
        var place = Place.TopLeft(0, 0, width, height);
        place.Pivot = Anchor.Left;
        return new("Caret", place, new Image(Palette.Holo), new Caret());
    }

    protected override void OnCreated()
    {
        _text = SceneObject.Parent!.Require<Text>();
        _image = Require<Image>();
    }

    protected override void OnLateFrame(float seconds)
    {
        _rest += Clock.RealFrameSeconds;
        if (_seen != _text.Value)
        {
            (_seen, _rest) = (_text.Value, 0);
            SceneObject.Rectangle.AnchoredPosition = _text.End + new System.Numerics.Vector2(8, 0);
        }
        _image.Enabled = _seen.Length > 0 && _rest % (2 * BlinkSeconds) < BlinkSeconds;
    }
}
