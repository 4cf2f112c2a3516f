using Tolvane.Enemies;
using Tolvane.Engine;
using Tolvane.Stages;
using Tolvane.Stages.Screens;

namespace Tolvane.Content.Battle;

/// Introduces the boss when the brawler enters its area. It sits on the boss or on the boss's marker.
sealed class BossEntrance : Component
{
    /// Long enough for the section's fade-in.
    const float Delay = 0.6f;

    public SectionArea area = null!;

    protected override void Awake() => area.OnNewAreaTransition += OnEntered;
    void OnEntered(SectionArea entered) => Call(Introduce, Delay);

    /// Never behind the pause panel, whose buttons the flash would block.
    void Introduce()
    {
        if (PauseButton.isPaused) Call(Introduce, Delay);
        else BossBattleUI.instance?.SetBoss(Node.FindDownwards<Enemy>(includeInactive: true)!);
    }
}
