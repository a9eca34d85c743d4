using System;

namespace Halvern;

using Engine;
using Tarn;
using Tarn.Logging;

/// <summary>Pauses the game and sets its speed for the time of a scene.</summary>
[FrameOrder(-200), StepOrder(-200)]
public sealed class TimeHelper : ComponentSingleton<TimeHelper>
{
    private ILogger _logger = null!;
    private float _fixedTimeStep;
    private int _pauseCounter;
    private int _sleepTimeout;
    private float _timeScale = 1;

    private bool _isFixedUpdate;
    private float _elapsedFixedDeltaTime;
    private float _lastFixedDeltaTime;

    public override bool IsGlobal => false;

    public bool IsPaused => _pauseCounter > 0;

    /// <summary>The game's speed whenever it isn't paused; never below 0.</summary>
    public float TimeScale
    {
        get => _timeScale;
        set
        {
            _timeScale = MathF.Max(value, 0);
            if (!IsPaused)
                SetTimeScale(_timeScale);
        }
    }

    /// <summary>How many physics steps there have been.</summary>
    public int FixedFrameCount { get; private set; }

    /// <summary>Inside a physics step its length, else the length of all steps of this frame.</summary>
    public float FixedDeltaTime => _isFixedUpdate ? Clock.FrameSeconds : _lastFixedDeltaTime;

    /// <summary>Stops game time; as many calls of <see cref="Resume"/> let it go on.</summary>
    public void Pause()
    {
        if (_pauseCounter == 0)
        {
            _sleepTimeout = Application.ScreenSleepTimeout;
            Application.ScreenSleepTimeout = SleepTimeout.SystemSetting;
            SetTimeScale(0);
        }
        _pauseCounter++;
        _logger.Info($"일시 정지.({_pauseCounter})");
    }

    public void Resume()
    {
        if (_pauseCounter == 0)
            return;

        _pauseCounter--;
        if (_pauseCounter == 0)
        {
            if (Application.ScreenSleepTimeout != SleepTimeout.SystemSetting)
                _logger.Warn("일시 정지 중 화면 꺼짐 시간 값이 변경되었습니다.");
            Application.ScreenSleepTimeout = _sleepTimeout;
            SetTimeScale(_timeScale);
        }
        _logger.Info($"재개.({_pauseCounter})");
    }

    /// <summary>Applies a speed without keeping it.</summary>
    public void SetTimeScale(float timeScale)
    {
        Clock.Scale = timeScale;
        // With the step as long as the speed is high, a faster game costs no more steps.
        Clock.StepSeconds = _fixedTimeStep * timeScale;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _logger = LogManager.Instance.GetLogger(GetType());
        _fixedTimeStep = Clock.StepSeconds;
    }

    protected override void OnStep(float seconds)
    {
        _isFixedUpdate = true;
        FixedFrameCount++;
        _elapsedFixedDeltaTime += seconds;
    }

    protected override void OnFrame(float seconds)
    {
        _isFixedUpdate = false;
        _lastFixedDeltaTime = _elapsedFixedDeltaTime;
        _elapsedFixedDeltaTime = 0;
    }

    protected override void OnDestroyed()
    {
        if (IsPaused)
            Application.ScreenSleepTimeout = _sleepTimeout;
        // The next scene starts at normal speed, whatever this one played at.
        SetTimeScale(1);
        base.OnDestroyed();
    }
}
