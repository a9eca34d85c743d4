using Engine;

namespace Halvern.Templates;

internal static class AchievementNotice
{
    [Template("DummySocialPlatform")]
    private static SceneObject Platform()
    {
        // Achievements come with the result of a battle, which is empty only below its buttons. The notice waits as far
        // outside the edge as it will stand inside.
        var place = new Rectangle { AnchorMin = Anchor.Bottom, AnchorMax = Anchor.Bottom, AnchoredPosition = new(0, -52), SizeDelta = new(720, 72) };
        var text = Texts.Of("", Place.Left(104, 0, 592, 40), TextStyles.Body, Palette.Text);
        var notice = Frames.Window(Frames.Light.Reward, place, Icons.Of("trophy", Place.Left(32, 0, 48, 48), Palette.Reward), text);
        var platform = new DummySocialPlatform
        {
            _achievementNotification = notice.Rectangle,
            _achievementNotificationDescription = text.Require<Text>(),
        };
        return new("DummySocialPlatform", Place.Screen(), new Canvas(ScreenOrder.Achievement), new Group { BlocksTouches = false }, platform) { Children = [notice] };
    }
}
