/*
 * Formats each event with the layout and passes it, along with its context object, to one of three
 * engine calls: Debug and Info go out plain, Warn as a warning, Error and Fatal both as errors.
 */
using System;

namespace Tarn.Logging;

using Engine;

/// <summary>Writes to the engine's log. Its entries tell of trouble; they never restart the game.</summary>
public sealed class EngineConsoleAppender : IAppender
{
    private readonly ILayout _layout;

    public EngineConsoleAppender(ILayout layout)
    {
        ArgumentNullException.ThrowIfNull(layout);
        _layout = layout;
    }

    public void Append(LogEvent evt)
    {
        var text = _layout.Format(evt);
        switch (evt.Level)
        {
            case LogLevel.Debug or LogLevel.Info:
                Log.Plain(text, evt.Context);
                break;
            case LogLevel.Warn:
                Log.Warning(text, evt.Context);
                break;
            case LogLevel.Error or LogLevel.Fatal:
                Log.Error(text, evt.Context);
                break;
        }
    }

    /// <summary>
    /// Nothing is held open or buffered here.
    /// </summary>
    public void Dispose()
    {
    }
}
