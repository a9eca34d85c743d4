using System;

namespace Tarn.Logging;

/// <param name="Level">How severe it is.</param>
/// <param name="Tag">A free label, or nothing.</param>
/// <param name="Message">Its text is written.</param>
/// <param name="TimeStamp">The local date and time.</param>
/// <param name="FrameCount">Frames since the start.</param>
/// <param name="Time">Milliseconds of game time since the start.</param>
/// <param name="Context">The scene object or component that it is about, if any.</param>
public readonly record struct LogEvent(
    LogLevel Level, string Tag, object? Message, DateTime TimeStamp, int FrameCount, ulong Time, object? Context);
