using Tolvane.Core.Localization;
using Tolvane.Economy;
using Tolvane.Engine;
using Tolvane.Modes;
using Tolvane.Persistence;

namespace Tolvane.Progression;

/// The definition of something the player can own. Its asset name is also the term of its display name.
public class InventoryItem : Asset
{
    public enum CurrencyType { NONE, GEM, COIN, CAP, ORB, PET, SCRIPTED }
    public enum Rarity { NORMAL, RARE, SUPER_RARE }

    public const int ENERGY_SCRIPT = 0;
    public const int TICKET_SCRIPT = 1;

    /// What the ticket script grants, whatever the count.
    public const int SCRIPTED_TICKETS = 5;

    public CurrencyType currencyType;

    /// The name of its icon.
    public string icon = "";

    /// The remote switch that turns it on; blank for always.
    public string remoteKey = "";
    public int id;
    public Rarity rarity;

    /// Which script a SCRIPTED item runs.
    public int scriptIndex;

    public string GetLocalName() => LocalizationTermConstants.GetLocalized(Name);

    public bool IsActive() => RemoteSwitch.IsOn(remoteKey);

    public virtual void OnPurchase(int count)
    {
        App.Current.Log.Info($"x{count} {Name} purchased.");
        ActivateScript(count);
    }

    public void ActivateScript(int count)
    {
        if (currencyType != CurrencyType.SCRIPTED) return;
        if (scriptIndex == ENERGY_SCRIPT) EnergyManager.instance.RecoverEnergy(count, hasLimit: false);
        else if (scriptIndex == TICKET_SCRIPT) SkipTicketSystem.Instance.RecoverTicket(SCRIPTED_TICKETS, hasLimit: false);
    }
}
