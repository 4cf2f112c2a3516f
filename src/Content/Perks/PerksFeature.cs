using Tolvane.Content.Interface;
using Tolvane.Content.Overworld;
using Tolvane.Content.Startup;
using Tolvane.Engine;
using Tolvane.Engine.Interface;
using Tolvane.Roguelite;

namespace Tolvane.Content.Perks;

/// The perks of a run and their screens. The run's scene gets them from `RunPerks`.
sealed class PerksFeature : Feature
{
    static PerkSystem Perks => PerkSystem.instance!;

    public override IEnumerable<PanelEntry> Panels =>
    [
        Choice("perk-choice", static () =>
        [
            PerkCards.Normal(Perks.availableAttributePerks[^1]), PerkCards.Special(Perks.availableAttributePerks[0]),
            PerkCards.Wild(Perks.availableWildAttributePerks[3]),
        ]),
        Choice("perk-choice-brawler", static () =>
        [
            PerkCards.Brawler(Perks.availableGenericPerks[17]) with { IsUnlocked = true, IsNew = true },
            PerkCards.Brawler(Perks.availableGenericPerks[14]) with { IsUnlocked = true }, PerkCards.Locked(),
        ]),
        PanelEntry.Of<PerkSummaryContainer>("perk-summary", PerkSummaryPanel.Build, static summary =>
        {
            Perks.Begin();
            foreach (var id in (int[])[1, 3, 8, 24]) Perks.AddPerk(new(id, isElite: id == 3, isGeneric: false, ignoreSave: true));
            foreach (var id in (int[])[101, 105]) Perks.AddPerk(new(id, isElite: false, isGeneric: true, ignoreSave: true));
            summary.ShowStatPerkStack();
        }) with
        {
            Behind = Backstage,
        },
        PanelEntry.Of<RogueliteSpinWheel>("run-wheel", RunWheelPanel.Build, static wheel => wheel.OpenSpinWheelReward()),
        new("perk-signs", Signs),
    ];

    public override void AddToOverworld(OverworldParts overworld) =>
        overworld.AddObject(new SceneNode("perk unlocks").With(new RetroactivePerkUnlockManager { _availableGenericPerks = BrawlerPerks.All() }));

    static PanelEntry Choice(string name, Func<PerkSelectionData[]> cards) =>
        PanelEntry.Of<PerkSelection>(name, PerkChoicePanel.Build, screen => screen.PopulatePerks(cards())) with { Behind = Backstage };

    static IEnumerable<SceneNode> Backstage() =>
        [Ui.Camera(), Ui.Page("ground", Ui.Night()).Set<Canvas>(static canvas => canvas.order = -100), RunPerks.Build()];

    /// Every sign at once. A click on a brawler perk's publishes its activation.
    static SceneNode Signs()
    {
        const float Size = 118;
        var mock = new MockPerkSignal();
        AttributePerkScriptable[] attributes = [.. AttributePerks.Normal(), AttributePerks.Heal(), .. AttributePerks.Wild()];
        return Ui.Page("signs", Ui.Tiles(Size, Size,
        [
            .. attributes.Select(static perk => Ui.Sign(perk.CommonInfo.icon, Size)),
            .. BrawlerPerks.All().Select(perk => Ui.Sign(perk.Icon, Size).Clickable(() => mock.ActivatePerk(perk))),
        ])).With(mock);
    }
}
