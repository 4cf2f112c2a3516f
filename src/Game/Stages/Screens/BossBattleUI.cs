using Tolvane.Brawlers;
using Tolvane.Enemies;
using Tolvane.Engine;

namespace Tolvane.Stages.Screens;

/// A boss's music begins.
public readonly record struct PlayBossBGMSignal;

/// Presents a boss: the battle holds its breath for a flash, then his bar slides in.
public sealed class BossBattleUI : Component
{
    public SceneNode flashObject = null!;
    public float bossFlashDuration = 0.5f;

    /// Slides in whenever it is switched on.
    public SceneNode bossHp = null!;

    /// Writes a boss into the flash and the bar.
    public Action<Enemy>? show;

    Enemy? _selectedEnemy;
    Action[] onSplashEndEvents = [];

    public static BossBattleUI? instance => App.Current.Single<BossBattleUI>();

    protected override void Awake() => BecomeSingle<BossBattleUI>();

    /// The events follow when the flash is over.
    public void SetBoss(Enemy enemy, params Action[] events)
    {
        App.Interface.TakesInput = false;
        (_selectedEnemy, onSplashEndEvents) = (enemy, events);
        show?.Invoke(enemy);
        StopAllActions();
        SetPlayerInvulnerable();
        ShowFlash();
    }

    public void StopAllActions() => StageModel.Current.PauseEnemies = StageModel.Current.PausePlayers = true;
    public void ResumeAllActions() => StageModel.Current.PauseEnemies = StageModel.Current.PausePlayers = false;
    public void SetPlayerInvulnerable() => PlayerCharacterContainer.currentPlayer?.action.SetInvulnerableTimer(bossFlashDuration);

    public void ShowFlash()
    {
        flashObject.IsActive = false;
        flashObject.IsActive = true;
        Cancel(ShowVital);
        Call(ShowVital, bossFlashDuration);
        Publish(new PlayBossBGMSignal());
    }

    public void ShowVital()
    {
        flashObject.IsActive = false;
        bossHp.IsActive = _selectedEnemy.Alive();
        ResumeAllActions();
        App.Interface.TakesInput = true;
        foreach (var next in onSplashEndEvents) next();
    }

    /// The next section has begun.
    public void Reset() => bossHp.IsActive = false;

    /// Left in the middle of the flash.
    protected override void OnDestroy()
    {
        if (IsPending(ShowVital)) App.Interface.TakesInput = true;
    }
}
