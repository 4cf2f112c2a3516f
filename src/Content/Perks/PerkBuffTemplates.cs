using Tolvane.Combat.Buffs;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using static Tolvane.Content.Perks.PerkValues;

namespace Tolvane.Content.Perks;

/// The buffs through which brawler perks work. One set per game: `App.Current.State<PerkBuffTemplates>()`.
/// Only the short buffs have an icon in the buff row, so that it shows what is running just now.
public sealed class PerkBuffTemplates
{
    public PerkBuff JuggleExpert { get; } = Held(new PerkBuff(), "juggle expert");
    public PerkBuff ExplosiveBurst { get; } = Held(new PerkBuff(), "explosive burst");
    public PerkBuff LifeSiphon { get; } = Held(new PerkBuff(), "life siphon");
    public PerkBuff MadStomp { get; } = Held(new PerkBuff(), "mad stomp");
    public FeastPerkBuff Feast { get; } = Held(new FeastPerkBuff(), "feast");
    public TankPerkBuff Tank { get; } = Held(new TankPerkBuff { hpIncrease = TankHp, reduceMovementSpeed = -TankSlowness }, "tank");
    public RepositionPerkBuff Reposition { get; } = Held(new RepositionPerkBuff { msBuff = SprintAfter("jump") }, "reposition");
    public EscapePerkBuff Escape { get; } = Held(new EscapePerkBuff { msBuff = SprintAfter("escape") }, "escape");

    public OpportuneStrikePerkBuff OpportuneStrike { get; } = Held(new OpportuneStrikePerkBuff
    {
        critRateBuff = Short(new CritBuff { critrate = OpportuneRate }, "opening", "buffLuck", OpportuneSeconds),
    }, "opportune strike");

    public SafetyMeasuresPerkBuff SafetyMeasures { get; } = Held(new SafetyMeasuresPerkBuff
    {
        dodgeListenerBuff =
            Short(new SafetyMeasuresDodgeListenerBuff { damageRecoverPercent = SafetyShare }, "safety window", "buffHealth", SafetySeconds),
    }, "safety measures");

    static MovespeedPercentBuff SprintAfter(string move) =>
        Short(new MovespeedPercentBuff { movementSpeed = Sprint }, $"sprint after {move}", "buffHaste", SprintSeconds);

    static T Held<T>(T buff, string id) where T : Buff
    {
        buff.id = id;
        _ = new SceneNode(id) { Components = { buff } };
        return buff;
    }

    static T Short<T>(T buff, string id, string icon, float seconds) where T : Buff
    {
        buff.icon = App.Current.State<ArtLibrary>().Icon(icon);
        buff.durationInSeconds = seconds;
        return Held(buff, id);
    }
}
