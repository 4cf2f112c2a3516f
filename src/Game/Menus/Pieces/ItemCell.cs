using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Progression;

namespace Tolvane.Menus;

/// The one way in which an item is shown: its icon and amount on the colour of its rarity.
public abstract class ItemCell : Component
{
    public Icon icon = null!;
    public Text amount = null!;

    public void Show(ItemAmountPair pair) => Show(pair.inventoryItem.icon, $"{pair.amount}", (int)pair.inventoryItem.rarity);

    /// The rarity is the number of diamonds, 0 to 2.
    public abstract void Show(string iconName, string amountText = "", int rarity = 0);
}
