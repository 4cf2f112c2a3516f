using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Tests.Interface;

public sealed class UnknownNameTests
{
    [Fact]
    public void An_unknown_icon_is_a_fault_also_without_a_window()
    {
        using var app = new App(new() { Seed = 1 });
        _ = new Icon { name = "orbs#f0432f" };
        Assert.Equal(0, app.Log.FaultCount);
        _ = new Icon { name = "orbz" };
        _ = new SceneNode { Components = { new Text { Content = "5 <sprite=gemz>" } } }.Get<Text>().LineCount;
        Assert.Equal(2, app.Log.FaultCount);
    }
}
