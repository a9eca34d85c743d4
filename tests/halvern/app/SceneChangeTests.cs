/*
 * Drives SceneChanger and CutSceneController through the headless engine of EngineTest, frame by
 * frame. The cut scene tests build a small scene with CutScene, let game time pass with Run, and
 * then read the state of the button, the picture or the finish signal. The white picture in _image
 * is a field because the scene shows it while a test reads its alpha.
 */
using System;
using Engine;
using Halvern;
using Xunit;

namespace Tests;

public sealed class SceneChangeTests : EngineTest
{
    private readonly Image _image = new(Color.White);

    [Theory]
    [InlineData(SceneType.NONE)]
    [InlineData((SceneType)7)]
    public void A_change_to_nowhere_is_refused(SceneType scene)
    {
        // A known scene comes first, so that the last assertion can show that the refused load
        // left CurrentScene alone.
        SceneChanger.Load(SceneType.Mission);
        Assert.Throws<ArgumentOutOfRangeException>(() => SceneChanger.Load(scene));
        Assert.Equal(SceneType.Mission, SceneChanger.CurrentScene);
    }

    [Fact]
    public void Without_a_loaded_game_every_way_leads_to_the_start()
    {
        SceneChanger.Load(SceneType.Lobby);
        Tick(2);
        Assert.Equal("Logo", Scenes.Current.Name);
    }

    [Fact]
    public void A_cut_scene_offers_to_be_skipped_and_ends_once()
    {
        // This must be set before the scene is built: the scene replaces it with Never, and is
        // expected to bring the 60 back when it is deactivated.
        Application.ScreenSleepTimeout = 60;
        var scene = CutScene(10);
        var ends = 0;
        // The last delegate runs on completion, so ends counts endings and not values.
        using var ending = R3.ObservableSubscribeExtensions.Subscribe(scene.OnFinished, _ => { }, _ => ends++);
        Assert.Equal(SleepTimeout.Never, Application.ScreenSleepTimeout);

        var button = scene._button.SceneObject;
        Run(0.9f);
        Assert.False(button.Active);
        Run(1);
        Assert.Equal((true, -10), (button.Active, button.Rectangle.X));

        scene.OnClick();
        // The ending follows the click by about a second: none after 0.9 seconds, one after 1.1.
        Run(0.9f);
        Assert.Equal(0, ends);
        Run(0.2f);
        Assert.Equal(1, ends);
        Assert.True(Settings.Get("Seen", false));
        // This runs past the scene's own ten seconds, where a second ending would raise the count
        // to 2.
        Run(10);
        Assert.Equal((1, false), (ends, button.Active));

        scene.SceneObject.Active = false;
        Assert.Equal(60, Application.ScreenSleepTimeout);
    }

    [Fact]
    public void A_short_cut_scene_has_no_button()
    {
        var scene = CutScene(2);
        Run(1.5f);
        Assert.False(scene._button.SceneObject.Active);
    }

    [Fact]
    public void Pictures_fade_in_stay_and_fade_out()
    {
        var scene = CutScene(10);
        scene.ShowImage("0, 5");
        // The waits add up to 0.5, 1, 3.9, 4.5 and 5.1 seconds: one second to fade in, and the
        // last of the five to fade out.
        foreach (var (seconds, alpha) in new[] { (0.5f, 0.5f), (0.5f, 1), (2.9f, 1), (0.6f, 0.5f), (0.6f, 0) })
        {
            Run(seconds);
            Assert.Equal(alpha, _image.Alpha, 0.05f);
        }
    }

    private CutSceneController CutScene(float seconds)
    {
        var button = new SceneObject("Button", Place.TopRight(0, 0, 100, 50), new Image(), new Button());
        var controller = new CutSceneController
        {
            _button = button.Require<Button>(),
            _skipBlackScreen = new Image(),
            _blackScreen = new Image(),
            _animationDuration = seconds,
            _text = new Text(),
            _centerText = new Text(),
            _images = [_image],
            _seenSetting = "Seen",
        };
        new SceneObject("CutScene", Place.Screen(), new Canvas(), controller)
        {
            Children =
            [
                button, new("Image", Place.Fill(), _image), new("Text", Place.Fill(), controller._text), new("Center", Place.Fill(), controller._centerText),
                new("Black", Place.Fill(), controller._blackScreen), new("Skip", Place.Fill(), controller._skipBlackScreen),
            ],
        }.AddToScene();
        // The controller gets its first frame here, so tests meet a scene that already runs.
        Tick();
        return controller;
    }

    /// <summary>
    /// Sixty ticks make a second, so 0.9 becomes 54 ticks; rounding keeps float error from dropping
    /// one.
    /// </summary>
    private static void Run(float seconds) => Tick((int)MathF.Round(seconds * 60));
}
