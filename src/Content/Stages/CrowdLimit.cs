using Tolvane.Engine;
using Tolvane.Stages;

namespace Tolvane.Content.Stages;

/// Runs the endless spawner on its node from the brawler's entry until `count` enemies have come. The node is its area's objective.
sealed class CrowdLimit : Component
{
    public SectionArea area = null!;
    public int count;

    EndlessSpawner spawner = null!;

    protected override void Start()
    {
        spawner = Get<EndlessSpawner>();
        spawner.firstLevel = Stage.instance!.stageLevelInfo!.Value.level;
    }

    protected override void Update()
    {
        spawner.Enabled = area.isActive;
        if (spawner.killCount + spawner.spawnedCharacters.Count < count) return;
        foreach (var last in spawner.spawnedCharacters) area.AddObjective(last.Node);
        Node.Destroy();
    }
}
