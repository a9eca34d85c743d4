using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Security.Cryptography;
using System.Text;
using System.Threading.Tasks;

namespace Content;

/// <summary>Makes what is missing or stale in the content folder and removes what has lost its source.</summary>
public sealed class Build(string assets, string target)
{
    private readonly string _record = Path.Combine(target, "built.txt");

    /// <summary>Hears of each broken source; the console unless someone else wants to.</summary>
    public Action<string> Report { get; init; } = Console.Error.WriteLine;

    /// <returns>False when a source is broken; everything sound is made all the same.</returns>
    public bool Run(params Step[] steps)
    {
        Directory.CreateDirectory(target);
        var jobs = steps.SelectMany(Plan).ToDictionary(job => job.Target);
        var (built, date) = (ReadRecord(), File.GetLastWriteTimeUtc(_record));

        var gone = built.Keys.Except(jobs.Keys).ToList();
        var stale = jobs.Values.Where(job => !IsWhole(job)).ToList();
        if (gone.Count + stale.Count == 0)
            return true;

        gone.ForEach(name => File.Delete(PathOf(name)));
        var broken = Make(stale);
        File.WriteAllLines(_record, jobs.Values.Except(broken).Select(job => $"{job.State}\t{job.Target}\t{LengthOf(job.Target)}"));
        return broken.Count == 0;

        // A file that was cut off or written to later has another length or a newer date.
        bool IsWhole(PlannedJob job) =>
            built.GetValueOrDefault(job.Target) == (job.State, LengthOf(job.Target)) && File.GetLastWriteTimeUtc(PathOf(job.Target)) <= date;
    }

    private string PathOf(string name) => Path.Combine(target, name);

    private string LengthOf(string name) => new FileInfo(PathOf(name)) is { Exists: true } file ? $"{file.Length}" : "";

    private IEnumerable<PlannedJob> Plan(Step step)
    {
        var code = StateOf([.. CodeIn("tools/content/" + step.Name), .. CodeIn("src/engine/content")]);
        return step.Plan(assets).Select(job => new PlannedJob(job.Target, code + StateOf(job.Sources), job));

        IEnumerable<string> CodeIn(string folder) => Step.Files(Path.Combine(assets, "..", folder), ".cs");
    }

    /// <summary>A short text that differs as soon as one of the files does.</summary>
    private static string StateOf(IEnumerable<string> files)
    {
        var times = string.Join('|', files.Order(StringComparer.Ordinal).Select(file => $"{file} {File.GetLastWriteTimeUtc(file).Ticks}"));
        return Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(times)), 0, 8);
    }

    /// <summary>A line that was cut off counts as none, so that its file is made again.</summary>
    private Dictionary<string, (string State, string Length)> ReadRecord() =>
        File.Exists(_record)
            ? File.ReadLines(_record).Select(line => line.Split('\t'))
                .Where(cells => cells.Length == 3).ToDictionary(cells => cells[1], cells => (cells[0], cells[2]))
            : [];

    private ConcurrentBag<PlannedJob> Make(List<PlannedJob> stale)
    {
        var broken = new ConcurrentBag<PlannedJob>();
        Parallel.ForEach(Partitioner.Create(stale, EnumerablePartitionerOptions.NoBuffering), planned =>
        {
            try
            {
                Make(planned.Job);
            }
            catch (BrokenSource error)
            {
                Report(error.Message);
                broken.Add(planned);
            }
        });
        return broken;
    }

    /// <summary>Writes beside and renames, so that a build that is stopped leaves no half file.</summary>
    private void Make(Job job)
    {
        var path = PathOf(job.Target);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var content = new MemoryStream();
        job.Write(content);
        using (var file = File.Create(path + ".new"))
            content.WriteTo(file);
        File.Move(path + ".new", path, overwrite: true);
    }

    private sealed record PlannedJob(string Target, string State, Job Job);
}
