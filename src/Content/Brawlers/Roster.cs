using Tolvane.Brawlers;
using Tolvane.Brawlers.Kits;
using Tolvane.Combat;
using Tolvane.Content.Brawlers.Kits;
using Tolvane.Content.Holdings;
using Tolvane.Content.Stages;
using Tolvane.Engine;
using Tolvane.Progression;

namespace Tolvane.Content.Brawlers;

/// The twelve brawlers, each with its figure, stats and kit. Prices and elements are in `BrawlerPrices`.
/// Made once for each running game: `App.Current.State<Roster>()`.
public sealed class Roster
{
    public Roster()
    {
        Teyan.alwaysUnlocked = true;
        foreach (var brawler in All) brawler.unlockableMoves.movesData = Moves;
        GiveKit(new("teyan", Character.CharacterName.TEYAN),
            static (data, build) => BrawlerTemplate.Build<TeyanAction, TeyanAnimationController>(data, build, TeyanKit.Equip));
        GiveKit(new("divuz", Character.CharacterName.DIVUZ)
        {
            Speed = 3.1f,
            String = BasicString.Divuz,
            Reach = 0.3f
        },
            static (data, build) => BrawlerTemplate.Build<DivuzAction, DivuzAnimationController>(data, build, DivuzKit.Equip));
        GiveKit(new("viraz", Character.CharacterName.VIRAZ)
        {
            Speed = 4,
            String = BasicString.Viraz,
        },
            static (data, build) => BrawlerTemplate.Build<VirazAction, VirazAnimationController>(data, build, VirazKit.Equip));
        GiveKit(new("virevuv", Character.CharacterName.VIREVUV)
        {
            Speed = 4,
            String = BasicString.Virevuv,
            BarHeight = 2.4f,
        },
            static (data, build) => BrawlerTemplate.Build<RezadivivAction, RezadivivAnimationController>(data, build, VirevuvKit.Equip));
        GiveKit(new("zidud-u", Character.CharacterName.ROVEZ_A)
        {
            Speed = 3.1f,
            String = BasicString.Zidud,
            Reach = 0.3f,
            HasBurstPrompt = false,
        },
            static (data, build) => BrawlerTemplate.Build<RovezAAction, RovezAAnimationController>(data, build, ZidudKit.Equip));
        GiveKit(new("dod-ururez", Character.CharacterName.DAZ_URIVAD)
        {
            String = BasicString.Dod,
            Reach = 0.15f,
            BarHeight = 2.45f,
            HasBurstPrompt = false,
        },
            static (data, build) => BrawlerTemplate.Build<DazUrivadAction, DazUrivadAnimationController>(
                data, build, DodKit.Equip, new DazUrivadMovement(), new DazUrivadHitBox()));
        GiveKit(new("d3000", Character.CharacterName.D3000)
        {
            Speed = 3.9f,
            String = BasicString.D3000,
            Reach = 0.6f,
            BarHeight = 2.3f,
            HasBurstPrompt = false,
        },
            static (data, build) => BrawlerTemplate.Build<PlayerAction, D3000AnimationController>(data, build, D3000Kit.Equip));
        GiveKit(new("didid", Character.CharacterName.DIDID)
        {
            Speed = 4.2f,
            String = BasicString.Didid,
            Health = 0.8f,
            HasBurstPrompt = false,
        },
            static (data, build) => BrawlerTemplate.Build<DididAction, DididAnimationController>(data, build, DididKit.Equip));
        GiveKit(new("vaviv", Character.CharacterName.VAVIV)
        {
            String = BasicString.Vaviv,
            Speed = 3.5f,
            Reach = 0.15f,
            BarHeight = 2.2f,
        },
            static (data, build) => BrawlerTemplate.Build<VavivAction, BrawlerAnimationController>(data, build, VavivKit.Equip, new VavivMovement()));
        GiveKit(new("voza", Character.CharacterName.VOZA) { String = BasicString.Voza, HasBurstPrompt = false },
            static (data, build) => BrawlerTemplate.Build<VozaAction, VozaAnimationController>(data, build, VozaKit.Equip));
        GiveKit(new("zuzar", Character.CharacterName.ZUZAR) { Speed = 3.7f, String = BasicString.Zuzar, BarHeight = 2.35f },
            static (data, build) => BrawlerTemplate.Build<ZuzarAction, ZuzarAnimationController>(data, build, ZuzarKit.Equip));
        GiveKit(new("xx", Character.CharacterName.XX)
        {
            Speed = 3.1f,
            String = BasicString.XX,
            Reach = 0.3f,
        },
            static (data, build) => BrawlerTemplate.Build<XXAction, XXAnimationController>(data, build, XXKit.Equip));
    }

