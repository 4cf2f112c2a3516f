using Tolvane.Brawlers.Allies;
using Tolvane.Combat;
using Tolvane.Combat.CombatMechanics;
using Tolvane.Combat.Skills;
using Tolvane.Engine;

namespace Tolvane.Brawlers.Kits;

/// Didid's burst calls two cats, which fight on their own.
public sealed class DididAction : PlayerAction
{
    public MultiAnimationClipModifier specialAttackClips = new();
    public SummonSkill summonCatSkill1 = null!, summonCatSkill2 = null!;

    public override void StartSpecial()
    {
        ResetEndSpecial(specialAttackClips.GetModifiedLength(0, 2));
        attackTimer = specialAttackClips.GetModifiedLength();
        base.StartSpecial();
    }

    public void SummonCats()
    {
        summonCatSkill1.DestroySummons();
        summonCatSkill2.DestroySummons();
        Summon(summonCatSkill1);
        Summon(summonCatSkill2);
    }

    void Summon(SummonSkill skill)
    {
        skill.onSummonEventHandler = OnSummon;
        skill.Activate();
    }

    void OnSummon(SceneNode summon)
    {
        if (summon.Find<SummonAction>() is not { character: var cat } action) return;
        cat.Flip(character.isFlipped);
        cat.level = character.level;
        action.summonerCharacter = character;
        action.AttackInstance = ChargeAttackInstance;
        action.DamagePipeline = new DefaultDamagePipeline(cat);
    }
}

public sealed class DididAnimationController : BrawlerAnimationController
{
    public void SummonCats() => (characterAction as DididAction)?.SummonCats();
}
