using Tolvane.Stages.Screens;

namespace Tolvane.Stages;

/// A fork: the way that is taken becomes the stage's next section, and the others close.
public sealed class SectionSplitTransitioner : SectionTransitioner
{
    /// Which of the stage's sections the choice fills.
    public int targetSectionIndex;
    public SectionTransitioner[] sectionTransitioners = [];

    protected override void Start()
    {
        foreach (var branch in sectionTransitioners)
        {
            branch.Node.IsActive = true;
            branch.OnPlayerEnter += Choose;
            branch.OnFadeOut += _ => Node.IsActive = false;
        }
    }

    void Choose(SectionTransitioner taken)
    {
        if (Stage.instance is { } stage) stage.sections[targetSectionIndex] = taken.nextSection;
        BattleScreenUI.instance?.SetSectionsNodeIndex();
        foreach (var branch in sectionTransitioners)
            if (branch != taken) branch.Node.IsActive = false;
    }

    public override void ShowIndicator() { }
    public override void HideIndicator() { }
}
