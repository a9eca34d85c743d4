using Engine;

namespace Halvern.Templates;

/// <summary>The colours beyond the <see cref="Palette"/> that several families of effects share.</summary>
internal static class EffectColors
{
    public static readonly Color Fire = Color.Hex("#FF7A2E");

    /// <summary>The hot core of whatever a Flenarret does.</summary>
    public static readonly Color PaleViolet = Color.Hex("#E3C8FF");
}
