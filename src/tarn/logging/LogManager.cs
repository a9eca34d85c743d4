using System;
using System.Collections.Generic;

namespace Tarn.Logging;

/// <summary>Answers with the logger registered for a dotted name or the longest part of it, else with the root logger.</summary>
public sealed class LogManager : ComponentSingleton<LogManager>
{
    private ILogger _rootLogger = new Logger(LogLevel.Debug, new EngineConsoleAppender(new SimpleLayout(endOfLine: "")));
    private Dictionary<string, ILogger> _loggers = [];

    public override bool IsGlobal => true;

    /// <summary>Replaces the root logger, the named ones or both; what is null stays.</summary>
    public void Init(ILogger? rootLogger = null, IEnumerable<KeyValuePair<string, ILogger>>? loggers = null)
    {
        _rootLogger = rootLogger ?? _rootLogger;
        if (loggers != null)
            _loggers = new(loggers);
    }

    public ILogger GetLogger(Type type) => GetLogger(type.FullName!);

    public ILogger GetLogger(string name)
    {
        ArgumentNullException.ThrowIfNull(name);
        for (var end = name.Length; end >= 0; end = name.AsSpan(0, end).LastIndexOf('.'))
        {
            if (_loggers.TryGetValue(name[..end], out var logger))
                return logger;
        }

        return _rootLogger;
    }

    protected override void OnDestroyed()
    {
        foreach (var logger in _loggers.Values)
            logger.Dispose();

        _loggers.Clear();
        base.OnDestroyed();
    }
}
