using Tolvane.Combat.Buffs;

namespace Tolvane.Stages;

/// The row of buffs on the battle screen.
public static class BuffScreen
{
    public static void AddBuff(Buff buff) { }
}
