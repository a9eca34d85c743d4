using System.Linq;
using Engine;
using Halvern;
using Halvern.Templates;
using Tarn.Collections;
using Xunit;

namespace Tests;

public sealed class DialogueTests : TableTest
{
    private readonly DialoguePlayer _player;
    private int _closed;

    public DialogueTests()
    {
        Load(StringTable.Instance, "UniqueID|English", "Short|abcdefghijk", "Long|" + string.Join("\\n", Enumerable.Range(1, 6).Select(i => $"line {i}")));
        var box = Conversations.Box().AddToScene();
        box.Active = true;
        _player = box.Require<DialoguePlayer>();
    }

    private string Shown => _player._text.Value;

    private void Show(params string[] texts) => _player.Show(
        new ReadOnlyList<DialogueRecord>([.. texts.Select(text => new DialogueRecord("", "", "", text, "", DialogueRecord.SoundPlayPosition.NoSound, DialogueRecord.PortraitEffect.None))]),
        () => _closed++);

    [Fact]
    public void A_text_is_typed_evenly_even_while_the_game_is_paused()
    {
        Clock.Scale = 0;
        Show("Short");
        Assert.Equal("a", Shown);
        Tick(5, 0.0334);
        Assert.Equal("abcdef", Shown);
        Tick(1, 0.1003);
        Assert.Equal("abcdefghi", Shown);
        Tick(2, 0.0334);
        Assert.Equal("abcdefghijk", Shown);
    }

    [Fact]
    public void A_touch_shows_the_whole_line_and_the_next_one_goes_on()
    {
        Show("Short", "Long");
        Tick(2);
        Mouse.Click(_player._text);
        Tick(2);
        Assert.Equal("abcdefghijk", Shown);

        _player.OnClick();
        Tick(2);
        Assert.StartsWith("l", Shown);
        _player.OnClick();
        Tick(2);
        _player.OnClick();
        Tick(2);
        Assert.Equal(1, _closed);
        Assert.EndsWith("line 6", Shown);
    }

    [Fact]
    public void Enter_goes_on_as_a_touch_does_once_for_each_press()
    {
        Show("Short", "Long");
        Tick(2);
        Do(new(InputKind.KeyDown, Key: Engine.Key.Enter));
        Tick(300);
        Assert.Equal("abcdefghijk", Shown);

        Do(new(InputKind.KeyUp, Key: Engine.Key.Enter));
        Do(new(InputKind.KeyDown, Key: Engine.Key.Enter));
        Tick(300);
        Assert.Equal((0, "line 4\nline 5\nline 6"), (_closed, Shown));
    }

    [Fact]
    public void Touches_right_after_the_typing_do_not_count()
    {
        Show("Short", "Long");
        Tick(1, 1);
        _player.OnClick();
        Tick(30);
        Assert.Equal("abcdefghijk", Shown);
        _player.OnClick();
        Tick(2);
        Assert.StartsWith("l", Shown);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_the_last_lines_that_fit_are_shown(bool isCutShort)
    {
        Show("Long");
        Tick(1);
        if (isCutShort)
            _player.OnClick();
        Tick(180);
        Assert.Equal("line 4\nline 5\nline 6", Shown);
    }

    [Fact]
    public void Skipping_calls_back_once_and_empties_the_box()
    {
        Show("Short", "Long");
        Tick(2);
        _player.OnClickSkip();
        Tick(2);
        Assert.Equal(1, _closed);
        Assert.Equal("", Shown);

        _player.Show(new ReadOnlyList<DialogueRecord>([]), () => _closed++);
        Assert.Equal(2, _closed);

        Show("Short");
        _player.SceneObject.Active = false;
        Tick(2);
        Assert.Equal(2, _closed);
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(0.5f, 10, 0.5f)]
    [InlineData(1, 21, 0.5f)]
    public void The_level_lights_its_share_of_the_dots(float level, int last, float alpha)
    {
        _player.OnVolumeUnitMeterValueChanged(level);
        Assert.Equal(alpha, _player._volumeUnitMeterDots[last].Alpha);
        Assert.All(_player._volumeUnitMeterDots.Take(last), dot => Assert.Equal(1, dot.Alpha));
        Assert.All(_player._volumeUnitMeterDots.Skip(last + 1), dot => Assert.Equal(0, dot.Alpha));
    }
}
