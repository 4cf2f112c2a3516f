using Tolvane.Content.Interface;
using Tolvane.Content.Startup;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Interface;

namespace Tolvane.Tests.Interface;

public sealed class UiTests : IDisposable
{
    const float Frame = 1 / 60f;
    readonly App app = new(new() { Seed = 1 });

    public void Dispose()
    {
        app.Dispose();
        Assert.Equal(0, app.Log.FaultCount);
    }

    /// Before the finger has left the glass the button has moved.
    [Fact]
    public void A_press_is_seen_in_the_frame_in_which_it_comes()
    {
        var button = Ui.Button("OK", Look.GoldTone);
        app.Add(new SceneNode("screen") { Components = { new Canvas() }, Children = { button } });
        app.Frame(Frame);
        app.Input.Press(1, app.Screen.Size / 2);
        app.Frame(Frame);
        Assert.True(button.Get<Feedback>().Swell < 0.95f);
        app.Input.Release(1);
        for (var i = 0; i < 30; i++) app.Frame(Frame);
        Assert.Equal(1, button.Get<Feedback>().Swell, 3);
    }

    [Fact]
    public void What_is_copied_in_the_middle_of_a_movement_comes_to_rest_where_its_source_does()
    {
        var button = Ui.Button("OK", Look.GoldTone).Slides(0, 90);
        var screen = app.Add(Ui.Page("screen", button));
        app.Input.Press(1, button.WorldPosition);
        for (var i = 0; i < 3; i++) app.Frame(Frame);
        var copy = button.Copy(screen);
        for (var i = 0; i < 60; i++) app.Frame(Frame);
        Assert.Equal(button.World, copy.World);
        Assert.All(copy.Components.OfType<IDrawEffect>(), effect => Assert.True(effect.Transform.IsIdentity));
    }

    [Fact]
    public void A_button_on_a_clickable_row_gets_its_colours_back_with_the_row()
    {
        var button = Ui.Button("OK", Look.VioletTone);
        var row = Ui.Slab(Look.RowTone).Sized(600, 200).Clickable().Holding(button);
        app.Add(Ui.Page("screen", row));
        Control[] controls = [row.Get<Control>(), button.Get<Control>()];
        var word = button.FindDownwards<Text>()!;
        app.Frame(Frame);
        var colour = word.color;
        foreach (var control in controls) control.Interactable = false;
        app.Frame(Frame);
        Assert.NotEqual(colour, word.color);
        foreach (var control in controls) control.Interactable = true;
        app.Frame(Frame);
        Assert.Equal(colour, word.color);
    }

    [Fact]
    public void Lost_life_stays_in_sight_for_a_moment_before_it_drains()
    {
        var bar = Ui.Bar(Look.GoldTone);
        app.Add(new SceneNode("screen") { Components = { new Canvas() }, Children = { bar } });
        var gauge = bar.Get<Gauge>();
        app.Frame(Frame);
        gauge.Value = 0.5f;
        for (var i = 0; i < 12; i++) app.Frame(Frame);
        Assert.Equal(1, gauge.Rest);
        for (var i = 0; i < 60; i++) app.Frame(Frame);
        Assert.Equal(0.5f, gauge.Rest);
        gauge.Value = 0.8f;
        Assert.Equal(0.8f, gauge.Rest);
    }

    [Fact]
    public void An_icon_that_stands_in_two_files_is_an_error()
    {
        using var folder = new TemporaryFolder();
        Directory.CreateDirectory(folder.Path);
        foreach (var name in new[] { "a.svg", "b.svg" }) File.WriteAllText(Path.Combine(folder.Path, name), "<svg><g id='gold'/></svg>");
        Assert.Contains("a.svg", Assert.Throws<ContentFault>(() => new IconSet(folder.Path)).Message);
    }

    [Fact]
    public void A_quiet_screen_costs_no_memory()
    {
        GameStart.Register(app);
        GameStart.Open(app, "widgets");
        app.Screen.IsShown = true;
        for (var i = 0; i < 60; i++) app.Frame(Frame);
        Assert.Equal(0, Garbage.Of(() =>
        {
            for (var i = 0; i < 30; i++) app.Frame(Frame);
        }));
    }
}
