using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Fight.Combat.Buffs;
using static Tolvane.Fight.Roguelite.PerkValues;

namespace Tolvane.Content.Fight.Perks;

/// <summary>
/// The buffs through which brawler perks work. `App.Current.State` makes one set for each running game. A buff without a time limit has the name and
/// the icon of its perk. A short buff has the round icon of its effect.
/// </summary>
public sealed class PerkBuffTemplates
{
    public PerkBuff JuggleExpert { get; } = LastingBuff(new PerkBuff(), "JuggleExpert");
    public PerkBuff ExplosiveBurst { get; } = LastingBuff(new PerkBuff(), "ExplosiveBurst");
    public PerkBuff LifeSiphon { get; } = LastingBuff(new PerkBuff(), "LifeSiphon");
    public PerkBuff MadStomp { get; } = LastingBuff(new PerkBuff(), "MadStomp");
    public FeastPerkBuff Feast { get; } = LastingBuff(new FeastPerkBuff(), "Feast");
    public TankPerkBuff Tank { get; } = LastingBuff(new TankPerkBuff { hpIncrease = TankHp, reduceMovementSpeed = -TankSlowness }, "Tank");
    public RepositionPerkBuff Reposition { get; } = LastingBuff(new RepositionPerkBuff { msBuff = SprintAfter("jump") }, "Reposition");
    public EscapePerkBuff Escape { get; } = LastingBuff(new EscapePerkBuff { msBuff = SprintAfter("escape") }, "Escape");

    public OpportuneStrikePerkBuff OpportuneStrike { get; } = LastingBuff(new OpportuneStrikePerkBuff
    {
        critRateBuff = Template(new CritBuff { critrate = OpportuneRate }, "opening", "buffLuck", OpportuneSeconds),
    }, "OpportuneStrike");

    public SafetyMeasuresPerkBuff SafetyMeasures { get; } = LastingBuff(new SafetyMeasuresPerkBuff
    {
        dodgeListenerBuff =
            Template(new SafetyMeasuresDodgeListenerBuff { damageRecoverPercent = SafetyShare }, "safety window", "buffHealth", SafetySeconds),
    }, "SafetyMeasures");

    static MovespeedPercentBuff SprintAfter(string move) =>
        Template(new MovespeedPercentBuff { movementSpeed = Sprint }, $"sprint after {move}", "buffHaste", SprintSeconds);

    static T LastingBuff<T>(T buff, string perk) where T : Buff => Template(buff, perk, $"perk{perk}", seconds: -1);

    public static T Template<T>(T buff, string id, string icon, float seconds) where T : Buff
    {
        buff.id = id;
        buff.icon = App.Current.State<ArtLibrary>().Icon(icon);
        buff.durationInSeconds = seconds;
        _ = new SceneNode(id) { Components = { buff } };
        return buff;
    }
}
