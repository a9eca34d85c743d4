using System;
using System.Collections.Generic;
using Tarn.Processing;
using Xunit;

namespace Tests;

public sealed class ProcessTests
{
    private readonly List<string> _log = [];

    [Fact]
    public void An_open_process_sees_time_from_its_second_step_and_stays_running_until_stopped()
    {
        var process = new Steps(_log, doneAfter: 3);

        process.Start();
        process.Update(5);
        process.Update(1);
        Assert.False(process.IsFinished);
        process.Update(2);
        Assert.Equal((true, true), (process.IsRunning, process.IsFinished));
        process.Stop();
        process.Stop();

        Assert.Equal((false, false), (process.IsRunning, process.IsFinished));
        Assert.Equal(["start", "begin", "0", "1", "2", "finished", "stopped"], _log);
    }

    [Theory]
    [InlineData(false, new[] { 0.5f, 1, 1 }, "0 1 1")]
    [InlineData(true, new[] { 1.5f, 1 }, "1.5 0.5")]
    [InlineData(false, new[] { 0f, 5, 1 }, "0 2 finished 0")]
    public void A_finite_process_gets_no_more_time_than_is_left(bool repeatStart, float[] steps, string calls)
    {
        var process = new Timed(_log, 2);

        process.Start(repeatStart);
        foreach (var step in steps)
            process.Update(step);

        Assert.Equal($"{calls} finished", string.Join(' ', _log));
        Assert.Equal((2f, 1f, true), (process.Elapsed, process.Normalized, process.IsFinished));
    }

    [Fact]
    public void Instant_processes_of_a_sequence_all_run_in_one_update()
    {
        var sequence = new Sequence(Call("a"), Call("b"), new Timed(_log, 1), Call("c"));

        sequence.Start();
        sequence.Update(1);
        Assert.Equal(["a", "b", "0"], _log);
        sequence.Update(1);

        Assert.True(sequence.IsFinished);
        Assert.Equal(["a", "b", "0", "1", "finished", "c"], _log);
    }

    [Fact]
    public void A_sequence_ends_without_finishing_when_its_process_stops_itself()
    {
        Sequence sequence = null!;
        Wait wait = new(0, onFinished: () => sequence.Stop(), onStopped: () => _log.Add("stopped"));
        sequence = new(wait, Call("never"));

        sequence.Start();
        sequence.Update(1);

        Assert.Equal((false, false, false), (sequence.IsRunning, sequence.IsFinished, wait.IsRunning));
        Assert.Equal(["stopped"], _log);
    }

    [Fact]
    public void Finite_chains_hand_leftover_time_on()
    {
        var repeat = new FiniteRepeat(3, new Timed(_log, 1));
        repeat.Start();
        repeat.Update(0);
        repeat.Update(2.5f);
        Assert.Equal((3f, 2.5f, 2.5f / 3), (repeat.Duration, repeat.Elapsed, repeat.Normalized));
        repeat.Update(9);
        repeat.Update(9);
        Assert.Equal((3f, 1f, true), (repeat.Elapsed, repeat.Normalized, repeat.IsFinished));

        var sequence = new FiniteSequence(new Timed(_log, 1), new Timed(_log, 3));
        sequence.Start();
        sequence.Update(0);
        sequence.Update(1.5f);
        Assert.Equal((4f, 1.5f, 1.5f / 4), (sequence.Duration, sequence.Elapsed, sequence.Normalized));
    }

    [Fact]
    public void Endless_repeats_return_from_every_update()
    {
        var runs = 0;
        IProcess[] endless =
        [
            new RepeatInfinity(new CallFunction(() => runs++)),
            new FiniteRepeatInfinity(new CallFunction(() => runs++)),
            new FiniteRepeatInfinity(new Wait(1e-20f, () => runs++)),
        ];

        foreach (var process in endless)
        {
            runs = 0;
            process.Start();
            process.Update(1);
            process.Update(1);
            process.Update(1);
            Assert.InRange(runs, 2, 3);
            Assert.Equal((true, false), (process.IsRunning, process.IsFinished));
        }
    }

