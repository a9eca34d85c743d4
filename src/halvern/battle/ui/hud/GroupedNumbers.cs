using System;

namespace Halvern.Battle.UI;

using Engine;

internal static class GroupedNumbers
{
    /// <summary>Writes a number with its digits grouped as the player is used to, and makes no string.</summary>
    public static void ShowGrouped(this Text text, int number)
    {
        Span<char> digits = stackalloc char[32];
        number.TryFormat(digits, out var length, "#,0", Application.PlayerCulture);
        text.Show(digits[..length]);
    }
}
