using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;

namespace Content.Sounds;

/// <summary>Recipes for sounds and music to samples. What several recipes share stands in parts beside them.</summary>
public sealed class SoundStep() : Step("sounds")
{
    // Music takes longest, so it is begun first.
    public override IEnumerable<Job> Plan(string assets) =>
        Plan(Path.Combine(assets, "musics"), "Musics/", isMusic: true).Concat(Plan(Path.Combine(assets, "sounds"), "", isMusic: false));

    private static IEnumerable<Job> Plan(string folder, string place, bool isMusic)
    {
        var parts = Files(folder, Recipe.PartEnding).ToArray();
        return Files(folder, Recipe.Ending).Select(source => new Job(
            place + Place(folder, source, SoundFile.Ending),
            [source, .. parts],
            target => new Studio(Recipe.Read(source), isMusic).Record().Write(target)));
    }
}
