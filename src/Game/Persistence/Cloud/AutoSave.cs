using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Menus;
using Tolvane.Stages;

namespace Tolvane.Persistence.Cloud;

/// The queue of changes for the player's cloud documents. A feature calls its save operation right after it has saved locally.
/// The call does nothing while autosave is off, or while the signed-in account is not the one that this progress belongs to.
public sealed class AutoSave : Component
{
    public const int AUTOSAVE_VERSION = 1;
    public const string ENABLED_KEY = "AUTO SAVE ENABLED";
    public const string AUTO_SAVE_KEY = "AUTO_SAVE";

    public static readonly bool isFeatureAvailable = true;

    readonly List<AutoSaveData> waiting = [], processing = [];
    WatchedDocument[] watched = [];

    /// With the number of merges in flight.
    public event Action<int>? OnProcessingChange;

    public static AutoSave? instance => App.Current.Single<AutoSave>();

    /// The player's choice. It counts as off for another account until a restore or a full backup has made the progress that account's.
    public static bool isEnabled
    {
        get => IsChosen && CloudDataManager.IsOwnProgress;
        set => PlayerPrefs.SetInt(ENABLED_KEY, value ? 1 : 0);
    }

    /// In the order in which their keys were first queued.
    public IReadOnlyList<AutoSaveData> queue => waiting;
    public bool IsSending => processing.Exists(static item => item.writer.isProcessing);

    internal static bool IsChosen => PlayerPrefs.GetInt(ENABLED_KEY) == 1;

    protected override void Awake()
    {
        if (!BecomePersistentSingle<AutoSave>()) return;
        App.Scenes.Opened += OnSceneOpened;
        if (IsChosen) Watch();
    }

    protected override void Start() => StartRoutine(IELoop());
    protected override void OnDestroy() => App.Scenes.Opened -= OnSceneOpened;

    public static bool CanAutoSave()
    {
        if (!isEnabled) return false;
        if (instance != null) return true;
        App.Current.Log.Error("autosave instance is null");
        return false;
    }

    /// The completion always runs; `isEnabled` then tells whether switching on has worked.
    public void SetEnable(bool isOn, Action? onComplete)
    {
        if (!isOn)
        {
            isEnabled = false;
            onComplete?.Invoke();
            return;
        }
        LoadingScreen.Show(FirestoreHelper.OverlayOpacity);
        CloudDataChecker.CheckBackup(backup =>
        {
            if (backup == BackupState.Unknown) Finish(false, "CLOUD_UNREACHABLE");
            // Merging would mix two players' progress, and a backup would overwrite the account's without asking.
            else if (backup != BackupState.None && !CloudDataManager.IsOwnProgress) Finish(false, "CLOUD_OTHER_PROGRESS");
            else if (backup == BackupState.Complete)
            {
                Watch();
                Finish(true);
            }
            else
            {
                CloudDataManager.OnWriteToCloud += OnBackup;
                CloudDataManager.WriteToCloud();
            }
        });

        void OnBackup(bool success)
        {
            CloudDataManager.OnWriteToCloud -= OnBackup;
            Finish(success);
        }

        void Finish(bool success, string? message = null)
        {
            if (success) isEnabled = true;
            onComplete.Raise(this);
            LoadingScreen.Close();
            if (message != null) CloudDataManager.Tell(message);
        }
    }

    /// Whether the account holds a finished full backup, which merges need.
    public static void CheckCloudDataIsAutosave(Action<bool> callback) =>
        CloudDataChecker.CheckBackup(backup => callback(backup == BackupState.Complete));

    public void TryAddToQue(AutoSaveData item)
    {
        var place = waiting.FindIndex(other => other.Key == item.Key);
        if (place >= 0) waiting[place] = item;
        else waiting.Add(item);
    }

    /// A full backup carries everything that waits, and older values must not follow it.
    internal void StartAfresh()
    {
        waiting.Clear();
        Watch();
    }

