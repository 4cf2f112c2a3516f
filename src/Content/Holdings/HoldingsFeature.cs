using Tolvane.Content.Stages;
using Tolvane.Content.Startup;
using Tolvane.Core;
using Tolvane.Economy;
using Tolvane.Engine;
using Tolvane.Modes;
using Tolvane.Tutorial;

namespace Tolvane.Content.Holdings;

/// What a player owns: items, energy and tickets.
sealed class HoldingsFeature : Feature
{
    public override IEnumerable<LastingObject> LastingObjects =>
    [
        new("Inventory", App.Current.State<Catalogue>().CreateInventory()),
        new("Energy", new EnergyManager()),
        new("Tickets", new SkipTicketSystem()),
    ];

    public override IEnumerable<Variable> Variables =>
    [
        new(GlobalConstants.NO_ADS_VARIABLE, "0"),
        new(GlobalConstants.TICKET_MACHINE, "0"),
        new(GlobalConstants.STARTER_PACK_1_UNLOCK, "0"),
        new(GlobalConstants.BOOSTER_PACK_2_UNLOCK, "0"),
        new(GlobalConstants.FREE_DELUXE_AD_COUNTER, "0"),
        new(GlobalConstants.SEVEN_DAY_RESET, "0"),
    ];
}
