using Tolvane.Engine;

namespace Tolvane.Progression.Pets;

/// What the screens show of a pet. Every setter raises its event, also for an unchanged value.
public sealed class PetModel(Cat cat)
{
    public event Action<int>? onLevelChange;
    public event Action<bool>? onUnlockedChange;
    public event Action<string>? onLocalNameChange;
    public event Action<string>? onIconChange;
    public event Action<bool>? onEquippedChange;

    public Cat cat { get; set; } = cat;
    public int level { get; set => Set(out field, value, onLevelChange); }
    public bool unlocked { get; set => Set(out field, value, onUnlockedChange); }
    public string localName { get; set => Set(out field, value, onLocalNameChange); } = "";
    public string icon { get; set => Set(out field, value, onIconChange); } = "";
    public bool isEquipped { get; set => Set(out field, value, onEquippedChange); }

    internal static void Set<T>(out T stored, T value, Action<T>? onChange)
    {
        stored = value;
        onChange?.Invoke(value);
    }
}

public static class PetModelFactory
{
    sealed class Models : Dictionary<int, PetModel>;

    /// The pet's one model, refreshed from the pet.
    public static PetModel Get(Cat cat)
    {
        var models = App.Current.State<Models>();
        if (!models.TryGetValue(cat.id, out var model)) models[cat.id] = model = new(cat);
        model.cat = cat;
        model.level = cat.level;
        model.unlocked = cat.unlocked;
        model.localName = cat.GetLocalName();
        model.icon = cat.catIcon;
        model.isEquipped = CatSystem.instance.GetEquippedSlotIndex(cat) != -1;
        return model;
    }
}
