using Tolvane.Engine;
using Tolvane.Engine.Interface;

namespace Tolvane.Quests.Beginner;

/// Keeps a day's badge and check mark in step with its quests.
public sealed class DayUIController : Component
{
    public DayUIViewPresenter viewPresenter = null!;
    public MainUIController mainUIController = null!;

    public DayUIModel? model { get; private set; }

    public void Show(DayUIModel day)
    {
        UnBind();
        model = day;
        day.onHasNotifChange += OnHasNotifChange;
        SubscribeToQuests(day.quests);
        viewPresenter.Bind(day);
    }

    public void UnBind()
    {
        if (model == null) return;
        model.onHasNotifChange -= OnHasNotifChange;
        foreach (var quest in model.quests)
        {
            quest.onClaimedChange -= OnQuestClaimedChange;
            quest.onCompleteChange -= OnQuestCompleteChange;
        }
        viewPresenter.Unbind();
        model = null;
    }

    public void SubscribeToQuests(List<QuestModel> quests)
    {
        foreach (var quest in quests)
        {
            quest.onClaimedChange += OnQuestClaimedChange;
            quest.onCompleteChange += OnQuestCompleteChange;
        }
        // Progress may have arrived since the day's model was made.
        CheckDayButtonNotif();
    }

    public void CheckDayButtonNotif() => model!.hasNotif = DayUIModel.Factory.HasClaimableQuest(model.quests);
    public void OnQuestCompleteChange(bool isComplete) => CheckDayButtonNotif();
    public void OnHasNotifChange(bool hasNotif) => mainUIController.UpdateNotif();

    public void OnQuestClaimedChange(bool isClaimed)
    {
        CheckDayButtonNotif();
        if (isClaimed) model!.isComplete = DayUIModel.Factory.AllClaimed(model.quests);
    }
}

/// Draws a day's button.
public sealed class DayUIViewPresenter : Component
{
    public SceneNode notSelected = null!, selected = null!, locked = null!, check = null!, notif = null!;
    public Button button = null!;

    public DayUIModel? model { get; private set; }

    protected override void Awake() => button.AddListener(OnClick);

    public void Bind(DayUIModel day)
    {
        Unbind();
        model = day;
        day.onUnlockChange += OnUnlockChange;
        day.onSelectedChange += OnSelectedChange;
        day.onHasNotifChange += OnHasNotifChange;
        day.onCompleteChange += OnCompleteChange;
        OnUnlockChange(day.isUnlocked);
        OnSelectedChange(day.isSelected);
        OnCompleteChange(day.isComplete);
    }

    public void Unbind()
    {
        if (model == null) return;
        model.onUnlockChange -= OnUnlockChange;
        model.onSelectedChange -= OnSelectedChange;
        model.onHasNotifChange -= OnHasNotifChange;
        model.onCompleteChange -= OnCompleteChange;
        model = null;
    }

    public void OnClick() => model?.onDayButtonClick?.Invoke(model);
    public void OnHasNotifChange(bool hasNotif) => notif.IsActive = hasNotif && model!.isUnlocked;
    public void OnCompleteChange(bool isComplete) => check.IsActive = isComplete;

    public void OnUnlockChange(bool isUnlocked)
    {
        locked.IsActive = !isUnlocked;
        OnHasNotifChange(model!.hasNotif);
    }

    public void OnSelectedChange(bool isSelected)
    {
        selected.IsActive = isSelected;
        notSelected.IsActive = !isSelected;
    }
}
