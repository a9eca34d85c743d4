using Desktop.Drawing;
using Xunit;

namespace Tests;

public sealed class EffortTests
{
    [Fact]
    public void Smooth_edges_go_only_under_lasting_strain_and_come_back_only_with_time_to_spare()
    {
        var effort = new Effort();
        foreach (var (frames, seconds, canSmooth) in new[] { (5, 0.5, true), (100, 0.03, true), (40, 0.05, false), (100, 0.025, false), (40, 0.01, true) })
        {
            for (var i = 0; i < frames; i++)
                effort.Note(seconds);
            Assert.Equal(canSmooth, effort.CanSmooth);
        }
    }
}
