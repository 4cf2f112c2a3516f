using Tolvane.Core;
using Tolvane.Core.GameEventSystem;
using Tolvane.Engine;
using Tolvane.Persistence;
using Tolvane.Quests;

namespace Tolvane.Economy;

/// What quick loot costs. Stored at every change.
public sealed class EnergyManager : Component
{
    public static EnergyManager? instance => App.Current.Single<EnergyManager>();

    public int energy => DataManager.GetEnergy();

    protected override void Awake() => BecomePersistentSingle<EnergyManager>();

    /// The caller has made sure that there is enough.
    public void ConsumeEnergy(int count)
    {
        if (!GlobalSettings.energyOn) return;
        DataManager.SaveEnergy(energy - count);
        GameEventManager.instance?.Publish(new(DailyQuestManager.QuestEvent.SPEND_ENERGY, count, replacement: false));
    }

    /// Gifts come on top of a full store; what comes with time does not.
    public void RecoverEnergy(int regen, bool hasLimit) =>
        DataManager.SaveEnergy(hasLimit ? Math.Clamp(energy + regen, 0, DataManager.MAX_ENERGY) : energy + regen);
}
