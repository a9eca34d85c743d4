/*
 * Gathers stateless helpers for checks, resource paths, parsing, angles and powers of two. The
 * path methods share Join and turn backslashes into slashes once the parts are joined. The list
 * parsers share TryParseArray, which splits the text and hands each trimmed piece to a parser for
 * one value; the vector parsers read a float list and then check its length. Parsing reports bad
 * text by returning false, while Join and HexToByte throw.
 */
using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Numerics;
using Engine;

namespace Tarn;

/// <summary>
/// The shape TryParseArray needs for one piece. On false the result may be null and must not be
/// used.
/// </summary>
public delegate bool TryParseDelegate<T>(string s, [MaybeNullWhen(false)] out T result);

/// <summary>Small helpers on text, paths, numbers and angles.</summary>
public static class Utils
{
    /// <summary>
    /// Shared by the list parsers so that a call doesn't make a new array; nothing may write to it.
    /// </summary>
    private static readonly char[] CommaSeparator = [','];

    /// <summary>Makes a check that logs its message and answers true when its condition doesn't hold.</summary>
    public static Func<bool, object, bool> Failed(Action<object> log) => (condition, message) =>
    {
        // The message is passed as an object and is not turned into text here, so a deferred one
        // from FormatWith costs no formatting while the condition holds.
        if (!condition)
            log(message);

        return !condition;
    };

    /// <summary>
    /// Binds the context once and reuses the simpler overload, so callers of the check pass only a
    /// condition and a message.
    /// </summary>
    public static Func<bool, object, bool> Failed<TContext>(Action<object, TContext> log, TContext context) =>
        Failed(message => log(message, context));

    /// <summary>Joins parts of a resource path with '/'. A part that begins with '/' drops those before it.</summary>
    public static string CombinePath(string path1, string path2) => Join(path1, path2).Replace('\\', '/');

    public static string CombinePath(string path1, string path2, string path3) =>
        CombinePath(Join(path1, path2), path3);

    public static string CombinePath(string path1, string path2, string path3, string path4) =>
        CombinePath(Join(Join(path1, path2), path3), path4);

    public static string CombinePath(string[] paths)
    {
        // Starting from empty text lets the first part through unchanged, since Join returns the
        // other side when one is empty. No parts give "".
        var result = "";
        foreach (var path in paths)
            result = Join(result, path);

        return result.Replace('\\', '/');
    }

    public static bool IsValidPath(string path) => !path.Contains('\0');

    /// <summary>
    /// Fits TryParseDelegate, so string lists can use TryParseArray too. Only null fails; empty
    /// text is a valid string.
    /// </summary>
    public static bool TryParseString(string? s, out string result)
    {
        result = s ?? "";
        return s != null;
    }

    public static bool TryParseVector2(string? s, out Vector2 result)
    {
        // The count must match exactly: "1, 2" gives (1, 2), while "1" and "1,2,3" fail and leave
        // zero.
        var isParsed = TryParseSingleArray(s, out var numbers) && numbers.Count == 2;
        result = isParsed ? new(numbers![0], numbers[1]) : Vector2.Zero;
        return isParsed;
    }

    public static bool TryParseVector3(string? s, out Vector3 result)
    {
        var isParsed = TryParseSingleArray(s, out var numbers) && numbers.Count == 3;
        result = isParsed ? new(numbers![0], numbers[1], numbers[2]) : Vector3.Zero;
        return isParsed;
    }

    /// <summary>Reads pairs of hex digits.</summary>
    public static bool TryParseBytes(string? hash, [NotNullWhen(true)] out byte[]? result)
    {
        result = null;
        // Empty text counts as a failure, not as an empty array.
        if (string.IsNullOrEmpty(hash) || hash.Length % 2 != 0)
            return false;

        foreach (var c in hash)
        {
            // Checked beforehand because Convert.FromHexString throws on a bad digit, and this
            // method has to return false. Both cases pass: "0aFF" gives 10 and 255.
            if (!IsHexDigit(c))
                return false;
        }

        result = Convert.FromHexString(hash);
        return true;
    }

    /// <summary>Splits a text and parses each piece that isn't empty; one bad piece fails the whole list.</summary>
    public static bool TryParseArray<T>(
        string? s, char[] separators, TryParseDelegate<T> tryParse, [NotNullWhen(true)] out List<T>? result)
    {
        result = null;
        // Null is treated as empty text, which yields no pieces and so fails. Empty pieces are
        // dropped before trimming: "1,,2" reads as 1 and 2, but in "1, ,2" the blank piece stays,
        // becomes "" and fails as a number.
        var pieces = (s ?? "").Split(separators, StringSplitOptions.RemoveEmptyEntries);
        if (pieces.Length == 0)
            return false;

        var values = new List<T>(pieces.Length);
        foreach (var piece in pieces)
        {
            if (!tryParse(piece.Trim(), out var value))
                return false;

            values.Add(value);
        }

        // Assigned only after all pieces have parsed, so a caller never gets a partial list.
        result = values;
        return true;
    }