    /// In roster order.
    public CharacterSelectData[] All { get; } = [.. BrawlerPrices.All.Select(Define)];

    /// The prologue opens them, for all brawlers alike.
    public UnlockablePlayerMoveData[] Moves { get; } =
        [.. Enum.GetValues<UnlockablePlayerMovesName>()
            .Select(static move => new UnlockablePlayerMoveData { Name = move.ToString(), moveName = move })];

    public CharacterSelectData Teyan => this[Character.CharacterName.TEYAN];
    public CharacterSelectData Divuz => this[Character.CharacterName.DIVUZ];

    public CharacterSelectData this[Character.CharacterName name] =>
        All.First(brawler => brawler.characterGlobalData.characterName == name);

    public CharacterManager CreateManager()
    {
        // Not in the constructor: the catalogue may ask the roster for the brawlers that its stages lend.
        foreach (var price in BrawlerPrices.All)
            if (price.Stage != null) this[price.Id].requiredStage = App.Current.State<Catalogue>().Find(price.Stage);
        return new() { characters = All, levelCap = BrawlerPrices.LevelCap, costs = BrawlerPrices.Costs(Items.Current) };
    }

    void GiveKit(BrawlerBuild build, Func<CharacterSelectData, BrawlerBuild, SceneNode> make)
    {
        var brawler = this[build.Name];
        brawler.figure = build.Figure;
        brawler.chargeSkill!.skillIcon = $"{build.Figure}-charge";
        brawler.burstSkill!.skillIcon = $"{build.Figure}-burst";
        var hp = brawler.characterGlobalData.hpStatGrowth;
        hp.firstLevelValue = (int)(hp.firstLevelValue * build.Health);
        hp.lastLevelValue = (int)(hp.lastLevelValue * build.Health);
        brawler.packageReference = new() { Name = build.Figure, content = () => make(brawler, build) };
        brawler.simulationCharacterReference = new() { Name = $"little {build.Figure}", content = () => Patrol.LittleFight.Brawler(build.Figure) };
    }

    static CharacterSelectData Define(BrawlerPrice price)
    {
        var items = Items.Current;
        var skills = SkillTables.Current;
        var owner = price.Id.ToString().ToLowerInvariant();
        var brawler = new CharacterSelectData
        {
            Name = price.Name,
            data = new() { id = (int)price.Id, characterName = price.Name, currentLevel = 1, currentLevelCap = 10 },
            isEvent = price.IsEvent,
            caps = items.Caps(price.Id),
            orb = items.Orb(price.Element),
            maxOrb = items.MaxOrb,
            unlockCapsRequirement = price.Caps,
            unlockCoinsRequirement = price.Gold,
            burstName = $"{price.Name} burst",
            characterGlobalData = new()
            {
                characterName = price.Id,
                element = price.Element,
                hpStatGrowth = new() { maxLevel = 120, firstLevelValue = 500, lastLevelValue = 6450 },
                attackStatGrowth = new() { maxLevel = 120, firstLevelValue = 50, lastLevelValue = 645 },
            },
            airRecoverSkill = skills.Create(owner, "recover"),
            chargeSkill = skills.Create(owner, "charge"),
            jumpAtkSkill = skills.Create(owner, "jump"),
            burstSkill = skills.Create(owner, "burst"),
            groundSkill = skills.Create(owner, "ground"),
        };
        items.Caps(price.Id).characterData = brawler;
        return brawler;
    }
}
