using Tolvane.Enemies;
using Tolvane.Engine;
using Tolvane.Stages;
using Tolvane.Stages.Screens;

namespace Tolvane.Content.Battle;

/// Presents the boss when the brawler comes into his area.
sealed class BossEntrance : Component
{
    /// Not before the screen has opened again.
    const float TimeToFlash = 0.6f;

    public SectionArea area = null!;

    protected override void Awake() => area.OnNewAreaTransition += OnEntered;
    void OnEntered(SectionArea entered) => Call(Present, TimeToFlash);
    void Present() => BossBattleUI.instance?.SetBoss(Get<Enemy>());
}
