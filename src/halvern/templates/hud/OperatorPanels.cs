/*
 * Builds the panel in which an operator's portrait, name and line appear, and the OperatingSystem
 * component that drives it. Make creates the portrait and both texts first, since each goes into
 * the glass frame and into a field of the component. The root fills its parent and holds the voice
 * and an AudioSource; the panel is its child at the given place.
 */
using Engine;

namespace Halvern.Templates;

using Halvern.Battle;

/// <summary>Where the operator on duty speaks. It takes no clicks: the player steers through it.</summary>
internal static class OperatorPanels
{
    public const float Width = 560;
    public const float Height = 124;

    private const float PortraitWidth = 118;
    /// <summary>
    /// Leaves 18 after the portrait's 118 and the dividing line's 2. The texts are 402 wide, which
    /// keeps 20 free on the right.
    /// </summary>
    private const float TextLeft = 138;

    /// <param name="place">It opens from this place's pivot, and grows away from it for long lines.</param>
    public static SceneObject Make(Rectangle place)
    {
        var portrait = new Image();
        var name = Texts.Of("", Place.TopLeft(TextLeft, 13, Width - TextLeft - 20, 30), TextStyles.Label, Palette.Voice);
        var line = Texts.Of("", Place.TopLeft(TextLeft, 44, Width - TextLeft - 20, 64), TextStyles.Body with { LineHeight = 1.25f }, Palette.Text, wraps: true);
        var panel = Frames.Glass(place, 12,
            new SceneObject("Content", Place.Fill(), new ClipArea())
            {
                Children =
                [
                    new("Niche", Place.AlongLeft(PortraitWidth), new ClipArea())
                    {
                        // The portrait starts at the niche's size and may grow beyond it; the
                        // niche's ClipArea cuts off the surplus.
                        Children = [new("Portrait", Place.TopLeft(0, 0, PortraitWidth, Height), portrait, new GrowsToCover())],
                    },
                    new("Line", Place.AlongLeft(2, x: PortraitWidth, margin: 1), new Image(Palette.Voice)),
                    name,
                    line,
                ],
            });
        // Numbers and names are separate lists of three entries each, so an operator has to be
        // added to both.
        var voice = new OperatingSystem
        {
            _panel = panel,
            _portrait = portrait,
            _name = name.Require<Text>(),
            _string = line.Require<Text>(),
            _operatorNumber = [1, 2, 4],
            _operatorName = ["James", "Marion", "Fred"],
            _physicalColor = Palette.PhysicalText,
            _opticalColor = Palette.OpticalText,
            _forceFieldColor = Palette.StoneText,
            _operatorColor = Palette.Voice,
        };
        return new("Operator", Place.Fill(), new AudioSource(), voice) { Children = [panel] };
    }
}
