using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Tarn;
using Xunit;

namespace Tests;

public sealed class SequenceTests
{
    public static TheoryData<IEnumerable<int>, int[]> Chains() => new()
    {
        { Functional.Construct(1, 2, 3).Map((x, i) => x * 10 + i), [10, 21, 32] },
        { Functional.Construct(2, 0, 3).FlatMap((x, i) => Functional.Repeat(x, i)), [0, 0, 2, 2, 2] },
        { Functional.Construct(5, 6, 7, 8, 9).Filter((_, i) => i % 2 == 1), [6, 8] },
        { Functional.Construct(5, 6, 7, 8, 9).Reject(x => x > 6), [5, 6] },
        { Functional.Filter([5, 6, 7], (x, i) => x + i > 6), [6, 7] },
        { Functional.Range(10).Take(5).Skip(2), [2, 3, 4] },
        { Functional.Construct(1).Rest().Concat([4, 5]).Push(6).Push(7, 8), [4, 5, 6, 7, 8] },
        { Functional.Construct(1, 2).Skip(3), [] },
        { Functional.Repeat(-3, 1), [] },
        { Functional.Range(2, 5), [2, 3, 4] },
        { Functional.Range(0, 5, 2), [0, 2] },
        { Functional.Range(5, 0, -1), [5, 4, 3, 2, 1] },
        { Functional.Range(5, 0), [5, 6, 7, 8, 9] },
        { Functional.Range(-1), [0] },
        { Functional.Range(0, int.MinValue, -1), [] },
    };

    public static TheoryData<string, IEnumerable<int>> BrokenLazyCalls() => new()
    {
        { "source", Functional.Filter((IEnumerable<int>)null!, (Func<int, bool>)null!) },
        { "predicate", Functional.Filter([1], (Func<int, bool>)null!) },
        { "mapper", Functional.Map([1], (Func<int, int>)null!) },
        { "source", Functional.Take<int>(null!, -1) },
        { "n", Functional.Take([1], -1) },
        { "second", Functional.Concat([1], null!) },
        { "step", Functional.Range(0, 3, 0) },
    };

    [Theory]
    [MemberData(nameof(Chains), DisableDiscoveryEnumeration = true)]
    public void Chains_give_their_elements_on_every_walk(IEnumerable<int> chain, int[] expected)
    {
        Assert.Equal(expected, chain.ToArray());
        Assert.Equal(expected, chain.ToArray());
    }

    [Theory]
    [MemberData(nameof(BrokenLazyCalls), DisableDiscoveryEnumeration = true)]
    public void Lazy_operations_check_their_arguments_only_when_walked(string parameter, IEnumerable<int> broken)
    {
        var error = Assert.ThrowsAny<ArgumentException>(() => broken.GetEnumerator().MoveNext());

        Assert.Equal(parameter, error.ParamName);
    }

    [Fact]
    public void A_walk_reads_no_further_than_asked_and_disposes_its_source()
    {
        var source = new Watched(1, 2, 3, 4);
        var seen = new List<int>();

        Functional.First(Functional.Map(source, x => x * 2), x => x > 2);
        Assert.Equal((2, 1), (source.Steps, source.Disposals));

        Functional.Take(source, 2).ToList();
        Assert.Equal((4, 1), (source.Steps, source.Disposals));

        Assert.Throws<FormatException>(() => Functional.Each(source, x =>
        {
            seen.Add(x);
            if (x == 2)
                throw new FormatException();
        }));
        Assert.Equal(2, source.Disposals);
        Assert.Equal([1, 2], seen);
    }

    [Fact]
    public void Queries_answer_from_the_elements()
    {
        var none = Functional.Empty<int>();
        var some = Functional.Construct(4, 5, 6);

        Assert.Equal(456, some.Reduce(0, (sum, x) => sum * 10 + x));
        Assert.Equal(456, some.Reduce((sum, x) => sum * 10 + x));
        Assert.Equal((4, 5, 0), (some.First(), some.First(x => x % 2 == 1), some.FirstOrDefault(x => x > 9)));
        Assert.Equal((3, 2, 0), (some.Count(), some.Count(x => x > 4), none.Count()));
        Assert.True(none.All(_ => false) && none.None() && !none.Any() && some.Any(x => x == 6) && !some.All(x => x > 4));
        Assert.Equal((7, -1), (none.Reduce(7, (sum, _) => sum), none.FirstOrDefault(-1)));
        Assert.Equal("시퀀스에 요소가 없습니다.", Error(() => none.First()));
        Assert.Equal("시퀀스에 요소가 없습니다.", Error(() => none.Reduce((sum, _) => sum)));
        Assert.Equal("시퀀스에 일치하는 요소가 없습니다.", Error(() => some.First(x => x > 9)));
    }

    [Fact]
    public void A_list_may_grow_while_it_is_queried()
    {
        List<int> list = [1];

        var count = Functional.Count(list, x =>
        {
            if (list.Count < 4)
                list.Add(x + 1);
            return true;
        });

        Assert.Equal(4, count);
    }

    [Fact]
    public void Sequences_become_collections_and_text()
    {
        var names = Functional.Construct("a", "b", "a");

        Assert.Equal(["a!", "b!", "a!"], names.ToArray(x => x + "!"));
        Assert.Equal(2, names.ToSet().Count);
        Assert.Throws<ArgumentException>(() => names.ToDictionary(x => x));
        Assert.Equal(2, names.Take(2).ToDictionary(x => x, x => x.Length).Count);
        Assert.Equal(("a, b, a", "aba", "[a-b-a]"), (names.Join(", "), names.Join(), names.Join("-", "[", "]")));
        Assert.Equal("a, , b", Functional.Join(["a", null, "b"], ", "));
        Assert.Equal("[]", Functional.Empty<string>().Join(",", "[", "]"));
    }

    [Fact]
    public void A_predicate_becomes_an_order()
    {
        var calls = new List<(int, int)>();
        var descending = Functional.ToComparison<int>((x, y) =>
        {
            calls.Add((x, y));
            return x > y;
        });

        Assert.Equal((-1, 1, 0), (descending(2, 1), descending(1, 2), descending(1, 1)));
        Assert.Equal([(2, 1), (1, 2), (2, 1), (1, 1), (1, 1)], calls);

        int[] values = [2, 3, 1];
        Array.Sort(values, Functional.ToComparer(descending));
        Assert.Equal([3, 2, 1], values);
    }

    private static string Error(Func<object> query) => Assert.Throws<InvalidOperationException>(query).Message;

    /// <summary>Counts how far it is read and how often a walk is closed.</summary>
    private sealed class Watched(params int[] values) : IEnumerable<int>
    {
        public int Steps { get; private set; }

        public int Disposals { get; private set; }

        public IEnumerator<int> GetEnumerator()
        {
            try
            {
                foreach (var value in values)
                {
                    Steps++;
                    yield return value;
                }
            }
            finally
            {
                Disposals++;
            }
        }

        IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
    }
}
