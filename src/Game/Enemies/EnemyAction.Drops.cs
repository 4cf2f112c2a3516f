using Tolvane.Stages.Props;

namespace Tolvane.Enemies;

public partial class EnemyAction
{
    const float TimeToCarry = 1;

    /// The player's pets may find something on it when it falls.
    public void AddItemDropSpawner()
    {
        if (StageItemDropManager.instance is { petDropEffectChance: > 0 } drops)
            drops.SetPetDropEffect(Find<ItemsSpawner>() ?? Node.Add<ItemsSpawner>());
    }
}
