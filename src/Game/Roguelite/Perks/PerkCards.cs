using System.Globalization;
using Tolvane.Core.Localization;
using Tolvane.Engine;
using static Tolvane.Roguelite.PerkSystem;

namespace Tolvane.Roguelite;

/// One card of a choice, with its texts in the player's language.
public readonly record struct PerkSelectionData(PerkType PerkType, int PerkId, string Icon, string Name, string Description)
{
    /// Only an unlocked card can be taken.
    public bool IsUnlocked { get; init; } = true;
    public bool IsNew { get; init; }
    public bool IsSpecial => PerkType == PerkType.SpecialPerk;
    public bool IsGeneric => PerkType == PerkType.BrawlerPerk;
}

/// Makes the cards of each kind.
public static class PerkCards
{
    public static PerkSelectionData Normal(AttributePerkScriptable perk) => Card(PerkType.NormalPerk, perk, FirstEntry(perk).value);
    public static PerkSelectionData Special(AttributePerkScriptable perk) => Card(PerkType.SpecialPerk, perk, FirstEntry(perk).eliteValue);
    public static PerkSelectionData Heal(AttributePerkScriptable perk) => Card(PerkType.HealPerk, perk, FirstEntry(perk).value);

    public static PerkSelectionData Wild(AttributePerkScriptable perk)
    {
        var entries = perk.attributePerk.WildAttributePerk;
        return Card(PerkType.WildPerk, perk, entries[0].value, MathF.Abs(entries[1].value));
    }

    public static PerkSelectionData Brawler(ActionModifierPerk perk)
    {
        var description = Format(perk, perk.GetLocalizedDescription(), perk.val1, perk.val2, perk.val3);
        return new(PerkType.BrawlerPerk, perk.PerkId, perk.Icon, perk.GetLocalizedText(), description) { IsUnlocked = perk.IsUnlocked };
    }

    public static PerkSelectionData Locked()
    {
        var locked = LocalizationTermConstants.GetLocalized("Locked");
        return new(PerkType.BrawlerPerk, 0, "", locked, locked) { IsUnlocked = false };
    }

    static Perk.AttributePerksVal FirstEntry(AttributePerkScriptable perk) => perk.attributePerk.AttributePerkVal[0];

    static PerkSelectionData Card(PerkType kind, AttributePerkScriptable perk, params object[] values)
    {
        var info = perk.CommonInfo;
        return new(kind, perk.attributePerk.PerkId, info.icon, info.GetLocalizedText(), Format(perk, info.GetLocalizedDescription(), values));
    }

    static string Format(Asset perk, string format, params object[] values)
    {
        try { return string.Format(CultureInfo.InvariantCulture, format, values); }
        catch (FormatException error)
        {
            App.Current.Log.Error($"Error in perk {perk.Name}: {error.Message}");
            return format;
        }
    }
}
