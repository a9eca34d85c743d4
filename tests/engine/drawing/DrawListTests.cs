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

    [Fact]
    public void Neighbours_share_a_batch_with_both_blends_and_in_busy_pictures_small_ones_with_eight_textures()
    {
        _list.BeginView(new(Matrix4x4.CreateOrthographic(1920, 1080, 0, 1)));
        for (var i = 0; i < 1024; i++)
            _list.AddQuads(i % 2 == 0 ? Material.Default : Material.Additive, Textures[i / 2 % 8], Quad);
        Assert.Equal([.. Enumerable.Repeat(1, 16), 8], _list.Batches.ToArray().Select(batch => batch.TextureCount));

        _list.AddQuads(Material.Default, Textures[8], Quad);
        _list.AddQuads(Material.Default, Textures[0], [new(), new() { Position = new(0, 200, 0) }, new() { Position = new(200, 200, 0) }, new()]);
        _list.AddQuads(Material.Default, Textures[1], Quad);
        Assert.Equal([8, 1, 1, 1], _list.Batches[16..].ToArray().Select(batch => batch.TextureCount));
        Assert.Equal(1027 * 6, _list.Batches.ToArray().Sum(batch => batch.IndexCount));
    }

    [Fact]
    public void An_effect_stands_alone_and_keeps_its_place()
    {
        var effect = new Material("Glitch");
        foreach (var material in new[] { Material.Default, effect, effect, Material.Default })
            _list.AddQuads(material, Textures[0], Quad);
        Assert.Equal([null, effect, null], _list.Batches.ToArray().Select(batch => batch.Effect));
    }

    [Fact]
    public void Corners_beyond_16_bits_begin_a_new_batch_that_counts_from_its_own_first()
    {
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
        _list.AddQuads(half, null, [new(Vector3.Zero, default, new(200, 100, 50, 255)), new(), new(), new()]);
        Assert.Equal([100, 100, 50, 128], BitConverter.GetBytes(_list.Vertices[0].Color));
    }
}
