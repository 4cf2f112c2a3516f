using Tolvane.Engine.Input;
using Tolvane.Persistence;

namespace Tolvane.Economy;

/// How often free skip tickets can still be claimed by ad. Kept apart from the shop's button, which does not always exist.
public static class FreeTicketClaims
{
    public const int MAX_CLAIM_COUNT = 3;
    const string Key = "CLAIM_FREE_TICKET_CLAIM_COUNT";

    public static int claimCount
    {
        get => PlayerPrefs.GetInt(Key, MAX_CLAIM_COUNT);
        set => PlayerPrefs.SetInt(Key, Math.Max(0, value));
    }
}
