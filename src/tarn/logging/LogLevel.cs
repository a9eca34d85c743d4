namespace Tarn.Logging;

/// <summary>How severe an entry is; higher is worse.</summary>
public enum LogLevel
{
    Debug,
    Info,
    Warn,
    Error,
    Fatal,
}
