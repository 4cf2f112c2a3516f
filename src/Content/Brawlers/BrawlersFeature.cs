using Tolvane.Content.Combat;
using Tolvane.Content.Startup;
using Tolvane.Core;
using Tolvane.Core.Localization;
using Tolvane.Engine;
using Tolvane.Engine.Drawing;
using Tolvane.Persistence;

namespace Tolvane.Content.Brawlers;

/// The brawlers that a player collects.
sealed class BrawlersFeature : Feature
{
    /// Of the first three in the roster, after two chapters.
    static readonly int[] MidLevels = [18, 14, 10];

    public override IEnumerable<LastingObject> LastingObjects =>
    [
        new("Brawlers", App.Current.State<Roster>().CreateManager()),
    ];

    public override IEnumerable<string> FindContentFlaws()
    {
        var icons = App.Current.State<ArtLibrary>().Icons;
        foreach (var kind in Roster.Kinds)
        {
            var brawler = App.Current.State<Roster>()[kind.Id];
            foreach (var term in (string[])[kind.Name, brawler.burstName, brawler.caps.Name])
                if (!LocalizationTermConstants.HasTerm(term)) yield return $"{kind.Name} has no text [{term}] in Terms/brawlers.terms";
            foreach (var icon in brawler.Skills.Select(static skill => skill.skillIcon).Append(brawler.caps.icon))
                if (!icons.Has(icon)) yield return $"{kind.Name} has no sign \"{icon}\" in Art/icons";
            if (kind.HasOwnFigure && Blows.FindSound($"impact-{kind.Key}") == null)
                yield return $"{kind.Name} has no sound Sounds/effects/impact-{kind.Key}.txt";
        }
    }

    public override void PrepareSave(PreparedSave save)
    {
        const int CapStep = GlobalConstants.PER_CAP_UP_INCREASE;
        var levels = save == PreparedSave.All ? Enumerable.Repeat(60, Roster.Kinds.Length) : MidLevels;
        foreach (var (brawler, level) in Roster.Kinds.Zip(levels))
        {
            DataManager.SaveCharacterData((int)brawler.Id, new()
            {
                id = (int)brawler.Id,
                characterName = brawler.Name,
                unlocked = true,
                currentLevel = level,
                currentLevelCap = (level + CapStep - 1) / CapStep * CapStep,
            });
        }
    }
}
