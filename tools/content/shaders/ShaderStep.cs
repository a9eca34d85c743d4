using System.Collections.Generic;
using System.IO;
using System.Linq;

namespace Content.Shaders;

/// <summary>Shaders go to the game as they are: the player's graphics card compiles them.</summary>
public sealed class ShaderStep() : Step("shaders")
{
    public override IEnumerable<Job> Plan(string assets)
    {
        var folder = Path.Combine(assets, "shaders");
        return Files(folder, "").Select(source => new Job(
            "Shaders/" + Path.GetRelativePath(folder, source).Replace('\\', '/'), [source], target => target.Write(File.ReadAllBytes(source))));
    }
}
