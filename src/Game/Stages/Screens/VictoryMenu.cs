using System.Globalization;
using Tolvane.Brawlers;
using Tolvane.Combat;
using Tolvane.Core;
using Tolvane.Core.GameEventSystem;
using Tolvane.Core.Localization;
using Tolvane.Core.Sound;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Engine.Interface;
using Tolvane.Menus;
using Tolvane.Persistence;
using Tolvane.Progression;
using Tolvane.Roguelite;
using Tolvane.Services;
using Tolvane.Tutorial;

namespace Tolvane.Stages.Screens;

/// One star's line on the victory screen: what it is for, and whether it was earned before.
public sealed class RatingBar : Component
{
    /// The hint of the gem that waits, and the look of an earned star.
    public SceneNode gemDisplay = null!, completeDisplay = null!;
    public Text text = null!;

    public void SetAsset(string sign) => completeDisplay.Get<Icon>().name = sign;

    public void SetDisplay(bool completed)
    {
        gemDisplay.IsActive = !completed;
        completeDisplay.IsActive = completed;
    }
}

/// Closes every stage that was won. All rewards are in the inventory before anything is shown: what follows only tells of them.
public sealed class VictoryMenu : Component
{
    const float MusicFade = 0.4f;

    public SceneNode panel = null!;
    public Text stageNumText = null!, difficultyText = null!, clearTimeText = null!, characterLvlTxt = null!, characterNameTxt = null!;
    public FigureImage portraitImage = null!;
    public Image brawlerType = null!;

    /// From left to right; as many light up as there are earned.
    public SceneNode[] stars = [];
    public RatingBar clearStageRate = null!, under3MinsRate = null!, noReviveRate = null!;

    /// A victory in hard mode looks the part.
    public string hardMode_star = "star";
    public Color hardMode_difficultyColor;

    public SceneNode coinsContainer = null!;
    public CountingText coinsText = null!;

    /// One for each reward, switched off until it is its turn.
    public SceneNode[] rewardItemSlots = [];
    public Action<SceneNode, ItemAmountPair>? fillSlot;
    public SceneNode confirmButton = null!, nextButton = null!, adsButton = null!;

    public ShareManager shareManager = null!;

    public ClipVolumeData? fanfare, starSound, itemSound;

    /// Time for the panel to come, then between two stars, two rewards and before the way on.
    public float animationDelay = 0.7f, starInterval = 0.45f, rewardInterval = 0.25f, buttonInterval = 0.3f;

    int _originalGoldReward;
    bool isLeaving, hasDoubled;

    public static VictoryMenu? instance => App.Current.Single<VictoryMenu>();

    /// The next story stage, when there is one and it is open now.
    StageInfo? NextStage => GameManager.GetSelectedStageInfo()?.GetNextStageInfo();

    protected override void Awake() => BecomeSingle<VictoryMenu>();
    protected override void Start() => panel.IsActive = false;
    protected override void OnDestroy() => EventSystemController.Enable();

    public void DisplayVictory()
    {
        if (Stage.instance is not { } stage || GameManager.GetSelectedStageInfo() is not { } stageInfo) return;
        AudioFadeOther.StartFade(fadeOut: true, MusicFade, AudioType.BGM);
        if (GameManager.instance!.stageDifficulty == StageInfo.Difficulty.HARD) SetHardModeAssets();
        SetHeader(stage, stageInfo);
        var current = stage.GetCompletionData();
        // A copy, since the record takes over this run's stars in a moment.
        var previous = new StageCompletionData();
        previous.SetValue(stageInfo.Model.Of(GameManager.instance!.stageDifficulty));
        var items = GrantRewards(stage, current, previous);
        if (GameManager.GetSelectedRogueStageInfo() is { } run) CloseRun(run);
        SetMainDisplay(previous);
        StartRoutine(ShowSequence(current, previous, items));
    }

    static void CloseRun(RogueStageLayout run)
    {
        VariableManager.Instance!.SetVariable(new(RogueStageLayout.CompleteVariable(run.Name), "1"), saveChanges: true);
        RogueSessionSaveManager.DeleteKey();
    }

    void SetHardModeAssets()
    {
        foreach (var star in stars) star.Get<Icon>().name = hardMode_star;
        foreach (var line in new[] { clearStageRate, under3MinsRate, noReviveRate }) line.SetAsset(hardMode_star);
        difficultyText.color = hardMode_difficultyColor;
    }

    void SetHeader(Stage stage, StageInfo stageInfo)
    {
        var difficulty = GameManager.instance!.stageDifficulty;
        var name = stageInfo.GetLevelInfoOfDifficulty(difficulty).stageSceneName ?? "";
        stageNumText.Content = stageInfo.isTutorial ? Localized(LocalizationTermConstants.PROLOGUE_CLEAR_FORMAT)
            : Format(LocalizationTermConstants.STAGE_CLEAR_FORMAT, name);
        difficultyText.Content = Format(LocalizationTermConstants.MODE_FORMAT, Localized(difficulty.ToString()));
        clearTimeText.Content = stage.GetStageTimeString();
        under3MinsRate.text.Content = Format(LocalizationTermConstants.UNDER_MINS_FORMAT,
            GameManager.GetSelectedRogueStageInfo()?.ClearTimeMin ?? stageInfo.stageTime);
    }

    static string Localized(string term) => LocalizationTermConstants.GetLocalized(term);
    static string Format(string term, object value) => string.Format(CultureInfo.InvariantCulture, Localized(term), value);

