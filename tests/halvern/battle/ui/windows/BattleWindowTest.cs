using Engine;
using Halvern;
using Halvern.Battle.UI;
using Halvern.Templates;

namespace Tests;

/// <summary>A signed-in player in a scene that stands still, as every window of a battle finds it.</summary>
public abstract class BattleWindowTest : ProfileTest
{
    protected BattleWindowTest(ServerFixture fixture) : base(fixture)
    {
        Covers.Fade(isCovered: false).AddToScene();
        Clock.Scale = 0;
    }

    /// <summary>The scene that a window has asked for; none before one does.</summary>
    protected static SceneType Target => SceneChanger.CurrentScene;

    protected static void Pass(float seconds) => Tick((int)(seconds * 20), 0.05);

    /// <summary>Stops as soon as another scene is asked for.</summary>
    protected static void PassUntilLeft()
    {
        for (var frame = 0; frame < 30 && Target == SceneType.NONE; frame++)
            Tick();
    }

    protected void PressEnter()
    {
        Do(new(InputKind.KeyDown, Key: Key.Enter));
        Do(new(InputKind.KeyUp, Key: Key.Enter));
    }

    protected static RestartWindow MakeRestart(bool isSurvival = false)
    {
        var window = BattleDialogs.Restart(isSurvival).AddToScene().Require<RestartWindow>();
        window.Init();
        return window;
    }

    protected static PauseWindow OpenPause(RestartWindow restart)
    {
        var window = BattleDialogs.Pause(restart).AddToScene().Require<PauseWindow>();
        window.Init();
        Player.StartTask(PopUps.Play(window, window.Show));
        return window;
    }

    /// <summary>The result of the player's current mission, for a hull of 1,000.</summary>
    protected static MissionResultWindow MakeResult(RestartWindow? restart = null)
    {
        var window = ResultWindows.Mission(restart ?? MakeRestart()).AddToScene().Require<MissionResultWindow>();
        window.Init(Player.Mission, maxHitPoint: 1000);
        window.SceneObject.Active = true;
        return window;
    }

    protected static SurvivalResultWindow MakeSurvivalResult(float bestTime)
    {
        var window = ResultWindows.Survival(MakeRestart(isSurvival: true)).AddToScene().Require<SurvivalResultWindow>();
        window.Init(bestTime);
        window.SceneObject.Active = true;
        return window;
    }
}
