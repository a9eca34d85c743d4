using Tarn;
using Xunit;

namespace Tests;

public sealed class SingletonTests
{
    [Fact]
    public void A_plain_singleton_is_made_once_on_first_use()
    {
        Assert.False(Chart.HasInstance);
        var chart = Chart.Instance;

        Assert.True(Chart.HasInstance);
        Assert.Same(chart, Chart.Instance);
    }

    private sealed class Chart : Singleton<Chart>;
}
