using System;
using System.Collections;
using System.IO;

namespace Halvern;

using Engine;
using Ferro.Util;
using Tarn;
using Tarn.Logging;

/// <summary>
/// Loads what every scene needs and lets go of it. An error that nobody caught sends the player back to the start,
/// where everything is loaded anew.
/// </summary>
public sealed class Game : ComponentSingleton<Game>
{
    /// <summary>Two failures within this many seconds are one that comes again at every start.</summary>
    private const float FailureGap = 10;

    private ITable[] _tables = [];
    private bool _areTablesLoaded;
    private bool _isInitialized;
    private float _lastFailure = float.NegativeInfinity;

    // The first thing that went wrong tells more than what follows from it.
    private string? _reason;

    public override bool IsGlobal => true;

    public bool IsInitialized => _isInitialized;

    /// <summary>
    /// Loads the tables beside the picture, which would stand still meanwhile; <see cref="Init"/> then finds them. The texts
    /// ask a stored setting for their language: nobody may write settings until this is done.
    /// </summary>
    public Work<bool> LoadAhead()
    {
        // The first to ask for it adds it to the scene, and no other thread may touch that.
        _ = EncrypManager.Instance;
        return Workers.Run(() =>
        {
            LoadTables();
            return _areTablesLoaded = true;
        });
    }

    /// <summary>A developer's start, in place of the title: a scene's templates need the texts before it can start the game itself.</summary>
    public void OpenFirst(string scene) => this.StartTask(OpenFirstFrameTask(scene));

    /// <summary>Loads all tables and makes the managers of the profile and the server.</summary>
    /// <param name="restartOnUnhandledException">Whether errors that nobody catches start the game again from now on.</param>
    /// <returns>A promise that is settled already.</returns>
    public Promise<NoValue> Init(bool restartOnUnhandledException)
    {
        if (_isInitialized)
            throw new InvalidOperationException("초기화된 상태에서 다시 호출할 수 없습니다.");

        _reason = null;
        if (restartOnUnhandledException)
        {
            // A start that failed has left its subscription.
            Log.Written -= OnUnhandledException;
            Log.Written += OnUnhandledException;
        }
        return Promise.Create<NoValue>(this, (resolve, _) =>
        {
            if (!_areTablesLoaded)
                LoadTables();
            if (!PlayerManager.HasInstance)
                GameTemplates.Make(nameof(PlayerManager));
            if (!ServerManager.HasInstance)
                GameTemplates.Make(nameof(ServerManager));
            _isInitialized = true;
            resolve(default);
        });
    }

    public void Release()
    {
        if (!_isInitialized)
            return;

        Log.Written -= OnUnhandledException;
        // Its actions belong to a scene that is about to go.
        SelectWindow.Instance.Cancel();
        PlayerManager.Instance.LoadDefaultPlayerData();
        // Whoever is still signed in would keep the empty profile and write it over the true one.
        ServerManager.Instance.Release();
        UnloadTables();
        _isInitialized = false;
    }

    /// <summary>Goes back to the first scene at the end of this frame.</summary>
    public void Restart() => this.StartTask(RestartFrameTask());

    protected override void OnCreated()
    {
        base.OnCreated();
        _tables = GameTables.All[1..];
    }

    [ApplicationLoad]
    private static void OnApplicationInitialize()
    {
        LogManager.Instance.Init(new Logger(DebugOptions.Current.LogLevel, new EngineConsoleAppender(new SimpleLayout("", "", ""))));
        Log.IsQuiet = DebugOptions.Current.LogLevel > LogLevel.Info;
        GameTemplates.Make(nameof(Options));
        Application.TargetFrameRate = 30;
        new SceneObject(nameof(Game)) { Components = [new Game()] }.AddToScene();
        new SceneObject(nameof(SocialHelper)) { Components = [new SocialHelper()] }.AddToScene();
        // A window that can't be built ends this hook.
        Log.Written += TellBrokenTitle;
        NoticeWindow.Init();
        SelectWindow.Init();
    }

    /// <summary>The whole start runs in the title's scene: if that can't be built, nothing else would tell the player.</summary>
    private static void TellBrokenTitle(LogEntry entry)
    {
        if (entry is { Kind: LogKind.Exception, Context: Scene { Name: "Logo" } })
            StartFailure.Tell("StartFailure_GameFiles", entry.Text);
    }

    private void LoadTables()
    {
        // A start that failed on the way has left some loaded.
        UnloadTables();
        if (!StringTable.Instance.Load(""))
            throw new InvalidDataException("문자열 테이블 로드를 실패했습니다.");
        foreach (var table in _tables)
        {
            if (!table.Load(""))
                throw new InvalidDataException("테이블 로드를 실패했습니다.");
        }
    }

    private void UnloadTables()
    {
        _areTablesLoaded = false;
        foreach (var table in _tables)
            table.Unload();
        StringTable.Instance.Unload();
    }

    private void OnUnhandledException(LogEntry entry)
    {
        if (entry.Kind is not LogKind.Plain and not LogKind.Warning)
            _reason ??= entry.Text.Split('\n')[0];
        if (entry.Kind is not (LogKind.Assertion or LogKind.Exception))
            return;

        MusicManager.Instance.Stop(0);
        // Errors come in bursts; one restart is enough.
        Log.Written -= OnUnhandledException;
        var failsAgain = Clock.RealNow - _lastFailure < FailureGap;
        _lastFailure = Clock.RealNow;
        if (failsAgain)
            StartFailure.Tell(_isInitialized ? "StartFailure_Repeated" : "StartFailure_GameFiles", _reason!);
        else
            Restart();
    }

    private IEnumerator OpenFirstFrameTask(string scene)
    {
        yield return LoadAhead();
        var server = GameServers.Open();
        yield return server;
        // Most of these scenes do without.
        if (server.Error is { } error)
            Log.Warning(error.Message);
        Scenes.Load(scene);
    }

    private IEnumerator RestartFrameTask()
    {
        yield return Wait.EndOfFrame;
        // Whoever had stopped it is gone with its scene.
        Clock.Scale = 1;
        Release();
        SceneChanger.Load(SceneType.Logo);
    }
}
