using System;
using Halvern;
using Xunit;

namespace Tests;

public sealed class BackButtonTests : EngineTest
{
    private string _calls = "";

    private static BackButtonHandler Handler => BackButtonHandler.Instance;

    [Fact]
    public void The_key_goes_to_whoever_came_last()
    {
        Handler.Push(First);
        Handler.Push(Second);
        PressBack();
        PressBack();
        Assert.StartsWith("마지막에 추가된 핸들러가 아닙니다.", Assert.Throws<ArgumentException>("onBack", () => Handler.Pop(First)).Message);
        PressBack();

        Handler.Pop(Second);
        PressBack();
        Handler.Pop(First);
        PressBack();
        Assert.Equal("2221", _calls);
        Assert.Throws<InvalidOperationException>(() => Handler.Pop(First));
    }

    [Fact]
    public void A_window_may_close_below_another_one()
    {
        Handler.Push(First);
        Handler.Push(Second);
        BackButtonHandler.Remove(First);
        BackButtonHandler.Remove(First);
        PressBack();
        Handler.Pop(Second);
        PressBack();
        Assert.Equal("2", _calls);
    }

    private void First() => _calls += "1";

    private void Second() => _calls += "2";
}
