using Engine;
using Halvern;
using Xunit;

namespace Tests;

public sealed class TimeHelperTests : EngineTest
{
    private const float Step = 1f / 60;

    private static TimeHelper Time => TimeHelper.Instance;

    [Fact]
    public void The_last_resume_gives_back_the_speed_and_the_screen()
    {
        Application.ScreenSleepTimeout = SleepTimeout.Never;
        Time.Pause();
        Time.Pause();
        Time.TimeScale = 2;
        Time.Resume();
        Assert.True(Time.IsPaused);
        Assert.Equal((0, 0), (Clock.Scale, Clock.StepSeconds));
        Assert.Equal(SleepTimeout.SystemSetting, Application.ScreenSleepTimeout);

        Time.Resume();
        Time.Resume();
        Assert.False(Time.IsPaused);
        Assert.Equal((2, 2 * Step), (Clock.Scale, Clock.StepSeconds));
        Assert.Equal(SleepTimeout.Never, Application.ScreenSleepTimeout);

        Time.TimeScale = -1;
        Assert.Equal((0, 0), (Time.TimeScale, Clock.Scale));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_next_scene_runs_at_normal_speed(bool isPaused)
    {
        Time.TimeScale = 2;
        if (isPaused)
            Time.Pause();

        Time.SceneObject.Destroy();

        Assert.Equal((1, Step), (Clock.Scale, Clock.StepSeconds));
        Assert.Equal(1, Time.TimeScale);
    }

    [Fact]
    public void Steps_are_measured_inside_a_step_and_in_a_frame()
    {
        _ = Time;
        var probe = Spawn(new Probe());
        Tick(2);

        Tick(seconds: 2 * Step);

        Assert.Equal(Step, probe.InStep, 0.0001f);
        Assert.Equal(2 * Step, probe.InFrame, 0.0001f);
        Assert.Equal(4, Time.FixedFrameCount);
    }

    private sealed class Probe : Component
    {
        public float InStep { get; private set; }

        public float InFrame { get; private set; }

        protected override void OnStep(float seconds) => InStep = Time.FixedDeltaTime;

        protected override void OnFrame(float seconds) => InFrame = Time.FixedDeltaTime;
    }
}
