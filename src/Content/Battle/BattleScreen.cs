using Tolvane.Brawlers;
using Tolvane.Content.Combat;
using Tolvane.Content.Interface;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Stages;

namespace Tolvane.Content.Battle;

/// Everything that is drawn over a fight: markers, read-outs, controls, the boss introduction and the pause.
static class BattleScreen
{
    public static IEnumerable<SceneNode> Build()
    {
        yield return new("team") { Components = { new SwapManager(), EnergyFlight.BuildComboManager(), new KillCounter() } };
        yield return TouchMarks.Build();
        yield return StageSignals.Build();
        yield return Ui.Page("hud", Ui.Layer(new SafeArea()).Holding(
            VitalsPanel.Build(), TeamNews.Build(), StageHeader.Build(), StageHeader.Counters(), ComboPanel.Combo(), ComboPanel.Burst()));
        yield return BattleControls.Build();
        yield return BossPanel.Build();
        yield return PausePanel.Build();
    }
}
