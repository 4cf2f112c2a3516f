using Tolvane.Engine;
using Tolvane.Engine.Animation;
using Tolvane.Engine.Interface;
using Tolvane.Progression;

namespace Tolvane.Economy;

/// A jar that is tapped until it breaks, and then the list of its loot. It only shows; the caller grants.
public sealed class LootJarUI : Component
{
    public SceneNode panel = null!, jarParent = null!, lootParent = null!;
    public BreakableLootJarDisplay jarTemplate = null!;
    public LootUi lootTemplate = null!;

    ItemAmountPair[] loot = [];

    /// Null once it has broken.
    public BreakableLootJarDisplay? jar { get; private set; }
    public List<LootUi> lootUis { get; } = [];

    public void Show(ItemAmountPair[] newLoot)
    {
        loot = newLoot;
        Clear();
        panel.IsActive = true;
        jar = jarTemplate.Copy(jarParent);
        jar.onBreak = ShowLoot;
    }

    public void Close() => panel.IsActive = false;

    void ShowLoot()
    {
        Clear();
        foreach (var pair in loot)
        {
            var entry = lootTemplate.Copy(lootParent);
            entry.Show(pair);
            lootUis.Add(entry);
        }
    }

    void Clear()
    {
        jar?.Node.Destroy();
        jar = null;
        foreach (var entry in lootUis) entry.Node.Destroy();
        lootUis.Clear();
    }
}

public sealed class BreakableLootJarDisplay : Component
{
    /// Taps until it breaks.
    public int durability = 10;
    public Animator animator = null!;
    public Action? onBreak;

    public void Hit()
    {
        if (durability <= 0) return;
        durability--;
        animator.Trigger(durability > 0 ? "hit" : "break");
    }

    /// An event of the break clip.
    public void OnBreak() => onBreak.Raise(this);
}

/// One item of a broken jar.
public sealed class LootUi : Component
{
    public Icon icon = null!;
    public Text amountText = null!;

    public void Show(ItemAmountPair pair)
    {
        icon.name = pair.inventoryItem.icon;
        amountText.Content = pair.amount >= 2 ? $"x{pair.amount}" : "";
    }
}
