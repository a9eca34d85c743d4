using System;
using System.Text;

namespace Tarn.Logging;

/// <summary>
/// Fills a pattern: %l level, %T tag, %m message, %d date (%d{HH:mm} with a format), %f frame, %t game time in
/// milliseconds, %n end of line, %x context, %% a percent sign. A width may follow the %, negative to align left.
/// </summary>
public sealed class PatternLayout : LayoutBase
{
    // The place of a symbol is the place of its value in the composite format.
    private const string Symbols = "lTmdftnx%";

    private readonly string _format;

    public PatternLayout(string pattern, string? header = "", string? footer = "", string? endOfLine = "\r\n")
        : base(header, footer, endOfLine)
    {
        ArgumentNullException.ThrowIfNull(pattern);
        if (pattern == "")
            throw new ArgumentException("빈 문자열일 수 없습니다.", nameof(pattern));

        _format = Compile(pattern);
    }

    public override string Format(LogEvent evt) => string.Format(
        _format, evt.Level, evt.Tag, evt.Message, evt.TimeStamp, evt.FrameCount, evt.Time, _endOfLine, evt.Context, "%");

    internal static string Compile(string pattern)
    {
        var format = new StringBuilder();
        var brace = 0;
        for (var at = 0; at < pattern.Length; at++)
        {
            if (pattern[at] != '%')
            {
                format.Append(pattern[at]);
                continue;
            }

            var width = ReadWidth(pattern, ref at);
            if (at == pattern.Length)
                throw Error("유효한 패턴 문자열이 아닙니다.", brace);

            var slot = Symbols.IndexOf(pattern[at]);
            if (slot < 0)
                throw Error("% 기호 뒤에는 숫자 혹은 정해진 심볼 문자만 쓸 수 있습니다.", at);

            var date = "";
            if (pattern[at] == 'd' && at + 1 < pattern.Length && pattern[at + 1] == '{')
            {
                brace = ++at;
                date = ReadDateFormat(pattern, ref at);
            }

            format.Append($"{{{slot}{(width == "" ? "" : ",")}{width}{(date == "" ? "" : ":")}{date}}}");
        }

        return format.ToString();
    }

    private static string ReadWidth(string pattern, ref int at)
    {
        var start = ++at;
        if (at < pattern.Length && pattern[at] == '-')
        {
            at++;
            if (at < pattern.Length && !Utils.IsDigit(pattern[at]))
                throw Error("- 기호 뒤에는 반드시 숫자가 필요합니다.", at);
        }

        while (at < pattern.Length && Utils.IsDigit(pattern[at]))
            at++;

        return pattern[start..at];
    }

    private static string ReadDateFormat(string pattern, ref int at)
    {
        var brace = at;
        at = pattern.IndexOf('}', brace);
        if (at < 0)
            throw Error("유효한 패턴 문자열이 아닙니다.", brace);

        var format = pattern[(brace + 1)..at];
        try
        {
            _ = DateTime.Now.ToString(format);
            return format;
        }
        catch (FormatException)
        {
            throw Error("유효한 DateTime 형식 포맷이 아닙니다.", brace);
        }
    }

    private static FormatException Error(string message, int position) => new($"{message}(위치: {position})");
}
