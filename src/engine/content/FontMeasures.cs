using System.Collections.Generic;
using System.IO;
using System.Linq;

namespace Engine;

/// <summary>How much room a font's characters take, as fractions of the font size.</summary>
/// <param name="Ascent">From the baseline up.</param>
/// <param name="Descent">From the baseline down, positive.</param>
/// <param name="Advances">By character code; NaN where the font has no picture for it.</param>
/// <param name="Kerning">What two neighbours move together, by <see cref="Pair"/>.</param>
public sealed record FontMeasures(float Ascent, float Descent, float[] Advances, IReadOnlyDictionary<int, float> Kerning)
{
    public const string Ending = ".measures";
    private const string Mark = "FNT1";

    public bool Has(char character) => character < Advances.Length && !float.IsNaN(Advances[character]);

    public float AdvanceOf(char character) => Has(character) ? Advances[character] : 0;

    public float KerningOf(char left, char right) => Kerning.GetValueOrDefault(Pair(left, right));

    public static int Pair(char left, char right) => left << 16 | right;

    public static FontMeasures Read(string path) => ContentFile.Read(path, Mark, reader => new FontMeasures(
        reader.ReadSingle(), reader.ReadSingle(), reader.ReadArray<float>(),
        reader.ReadArray<KeyValuePair<int, float>>().ToDictionary()));

    public void Write(Stream target) => ContentFile.Write(target, Mark, writer =>
    {
        writer.Write(Ascent);
        writer.Write(Descent);
        writer.WriteArray(Advances);
        writer.WriteArray(Kerning.ToArray());
    });
}
