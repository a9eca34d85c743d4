using Engine;

namespace Halvern.Templates;

internal static class AchievementNotice
{
    [Template("DummySocialPlatform")]
    private static SceneObject Platform()
    {
        // As far above the screen as it will stand below its edge.
        var text = Texts.Of("", Place.Left(104, 0, 592, 40), TextStyles.Body, Palette.Text);
        var notice = Frames.Window(Frames.Light.Reward, Place.Top(0, -104, 720, 88),
            Icons.Of("trophy", Place.Left(32, 0, 48, 48), Palette.Reward), text);
        var platform = new DummySocialPlatform
        {
            _achievementNotification = notice.Rectangle,
            _achievementNotificationDescription = text.Require<Text>(),
        };
        return new("DummySocialPlatform", Place.Screen(), new Canvas(ScreenOrder.Achievement), platform) { Children = [notice] };
    }
}
