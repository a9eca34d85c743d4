using System;

namespace Tarn.Logging;

/// <summary>Takes messages of five levels, with a free tag and the object that they are about.</summary>
public interface ILogger : IDisposable
{
    /// <summary>Whether messages of a level get through; asking first spares building one that doesn't.</summary>
    bool IsEnabled(LogLevel level);

    void Debug(object? message);
    void Info(object? message);
    void Warn(object? message);
    void Error(object? message);
    void Fatal(object? message);

    void Debug(object? message, string? tag);
    void Info(object? message, string? tag);
    void Warn(object? message, string? tag);
    void Error(object? message, string? tag);
    void Fatal(object? message, string? tag);

    void Debug(object? message, object? context);
    void Info(object? message, object? context);
    void Warn(object? message, object? context);
    void Error(object? message, object? context);
    void Fatal(object? message, object? context);

    void Debug(object? message, string? tag, object? context);
    void Info(object? message, string? tag, object? context);
    void Warn(object? message, string? tag, object? context);
    void Error(object? message, string? tag, object? context);
    void Fatal(object? message, string? tag, object? context);
}
