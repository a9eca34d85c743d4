/*
 * Builds the scene object for the prologue: a full-screen cover with stars and an eclipse, three
 * empty texts and a skip button, on a canvas with its own audio source. Make creates the parts
 * first, hands them to a StoryScreen component and only then joins them into one tree, so that the
 * component and the tree refer to the same objects.
 */
using Engine;
using Halvern.Battle.UI;

namespace Halvern.Templates;

/// <summary>The prologue of a chapter. It covers the scene from the start, until it has played or is switched off.</summary>
internal static class StoryScreens
{
    private static readonly TextStyle Chapter = TextStyles.Heading with { Spacing = 12 };
    private static readonly TextStyle Title = TextStyles.Headline with { Size = 104, Spacing = 20 };
    private static readonly TextStyle Story = TextStyles.Speech with { Size = 40, LineHeight = 62 / 40f };

    public static SceneObject Make()
    {
        var cover = new Image(Color.Hex("#010204")) { IsTouchTarget = true };
        var stars = new RawImage(GameResources.Require<Texture>("Battle/stars")) { IsTiled = true };
        var number = Texts.Of("", Place.Top(0, 556, 1200, 44), Chapter, Palette.Holo);
        var title = Texts.Of("", Place.Top(0, 612, 1824, 132), Title, Color.White);
        // It starts at 536 and is 434 high, so it lies over the number (556 to 600) and the title
        // (612 to 744); they have to be shown in turn.
        var story = Texts.Of("", Place.Top(0, 536, 1200, 434), Story, Palette.Text, wraps: true);
        var skip = Buttons.Glass(StringTable.GetText("SkipButton"), Place.BottomRight(48, 48, 216, 56), icon: "speed");
        skip.Active = false;
        var screen = new StoryScreen
        {
            _chapterNumberText = number.Require<Text>(),
            _chapterTitleText = title.Require<Text>(),
            _chapterStoryText = story.Require<Text>(),
            _blackScreen = cover,
            _skipButton = skip,
        };
        skip.Require<Button>().Clicked += screen.OnClickSkip;
        return new("StoryScreen", Place.Screen(), new Canvas(ScreenOrder.Story), new AudioSource(), screen)
        {
            Children =
            [
                new("Cover", Place.Fill(), cover)
                {
                    Children = [Frames.FadingAlong(new("Stars", Place.Fill(), stars), new("Eclipse", Place.Center(0, 250, 720, 720), new Image("Battle/eclipse")))],
                },
                number,
                title,
                story,
                skip,
            ],
        };
    }
}
