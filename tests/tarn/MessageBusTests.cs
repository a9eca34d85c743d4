using System;
using System.Collections.Generic;
using Tarn.Messaging;
using Xunit;

namespace Tests;

public sealed class MessageBusTests
{
    private readonly MessageRouter _bus = new();
    private readonly List<string> _calls = [];

    private sealed record Text(string Value) : IMessage;

    private sealed record Number(int Value) : IMessage;

    [Fact]
    public void Handlers_get_the_messages_of_their_type_until_their_listener_unregisters()
    {
        _bus.RegisterListener("one");
        _bus.RegisterListener("two");
        _bus.Subscribe<Text>("one", OnText);
        _bus.Subscribe<Text>("two", OnText);
        _bus.Subscribe<Number>("one", OnNumber);

        _bus.Route(new Text("a"));
        _bus.UnregisterListener("one");
        _bus.Route(new Text("b"));
        _bus.Route(new Number(1));
        _bus.Unsubscribe<Text>("two");
        _bus.Route(new Text("c"));

        Assert.Equal(["a", "a", "b"], _calls);
    }

    [Fact]
    public void A_handler_may_drop_and_add_others_during_a_pass()
    {
        _bus.RegisterListener(this);
        _bus.Subscribe<Text>(this, Rearrange);
        _bus.Subscribe<Text>(this, OnText);

        _bus.Route(new Text("x"));

        Assert.Equal(["late x"], _calls);
    }

    [Fact]
    public void Only_registered_listeners_subscribe_and_each_handler_once()
    {
        Assert.Equal(
            "등록된 리스너만 메세지를 구독할 수 있습니다.",
            Assert.Throws<KeyNotFoundException>(() => _bus.Subscribe<Text>(this, OnText)).Message);

        _bus.RegisterListener(this);
        _bus.Subscribe<Text>(this, OnText);

        Assert.Equal(
            "같은 리스너를 다시 등록할 수 없습니다.",
            Assert.Throws<InvalidOperationException>(() => _bus.RegisterListener(this)).Message);
        Assert.Equal(
            "같은 메세지에 대해 동일한 핸들러를 추가할 수 없습니다.",
            Assert.Throws<InvalidOperationException>(() => _bus.Subscribe<Text>(this, OnText)).Message);

        _bus.Clear();
        _bus.RegisterListener(this);
        _bus.Route(new Text("nobody hears this"));
        Assert.Empty(_calls);
    }

    private void OnText(Text text) => _calls.Add(text.Value);

    private void OnLateText(Text text) => _calls.Add($"late {text.Value}");

    private void OnNumber(Number number) => _calls.Add($"{number.Value}");

    private void Rearrange(Text text)
    {
        _bus.Unsubscribe<Text>(this, OnText);
        _bus.Subscribe<Text>(this, OnLateText);
    }
}
