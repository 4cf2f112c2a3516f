using Tolvane.Enemies;
using Tolvane.Enemies.Bosses;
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

    bool isIntroduced;

    Enemy? Boss => Node.FindDownwards<Enemy>(includeInactive: true);

    /// The boss starts no move that the banner would hide. The banner's end gives it control.
    protected override void LateUpdate()
    {
        if (!isIntroduced && Boss?.GetController() is { } mind) mind.hasControl = false;
    }

    protected override void Awake() => area.OnNewAreaTransition += OnEntered;
    void OnEntered(SectionArea entered) => Call(Introduce, Delay);

    /// Never behind the pause panel, whose buttons the flash would block, nor during a cut-scene.
    void Introduce()
    {
        isIntroduced = !BattlePause.IsOn && !StageModel.Current.PauseEnemies;
        if (!isIntroduced) Call(Introduce, Delay);
        else if (Boss!.action is MegaD300HeadEnemyAction giant) giant.IntroTransition();
        else BossBattleUI.instance?.SetBoss(Boss);
    }
}
