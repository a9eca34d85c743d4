using System;
using System.Collections;
using System.Linq;
using Engine;
using Tarn;
using Xunit;

namespace Tests;

public sealed class PromiseTests : EngineTest
{
    private readonly FormatException _failure = new("broken");
    private readonly Host _owner = Spawn(new Host());

    private Promise<int> Seven => Promise.Resolve(_owner, 7);

    private Promise<int> Broken => Promise.Reject<int>(_owner, _failure);

    [Fact]
    public void A_continuation_runs_a_frame_later_also_on_a_settled_promise()
    {
        var seen = 0;
        var next = Seven.Then(value => { seen = value; });
        Assert.Equal((0, PromiseState.Pending), (seen, next.State));

        Tick();
        Assert.Equal((7, PromiseState.Fulfilled), (seen, next.State));
    }

    [Fact]
    public void Continuations_pass_values_and_errors_down_the_chain()
    {
        (Promise<int> Promise, int? Value)[] cases =
        [
            (Seven.Then(value => value + 1), 8),
            (Seven.Catch(_ => 0), 7),
            (Seven.Then((Func<int, int>)(_ => throw _failure), _ => 5), null),
            (Seven.ThenPromise(value => Promise.Resolve(_owner, value * 2)), 14),
            (Seven.ThenPromise(_ => Broken), null),
            (Seven.ThenPromise(_ => Broken, _ => 5), 5),
            (Seven.ThenPromise((Func<int, Promise<int>>)(_ => throw _failure), _ => 5), null),
            (Broken.Then(value => value + 1), null),
            (Broken.Then(value => value + 1, _ => { }), 0),
            (Broken.Then(value => value + 1, _ => 5).Then(value => value * 2), 10),
            (Broken.ThenPromise(_ => Seven, _ => 5), 5),
            (Broken.Catch((Action<Exception>)(_ => throw _failure)), null),
        ];

        Tick(2);

        foreach (var (promise, value) in cases)
        {
            Assert.Equal(value, promise.HasValue ? promise.Result : null);
            Assert.Same(value is null ? _failure : null, promise.Error);
        }
        Assert.Empty(Entries);
    }

    [Fact]
    public void A_promise_is_settled_once()
    {
        Action<int> settle = null!;
        var promise = Promise.Create<int>(_owner, (resolve, _) => settle = resolve);
        settle(1);

        Assert.Equal(
            "상태가 확정된 프로미스에 resolve를 호출할 수 없습니다.",
            Assert.Throws<InvalidOperationException>(() => settle(2)).Message);
        Assert.Equal(1, promise.Result);
        Assert.Equal(
            "상태가 확정된 프로미스에 reject를 호출할 수 없습니다.",
            Assert.Throws<InvalidOperationException>(() => Promise.Create<int>(_owner, (resolve, _) =>
            {
                resolve(1);
                throw _failure;
            })).Message);
        Assert.Same(_failure, Promise.Create<int>(_owner, (_, _) => throw _failure).Error);
    }

    [Fact]
    public void Only_what_nobody_handles_reaches_the_log()
    {
        Broken.Done(null, _ => { });
        Tick(5);
        Assert.Empty(Entries);

        Broken.Done();
        Tick(5);
        Assert.Contains("broken", Assert.Single(TakeErrors()).Text);
    }

    [Fact]
    public void A_frame_task_becomes_a_promise_and_can_wait_for_one()
    {
        Action<int> settle = null!;
        var inner = Promise.Create<int>(_owner, (resolve, _) => settle = resolve);

        IEnumerator Work()
        {
            yield return inner;
            if (inner.Result < 0)
                throw _failure;
        }

        IEnumerator Around(IEnumerator work)
        {
            yield return work;
            Assert.Fail("The error was passed over.");
        }

        IEnumerator Nothing()
        {
            yield break;
        }

        var good = Promise.CreateFromFrameTask(_owner, Work());
        var nested = Promise.CreateFromFrameTask(_owner, Around(Around(Work())));
        Assert.True(Promise.CreateFromFrameTask(_owner, Nothing()).HasValue);
        Assert.True(Promise.CreateFromFrameTask(_owner, null!).HasError);
        Tick(3);
        Assert.True(good.KeepWaiting);

        settle(-1);
        Tick();
        Assert.Same(_failure, good.Error);
        Assert.Same(_failure, nested.Error);
    }

    [Fact]
    public void All_gives_the_values_in_the_order_of_the_promises()
    {
        var settle = new Action<int>[3];
        var promises = Enumerable.Range(0, 3)
            .Select(i => Promise.Create<int>(_owner, (resolve, _) => settle[i] = resolve))
            .ToArray();
        var all = Promise.All(_owner, promises);

        foreach (var i in new[] { 2, 0, 1 })
        {
            Assert.True(all.KeepWaiting);
            settle[i](i * 10);
            Tick();
        }

        Assert.Equal([0, 10, 20], all.Result);
        Assert.Empty(Promise.All<int>(_owner).Result);
        Assert.Same(_failure, Promise.All(_owner, Seven, Promise.Create<int>(_owner, (_, _) => { }), Broken).Error);
    }

    [Fact]
    public void A_load_gives_the_operation_itself()
    {
        var isDone = false;
        var load = Engine.Wait.Until(() => isDone);
        var promise = Promise.CreateFromAsyncOperation(_owner, load);
        Tick();
        Assert.True(promise.KeepWaiting);

        isDone = true;
        Tick();
        Assert.Same(load, promise.Result);
        Assert.IsType<ArgumentNullException>(Promise.CreateFromAsyncOperation<WaitObject>(_owner, null!).Error);
    }

    [Fact]
    public void A_promise_ends_with_its_owner()
    {
        var promise = Seven;
        var next = promise.Then(value => value);
        _owner.SceneObject.Destroy();
        Tick(3);

        Assert.True(next.KeepWaiting);
        Assert.Throws<ArgumentNullException>("owner", () => promise.Then(value => value));
    }

    [Fact]
    public void An_unscaled_wait_goes_on_through_a_pause()
    {
        Clock.Scale = 0;
        var wait = new WaitForUnscaledSeconds(1);
        Tick(59);
        Assert.True(wait.KeepWaiting);
        Tick(2);
        Assert.False(wait.KeepWaiting);
        Assert.False(new WaitForUnscaledSeconds(-1).KeepWaiting);
    }

    private sealed class Host : Component;
}
