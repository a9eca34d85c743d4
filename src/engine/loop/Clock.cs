using System;

namespace Engine;

/// <summary>All time in the game. The scaled clock stands still at scale 0; the real one follows the player's watch.</summary>
public static class Clock
{
    /// <summary>A longer frame counts as this much game time.</summary>
    public const float MaxFrameSeconds = 0.1f;

    // Within this much of a whole number of steps, a frame counts as that number, so that movement is even.
    private const double StepTolerance = 0.002;

    // How many steps the physics may run ahead or behind for the sake of that evenness.
    private const double MostStepsOff = 1.5;

    private static double _now;
    private static double _realNow;
    private static double _away;
    private static double _sceneStart;
    private static double _stepBudget;
    private static float _scale;
    private static float _stepSeconds;
    private static float _frameSeconds;
    private static bool _inStep;
    private static int _startMilliseconds;

    /// <summary>Game seconds of this frame; inside a physics step, the length of the step.</summary>
    public static float FrameSeconds => _inStep ? _stepSeconds : _frameSeconds;

    /// <summary>The player's seconds since the last frame, never scaled and never cut.</summary>
    public static float RealFrameSeconds { get; private set; }

    public static int Frame { get; private set; }

    /// <summary>Game seconds since the start.</summary>
    public static float Now => (float)_now;

    /// <summary>Game seconds since the current scene was loaded.</summary>
    public static float SinceSceneLoad => (float)(_now - _sceneStart);

    /// <summary>The player's seconds since the start.</summary>
    public static float RealNow => (float)_realNow;

    /// <summary>As <see cref="RealNow"/>, with the time in which the window was minimised or the computer slept: for what grows without the game.</summary>
    public static float WallNow => (float)(_realNow + _away);

    /// <summary>Milliseconds since the device started; wraps round.</summary>
    public static int DeviceMilliseconds => unchecked(_startMilliseconds + (int)(long)(_realNow * 1000));

    /// <summary>How fast game time runs: 0 stands still, 1 is the rule.</summary>
    public static float Scale
    {
        get => _scale;
        set => _scale = value >= 0 ? value : throw new ArgumentOutOfRangeException(nameof(value), value, "Game time can't run backwards.");
    }

    /// <summary>The length of a physics step in game seconds; 0 means no steps.</summary>
    public static float StepSeconds
    {
        get => _stepSeconds;
        set => _stepSeconds = value >= 0 ? value : throw new ArgumentOutOfRangeException(nameof(value), value, "A step can't have a negative length.");
    }

    internal static double ExactNow => _now;

    internal static double ExactRealNow => _realNow;

    internal static void Reset(int startMilliseconds)
    {
        (_now, _realNow, _away, _sceneStart, _stepBudget) = (0, 0, 0, 0, 0);
        (_scale, _stepSeconds, _frameSeconds, _inStep) = (1, 1f / 60, 0, false);
        (Frame, RealFrameSeconds, _startMilliseconds) = (0, 0, startMilliseconds);
    }

    internal static void BeginFrame(double realSeconds, double secondsAway)
    {
        Frame = unchecked(Frame + 1);
        RealFrameSeconds = (float)realSeconds;
        _realNow += realSeconds;
        _away += secondsAway;
        _frameSeconds = (float)Math.Min(realSeconds, MaxFrameSeconds) * _scale;
        _now += _frameSeconds;
        _stepBudget += _frameSeconds;
    }

    /// <summary>How many physics steps this frame owes.</summary>
    internal static int TakeSteps()
    {
        // Time that passes without steps is not made up for later.
        if (_stepSeconds <= 0)
            _stepBudget = 0;
        if (_stepBudget <= 0 || _frameSeconds <= 0)
            return 0;

        var owed = _stepBudget / _stepSeconds;
        var count = WholeSteps(_frameSeconds / _stepSeconds) is { } own and > 0
            ? own + (Math.Abs(owed - own) < MostStepsOff ? 0 : Math.Sign(owed - own))
            : WholeSteps(owed) ?? (int)owed;
        _stepBudget -= count * (double)_stepSeconds;
        return count;
    }

    internal static void EnterStep() => _inStep = true;

    internal static void LeaveStep() => _inStep = false;

    internal static void SceneLoaded() => _sceneStart = _now;

    /// <summary>The whole number that some steps count as; none when they lie between two.</summary>
    private static int? WholeSteps(double steps) =>
        Math.Abs(steps - Math.Round(steps)) <= StepTolerance * _scale / _stepSeconds ? (int)Math.Round(steps) : null;
}
