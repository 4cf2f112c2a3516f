using Tolvane.Brawlers.Kits;
using Tolvane.Combat;
using Tolvane.Combat.Skills;
using Tolvane.Content.Combat;
using Tolvane.Content.Fighters;
using Tolvane.Engine.Physics;

using static Tolvane.Content.Brawlers.Kits.KitParts;

namespace Tolvane.Content.Brawlers.Kits;

/// Throws a fan; her burst is a twister.
static class VirazKit
{
    public static void Equip(VirazAction action, VirazAnimationController driver, FighterBody body)
    {
        action.mClipSpecialAttack = Burst(body, loopSeconds: 1);
        var cut = Blow(AttackType.CHARGE, 150, new(1.2f, 0.7f), Strength.Medium);
        var gust = Blow(AttackType.SPECIAL, 160, new(2.2f, 1.4f), Strength.Medium);
        action.fanSkill = AddSummon(action, Flying("props/fan", cut, HandHeight, speed: 6, every: 0.15f, seconds: 1.4f));
        action.twisterSkill = AddSummon(action, Flying("props/twister", gust, 0, speed: 1.6f, every: 0.3f, seconds: 3.2f));
        AddChargeEffect(driver);
    }

    static VirazFanAccelerated Flying(string figure, AttackHitValues blow, float height, float speed, float every, float seconds)
    {
        var flying = new VirazFanAccelerated
        {
            hitValues = blow,
            startSpeed = speed,
            endSpeed = speed * 1.5f,
            hitInterval = every,
            timeToLive = seconds
        };
        var root = Root(flying);
        root.Components.Add(new Body());
        root.Components.Add(new BoxCollider { Size = blow.attackHitSize, IsTrigger = true });
        root.Children.Add(Figure(figure, "", 0, height));
        return flying;
    }
}
