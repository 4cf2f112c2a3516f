using Tolvane.Core.GameEventSystem;
using Tolvane.Engine;
using Tolvane.Engine.Animation;
using Tolvane.Engine.Interface;
using Tolvane.Progression;

namespace Tolvane.Economy;

/// The opening of a jar: the claw brings it, the rewards come out one by one, and the reward popup sums them up.
/// It only shows; the caller grants.
public sealed class GachaMenu : Component
{
    public SceneNode panel = null!, continueButton = null!;
    public RewardItemSlot rewardItemSlot = null!;
    public Image closedGachaBot = null!, closedGachaTop = null!, openGacha = null!;

    /// The lengths of the jar's two clips time the opening.
    public ClipPlayer clawAnimation = null!, itemAnimation = null!;
    public AnimationClip clawInClip = null!, itemInClip = null!, itemOpenClip = null!;

    /// The default effects. Each draw plays copies of them.
    public EffectImage startParticles = null!, openParticles = null!;
    public float startParticlesDelay, openParticlesDelay = 0.1f;

    /// For sound and light. The second gets the number of the reward, from 1, and how many there are.
    public Action? onIntro;
    public Action<int, int>? onOpen;

    SceneNode? usedOpenParticles, usedStartParticles;
    ItemAmountPair[] itemsToShow = [];
    int currentIndex;
    bool isDailyGacha;

    public static GachaMenu? instance => App.Current.Single<GachaMenu>();

    /// From the draw until the reward popup.
    public bool IsBusy { get; private set; }

    protected override void Awake() => BecomeSingle<GachaMenu>();

    protected override void OnDisable()
    {
        if (IsBusy) EventSystemController.Enable();
        IsBusy = false;
    }

    /// With the product's own art.
    public void ShowOpt(ItemAmountPair[] newItems, GachaPremiumItem jar, bool isDaily) =>
        ShowOpt(newItems, jar.closedBot, jar.closedTop, jar.openGacha, jar.particlesStart, jar.particlesOpen, isDaily);

    public void ShowOpt(ItemAmountPair[] newItems, ArtName closeBot, ArtName closeTop, ArtName openSprite,
        string? newStartParticles, string? newOpenParticles, bool isDaily)
    {
        StopAllRoutines();
        IsBusy = true;
        // At once: a second press before the panel is up would draw again.
        EventSystemController.Disable();
        StartRoutine(IEShow(newItems, closeBot, closeTop, openSprite, newStartParticles, newOpenParticles, isDaily));
    }

    public void NextDisplay()
    {
        if (++currentIndex >= itemsToShow.Length)
        {
            Skip();
            return;
        }
        rewardItemSlot.SetItem(itemsToShow[currentIndex]);
        StartRoutine(IEOpen());
    }

    public void Skip()
    {
        StopAllRoutines();
        panel.IsActive = false;
        IsBusy = false;
        DestroyEffects();
        RewardMenu.Show(isDailyGacha ? RewardMenu.RewardAdditionalOption.GACHA_STREAK : RewardMenu.RewardAdditionalOption.DEFAULT);
    }

    IEnumerator<Wait> IEShow(ItemAmountPair[] newItems, ArtName closeBot, ArtName closeTop, ArtName openSprite,
        string? newStartParticles, string? newOpenParticles, bool isDaily)
    {
        yield return Wait.Frame;
        isDailyGacha = isDaily;
        DestroyEffects();
        usedOpenParticles = CopyEffect(openParticles, newOpenParticles);
        usedStartParticles = CopyEffect(startParticles, newStartParticles);
        yield return Wait.Frame;
        closedGachaBot.picture = closeBot.Load();
        closedGachaTop.picture = closeTop.Load();
        openGacha.picture = openSprite.Load();
        PreloadGachaRewards(newItems);
        panel.IsActive = true;
        continueButton.IsActive = false;
        clawAnimation.Play(clawInClip);
        itemAnimation.Play(itemInClip);
        StartRoutine(IEPlayEffect(usedStartParticles, startParticlesDelay));
        onIntro.Raise(this);
        yield return Wait.Seconds(itemInClip.Length);
        StartRoutine(IEOpen());
    }

    void PreloadGachaRewards(ItemAmountPair[] draw)
    {
        currentIndex = 0;
        itemsToShow = draw;
        RewardMenu.Initialize();
        foreach (var pair in draw) RewardMenu.AddItem(pair);
        if (draw.Length > 0) rewardItemSlot.SetItem(draw[0]);
        else rewardItemSlot.Node.IsActive = false;
    }

    IEnumerator<Wait> IEOpen()
    {
        EventSystemController.Disable();
        continueButton.IsActive = false;
        itemAnimation.Play(itemOpenClip);
        StartRoutine(IEPlayEffect(usedOpenParticles!, openParticlesDelay));
        onOpen?.Invoke(currentIndex + 1, itemsToShow.Length);
        yield return Wait.Seconds(itemOpenClip.Length);
        EventSystemController.Enable();
        continueButton.IsActive = true;
    }

    static IEnumerator<Wait> IEPlayEffect(SceneNode effect, float delay)
    {
        effect.IsActive = false;
        yield return Wait.Seconds(delay);
        effect.IsActive = true;
    }

    static SceneNode CopyEffect(EffectImage standard, string? effect)
    {
        var copy = standard.Copy(standard.Node.Parent);
        copy.effect = effect ?? standard.effect;
        return copy.Node;
    }

    void DestroyEffects()
    {
        usedOpenParticles?.Destroy();
        usedStartParticles?.Destroy();
    }
}
