/*
 * Changes single channels of a material's colour property by reading the colour, replacing the
 * channels in that copy and writing it back under the same number. The overloads with a number do
 * this work. Those with a name get the number from Material.NumberOf and pass it on, so both kinds
 * follow the same path.
 */
using Engine;

namespace Tarn;

/// <summary>As <see cref="ColorExtensionMethods"/>, for the colour properties of a material by name or number.</summary>
public static class MaterialExtensionMethods
{
    extension(Material material)
    {
        // Replaces all four channels, so it needs no read of the old colour.
        public void SetColor(int propertyId, float red, float green, float blue, float alpha) => material.SetColor(propertyId, new Color(red, green, blue, alpha));
        public void SetColorA(int propertyId, float alpha) => material.SetColor(propertyId, material.GetColor(propertyId) with { A = alpha });
        public void SetColorR(int propertyId, float red) => material.SetColor(propertyId, material.GetColor(propertyId) with { R = red });
        public void SetColorG(int propertyId, float green) => material.SetColor(propertyId, material.GetColor(propertyId) with { G = green });
        public void SetColorB(int propertyId, float blue) => material.SetColor(propertyId, material.GetColor(propertyId) with { B = blue });
        // Only the alpha comes from the material; the alpha of the colour passed in is dropped.
        public void SetColorRGB(int propertyId, Color color) => material.SetColor(propertyId, color with { A = material.GetColor(propertyId).A });
        public void SetColorRGB(int propertyId, float red, float green, float blue) => material.SetColorRGB(propertyId, new Color(red, green, blue));
        // Gives the three channels the same value, which makes a grey, and ends in the Color
        // overload that keeps the alpha.
        public void SetColorRGB(int propertyId, float value) => material.SetColorRGB(propertyId, value, value, value);

        // The name is looked up on each call. Code that sets the same property often can call
        // NumberOf once and use the overloads with a number.
        public void SetColor(string propertyName, float red, float green, float blue, float alpha) => material.SetColor(Material.NumberOf(propertyName), red, green, blue, alpha);
        public void SetColorA(string propertyName, float alpha) => material.SetColorA(Material.NumberOf(propertyName), alpha);
        public void SetColorR(string propertyName, float red) => material.SetColorR(Material.NumberOf(propertyName), red);
        public void SetColorG(string propertyName, float green) => material.SetColorG(Material.NumberOf(propertyName), green);
        public void SetColorB(string propertyName, float blue) => material.SetColorB(Material.NumberOf(propertyName), blue);
        public void SetColorRGB(string propertyName, Color color) => material.SetColorRGB(Material.NumberOf(propertyName), color);
        public void SetColorRGB(string propertyName, float red, float green, float blue) => material.SetColorRGB(Material.NumberOf(propertyName), red, green, blue);
        public void SetColorRGB(string propertyName, float value) => material.SetColorRGB(Material.NumberOf(propertyName), value);
    }
}
