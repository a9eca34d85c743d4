/*
 * Checks how a FadeScreen covers and uncovers the scene, and how a LoadingScreen writes its
 * letters in a loop. The fade tests add a black image with the fader, start FadeOut or FadeIn, let
 * frames pass with Tick and read the alpha through AlphaOf. The promises tell when a fade has
 * ended.
 */
using System.Linq;
using Engine;
using Halvern;
using Tarn;
using Xunit;

namespace Tests;

public sealed class FadeScreenTests : InterfaceTest
{
    private FadeScreen AddScreen(bool isCovered = false)
    {
        var screen = new FadeScreen { _enableOnStart = isCovered };
        Add(new SceneObject("Fade", Place.Fill(), new Image(Color.Black), screen));
        return screen;
    }

    /// <summary>
    /// A screen that isn't fading counts as clear, whatever alpha its image has. IsFading must thus
    /// stay true on a fully covered screen, or the checks for 1 would read 0.
    /// </summary>
    private static float AlphaOf(FadeScreen screen) => screen.IsFading ? screen.Require<Image>().Alpha : 0;

    [Fact]
    public void A_scene_is_covered_and_uncovered_even_while_the_game_is_paused()
    {
        Clock.Scale = 0;
        var screen = AddScreen();
        Assert.False(screen.IsFading);

        var covered = screen.FadeOut();
        Tick(4, 0.02);
        Assert.Equal(0.67f, AlphaOf(screen), 0.01f);
        Tick(5, 0.02);
        Assert.True(covered.HasValue);
        Assert.Equal(1, AlphaOf(screen));

        var uncovered = screen.FadeIn();
        Tick(9, 0.02);
        Assert.True(uncovered.HasValue);
        Assert.False(screen.IsFading);
    }

    [Fact]
    public void A_clear_screen_is_covered_before_it_fades_in()
    {
        var screen = AddScreen();
        screen.FadeIn();
        Assert.Equal(1, AlphaOf(screen));
        Assert.Equal(1, AlphaOf(AddScreen(isCovered: true)));
    }

    [Fact]
    public void A_fade_turns_round_without_a_jump()
    {
        var screen = AddScreen(isCovered: true);
        var uncovered = screen.FadeIn();
        Tick(4, 0.02);
        var before = AlphaOf(screen);

        // The way back starts from the alpha reached after 0.08 s. The fade-in it cuts short never
        // arrives, so its promise stays pending.
        screen.FadeOut();
        Assert.Equal(before, AlphaOf(screen));
        Tick(10, 0.02);
        Assert.Equal(1, AlphaOf(screen));
        Assert.Equal(PromiseState.Pending, uncovered.State);
    }

    [Fact]
    public void The_loading_screen_writes_its_caption_again_and_again()
    {
        Clock.Scale = 0;
        var letters = Enumerable.Range(0, 3).Select(_ => new Image { Alpha = 0 }).ToArray();
        var glow = new Image();
        Add(new SceneObject("Loading", Place.Fill(), new LoadingScreen { _text = letters, _glow = glow, _charInterval = 0.1f, _waitDuration = 0.5f, _glowDuration = 1 })
        {
            Children = [.. letters.Append(glow).Select(image => new SceneObject("Image", Place.Fill(), image))],
        });

        // Alphas of exactly 0 or 1 print as one digit, so a half-visible letter would break the
        // pattern.
        string Written() => string.Concat(letters.Select(letter => letter.Alpha));
        Assert.Equal("100", Written());
        // Letters come at 0, 0.1 and 0.2 s and vanish at 0.3 s; after the wait of 0.5 s the round
        // begins again at 0.8 s, and the last check reads it at 0.85 s.
        Tick(15, 0.01);
        Assert.Equal("110", Written());
        Tick(10, 0.01);
        Assert.Equal("111", Written());
        Tick(10, 0.01);
        Assert.Equal("000", Written());
        Tick(15, 0.01);
        Assert.Equal(1, glow.Alpha, 0.01f);
        Tick(35, 0.01);
        Assert.Equal("100", Written());
    }
}
