/*
 * Filters messages by level and passes the rest to a list of appenders. The public methods for the
 * five levels all end in the private Append, which builds one event and offers it to each appender
 * in turn, on the caller's thread. The list is filled in the constructor and emptied by Dispose,
 * so later messages reach nobody.
 */
using System;
using System.Collections.Generic;

namespace Tarn.Logging;

using Engine;

/// <summary>Hands every message that is severe enough to its appenders, which it owns.</summary>
public sealed class Logger : ILogger
{
    private readonly LogLevel _level;
    private readonly List<IAppender> _appenders;

    public Logger(LogLevel level, IEnumerable<IAppender> appenders)
    {
        _level = Checked(level);
        ArgumentNullException.ThrowIfNull(appenders);
        // A copy, so later changes to the caller's collection don't matter.
        _appenders = [.. appenders];
        if (_appenders.Contains(null!))
            throw new ArgumentException("null 값을 가질 수 없습니다.", nameof(appenders));
    }

    public Logger(LogLevel level, IAppender appender)
    {
        _level = Checked(level);
        ArgumentNullException.ThrowIfNull(appender);
        _appenders = [appender];
    }

    /// <summary>
    /// Relies on LogLevel being declared from mild to severe: with Warn, Error passes and Info
    /// doesn't.
    /// </summary>
    public bool IsEnabled(LogLevel level) => level >= _level;

    public void Debug(object? message) => Append(LogLevel.Debug, message, null, null);

    public void Info(object? message) => Append(LogLevel.Info, message, null, null);

    public void Warn(object? message) => Append(LogLevel.Warn, message, null, null);

    public void Error(object? message) => Append(LogLevel.Error, message, null, null);

    public void Fatal(object? message) => Append(LogLevel.Fatal, message, null, null);

    /// <summary>
    /// A string as second argument lands here rather than in the overload with a context, because
    /// string is the closer match; a string meant as context needs the longest overload.
    /// </summary>
    public void Debug(object? message, string? tag) => Append(LogLevel.Debug, message, tag, null);

    public void Info(object? message, string? tag) => Append(LogLevel.Info, message, tag, null);

    public void Warn(object? message, string? tag) => Append(LogLevel.Warn, message, tag, null);

    public void Error(object? message, string? tag) => Append(LogLevel.Error, message, tag, null);

    public void Fatal(object? message, string? tag) => Append(LogLevel.Fatal, message, tag, null);

    public void Debug(object? message, object? context) => Append(LogLevel.Debug, message, null, context);

    public void Info(object? message, object? context) => Append(LogLevel.Info, message, null, context);

    public void Warn(object? message, object? context) => Append(LogLevel.Warn, message, null, context);

    public void Error(object? message, object? context) => Append(LogLevel.Error, message, null, context);

    public void Fatal(object? message, object? context) => Append(LogLevel.Fatal, message, null, context);

    public void Debug(object? message, string? tag, object? context) => Append(LogLevel.Debug, message, tag, context);

    public void Info(object? message, string? tag, object? context) => Append(LogLevel.Info, message, tag, context);

    public void Warn(object? message, string? tag, object? context) => Append(LogLevel.Warn, message, tag, context);

    public void Error(object? message, string? tag, object? context) => Append(LogLevel.Error, message, tag, context);

    public void Fatal(object? message, string? tag, object? context) => Append(LogLevel.Fatal, message, tag, context);

    /// <summary>
    /// Emptying the list makes a second call do nothing.
    /// </summary>
    public void Dispose()
    {
        foreach (var appender in _appenders)
            appender.Dispose();

        _appenders.Clear();
    }

    private void Append(LogLevel level, object? message, string? tag, object? context)
    {
        // A null message is dropped whatever its level.
        if (!IsEnabled(level) || message is null)
            return;

        // From seconds to whole milliseconds; halves go to the even number, so 0.0625 s is 62.5
        // and becomes 62.
        var time = (ulong)Math.Round(Clock.Now * 1000.0);
        // Built once, so that all appenders see the same time and frame.
        var evt = new LogEvent(level, tag ?? "", message, DateTime.Now, Clock.Frame, time, context);
        foreach (var appender in _appenders)
        {
            try
            {
                appender.Append(evt);
            }
            catch (Exception)
            {
                // A full disk must neither silence the other appenders nor stop the game.
            }
        }
    }

    /// <summary>
    /// Without this check a number cast to the enum, such as 7, would lie above Fatal and silence
    /// the logger.
    /// </summary>
    private static LogLevel Checked(LogLevel level) =>
        Enum.IsDefined(level) ? level : throw new ArgumentException("유효한 LogLevel 값이 아닙니다.", nameof(level));
}
