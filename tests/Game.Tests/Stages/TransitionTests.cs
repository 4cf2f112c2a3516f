using Tolvane.Fight.Stages;
using Tolvane.Fight.Stages.View;
using Tolvane.Interface;

namespace Tolvane.Tests.Stages;

public class TransitionTests
{
    [Fact]
    public void An_exit_changes_the_section_while_the_screen_is_black()
    {
        using var play = Play.Scene("street");
        var stage = Stage.instance;
        var exit = stage.sections[0].transitioner!;
        List<string> seen = [];
        exit.OnPlayerEnter += _ => seen.Add("enter");
        exit.OnTransitionComplete += _ => seen.Add($"placed at {FadeEffect.instance.imageEffect.color.A}");
        exit.OnFadeOut += _ => seen.Add($"back at {FadeEffect.instance.imageEffect.color.A}");
        new StageBot(play).Until(stage.sections[0].IsSectionComplete, 120);
        var time = stage.stageTime;

        play.Player.DisableController();
        play.Player.SetNewPosition(exit.Node.WorldPosition);
        play.Seconds(2);
        Assert.True(exit.Node.IsActive);
        Assert.Empty(seen);
        Assert.Equal(time, stage.stageTime);

        play.Player.EnableController();
        Assert.InRange(play.Until(() => Section.GetActiveSection() == stage.sections[1]), 14, 20);
        var start = stage.sections[1].playerStartPoint.WorldPosition;
        Assert.Equal(start, play.Player.Node.WorldPosition);
        Assert.InRange(StageCameraUtility.GetViewPortPoint(start, clampToViewPort: false).X, 0.2f, 0.6f);
        Assert.InRange(play.Until(() => !exit.Node.IsActive), 14, 20);
        Assert.Equal(["enter", "placed at 255", "back at 0"], seen);
        Assert.True(play.Player.GetController()!.hasControl);
        Assert.True(stage.stageTime > time);
    }
}
