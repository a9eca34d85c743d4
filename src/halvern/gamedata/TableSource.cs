using System;

namespace Halvern;

using Ferro.Util;

/// <summary>Where tables get their files and their cipher, and report to.</summary>
internal static class TableSource
{
    public static Func<string, byte[]?> Load { get; set; } = _ => null;

    public static Func<Aes256> Cipher { get; set; } = () => new();

    public static Action<object> LogError { get; set; } = Console.Error.WriteLine;
}
