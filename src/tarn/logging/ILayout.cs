namespace Tarn.Logging;

/// <summary>Turns log events into text.</summary>
public interface ILayout
{
    string Format(LogEvent evt);

    string Header { get; }

    string Footer { get; }
}
