using Tolvane.Combat;
using Tolvane.Content.Brawlers;
using Tolvane.Content.Holdings;
using Tolvane.Content.Interface;
using Tolvane.Core;
using Tolvane.Core.Localization;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Menus;
using Tolvane.Progression;

namespace Tolvane.Content.Overworld;

/// Presents the team corner. Prices, checks and payments are the brawler's own rules.
sealed class TeamCornerMenu : Component
{
    public sealed class Face
    {
        public CharacterSelectData brawler = null!;
        public Toggle toggle = null!;
        public FigureImage portrait = null!;
        public SceneNode padlock = null!, mark = null!;
    }

    public sealed class Step
    {
        public SceneNode root = null!;
        public StateSwitch button = null!;
        public Icon firstIcon = null!, secondIcon = null!;
        public Text firstPrice = null!, secondPrice = null!;
    }

    public Face[] faces = [];
    public FigureImage figure = null!, partner = null!;
    public SceneNode partnerPlace = null!, sparkPlace = null!;
    public Text nameText = null!, levelText = null!;
    public Image element = null!;
    public CountingText health = null!, attack = null!;
    public Step unlock = null!, levelUp = null!, capUp = null!;

    CharacterSelectData shown = null!;

    protected override void Start()
    {
        Team.Restore();
        shown = GameManager.instance!.GetSelectedCharacterData()!;
        foreach (var face in faces) face.toggle.SetSilently(face.brawler == shown);
        Inventory.Instance.OnCurrencyChange += Refresh;
        Refresh();
    }

    protected override void OnDestroy() => App.Single<Inventory>()?.OnCurrencyChange -= Refresh;

    /// A locked brawler is only shown; the leader stays.
    public void Choose(CharacterSelectData brawler)
    {
        shown = brawler;
        if (brawler.data.unlocked) Team.Lead(brawler);
        Refresh();
    }

    public void Unlock()
    {
        if (!shown.CanUnlock(showNotif: true) || !shown.ConsumeUnlockCost())
        {
            Motion.Shake(unlock.root);
            return;
        }
        shown.Unlock();
        // The newcomer is level 1, so it joins as the partner.
        Team.Restore();
        shown = GameManager.instance!.GetSelectedCharacterData()!;
        Array.Find(faces, face => face.brawler == shown)!.toggle.IsOn = true;
        Celebrate("unlock");
    }

    public void LevelUp()
    {
        if (!shown.CanLevelUp(showNotif: true) || !shown.ConsumeLevelUpCost())
        {
            // At its own cap a brawler is refused without a toast: point to what it needs.
            Motion.Shake(NeedsCapUp(shown) ? capUp.root : levelUp.root);
            return;
        }
        shown.LevelUp();
        Celebrate("level-up");
    }

    public void CapUp()
    {
        if (!shown.CanCapUp(showNotif: true) || !shown.ConsumeCapUpCost())
        {
            Motion.Shake(capUp.root);
            return;
        }
        shown.CapUp();
        Celebrate("unlock");
    }

    static bool NeedsCapUp(CharacterSelectData brawler) => brawler.data.currentLevel >= brawler.data.currentLevelCap && !brawler.IsMaxCap();

    void Celebrate(string sound)
    {
        Ui.PlaySound(sound);
        EffectImage.Burst(sparkPlace, "levelUp", 0.62f);
        Motion.Bump(levelText.Node);
        Motion.Hop(figure.Node);
        Refresh();
    }

    void Refresh()
    {
        var data = shown.data;
        var growth = shown.characterGlobalData;
        var second = GameManager.instance!.selectedCharactersData.ElementAtOrDefault(1);
        figure.figure = shown.figure;
        figure.isKnown = data.unlocked;
        partnerPlace.IsActive = data.unlocked && second != null;
        partner.figure = (second ?? shown).figure;
        nameText.Term = data.characterName;
        element.picture = WeaknessTriangle.GetIcon(growth.element);
        levelText.SetTerm(LocalizationTermConstants.LEVEL_FORMAT, $"{data.currentLevel}/{data.currentLevelCap}");
        health.Set(growth.hpStatGrowth.GetLevelValue(data.currentLevel));
        attack.Set(growth.attackStatGrowth.GetLevelValue(data.currentLevel));
        RefreshSteps();
        foreach (var face in faces)
        {
            face.portrait.isKnown = face.brawler.data.unlocked;
            face.padlock.IsActive = !face.brawler.data.unlocked;
            face.mark.IsActive = face.brawler.HasNotif();
        }
    }

    void RefreshSteps()
    {
        var gold = Items.Current.Gold;
        var isUnlocked = shown.data.unlocked;
        unlock.root.IsActive = !isUnlocked;
        levelUp.root.IsActive = isUnlocked && !shown.IsMaxLevel();
        capUp.root.IsActive = isUnlocked && !shown.IsMaxCap();
        Show(unlock, shown.CanUnlock(showNotif: false),
            new(shown.caps, shown.unlockCapsRequirement), new(gold, shown.unlockCoinsRequirement));
        Show(levelUp, shown.CanLevelUp(showNotif: false), new(shown.caps, shown.LevelUpCapsCost), new(gold, shown.LevelUpGoldCost));
        Show(capUp, shown.CanCapUp(showNotif: false), new(shown.orb, shown.CapUpOrbCost), new(shown.maxOrb, shown.CapUpMaxOrbCost));
    }

    static void Show(Step step, bool isPossible, ItemAmountPair first, ItemAmountPair second)
    {
        step.button.State = isPossible ? PieceState.New : PieceState.TooDear;
        ShowPrice(step.firstIcon, step.firstPrice, first);
        ShowPrice(step.secondIcon, step.secondPrice, second);
    }

    /// "Held/needed", except for gold, whose balance stands in the header.
    static void ShowPrice(Icon icon, Text text, ItemAmountPair price)
    {
        var held = Inventory.Instance.GetItemCount(price.inventoryItem);
        icon.name = price.inventoryItem.icon;
        text.Content = price.inventoryItem == Items.Current.Gold ? $"{price.amount}" : $"{held}/{price.amount}";
        text.color = held >= price.amount ? Look.Words : Look.TooDear;
    }
}
