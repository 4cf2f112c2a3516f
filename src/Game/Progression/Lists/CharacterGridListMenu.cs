using Tolvane.Engine;
using Tolvane.Menus.Widgets;

namespace Tolvane.Progression;

/// One row of a brawler grid.
public sealed class CharacterScreenSlotItem : Component
{
    public CharacterButton[] characterButtons = [];

    /// A button makes its entrance when it is switched on. An empty place stays off.
    public void StartAnimation(int index)
    {
        if (characterButtons.ElementAtOrDefault(index) is { characterSelectData: not null } button) button.Node.IsActive = true;
    }

    public void ResetGameobjects()
    {
        foreach (var button in characterButtons) button.Node.IsActive = false;
    }
}

/// Lays the roster out in the rows of a looping scroll view, and binds them anew as they come round.
public sealed class CharacterGridListMenu : Component
{
    public LoopingScrollViewController loopingScrollViewController = null!;
    public CharacterScreenNew characterScreenNew = null!;
    public int characterPerSlot = 3;

    /// What a picker turns every button into.
    CharacterButton.ButtonType? _buttonsType;

    public int usedSlotsCount { get; private set; }

    static CharacterSelectData[] Roster => CharacterManager.instance.characters;
    IEnumerable<SceneNode> UsedSlots => loopingScrollViewController.slots.Take(usedSlotsCount);

    /// Before the entrance and the scroll view start, which need the number of rows.
    protected override void Awake()
    {
        SetScrollView();
        SetInitialGridData();
    }

    public void SetCharacterButtonType(CharacterButton.ButtonType type) => _buttonsType = type;

    /// By its place in the grid, counted row by row.
    public CharacterButton GetButton(int index) =>
        loopingScrollViewController.slots[index / characterPerSlot].Get<CharacterScreenSlotItem>().characterButtons[index % characterPerSlot];

    public void SetScrollView()
    {
        usedSlotsCount = (Roster.Length + characterPerSlot - 1) / characterPerSlot;
        loopingScrollViewController.itemCount = usedSlotsCount;
        characterScreenNew.SetAnimatedSlotsCount(usedSlotsCount);
        characterScreenNew.SetUsedSlots(usedSlotsCount);
    }

    public void SetInitialGridData()
    {
        foreach (var (row, slot) in UsedSlots.Index()) BindRow(slot, row);
    }

    public void OnItemShiftToTop() => BindRow(loopingScrollViewController.GetTopRect(), loopingScrollViewController.topIndex);
    public void OnItemShiftToBot() => BindRow(loopingScrollViewController.GetBotRect(), loopingScrollViewController.botIndex);

    public void UpdateCharacterButtons()
    {
        foreach (var button in UsedSlots.SelectMany(static slot => slot.Get<CharacterScreenSlotItem>().characterButtons))
        {
            button.buttonType = _buttonsType ?? button.buttonType;
            button.UpdateDisplay();
        }
    }

    void BindRow(SceneNode slot, int row)
    {
        foreach (var (place, button) in slot.Get<CharacterScreenSlotItem>().characterButtons.Index())
        {
            button.buttonType = _buttonsType ?? button.buttonType;
            button.SetData(Roster.ElementAtOrDefault(row * characterPerSlot + place), isTrial: false);
            button.Node.IsActive = button.characterSelectData != null;
        }
    }

    // Not used by the game itself

    public int GetTotalCharacters() => UsedSlots.Count() * characterPerSlot;
}
