using Engine;
using Tarn;
using Xunit;

namespace Tests;

public sealed class SingletonTests : EngineTest
{
    [Fact]
    public void A_plain_singleton_is_made_once_on_first_use()
    {
        Assert.False(Chart.HasInstance);
        var chart = Chart.Instance;

        Assert.True(Chart.HasInstance);
        Assert.Same(chart, Chart.Instance);
    }

    [Fact]
    public void Asking_for_a_component_makes_one_on_an_object_of_its_name()
    {
        Assert.False(Local.HasInstance);
        var local = Local.Instance;

        Assert.Same(local, Local.Instance);
        Assert.Equal("Local", Assert.Single(Scenes.Current.Roots).Name);
    }

    [Fact]
    public void The_first_component_is_the_one_until_it_is_destroyed()
    {
        var first = Spawn(new Local());
        var second = Spawn(new Local());

        second.SceneObject.Destroy();
        Assert.Same(first, Local.Instance);
        first.SceneObject.Destroy();
        Assert.False(Local.HasInstance);
        Assert.NotSame(first, Local.Instance);
    }

    [Fact]
    public void Only_global_ones_outlive_a_scene()
    {
        var (global, local) = (Global.Instance, Local.Instance);

        Scenes.Load("SingletonTests");
        Tick();

        Assert.Same(global, Global.Instance);
        Assert.False(Local.HasInstance);
        Assert.NotSame(local, Local.Instance);
    }

    [Fact]
    public void None_is_made_while_the_application_quits()
    {
        _ = Local.Instance;

        Loop.Stop();

        Assert.Null(Local.Instance);
    }

    [Scene("SingletonTests")]
    private static SceneObject[] Scene() => [new("Visitor") { Components = [new Global()] }];

    private sealed class Chart : Singleton<Chart>;

    private sealed class Local : ComponentSingleton<Local>
    {
        public override bool IsGlobal => false;
    }

    private sealed class Global : ComponentSingleton<Global>
    {
        public override bool IsGlobal => true;
    }
}