    public static bool TryParseBoolArray(string? s, [NotNullWhen(true)] out List<bool>? result) =>
        TryParseArray(s, CommaSeparator, bool.TryParse, out result);

    public static bool TryParseIntArray(string? s, [NotNullWhen(true)] out List<int>? result) =>
        TryParseArray(s, CommaSeparator, TryParseInt, out result);

    public static bool TryParseSingleArray(string? s, [NotNullWhen(true)] out List<float>? result) =>
        TryParseArray(s, CommaSeparator, TryParseSingle, out result);

    public static bool TryParseStringArray(string? s, [NotNullWhen(true)] out List<string>? result) =>
        TryParseArray<string>(s, CommaSeparator, TryParseString, out result);

    /// <summary>
    /// Enum.TryParse also takes numbers, even ones no member has, so true doesn't prove that the
    /// value is a named member.
    /// </summary>
    public static bool TryParseEnum<T>(string? s, bool ignoreCase, out T result) where T : struct, Enum =>
        Enum.TryParse(s, ignoreCase, out result);

    public static bool TryParseEnum<T>(string? s, out T result) where T : struct, Enum =>
        TryParseEnum(s, ignoreCase: false, out result);

    /// <summary>
    /// The lambda carries ignoreCase, which TryParseDelegate has no place for. Splitting at commas
    /// comes first, so "A,B" gives two values, not one combined flag value.
    /// </summary>
    public static bool TryParseEnumArray<T>(string? s, bool ignoreCase, [NotNullWhen(true)] out List<T>? result)
        where T : struct, Enum =>
        TryParseArray(s, CommaSeparator, (string piece, out T value) => TryParseEnum(piece, ignoreCase, out value), out result);

    /// <summary>Folds an angle in degrees into (-180, 180].</summary>
    public static float NormalizeAngle(float degree) => Maths.WrapAngle(degree);

    public static void Swap<T>(ref T x, ref T y) => (x, y) = (y, x);

    public static bool IsDigit(char c) => char.IsAsciiDigit(c);

    public static bool IsHexDigit(char c) => char.IsAsciiHexDigit(c);

    /// <summary>
    /// Letters start at 10: 'c' gives 'c' - 'a' + 10 = 12.
    /// </summary>
    public static byte HexToByte(char c) => c switch
    {
        >= '0' and <= '9' => (byte)(c - '0'),
        >= 'A' and <= 'F' => (byte)(c - 'A' + 10),
        >= 'a' and <= 'f' => (byte)(c - 'a' + 10),
        _ => throw new ArgumentException("유효한 16진수 문자가 아닙니다.", nameof(c)),
    };

    /// <summary>
    /// Writes two uppercase digits per byte. Null and an empty array both give "", which
    /// TryParseBytes refuses to read back.
    /// </summary>
    public static string StringifyBytes(byte[]? bytes) => Convert.ToHexString(bytes ?? []);

    /// <summary>The largest power of two that isn't above the value; at least 1.</summary>
    public static int FloorClosestPowerOfTwo(int value) => value <= 1 ? 1 : 1 << BitOperations.Log2((uint)value);

    /// <summary>The smallest power of two that isn't below the value.</summary>
    public static int CeilClosestPowerOfTwo(int value) =>
        value <= 1 ? 1 : (int)BitOperations.RoundUpToPowerOf2((uint)value);

    private static string Join(string path1, string path2)
    {
        ArgumentNullException.ThrowIfNull(path1);
        ArgumentNullException.ThrowIfNull(path2);
        // An empty side adds no slash, so "" and "a" give "a", not "/a", which would read as a
        // path from the root.
        if (path1 == "" || path2 == "")
            return path1 + path2;

        if (!IsValidPath(path1) || !IsValidPath(path2))
            throw new ArgumentException("A path can't hold the character U+0000.");

        if (path2[0] == '/')
            return path2;

        // Avoids a doubled slash: "a/" with "b" and "a" with "b" both give "a/b".
        return path1[^1] == '/' ? path1 + path2 : $"{path1}/{path2}";
    }

    // What the system writes must read the same on every machine, whatever its language.
    private static bool TryParseInt(string s, out int result) =>
        int.TryParse(s, NumberStyles.Integer, CultureInfo.InvariantCulture, out result);

    /// <summary>
    /// The invariant culture makes '.' the decimal point everywhere, so "1.5" reads alike on all
    /// machines and the comma stays free as the list separator.
    /// </summary>
    private static bool TryParseSingle(string s, out float result) =>
        float.TryParse(s, NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out result);
}
