using System;

namespace Tarn.Logging;

/// <summary>A place that log events go to.</summary>
public interface IAppender : IDisposable
{
    void Append(LogEvent evt);
}
