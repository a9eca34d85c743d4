using Xunit;
namespace Tests;
public sealed class SkeletonTests
{
    [Fact]
    public void Runs() => Assert.True(true);
}
