namespace Tarn.Logging;

/// <summary>The message, behind its tag if it has one.</summary>
public sealed class SimpleLayout(string? header = "", string? footer = "", string? endOfLine = "\r\n")
    : LayoutBase(header, footer, endOfLine)
{
    public override string Format(LogEvent evt) =>
        string.IsNullOrEmpty(evt.Tag) ? $"{evt.Message}{_endOfLine}" : $"{evt.Tag}: {evt.Message}{_endOfLine}";
}
