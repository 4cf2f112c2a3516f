namespace Tolvane.Combat.Buffs;

/// Marks that a perk is held.
public class PerkBuff : Buff;

public sealed class FeastPerkBuff : Buff
{
    /// Knock-outs while the perk is held.
    public int Stack { get; set; }
}
