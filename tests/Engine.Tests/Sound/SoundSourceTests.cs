using Tolvane.Engine.Sound;

namespace Tolvane.Engine.Tests.Sound;

public class SoundSourceTests
{
    [Fact]
    public void A_source_plays_while_its_node_is_on_and_its_copy_plays_by_itself()
    {
        using var folder = new TemporaryFolder().With("effects/hum.txt", "sound length 1 loops\nsine 200");
        using var app = new App(new() { Seed = 1, SoundFolder = folder.Path });
        var template = new SceneNode("hum") { Components = { new SoundSource { Clip = app.Sounds["hum"], Loops = true, playsWhenEnabled = true } } };

        var first = app.Add(template.Copy()).Get<SoundSource>();
        var second = app.Add(template.Copy()).Get<SoundSource>();
        Run(90);
        Assert.Equal((true, true), (first.IsPlaying, second.IsPlaying));

        first.Node.IsActive = false;
        second.Loops = false;
        Run(2);
        Assert.Equal((false, true), (first.IsPlaying, second.IsPlaying));
        first.PlayOnce(app.Sounds["hum"]);
        Run(60);
        Assert.Equal((false, false), (first.IsPlaying, second.IsPlaying));

        first.Node.IsActive = true;
        Assert.True(first.IsPlaying);
        Assert.Equal(0, app.Log.FaultCount);

        void Run(int frames)
        {
            for (var i = 0; i < frames; i++) app.Frame(1 / 60.0);
        }
    }
}
