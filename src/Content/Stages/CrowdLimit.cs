using Tolvane.Engine;
using Tolvane.Stages;

namespace Tolvane.Content.Stages;

/// Runs the endless spawner on its node from the brawler's entry until `count` enemies have come. The node is its area's objective.
sealed class CrowdLimit : Component
{
    const int KillsPerLevel = 4;

    public SectionArea area = null!;
    public int count;

    EndlessSpawner spawner = null!;

    protected override void Start()
    {
        spawner = Get<EndlessSpawner>();
        // The spawner takes its enemies' level from its count.
        spawner.killCount = KillsPerLevel * (Stage.instance!.stageLevelInfo!.Value.level - 1);
        count += spawner.killCount;
    }

    protected override void Update()
    {
        spawner.Enabled = area.isActive;
        if (spawner.killCount + spawner.spawnedCharacters.Count < count) return;
        foreach (var last in spawner.spawnedCharacters) area.AddObjective(last.Node);
        Node.Destroy();
    }
}
