using System;
using System.IO;
using System.Linq;
using Content;
using Content.Sounds;
using Engine;
using Xunit;

namespace Tests.Content;

public sealed class SoundRecipeTests : FolderTest
{
    [Theory]
    [InlineData("sine A4", 440)]
    [InlineData("notes A4\nsine x2", 880)]
    [InlineData("notes 2\nsine x1", 330)]
    [InlineData("notes 4\nsine x1", 440)]
    [InlineData("notes -:1 0\nsine x1", 196)]
    public void A_pitch_is_written_as_a_note_a_factor_or_a_place_in_the_chord(string lines, double pitch)
    {
        var sound = Record("tempo 60", "length 2", "chords A3+E4+G4", "layer tone", lines).Samples;

        var last = sound[^24000..];
        var waves = last.Zip(last.Skip(1)).Count(pair => pair.First < 0 && pair.Second >= 0);
        Assert.InRange(waves * 2, pitch - 4, pitch + 4);
    }

    [Fact]
    public void A_loop_has_no_seam()
    {
        var loop = Record("length 1.37", "loop", "layer tone", "sine 211.3~20@1.1", "saw 97 -20", "layer beat", "notes x:0.3 x:0.9", "sine 80", "decay 0.8", "mix", "reverb 2").Samples;

        int Bend(int i) => Math.Abs(loop[(i + 2) % loop.Length] - 2 * loop[(i + 1) % loop.Length] + loop[i % loop.Length]);
        var anywhere = Enumerable.Range(0, loop.Length - 2).Max(Bend);
        Assert.All(new[] { loop.Length - 2, loop.Length - 1 }, place => Assert.InRange(Bend(place), 0, anywhere));
        Assert.Equal((int)(1.37 * 48000), loop.Length);
    }

    [Fact]
    public void Sounds_are_as_loud_as_they_ask_for_and_end_in_silence()
    {
        var (loud, soft) = (Record("level -16", "layer a", "noise", "decay 1").Samples, Record("level -36", "layer a", "noise", "decay 1").Samples);

        Assert.InRange(Loudness(loud) / Loudness(soft), 9, 11);
        Assert.Equal(0, loud[0]);
        Assert.Equal(0, loud[^1]);
        Assert.InRange(loud.Length, 0.6 * 48000, 48000);

        static double Loudness(short[] samples) => Math.Sqrt(samples.Take(9600).Sum(sample => (double)sample * sample));
    }

    [Theory]
    [InlineData("sine", "lacks a pitch")]
    [InlineData("sine 44o", "'44o' is no number")]
    [InlineData("sine 440 -3 7", "'7' is too much")]
    [InlineData("sine 440~3", "how often")]
    [InlineData("sine 440>0", "above 0")]
    [InlineData("sinus 440", "'sinus' has no meaning")]
    [InlineData("notes H4", "'H4' is no note")]
    [InlineData("notes [ A4 B4", "lacks its ']'")]
    [InlineData("notes 1", "need a line 'chords'")]
    [InlineData("notes [ A4 ]*0", "no notes")]
    [InlineData("reverb 0", "seconds must be above 0")]
    [InlineData("use nothing", "no part 'nothing'")]
    [InlineData("use itself", "uses itself")]
    public void A_broken_recipe_names_file_line_and_reason(string line, string reason)
    {
        File.WriteAllText(Path.Combine(Folder, "itself.part"), "use itself");

        var error = Assert.Throws<BrokenSource>(() => Record("layer a", "decay 1", line));

        Assert.Contains(reason, error.Message);
        Assert.Matches(@"(recipe\([13]\)|part\(1\)): error : ", error.Message);
    }

    [Theory]
    [InlineData("level -20", "there is no layer")]
    [InlineData("layer a\nsine 440", "has no end")]
    [InlineData("layer a\ndecay 1", "nothing of it can be heard")]
    [InlineData("loop\nlayer a\nsine 440", "needs a 'length'")]
    [InlineData("sine 440", "before the first 'layer'")]
    public void An_unfinished_recipe_says_what_it_lacks(string recipe, string reason) =>
        Assert.Contains(reason, Assert.Throws<BrokenSource>(() => Record(recipe)).Message);

    [Fact]
    public void Built_sounds_are_clean()
    {
        var files = new[] { "Sounds", "UISounds", "Voice", "Musics" }
            .SelectMany(folder => Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "content", folder), "*" + SoundFile.Ending));

        Assert.All(files, file =>
        {
            var samples = SoundFile.Read(file).Samples;
            var sum = 0L;
            foreach (var sample in samples)
                sum += sample;
            Assert.InRange(Math.Max(samples.Max(), -samples.Min()), 1000, 32000);
            Assert.InRange((double)sum / samples.Length, -60, 60);
        });
    }

    [Fact]
    public void Shots_hits_and_explosions_sound_with_their_flash()
    {
        var files = new[] { "Shot_*", "Hit_*", "Expl_*" }
            .SelectMany(names => Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "content", "Sounds"), names + SoundFile.Ending));

        Assert.All(files, file =>
        {
            var sound = SoundFile.Read(file);
            var loud = sound.Samples.Max(sample => Math.Abs((int)sample)) / 2;
            var first = Array.FindIndex(sound.Samples, sample => Math.Abs((int)sample) > loud);
            Assert.InRange((double)first / sound.Channels / sound.Rate, 0, 0.1);
        });
    }

    private SoundFile Record(params string[] lines)
    {
        var path = Path.Combine(Folder, "sound.recipe");
        File.WriteAllText(path, string.Join('\n', lines));
        return new Studio(Recipe.Read(path), isMusic: false).Record();
    }
}
