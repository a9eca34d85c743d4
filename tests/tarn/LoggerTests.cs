using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Threading.Tasks;
using Engine;
using Tarn.Logging;
using Xunit;

namespace Tests;

public sealed class LoggerTests : EngineTest
{
    private static readonly LogEvent Sample =
        new(LogLevel.Warn, "UI", "ok", new DateTime(2030, 1, 2, 3, 4, 5), 12, 1500, null);

    [Fact]
    public void Messages_below_the_level_stay_quiet_and_the_others_reach_the_console()
    {
        LogManager.Instance.Init(new Logger(LogLevel.Warn, new EngineConsoleAppender(new SimpleLayout(endOfLine: ""))));
        var logger = LogManager.Instance.GetLogger(GetType());
        var place = new SceneObject("Place");

        logger.Info("quiet");
        logger.Warn("low", "Power");
        logger.Error(null);
        logger.Error("lost", place);
        logger.Fatal("gone", "Power", place);

        Assert.Equal(
            [(LogKind.Warning, "Power: low", null), (LogKind.Error, "lost", place), (LogKind.Error, "Power: gone", (object?)place)],
            Entries.Select(entry => (entry.Kind, entry.Text, entry.Context)));
    }

    [Theory]
    [InlineData("Halvern.Battle.StageManager", "Halvern.Battle")]
    [InlineData("Halvern.Battle", "Halvern.Battle")]
    [InlineData("Halvern.BattleX", "Halvern")]
    [InlineData("Halvern.LobbyNew.LobbyManager", "Halvern")]
    [InlineData("Tarn", "root")]
    [InlineData(".A", "root")]
    public void The_longest_known_part_of_a_name_finds_the_logger(string name, string expected)
    {
        var loggers = new[] { "Halvern", "Halvern.Battle", "root" }.ToDictionary(known => known, known => NewLogger(new Memory()));
        LogManager.Instance.Init(loggers["root"], loggers.Where(pair => pair.Key != "root"));
        LogManager.Instance.Init();

        Assert.Same(loggers[expected], LogManager.Instance.GetLogger(name));
    }

    [Fact]
    public void A_failing_appender_does_not_silence_the_others()
    {
        var memory = new Memory();
        var logger = new Logger(LogLevel.Debug, [new Broken(), memory]);

        logger.Debug("still here");

        Assert.Equal("still here", memory.Events.Single().Message);
        Assert.Throws<ArgumentException>("appenders", () => new Logger(LogLevel.Debug, [memory, null!]));
        Assert.Throws<ArgumentException>("level", () => new Logger((LogLevel)7, memory));
    }

    [Theory]
    [InlineData("%T: %m%n", "UI: ok\n")]
    [InlineData("[%-5l|%5T] %%", "[Warn |   UI] %")]
    [InlineData("%d{HH:mm:ss} %f %t{{%x}}", "03:04:05 12 1500{}")]
    public void A_pattern_is_filled(string pattern, string expected) =>
        Assert.Equal(expected, new PatternLayout(pattern, endOfLine: "\n").Format(Sample));

    [Theory]
    [InlineData("50%", "유효한 패턴 문자열이 아닙니다.", 0)]
    [InlineData("%-", "유효한 패턴 문자열이 아닙니다.", 0)]
    [InlineData("%d{", "유효한 패턴 문자열이 아닙니다.", 2)]
    [InlineData("%d{yyyy} %", "유효한 패턴 문자열이 아닙니다.", 2)]
    [InlineData("%-x", "- 기호 뒤에는 반드시 숫자가 필요합니다.", 2)]
    [InlineData("%q", "% 기호 뒤에는 숫자 혹은 정해진 심볼 문자만 쓸 수 있습니다.", 1)]
    [InlineData("%d{%}", "유효한 DateTime 형식 포맷이 아닙니다.", 2)]
    public void A_bad_pattern_says_where_it_is_bad(string pattern, string message, int position) =>
        Assert.Equal($"{message}(위치: {position})", Assert.Throws<FormatException>(() => new PatternLayout(pattern)).Message);

    [Theory]
    [InlineData(CsvLayout.QuoteMode.NonNumeric, "\"Warn\",1500,\"1,234.00\",\"a\"\"b\"\n")]
    [InlineData(CsvLayout.QuoteMode.Auto, "Warn,1500,\"1,234.00\",\"a\"\"b\"\n")]
    [InlineData(CsvLayout.QuoteMode.All, "\"Warn\",\"1500\",\"1,234.00\",\"a\"\"b\"\n")]
    [InlineData(CsvLayout.QuoteMode.None, "Warn,1500,1,234.00,a\"b\n")]
    public void A_structured_message_becomes_a_record(CsvLayout.QuoteMode mode, string expected)
    {
        var layout = new CsvLayout(typeof(Hit).FullName!, ["%Level", "%Time", "Count{N2}", "_name"], quoteMode: mode, recordSeparator: "\n");

        Assert.Equal(expected, layout.Format(Sample with { Message = new Hit(1234, "a\"b") }));
        Assert.Throws<CsvLayout.InvalidTypeException>(() => layout.Format(Sample));
    }

    [Theory]
    [InlineData("")]
    [InlineData("%")]
    [InlineData("%Colour")]
    [InlineData("%Tag{N2}")]
    [InlineData("Colour")]
    [InlineData("_name{N2}")]
    public void A_column_that_nothing_fills_is_refused(string field) =>
        Assert.Throws<ArgumentException>("fields", () => new CsvLayout(typeof(Hit).FullName!, [field]));

    [Fact]
    public async Task A_file_holds_everything_once_its_appender_is_disposed()
    {
        var path = Path.Combine(Folder, "logs/game.log");
        var layout = new SimpleLayout("begin", "end", "\n");
        using (var appender = new FileAppender(layout, path, append: false))
        {
            Parallel.For(0, 100, i => appender.Append(Sample with { Message = i == 50 ? "half a \uD83D" : i }));
        }

        Assert.Equal(102, File.ReadLines(path).Distinct().Count());

        var second = new FileAppender(layout, path, append: true);
        second.Dispose();
        second.Dispose();
        await Task.Run(() => second.Append(Sample)).WaitAsync(TimeSpan.FromMinutes(1));
        Assert.Equal(["end", "begin", "end"], File.ReadLines(path).Skip(101));
    }

    private static ILogger NewLogger(IAppender appender) => new Logger(LogLevel.Debug, appender);

    private readonly record struct Hit(int Count, string Name)
    {
        private readonly string _name = Name;
    }

    private sealed class Memory : IAppender
    {
        public List<LogEvent> Events { get; } = [];

        public void Append(LogEvent evt) => Events.Add(evt);

        public void Dispose()
        {
        }
    }

    private sealed class Broken : IAppender
    {
        public void Append(LogEvent evt) => throw new IOException();

        public void Dispose()
        {
        }
    }
}
