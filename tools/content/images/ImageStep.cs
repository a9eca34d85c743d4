using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;

namespace Content.Images;

/// <summary>SVG pictures to textures. Their folders below "images" are the game's resource roots.</summary>
public sealed class ImageStep() : Step("images")
{
    public override IEnumerable<Job> Plan(string assets)
    {
        var folder = Path.Combine(assets, "images");
        return Files(folder, ".svg").Select(source => new Job(
            Place(folder, source, TextureFile.Ending),
            [source],
            target => SvgPicture.Read(source).Draw().Write(target)));
    }
}
