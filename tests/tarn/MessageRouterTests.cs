using System;
using System.Collections.Generic;
using Halvern;
using Xunit;

namespace Tests;

public sealed class MessageRouterTests
{
    private readonly MessageRouter<Hit> _router = new();
    private readonly List<string> _calls = [];
    private Action _insideB = () => { };

    private readonly record struct Hit(int Damage) : IMessage;

    [Fact]
    public void Listeners_are_called_in_the_order_added_and_known_by_receiver_and_method()
    {
        Add(A, B, C);
        _router.RemoveListener(A);
        _router.AddListener(A);

        Assert.True(_router.HasListener(A));
        Assert.False(_router.HasListener(D));
        Assert.Equal(
            "이미 등록된 리스너를 다시 추가할 수 없습니다.",
            Assert.Throws<InvalidOperationException>(() => _router.AddListener(B)).Message);
        Assert.Equal("B C A", Route());
    }

    [Theory]
    [InlineData("-B", "A B C D")]
    [InlineData("-C", "A B D")]
    [InlineData("-C -D", "A B")]
    [InlineData("-D", "A B C")]
    [InlineData("-A", "A B C D")]
    [InlineData("-B +B", "A B C D B")]
    [InlineData("clear", "A B")]
    [InlineData("route", "A B A B C D")]
    public void A_listener_may_change_the_listeners_during_a_pass(string changes, string called)
    {
        Add(A, B, C, D);
        _insideB = () =>
        {
            _insideB = () => { };
            foreach (var change in changes.Split(' '))
                Change(change);
        };

        Assert.Equal(called, Route());
    }

    [Fact]
    public void An_error_of_a_listener_ends_the_pass_and_the_next_one_starts_afresh()
    {
        Add(A, B, C);
        _insideB = () => throw new FormatException();

        Assert.Throws<FormatException>(() => Route());
        _insideB = () => { };

        Assert.Equal("A B A B C", Route());
    }

    private void A(Hit hit) => _calls.Add("A");

    private void B(Hit hit)
    {
        _calls.Add("B");
        _insideB();
    }

    private void C(Hit hit) => _calls.Add("C");

    private void D(Hit hit) => _calls.Add("D");

    private void Add(params Action<Hit>[] listeners)
    {
        foreach (var listener in listeners)
            _router.AddListener(listener);
    }

    private void Change(string change)
    {
        Action<Hit> listener = change[^1] switch { 'A' => A, 'B' => B, 'C' => C, _ => D };
        if (change == "clear")
            _router.RemoveAllListeners();
        else if (change == "route")
            _router.Route(new(1));
        else if (change[0] == '-')
            _router.RemoveListener(listener);
        else
            _router.AddListener(listener);
    }

    private string Route()
    {
        _router.Route(new(1));
        return string.Join(' ', _calls);
    }
}
