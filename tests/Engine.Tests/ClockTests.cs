using Tolvane.Engine.Outside;

namespace Tolvane.Engine.Tests;

public sealed class ClockTests
{
    [Fact]
    public void It_goes_on_when_the_device_is_set_back()
    {
        var device = new DateTime(2027, 1, 31);
        var clock = new SystemClock(TimeSpan.FromHours(1), () => device);
        Assert.Equal(device.AddHours(1), clock.Now);
        device = device.AddDays(-30);
        Assert.Equal(new(2027, 1, 31, 1, 0, 0), clock.Now);
        device = device.AddHours(5);
        Assert.Equal(new(2027, 1, 31, 6, 0, 0), clock.Now);
    }
}
