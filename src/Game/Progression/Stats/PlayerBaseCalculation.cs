using Tolvane.Brawlers;
using Tolvane.Engine;

namespace Tolvane.Progression.Stats;

/// A brawler's base attack speed, movement speed and hit points, pets included.
public sealed class PlayerBaseCalculation : ACalculationHandlerProvider
{
    public override CalculationHandler GetCalculationHandler(SceneNode source) => new Handler(source.Get<Player>());

    sealed class Handler(Player player) : CalculationHandler
    {
        protected override float Contribute(ComputationStat stat, float value) => stat switch
        {
            ComputationStat.ATTACK_SPEED => 1,
            ComputationStat.M_SPEED => player.movement.runningSpeed,
            ComputationStat.HP =>
                player.data.characterGlobalData.hpStatGrowth.GetLevelValue(player.level)
                + (int)player.PetStats.GetStatValue(ComputationStat.HP_UP),
            _ => 0,
        };
    }
}
