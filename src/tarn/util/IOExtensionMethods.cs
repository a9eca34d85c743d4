/*
 * Copies what follows the current position of a reader's stream, leaving it at its end.
 */
using System.IO;

namespace Tarn;

public static class IOExtensionMethods
{
    /// <summary>All bytes that remain.</summary>
    public static byte[] ReadAllBytes(this BinaryReader reader)
    {
        using var rest = new MemoryStream();
        reader.BaseStream.CopyTo(rest);
        return rest.ToArray();
    }
}
