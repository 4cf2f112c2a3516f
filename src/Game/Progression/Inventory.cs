using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Persistence;

namespace Tolvane.Progression;

/// Something the player can own.
public sealed class InventoryItem : Asset
{
    public int id;

    /// The name of its sign.
    public string icon = "";
}

/// So many of something.
public sealed record ItemAmountPair(InventoryItem inventoryItem, int amount);

/// What is stored of one kind of item.
public sealed class ItemData
{
    public int id, count;
}

/// Everything the player owns, stored at every change.
public sealed class Inventory : Component
{
    public List<InventoryItem> itemsList = [];

    public event Action? OnChange;

    public static Inventory? instance => App.Current.Single<Inventory>();

    public int gemsX => GetItemCount(GlobalConstants.GEM_ID);
    public int coinsX => GetItemCount(GlobalConstants.GOLD_ID);

    protected override void Awake() => BecomePersistentSingle<Inventory>();

    public int GetItemCount(int id) => DataManager.LoadItemData(id).count;
    public InventoryItem? GetItem(int id) => itemsList.Find(item => item.id == id);

    public void AddItem(ItemAmountPair? pair)
    {
        if (pair != null) Add(pair.inventoryItem.id, pair.amount);
        else App.Log.Warning("NULL ITEM CAN NOT BE ADDED!");
    }

    public void AddCoins(int amount) => Add(GlobalConstants.GOLD_ID, amount);
    public void AddGem(int amount) => Add(GlobalConstants.GEM_ID, amount);

    /// The caller has made sure that there are enough.
    public void ConsumeGem(int amount) => Add(GlobalConstants.GEM_ID, -amount);

    void Add(int id, int amount)
    {
        DataManager.SaveItemRecord(id, new() { id = id, count = GetItemCount(id) + amount });
        OnChange?.Invoke();
    }
}
