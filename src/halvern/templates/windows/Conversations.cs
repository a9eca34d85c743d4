/*
 * Builds the dialogue screen: a blurred and dimmed scene, a portrait, a speech window with a
 * volume meter, and buttons to go on or skip. Box makes the parts that change first, hands them to
 * a DialoguePlayer, and then arranges the same objects as children of the screen. The meter
 * reports its values to the player through an event, and the player holds the images of the bars.
 */
using System.Linq;
using Engine;

namespace Halvern.Templates;

/// <summary>The box in which people talk between missions.</summary>
internal static class Conversations
{
    /// <summary>
    /// Each bar takes 20 of the meter's width, 10 for itself and 10 for the gap, so 22 bars get
    /// 440. A new count widens the meter towards the line at 575.
    /// </summary>
    private const int Bars = 22;

    /// <summary>The box with its player; it is inactive until somebody speaks.</summary>
    public static SceneObject Box()
    {
        // The array is needed because the images are used twice, by the player and by the bars on
        // the screen; a lazy query would make a second set that the player doesn't know. Bars 0 to
        // 10 get the first colour, 11 to 21 the second.
        var bars = Enumerable.Range(0, Bars).Select(i => new Image(i < Bars / 2 ? Palette.Voice : Palette.VoiceText)).ToArray();
        var meter = new VolumeUnitMeterEffect();
        var speaking = new SceneObject("Speaking") { Components = [meter] };
        var portrait = new SceneObject("Portrait", Place.BottomLeft(-141, 308, 982, 748), new Image());
        var rank = Texts.Of("", Place.TopLeft(40, 40, 520, 28), TextStyles.Label with { Size = 22 }, Palette.VoiceText);
        var name = Texts.Of("", Place.TopLeft(38, 66, 520, 75), TextStyles.Title with { Size = 60, Spacing = 5 }, Palette.Text);
        name.Add(new ShrinksToFit());
        var text = new SceneObject("Text", Place.TopLeft(632, 46, 1144, 190), new Text("", TextStyles.Speech) { Color = Palette.Text, Align = Anchor.TopLeft })
        {
            Children = [Caret.Of(4, 44)],
        };

        var recording = Effects.Gray();
        recording.SetFloat("_VignetteIntensity", 0.8f);
        var player = new DialoguePlayer
        {
            _noise = Effects.Glitch(),
            _lobbyBackground = recording,
            _portrait = portrait.Require<Image>(),
            _rank = rank.Require<Text>(),
            _name = name.Require<Text>(),
            _text = text.Require<Text>(),
            _volumeUnitMeterDots = bars,
            _volumeUnitMeter = speaking,
        };
        meter.OnValueChanged += player.OnVolumeUnitMeterValueChanged;
        // Later children lie above earlier ones. The touch area fills the screen, so the skip
        // button must come after it to get its own clicks.
        return new("Dialogue", Place.Screen(), new Canvas(ScreenOrder.Dialogue), player)
        {
            Active = false,
            Children =
            [
                speaking,
                new("Behind", Place.Fill(), new RawImage(RenderTexture.Behind) { Material = Effects.Blur(10) }),
                new("Dimmed", Place.Fill(), new Image(Palette.Space.WithAlpha(0.6f))),
                portrait,
                Frames.Window(Frames.Light.Speech, Place.BottomLeft(48, 48, 1824, 260),
                    rank, name, text,
                    Icons.Of("sound", Place.TopLeft(38, 170, 32, 32), Palette.VoiceText),
                    new("Meter", Place.TopLeft(84, 172, Bars * 20, 28), new HorizontalLayout(10)) { Children = [.. bars.Select(Bar)] },
                    new("Line", Place.TopLeft(575, 36, 2, 188), new Image(Palette.Voice.WithAlpha(0.45f)))),
                new("Touch", Place.Fill(), new Button(player.OnClick) { Looks = new() }, new EnterKey()),
                Buttons.Glass(StringTable.GetText("SkipButton"), Place.BottomRight(48, 332, 216, 56), player.OnClickSkip, "speed"),
            ],
        };
    }

    /// <summary>
    /// The faint image is the empty slot; the lit one fills it and is the one that the player
    /// holds.
    /// </summary>
    private static SceneObject Bar(Image lit) => new("Bar", Place.Center(10, 28), new Image(Palette.Voice.WithAlpha(0.2f)))
    {
        Children = [new("Lit", Place.Fill(), lit)],
    };
}
