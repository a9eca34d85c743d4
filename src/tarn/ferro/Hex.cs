using System;

namespace Ferro.Util;

/// <summary>Bytes as hexadecimal text and back.</summary>
public static class Hex
{
    public static string ToString(byte[] buffer) => Convert.ToHexString(buffer);

    /// <summary>Reads pairs of digits in either case, unchecked; an odd last one is left out.</summary>
    public static byte[] FromString(string hex)
    {
        var bytes = new byte[hex.Length / 2];
        for (var i = 0; i < bytes.Length; i++)
            bytes[i] = (byte)(Digit(hex[2 * i]) << 4 | Digit(hex[2 * i + 1]));

        return bytes;
    }

    private static int Digit(char c) => c switch
    {
        <= '9' => c - '0',
        >= 'a' => c - 'a' + 10,
        _ => c - 'A' + 10,
    };
}
