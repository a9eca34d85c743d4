/*
 * A setter for part of the colour reads the target's Color, replaces the given channels in that
 * copy and assigns the whole value back. The RGB overloads lead from one value to three and then
 * to a Color.
 */
using Engine;

namespace Tarn;

/// <summary>Sets some channels of the colour of a graphic, a sprite or a material and keeps the others.</summary>
public static class ColorExtensionMethods
{
    extension(IColored target)
    {
        public void SetColor(Color color) => target.Color = color;
        public void SetColor(float red, float green, float blue, float alpha) => target.Color = new(red, green, blue, alpha);
        public void SetColorA(float alpha) => target.Color = target.Color with { A = alpha };
        public void SetColorR(float red) => target.Color = target.Color with { R = red };
        public void SetColorG(float green) => target.Color = target.Color with { G = green };
        public void SetColorB(float blue) => target.Color = target.Color with { B = blue };
        public void SetColorRGB(Color color) => target.Color = color with { A = target.Color.A };
        // The alpha of the Color built here has no effect, since the overload it calls takes the
        // target's.
        public void SetColorRGB(float red, float green, float blue) => target.SetColorRGB(new Color(red, green, blue));
        public void SetColorRGB(float value) => target.SetColorRGB(value, value, value);
    }
}
