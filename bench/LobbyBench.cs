/*
 * Runs the real home screen on headless graphics with a server of its own in a temporary folder.
 * Run opens the server, starts the loop, logs in and loads the lobby, then times one frame. After
 * that it watches the memory while OpenAndClose works through the windows and VisitAgain reloads
 * the scene, each measured by Growth. Both advance the game through Pass, which ticks fixed steps
 * without waiting for real time.
 */
using System;
using System.IO;
using Desktop;
using Engine;
using Halvern;
using Halvern.LobbyNew;
using Tarn;

namespace Bench;

/// <summary>The home screen without the drawing itself, then how much memory stays behind after long use.</summary>
internal static class LobbyBench
{
    private const double FrameSeconds = 1.0 / 60;

    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("nimbrel-bench-").FullName;
        using (var server = new OwnServer(folder))
        {
            GameServers.Own = server;
            GameServers.Open();
            var errors = 0;
            Loop.Start(new() { DataFolder = folder, Graphics = new HeadlessGraphics { IsWatched = true } }, typeof(GameAssembly).Assembly);
            Log.Written += entry => errors += entry.Kind is LogKind.Error or LogKind.Exception or LogKind.Assertion ? 1 : 0;
            Game.Instance.Init(restartOnUnhandledException: false);
            PlayerManager.Instance.Login();
            SocialHelper.Instance.Authenticate();
            Scenes.Load("Lobby(New)");
            Pass(3);

            Measure.Print("a frame of the home screen", Measure.Time(() => Loop.Tick(FrameSeconds), calls: 100));
            // A shorter run comes first, so that what is loaded and kept on first use does not
            // count as growth. The five visits below serve the same end.
            OpenAndClose(60);
            Console.WriteLine($"ten minutes of windows: {Growth(() => OpenAndClose(600))} KB more memory than before");
            VisitAgain(5);
            // Holes are filled from left to right, so the errors are read after the hundred visits
            // are over.
            Console.WriteLine($"a hundred visits: {Growth(() => VisitAgain(100))} KB more memory than before, {errors} errors in all");
            Loop.Stop();
        }
        GameServers.Own = null;
        // The folder goes last, once the block above has disposed the server that works in it.
        Directory.Delete(folder, recursive: true);
    }

    private static long Growth(Action work)
    {
        // Full collections before and after leave only memory that is still reachable. The
        // division drops fractions, so 1,500 bytes count as 1 KB; a negative result means memory
        // shrank.
        var before = GC.GetTotalMemory(forceFullCollection: true);
        work();
        return (GC.GetTotalMemory(forceFullCollection: true) - before) / 1024;
    }

    private static void VisitAgain(int times)
    {
        for (var i = 0; i < times; i++)
        {
            SceneChanger.Load(SceneType.Lobby);
            Pass(1);
        }
    }

    private static void OpenAndClose(float seconds)
    {
        var end = Clock.RealNow + seconds;
        // Fetched on each call, because a reload of the scene may have replaced the lobby and its
        // windows.
        var lobby = LobbyManager.Instance;
        (Component Window, Func<Promise<NoValue>> Show)[] windows =
        [
            (lobby._optionWindow, lobby._optionWindow.Show),
            (lobby._quitConfirmWindow, lobby._quitConfirmWindow.Show),
            (lobby._socialWindow, lobby._socialWindow.ShowAchievements),
            (lobby._socialWindow, lobby._socialWindow.ShowLeaderboard),
            (lobby._adRewardWindow, lobby._adRewardWindow.Show),
            (lobby._unlockWindow!, () => lobby._unlockWindow!.Show("Battleship_Nautilus")),
        ];
        // The time is checked before each window, so the last one may run past the end.
        for (var i = 0; Clock.RealNow < end; i++)
        {
            var (window, show) = windows[i % windows.Length];
            lobby.StartTask(PopUps.Play(window, show));
            // A window with a RewardWindow gets three seconds before it is closed, others half a
            // second. Closing goes by whichever part is found, then half a second more passes
            // before the next window opens.
            Pass(window.Find<RewardWindow>() is null ? 0.5f : 3);
            window.Find<ModalWindow>()?.OnBack();
            window.Find<RewardWindow>()?._button.Click();
            Pass(0.5f);
        }
    }

    private static void Pass(float seconds)
    {
        // The fraction of a frame is cut off: half a second makes 30 ticks, and anything below one
        // frame makes none.
        for (var frames = (int)(seconds / FrameSeconds); frames > 0; frames--)
            Loop.Tick(FrameSeconds);
    }
}
