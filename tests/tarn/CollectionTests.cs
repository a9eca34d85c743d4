/*
 * Checks read-only wrappers around collections and the extension methods for lists and
 * dictionaries. The wrappers are built first and their owners changed afterwards, which tells a
 * live view from a copy. The other tests change small collections through the extensions and
 * compare what is left.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Tarn.Collections;
using Tarn.ExtensionMethods;
using Xunit;

namespace Tests;

public sealed class CollectionTests
{
    [Fact]
    public void Views_show_what_their_owner_changes_later()
    {
        List<string> names = ["Vulcan"];
        Dictionary<string, int> costs = [];
        HashSet<int> slots = [2];
        var list = new ReadOnlyList<string>(names);
        var collection = new ReadOnlyCollection<int>(slots);
        var dictionary = new Tarn.Collections.ReadOnlyDictionary<string, int>(costs);
        // Keys is fetched while the dictionary is empty, so it too must follow later additions.
        var keys = dictionary.Keys;

        names.Add("Laser");
        costs.Add("Laser", 3);
        slots.Add(5);

        Assert.Equal(["Vulcan", "Laser"], list);
        Assert.Equal((2, "Laser"), (list.Count, list[1]));
        Assert.Equal([2, 5], collection);
        Assert.Equal(2, collection.Count);
        Assert.Equal(["Laser"], keys);
        Assert.False(dictionary.TryGetValue("Vulcan", out _));
        Assert.Throws<KeyNotFoundException>(() => dictionary["Vulcan"]);
        Assert.Throws<ArgumentNullException>("source", () => new ReadOnlyList<int>(null!));
    }

    [Theory]
    [InlineData(0, "DBC")]
    [InlineData(1, "ADC")]
    [InlineData(3, "ABC")]
    public void Removing_by_swap_fills_the_gap_with_the_last_element(int index, string left)
    {
        // With index 0, D moves into the place of A and gives DBC; with index 3 the last element
        // just goes.
        var list = "ABCD".ToList();

        list.RemoveAtSwap(index);

        Assert.Equal(left, string.Concat(list));
    }

    [Fact]
    public void Removing_by_swap_refuses_positions_outside_the_list()
    {
        List<int> list = [1, 2, 1];

        var error = Assert.Throws<ArgumentOutOfRangeException>("index", () => list.RemoveAtSwap(3));
        Assert.StartsWith("유효한 범위가 아닙니다.", error.Message);
        Assert.False(list.RemoveSwap(5));
        // RemoveSwap takes a value, not a position. The first 1 goes and the last 1 takes its
        // place, giving [1, 2]; an ordinary Remove would leave [2, 1].
        Assert.True(list.RemoveSwap(1));
        Assert.Equal([1, 2], list);
    }

    [Fact]
    public void A_dictionary_makes_a_missing_value_once_and_only_when_asked_to_add()
    {
        Dictionary<string, List<int>> groups = [];
        var view = new Tarn.Collections.ReadOnlyDictionary<string, List<int>>(groups);

        groups.GetOrAdd("wave", () => []).Add(1);
        // The factory throws, so this passes only if an existing key never calls it.
        groups.GetOrAdd("wave", () => throw new InvalidOperationException()).Add(2);

        Assert.Equal([1, 2], view.GetOrDefault("wave"));
        Assert.Null(view.GetOrDefault("boss"));
        // The fallback is returned but not stored, which the single remaining group confirms.
        Assert.Equal([7], groups.GetOrDefault("boss", () => [7]));
        Assert.Single(groups);
    }
}
