using System;
using System.Linq;
using Engine;
using Halvern.LobbyNew;
using static Halvern.StringTable;

namespace Halvern.Templates;

/// <summary>The windows that only the lobby has.</summary>
internal static class LobbyWindows
{
    private static readonly TextStyle Version = new(22) { Spacing = 0.3f };
    private static readonly TextStyle LanguageName = new(32) { IsBold = true, Spacing = 1 };

    public static SceneObject[] For(LobbyManager lobby)
    {
        lobby._cloudSaveBlocker = Dialogs.Blocker();
        var account = CommonWindows.LoginAuthentication(() => lobby._optionWindow.LoadData(), () => lobby._optionWindow.CancelLoadData());
        return
        [
            Options(lobby, account),
            account,
            Quit(lobby),
            Social(lobby),
            RewardCards.Unlock(lobby._unlockWindow = new()),
            RewardCards.SupplyDrop(lobby._adRewardWindow = new()),
            lobby._cloudSaveBlocker,
        ];
    }

    private static SceneObject Quit(LobbyManager lobby)
    {
        var window = lobby._quitConfirmWindow = new QuitConfirmWindow();
        var (title, message) = (Dialogs.MessageText(), Dialogs.MessageText());
        var quit = Buttons.Glass("", Dialogs.LeftButton(), window.OnClickQuit);
        var resume = Buttons.Primary("", Dialogs.RightButton(), window.OnClickResume);
        var dialog = Dialogs.Modal(Dialogs.Message(Dialogs.MessageSign("exit"), title, message, quit, resume), main: resume, quit);
        window._modalWindow = dialog.Require<ModalWindow>();
        window._title = title.Require<Text>();
        (window._quitButtonText, window._resumeButtonText) = (Buttons.LabelOf(quit), Buttons.LabelOf(resume));
        dialog.Add(window);
        return dialog;
    }

    /// <summary>A plain list.</summary>
    private static SceneObject Social(LobbyManager lobby)
    {
        var window = lobby._socialWindow = new SocialWindow();
        var title = Texts.Heading("", Place.TopLeft(32, 32, 600, 40));
        var close = Buttons.Icon("close", Place.TopRight(32, 32, 48, 48), () => UISoundManager.Instance.Play(UISounds.Click));
        window._rows = [.. SocialHelper.Instance.Progress.Select(_ => Row())];
        var list = new SceneObject("List", Place.Fill(32, 32, 32, 104), new VerticalLayout(8) { Stretches = true }) { Children = [.. window._rows.Select(row => row.Place)] };
        var frame = Frames.Window(Place.Center(920, 704), title, close, list);
        var dialog = Dialogs.Modal(frame, main: close);
        (window._modalWindow, window._window, window._title) = (dialog.Require<ModalWindow>(), frame.Rectangle, title.Require<Text>());
        dialog.Add(window);
        return dialog;
    }

    private static SocialWindow.Row Row()
    {
        var name = Texts.Of("", Place.Left(24, 0, 560, 32), TextStyles.Body, Palette.Text);
        var value = Texts.Of("", Place.Right(24, 0, 290, 36), TextStyles.Number, Palette.RewardText);
        return new(Frames.Well(Place.Center(0, 56), 12, name, value), name.Require<Text>(), value.Require<Text>());
    }

    private static SceneObject Options(LobbyManager lobby, SceneObject account)
    {
        var window = lobby._optionWindow = new OptionWindow { _popUPWindow = account.Require<LoginAuthenticationWindow>() };
        var title = new SceneObject("Title", Place.Center(0, 0), new Text("", TextStyles.Heading) { Color = Palette.Text });
        var version = new SceneObject("Version", Place.Center(0, 0), new Text("", Version) { Color = Palette.Quiet });
        var close = Buttons.Icon("close", Place.TopRight(32, 36, 56, 56), window.OnClickClose);
        (window._title, window._verText) = (title.Require<Text>(), version.Require<Text>());

        var profile = new Button();
        (window._gameServicesButton, window._bgmToggle, window._fxToggle) = (profile, new Toggle(), new Toggle());
        var dialog = Dialogs.Modal(
            Frames.Window(Place.Center(1208, 356),
                new("Heading", Place.TopLeft(32, 32, 900, 56), new HorizontalLayout(18) { Align = Anchor.Left, FitsContent = true }) { Children = [title, version] },
                close,
                new("Tiles", Place.BottomLeft(32, 32, 724, 220))
                {
                    Children =
                    [
                        Switch("user", -278, profile, out window._gameServicesOff, out window._gameServicesOn, out window._gameServicesToggleText),
                        Switch("music", -93, window._bgmToggle, out _, out _, out window._bgmToggleText),
                        Switch("sound", 92, window._fxToggle, out _, out _, out window._fxToggleText),
                        Tutorial(window),
                    ],
                },
                LanguageBox(window)),
            main: close);
        window._modalWindow = dialog.Require<ModalWindow>();
        dialog.Add(window);
        return dialog;
    }

