using System;
using System.Linq;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.LobbyNew;
using Xunit;

namespace Tests;

/// <summary>The whole lobby of a new player.</summary>
public abstract class LobbyTest : ProfileTest
{
    protected LobbyTest(ServerFixture fixture) : base(fixture)
    {
        Game.Instance.Init(restartOnUnhandledException: false);
        SocialHelper.Instance.Authenticate();
    }

    protected static LobbyManager Lobby => LobbyManager.Instance;

    /// <summary>Loads the scene and waits until the first menu stands.</summary>
    protected static void Open()
    {
        Scenes.Load("Lobby(New)");
        Tick();
        Settle();
    }

    /// <summary>Comes into the lobby at a menu, as from a battle, and waits for the end of its entrance.</summary>
    protected static void OpenAt(LobbyMenuType type)
    {
        LobbyManager.MenuType = type;
        Open();
        Pass(3);
    }

    protected static void Speak(Language language)
    {
        Options.Instance.Language = language;
        StringTable.Instance.Unload();
        StringTable.Instance.Load("");
    }

    protected static Button WayTo(LobbyMenuType type) => type switch
    {
        LobbyMenuType.Main => Lobby._battleshipMenuButton,
        LobbyMenuType.BattleshipUpgrade => Lobby._battleshipUpgradeMenuButton,
        LobbyMenuType.TurretUpgrade => Lobby._turretUpgradeMenuButton,
        LobbyMenuType.SkillUpgrade => Lobby._skillUpgradeMenuButton,
        LobbyMenuType.Survival => Lobby._survivalMenuButton,
        LobbyMenuType.Mission => Lobby._missionMenuButton,
        _ => Lobby._extraMenuButton,
    };

    /// <summary>Lets some seconds pass in long frames.</summary>
    protected static void Pass(float seconds) => Tick((int)(seconds * 20), 1.0 / 20);

    /// <summary>Waits for the end of the lobby, but not for the scene that follows.</summary>
    protected static void PassUntilLeft()
    {
        for (var frame = 0; frame < 60 && Scenes.Current.Name == "Lobby(New)"; frame++)
            Tick();
        Assert.Equal("SceneChanger", Scenes.Current.Name);
    }

    /// <summary>Long enough for any fade or window.</summary>
    protected static void Settle(float seconds = 1) => Tick((int)(seconds * 60));

    protected void Click(SceneObject widget)
    {
        var center = widget.Rectangle.PointToWorld(new(widget.Rectangle.Rect.Center, 0));
        Do(new(InputKind.PointerDown, new Vector2(center.X, center.Y)));
        Do(new(InputKind.PointerUp, new Vector2(center.X, center.Y)));
    }

    protected void Click(Component widget) => Click(widget.SceneObject);

    protected void Enter(LobbyMenuType type)
    {
        Click(WayTo(type));
        Pass(3.5f);
        Assert.Equal(type, LobbyManager.MenuType);
    }

    /// <summary>Starts a battle while the server is gone.</summary>
    protected void AssertRefusedStartChangesNothing(Button start)
    {
        var before = (Player.Mission.PlayCount, Player.Survival.PlayCount, Player.ActPoint);
        Line.Left = 0;
        Click(start);
        Pass(1);
        Assert.True(NoticeWindow.Instance._message.SceneObject.ActiveInScene);
        Assert.Equal(("Lobby(New)", false), (Scenes.Current.Name, FadeScreen.Instance.IsFading));
        Assert.Equal(before, (Player.Mission.PlayCount, Player.Survival.PlayCount, Player.ActPoint));
    }

    /// <summary>Where everything is seen that doesn't move for ever, and how well.</summary>
    protected static string[] LookOf(Menu menu, Func<Graphic, bool> isStill) =>
    [
        .. from graphic in menu.SceneObject.FindAll<Graphic>(onlyActive: true)
           let place = graphic.SceneObject.Rectangle
           let alpha = graphic.Alpha * (graphic.SceneObject.FindUpwards<Group>()?.Alpha ?? 1)
           where graphic.Enabled && alpha > 0 && isStill(graphic)
           select $"{graphic.SceneObject} {Vector3.Round(place.Position)} {Vector2.Round(place.Size)} {alpha}",
    ];

    protected static void CheckTexts(Menu menu)
    {
        Layout.AssertTextsFit(menu.SceneObject, menu.SceneObject.Name);
        menu.SceneObject.FindAll<Text>(onlyActive: true).ForEach(CheckRoom);
    }

    protected static void CheckRoom(Text text)
    {
        var place = text.SceneObject.Rectangle;
        Assert.DoesNotContain("STRING_NOT_FOUND", text.Value);
        Assert.True(text.Wraps ? text.PreferredHeight <= place.Height : text.PreferredWidth * place.LocalScale.X <= place.Width + 1, $"'{text.Value}' has no room.");
        Assert.True(text.Style.Size * place.LocalScale.X >= TextStyles.Caption.Size, $"'{text.Value}' is too small to read.");
    }
}
