/*
 * Pins down what the engine's loop does in a frame: the order of its phases, how tasks wait, fail
 * and stop, how many physics steps a stretch of time brings, and what it allocates and holds on
 * to. The tests start work on the spawned _host or on a Witness, let frames pass with Tick and
 * then compare what was written to _told or counted in Steps. Since EngineTest fails on logged
 * exceptions, a test that provokes one has to take it with TakeErrors.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using Engine;
using R3;
using Xunit;

namespace Tests;

public sealed class LoopTests : EngineTest
{
    private readonly List<string> _told = [];
    private readonly Host _host;

    public LoopTests() => _host = Spawn(new Host());

    [Fact]
    public void A_frame_goes_through_its_phases_in_their_order()
    {
        IEnumerator Task()
        {
            yield return null;
            _told.Add("task");
            yield return Wait.EndOfFrame;
            _told.Add("end of frame");
        }
        var host = new Witness(_told);
        var camera = new Camera();
        camera.Drawing += () => _told.Add("picture");
        new SceneObject("Screen", Place.Screen(), new Canvas(), new Button(() => _told.Add("click"))).AddToScene();
        new SceneObject("Witness")
        {
            Components = [host, new Body(), new Circle(), camera, new Animator(new AnimationState("", 1, _ => _told.Add("animation")))],
        }.AddToScene();
        // This frame gets the first witness's own first frame over with, so that below only the
        // newcomer tells "first".
        Tick();

        // Lies at the same place as the witness's circle, which brings the "touch" in the coming
        // step.
        Spawn(new Circle());
        host.StartTask(Task());
        host.Animate(() => 0, _ => _told.Add("tween"), 1, 1);
        // Skip(1) drops the value that the watch gives on subscribing, so only the change of frame
        // is told.
        host.Watch(_ => Clock.Frame).Skip(1).Subscribe(_ => _told.Add("watch"));
        // A delay of 0 still lets the object live through the coming frame: its "gone" is the last
        // entry, after the end of the frame.
        host.SceneObject.Destroy(0);
        Spawn(new Witness(_told) { Name = "new " });
        _told.Clear();
        // Down and up in the same frame are enough for a click, and it comes before the step.
        Loop.Tick(1 / 60.0, new() { Events = { new(InputKind.PointerDown, new(5, 5)), new(InputKind.PointerUp, new(5, 5)) } });
        Assert.Equal(
            "click, step, touch, new first, watch, frame, new frame, task, tween, animation, late, new late, picture, end of frame, gone",
            string.Join(", ", _told));
    }

    [Fact]
    public void A_task_takes_its_first_piece_at_once_and_then_one_a_frame()
    {
        IEnumerator Count()
        {
            for (var i = 0; i < 3; i++)
            {
                _told.Add(i.ToString());
                yield return null;
            }
        }

        // The first piece runs inside StartTask, before any tick. The next frame tells "1", the
        // one after it "2", and the third only finds the loop at its end, which is when the task
        // stops running.
        var task = _host.StartTask(Count());
        Assert.Equal(["0"], _told);
        Tick();
        Assert.Equal(["0", "1"], _told);
        Tick(2);
        Assert.False(task.IsRunning);
    }

    [Fact]
    public void Waits_follow_game_time_and_stand_still_with_it()
    {
        IEnumerator Later()
        {
            yield return 0.5f;
            _told.Add("done");
        }

        _host.StartTask(Later());
        // 15 frames are 0.25 s of the 0.5 s. The 100 frames at scale 0 add nothing, and 8 frames
        // at scale 2 add 0.27 s, which makes 0.52 s.
        Tick(15);
        Clock.Scale = 0;
        Tick(100);
        Assert.Empty(_told);
        Clock.Scale = 2;
        Tick(8);
        Assert.Equal(["done"], _told);
    }

    [Fact]
    public void Tasks_wait_for_each_other_and_what_is_done_already_holds_nobody()
    {
        IEnumerator Inner()
        {
            yield return null;
            _told.Add("inner");
        }

        IEnumerator Outer(FrameTask other)
        {
            yield return other;
            yield return Inner();
            yield return Wait.Until(() => true);
            _told.Add("outer");
            yield return Wait.EndOfFrame;
            _told.Add("end of frame");
        }

        // The argument is evaluated first, so the first Inner is already waiting when Outer
        // starts. In the first tick it ends and Outer goes on at once to start the second Inner;
        // otherwise that one could not end in the second tick. The fulfilled Wait.Until then costs
        // no frame.
        _host.StartTask(Outer(_host.StartTask(Inner())));
        Tick();
        Assert.Equal(["inner"], _told);
        Tick();
        Assert.Equal(["inner", "inner", "outer", "end of frame"], _told);
    }

    [Fact]
    public void Who_waits_for_a_task_that_it_started_goes_on_in_the_frame_in_which_that_ends()
    {
        IEnumerator Short()
        {
            yield return null;
        }
        IEnumerator Middle()
        {
            yield return _host.StartTask(Short());
        }
        IEnumerator Long()
        {
            yield return _host.StartTask(Middle());
            _told.Add("went on");
            yield return null;
            _told.Add("a frame later");
        }

        // Long starts Middle and Middle starts Short inside this one call, so all three wait
        // before the first tick. When Short ends, both waits must end in that same frame, not one
        // level per frame.
        _host.StartTask(Long());
        Tick();
        Assert.Equal(["went on"], _told);
        Tick();
        Assert.Equal(["went on", "a frame later"], _told);
    }

    [Fact]
    public void A_failed_task_ends_whoever_waits_for_it_and_a_stopped_one_lets_them_wait()
    {
        IEnumerator Fails()
        {
            yield return null;
            throw new InvalidOperationException("no");
        }

        IEnumerator Endless()
        {
            while (true)
                yield return null;
        }

        IEnumerator Waits(FrameTask task)
        {
            yield return task;
            _told.Add("went on");
        }

        var endless = _host.StartTask(Endless());
        var afterFailure = _host.StartTask(Waits(_host.StartTask(Fails())));
        var afterStop = _host.StartTask(Waits(endless));
        // A stop is no end to the waiter: it stays running and never gets to its next line here,
        // while the failure ends its waiter too. Only one error is logged for the failure, not
        // another for the waiter.
        endless.Stop();
        Tick(3);

        Assert.Empty(_told);
        Assert.False(afterFailure.IsRunning);
        Assert.True(afterStop.IsRunning);
        Assert.Single(TakeErrors());
    }

    [Fact]
    public void Hiding_an_object_ends_its_tasks_but_disabling_a_component_does_not()
    {
        IEnumerator Endless()
        {
            try
            {
                while (true)
                    yield return null;
            }
            finally
            {
                _told.Add("closed");
            }
        }

        var task = _host.StartTask(Endless());
        _host.Enabled = false;
        Tick(2);
        Assert.True(task.IsRunning);

        // Hiding disposes the iterator inside the setter, so its finally block has run by the next
        // line. A task started on the hidden object comes back as not running.
        _host.SceneObject.Active = false;
        Assert.False(task.IsRunning);
        Assert.Equal(["closed"], _told);
        Assert.False(_host.StartTask(Endless()).IsRunning);
    }

    /// <summary>
    /// Half a second would be worth 30 steps, but a frame takes no more than 6 here, so two frames
    /// bring 12. The count follows the clock closely, not exactly: 302 frames of 0.035 s are worth
    /// 634.2 steps and bring 633, those of 0.032 s are worth 579.8 and bring 581.
    /// </summary>
    [Theory]
    [InlineData(1 / 60.0, 1, 60, 60)]
    [InlineData(1 / 30.0, 1, 30, 60)]
    [InlineData(1 / 30.0, 2, 30, 60)]
    [InlineData(0.0335, 1, 30, 60)]
    [InlineData(1 / 60.0, 0, 60, 0)]
    [InlineData(0.5, 1, 2, 12)]
    [InlineData(0.035, 1, 302, 633)]
    [InlineData(0.032, 1, 302, 581)]
    public void Physics_steps_follow_the_clock(double frame, float scale, int frames, int steps)
    {
        Clock.Scale = scale;
        // The step grows with the scale, so at scale 2 a frame of 1/30 s still brings two steps.
        // At scale 0 it stays 1/60 s, so that the standing clock alone has to hold the steps back.
        Clock.StepSeconds = scale > 0 ? scale / 60 : 1 / 60f;
        Tick(frames, frame);
        Assert.Equal(steps, _host.Steps);
    }

    [Fact]
    public void Steady_frames_take_the_same_steps_whatever_hitch_came_before()
    {
        for (var hitch = 0.040; hitch < 0.060; hitch += 0.0005)
        {
            Tick(1, hitch);
            for (var frame = 0; frame < 10; frame++)
            {
                var before = _host.Steps;
                // These frames are worth 2.06 and 1.94 steps in turn, and each must take exactly
                // 2. Merely adding up time would fail: with 0.96 of a step left from the hitch,
                // the first would take 3.
                Tick(1, 1 / 30.0 + (frame % 2 == 0 ? 0.001 : -0.001));
                Assert.Equal(2, _host.Steps - before);
            }
        }
    }

    [Fact]
    public void Time_without_steps_is_not_made_up_for()
    {
        Clock.StepSeconds = 0;
        Tick(60);
        Clock.StepSeconds = 1 / 60f;
        Tick();
        // One step, not 61: the 60 frames without a step length leave no debt.
        Assert.Equal(1, _host.Steps);
    }

    [Fact]
    public void Work_comes_back_on_the_main_thread_with_its_result_or_its_error()
    {
        var good = Workers.Run(() => 42);
        var bad = Workers.Run<int>(() => throw new InvalidOperationException("no"));
        // Holds even if the worker has finished by now, as the result is handed over only in a
        // frame.
        Assert.False(good.IsDone);
        Tick();
        Assert.Equal(42, good.Result);
        Assert.Throws<InvalidOperationException>(() => bad.Result);
    }

    [Fact]
    public void The_frame_allocates_nothing_while_nothing_new_happens()
    {
        IEnumerator Endless()
        {
            while (true)
                yield return null;
        }

        for (var i = 0; i < 100; i++)
            Spawn(new Host()).StartTask(Endless());
        Spawn(new Camera()).SceneObject.Tag = Camera.MainTag;
        Assert.NotNull(Camera.Main);
        // Warms up first, so that lists which grow and code that runs for the first time don't
        // count.
        Tick(10);

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100 && Camera.Main is not null; i++)
            Tick();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void The_loop_lets_go_of_a_single_destroyed_component()
    {
        var host = Destroyed();
        Tick(3);
        GC.Collect();
        Assert.False(host.IsAlive);

        // A function of its own, so that no local variable of the test keeps the component alive
        // through the collection. The weak reference doesn't hold it either.
        WeakReference Destroyed()
        {
            var made = Spawn(new Host());
            made.SceneObject.Destroy();
            return new(made);
        }
    }

    private sealed class Witness(List<string> told) : Component
    {
        public string Name { get; init; } = "";

        protected override void OnStep(float seconds) => Tell("step");

        protected override void OnEnter(Collider other) => Tell("touch");

        protected override void OnFirstFrame() => Tell("first");

        protected override void OnFrame(float seconds) => Tell("frame");

        protected override void OnLateFrame(float seconds) => Tell("late");

        protected override void OnDestroyed() => Tell("gone");

        private void Tell(string what) => told.Add(Name + what);
    }

    private sealed class Host : Component
    {
        public int Steps { get; private set; }

        protected override void OnStep(float seconds) => Steps++;

        protected override void OnFrame(float seconds) { }
    }
}
