using Tolvane.Engine;
using Tolvane.Persistence;

namespace Tolvane.Progression.Pets;

/// A pet. Its level is the same for every brawler.
public sealed class Cat : Asset
{
    public int id;

    public int level { get; set; }
    public bool unlocked { get; set; }
}

/// All pets there are, as the player has raised them.
public sealed class CatSystem : Component
{
    public List<Cat> cats = [];

    public static CatSystem? instance => App.Current.Single<CatSystem>();

    protected override void Awake()
    {
        if (!BecomePersistentSingle<CatSystem>()) return;
        foreach (var cat in cats)
        {
            var saved = DataManager.LoadCatData(cat.id);
            (cat.level, cat.unlocked) = (saved.level, saved.unlocked == 1);
        }
    }

    public Cat? GetCat(int catId) => cats.Find(cat => cat.id == catId);
}