    private static SceneObject Switch(string icon, float x, Control control, out Image off, out Image on, out Text label)
    {
        label = new Text("", TextStyles.Body);
        off = new Image("frames/bold-12");
        on = new Image("frames/fill-12", new Overlay("frames/bold-12", Palette.Holo)) { Color = Palette.Holo.WithAlpha(0.2f) };
        var tile = Tile(icon, x, control, label,
            new("Off", SwitchPlace(), off) { Children = [Knob(Place.Left(6, 0, 44, 36), Color.White), SwitchText("OptionWindow_Off", Place.Right(4, 0, 58, 28), Color.White)] },
            new("On", SwitchPlace(), on) { Children = [Knob(Place.Right(6, 0, 44, 36), Palette.Holo), SwitchText("OptionWindow_On", Place.Left(4, 0, 58, 28), Palette.Holo)] });
        if (control is Toggle toggle)
            (toggle.ShownWhenOff, toggle.ShownWhenOn) = (off.SceneObject, on.SceneObject);
        return tile;
    }

    private static SceneObject Tutorial(OptionWindow window)
    {
        var (button, label) = (new Button(), new Text("", TextStyles.Body));
        var play = new SceneObject("Play", SwitchPlace(), new Image("frames/button-12", new Overlay("frames/line-12", Palette.Holo)))
        {
            Children = [Texts.Of(GetText("OptionWindow_Tutorial_Play"), Place.Fill(), TextStyles.Label with { Size = 20 }, Color.White)],
        };
        var padlock = Icons.Of("lock", Place.Bottom(0, 30, 40, 40), Color.White);
        (window._tutorialButton, window._tutorialButtonText) = (button, label);
        button.IsSelected = true;
        var tile = Tile("ship", 277, button, label, play, padlock);
        tile.Add(new UnlockFlagButton { _icon = play, _lock = padlock, HasMenu = Scenes.Names.Contains("Tutorial") });
        return tile;
    }

    private static SceneObject Tile(string icon, float x, Control control, Text label, params ReadOnlySpan<SceneObject> below)
    {
        var ground = new Color(0.02f, 0.07f, 0.12f, 0.45f);
        Look Pane(Color content, float line, bool isHovered) => new()
        {
            Sprite = "frames/fill-18",
            Tint = ground,
            ContentTint = content,
            Overlays = isHovered
                ? [new("frames/line-18", Palette.Holo), new("frames/corners-18", Palette.Holo, Outset: 4)]
                : [new("frames/line-18", Palette.Line.WithAlpha(line))],
        };
        control.Looks = new()
        {
            Normal = Pane(Palette.Quiet, 0.4f, isHovered: false),
            Hovered = Pane(Palette.Quiet, 1, isHovered: true),
            Selected = Pane(Palette.Text, 0.4f, isHovered: false),
            SelectedHovered = Pane(Palette.Text, 1, isHovered: true),
            Pressed = Pane(Palette.Text, 1, isHovered: true) with { Tint = Palette.Holo.WithAlpha(0.3f), Inset = 1.5f },
            Disabled = Pane(Palette.Off, 0.2f, isHovered: false),
        };
        return new(icon, Place.Center(x, 0, 168, 220), new Image(), control)
        {
            Children = [Icons.Of(icon, Place.Top(0, 24, 56, 56), Color.White), new("Label", Place.Top(0, 92, 160, 32), label), .. below],
        };
    }

    private static Rectangle SwitchPlace() => Place.Bottom(0, 26, 112, 48);

    private static SceneObject Knob(Rectangle place, Color color) => new("Knob", place, new Image("frames/fill-8") { Color = color });

    private static SceneObject SwitchText(string id, Rectangle place, Color color)
    {
        var text = Texts.Of(GetText(id), place, TextStyles.Label with { Size = 20, Spacing = 0 }, color);
        text.Require<Text>().Align = Anchor.Center;
        return text;
    }

    private static SceneObject LanguageBox(OptionWindow window)
    {
        var name = Texts.Of("", Place.Center(0, 2, 220, 44), LanguageName, Palette.Text);
        var (left, right) = (Buttons.Icon("left", Place.Left(20, 2, 56, 56)), Buttons.Icon("right", Place.Right(20, 2, 56, 56)));
        window._languageText = name.Require<Text>();
        (window._languageLeftButton, window._languageRightButton) = (left.Require<Button>(), right.Require<Button>());
        window._languageDots = [.. Enum.GetValues<Language>().Select(_ => new Image { Color = Palette.Holo })];
        return Frames.Well(Place.BottomRight(32, 32, 397, 220), 18,
            new("Heading", Place.Top(0, 18, 360, 40), new HorizontalLayout(10) { Align = Anchor.Center, FitsContent = true })
            {
                Children =
                [
                    Icons.Of("globe", Place.Center(30, 30), Palette.Quiet),
                    Texts.Of(GetText("OptionWindow_Language"), Place.Center(0, 0), TextStyles.Body, Palette.Quiet),
                ],
            },
            left, name, right,
            new("Dots", Place.Bottom(0, 28, 200, 22), new HorizontalLayout(18) { Align = Anchor.Center })
            {
                Children = [.. window._languageDots.Select(dot => new SceneObject("Dot", Place.Center(18, 18), dot))],
            });
    }
}
