using Tolvane.Engine;

namespace Tolvane.Quests;

/// The quests of the day.
public sealed class DailyQuestManager : Component
{
    /// What can be counted. The names are stored.
    public enum QuestEvent
    {
        COMPLETE_STAGE, LEVEL_UP_CHARACTER, SPEND_GOLD, SPEND_ENERGY, PURCHASE_ITEM, LEVEL_UP_PET, WATCH_AD, PICK_UP_ITEM,
        THROW_ENEMY, DO_CHARGE_ATTACK, DO_DASH_ATTACK, DO_JUMP_ATTACK, DO_SPECIAL_ATTACK, KO_ENEMY_W_JUMP_ATTACK,
        KO_ENEMY_W_CHARGE_ATTACK, KO_ENEMY_W_DASH_ATTACK, KO_ENEMY_W_WEAPON, KO_ENEMY_W_GRAB_ATTACK, CONSUME_STAMINA, COMBO_COUNT,
        DAMAGE_DEALT, KO_ENEMY_POWER_TYPE, KO_ENEMY_SPEED_TYPE, KO_ENEMY_TECH_TYPE, USE_POWER_CHARACTER, USE_SPEED_CHARACTER,
        USE_TECH_CHARACTER, COMPLETE_STAGE_EASY, COMPLETE_STAGE_MEDIUM, COMPLETE_STAGE_HARD, COMPLETE_DAILY_QUEST, ACCESS_DAILY_QUEST,
        QUICK_LOOT, DISPATCH_ANY_BRAWLER, COMPLETE_RAVEV_BUFFET, OPEN_TREASURE_CHEST, OPEN_DAILY_EXTRA_GACHA, OPEN_DAILY_GACHA,
        KO_ENEMY_ANY_TYPE, KO_VIREVUV, REACH_LEVEL_TEYAN, REACH_LEVEL_NYX, REACH_LEVEL, USE_TICKET, BREAK_CRATE, EAT_FOOD_BUFF,
        COMPLETE_EVENT_STAGE, COMPLETE_AREA_1, COMPLETE_AREA_3, COLLECT_STAR, OPEN_SPECIAL_GACHA, BUY_FROM_VENDO, SPIN_WHEEL,
    }

    /// The hour of the local day at which the quests turn over.
    public double _dailyResetTime;

    public static DailyQuestManager instance => App.Current.Single<DailyQuestManager>()!;
    public static double dailyResetTime => instance._dailyResetTime;

    protected override void Awake() => BecomePersistentSingle<DailyQuestManager>();
}
