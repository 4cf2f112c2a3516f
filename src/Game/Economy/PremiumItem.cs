using Tolvane.Engine;
using Tolvane.Progression;

namespace Tolvane.Economy;

/// A product of the premium shop.
public class PremiumItem : Asset
{
    public string productName = "";
    public ItemAmountPair[] items = [];
}
