/*
 * Packs pictures of one plain red value each into an atlas and reads single texels back to prove
 * where the sprites landed.
 */
using System.Linq;
using Engine;
using Xunit;

namespace Tests.Drawing;

public sealed class AtlasTests
{
    [Theory]
    [InlineData(4, 100, 512)]
    [InlineData(12, 200, 1024)]
    [InlineData(30, 300, 1024)]
    public void Pictures_lie_side_by_side_and_shrink_only_when_they_must(int count, int size, int side)
    {
        // The last of thirty pictures gets red 29 * 8 + 7 = 239, which still fits a byte.
        var pictures = Enumerable.Range(0, count).Select(i =>
            Texture.Of(size, size / 2 + i, [.. Enumerable.Repeat(new Color32((byte)(i * 8 + 7), 0, 0, 255), size * (size / 2 + i))])).ToArray();
        // Thirty pictures hold 1,480,500 texels, more than the 1,048,576 of a 1024 atlas, so that
        // case has to shrink them.
        var atlas = Atlas.Pack(pictures);

        Assert.Equal(side, atlas.Texture.Width);
        for (var i = 0; i < count; i++)
        {
            var (sprite, area) = (atlas.Sprites[i], atlas.Sprites[i].Area);
            // The size remains that of the picture, even where its area was shrunk.
            Assert.Equal(pictures[i].Size, sprite.Size);
            // Each corner shows its own picture, and the texel beyond it is clear.
            var (x, y) = ((int)(area.X * side + 0.5f), (int)(area.Y * side + 0.5f));
            var (endX, endY) = ((int)((area.X + area.Width) * side + 0.5f), (int)((area.Y + area.Height) * side + 0.5f));
            Assert.Equal([i * 8 + 7, i * 8 + 7, 0, 0], new[] { Red(x, y), Red(endX - 1, endY - 1), Red(endX, y), Red(x, y - 1) });
        }

        int Red(int x, int y) => atlas.Texture.Pixels![(y * side + x) * 4];
    }
}
