using Tolvane.Engine;

namespace Tolvane.Modes;

/// Announces the waves of the weekday mode.
public sealed class RavevStageWaveUI : Component
{
    public static RavevStageWaveUI? instance => App.Current.Single<RavevStageWaveUI>();

    protected override void Awake() => BecomeSingle<RavevStageWaveUI>();

    public void ShowWave(int number, int level) { }
}
