using Tolvane.Brawlers;
using Tolvane.Engine;

namespace Tolvane.Progression.Stats;

/// What pets and perks add to a brawler's base stats.
public sealed class PlayerBonusCalculation : ACalculationHandlerProvider
{
    public override CalculationHandler GetCalculationHandler(SceneNode source) => new PlayerPetAspdCalculationHandler(source.Get<Player>())
        .SetNext(new PlayerPerkAspdCalculationHandler())
        .SetNext(new BrawlerPerkAspdCalculationHandler(requiredEnemyCount: 3, aspdBonus: 0.2f))
        .SetNext(new HyperSpeedPerkAspdCalculationHandler(aspdBonus: 0.4f))
        .SetNext(new AttributePerkHpCalculationHandler());
}

public sealed class PlayerPetAspdCalculationHandler(Player player) : CalculationHandler
{
    protected override float Contribute(ComputationStat stat, float value) =>
        stat == ComputationStat.ATTACK_SPEED ? player.PetStats.GetStatValue(stat) / 100 : 0;
}
