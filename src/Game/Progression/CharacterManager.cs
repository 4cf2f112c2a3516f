using Tolvane.Engine;

namespace Tolvane.Progression;

/// All brawlers there are, in the order by which saved choices refer to them: new ones go to the end.
public sealed class CharacterManager : Component
{
    public CharacterSelectData[] characters = [];

    public static CharacterManager? instance => App.Current.Single<CharacterManager>();

    protected override void Awake() => BecomePersistentSingle<CharacterManager>();

    public void UnloadAllCharacterPackages()
    {
        foreach (var brawler in characters) brawler.UnloadPackageAsset(null);
    }

    public int GetCharacterIndex(CharacterSelectData brawler) => Array.FindIndex(characters, other => other.data.id == brawler.data.id);
}
