using Tolvane.Core.Localization;
using Tolvane.Core.Wiring;
using Tolvane.Engine;

namespace Tolvane.Progression.Pets;

/// The texts and flags of a pet's cell, kept up to date with its `PetModel`.
public sealed class PetButtonModel(Cat cat)
{
    public event Action<bool>? onEquippedChange;
    public event Action<bool>? onUnlockChange;
    public event Action<bool>? onHasNotifChange;
    public event Action<string>? onLevelTextChange;

    public Cat cat { get; } = cat;

    public PetModel petModel
    {
        get;
        init
        {
            field = value;
            value.onLevelChange += OnLevelChange;
            value.onUnlockedChange += OnUnlockChange;
            value.onEquippedChange += OnIsEquippedChange;
            OnLevelChange(value.level);
            OnUnlockChange(value.unlocked);
        }
    } = null!;

    public string levelText { get; set => PetModel.Set(out field, value, onLevelTextChange); } = "";
    public bool hasNotif { get; set => PetModel.Set(out field, value, onHasNotifChange); }
    public string name => petModel.localName;
    public string icon => petModel.icon;
    public bool isEquipped => petModel.isEquipped;
    public bool unlocked => petModel.unlocked;

    /// The pet model outlives the overworld.
    public void Detach()
    {
        petModel.onLevelChange -= OnLevelChange;
        petModel.onUnlockedChange -= OnUnlockChange;
        petModel.onEquippedChange -= OnIsEquippedChange;
    }

    void OnLevelChange(int level)
    {
        levelText = unlocked
            ? LocalizationTermConstants.Format("LEVEL_SHORT_FORMAT", level)
            : LocalizationTermConstants.GetLocalized(LocalizationTermConstants.LOCKED);
        hasNotif = cat.HasNotif();
    }

    void OnUnlockChange(bool isUnlocked)
    {
        OnLevelChange(cat.level);
        onUnlockChange?.Invoke(isUnlocked);
    }

    void OnIsEquippedChange(bool isEquipped) => onEquippedChange?.Invoke(isEquipped);
}

public static class PetButtonModelFactory
{
    public static PetButtonModel Create(Cat cat) => new(cat) { petModel = PetModelFactory.Get(cat) };
}

/// The overworld's one button model for each pet.
public sealed class PetButtonModelContainer : Component, IService
{
    readonly Dictionary<Cat, PetButtonModel> models = [];

    public static PetButtonModelContainer Located => Locator.Default.GetService<PetButtonModelContainer>()!;

    protected override void OnDestroy()
    {
        foreach (var model in models.Values) model.Detach();
    }

    public Type GetServiceType() => typeof(PetButtonModelContainer);

    public PetButtonModel Get(Cat cat)
    {
        if (!models.TryGetValue(cat, out var model)) models[cat] = model = PetButtonModelFactory.Create(cat);
        return model;
    }

    /// What can be afforded changes with every purchase, and the texts with the language.
    public void RefreshAll()
    {
        foreach (var cat in models.Keys) PetModelFactory.Get(cat);
    }
}
