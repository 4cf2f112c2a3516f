using Tolvane.Combat;
using Tolvane.Core.Helpers;
using Tolvane.Enemies;
using Tolvane.Engine;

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

/// Brings enemies into the fight, each with an entry during which nobody can touch it.
public class EnemySpawner : Spawner
{
    const float TimeOnFloor = 0.1f, DropHeight = 6;

    /// Faster and faster.
    static readonly BezierCurve Fall = new()
    {
        data = new() { points = [new(0, DropHeight), new(0, DropHeight), new(0, 0)] },
        knockUpDuration = 0.5f,
    };

    public EnemySpawnData[] spawnsData = [];
    public SpawnEntryType spawnEntryType;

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
        ShowEntry(created.action);
        if (data.isObjective) TryAddToObjectives(created.Node);
    }

    void ShowEntry(CharacterAction action)
    {
        var body = action.animationController;
        var length = TimeOnFloor + (action.actionClips.getUpClip?.Length ?? 0);
        if (spawnEntryType == SpawnEntryType.Default)
        {
            body.TriggerDown();
            // The fall has to be seen before it can end.
            body.Call(body.TriggerGetUp, TimeOnFloor);
        }
        else body.TriggerJump();
        if (spawnEntryType == SpawnEntryType.DropFromAbove) Drop(action);
        if (spawnEntryType != SpawnEntryType.HopIn) body.TriggerSmoke();
        action.SetInvulnerableTimer(length);
    }

    static void Drop(CharacterAction action)
    {
        if (action.verticalPositionController is not { } height) return;
        height.SetVerticalPosition(new(0, DropHeight));
        height.StartMoveToCurve(Fall, null);
    }
}
