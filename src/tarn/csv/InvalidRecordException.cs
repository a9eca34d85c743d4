using System;

namespace Tarn.Csv;

/// <summary>A record that doesn't fit the others of its text.</summary>
public sealed class InvalidRecordException(string message, int recordNumber, Exception? inner = null)
    : Exception($"{message}\n행: {recordNumber}", inner)
{
    public int RecordNumber { get; } = recordNumber;
}
