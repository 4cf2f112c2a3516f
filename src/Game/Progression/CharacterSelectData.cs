using Tolvane.Combat;
using Tolvane.Core;
using Tolvane.Engine;

namespace Tolvane.Progression;

/// A brawler as the game knows it outside of battle.
public sealed class CharacterSelectData : Asset
{
    public CharacterData data = new();
    public CharacterGlobalData characterGlobalData = new();
    public Brawlers.UnlockablePlayerMoves unlockableMoves = new();

    /// The name of its drawing.
    public string figure = "";

    public SkillData? chargeSkill, jumpAtkSkill, burstSkill, airRecoverSkill, groundSkill;

    /// The brawler as it fights; there only while it is needed.
    public AssetReference? packageReference;

    /// Calls back once the package is there, at once if it is already.
    public void LoadPackageAsset(Action? onLoad)
    {
        if (packageReference is not { Asset: null } package) onLoad?.Invoke();
        else package.LoadAssetAsync().Then(_ => onLoad?.Invoke());
    }

    public void UnloadPackageAsset(Action? onUnload)
    {
        packageReference?.ReleaseAsset();
        onUnload?.Invoke();
    }
}

/// What is stored of a brawler.
public sealed class CharacterData
{
    public int id;

    /// Also the term of its name.
    public string characterName = "";
    public bool unlocked;
    public int currentLevel;
    public int currentLevelCap;
}

/// What a brawler is, whoever plays it.
public sealed class CharacterGlobalData
{
    public Character.CharacterName characterName;
    public WeaknessTriangle.Element element;
    public StatsGrowthCurve hpStatGrowth = new(), attackStatGrowth = new();
}
