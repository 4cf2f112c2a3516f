using Tolvane.Core;
using Tolvane.Engine;

namespace Tolvane.Tests.Framework;

public sealed class DevLogTests
{
    [Theory]
    [InlineData(false, "[DevLog]fixed", "[DevLog]blow 1 of 2")]
    [InlineData(true)]
    public void Diagnostics_cost_nothing_while_nobody_reads_them(bool isMuted, params string[] expected)
    {
        using var app = new App(new() { Seed = 1 });
        var computed = 0;
        DevLog.IsMuted = isMuted;

        DevLog.Write("fixed");
        DevLog.Write($"blow {++computed} of {2}");

        Assert.Equal(expected, app.Log.LastLines().Where(static line => line.Level == LogLevel.Error).Select(static line => line.Text));
        Assert.Equal(isMuted ? 0 : 1, computed);
    }
}
