/*
 * Feeds quads to a DrawList and checks how it cuts them into batches. Neighbouring quads share a
 * batch until a texture too many, an effect, another clip or a vertex number beyond 16 bits comes
 * between them. xUnit builds the class anew for each case, so the list starts empty.
 */
using System;
using System.Linq;
using System.Numerics;
using Engine;
using Xunit;

namespace Tests.Drawing;

public sealed class DrawListTests
{
    private static readonly Texture[] Textures = [.. Enumerable.Range(0, 9).Select(_ => Texture.Of(1, 1, [default]))];
    private static readonly Vertex[] Quad = [new(), new(), new(), new()];

    private readonly DrawList _list = new();

    [Theory]
    [InlineData(true, new[] { 8, 2 })]
    [InlineData(false, new[] { 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1 })]
    public void Neighbours_share_a_batch_with_both_blends_and_where_that_is_wanted_with_eight_textures(bool mixes, int[] textureCounts)
    {
        _list.MixesTextures = mixes;
        // Textures 0 to 7 fill a batch, and the second 0 is already in it. Texture 8 would be the
        // ninth, so it opens another batch, which the last 0 joins: 8 and 2.
        foreach (var texture in (int[])[0, 1, 2, 3, 4, 5, 6, 7, 0, 8, 0])
        {
            _list.AddQuads(Material.Default, Textures[texture], Quad);
            _list.AddQuads(Material.Additive, Textures[texture], Quad);
        }
        Assert.Equal(textureCounts, _list.Batches.ToArray().Select(batch => batch.TextureCount));
        Assert.Equal(22 * 6, _list.Batches.ToArray().Sum(batch => batch.IndexCount));
    }

    [Fact]
    public void An_effect_stands_alone_and_keeps_its_place()
    {
        var effect = new Material("Glitch");
        // The last quad must not return to the first batch, or it would be painted beneath the
        // effect.
        foreach (var material in new[] { Material.Default, effect, effect, Material.Default })
            _list.AddQuads(material, Textures[0], Quad);
        Assert.Equal([null, effect, null], _list.Batches.ToArray().Select(batch => batch.Effect));
    }

    [Fact]
    public void Corners_beyond_16_bits_begin_a_new_batch_that_counts_from_its_own_first()
    {
        // These are 80,000 corners; the first 16,384 quads use up the numbers 0 to 65,535.
        for (var i = 0; i < 20_000; i++)
            _list.AddQuads(Material.Default, Textures[0], Quad);

        var batches = _list.Batches.ToArray();
        Assert.Equal([0, 65_536], batches.Select(batch => batch.FirstVertex));
        Assert.Equal(0, _list.Indices[batches[1].FirstIndex]);
        Assert.Equal(ushort.MaxValue, _list.Indices[batches[1].FirstIndex - 1]);
    }

    [Fact]
    public void Clips_nest_and_nothing_is_drawn_in_an_empty_one()
    {
        _list.PushClip(new(0, 0, 100, 100));
        _list.PushClip(new(50, 50, 100, 100));
        _list.AddQuads(Material.Default, null, Quad);
        // This shares nothing with the clip from 50 to 100, so the next quad leaves no batch.
        _list.PushClip(new(0, 0, 40, 40));
        _list.AddQuads(Material.Default, null, Quad);
        _list.PopClip();
        _list.PopClip();
        _list.PopClip();
        _list.AddQuads(Material.Default, null, Quad);
        Assert.Equal([new Rect(50, 50, 50, 50), null], _list.Batches.ToArray().Select(batch => batch.Clip));
    }

    [Fact]
    public void A_material_tints_what_it_paints()
    {
        var half = new Material { Color = new(0.5f, 1, 1, 0.5f) };
        // Red becomes 200 * 0.5 = 100, and alpha 255 * 0.5 = 127.5 is rounded to 128.
        _list.AddQuads(half, null, [new(Vector3.Zero, default, new(200, 100, 50, 255)), new(), new(), new()]);
        Assert.Equal([100, 100, 50, 128], BitConverter.GetBytes(_list.Vertices[0].Color));
    }
}
