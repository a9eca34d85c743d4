/*
 * Checks that an exception which the engine logs and survives still fails a test: Careless is an
 * engine test run by hand, and its Dispose must throw with the logged text.
 */
using System;
using Engine;
using Xunit;
using Xunit.Sdk;

namespace Tests;

public sealed class ErrorWatchTests
{
    [Fact]
    public void A_component_that_throws_fails_its_test()
    {
        var test = new Careless();
        test.Run();
        Assert.Contains("broken", Assert.Throws<FailException>(test.Dispose).Message);
    }

    private sealed class Careless : EngineTest
    {
        public void Run()
        {
            Spawn(new Thrower());
            Tick(2);
        }
    }

    private sealed class Thrower : Component
    {
        protected override void OnFrame(float seconds) => throw new InvalidOperationException("broken");
    }
}
