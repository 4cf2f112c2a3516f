using Tolvane.Enemies;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Roguelite;

namespace Tolvane.Stages;

/// One enemy that a spawner creates each time it fires.
public struct EnemySpawnData
{
    /// The template.
    public Enemy? enemy;
    public int addLevel;
    public bool isObjective;

    /// The spawner's own place without one.
    public SceneNode? spawnPoint;
}

public enum SpawnEntryType { Default, HopIn, DropFromAbove }

/// Brings enemies into the fight, each invulnerable during its entry animation.
public class EnemySpawner : Spawner
{
    public EnemySpawnData[] spawnsData = [];
    public SpawnEntryType spawnEntryType;

    /// In a run: its letter, and the places and extra levels of the enemies that the loader gives it.
    public SpawnLocation _spawnerMarker;
    public SceneNode[] spawnPoints = [];
    public int addLevel;

    public SpawnLocation GetSpawnMarker => _spawnerMarker;

    /// `spawnsData` must be long enough already.
    public void SetEnemy(SpawnEnemyInfo enemy, int enemyIndex, int length) => spawnsData[enemyIndex] = new()
    {
        enemy = enemy.enemy.characterInfo.enemy,
        addLevel = addLevel,
        isObjective = true,
        spawnPoint = App.Current.Dice.Pick(spawnPoints),
    };

    protected override void AskForArt(ArtLibrary library)
    {
        foreach (var data in spawnsData)
            if (data.enemy != null) library.Prepare(data.enemy.Node);
    }

    public override void Activate()
    {
        if (LimitReached()) return;
        SpawnEnemy();
        IncrementSpawnLimit();
    }

    public virtual void SpawnEnemy()
    {
        foreach (var data in spawnsData)
            if (data.enemy != null) Spawn(data);
    }

    /// The enemy takes its level from what is set here when it starts, which is after this.
    void Spawn(in EnemySpawnData data)
    {
        var place = (data.spawnPoint.OrNone() ?? Node).WorldPosition;
        var created = data.enemy!.Copy(AreaBounds.GetActiveAreaBounds()?.Node, place);
        created.Node.IsActive = true;
        created.SetNewPosition(place);
        created.addLevel = data.addLevel;
        BaseStage.Current?.Enlist(created);
        ShowEntry(created);
        if (data.isObjective) TryAddToObjectives(created.Node);
    }

    protected virtual void ShowEntry(Enemy enemy)
    {
        var action = enemy.action;
        var body = action.animationController;
        body.TriggerDown();
        body.TriggerGetUp();
        if (spawnEntryType == SpawnEntryType.HopIn) body.TriggerJump();
        else body.TriggerSmoke();
        action.SetInvulnerableTimer(action.actionClips.getUpClip?.Length ?? 0);
    }
}
