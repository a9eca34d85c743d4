using System;
using System.Collections.Generic;
using Tarn.Processing;
using Xunit;

namespace Tests;

public sealed class ProcessManagerTests : EngineTest
{
    private readonly Manager _manager = new();

    private List<string> Log => _manager.Log;

    [Fact]
    public void Processes_run_by_their_order_and_then_by_their_age()
    {
        Add("a", 2);
        Add("b", 0);
        Add("c", 2);
        Add("d", -1);

        Assert.Equal("d b a c", Update());
        Assert.Equal("d b a c", Update());
    }

    [Fact]
    public void A_process_added_during_an_update_joins_it_if_its_turn_is_still_to_come()
    {
        Add("a", 1, () =>
        {
            Add("x", 1);
            Add("y", 1);
            Add("early", 0);
            Add("late", 2);
        });
        Add("b", 1);

        Assert.Equal("a y x b late", Update());
        Assert.Equal("early a y x b late", Update());
    }

    [Fact]
    public void What_finishes_fails_or_removes_itself_is_gone_after_its_step()
    {
        Add("done", 0, isDone: true);
        Add("failing", 0, () => throw new FormatException("broken"));
        var self = Add("self", 0);
        self.Work = () => _manager.RemoveProcess(self);
        Add("rest", 0);

        Assert.Equal(
            "done done:stopped done:removed failing failing:stopped failing:removed "
            + "self self:stopped self:removed rest",
            Update());
        Assert.Contains("broken", Assert.Single(TakeErrors()).Text);
        Assert.Equal("rest", Update());
    }

    [Fact]
    public void A_process_may_start_itself_anew_within_its_step()
    {
        var again = Add("again", 0);
        again.Work = () =>
        {
            _manager.RemoveProcess(again);
            _manager.AddProcess(again, 0);
        };
        Add("rest", 0);

        Assert.Equal("again again:stopped rest", Update());
        Assert.Equal("again again:stopped rest", Update());
    }

    [Theory]
    [InlineData("again:stopped", "again again:stopped rest")]
    [InlineData("again:removed", "again again:stopped again:removed rest")]
    public void A_process_may_start_itself_anew_when_it_ends(string hook, string expected)
    {
        var again = Add("again", 0, isDone: true);
        Add("rest", 0);
        _manager.When = (hook, () => _manager.AddProcess(again, 0));

        Assert.Equal(expected, Update());
        Assert.Equal(expected, Update());
        _manager.RemoveProcess(again);
        Assert.StartsWith("rest again", Update());
    }

    [Theory]
    [InlineData("removed")]
    [InlineData("stopped")]
    public void An_error_in_a_hook_leaves_the_manager_in_order(string hook)
    {
        _manager.When = ($"bad:{hook}", () => throw new FormatException());
        Add("first", 0);
        Add("bad", 0, isDone: true);
        Add("last", 0);

        Assert.Throws<FormatException>(() => Update());
        _manager.When = default;
        Add("new", 0);
        Log.Clear();

        var rest = hook == "removed" ? "" : " bad:removed";
        Assert.Equal($"first{rest} last new", Update());
    }

    [Fact]
    public void Removing_others_takes_effect_at_once()
    {
        var last = new Job(_manager, "last");
        Add("first", 0, () => _manager.RemoveProcess(last));
        Add("middle", 0);
        _manager.AddProcess(last, 0);
        _manager.RemoveProcess(null);

        Assert.Equal("first last:stopped last:removed middle", Update());
        Assert.Throws<InvalidOperationException>(() =>
        {
            last.Start();
            _manager.AddProcess(last, 0);
        });
    }

    private Job Add(string name, int order, Action? work = null, bool isDone = false)
    {
        var job = new Job(_manager, name) { IsDone = isDone };
        job.Work = () =>
        {
            job.Work = () => { };
            work?.Invoke();
        };
        _manager.AddProcess(job, order);
        return job;
    }

    private string Update()
    {
        Log.Clear();
        _manager.Update(1);
        return string.Join(' ', Log);
    }

    private sealed class Manager : ProcessManagerBase<Job>
    {
        public List<string> Log { get; } = [];

        public (string Text, Action Act) When { get; set; }

        public void Tell(string text)
        {
            Log.Add(text);
            if (text == When.Text)
                When.Act();
        }

        protected override void OnProcessRemoved(Job process) => Tell($"{process.Name}:removed");
    }

    private sealed class Job(Manager manager, string name) : Process
    {
        public string Name => name;

        public bool IsDone { get; init; }

        public Action Work { get; set; } = () => { };

        protected override bool OnUpdate(float deltaTime)
        {
            manager.Tell(name);
            Work();
            return IsDone;
        }

        protected override void OnStopped() => manager.Tell($"{name}:stopped");
    }
}
