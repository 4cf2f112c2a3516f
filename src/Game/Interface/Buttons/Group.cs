using Tolvane.Engine;

namespace Tolvane.Interface;

/// <summary>A group of radio buttons. At most one of them is selected.</summary>
public sealed class Group : Component
{
    readonly List<GroupedButton> _buttons = [];
    GroupedButton? _selectedButton;

    public void Subscribe(GroupedButton button) => _buttons.Add(button);

    /// <summary>Deselects the previous button and selects this one. Both events are raised even if it is the same button.</summary>
    public void Select(GroupedButton button)
    {
        DeselectPreviousButton();
        _selectedButton = button;
        button.Select();
    }

    public void DeselectPreviousButton() => _selectedButton?.Deselect();

    // Not used by the game itself

    public IReadOnlyList<GroupedButton> Buttons => _buttons;
}
