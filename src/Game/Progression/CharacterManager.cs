using Tolvane.Economy;
using Tolvane.Engine;
using Tolvane.Menus;
using Tolvane.Quests;
using CharacterName = Tolvane.Combat.Character.CharacterName;

namespace Tolvane.Progression;

/// The roster. Saved choices refer to brawlers by their index here, so new ones go to the end.
public sealed class CharacterManager : Component
{
    /// The highest level and the highest cap of any brawler.
    public int levelCap = 120;
    public CharacterSelectData[] characters = [];
    public ProgressionCosts costs = new();

    public static CharacterManager instance => App.Current.Single<CharacterManager>()!;

    protected override void Awake()
    {
        if (!BecomePersistentSingle<CharacterManager>()) return;
        UnloadAllCharacterPackages();
        LoadCharactersData();
        CheckBrawlerNotif();
    }

    protected override void Start() => RegisterRetroactiveAchievements();

    public CharacterSelectData? GetCharacter(int id) => Array.Find(characters, brawler => brawler.data.id == id);
    public int GetCharacterIndex(CharacterSelectData brawler) => Array.FindIndex(characters, other => other.data.id == brawler.data.id);

    public List<CharacterSelectData> GetCharacterListForDispatch() => [.. characters.Where(static brawler => brawler.data.unlocked)];

    /// Also after a restore, and to take back a level that a stage has lent.
    public void LoadCharactersData()
    {
        foreach (var brawler in characters)
        {
            brawler.LoadData();
            BrawlerModelCenter.CreateOrUpdateModel(brawler);
        }
    }

    public void UnloadAllCharacterPackages()
    {
        foreach (var brawler in characters) brawler.UnloadPackageAsset(null);
    }

    /// Only the daily orb chest decides the badge.
    public static void CheckBrawlerNotif() => OverworldMenu.instance?.ShowBrawlerNotif(DailyBrawlerOrbChest.instance is { isClaimed: false });

    /// At every start unlocks and levels are reported again, but not those of Teyan and D3000.
    void RegisterRetroactiveAchievements()
    {
        var counted = characters.Where(static brawler => NameOf(brawler) is not (CharacterName.TEYAN or CharacterName.D3000)).ToList();
        foreach (var brawler in counted)
            if (brawler.data.unlocked && AchievementManager.UnlockEventOf(NameOf(brawler)) is { } kind) AchievementManager.RegisterUnlockEvent(kind);
        foreach (var brawler in counted)
            if (AchievementManager.LevelEventOf(NameOf(brawler)) is { } kind)
                AchievementManager.RegisterEvent(kind, brawler.data.currentLevel, replacement: true);

        static CharacterName NameOf(CharacterSelectData brawler) => brawler.characterGlobalData.characterName;
    }

    // Not used by the game itself

    /// Locked brawlers count too.
    public int GetHighestCharacterLevel() => characters.Select(static brawler => brawler.data.currentLevel).Append(1).Max();

    public void DebugCharacterData()
    {
        foreach (var brawler in characters) App.Log.Error($"Char data {brawler.data.characterName} lv {brawler.data.currentLevel}");
    }
}
