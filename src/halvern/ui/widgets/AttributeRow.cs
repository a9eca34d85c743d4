using System.Collections;

namespace Halvern;

using Engine;
using Tarn;

/// <summary>A line with a name that slides in from the left and a value that slides in from the right.</summary>
public abstract class AttributeRow : AttributeLine
{
    private const float Way = 5;

    internal Text _name = null!;
    internal Text _value = null!;

    private (float Name, float Value)? _places;

    private protected IEnumerator SlideIn(Reveal reveal)
    {
        var places = _places ??= (_name.SceneObject.Rectangle.X, _value.SceneObject.Rectangle.X);
        SetAlpha(0);
        yield return reveal.Wait();
        yield return reveal.To(
            share =>
            {
                _name.SceneObject.Rectangle.X = places.Name - Way * (1 - share);
                _value.SceneObject.Rectangle.X = places.Value + Way * (1 - share);
                SetAlpha(share);
            },
            easing: EasingFunctionType.ExpoOut);
    }

    private protected virtual void SetAlpha(float alpha) => _name.Alpha = _value.Alpha = alpha;
}
