using Tolvane.Engine;
using Tolvane.Engine.Animation;
using Tolvane.Engine.Interface;
using Tolvane.Menus;
using Tolvane.Tutorial;

namespace Tolvane.Economy;

/// The premium shop's panel: it reveals the rows when it opens, and scrolls to a tab's section.
public sealed class PremiumShopScreen : OverworldPanel
{
    public const string GachaTab = "Gatcha", GemsTab = "Gems", GoldTab = "Gold";
    const float OutOfSight = 2000, TutorialPosition = 0.7f;

    public PremiumShopMenu menu = null!;

    /// Its clip brings it back from out of sight.
    public ClipPlayer scrollview = null!;
    public SceneNode scrollviewContent = null!;
    public ScrollArea scrollControl = null!;

    /// The step of the entry animation, in seconds.
    public float timeDelay;

    Routine? scrollControllerLerp;

    public static PremiumShopScreen? instance => App.Current.Single<PremiumShopScreen>();

    protected override void Awake() => BecomeSingle<PremiumShopScreen>();

    public override void Show() => menu.ShowMenu(forcedRefresh: false);
    public override void Close() => menu.CloseMenu();
    protected override void OnBack() => menu.BackToPlayPanel();

    protected override void OnEnable()
    {
        base.OnEnable();
        PlayAnimation();
        menu.CloseConfirmations();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        if (IsUnloading) return;
        ResetView();
        menu.CloseConfirmations();
    }

    public void PlayAnimation() => StartRoutine(NewDelay());

    public void ScrollTo(string category) => ScrollTo(category switch { GachaTab => 0.6f, GemsTab => 0.2f, GoldTab => 0, _ => 1 });

    public void PlayTutorialScroll() => ScrollTo(TutorialPosition);

    public void ResetView()
    {
        scrollview.Node.IsActive = false;
        scrollview.Node.Rect!.LocalPosition = scrollview.Node.Rect.LocalPosition with { Y = OutOfSight };
        for (var i = 0; i < scrollviewContent.Children.Count; i++)
        {
            var row = scrollviewContent.Children[i];
            row.Find<PremiumShopSlotItem>()?.ResetView();
            if (i >= 2) row.IsActive = false;
        }
        menu.EnableLayout(false);
    }

    void ScrollTo(float position)
    {
        scrollControllerLerp?.Stop();
        scrollControllerLerp = StartRoutine(IEScrollControlLerp(position));
    }

    IEnumerator<Wait> NewDelay()
    {
        scrollview.Node.IsActive = true;
        scrollview.Play();
        yield return Wait.Seconds(timeDelay * 9.5f);
        if (DialogueBox.instance?.currentDialogue != null) PlayTutorialScroll();
        for (var i = scrollviewContent.Children.Count - 1; i >= 0; i--)
        {
            scrollviewContent.Children[i].IsActive = true;
            StartRoutine(NewPlayAnimation(i));
            yield return Wait.Seconds(timeDelay * 7);
        }
    }

    IEnumerator<Wait> NewPlayAnimation(int childIndex)
    {
        if (scrollviewContent.Children[childIndex].Find<PremiumShopSlotItem>() is not { } slot) yield break;
        for (var num = 1; num <= PremiumShopSlotItem.PositionCount; num++)
        {
            if (slot.AnimationAt(num) == null) continue;
            slot.StartAnimation(num);
            yield return Wait.Seconds(timeDelay);
        }
    }

    /// Arrives after a third of a second, and then holds the list there for a while.
    IEnumerator<Wait> IEScrollControlLerp(float newPos)
    {
        var from = scrollControl.Position.Y;
        for (var t = 0f; t < 5; t += Time.Delta * 3)
        {
            scrollControl.Position = new(0, float.Lerp(from, newPos, MathF.Min(t, 1)));
            yield return Wait.Frame;
        }
    }
}
