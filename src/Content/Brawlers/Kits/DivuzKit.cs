using Tolvane.Brawlers.Kits;
using Tolvane.Combat;
using Tolvane.Content.Combat;
using Tolvane.Content.Fighters;

using static Tolvane.Content.Brawlers.Kits.KitParts;

namespace Tolvane.Content.Brawlers.Kits;

/// His burst sends gloves flying.
static class DivuzKit
{
    public static void Equip(DivuzAction action, DivuzAnimationController driver, FighterBody body)
    {
        action.mClipSpecialAttack = Burst(body, loopSeconds: 0.667f);
        var blow = Blow(AttackType.SPECIAL, 150, new(1, 0.9f), Strength.Medium);
        action.punches =
        [
            Thrown("props/glove", "", blow, distance: 7, seconds: 0.5f),
            Thrown("props/glove", "leather:#2f6ff0", blow, distance: 7, seconds: 0.5f),
        ];
    }
}
