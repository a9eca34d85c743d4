using System;
using System.Numerics;
using Engine;
using Halvern;
using Halvern.LobbyNew;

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
    /// <param name="prepare">Changes the lobby before it starts.</param>
    protected static void Open(Action<LobbyManager>? prepare = null)
    {
        Scenes.Load("Lobby(New)");
        Tick();
        prepare?.Invoke(Lobby);
        Settle();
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
}
