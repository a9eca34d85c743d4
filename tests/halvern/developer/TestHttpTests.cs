/*
 * Opens the developer's request scene against a local server and reads the raw replies from its
 * text field, good ones and refusals alike.
 */
using System;
using System.Linq;
using Engine;
using Halvern;
using Xunit;

namespace Tests;

public sealed class TestHttpTests(ServerFixture fixture) : EngineTest, IClassFixture<ServerFixture>
{
    public override void Dispose()
    {
        base.Dispose();
        // The server is set in a static property, so it must be cleared or later tests would keep
        // using it.
        GameServers.Own = null;
    }

    [Fact]
    public void A_developer_sees_the_replies_to_single_requests()
    {
        GameServers.Own = fixture.Server;
        Game.Instance.OpenFirst("TestHttp");
        Tick(3);
        var test = Scenes.Find<TestHttp>()!;

        test.Login();
        Assert.Contains("\"ap\":20", test._requestText.Value);
        test.TimeStempTest();
        Assert.Contains("\"code\":200", test._requestText.Value);
        test.SecurityTest();
        Assert.Contains("\"code\":200", test._requestText.Value);

        // Unsigned requests show what the server says to them.
        test.AddBattleship("Dreadnought", ["a", "b", "c", "d"], ["e"], ["f"]);
        Assert.Contains("\"code\":403", test._requestText.Value);
        // The first list was accepted with four entries; with two the call fails with an
        // exception, not with a reply.
        Assert.ThrowsAny<ArgumentException>(() => test.AddBattleship("Dreadnought", ["a", "b"], ["e"], ["f"]));

        test.UIEvent();
        Assert.Equal("Message 3 received", Entries.Last().Text);
    }
}
