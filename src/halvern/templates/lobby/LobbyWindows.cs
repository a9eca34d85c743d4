/*
 * Builds the lobby's own modal windows: the question before quitting, the list of progress
 * entries, and the options. Each public method makes the visible parts first, sets them into a
 * modal dialog, then hands references to those same parts to a window component and adds that to
 * the dialog. Clicks that the component handles are wired once it exists. Private helpers make the
 * rows, the switch tiles and the language box, and the options find some of their parts again by
 * child name.
 */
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

    public static SceneObject Quit()
    {
        var (title, message) = (Dialogs.MessageText(), Dialogs.MessageText());
        var quit = Buttons.Glass("", Dialogs.LeftButton());
        var resume = Buttons.Primary("", Dialogs.RightButton());
        // Resume is passed as the main button and quit only as a further one, so the dialog's
        // default choice is to stay.
        var dialog = Dialogs.Modal(Dialogs.Message(Dialogs.MessageSign("exit"), title, message, quit, resume), main: resume, quit);
        // The component must exist before its handlers can be subscribed below, and it takes the
        // very texts and labels that the dialog shows.
        var window = new QuitConfirmWindow
        {
            _modalWindow = dialog.Require<ModalWindow>(),
            _title = title.Require<Text>(),
            _quitButtonText = Buttons.LabelOf(quit),
            _resumeButtonText = Buttons.LabelOf(resume),
        };
        quit.Require<Button>().Clicked += window.OnClickQuit;
        resume.Require<Button>().Clicked += window.OnClickResume;
        dialog.Add(window);
        return dialog;
    }

    /// <summary>The list of achievements, or of records.</summary>
    public static SceneObject Social()
    {
        var title = Texts.Heading("", Place.TopLeft(32, 32, 600, 40));
        var close = Buttons.Icon("close", Place.TopRight(32, 32, 48, 48), () => UISoundManager.Instance.Play(UISounds.Click));
        close.Add(new EnterKey());
        // One blank row for each progress entry; the entry itself is ignored, so only the count at
        // the time of building matters. The array is filled at once because the list and the
        // window must share the same rows: a lazy query would build a second set when read again.
        SocialWindow.Row[] rows = [.. SocialHelper.Instance.Progress.Select(_ => Row())];
        var list = new SceneObject("List", Place.Fill(32, 32, 32, 104), new VerticalLayout(SocialWindow.RowGap) { Stretches = true })
        {
            Children = [.. rows.Select(row => row.Place)],
        };
        var frame = Frames.Window(Place.Center(920, 704), title, close, list);
        var dialog = Dialogs.Modal(frame, main: close);
        dialog.Add(new SocialWindow { _modalWindow = dialog.Require<ModalWindow>(), _window = frame.Rectangle, _title = title.Require<Text>(), _rows = rows });
        return dialog;
    }

    /// <summary>
    /// The record takes the row's whole object first, then the parts that change: icon, name, value
    /// and bar. The track stays out of it, as only the bar inside is handed on.
    /// </summary>
    private static SocialWindow.Row Row()
    {
        var icon = Icons.Of("star", Place.Left(20, 0, 40, 40));
        var name = Texts.Of("", Place.Left(80, 8, 520, 32), TextStyles.Body, Palette.Text);
        var value = Texts.Of("", Place.Right(24, 8, 230, 36), TextStyles.Number, Palette.Text);
        var bar = new Image(Palette.Holo) { Mode = ImageMode.FillRight };
        var track = new SceneObject("Track", Place.BottomLeft(80, 14, 752, 4), new Image(Palette.Line.WithAlpha(0.18f)))
        {
            Children = [new("Bar", Place.Fill(), bar)],
        };
        // The width is 0 because the list's layout stretches its rows; only the height is given
        // here.
        var row = Frames.Well(Place.Center(0, SocialWindow.RowHeight), 12, icon, name, value, track);
        return new(row, icon.Require<Image>(), name.Require<Text>(), value.Require<Text>(), bar);
    }

    /// <summary>The options, and the question that a sign-in may ask above them.</summary>
    public static (SceneObject Window, SceneObject Account) Options()
    {
        var title = Texts.Of("", Place.Center(0, 0), TextStyles.Heading, Palette.Text);
        var version = Texts.Of("", Place.Center(0, 0), Version, Palette.Quiet);
        // The layout places both texts by their content, which is why they are made with a size of
        // 0 by 0. The version thus follows the title however long that is.
        var heading = new SceneObject("Heading", Place.TopLeft(32, 32, 900, 56), new HorizontalLayout(18) { Align = Anchor.Left, FitsContent = true })
        {
            Children = [title, version],
        };
        // No callback is given here, since the click belongs to the option window, which is made
        // further down.
        var close = Buttons.Icon("close", Place.TopRight(32, 36, 56, 56));
        close.Add(new EnterKey());

        // The four tiles are 168 wide and step by 185, which leaves gaps of 17. They reach from
        // -278 - 84 = -362 to 277 + 84 = 361, which fits the 724 of their parent. This one holds a
        // plain button, so its two faces are handed to the window instead of following a toggle.
        var profile = Switch("trophy", x: -278, new Button());
        var music = Switch("music", x: -93, new Toggle());
        var sound = Switch("sound", x: 92, new Toggle());
        var tutorial = Tutorial();
        var tiles = new SceneObject("Tiles", Place.BottomLeft(32, 32, 724, 220)) { Children = [profile, music, sound, tutorial] };

        var language = Texts.Of("", Place.Center(0, 2, 220, 44), LanguageName, Palette.Text);
        var (left, right) = (Buttons.Icon("left", Place.Left(20, 2, 56, 56)), Buttons.Icon("right", Place.Right(20, 2, 56, 56)));
        // One dot for each language, in the order of the enum's values. The array is filled once,
        // so that the language box shows the same images that the window receives.
        Image[] dots = [.. Enum.GetValues<Language>().Select(_ => new Image(Palette.Holo))];

        var dialog = Dialogs.Modal(Frames.Window(Place.Center(1208, 356), heading, close, tiles, LanguageBox(left, language, right, dots)), main: close);
        // The window below needs this object's component, so this is made first. Its callbacks
        // look the option window up only when they run; they must not run before the window has
        // been added to the dialog.
        var account = CommonWindows.LoginAuthentication(() => dialog.Require<OptionWindow>().LoadData(), () => dialog.Require<OptionWindow>().CancelLoadData());
        // The faces are found by the names that Switch gives them, "Off" and "On". Renaming them
        // there breaks this lookup, as the null check is waived.
        var window = new OptionWindow
        {
            _modalWindow = dialog.Require<ModalWindow>(),
            _popUPWindow = account.Require<LoginAuthenticationWindow>(),
            _title = title.Require<Text>(),
            _verText = version.Require<Text>(),
            _gameServicesButton = profile.Require<Button>(),
            _gameServicesOff = profile.Descendant("Off")!.Require<Image>(),
            _gameServicesOn = profile.Descendant("On")!.Require<Image>(),
            _gameServicesToggleText = LabelOf(profile),
            _bgmToggle = music.Require<Toggle>(),
            _bgmToggleText = LabelOf(music),
            _fxToggle = sound.Require<Toggle>(),
            _fxToggleText = LabelOf(sound),
            _tutorialButton = tutorial.Require<Button>(),
            _tutorialButtonText = LabelOf(tutorial),
            _languageLeftButton = left.Require<Button>(),
            _languageRightButton = right.Require<Button>(),
            _languageText = language.Require<Text>(),
            _languageDots = dots,
        };
        close.Require<Button>().Clicked += window.OnClickClose;
        dialog.Add(window);
        // The sign-in question is not made a child of the dialog, so the caller receives both and
        // has to place both.
        return (dialog, account);
    }

    /// <summary>
    /// Makes a tile with two faces in the same place, of which one is meant to be seen at a time.
    /// </summary>
    private static SceneObject Switch(string icon, float x, Control control)
    {
        // Knob and word share the 112 without overlapping: the knob covers 6 to 50, the word 50 to
        // 108. The other face is the mirror image.
        var off = new SceneObject("Off", SwitchPlace(), new Image("frames/bold-12"))
        {
            Children = [Knob(Place.Left(6, 0, 44, 36), Color.White), SwitchText("OptionWindow_Off", Place.Right(4, 0, 58, 28), Color.White)],
        };
        var on = new SceneObject("On", SwitchPlace(), new Image("frames/fill-12", new Overlay("frames/bold-12", Palette.Holo)) { Color = Palette.Holo.WithAlpha(0.2f) })
        {
            Children = [Knob(Place.Right(6, 0, 44, 36), Palette.Holo), SwitchText("OptionWindow_On", Place.Left(4, 0, 58, 28), Palette.Holo)],
        };
        // A toggle swaps the faces by itself. With any other control both stay under the care of
        // whoever holds their images.
        if (control is Toggle toggle)
            (toggle.ShownWhenOff, toggle.ShownWhenOn) = (off, on);
        return Tile(icon, x, control, off, on);
    }

    private static SceneObject Tutorial()
    {
        var play = new SceneObject("Play", SwitchPlace(), new Image("frames/button-12", new Overlay("frames/line-12", Palette.Holo)))
        {
            Children = [Texts.Of(GetText("OptionWindow_Tutorial_Play"), Place.Fill(), TextStyles.Label with { Size = 20 }, Color.White)],
        };
        // A button has no state that would light it as a toggle's does, so it is marked as
        // selected and takes the brighter looks of the tile.
        return Tile("ship", x: 277, new Button { IsSelected = true }, play);
    }

    /// <summary>
    /// Relies on the child name "Label" that Tile gives; the text is blank until the window fills
    /// it.
    /// </summary>
    private static Text LabelOf(SceneObject tile) => tile.Descendant("Label")!.Require<Text>();

    private static SceneObject Tile(string icon, float x, Control control, params ReadOnlySpan<SceneObject> below)
    {
        var ground = new Color(0.02f, 0.07f, 0.12f, 0.45f);
        // The line's strength counts only without hovering. A hovered pane has a full outline and
        // corners set 4 further out.
        Look Pane(Color content, float line, bool isHovered) => new()
        {
            Sprite = "frames/fill-18",
            Tint = ground,
            ContentTint = content,
            Overlays = isHovered
                ? [new("frames/line-18", Palette.Holo), new("frames/corners-18", Palette.Holo, Outset: 4)]
                : [new("frames/line-18", Palette.Line.WithAlpha(line))],
        };
        // Selected differs from normal only in the colour of the content. Pressed starts from the
        // hovered pane and changes just its tint and inset.
        control.Looks = new()
        {
            Normal = Pane(Palette.Quiet, 0.4f, isHovered: false),
            Hovered = Pane(Palette.Quiet, 1, isHovered: true),
            Selected = Pane(Palette.Text, 0.4f, isHovered: false),
            SelectedHovered = Pane(Palette.Text, 1, isHovered: true),
            Pressed = Pane(Palette.Text, 1, isHovered: true) with { Tint = Palette.Holo.WithAlpha(0.3f), Inset = 1.5f },
            Disabled = Pane(Palette.Off, 0.2f, isHovered: false),
        };
        // The image is blank because the looks supply its sprite and tint. The label ends 124 from
        // the top and a switch begins at 220 - 26 - 48 = 146, so they stay apart.
        return new(icon, Place.Center(x, 0, 168, 220), new Image(), control)
        {
            Children = [Icons.Of(icon, Place.Top(0, 24, 56, 56), Color.White), new("Label", Place.Top(0, 92, 160, 32), new Text("", TextStyles.Body)), .. below],
        };
    }

    /// <summary>
    /// Shared by both faces of a switch and by the tutorial's play sign, so that they line up
    /// across the tiles.
    /// </summary>
    private static Rectangle SwitchPlace() => Place.Bottom(0, 26, 112, 48);

    private static SceneObject Knob(Rectangle place, Color color) => new("Knob", place, new Image("frames/fill-8") { Color = color });

    private static SceneObject SwitchText(string id, Rectangle place, Color color)
    {
        var text = Texts.Of(GetText(id), place, TextStyles.Label with { Size = 20, Spacing = 0 }, color);
        text.Require<Text>().Align = Anchor.Center;
        return text;
    }

    /// <summary>
    /// Dots of 18 with gaps of 18 take 36n - 18, so six of them fill 198 of the row's 200.
    /// </summary>
    private static SceneObject LanguageBox(SceneObject left, SceneObject name, SceneObject right, Image[] dots) => Frames.Well(Place.BottomRight(32, 32, 397, 220), 18,
        new("Heading", Place.Top(0, 18, 360, 40), new HorizontalLayout(10) { Align = Anchor.Center, FitsContent = true })
        {
            Children =
            [
                Icons.Of("globe", Place.Center(30, 30), Palette.Quiet),
                Texts.Of(GetText("OptionWindow_Language"), Place.Center(0, 0), TextStyles.Body, Palette.Quiet),
            ],
        },
        left,
        name,
        right,
        new("Dots", Place.Bottom(0, 28, 200, 22), new HorizontalLayout(18) { Align = Anchor.Center })
        {
            Children = [.. dots.Select(dot => new SceneObject("Dot", Place.Center(18, 18), dot))],
        });
}
