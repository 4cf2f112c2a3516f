using Tolvane.Combat;
using Tolvane.Quests;
using static Tolvane.Quests.AchievementEvent;

namespace Tolvane.Content.Holdings;

/// All achievements, each tier as its target and its gems.
static class Achievements
{
    static readonly Character.CharacterName[] Brawlers = [.. BrawlerPrices.All.Select(static brawler => brawler.Id)];

    public static List<Achievement> Create() =>
    [
        .. Each([LIKE_FB, SUBREDDIT, RATE_STORE], (1, 10)),
        .. Each([EARN_STAR], (15, 10), (45, 20), (90, 30), (135, 40), (180, 100)),
        .. Each([DEFEAT_DIVUZ_EASY, DEFEAT_VIRAZ_EASY, DEFEAT_VIREVUV_EASY, DEFEAT_ROVEZ_A_EASY, DEFEAT_DAZ_URIVAD_EASY,
            DEFEAT_D3000_EASY], (1, 10)),
        .. Each([DEFEAT_DIVUZ_HARD, DEFEAT_VIRAZ_HARD, DEFEAT_VIREVUV_HARD, DEFEAT_ROVEZ_A_HARD, DEFEAT_DAZ_URIVAD_HARD,
            DEFEAT_D3000_HARD], (1, 20)),
        .. Each([UNLOCK_AREA_2, UNLOCK_AREA_3, UNLOCK_AREA_4, UNLOCK_AREA_5, UNLOCK_AREA_6], (1, 10)),
        .. Each(Brawlers.Select(AchievementManager.UnlockEventOf).OfType<AchievementEvent>(), (1, 20)),
        .. Each(Brawlers.Select(AchievementManager.LevelEventOf).OfType<AchievementEvent>(), (20, 10), (40, 20), (60, 30), (80, 50)),
        .. Each([DEFEAT_ROCK_ENEMY, DEFEAT_PAPER_ENEMY, DEFEAT_SCISSORS_ENEMY], (100, 10), (500, 20), (2_000, 40)),
        .. Each([EARN_GOLD, SPEND_GOLD], (10_000, 10), (100_000, 20), (1_000_000, 50)),
        .. Each([UNLOCK_PET], (3, 10), (6, 20), (12, 50)),
        .. Each([QUICK_LOOT, COMPLETE_AREA_QUEST, OPEN_GACHA, PURCHASE_VENDO], (5, 10), (50, 20), (200, 40)),
        // One flag for each of a menu's five stages.
        .. Each([COMPLETE_RAVEV_ROCK, COMPLETE_RAVEV_PAPER, COMPLETE_RAVEV_SCISSOR], (1, 10), (1, 10), (1, 10), (1, 10), (1, 10)),
    ];

    static IEnumerable<Achievement> Each(IEnumerable<AchievementEvent> kinds, params (int Count, int Gems)[] tiers) =>
        kinds.Select(kind => new Achievement
        {
            achievementEvent = kind,
            tiers = [.. tiers.Select((tier, index) => new AchievementData
            {
                // Progress is saved under this id.
                id = 10 * (int)kind + index,
                count = tier.Count,
                rewards = [new(Items.Current.Gems, tier.Gems)],
            })],
        });
}