    public static void SaveCharacter(int id) => Accepting?.TryAddToQue(CharacterDataHelper.GetAutoSaveData(id));
    public static void SaveItem(int id) => Accepting?.TryAddToQue(InventoryDataHelper.GetAutoSaveData(id));
    public static void SaveVariable(int index) => Accepting?.TryAddToQue(VariableDataHelper.GetAutoSaveData(index));
    public static void SaveMisc() => Accepting?.TryAddToQue(MiscDataHelper.GetAutoSaveData());
    public static void SaveStage(StageInfo stage) => Accepting?.TryAddToQue(StageDataHelper.GetAutoSaveData(stage));
    public static void SaveChapter(int chapterIndex) => Accepting?.TryAddToQue(StageDataHelper.GetAutoSaveData(chapterIndex));
    public static void SaveAchievement(int id) => Accepting?.TryAddToQue(AchievementDataHelper.GetAutoSaveData(id));
    public static void SaveSevenDayProgress() => Accepting?.TryAddToQue(SevenDayCalendarDataHelper.GetAutoSaveData());
    public static void SaveHomeTreasure() => Accepting?.TryAddToQue(HomeTreasureDataHelper.GetAutoSaveData());
    public static void SaveAwayRewards() => Accepting?.TryAddToQue(AwayRewardDataHelper.GetAutoSaveData());
    public static void SaveChests() => Accepting?.TryAddToQue(ChestsDataHelper.GetAutoSaveData());
    public static void SavePremiumShopSettings() => Accepting?.TryAddToQue(PremiumShopDataHelper.GetAutoSaveDataSetting());
    public static void SaveFirstPurchases() => Accepting?.TryAddToQue(PremiumShopDataHelper.GetAutoSaveDataFirstPurchases());
    public static void SaveDailyGacha() => Accepting?.TryAddToQue(PremiumShopDataHelper.GetAutoSaveDataDailyGacha());
    public static void SaveFreeGacha() => Accepting?.TryAddToQue(PremiumShopDataHelper.GetAutoSaveDataFreeGacha());
    public static void SaveDailyFreeTicket() => Accepting?.TryAddToQue(PremiumShopDataHelper.GetAutoSaveDataFreeTicket());
    public static void SaveRavevBuffet(string menuId) => Accepting?.TryAddToQue(RavevBuffetDataHelper.GetAutoSaveData(menuId));
    public static void SaveRavevBuffetToday() => Accepting?.TryAddToQue(RavevBuffetDataHelper.GetAutoSaveDataToday());
    public static void SaveDispatch(int areaIndex) => Accepting?.TryAddToQue(DispatchDataHelper.GetAutoSaveData(areaIndex));
    public static void SaveDispatchBonus() => Accepting?.TryAddToQue(DispatchDataHelper.GetAutoSaveDataBonus());
    public static void SavePet(int id) => Accepting?.TryAddToQue(PetDataHelper.GetAutoSaveData(id));
    public static void SavePetsSettings() => Accepting?.TryAddToQue(PetDataHelper.GetAutoSaveDataSettings());
    public static void SaveDailyQuestsTimer() => Accepting?.TryAddToQue(DailyQuestDataHelper.GetAutoSaveDataTimer());
    public static void SaveDailyQuestsPerma() => Accepting?.TryAddToQue(DailyQuestDataHelper.GetAutoSaveDataPerma());
    public static void SaveDailyQuestsRandom() => Accepting?.TryAddToQue(DailyQuestDataHelper.GetAutoSaveDataRandom());
    public static void SaveDailyQuestsBonus() => Accepting?.TryAddToQue(DailyQuestDataHelper.GetAutoSaveDataBonus());

    /// The queue, while it takes changes.
    static AutoSave? Accepting => CanAutoSave() ? instance : null;

    /// Items spent on skills are autosaved, so the skills must be too, or another device would have neither.
    void Watch() => watched =
    [
        new(BrawlerSkillDataHelper.DOCUMENT_NAME, BrawlerSkillDataHelper.GetStoredData),
        new(OtherProgressDataHelper.DOCUMENT_NAME, OtherProgressDataHelper.GetData),
    ];

    IEnumerator<Wait> IELoop()
    {
        while (isFeatureAvailable)
        {
            if (CanAutoSave() && !CloudDataManager.instance.IsBusy)
            {
                QueueWatched();
                SendReady();
                yield return Wait.Frame;
            }
            DropFinished();
            yield return Wait.Seconds(1);
        }
    }

    /// In a battle they go only along with other items, since quest counters change with every blow.
    void QueueWatched()
    {
        if (App.Scenes.Find(GlobalConstants.SCENE_NAME_OVERWORLD) == null && !waiting.Exists(static item => item.readyForProcessing)) return;
        foreach (var document in watched)
            if (!IsInFlight(document.Name) && document.TakeChanges() is { } item) TryAddToQue(item);
    }

    void SendReady()
    {
        for (var i = waiting.Count - 1; i >= 0; i--)
        {
            var item = waiting[i];
            // Two merges of the same fields could land in the wrong order.
            if (!item.readyForProcessing || IsInFlight(item.Key)) continue;
            item.writer.Update(item.updates);
            processing.Add(item);
            waiting.RemoveAt(i);
            OnProcessingChange.Raise(this, processing.Count);
        }
    }

    void DropFinished()
    {
        for (var i = processing.Count - 1; i >= 0; i--)
        {
            if (processing[i].writer.isProcessing) continue;
            processing.RemoveAt(i);
            OnProcessingChange.Raise(this, processing.Count);
        }
    }

    bool IsInFlight(string key)
    {
        foreach (var item in processing)
            if (item.Key == key && item.writer.isProcessing) return true;
        return false;
    }

    void OnSceneOpened(Scene scene)
    {
        foreach (var item in waiting.OfType<SceneWaitAutoSaveData>()) item.OnSceneLoaded(scene);
    }
}

/// Shows a mark while changes are on their way to the cloud.
public sealed class AutoSaveUI : Component
{
    public AutoSave autoSave = null!;
    public SceneNode root = null!;

    protected override void Awake() => autoSave.OnProcessingChange += count => root.IsActive = count > 0;
}