    /// Gold always, items for the first victory, and a gem for each star that was never earned before.
    List<ItemAmountPair> GrantRewards(Stage stage, StageCompletionData current, StageCompletionData previous)
    {
        _originalGoldReward = stage.GetGoldReward() + stage.GetPickedUpCoins();
        var items = previous.CountStar() == 0 ? stage.GetItemRewards().ToList() : [];
        if (Inventory.Instance is not { } purse) return items;
        var gold = GlobalSettings.NoRewardedAds ? _originalGoldReward * 2 : _originalGoldReward;
        purse.AddCoins(gold);
        if (gold > 0) Analytics.EarnGold(gold, "stage_complete");
        foreach (var item in items) purse.AddItem(item);
        var gems = current.CountNew(previous);
        if (gems == 0) return items;
        purse.AddGem(gems);
        if (purse.GetItem(GlobalConstants.GEM_ID) is { } gem) items.Add(new(gem, gems));
        return items;
    }

    void SetMainDisplay(StageCompletionData previous)
    {
        if (PlayerCharacterContainer.currentPlayer is { } player)
        {
            portraitImage.figure = player.data.figure;
            characterLvlTxt.Content = string.Create(CultureInfo.InvariantCulture, $"Lvl {player.level}");
            characterNameTxt.Term = player.data.data.characterName;
            brawlerType.picture = WeaknessTriangle.GetIcon(player.element);
        }
        under3MinsRate.SetDisplay(previous.StarUnder3mins);
        noReviveRate.SetDisplay(previous.StarNoDeath);
        clearStageRate.SetDisplay(previous.StarStageComplete);
        SetInitialStars(previous.CountStar());
        foreach (var slot in rewardItemSlots) slot.IsActive = false;
        foreach (var button in new[] { confirmButton, nextButton, adsButton, shareManager.shareButton }) button.IsActive = false;
    }

    public void SetInitialStars(int count)
    {
        for (var i = 0; i < stars.Length; i++) stars[i].IsActive = i < count;
    }

    // What is seen

    IEnumerator<Wait> ShowSequence(StageCompletionData current, StageCompletionData previous, List<ItemAmountPair> items)
    {
        EventSystemController.Disable();
        // The last blow's slow motion is to be seen to its end.
        yield return Wait.RealSeconds(animationDelay);
        panel.IsActive = true;
        StaticAudioSource.Play(fanfare, oneShot: true);
        coinsText.Set(0);
        yield return Wait.RealSeconds(animationDelay);
        var shown = previous.CountStar();
        foreach (var (isEarned, wasEarned, line) in new[]
        {
            (current.StarStageComplete, previous.StarStageComplete, clearStageRate),
            (current.StarUnder3mins, previous.StarUnder3mins, under3MinsRate),
            (current.StarNoDeath, previous.StarNoDeath, noReviveRate),
        })
        {
            if (!isEarned || wasEarned) continue;
            line.SetDisplay(completed: true);
            SetInitialStars(++shown);
            StaticAudioSource.Play(starSound, oneShot: true);
            yield return Wait.RealSeconds(starInterval);
        }
        coinsText.CountTo(_originalGoldReward);
        yield return Wait.RealSeconds(coinsText.seconds);
        for (var i = 0; i < Math.Min(items.Count, rewardItemSlots.Length); i++)
        {
            fillSlot?.Invoke(rewardItemSlots[i], items[i]);
            rewardItemSlots[i].IsActive = true;
            StaticAudioSource.Play(itemSound, oneShot: true);
            yield return Wait.RealSeconds(rewardInterval);
        }
        if (GlobalSettings.NoRewardedAds) coinsText.CountTo(_originalGoldReward * 2);
        yield return Wait.RealSeconds(buttonInterval);
        confirmButton.IsActive = true;
        nextButton.IsActive = NextStage != null;
        adsButton.IsActive = !GlobalSettings.NoRewardedAds && _originalGoldReward > 0;
        shareManager.Initialize(GameManager.GetSelectedStageInfo()!.Name, "share:VictoryScreen", hasShareLimit: false);
        EventSystemController.Enable();
    }

    // The ways on

    public void PlayRewardedAds()
    {
        if (isLeaving || hasDoubled) return;
        RewardedAdController.Show(RewardAdPlacement.VICTORY, null, OnAdFinished, LoadingScreen.Close);
    }

    /// The same gold again, once.
    public void OnAdFinished()
    {
        LoadingScreen.Close();
        if (hasDoubled) return;
        hasDoubled = true;
        Inventory.Instance.AddCoins(_originalGoldReward);
        coinsText.CountTo(_originalGoldReward * 2);
        adsButton.IsActive = false;
    }

    /// The play screen reads the keys and selects the next stage.
    public void LoadNextStage()
    {
        if (isLeaving || GameManager.GetSelectedStageInfo() is not { } played) return;
        PlayerPrefs.SetInt(played.isEvent ? PlayService.NextEventStageKey : PlayService.NextStageKey, 1);
        PlayerPrefs.SetInt(PlayService.PlayedChapterKey, played.chapterNumber);
        PlayerPrefs.SetInt(PlayService.PlayedStageKey, played.stageNumber);
        BackToOverworld();
    }

    public void BackToOverworld()
    {
        if (isLeaving) return;
        isLeaving = true;
        StageResetter.LeaveBattle();
    }
}
