using Tolvane.Engine;

namespace Tolvane.Modes;

/// The size and pace of the ticket wallet. The upgraded values hold once the ticket machine is owned.
public sealed class TicketSystemConfig : Asset
{
    public int _maxTicket, _maxTicketUpgraded;
    public int _initialTicket;
    public float _minutesPerEnergy, _minutesPerEnergyUpgraded;
}
