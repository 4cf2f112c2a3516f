namespace Tolvane.Content.Perks;

/// The numbers of the brawler perks. Cards and combat handlers both read them here. Shares are fractions.
static class PerkValues
{
    public const float BlitzAmp = 0.1f, JuggleAmp = 0.5f;
    public const int BlitzCombo = 5, StepAfterJump = 2;

    public const float ChargeAmp = 0.6f, StackAmp = 0.05f, MostStackAmp = 1, SplashChance = 0.35f, SplashShare = 0.5f;

    public const int FeastKills = 4;

    /// High for Vampire, whose holder takes double damage.
    public const float VampireSteal = 0.15f, BurstSteal = 0.2f, ScavengerRate = 0.03f;

    public const float MomentumChance = 0.15f, SpringAmp = 0.25f, SwiftAmp = 0.15f, Sprint = 0.3f, SprintSeconds = 3;
    public const int SpringCombo = 3;

    public const float FinisherCritDamage = 0.4f, OpportuneRate = 0.4f, OpportuneSeconds = 4, LuckySeconds = 1, SiphonSteal = 0.15f;
    public const float StressRate = 0.3f, StressCritDamage = 0.3f, StressBelow = 0.5f;

    public const float TankHp = 0.5f, TankSlowness = 0.15f, HeavyShare = 0.02f, RecklessAmp = 0.1f, RecklessStep = 0.1f, MostRecklessAmp = 0.7f;
    public const float SafetyShare = 0.5f, SafetySeconds = 2, StompAmp = 1.5f;
}
