using Tolvane.Brawlers;
using Tolvane.Content.Brawlers;
using Tolvane.Content.Combat;
using Tolvane.Content.Dialogues;
using Tolvane.Enemies;
using Tolvane.Engine;
using Tolvane.Tutorial;

namespace Tolvane.Tests.Combat;

/// What a player must tell by ear.
public sealed class FightSoundTests
{
    [Fact]
    public void Each_brawler_has_an_impact_of_its_own_and_no_foe_strikes_with_a_brawler_s_sound()
    {
        using var t = Play.Battle(new("1-1"));
        var ofBrawlers = new HashSet<string>();
        var own = new List<string>();
        foreach (var brawler in t.App.State<Roster>().All)
        {
            var blows = brawler.packageReference!.content!().FindDownwards<PlayerAction>(includeInactive: true)!.normalAttackHitValues;
            ofBrawlers.UnionWith(blows.Select(static blow => blow.onHitEffect!.sound!.Name));
            // One that is not drawn yet has none.
            own.Add(blows.Select(blow => blow.onHitEffect!.ownSound?.Name ?? brawler.Name).Distinct().Single());
            Assert.Equal("combo-end", blows[^1].onHitEffect!.sound!.Name);
        }
        Assert.Distinct(own);
        Assert.Superset(new HashSet<string> { "kick", "blade" }, ofBrawlers);

        var struck = t.App.State<Blows>().Sound("struck");
        Assert.DoesNotContain(struck.Name, ofBrawlers);
        t.StandBefore(t.FirstFoe());
        t.Until(() => t.App.Mixer.IsPlaying(struck.audioClip!), 10);
    }

    [Fact]
    public void Low_health_is_heard_once_a_second_while_nobody_speaks()
    {
        using var t = Play.Battle(new("1-1"));
        foreach (var foe in t.App.All<Enemy>()) foe.Node.IsActive = false;
        var warning = t.App.State<Blows>().Sound("low-health").audioClip!;
        t.Player.hpVital.Consume((int)(t.Player.hpVital.total * 0.8f));
        t.Until(() => t.App.Mixer.IsPlaying(warning));
        Assert.Equal(4, Starts());
        DialogueBox.Show(Talk.Say(Speakers.Lola, "Lola"));
        Assert.Equal(0, Starts());

        int Starts()
        {
            var (starts, wasHeard) = (0, true);
            for (var frame = 0; frame < 270; frame++)
            {
                t.Frames(1);
                var isHeard = t.App.Mixer.IsPlaying(warning);
                if (isHeard && !wasHeard) starts++;
                wasHeard = isHeard;
            }
            return starts;
        }
    }

    [Fact]
    public void The_fight_s_tune_waits_before_it_calms_down()
    {
        using var t = Play.Battle(new("1-1"));
        t.StandBefore(t.FirstFoe());
        t.Until(() => t.App.Mixer.Intensity > 0);
        Assert.InRange(t.Until(() => IsCalmWithoutFoes(t.App), 10) / 60f, 5.4f, 7);
    }

    /// Others may walk in.
    static bool IsCalmWithoutFoes(App app)
    {
        foreach (var foe in app.All<Enemy>()) foe.Node.Destroy();
        return app.Mixer.Intensity == 0;
    }
}
