/*
 * Wraps a format and its values in a small object whose ToString does the formatting. FormatWith
 * picks a wrapper by the number of values: one to three keep their own types, and more go into an
 * array. Since the work is put off, a bad format throws when the text is asked for, not at the
 * call. Each ToString formats again, so a mutable value shows its state at that moment.
 */
using System;
using System.Runtime.CompilerServices;
using System.Text;

namespace Tarn.ExtensionMethods;

/// <summary>Formatting that waits until somebody asks for the text, so that a message nobody writes costs nothing.</summary>
public static class StringExtensionMethods
{
    /// <summary>
    /// Takes the calls that the typed overloads don't fit, such as four values or more; the null
    /// provider means the current culture.
    /// </summary>
    public static object FormatWith(this string s, params object?[] args) => new StringFormatter(null, s, args);

    // Without the priority, a culture would count as the first value to format.
    [OverloadResolutionPriority(1)]
    public static object FormatWith(this string s, IFormatProvider? provider, params object?[] args) =>
        new StringFormatter(provider, s, args);

    /// <summary>
    /// Being generic, it stores a value type without boxing it or making an array; boxing waits for
    /// ToString.
    /// </summary>
    public static object FormatWith<T1>(this string s, T1 arg1) => new StringFormatter1<T1>(null, s, arg1);

    [OverloadResolutionPriority(1)]
    public static object FormatWith<T1>(this string s, IFormatProvider? provider, T1 arg1) =>
        new StringFormatter1<T1>(provider, s, arg1);

    public static object FormatWith<T1, T2>(this string s, T1 arg1, T2 arg2) =>
        new StringFormatter2<T1, T2>(null, s, arg1, arg2);

    /// <summary>
    /// "{0}".FormatWith(culture, 5, 6) would also fit the overload for three values; the priority
    /// makes culture the provider, with 5 and 6 the values.
    /// </summary>
    [OverloadResolutionPriority(1)]
    public static object FormatWith<T1, T2>(this string s, IFormatProvider? provider, T1 arg1, T2 arg2) =>
        new StringFormatter2<T1, T2>(provider, s, arg1, arg2);

    public static object FormatWith<T1, T2, T3>(this string s, T1 arg1, T2 arg2, T3 arg3) =>
        new StringFormatter3<T1, T2, T3>(null, s, arg1, arg2, arg3);

    [OverloadResolutionPriority(1)]
    public static object FormatWith<T1, T2, T3>(this string s, IFormatProvider? provider, T1 arg1, T2 arg2, T3 arg3) =>
        new StringFormatter3<T1, T2, T3>(provider, s, arg1, arg2, arg3);

    public static void Clear(this StringBuilder builder) => builder.Length = 0;

    /// <summary>
    /// Keeps the caller's array itself, so an element changed before ToString shows up in the text.
    /// </summary>
    private sealed class StringFormatter(IFormatProvider? provider, string format, object?[] args)
    {
        public override string ToString() => string.Format(provider, format, args);
    }

    private sealed class StringFormatter1<T1>(IFormatProvider? provider, string format, T1 arg1)
    {
        public override string ToString() => string.Format(provider, format, arg1);
    }

    private sealed class StringFormatter2<T1, T2>(IFormatProvider? provider, string format, T1 arg1, T2 arg2)
    {
        public override string ToString() => string.Format(provider, format, arg1, arg2);
    }

    private sealed class StringFormatter3<T1, T2, T3>(IFormatProvider? provider, string format, T1 arg1, T2 arg2, T3 arg3)
    {
        public override string ToString() => string.Format(provider, format, arg1, arg2, arg3);
    }
}
