namespace Tolvane.Core;

public static class GlobalConstants
{
    public const string ANIMATOR_DROP_ITEM_TRIGGER = "drop item";
    public const string ANIMATOR_DESTROY_ITEM_TRIGGER = "destroy item";
    public const string ANIMATOR_THROW_ITEM_TRIGGER = "throw item";
    public const string ANIMATOR_EXPIRE_ITEM_BOOL = "expiring";

    public const string NO_ADS_VARIABLE = "no_ads";
    public const string TUTORIAL_STAGE_SELECT_START = "tutorial_stage_select_start";
    public const string PET_TUTORIAL = "pet_tutorial";
    public const string TICKET_MACHINE = "ticket_machine";
    public const string STARTER_PACK_1_UNLOCK = "starterPack1";
    public const string BOOSTER_PACK_2_UNLOCK = "boosterPack2";
    public const string EVENT_MODE_UNLOCK_ANIM = "eventModeUnlock";
    public const string RAVEV_BUFFET_MODE_UNLOCK_ANIM = "ravevbuffetModeUnlock";
    public const string DISPATCH_MODE_UNLOCK_ANIM = "dispatchModeUnlock";
    public const string PREMIUM_SHOP_UNLOCK_ANIM = "PremiumShopUnlockAnim";
    public const string VENDO_SHOP_UNLOCK_ANIM = "VendoShopUnlockAnim";
    public const string FREE_DELUXE_AD_COUNTER = "adWatchedDeluxe";
    public const string AD_REQ_REFRESHES_DELUXE = "AD_REQ_REFRESHES_DELUXE";
    public const string SEVEN_DAY_RESET = "SevenDayReset";

    public const string PLAYER_PREFS_FTUX = "FTUX";
    public const string PLAYER_PREFS_1ST_PLAY = "First Play";
    public const string STAGE_COMPLETED_FLAG_KEY = "Stage completed flag";
    public const string FIRST_CLEAR_FLAG_KEY = "First Clear flag";
    public const string VendoShopRestockKey = "VendoShopRestock_PrefabKey";
    public const string VendoShopItemKey = "VendoShopItemKey_{0}";
    public const string SPIN_WHEEL_DAILY_SPIN_KEY = "CurrentSpinWheelDailySpin";
    public const string SPIN_WHEEL_SPIN_AMOUNT_KEY = "SpinWheelSpinAmount";
    public const string SPIN_WHEEL_DAY_RESET_KEY = "SpinWheelNextResetDateTimer";
    public const string SPIN_FREE_DAILY_CLAIM_KEY = "SpinFreeDailyClaim";

    public const string SCENE_NAME_INITIALIZATION = "Initialization";
    public const string SCENE_NAME_FTUX_STAGE = "FTUX Stage";
    public const string SCENE_NAME_TITLESCREEN = "Title Screen";
    public const string SCENE_NAME_OVERWORLD = "Over World";
    public const string SCENE_NAME_STAGE_INFO_SCREEN = "Stage Screen";
    public const string SCENE_NAME_BATTLE_SCREEN = "Battle Screen";
    public const string SCENE_NAME_VICTORY_SCREEN = "Victory Screen";
    public const string SCENE_NAME_GAME_OVER = "Game Over Screen";
    public const string SCENE_NAME_REWARD_MENU = "Reward Screen";
    public const string SCENE_NAME_VIEW_CAP_INFO = "Caps Info Screen";

    public const string PLAYER_TAG = "Player";
    public const string HAZARD_TAG = "Hazard";
    public const string ENEMY_TAG = "Enemy";

    public const int ANIMATOR_PARAMETER_IDLE = 0;
    public const int ANIMATOR_PARAMETER_WALKING = 1;
    public const int ANIMATOR_PARAMETER_RUNNING = 2;

    public const int GEM_ID = 0;
    public const int GOLD_ID = 1;
    public const int TICKET_ID = 102;

    public const int PLAY_ENERGY_COST = 2;
    public const int PLAY_TICKET_COST = 0;
    public const int PLAY_EVENT_TICKET_COST = 4;
    public const int ENERGY_PER_AUTO_LOOT = 2;
    public const int TICKET_PER_AUTO_LOOT = 2;
    public const int SWAP_ENERGY_COST = 50;
    public const int QUICK_LOOT_COOLDOWN_SEC = 28800;
    public const int PER_CAP_UP_INCREASE = 10;
    public const int EQUIP_CAT_SLOTS = 3;
    public const int MAX_DISPATCH_AD_SPEED_UP = 6;
    public const float VICTORY_DELAY = 0.1f;
    public const int MAX_TOUCH_HANDLED = 2;
    public const int MAX_NON_ALLOC_ARRAY_LENGTH = 20;
    public const float DURABILITY_PER_ITEM_HIT = 1;
    public const float TARGET_POSITION_ALIGNMENT_SIZE = 1;
    public const int AMBIANCE_RAIN_ID = 0;

    // Not used by the game itself

    public const int AUTO_LOOT_ENERGY_COST = 2;
    public const int WATCH_AD_TICKET_REGEN = 5;
    public const int BUY_TICKET_REGEN = 15;
    public const int ENERGY_SATURATION_CAP = 50;
    public const int UNLOCK_GOLD_COST = 200;
    public const int MAX_LEVEL_CAP = 70;
}
