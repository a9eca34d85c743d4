namespace Halvern.Battle.UI;

using Engine;

/// <summary>Leads a graphic from colour to colour, also in a pause, with one tween for its whole life.</summary>
internal sealed class ColorFade
{
    private readonly Graphic _graphic;
    private readonly Tween<Color> _tween;
    private Color _target;

    public ColorFade(Graphic graphic, float seconds)
    {
        _graphic = graphic;
        _target = Own = graphic.Color;
        _tween = graphic.ColorTo(Own, seconds);
        _tween.OnRealTime().Kill();
    }

    /// <summary>The colour that it had at first.</summary>
    public Color Own { get; }

    public void To(Color target) => _tween.Restart(_graphic.Color, _target = target);

    /// <summary>Jumps to a colour and fades on from there.</summary>
    public void From(Color color) => _tween.Restart(_graphic.Color = color, _target);
}
