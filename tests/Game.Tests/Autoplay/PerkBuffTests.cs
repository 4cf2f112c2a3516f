using Tolvane.Fight.Combat;
using Tolvane.Fight.Combat.Buffs;
using Tolvane.Progression.Stats;

namespace Tolvane.Tests.Autoplay;

public class PerkBuffTests
{
    [Fact]
    public void Safety_measures_heals_half_of_the_health_lost_since_the_last_roll()
    {
        using var play = Play.Scene("training");
        var player = play.Player;
        var messages = play.App.Messages;
        var moment = Fight.Template(new SafetyMeasuresDodgeListenerBuff { id = "moment", durationInSeconds = 3 });
        var perk = Fight.Template(new SafetyMeasuresPerkBuff { id = "perk", dodgeListenerBuff = moment });
        void Lose(int damage) => messages.Publish(new PostHitSignal(player, new() { damage = damage }, default));
        int Escape()
        {
            var before = player.hpVital.currentInt;
            messages.Publish(new DodgeRollSignal(player));
            return player.hpVital.currentInt - before;
        }
        player.hpVital.Consume(200);
        BuffService.AddBuff(perk, player);
        Assert.Equal(0, Escape());
        Lose(40);
        Lose(25);
        Assert.Equal(32, Escape());
        Assert.Equal(0, Escape());
        Lose(1);
        Assert.Equal(1, Escape());
        Lose(100);
        play.Seconds(3.1);
        Assert.Equal(0, Escape());
        BuffService.RemoveBuff("perk", player);
        Lose(100);
        Assert.Equal(0, Escape());
    }

    [Fact]
    public void Perk_buffs_change_the_brawler_until_they_end()
    {
        using var play = Play.Scene("training");
        var player = play.Player;
        var (speed, hp) = (player.GetStat(ComputationStat.M_SPEED), player.hpVital.total);
        var swift = Fight.Template(new MovespeedPercentBuff { id = "swift", movementSpeed = 0.5f, durationInSeconds = 1 });
        BuffService.AddBuff(Fight.Template(new EscapePerkBuff { id = "escape", msBuff = swift }), player);
        BuffService.AddBuff(Fight.Template(new TankPerkBuff { id = "tank" }), player);
        Assert.Equal((speed * 0.5f, hp * 3 / 2), (player.GetStat(ComputationStat.M_SPEED), player.hpVital.total));
        play.App.Messages.Publish(new GroundRecoverEvent(player));
        play.App.Messages.Publish(new AirRecoverEvent(player));
        Assert.Equal(speed, player.GetStat(ComputationStat.M_SPEED), 0.001f);
        play.Seconds(1.1);
        BuffService.RemoveBuff("tank", player);
        Assert.Equal((speed, hp), (player.GetStat(ComputationStat.M_SPEED), player.hpVital.total));
    }
}
