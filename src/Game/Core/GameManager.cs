using Tolvane.Engine;

namespace Tolvane.Core;

/// Carries the chosen stage, difficulty and brawlers into battle.
public sealed class GameManager : Component
{
    public int stageDifficulty;

    public event Action? OnStageLoadFinish;

    public static GameManager? instance => App.Current.Single<GameManager>();

    protected override void Awake() => BecomePersistentSingle<GameManager>();

    public void FinishStageLoad() => OnStageLoadFinish?.Invoke();
}