    [Fact]
    public void An_endless_repeat_starts_the_next_run_in_the_update_that_ends_the_last()
    {
        var repeat = new RepeatInfinity(new Timed(_log, 1));

        repeat.Start();
        foreach (var step in new[] { 0f, 1, 1 })
            repeat.Update(step);

        Assert.Equal("0 1 finished 0 1 finished 0", string.Join(' ', _log));
    }

    [Fact]
    public void A_process_without_time_follows_the_value_that_it_is_given()
    {
        var process = new Followed(_log);

        process.Start();
        process.Update(5);
        process.Normalized = 0.25f;
        process.Finish();
        Assert.Equal((0.25f, true, true), (process.Normalized, process.IsRunning, process.IsFinished));
        process.Stop();

        Assert.Equal((false, false), (process.IsRunning, process.IsFinished));
        Assert.Equal(["start", "0.25", "stopped"], _log);
    }

    [Fact]
    public void A_scaled_process_gets_its_share_of_the_time()
    {
        var scaled = new TimeScale(new Timed(_log, 2)) { Scale = 0.5f };

        scaled.Start();
        scaled.Update(9);
        scaled.Update(1);
        scaled.Scale = 0;
        scaled.Update(9);
        Assert.Equal((true, false), (scaled.IsRunning, scaled.IsFinished));
        scaled.Scale = 3;
        scaled.Update(1);
        Assert.True(scaled.IsFinished);
        scaled.Stop();

        Assert.False(scaled.IsRunning);
        Assert.Equal("0 0.5 0 1.5 finished", string.Join(' ', _log));
    }

    [Fact]
    public void Misuse_is_refused()
    {
        var process = new Steps(_log, doneAfter: 1);
        Refused<InvalidOperationException>("실행 중이 아닐 때 호출할 수 없습니다.", () => process.Update(1));
        process.Start();
        Refused<InvalidOperationException>("실행 중에 호출할 수 없습니다.", process.Start);
        Refused<ArgumentException>("실행 중인 프로세스를 추가할 수 없습니다.", () => new Sequence(process));
        Refused<ArgumentException>("null 값을 가질 수 없습니다.", () => new Sequence(null!, process));
        Refused<ArgumentOutOfRangeException>("0보다 작을 수 없습니다.", () => new Wait(-1));
        Refused<ArgumentOutOfRangeException>("1보다 작을 수 없습니다.", () => new Repeat(0, process));
        Refused<ArgumentOutOfRangeException>("0보다 작을 수 없습니다.", () => new TimeScale(process).Scale = -1);
    }

    private static void Refused<TError>(string message, Action action)
        where TError : Exception =>
        Assert.StartsWith(message, Assert.Throws<TError>(action).Message);

    private CallFunction Call(string name) => new(() => _log.Add(name));

    private sealed class Steps(List<string> log, int doneAfter) : Process
    {
        private int _steps;

        protected override void OnStart() => log.Add("start");

        protected override bool OnUpdateStart()
        {
            log.Add("begin");
            return false;
        }

        protected override bool OnUpdate(float deltaTime)
        {
            log.Add($"{deltaTime}");
            return ++_steps == doneAfter;
        }

        protected override void OnFinished() => log.Add("finished");

        protected override void OnStopped() => log.Add("stopped");
    }

    private sealed class Followed(List<string> log) : IntervalProcess
    {
        protected override void OnStart() => log.Add("start");

        protected override void OnUpdate(float normalized) => log.Add($"{normalized}");

        protected override void OnStopped() => log.Add("stopped");
    }

    private sealed class Timed(List<string> log, float duration) : FiniteProcess(duration)
    {
        protected override void OnUpdate(float deltaTime) => log.Add($"{deltaTime}");

        protected override void OnFinished() => log.Add("finished");
    }
}
