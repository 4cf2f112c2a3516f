using Tolvane.Core;
using Tolvane.Persistence;
using Tolvane.Stages;

namespace Tolvane.Progression;

/// Who goes into a story or event battle. The lead is the saved loadout, the partner comes from the saved team.
public static class TeamLoadout
{
    public const int PartnerPlace = 1;

    static CharacterSelectData[] Roster => CharacterManager.instance.characters;
    static IEnumerable<CharacterSelectData> SavedTeam =>
        DataManager.GetTeamCharacterIndexes().Select(static index => Roster.ElementAtOrDefault(index)).OfType<CharacterSelectData>();

    /// While the saved lead is away on a dispatch, the partner stands in, or else the first who can fight.
    public static CharacterSelectData Lead
    {
        get
        {
            var lead = Located.Get<IBrawlerService>().GetBrawlerById(Located.Get<IBrawlerLoadOutService>().GetBrawlerId());
            return lead.IsAway ? SavedTeam.Concat(Roster).FirstOrDefault(static brawler => brawler.CanFight) ?? lead : lead;
        }
    }

    /// Until a team is chosen, the first friend comes along. When the saved partner has been made the lead since, the two change places.
    public static CharacterSelectData? Partner
    {
        get
        {
            if (DataManager.GetTeamCharacterIndexes() is not [var first, var second, ..])
                return Array.Find(Roster, static brawler => brawler.CanFight && brawler != Lead);
            var partner = Roster.ElementAtOrDefault(second);
            if (partner == Lead) partner = Roster.ElementAtOrDefault(first);
            return partner is { CanFight: true } && partner != Lead ? partner : null;
        }
    }

    /// Hands the team for that level to the game manager and answers its lead.
    /// A lent brawler fights alone.
    public static CharacterSelectData Select(StageLevelInfo level)
    {
        var lent = level.GetTrialCharacterData();
        var lead = lent ?? Lead;
        var game = GameManager.instance!;
        game.selectedCharactersData = [lead, lent == null ? Partner : null];
        game.SetSelectedCharacterData(lead, isTrial: lent != null);
        return lead;
    }
}
