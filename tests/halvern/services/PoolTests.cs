using System;
using System.Collections.Generic;
using System.Numerics;
using Engine;
using Halvern;
using Xunit;

namespace Tests;

public sealed class PoolTests : EngineTest
{
    private static readonly Template Crate = Template.Of(MakeCrate);

    private static PoolManager Pools => PoolManager.Instance;

    [Fact]
    public void What_came_back_last_goes_out_first()
    {
        var pool = Pools.CreatePool(Crate);
        Assert.Same(pool, Pools.CreatePool(Crate));
        var (a, b) = (Pools.Spawn(Crate), Pools.Spawn(Crate));
        Assert.Equal(("Crate(1)", "Crate(2)"), (a.Name, b.Name));
        Assert.Equal((2, 2), (pool.TotalCount, pool.ActiveCount));

        Pools.Despawn(a);
        Pools.Despawn(b);
        Pools.Despawn(b);
        Assert.Equal((2, 0), (pool.TotalCount, pool.ActiveCount));
        Assert.False(b.Active);

        Assert.Same(b, Pools.Spawn(Crate));
        Assert.Same(a, Pools.Spawn(Crate));
        Assert.Equal(["created", "spawned", "despawned", "spawned"], a.Require<Witness>().Seen);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_used_object_stands_like_a_new_one(bool isUsed)
    {
        Pools.CreatePool(Crate);
        if (isUsed)
        {
            var used = Pools.Spawn(Crate, new Vector3(9), Maths.FromEuler(new(0, 0, 30)));
            used.Transform.LocalScale = new(5);
            Pools.Despawn(used);
        }
        var shelf = new SceneObject("Shelf") { At = new(100, 0, 0) }.AddToScene();

        var inShelf = Pools.Spawn(Crate, shelf, keepWorldPlacement: false);
        var inWorld = Pools.Spawn(Crate, new Vector3(3, 4, 5), Quaternion.Identity, shelf);

        Assert.Equal(new Vector3(101, 2, 3), inShelf.Transform.Position);
        Assert.Equal(new Vector3(2), inShelf.Transform.LocalScale);
        Assert.Equal(0, inShelf.Transform.Heading, 0.001f);
        Assert.Equal(new Vector3(3, 4, 5), inWorld.Transform.Position);
        Assert.Same(shelf, inWorld.Parent);
    }

    [Theory]
    [InlineData(0f, 0)]
    [InlineData(0.5f, 31)]
    public void A_later_call_takes_the_place_of_a_delayed_one(float delay, int frames)
    {
        Pools.CreatePool(Crate);
        var crate = Pools.Spawn(Crate);
        Pools.Despawn(crate, 2);
        Tick(60);
        Pools.Despawn(crate, delay);

        Tick(Math.Max(frames - 2, 0));
        Assert.Equal(frames > 0, crate.Active);
        Tick(3);
        Assert.False(crate.Active);

        Assert.Same(crate, Pools.Spawn(Crate));
        Tick(120);
        Assert.True(crate.Active);
        Assert.Empty(Entries);
    }

    [Fact]
    public void Mistakes_are_refused_with_their_reason()
    {
        Assert.StartsWith("Crate에 대한 풀을 찾을 수 없습니다.", Assert.Throws<ArgumentException>("template", () => Pools.Spawn(Crate)).Message);
        var pool = Pools.CreatePool(Crate);
        Assert.StartsWith("0보다 작을 수 없습니다.", Assert.Throws<ArgumentOutOfRangeException>("count", () => pool.Allocate(-1)).Message);
        Assert.StartsWith(
            "Crate는 Camera 컴포넌트를 가지고 있지 않습니다.", Assert.Throws<ArgumentException>("template", () => Pools.Spawn<Camera>(Crate)).Message);
        Assert.Equal(0, pool.ActiveCount);

        var crate = Pools.Spawn(Crate);
        crate.Active = false;
        Assert.StartsWith("Crate(1)가 활성상태가 아닙니다.", Assert.Throws<ArgumentException>("go", () => Pools.Despawn(crate)).Message);
        Assert.Equal(1, pool.ActiveCount);
    }

    private static SceneObject MakeCrate() => new("Crate") { At = new(1, 2, 3), Scaled = new(2), Components = [new Witness()] };

    private sealed class Witness : Component, IPoolObject
    {
        public List<string> Seen { get; } = [];

        public void OnSpawn() => Seen.Add("spawned");

        // Whoever hears of the end may ask for it once more.
        public void OnDespawn()
        {
            Seen.Add("despawned");
            Pools.Despawn(this);
        }

        protected override void OnCreated() => Seen.Add("created");
    }
}
