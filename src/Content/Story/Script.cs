using Tolvane.Content.Dialogues;
using Tolvane.Tutorial;
using static Tolvane.Content.Dialogues.Speakers;

namespace Tolvane.Content.Story;

/// When a scene plays: in the first section, in the last one, after MegaD300's banner, or before the victory screen.
public enum Beat { Opening, Finale, Banner, Victory }

/// A scene inside a stage, with the speaker of each line. Its terms are "STORY 1-5 Finale 1" and so on.
public sealed record Episode(string Stage, Beat Beat, params string[] Speakers)
{
    public string Name => $"STORY {Stage} {Beat}";

    /// At the top of the screen, where they cover no fighter.
    public Dialogue[] Lines() =>
        [.. Speakers.Select((speaker, index) => Talk.Say(speaker, $"{Name} {index + 1}", DialogueData.DialogueAnchor.TOP))];
}

/// Every scene that plays inside a stage. The words are in Terms/story.terms.
public static class Script
{
    public static readonly Episode[] Episodes =
    [
        new("1-1", Beat.Opening, Teyan, Siga, Teyan),
        new("1-2", Beat.Opening, Lola, Lola),
        new("1-5", Beat.Finale, Teyan, Sleepless(Divuz), Teyan, Sleepless(Divuz)),
        new("1-5", Beat.Victory, Divuz, Teyan, Divuz),

        new("2-1", Beat.Opening, Divuz, Teyan, Divuz),
        new("2-3", Beat.Opening, Vaviv, Teyan, Vaviv),
        new("2-5", Beat.Finale, Sleepless(Viraz), Teyan, Sleepless(Viraz)),
        new("2-5", Beat.Victory, Viraz, Teyan, Viraz),

        new("3-1", Beat.Opening, Viraz, Teyan, Divuz),
        new("3-3", Beat.Opening, Voza, Teyan, Voza),
        new("3-5", Beat.Finale, Sleepless(Virevuv), Teyan, Sleepless(Virevuv)),
        new("3-5", Beat.Victory, Virevuv, Teyan, Virevuv),

        new("4-1", Beat.Opening, Teyan, Virevuv, Teyan),
        new("4-3", Beat.Opening, Didid, Teyan, Didid),
        new("4-5", Beat.Finale, Sleepless(ZidudU), Teyan, Sleepless(ZidudU)),
        new("4-5", Beat.Victory, ZidudU, Teyan, ZidudU),

        new("5-1", Beat.Opening, Viraz, Teyan, ZidudU),
        new("5-5", Beat.Finale, Sleepless(DodUrurez), Teyan, Sleepless(DodUrurez)),
        new("5-5", Beat.Victory, DodUrurez, Teyan, DodUrurez),

        new("6-1", Beat.Opening, DodUrurez, Teyan, Divuz),
        new("6-3", Beat.Finale, Teyan, Machine, Teyan),
        new("6-3", Beat.Victory, Viraz, Machine, DodUrurez),
        new("6-5", Beat.Banner, MegaMachine, Teyan, MegaMachine),
        new("6-5", Beat.Victory, D3000, DodUrurez, Teyan, D3000),

        new("e1-1", Beat.Opening, Zuzar, Teyan, Zuzar),
        new("e1-3", Beat.Finale, Zuzar, Sleepless(Viraz), Zuzar),
        new("e1-3", Beat.Victory, Viraz, Zuzar, Lola),

        new("e2-1", Beat.Opening, XX, Teyan, XX),
        new("e2-3", Beat.Opening, XX, Teyan, XX),
        new("e2-3", Beat.Victory, XX, Teyan, XX),
    ];
}
