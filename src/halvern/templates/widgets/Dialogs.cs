using System;
using System.Linq;
using Engine;

namespace Halvern.Templates;

/// <summary>Windows over a dimmed screen, each with a <see cref="ModalWindow"/> that opens it.</summary>
internal static class Dialogs
{
    private static readonly Material Dimmed = new() { Color = new(1, 1, 1, 0.6f) };

    /// <summary>Any window in the middle of the screen.</summary>
    /// <param name="window">Its frame, made by <see cref="Frames"/>.</param>
    /// <param name="main">The button that the back key presses; none closes it by the back key and by a click beside it.</param>
    /// <param name="others">All others that close it.</param>
    public static SceneObject Modal(SceneObject window, SceneObject? main, params SceneObject[] others)
    {
        var (background, blocker) = (Background(), Blocker());
        if (main is null)
        {
            main = background;
            background.Add(new Button { Looks = new() });
        }

        var group = new Group();
        window.Add(group);
        return new("Dialog", Place.Fill(), new ModalWindow
        {
            _background = background.Require<Image>(),
            _windowGroup = group,
            _window = window.Rectangle,
            _button = main.Require<Button>(),
            _additionalButtons = [.. others.Select(button => button.Require<Button>())],
            _blocker = blocker,
            _unfolding = window.Require<Unfolding>(),
        })
        {
            Children = [background, window, blocker],
        };
    }

    /// <summary>Dims the screen behind a window; its alpha goes to 1 all the same.</summary>
    public static SceneObject Background() =>
        new("Background", Place.Fill(), new Image(Palette.Space) { Material = Dimmed, IsTouchTarget = true });

    /// <summary>Swallows all touches while it is active.</summary>
    public static SceneObject Blocker() => new("Blocker", Place.Fill(), new Image(Color.Clear) { IsTouchTarget = true }) { Active = false };

    /// <summary>The frame of a short message: a sign, a title and some lines above the buttons. It grows with them.</summary>
    public static SceneObject Message(SceneObject sign, SceneObject title, SceneObject message, params ReadOnlySpan<SceneObject> buttons)
    {
        var window = Frames.Window(Place.Center(592, 250), [sign, title, message, .. buttons]);
        window.Add(new MessageArea { _title = title.Require<Text>(), _message = message.Require<Text>() });
        return window;
    }

    public static SceneObject MessageSign(string icon) => Icons.Sign(icon, Place.TopLeft(40, 46, 64, 64));

    /// <summary>A title or some lines of a message.</summary>
    public static SceneObject MessageText() => Texts.Body("", Place.TopLeft(132, 31, 428, 40));

    public static Rectangle LeftButton() => Place.BottomLeft(32, 32, 256, 56);

    public static Rectangle RightButton() => Place.BottomRight(32, 32, 256, 56);
}
