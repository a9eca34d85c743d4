using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Ferro.Util;
using Tarn;
using Tarn.Collections;
using Xunit;

namespace Tests;

public sealed class RandomTests : EngineTest
{
    [Fact]
    public void A_seed_gives_the_published_sequence_again_and_again()
    {
        var random = new SimpleRandom(0);
        Assert.Equal((88675123 ^ 88675123 >> 19) / 4294967296.0, random.NextDouble());
        Assert.Equal(1, random.CallCount);

        Assert.Equal(unchecked((int)3575866506), new SimpleRandom(1).Seed);
        random.Seed = 12345;
        var other = new SimpleRandom(12345);
        Assert.Equal(Enumerable.Range(0, 9).Select(_ => other.Next()), Enumerable.Range(0, 9).Select(_ => random.Next()));
    }

    [Fact]
    public void Draws_keep_to_their_bounds()
    {
        foreach (IRandom random in new IRandom[] { new SimpleRandom(3), EngineRandom.Instance })
        {
            var dice = Enumerable.Range(0, 600).Select(_ => random.Next(1, 7)).ToArray();
            Assert.Equal([1, 2, 3, 4, 5, 6], dice.Distinct().Order());
            Assert.Equal((5, 0, 2.0), (random.Next(5, 5), random.Next(1), random.NextDouble(2, 2)));
            Assert.All(Enumerable.Range(0, 100), _ => Assert.InRange(random.NextSingle(-2, 3), -2, 3));
            Assert.All(Enumerable.Range(0, 100), _ => Assert.InRange(random.NextDouble(), 0, 0.9999999999));
        }
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(4, 1)]
    [InlineData(6, 2)]
    public void Bytes_come_four_to_a_draw(int length, int draws)
    {
        var (random, same) = (new SimpleRandom(5), new SimpleRandom(5));
        var bytes = new byte[length];

        random.NextBytes(bytes);

        Assert.Equal(draws, random.CallCount);
        if (length > 4)
        {
            Assert.Equal(same.Next(int.MinValue, int.MaxValue), BitConverter.ToInt32(bytes));
            Assert.Equal((short)same.Next(), BitConverter.ToInt16(bytes, 4));
        }
    }

    [Fact]
    public void Shuffles_and_choices_follow_their_source()
    {
        int[] cards = [1, 2, 3, 4, 5, 6, 7, 8, 9];
        var (first, second) = ((int[])cards.Clone(), (int[])cards.Clone());
        var random = new SimpleRandom(9);

        random.Shuffle(first);
        Assert.Equal(8, random.CallCount);
        new SimpleRandom(9).Shuffle(second);
        Randomizer.Shuffle(cards);

        Assert.Equal(first, second);
        Assert.NotEqual(cards.Order(), first);
        Assert.Equal(first.Order(), cards.Order());
        Assert.Equal(7, random.Choice(new ReadOnlyList<int>([7])));
        Assert.Equal(9, random.CallCount);
        Assert.Equal(
            "시퀀스가 비어있습니다.",
            Assert.Throws<InvalidOperationException>(() => random.Choice(new List<int>())).Message);
    }

    [Fact]
    public void Vectors_have_the_length_asked_for()
    {
        var random = new SimpleRandom(1);

        var flat = random.UnitCircle(PlaneType.XZ, 2);
        Assert.Equal((0f, 2f), (flat.Y, MathF.Round(flat.Length(), 4)));
        Assert.Equal(new Vector3(0, 3, 0), random.Sphere(Vector3.UnitY, Vector3.UnitY, 3));
    }

    [Fact]
    public void A_bag_gives_each_item_once_before_any_comes_again()
    {
        var random = new SimpleRandom(2);
        var bag = new ShuffleBag<char>(random) { 'a', 'b', { 'c', 2 } };

        Assert.Equal("abcc", string.Concat(bag.Order()));
        Assert.Equal("abcc", string.Concat(bag.Order()));
        Assert.Equal(6, random.CallCount);

        bag.Next();
        bag.Add('d');
        Assert.Equal("abccd", string.Concat(bag.Order()));
        Assert.Throws<InvalidOperationException>(() => new ShuffleBag<int>().Next());
        Assert.Throws<ArgumentException>("quantity", () => bag.Add('e', 0));
    }

    [Fact]
    public void A_range_answers_shares_headings_and_picks()
    {
        var range = new Tarn.Range(10, 20);
        Assert.Equal((20f, 25f, 10f), (range.Lerp(1.5f), range.LerpUnclamped(1.5f), range.Lerp(-1)));
        Assert.Equal((0f, -10f), (new Tarn.Range(10, 350).LerpAngle(0.5f), new Tarn.Range(10, 350).LerpAngle(1)));
        Assert.True(range.Contains(10) && range.Contains(20) && !range.Contains(20.1f));

        var random = new SimpleRandom(1);
        Assert.InRange(range.GetRandomValue(random), 10, 20);
        Assert.Equal(2, new Tarn.Range(2, 2).GetRandomValue(random));
        Assert.Equal(1, random.CallCount);

        Assert.Throws<ArgumentOutOfRangeException>("begin", () => range.Set(5, 4));
        Assert.Equal((10f, 20f), (range.Begin, range.End));
    }
}
