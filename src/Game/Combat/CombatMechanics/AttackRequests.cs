using Tolvane.Core.Helpers;
using Tolvane.Roguelite;

namespace Tolvane.Combat.CombatMechanics;

/// Somebody wants to strike.
public sealed record ChainRequest(object Sender);

/// Decides the step of the coming blow.
public abstract class AttackHandler : ChainLink<AttackHandler>
{
    public abstract void Process(ChainRequest request);
}

/// While the string is open, the next step.
public sealed class ChainAttackHandler(CharacterAction action) : AttackHandler
{
    public override void Process(ChainRequest request)
    {
        if (action.AttackCounterTimer > 0) action.SetAttackCounter(action.AttackCounter + 1);
        Next?.Process(request);
    }
}

/// With the perk for it the string jumps to one step at once.
public sealed class RushPerkAttackHandler(int jumpToAttackIndex, CharacterAction action) : AttackHandler
{
    public override void Process(ChainRequest request)
    {
        if (PerkSystem.instance is { hasRush: true } && action.AttackCounterTimer > 0) action.SetAttackCounter(jumpToAttackIndex);
        else Next?.Process(request);
    }
}
