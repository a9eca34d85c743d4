using System;
using System.IO;
using System.Text;
using System.Threading;

namespace Tarn.Logging;

/// <summary>Appends events to a file from a thread of its own; what can't be written is tried again with the next event.</summary>
public sealed class FileAppender : IAppender
{
    /// <summary>Writes a sign for half a surrogate pair instead of failing.</summary>
    private static readonly UTF8Encoding Encoding = new(encoderShouldEmitUTF8Identifier: false);

    private readonly ILayout _layout;
    private readonly string _path;
    private readonly StringBuilder _messages = new();
    private readonly Thread _writeThread;

    private bool _disposed;

    public FileAppender(ILayout layout, string path, bool append)
    {
        ArgumentNullException.ThrowIfNull(layout);
        ArgumentNullException.ThrowIfNull(path);
        _layout = layout;
        _path = Path.GetFullPath(path);
        if (!append)
            Write("", File.WriteAllText);

        _messages.Append(layout.Header);
        _writeThread = new(WriteLoop) { IsBackground = true, Name = "Log" };
        _writeThread.Start();
    }

    public void Append(LogEvent evt)
    {
        var text = _layout.Format(evt);
        lock (_messages)
        {
            if (_disposed)
                return;

            _messages.Append(text);
            Monitor.Pulse(_messages);
        }
    }

    /// <summary>Returns when everything is written.</summary>
    public void Dispose()
    {
        lock (_messages)
        {
            if (_disposed)
                return;

            _messages.Append(_layout.Footer);
            _disposed = true;
            Monitor.Pulse(_messages);
        }

        _writeThread.Join();
    }

    private void WriteLoop()
    {
        var unwritten = "";
        bool isLast;
        do
        {
            lock (_messages)
            {
                if (_messages.Length == 0 && !_disposed)
                    Monitor.Wait(_messages);

                unwritten += _messages;
                _messages.Clear();
                isLast = _disposed;
            }

            try
            {
                Write(unwritten, File.AppendAllText);
                unwritten = "";
            }
            catch (Exception)
            {
                // A log that can't be written is no reason to disturb the game.
            }
        }
        while (!isLast);
    }

    private void Write(string text, Action<string, string, Encoding> write)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(_path) ?? "/");
        write(_path, text, Encoding);
    }
}
