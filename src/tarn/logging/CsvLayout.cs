/*
 * Turns the column definitions into readers once, in the constructor, and uses them for each
 * event. ParseField splits a definition into name and format, then EventField or MessageField
 * checks both, so that a wrong column fails when the layout is made and not while logging. Format
 * then checks the message's type, gets each column's text, quotes it as the mode demands and joins
 * the texts into a record. Nothing changes after construction.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using System.Text.RegularExpressions;

namespace Tarn.Logging;

/// <summary>
/// Writes each event as one delimited record. A column is a field of the message or, behind a %, of the event;
/// a format may follow in braces: "%TimeStamp{HH:mm:ss}", "Damage{0.0}".
/// </summary>
public sealed partial class CsvLayout : ILayout
{
    /// <summary>
    /// Keyed by the name behind the %, with case mattering. A null answer still yields a column,
    /// with empty text.
    /// </summary>
    private static readonly Dictionary<string, Func<LogEvent, object?>> EventFields = new()
    {
        ["Level"] = evt => evt.Level,
        ["Tag"] = evt => evt.Tag,
        ["TimeStamp"] = evt => evt.TimeStamp,
        ["FrameCount"] = evt => evt.FrameCount,
        ["Time"] = evt => evt.Time,
        ["Context"] = evt => evt.Context,

        // Events don't know where they come from; the columns stay for the readers of the files.
        ["FullClassName"] = _ => null,
        ["ClassName"] = _ => null,
        ["MethodName"] = _ => null,
    };

    private readonly Type _messageType;
    private readonly InternalFieldInfo[] _fields;
    private readonly char _delimiter;
    private readonly char _quote;
    private readonly string _escapedQuote;
    private readonly QuoteMode _quoteMode;
    private readonly string _recordSeparator;

    /// <param name="messageTypeName">Full name of the value type that every message must have.</param>
    /// <param name="fields">The columns.</param>
    public CsvLayout(
        string messageTypeName,
        string[] fields,
        char delimiter = ',',
        char quote = '"',
        char escape = '"',
        QuoteMode quoteMode = QuoteMode.All,
        string? header = "",
        string? footer = "",
        string? recordSeparator = "\r\n")
    {
        ArgumentNullException.ThrowIfNull(fields);
        CheckNoLineEnd(delimiter, nameof(delimiter), "분리자로");
        CheckNoLineEnd(quote, nameof(quote), "인용 부호로");
        CheckNoLineEnd(escape, nameof(escape), "이스케이프 문자로");
        // Turns away numbers cast to the enum, which Quote would otherwise treat like None.
        if (!Enum.IsDefined(quoteMode))
            throw new ArgumentException("유효한 QuoteMode 값이 아닙니다.", nameof(quoteMode));

        // Has to come before the fields are parsed, because MessageField looks names up in this
        // type.
        _messageType = FindMessageType(messageTypeName);
        _fields = Array.ConvertAll(fields, ParseField);
        if (_fields.Length == 0)
            throw new ArgumentOutOfRangeException(nameof(fields), "필드 값이 하나 이상 있어야 합니다.");

        _delimiter = delimiter;
        _quote = quote;
        // Replaces each quote inside a quoted text: two quotes by default, or \" when the escape
        // is a backslash.
        _escapedQuote = $"{escape}{quote}";
        _quoteMode = quoteMode;
        _recordSeparator = recordSeparator ?? Environment.NewLine;
        Header = string.IsNullOrEmpty(header) ? "" : header + recordSeparator;
        Footer = string.IsNullOrEmpty(footer) ? "" : footer + recordSeparator;
    }

    public enum QuoteMode
    {
        All,

        /// <summary>Only texts that hold the delimiter or the quote.</summary>
        Auto,
        /// <summary>
        /// Judged by the text, not the type of the field: -1.5e3 stays bare, while 007 and an empty
        /// text are quoted.
        /// </summary>
        NonNumeric,
        None,
    }

    /// <summary>
    /// Tells GetText where to read: through EventFields by name, or from the message by reflection.
    /// </summary>
    public enum FieldType
    {
        LogEvent,
        Field,
    }

    public string Header { get; }

    public string Footer { get; }

    public string Format(LogEvent evt)
    {
        // A null message fails here too. Comparing exact types loses nothing, as value types have
        // no subtypes. When a Logger's appender calls this, the Logger catches the exception, so
        // that appender misses the event and the others still get it.
        if (evt.Message?.GetType() != _messageType)
            throw new InvalidTypeException($"evt.Message의 타입이 지정한 타입({_messageType.FullName})과 일치하지 않습니다.");

        return string.Join(_delimiter, _fields.Select(field => Quote(GetText(field, evt)))) + _recordSeparator;
    }

    private static string GetText(InternalFieldInfo field, LogEvent evt)
    {
        // Neither access can miss: MessageField always sets Info, and EventField lets only known
        // names through.
        var value = field.Type == FieldType.Field ? field.Info!.GetValue(evt.Message) : EventFields[field.Name](evt);
        return field.Format == "" ? $"{value}" : string.Format(field.Format, value);
    }

    private string Quote(string text)
    {
        var isQuoted = _quoteMode switch
        {
            QuoteMode.All => true,
            QuoteMode.Auto => text.Contains(_delimiter) || text.Contains(_quote),
            QuoteMode.NonNumeric => !Number().IsMatch(text),
            _ => false,
        };
        // With the defaults, say "hi" becomes "say ""hi""".
        return isQuoted ? $"{_quote}{text.Replace(_quote.ToString(), _escapedQuote)}{_quote}" : text;
    }

    private InternalFieldInfo ParseField(string field)
    {
        if (string.IsNullOrEmpty(field))
            throw BadField("빈 필드는 허용되지 않습니다.");

        var (name, format) = SplitFormat(field);
        // Also catches a format without a name, such as "{0.0}" or "%{HH}".
        if (name is "" or "%")
            throw BadField($"{field}은 유효한 필드 형식이 아닙니다.");

        return name[0] == '%' ? EventField(name[1..], format) : MessageField(name, format);
    }

    /// <summary>
    /// Makes a composite format for string.Format: "Damage{0.0}" has its braces at 6 and 10 and
    /// gives ("Damage", "{0:0.0}"). Without an opening brace the format is "", which means none; a
    /// closing brace that is missing or comes first throws.
    /// </summary>
    private static (string Name, string Format) SplitFormat(string field)
    {
        var open = field.IndexOf('{');
        if (open < 0)
            return (field, "");

        var close = field.IndexOf('}');
        return close > open
            ? (field[..open], $"{{0:{field[(open + 1)..close]}}}")
            : throw new FormatException($"{field}은 유효한 필드 형식이 아닙니다.");
    }

    private static InternalFieldInfo EventField(string name, string format)
    {
        if (!EventFields.ContainsKey(name))
            throw BadField($"{name}은 지원되는 로그 이벤트 이름이 아닙니다.");

        if (format != "" && name != "TimeStamp")
            throw BadField($"{name}은 포맷이 지원되는 로그 이벤트가 아닙니다.");

        // DateTime is right for whatever gets here with a format, since only TimeStamp may have
        // one; an empty format isn't checked.
        CheckFormat(format, typeof(DateTime));
        return new(FieldType.LogEvent, name, null, format);
    }

    /// <summary>
    /// Finds instance fields, private ones included, and auto-properties through their backing
    /// field. A property that computes its value has none and is refused.
    /// </summary>
    private InternalFieldInfo MessageField(string name, string format)
    {
        const BindingFlags Any = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

        // The value behind a property lies in a field that the compiler names.
        var info = _messageType.GetField(name, Any) ?? _messageType.GetField($"<{name}>k__BackingField", Any)
            ?? throw BadField($"{name}는 {_messageType.Name}에 대한 유효한 필드 이름이 아닙니다.");

        if (format != "" && !IsNumeric(info.FieldType))
            throw BadField($"{name}은 포맷이 지원되는 형식이 아닙니다.");

        CheckFormat(format, info.FieldType);
        return new(FieldType.Field, name, info, format);
    }

    /// <summary>
    /// Enums are ruled out first because their type code is that of the underlying integer. The
    /// range runs from SByte through the integers, Single and Double to Decimal, leaving out bool,
    /// char and nullable numbers.
    /// </summary>
    private static bool IsNumeric(Type type) =>
        !type.IsEnum && Type.GetTypeCode(type) is >= TypeCode.SByte and <= TypeCode.Decimal;

    /// <summary>
    /// Tries the format on the type's default value, such as 0, to bring out a bad one before any
    /// event arrives.
    /// </summary>
    private static void CheckFormat(string format, Type type)
    {
        try
        {
            if (format != "")
                _ = string.Format(format, Activator.CreateInstance(type));
        }
        catch (FormatException)
        {
            throw new FormatException($"{format}은 유효한 {type.Name} 형식 포맷이 아닙니다.");
        }
    }

    /// <summary>
    /// Searches only assemblies that are already loaded, and the first that knows the full name
    /// wins. GetType answers null for the rest, hence the filter.
    /// </summary>
    private static Type FindMessageType(string name)
    {
        var type = AppDomain.CurrentDomain.GetAssemblies().Select(assembly => assembly.GetType(name)).FirstOrDefault(found => found != null)
            ?? throw new ArgumentException("지정한 메세지 타입과 일치하는 타입을 찾을 수 없습니다.", name);

        return type.IsValueType ? type : throw new ArgumentException("값 타입만 메세지 타입으로 사용할 수 있습니다.", name);
    }

    /// <summary>
    /// The role is a phrase that already carries its Korean particle, so it fits into the sentence
    /// as it is.
    /// </summary>
    private static void CheckNoLineEnd(char value, string name, string role)
    {
        if (value is '\n' or '\r')
            throw new ArgumentException($"LF(U+000A)와 CR(U+000D)은 {role} 사용할 수 없습니다.", name);
    }

    /// <summary>
    /// Returns the exception so that callers can throw it within an expression; "fields" is the
    /// constructor's parameter.
    /// </summary>
    private static ArgumentException BadField(string message) => new(message, "fields");

    /// <summary>
    /// Ends in \z because $ would also match before a final line feed and leave such a text
    /// unquoted.
    /// </summary>
    [GeneratedRegex(@"\A-?(0|[1-9][0-9]*)(\.[0-9]+)?([eE][+-]?[0-9]+)?\z")]
    private static partial Regex Number();

    /// <summary>
    /// Info is null for event columns. Format is "" or a complete composite format such as
    /// "{0:HH:mm:ss}".
    /// </summary>
    public readonly record struct InternalFieldInfo(FieldType Type, string Name, FieldInfo? Info, string Format);

    /// <summary>A message of another type than the layout was made for.</summary>
    public sealed class InvalidTypeException : Exception
    {
        public InvalidTypeException()
        {
        }

        public InvalidTypeException(string message, Exception? inner = null) : base(message, inner)
        {
        }
    }
}
