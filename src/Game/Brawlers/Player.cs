using Tolvane.Combat;
using Tolvane.Core;
using Tolvane.Engine;
using Tolvane.Progression;
using Tolvane.Progression.Stats;

namespace Tolvane.Brawlers;

/// The player's brawler.
public class Player : Character
{
    public Vital? staminaVital, energyVital;
    public CharacterSelectData? data;

    public StatCollection PetStats { get; } = new();
    public float manaGainUp { get; private set; }

    public void EnableController() { }
    public void DisableController() { }
}

/// What a brawler is doing.
public class PlayerAction : CharacterAction
{
    /// Keeps a juggled target in the air; ends its flight.
    public BezierCurve? knockUpSustainCurve, knockUpFinisherCurve;

    public virtual void OnSwapInEnd() { }
    public virtual void OnSwapOutEnd() { }
}

/// The team, and who of it is in play.
public sealed class PlayerCharacterContainer : Component
{
    public Player? current;

    public static PlayerCharacterContainer? instance => App.Current.Single<PlayerCharacterContainer>();
    public static Player? currentPlayer => instance?.current.OrNone();

    protected override void Awake() => BecomeSingle<PlayerCharacterContainer>();
}
