using Tolvane.Engine;

namespace Tolvane.Stages;

/// The stage that is being played.
public sealed class Stage : Component
{
    public bool isComplete;

    /// None where enemies have levels of their own.
    public StageLevelInfo? stageLevelInfo;

    public static Stage? instance => App.Current.Single<Stage>();

    protected override void Awake() => BecomeSingle<Stage>();

    public int pickedUpCoins { get; private set; }

    public void AddPickedUpCoins(int amount) => pickedUpCoins += amount;

    public bool IsLastSection() => false;

    public void SubtractPickedUpCoins(int amount) { }
}
