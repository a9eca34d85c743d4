using System.Linq;
using Engine;
using Halvern;
using Halvern.LobbyNew;
using Halvern.Templates;
using Xunit;

namespace Tests;

public sealed class AttributeTests : EngineTest
{
    [Fact]
    public void A_panel_reveals_its_rows_in_turn_and_uses_hidden_ones_again()
    {
        var panel = Show(Attributes.UpgradePanel(Place.TopLeft(0, 0, 568, 40))).Require<UpgradeAttributeWindow>();
        panel.Set(Rows(5), ["Extra"]);
        panel.Show();
        Tick(11);
        Assert.InRange(Shown(panel).Length, 1, 4);
        Tick(60);
        Assert.Equal(448, panel.SceneObject.Rectangle.Height);

        foreach (var count in new[] { 3, 5 })
        {
            panel.Set(Rows(count), null);
            Tick(60);
            Assert.Equal(Rows(count).Select(row => row.Name), Shown(panel).Select(row => row._name.Value));
        }
        Assert.Equal(5, panel.SceneObject.FindAll<UpgradeAttribute>().Count);
        Assert.Empty(panel.SceneObject.FindAll<AdditionalAttribute>(onlyActive: true));
        Assert.Equal([Palette.Holo, Color.White], Shown(panel).Take(2).Select(row => row._value.Color));

        panel.Set([], null);
        Assert.Equal(40, panel.SceneObject.Rectangle.Height);
    }

    [Theory]
    [InlineData(12.6f, "13", 0.126f, "13")]
    [InlineData(5, "5", 0.05f, "05")]
    [InlineData(150, "150", 1, null)]
    public void A_gauge_fills_to_its_share_and_marks_the_maximum(float value, string shown, float fill, string? percent)
    {
        var gauge = Show(Attributes.Gauge(Place.Center(640, 40))).Require<AttributeGauge>();
        gauge.Show(value, maxValue: 100);
        Tick(120);
        gauge.Show(50, maxValue: 100);

        Assert.Equal(shown, gauge._value.Value);
        Assert.Equal(fill, gauge._gauge.Fill, 0.001f);
        Assert.Equal(percent, gauge._percent.SceneObject.Active ? gauge._percent.Value : null);
        Assert.Equal(percent is null, gauge._max.SceneObject.Active);
        gauge.OnPulsate(-1);
        Assert.Equal(fill - 0.05f, gauge._gauge.Fill, 0.001f);
    }

    [Fact]
    public void An_info_item_hides_a_floats_noise()
    {
        var item = new LobbyInfoItem { _tile = new(), _value = new() };
        item.Init("Defence", 121.399994f);
        Assert.Equal("121.4", item._value.Value);
    }

    [Theory]
    [InlineData(0, "--:--.--", "--:--:--")]
    [InlineData(float.PositiveInfinity, "--:--.--", "--:--:--")]
    [InlineData(59.9996f, "01:00.00", "00:01:00")]
    [InlineData(3725.409f, "62:05.40", "01:02:05")]
    [InlineData(360000, "6000:00.00", "100:00:00")]
    public void Times_are_cut_off_after_rounding_to_milliseconds(float seconds, string mission, string survival) =>
        Assert.Equal((mission, survival), (TimeTexts.OfMission(seconds), TimeTexts.OfSurvival(seconds)));

    [Theory]
    [InlineData(0, "00:00.00", "00:00:00.00")]
    [InlineData(3665.409f, "01:05.40", "01:01:05.40")]
    public void A_clock_begins_with_zeros_and_only_the_long_one_has_hours(float seconds, string shown, string shownLong)
    {
        var (clock, longClock) = (new Text(), new Text());
        clock.ShowClock(seconds);
        longClock.ShowLongClock(seconds);
        Assert.Equal((shown, shownLong), (clock.Value, longClock.Value));
    }

    private static SceneObject Show(SceneObject widget) => widget.AddToScene(new SceneObject("Screen", Place.Screen(), new Canvas()).AddToScene());

    private static (string Name, string Value, bool)[] Rows(int count) => [.. Enumerable.Range(0, count).Select(i => ($"Row {i}", $"{i}", i == 0))];

    private static UpgradeAttribute[] Shown(UpgradeAttributeWindow panel) => [.. panel.SceneObject.FindAll<UpgradeAttribute>(onlyActive: true)];
}
