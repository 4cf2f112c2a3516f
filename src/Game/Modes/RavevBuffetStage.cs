using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Stages;

namespace Tolvane.Modes;

/// The running buffet stage.
public sealed class RavevBuffetStage : Component, ICoinContainer
{
    public bool isComplete;

    public event Action? onStageComplete;

    public static RavevBuffetStage? instance => App.Current.Single<RavevBuffetStage>();

    protected override void Awake() => BecomeSingle<RavevBuffetStage>();

    public int coins { get; private set; }

    public void AddPickedUpCoins(int amount) => coins += amount;

    public void Complete()
    {
        isComplete = true;
        onStageComplete.Raise(this);
    }

    public bool LastWave() => false;
}
