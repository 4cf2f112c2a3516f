using System.Numerics;
using Tolvane.Engine.Animation;

namespace Tolvane.Tests.Animation;

public sealed class FirstFrameTests
{
    /// <summary>The most that a figure moves in one frame, in world units. The fastest are shots and bodies that are thrown.</summary>
    const float MaxStep = 0.35f;

    /// <summary>
    /// Whatever appears in a fight was created in the middle of a frame, before its own code could run. It must still be drawn in its first pose, at
    /// its place, and facing the right way.
    /// </summary>
    [Theory]
    [InlineData("1-1", "teyan,voza")] // Enemies that leap out of windows, thrown bottles, swaps
    [InlineData("5-1", "didid,zuzar")] // Shots, summoned cats and giants
    [InlineData("buffet-noodles-80", "viraz")] // Waves of enemies, fans
    [InlineData("duel-d300-hard", "")] // A boss's missiles
    public void Figures_look_in_their_first_frame_as_in_the_next(string stage, string team)
    {
        using var t = team.Length == 0 ? Play.Scene(stage)
            : Play.Battle(new(stage) { Team = team.Split(','), Difficulty = stage[0] == 'b' ? "EASY" : "HARD", Skill = 0.6f, Level = 60 });
        // Nobody plays in a duel, so the brawler must endure everything.
        if (team.Length == 0) t.Player.hpVital.Init(1000000, 1000000);
        var known = new HashSet<PuppetRenderer>();
        // Figures that are drawn only from the next frame on.
        var hidden = new HashSet<PuppetRenderer>();
        var fresh = new Dictionary<PuppetRenderer, (string? Clip, bool IsMirrored, Vector2 Place)>();
        var count = 0;
        for (var frame = 0; frame < 60 * 60; frame++)
        {
            t.Frames(1);
            var shown = t.App.All<PuppetRenderer>();
            foreach (var figure in shown)
            {
                var look = (figure.Shown?.Clip.Name, figure.Node.WorldMatrix.M11 < 0, figure.Node.WorldPosition);
                var isNew = known.Add(figure);
                if (fresh.Remove(figure, out var first))
                {
                    count++;
                    var what = $"{figure.Node.Path} after {t.App.Time.Now:0.00} s: {first}, then {look}";
                    Assert.True(first.Clip == look.Name && first.IsMirrored == look.Item2, what);
                    Assert.True(Vector2.Distance(first.Place, look.WorldPosition) < MaxStep, what);
                }
                else if (isNew && figure.appearsAfterStart) hidden.Add(figure);
                else if (isNew || hidden.Remove(figure)) fresh[figure] = look;
            }
            known.IntersectWith(shown);
        }
        Assert.True(count > 20, $"only {count} figures appeared");
    }
}
