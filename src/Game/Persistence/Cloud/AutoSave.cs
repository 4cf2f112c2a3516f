using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Persistence.Accounts;
using Tolvane.Stages;

namespace Tolvane.Persistence.Cloud;

/// The queue of changes for the player's cloud documents. A feature calls its save operation right after it has saved locally;
/// while autosave is off, or nobody is signed in, the call does nothing.
public sealed class AutoSave : Component
{
    public const int AUTOSAVE_VERSION = 1;
    public const string ENABLED_KEY = "AUTO SAVE ENABLED";
    public const string AUTO_SAVE_KEY = "AUTO_SAVE";

    sealed class State
    {
        public bool IsEnabled;
    }

    readonly List<AutoSaveData> waiting = [];

    public static AutoSave? instance => App.Current.Single<AutoSave>();

    /// The player's choice.
    public static bool isEnabled
    {
        get => App.Current.State<State>().IsEnabled;
        set
        {
            App.Current.State<State>().IsEnabled = value;
            PlayerPrefs.SetInt(ENABLED_KEY, value ? 1 : 0);
        }
    }

    /// In the order in which their keys were first queued.
    public IReadOnlyList<AutoSaveData> queue => waiting;

    protected override void Awake()
    {
        if (!BecomePersistentSingle<AutoSave>()) return;
        App.State<State>().IsEnabled = PlayerPrefs.GetInt(ENABLED_KEY) == 1;
        App.Scenes.Opened += OnSceneOpened;
    }

    protected override void OnDestroy() => App.Scenes.Opened -= OnSceneOpened;

    public static bool CanAutoSave()
    {
        if (!isEnabled) return false;
        if (instance != null) return true;
        App.Current.Log.Error("autosave instance is null");
        return false;
    }

    public void TryAddToQue(AutoSaveData item)
    {
        var place = waiting.FindIndex(other => other.Key == item.Key);
        if (place >= 0) waiting[place] = item;
        else waiting.Add(item);
    }

    public static void SaveCharacter(int id) => Enqueue("characters", id);
    public static void SaveItem(int id) => Enqueue("inventory", id);
    public static void SaveVariable(int index) => Enqueue("variables", index);
    public static void SaveMisc() => Enqueue("misc");
    public static void SaveChapter(int chapterIndex) => Enqueue("story chapters", chapterIndex);
    public static void SaveSevenDayProgress() => Enqueue("seven day calendar");
    public static void SaveHomeTreasure() => Enqueue("home treasure");
    public static void SaveAwayRewards() => Enqueue("away rewards");
    public static void SaveChests() => Enqueue("chests");
    public static void SavePremiumShopSettings() => Enqueue("premium shop setting");
    public static void SaveFirstPurchases() => Enqueue("premium shop");
    public static void SaveDailyGacha() => Enqueue("daily gacha", "daily");
    public static void SaveFreeGacha() => Enqueue("daily gacha", "gacha");
    public static void SaveDailyFreeTicket() => Enqueue("daily gacha", "ticket");
    public static void SaveRavevBuffet(string menuId) => Enqueue("ravev buffet", menuId);
    public static void SaveRavevBuffetToday() => Enqueue("ravev buffet");
    public static void SaveDispatch(int areaIndex) => Enqueue("dispatches", areaIndex);
    public static void SaveDispatchBonus() => Enqueue("dispatches progress");
    public static void SavePet(int id) => Enqueue("pets", id);
    public static void SaveDailyQuestsTimer() => Enqueue("daily quests", "date_ticks");
    public static void SaveDailyQuestsPerma() => Enqueue("daily quests", "perma_quest_data");
    public static void SaveDailyQuestsRandom() => Enqueue("daily quests", "random_quest_data");
    public static void SaveDailyQuestsBonus() => Enqueue("daily quests", "bonus_quest_data");

    public static void SaveStage(StageInfo stage) =>
        Enqueue(stage.isEvent ? "event stages" : "story stages", $"{stage.chapterNumber - 1}-{stage.stageNumber - 1}");

    public static void SavePetsSettings() => Accepting?.TryAddToQue(new("pets setting", "petssettings", ""));

    public static void SaveAchievement(int id)
    {
        if (Accepting is not { } autoSave) return;
        var item = new SceneWaitAutoSaveData("achievements", $"achievements{id}", $"{id}");
        if (App.Current.Scenes.Find(GlobalConstants.SCENE_NAME_OVERWORLD) != null) item.Release();
        autoSave.TryAddToQue(item);
    }

    /// The queue, while it takes changes. Documents belong to an account, so without one there is nowhere to send them.
    static AutoSave? Accepting => CanAutoSave() && GlobalAuthenticator.instance is { FirebaseUser: not null } ? instance : null;

    static void Enqueue(string document, int id) => Accepting?.TryAddToQue(new(document, $"{document}{id}", $"{id}"));
    static void Enqueue(string document, string entry = "") => Accepting?.TryAddToQue(new(document, document + entry, entry));

    void OnSceneOpened(Scene scene)
    {
        if (scene.Name != GlobalConstants.SCENE_NAME_OVERWORLD) return;
        foreach (var item in waiting.OfType<SceneWaitAutoSaveData>()) item.Release();
    }
}
