using Tolvane.Combat;
using Tolvane.Economy;
using Tolvane.Engine;
using Tolvane.Menus;
using Tolvane.Quests;

namespace Tolvane.Progression;

/// The roster. Saved choices refer to brawlers by their index here, so new ones go to the end.
public sealed class CharacterManager : Component
{
    /// The record names whose unlock and level are reported to the achievements again at every start.
    static readonly Dictionary<string, Character.CharacterName> RetroactiveNames = new()
    {
        ["Divuz"] = Character.CharacterName.DIVUZ,
        ["Virevuv"] = Character.CharacterName.VIREVUV,
        ["Viraz"] = Character.CharacterName.VIRAZ,
        ["Zidud U"] = Character.CharacterName.ROVEZ_A,
        ["Dod Ururez"] = Character.CharacterName.DAZ_URIVAD,
        ["Voza"] = Character.CharacterName.VOZA,
        ["XX"] = Character.CharacterName.XX,
        ["Zuzar"] = Character.CharacterName.ZUZAR,
        ["Didid"] = Character.CharacterName.DIDID,
    };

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

    void RegisterRetroactiveAchievements()
    {
        var counted = characters.Select(static brawler => brawler.data)
            .Where(static data => RetroactiveNames.ContainsKey(data.characterName)).ToList();
        foreach (var data in counted)
            if (data.unlocked && AchievementManager.UnlockEventOf(RetroactiveNames[data.characterName]) is { } kind)
                AchievementManager.RegisterUnlockEvent(kind);
        foreach (var data in counted)
            if (AchievementManager.LevelEventOf(RetroactiveNames[data.characterName]) is { } kind)
                AchievementManager.RegisterEvent(kind, data.currentLevel, replacement: true);
    }

    // Not used by the game itself

    /// Locked brawlers count too.
    public int GetHighestCharacterLevel() => characters.Select(static brawler => brawler.data.currentLevel).Append(1).Max();

    public void DebugCharacterData()
    {
        foreach (var brawler in characters) App.Log.Error($"Char data {brawler.data.characterName} lv {brawler.data.currentLevel}");
    }
}
