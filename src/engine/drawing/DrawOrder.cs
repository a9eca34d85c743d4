using System;
using System.Collections.Generic;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Flat things from far to near; those at the same distance are gathered by texture, so that they share batches, and
/// else keep the order in which they came. Sprites, of which there are the most, are placed as they come: looking them
/// up again would cost more than all the rest.
/// </summary>
internal sealed class DrawOrder
{
    private readonly List<(int Texture, int Next)> _groups = [];
    private Item[] _items = new Item[256];
    private ulong[] _keys = new ulong[256];
    private int[] _textures = new int[256];
    private ulong[] _gathered = new ulong[256];
    private bool _isSorted = true;

    public int Count { get; private set; }

    public void Clear()
    {
        Array.Clear(_items, 0, Count);
        Count = 0;
        _isSorted = true;
    }

    public void Add(IDrawn item, float distance)
    {
        Reserve();
        _items[Count].Drawn = item;
        Append(distance, (item as Renderer)?.MainTexture);
    }

    public void Add(SpriteRenderer sprite, in DrawView view, float distance)
    {
        Reserve();
        if (sprite.Place(view, ref _items[Count].Piece))
            Append(distance, _items[Count].Piece.Texture);
    }

    public void Sort()
    {
        if (!_isSorted)
            Array.Sort(_keys, 0, Count);
        for (var (first, end) = (0, 0); first < Count; first = end)
        {
            while (end < Count && _keys[end] >> 32 == _keys[first] >> 32)
                end++;
            if (end - first > 2)
                GatherByTexture(_keys.AsSpan(first..end));
        }
    }

    public int CountBeyond(float distance)
    {
        var limit = Rank(distance);
        var count = 0;
        while (count < Count && _keys[count] >> 32 < limit)
            count++;
        return count;
    }

    public void Draw(DrawList list, int first, int end)
    {
        for (var i = first; i < end; i++)
        {
            ref var item = ref _items[(int)(uint)_keys[i]];
            if (item.Drawn is null)
                list.Add(item.Piece);
            else
                Guard.Run(item.Drawn, list, static (drawn, list) => drawn.Draw(list));
        }
    }

    /// <summary>Textures come in the order in which they first appear.</summary>
    private void GatherByTexture(Span<ulong> keys)
    {
        _groups.Clear();
        foreach (var key in keys)
            NextOf(key)++;

        // From how many each group has to where its first one goes.
        var start = 0;
        foreach (ref var group in CollectionsMarshal.AsSpan(_groups))
            (group.Next, start) = (start, start + group.Next);
        foreach (var key in keys)
            _gathered[NextOf(key)++] = key;
        _gathered.AsSpan(0, keys.Length).CopyTo(keys);
    }

    /// <summary>The counter of an item's group; a new texture begins a group.</summary>
    private ref int NextOf(ulong key)
    {
        var texture = _textures[(uint)key];
        foreach (ref var group in CollectionsMarshal.AsSpan(_groups))
        {
            if (group.Texture == texture)
                return ref group.Next;
        }
        _groups.Add((texture, 0));
        return ref CollectionsMarshal.AsSpan(_groups)[^1].Next;
    }

    private void Reserve()
    {
        if (Count < _items.Length)
            return;
        Array.Resize(ref _items, Count * 2);
        Array.Resize(ref _keys, Count * 2);
        Array.Resize(ref _textures, Count * 2);
        Array.Resize(ref _gathered, Count * 2);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private void Append(float distance, Texture? texture)
    {
        _textures[Count] = texture?.Key ?? 0;
        _keys[Count] = (ulong)Rank(distance) << 32 | (uint)Count;
        _isSorted &= Count == 0 || _keys[Count - 1] < _keys[Count];
        Count++;
    }

    /// <summary>A number that falls as the distance grows.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static uint Rank(float distance)
    {
        var bits = BitConverter.SingleToInt32Bits(distance);
        return ~(uint)(bits >= 0 ? bits | int.MinValue : ~bits);
    }

    private struct Item
    {
        /// <summary>None for sprites, which are a piece already.</summary>
        public IDrawn? Drawn;
        public Piece Piece;
    }
}
