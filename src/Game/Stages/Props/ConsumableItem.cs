using Tolvane.Brawlers;
using Tolvane.Combat;
using Tolvane.Combat.Buffs;
using Tolvane.Core;
using Tolvane.Core.Sound;
using Tolvane.Engine;
using Tolvane.Engine.Physics;
using Tolvane.Quests;

namespace Tolvane.Stages.Props;

/// Food or drink, consumed by the first brawler that touches it.
public class ConsumableItem : Item
{
    /// Shown on the one who ate.
    public SceneNode? triggerSFX;
    public ClipVolumeData? audioClipVolumeData;

    bool isConsumed;

    protected override void OnTriggerEnter(Collider other)
    {
        // Two colliders of one brawler may touch it in the same step.
        if (isConsumed || other.Node.Tag != GlobalConstants.PLAYER_TAG || other.Owner<Character>() is not { } character) return;
        isConsumed = true;
        Consume(character);
    }

    public virtual void Consume(Character character)
    {
        if (triggerSFX != null) triggerSFX.Copy(character.Node).IsActive = true;
        StaticAudioSource.Play(audioClipVolumeData, oneShot: true);
        DestroyItem();
    }

    protected static void CountMeal() => QuestEvents.Add(DailyQuestManager.QuestEvent.EAT_FOOD_BUFF);
}

/// Fills a share of one meter, or of all.
public sealed class HealingItem : ConsumableItem
{
    public enum HealType { HEAL_HP, HEAL_BURST, HEAL_STAMINA, HEAL_ALL }

    public HealType healType;
    public float healPercent = 0.5f;
    public bool IsFood;

    public override void Consume(Character character)
    {
        var player = character as Player;
        if (healType is HealType.HEAL_HP or HealType.HEAL_ALL) Fill(character.hpVital);
        if (healType is HealType.HEAL_BURST or HealType.HEAL_ALL) Fill(player?.energyVital);
        if (healType is HealType.HEAL_STAMINA or HealType.HEAL_ALL) Fill(player?.staminaVital);
        if (IsFood) CountMeal();
        base.Consume(character);
    }

    void Fill(Vital? vital) => vital?.Add((int)(healPercent * vital.total));
}

/// A dish that makes whoever eats it stronger for a while.
public sealed class FoodItem : ConsumableItem
{
    public Buff[] buffs = [];

    public override void Consume(Character character)
    {
        foreach (var buff in buffs) BuffService.AddBuff(buff, character);
        CountMeal();
        base.Consume(character);
    }
}
