using System.Linq;
using Engine;

namespace Halvern.Templates;

/// <summary>What hides a scene while it comes, goes or loads.</summary>
internal static class Covers
{
    /// <summary>The black cover of a scene.</summary>
    /// <param name="isCovered">Whether the scene starts covered.</param>
    public static SceneObject Fade(bool isCovered) =>
        new("FadeScreen", Place.Screen(), new Canvas(ScreenOrder.Fade), new Image(Color.Black) { IsTouchTarget = true }, new FadeScreen { _enableOnStart = isCovered });

    /// <summary>The panel before a battle is ready; it is seen while it is active.</summary>
    public static SceneObject Loading()
    {
        var glow = new Image("Effects/glow") { Color = Palette.Holo, Material = new() { Blend = Blend.Additive, Color = new(1, 1, 1, 0.25f) } };
        var letters = "LOADING".Select(letter => new Image($"Loading/{letter}")).ToArray();
        return new("LoadingScreen", Place.Screen(), new Canvas(ScreenOrder.Loading), new LoadingScreen
        {
            _text = letters,
            _waitDuration = 0.5f,
            _charInterval = 0.1f,
            _glow = glow,
            _glowDuration = 1.5f,
        })
        {
            Children =
            [
                new("Ground", Place.Fill(), new Image(Palette.Space) { IsTouchTarget = true }),
                new("Glow", Place.Center(720, 240), glow),
                new("Caption", Place.Center(600, 44), new HorizontalLayout(8) { Align = Anchor.Center })
                {
                    Children = [.. letters.Select(letter => new SceneObject("Letter", Place.Center(letter.Sprite?.Size.X ?? 0, 44), letter))],
                },
                Frames.Rule(Place.Center(0, -48, 480, 2), Palette.Holo),
            ],
        };
    }
}
