using Tolvane.Progression;

namespace Tolvane.Economy;

/// The jars that the rack and the wheel give away.
static class FreeJar
{
    public static void Open(GachaPremiumItem jar)
    {
        var draw = jar.GetRandomLoots();
        foreach (var loot in draw) Inventory.Instance.AddItem(loot);
        GachaMenu.instance!.ShowOpt(draw, jar, isDaily: false);
    }
}
