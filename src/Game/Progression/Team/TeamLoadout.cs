using Tolvane.Core;
using Tolvane.Core.Localization;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Menus;
using Tolvane.Modes;
using Tolvane.Persistence;
using Tolvane.Stages;

namespace Tolvane.Progression;

/// Who goes into a story or event battle. The lead is the saved loadout, the partner comes from the saved team.
/// Both fight on while they are away on a dispatch, which is how a lead grows; nobody else who is away can join.
public static class TeamLoadout
{
    public const int PartnerPlace = 1;

    static CharacterSelectData[] Roster => CharacterManager.instance.characters;

    public static CharacterSelectData Lead =>
        Located.Get<IBrawlerService>().GetBrawlerById(Located.Get<IBrawlerLoadOutService>().GetBrawlerId());

    /// Until a team is chosen, the first friend comes along. When the saved partner has been made the lead since, the two change places.
    public static CharacterSelectData? Partner
    {
        get
        {
            if (DataManager.GetTeamCharacterIndexes() is not [var first, var second, ..])
                return Array.Find(Roster, static brawler => brawler.CanBeChosen && brawler != Lead);
            var partner = Roster.ElementAtOrDefault(second);
            if (partner == Lead) partner = Roster.ElementAtOrDefault(first);
            return partner is { CanBeChosen: true } && partner != Lead ? partner : null;
        }
    }

    public static bool CanJoin(CharacterSelectData brawler) => brawler.CanBeChosen && !IsKeptByMission(brawler);

    public static bool IsKeptByMission(CharacterSelectData brawler) =>
        DispatchSystem.instance.GetCharacterDispatchInfo(brawler) != null && brawler != Lead && brawler != Partner;

    /// The answer to a press on a brawler's tile. Who cannot join shakes it, and one on a mission says so.
    public static bool TryPick(CharacterSelectData brawler, SceneNode tile)
    {
        if (CanJoin(brawler)) return true;
        Motion.Shake(tile);
        if (brawler.CanBeChosen) Notif.Tell(LocalizationTermConstants.CANNOT_USE_CHAR_ON_QUEST);
        return false;
    }

    /// The partner stays, or changes places with the former lead. Storing both keeps others from slipping in for them later.
    public static void ChooseLead(CharacterSelectData brawler)
    {
        var partner = brawler == Partner ? Lead : Partner;
        if (partner != null) DataManager.SaveTeamCharacterIndexes([Array.IndexOf(Roster, brawler), Array.IndexOf(Roster, partner)]);
        DataManager.SaveGlobalCharacterLoadout(Array.IndexOf(Roster, brawler));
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
