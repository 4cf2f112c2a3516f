using Tolvane.Combat;

namespace Tolvane.Stages.Props;

/// A character that cannot be hit and stands in for a hazard as the source of burns.
public sealed class HazardCharacter : Character
{
    public HazardFirePool? fireDamage;

    protected override void Awake() => isFlipped = Node.Scale.X < 0;

    public override void InitializeHp(bool useCurrent) { }
    public override bool CanBeHit(bool hitsAirborne, bool hitsDown) => false;
    public override int GetTotalAttack() => fireDamage?.BurnDamage ?? base.GetTotalAttack();

    // Not used by the game itself

    public override int GetBaseAttack() => 0;
}
