using System;

namespace Tarn;

/// <summary>A text that breaks the rules of its language, with the place where it does.</summary>
public sealed class SyntaxErrorException(string message, string text, int rowNumber, int columnNumber)
    : Exception($"{message}\n행: {rowNumber}\n열: {columnNumber}")
{
    public string Text { get; set; } = text;

    /// <summary>Counted from 1.</summary>
    public int RowNumber { get; set; } = rowNumber;

    /// <summary>Counted from 1.</summary>
    public int ColumnNumber { get; set; } = columnNumber;
}
